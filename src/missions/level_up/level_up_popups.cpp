// A level was reached: what it has brought, what the next one will bring, and the gifts for adverts.
#include "data/records/rows_channel.h"
#include "data/records/user_advertising.h"
#include "data/tables/data_manager.h"
#include "items/icons/alltype_icon.h"
#include "missions/level_up/level_up_bonus.h"
#include "platform/front/analytics.h"
#include "session/ads_manager.h"
#include "session/advert_button.h"
#include "text/item_count.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/ui_events.h"
#include "widgets/grid.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;

constexpr int32_t advert = ADVERTISING_TYPE::AD_LEVELUP;

class POPUP_common_popup_user_level_up : public PopupWith<int32_t> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack([this] { start(OnButton_btn_ok()); }, "Grid/btn_ok");
    btnAd_.onTap([this] { openGifts(); });

    const int32_t level = arg();
    constexpr int32_t afterFirstMatch = 2;
    if (level == afterFirstMatch) RUVPluginHelper::SendEvent(InAppLog::Guide_First_Game_Complete);
    lblIconLevel_->setText(std::to_string(level));
    goNextLevel_->setActive(level != tables().GetMaxUserLevel());
    lblNextLevelGuide_->object().setActive(goNextLevel_->active());
    if (goNextLevel_->active())
      lblNextLevelGuide_->setText(strings().GetSpecialString("NEXT_LEVELUP_GUIDE", level + 1));
    show(curLevelItem_, tables().GetUserLevelInfo(level));
    show(nextLevelItem_, tables().GetUserLevelInfo(level + 1));
    rewards_->reposition();
    nextRewards_->reposition();
    Refresh_Btn();
  }

 private:
  struct Items {
    Items(engine::Component* owner, const std::string& row)
        : all{owner, row + "/item_{0..2}"},
          icons{owner, row + "/item_{0..2}/Texture"},
          counts{owner, row + "/item_{0..2}/Label/Label"} {}
    BoundList<engine::Object> all;
    BoundList<widget::Texture> icons;
    BoundList<widget::Label> counts;
  };

  static void show(const Items& items, const USER_LEVEL_INFO* row) {
    for (size_t i = 0; i < items.all.size(); ++i) {
      const REWARD_ITEM_INFO reward = row ? row->rewardInfo[i] : REWARD_ITEM_INFO();
      items.all[i]->setActive(reward.reward_iteminfo_value >= 1);
      if (reward.reward_iteminfo_value < 1) continue;
      items.icons[i]->setPath(
          StringManager::GetTextureNameFromItemType(reward.reward_ItemType, reward.reward_iteminfoID));
      items.counts[i]->setText(strings().GetItemCountString(reward, true));
    }
  }

  void Refresh_Btn() {
    btnAd_->setActive(AdsManager::CanAds(advert));
    btnAd_.refresh();
    grid_->reposition();
  }

  engine::Routine OnButton_btn_ok() {
    if (!btnAd_->active() || co_await confirm(text::of("levelup_close_check_pop_desc"))) Close();
  }

  // The gifts open last, so the player sees them first and the VIP page when they close.
  void openGifts() {
    Close();
    for (const PopupType::Type next : {PopupType::VIP, PopupType::USER_LEVEL_UP_BONUS})
      PopupManager::ShowPopupEx({.popupType = next});
  }

  Label lblIconLevel_{this, "Label_levelup_num"}, lblNextLevelGuide_{this, "lblNextLevelGuide"};
  Items curLevelItem_{this, "Reward"}, nextLevelItem_{this, "next_Reward"};
  Part goNextLevel_{this, "next_Reward"};
  Bound<widget::Grid> rewards_{this, "Reward"}, nextRewards_{this, "next_Reward"}, grid_{this, "Grid"};
  AdvertButton btnAd_{this, "Grid/btn_ad"};
};
const Popup<POPUP_common_popup_user_level_up> reached{"POPUP_common_popup_user_level_up"};

// --- the gifts

struct EVENT_USER_LEVELUP_BONUS_ITEM {
  int32_t Level = 0;
};

struct POPUP_common_popup_user_level_up_bonus_item : ListRow<int32_t> {
  void Show(const int32_t& level) override {
    advertButton_.refresh();
    advertButton_.onTap([this] { publish(EVENT_USER_LEVELUP_BONUS_ITEM{item()}); });
    title_->setText(strings().GetSpecialString("2_level_up_reward_x2", level));
    const auto& rewards = tables().GetUserLevelInfo(level)->rewardInfo;
    for (size_t i = 0; i < rewards_.size(); ++i) {
      const bool isThere = i < rewards.size() && rewards[i].reward_ItemType > 0 &&
                           rewards[i].reward_iteminfo_value >= 0 && rewards[i].reward_iteminfoID >= 0;
      rewards_[i]->setActive(isThere);
      if (!isThere) continue;
      ITEM_alltype_icon::at(*icons_[i])
          .Initialize(ITEM_alltype_icon::Item{.itemType = rewards[i].reward_ItemType,
                                              .itemInfoID = rewards[i].reward_iteminfoID,
                                              .addDepth = 10});
      counts_[i]->setText(StringManager::GetStringThousandMarking(text::countOf(rewards[i])));
    }
  }

 private:
  Label title_{this, "desc"};
  BoundList<engine::Object> rewards_{this, "reward_{0..2}"}, icons_{this, "reward_{0..2}/PI_ICON"};
  BoundList<widget::Label> counts_{this, "reward_{0..2}/count"};
  AdvertButton advertButton_{this, "btn_ad"};
};
const TemplateClass<POPUP_common_popup_user_level_up_bonus_item> bonusRow{
    "POPUP_common_popup_user_level_up_bonus_item", "COMMON_POPUP_USER_LEVEL_UP_BONUS_ITEM"};

class POPUP_common_popup_user_level_up_bonus : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); });
    UserLevelUpBonusModel& model = levelUpBonus();
    listen(model.refreshed, [this] { CreateItems(); });
    listen(model.received, [this](const UserLevelUpBonusModel::BonusData&) { CreateItems(); });
    listen(model.redDotChanged, [this](bool on) {
      if (!on) Close();
    });
    engine::Broker::common().listen<EVENT_USER_LEVELUP_BONUS_ITEM>(
        *this, [this](const EVENT_USER_LEVELUP_BONUS_ITEM& chosen) { OnClick_Ads(chosen.Level); });
    CreateItems();
    if (!model.isRedDot()) Close();
  }

 private:
  void CreateItems() {
    std::vector<int32_t> levels;
    for (const auto& bonus : levelUpBonus().BonusDatas)
      if (!bonus.IsReceived && tables().GetUserLevelInfo(bonus.Level)) levels.push_back(bonus.Level);
    rows_.update(std::move(levels));
  }

  void OnClick_Ads(int32_t level) {
    if (isWaiting_) return;
    start(Wait());
    AdsManager::watch(*this, advert, [](const auto&) { AdsManager::tellMailedReward(); }, level);
  }

  engine::Routine Wait() {  // against a second tap
    isWaiting_ = true;
    co_await engine::realSeconds(0.85);
    isWaiting_ = false;
  }

  Rows<POPUP_common_popup_user_level_up_bonus_item> rows_{this, "ScrollView",
                                                          "Prefab/COMMON_POPUP_USER_LEVEL_UP_BONUS_ITEM"};
  bool isWaiting_ = false;
};
const Popup<POPUP_common_popup_user_level_up_bonus> gifts{"POPUP_common_popup_user_level_up_bonus"};

}  // namespace
