// The luxury draw: each prize of a box is won once. The server picks it, and the reel stops on it.
#include "app/game_global.h"
#include "app/player_status.h"
#include "commerce/luxury/prize_rows.h"
#include "commerce/shared/mall_requests.h"
#include "commerce/shared/mileage_rows.h"
#include "core/item_terms.h"
#include "core/sound_manager.h"
#include "data/records/rows_mall.h"
#include "engine/log.h"
#include "engine/random.h"
#include "items/owned/account_updates.h"
#include "items/purchase_dialogs.h"
#include "items/wallet_checks.h"
#include "text/string_manager.h"
#include "ui/popup_types.h"
#include "ui/web_pictures.h"
#include "ui/yes_no_dialog.h"
#include "widgets/grid.h"
#include "widgets/scroll_view.h"

namespace {

using engine::Routine;
using items::Part;
using ITEM = Define::ITEM_TYPE;

constexpr int pivotCount = 6;

// The clips of the reel, each of which moves it on by one prize. It begins with the first prize in the first
// pivot, and ends with `target` sliding from the fourth into the middle.
std::vector<std::string> reelClips(int count, int target) {
  std::vector<std::string> clips{"set1", "set2", "set3"};
  const auto add = [&](const char* clip, int times) { clips.insert(clips.end(), times, clip); };
  constexpr int lastPivot = 3;
  while ((std::ssize(clips) + lastPivot) % count != target) add("roop", 1);
  std::array<int, 3> slow;
  for (int& times : slow) times = engine::random::range(1, count / 4);
  // After this the reel slows down in three steps.
  add("roop", count - slow[0] - slow[1] - slow[2] - 2);
  add("stop1", 1);
  add("stop2", 1);
  add("stop_roop1", slow[0]);
  add("stop_roop2", slow[1]);
  add("stop_roop3", slow[2]);
  add(engine::random::range(0, 2) == 0 ? "finish_a" : "finish_b", 1);
  return clips;
}

class POPUP_popup_luxury_gacha : public PopupWith<LuxuryBox> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack(&POPUP_popup_luxury_gacha::OnButton_btn_close);
    if (!arg().info) return Close();
    items::onTap(*lever_, *this, [this] { start(OnButton_btn_button()); });
    items::onTap(*prizeTouch_, *this, [this] { PopupClose(); });
    items::onTap(*goComplete_, *this, [this] { start(HideCompletePopup()); });
    listen(accountUpdates().mallChanged, [this](int32_t productID, int32_t rewardID) {
      Refresh();
      if (productID == product().productID && rewardID >= 1 && !isPurchasing_) start(ShowPurchase(rewardID));
    });
    goVIPLimit_->setActive(!isVipEnough());
    MakeSkillCardItemList();
    Refresh();
    SetLevering(false);
  }

  // Called when the catalogue has changed. Shows the prize that was paid for, then closes.
  void ClosePopupWaitForPurchase() { start(closeAll()); }

 private:
  using Row = engine::Ref<ITEM_large_list>;
  struct ITEM_DATA {
    const MILEAGE_MALL_PROB_INFO* prize;
    Row row;
  };

  const MILEAGE_MALL_INFO& product() { return *arg().info; }
  int64_t price() { return product().mileagePrice[util::purchaseIndex(arg().mallInfo)]; }
  bool IsMileageType() { return product().priceType == ITEM::ITEM_TYPE_MILEAGE_POINT; }
  bool isVipEnough() { return util::vipGrade() >= product().vipGrade; }
  bool isWon(const MILEAGE_MALL_PROB_INFO& prize) {
    return std::ranges::count(mileageRewardedIds(allMall().userInfo(arg().mallInfo)), prize.rewardID) > 0;
  }
  bool isComplete() { return !util::CanBuyInMileageShopByComplete(arg().mallInfo, product()); }
  Row addRow(engine::Object& parent, const MILEAGE_MALL_PROB_INFO& prize, bool won) {
    return luxury::addPrizeRow(parent, prize, product().displaySkill > 0, won);
  }

  void MakeSkillCardItemList() {
    for (const auto* prize : util::prizesOf(product()))
      if (const auto row = addRow(grid_->object(), *prize, isWon(*prize))) itemList_.push_back({prize, row});
    constexpr float near = 240, far = 330;  // the least and the greatest distance between two prizes
    const float room =
        scrollView_->panel()->clipSize().x / grid_->object().scale().x / float(itemList_.size());
    const bool fit = room >= near;
    grid_->cellWidth = std::clamp(room, near, far);
    grid_->alignment = fit ? widget::Pivot::center : widget::Pivot::topLeft;
    grid_->reposition();
    scrollView_->setEnabled(!fit);  // a drag would move them out of the middle
    if (!fit) scrollView_->resetPosition();
  }

  void Refresh() {
    lblPrice_->setText(text::format("{0:N0}", price()));
    const bool isFirst =
        std::ranges::none_of(util::prizesOf(product()), [this](auto* one) { return isWon(*one); });
    lblPriceText_->setText(text::of(isFirst ? "Luxury_Renewal5" : "Luxury_Renewal6"));
    lblMileage_->setText(text::format("{0:N0}", util::GetOwnedPriceCountInMileageShop(product())));
    for (const auto& icon : priceIcons_)
      UiToolkitUtil::SetTexture2(
          *icon, StringManager::GetTextureNameFromItemType(product().priceType, product().priceID));
  }

  // --- buying

  Routine OnButton_btn_button() {
    if (isPurchasing_ || isComplete() || !isVipEnough()) co_return;
    if (!IsMileageType() && !util::CanBuyInMileageShop(arg().mallInfo, product())) {
      const std::string item = strings().GetItemTypeString(product().priceType, product().priceID);
      if (!co_await confirm(text::of("Fixed_have_none", item))) co_return;
      if (POPUP_Base* shop = PopupManager::GetPopupRoot(PopupType::LUXURY_SHOP)) shop->Close();
      co_return Close();
    }
    POPUP_common_popup_resize_yes_no::LUXURY_GACHA odds;
    const auto isCard = [](const auto* prize) { return prize->itemType == ITEM::ITEM_TYPE_SKILLCARD; };
    auto left = util::prizesOf(product());
    std::erase_if(left, [this](const auto* prize) { return isWon(*prize); });
    // Cards are listed. Other prizes take their share of the odds without a name.
    if (!IsMileageType() && product().displaySkill <= 0 && std::ranges::any_of(left, isCard))
      for (const auto* prize : left)
        odds.probList.emplace_back(isCard(prize) ? prize->itemInfoID : 0, prize->prob);
    const std::string name = StringManager::GetDisplayString(product().nameIndex, REWARD_ITEM_INFO());
    PopupInfo question{.popupType = PopupType::OKCANCEL,
                       .message = util::withPrice(text::of("BuyMileageItem", name), product().priceType,
                                                  price(), product().priceID)};
    if (!odds.probList.empty()) question.arg = odds;
    if (co_await confirm(std::move(question))) ProcessBuyMileageMall();
  }

  void ProcessBuyMileageMall() {
    if (hasEnded(arg().expiredTime)) return PopupManager::ShowToastID("TIME_OVER_SELLING_ITEM");
    if (IsMileageType() && !util::CheckWallet(ITEM::ITEM_TYPE_MILEAGE_POINT, price())) return;
    clipsOf(lightLever_).play("popup_luxury_gacha_lever");
    SoundManager::PlayEffect("luxury_rol_lever");
    NetworkProcess::Send_CG_BUY_MILEAGE_MALL(arg().mallInfo.seq, arg().mallInfo.productID);
  }

  // --- the reel

  Routine ShowPurchase(int32_t rewardID) {
    const auto found =
        std::ranges::find(itemList_, rewardID, [](const ITEM_DATA& one) { return one.prize->rewardID; });
    if (found == itemList_.end()) {
      engine::logError("The luxury draw shows no prize " + std::to_string(rewardID));
      co_return finish(text::of("luxury_prize"));
    }
    const MILEAGE_MALL_PROB_INFO& prize = *found->prize;
    const int target = int(found - itemList_.begin());
    isPurchasing_ = true;
    loadReel(prize);
    auto& lights = clipsOf(lightAnimation_);
    lights.play("popup_luxury_gacha_spin_loop");
    SetLevering(true);
    turnReel(0);
    clipsOf(goPivotRoot_).sample("popup_luxury_gacha_roll_set1", 0);
    co_await engine::seconds(0.2f);
    bool isSkipped = false;
    for (size_t first = 0; const std::string& name : reelClips(int(reelRows_.size()), target)) {
      const std::string clip = "popup_luxury_gacha_roll_" + name;
      turnReel(first++);
      clipsOf(goPivotRoot_).sample(clip, 0);
      SoundManager::PlayEffect("luxury_rol_set_1");
      isSkipped = co_await playSkippable(goPivotRoot_, clip);
      if (isSkipped) break;
    }
    if (!isSkipped) co_await engine::seconds(0.3f);
    lights.play("popup_luxury_gacha_spin_end");
    lights.queue("popup_luxury_gacha_light_idle_loop");
    MakeRewardPopup(prize);
    SetLevering(false);
  }

  // Puts the prizes on the reel in the order of the table, repeated until each pivot has one. The drawn prize
  // is already won, but must not be marked before the reel has stopped on it.
  void loadReel(const MILEAGE_MALL_PROB_INFO& drawn) {
    do
      for (const ITEM_DATA& one : itemList_)
        reelRows_.push_back(addRow(*reel_, *one.prize, one.prize != &drawn && isWon(*one.prize)));
    while (reelRows_.size() < pivotCount);
  }

  void turnReel(size_t first) {
    for (size_t i = 0; i < reelRows_.size(); ++i) {
      engine::Object& row = reelRows_[(first + i) % reelRows_.size()]->object();
      row.setActive(i < pivotCount);
      if (i >= pivotCount) continue;
      row.setParent(pivots_[i].get(), false);
      row.setPosition({});
    }
  }

  void SetLevering(bool on) {
    goLeverText_->setActive(!on);
    goLeverBlack_->setActive(on);
    reel_->setActive(on);
    scrollView_->object().setActive(!on);
  }

  // --- the prize

  void MakeRewardPopup(const MILEAGE_MALL_PROB_INFO& prize) {
    goRewardedSkill_->setActive(true);
    won_ = addRow(*prizePlace_, prize, false);
    clipsOf(goRewardedSkill_).play("popup_luxury_gacha_list_fix");
    SoundManager::PlayEffect("luxury_reward");
  }

  void PopupClose() {
    if (!won_) return;
    const std::string name = won_->GetName();
    won_->object().destroyNow();
    goRewardedSkill_->setActive(false);
    finish(name);
  }

  void finish(const std::string& prizeName) {
    open({.popupType = PopupType::OK, .message = text::of("Luxury_Renewal7", prizeName)});
    for (const Row& row : std::exchange(reelRows_, {})) row->object().destroyNow();
    for (const ITEM_DATA& one : std::exchange(itemList_, {})) one.row->object().destroyNow();
    isPurchasing_ = false;
    if (!isComplete()) return MakeSkillCardItemList();
    goComplete_->setActive(true);
    goLeverText_->setActive(false);
    start(playHeld(goComplete_, "common_popup_in"));
  }

  Routine HideCompletePopup() {
    co_await playHeld(goComplete_, "common_popup_out");
    goComplete_->setActive(false);
    Close();
  }

  void OnButton_btn_close() {
    if (isPurchasing_)
      PopupClose();
    else
      Close();
  }

  Routine closeAll() {
    while (isPurchasing_) co_await engine::seconds(0.1f);
    util::leaveChangedOffers();
  }

  static engine::ClipPlayer& clipsOf(const Part& part) { return part->getOrAdd<engine::ClipPlayer>(); }

  Bound<widget::Grid> grid_{this, "main/skill_table/ScrollView/Grid"};
  Bound<widget::ScrollView> scrollView_{this, "main/skill_table/ScrollView"};
  Bound<widget::Label> lblMileage_{this, "main/mileage/lblMileage"},
      lblPrice_{this, "main/btn_panel/button/mileage/lblMileage"},
      lblPriceText_{this, "main/btn_panel/button/mileage/lblTitle"};
  std::array<Bound<widget::Texture>, 2> priceIcons_{
      {{this, "main/mileage/icon_luxury"}, {this, "main/btn_panel/button/mileage/icon_luxury"}}};
  Part lever_{this, "main/btn_panel/button"}, lightLever_{this, "main/btn_panel/button/lever"},
      goLeverText_{this, "main/btn_panel/hint"}, goVIPLimit_{this, "main/btn_panel/limit_vip"},
      lightAnimation_{this, "main/light_deco"};
  Part goLeverBlack_{this, "main/skill_table/black"}, reel_{this, "main/skill_table/reel"},
      goPivotRoot_{this, "main/skill_table/reel/zoom/pivots"},
      goComplete_{this, "main/skill_table/alert_end"};
  BoundList<engine::Object> pivots_{this, "main/skill_table/reel/zoom/pivots/pivot{1..6}"};
  Part goRewardedSkill_{this, "rewarded_skill"}, prizePlace_{this, "rewarded_skill/place"},
      prizeTouch_{this, "rewarded_skill/touch"};

  std::vector<ITEM_DATA> itemList_;  // the prizes in the list
  std::vector<Row> reelRows_;        // the prizes on the reel, until the won one has been put away
  Row won_;
  bool isPurchasing_ = false;  // from the start of the reel until the prize has been put away
};

const Popup<POPUP_popup_luxury_gacha> registered{
    "POPUP_popup_luxury_gacha",
    {{"ClosePopupWaitForPurchase", &POPUP_popup_luxury_gacha::ClosePopupWaitForPurchase}}};

}  // namespace
