// The three rewards of a board, and the ability that is the last of them.
#include "collection/mastery/mastery_requests.h"
#include "collection/mastery/popup_args.h"
#include "data/records/define.h"
#include "data/tables/data_manager.h"
#include "items/icons/alltype_icon.h"
#include "items/info/item_places.h"
#include "items/wallet_checks.h"
#include "net/messages/errors.h"
#include "net/messages/packet_ids.h"
#include "session/global_popups.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/popup_base.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/presentation.h"
#include "ui/probability_args.h"
#include "ui/replies.h"
#include "ui/template_class.h"
#include "widgets/grid.h"

namespace {

using items::Part;
using mastery::RewardState;
using Label = Bound<widget::Label>;

const MASTERY_INFO* rowOf(int32_t masteryId) { return tables().GetMasteryInfo(masteryId); }

// The common handling of errors is silent about these codes.
void tellRefusal(POPUP_Base& popup, int32_t errorCode, const char* key) {
  on<P_GC_ERROR>(popup, [=](const P_GC_ERROR& error) {
    if (error.errorCode == errorCode) PopupManager::ShowToastID(key);
  });
}

// The item of a step; without one, the picture of the board.
ITEM_alltype_icon& showStep(engine::Object& place, const MASTERY_INFO& row,
                            const std::optional<REWARD_ITEM_INFO>& item = {}) {
  auto& icon = ITEM_alltype_icon::at(place);
  icon.UseClick = false;
  if (item)
    icon.Initialize(*item);
  else
    icon.Initialize(mastery::pictureOf(row));
  icon.OffBtnView();
  return icon;
}

// --- the steps

class MasteryRewardItem : public engine::Component {
 public:
  void Initialize(const MASTERY_INFO& row, int step, std::function<void()> claim) {
    mastery::StepInfo info{row._masteryId};
    if (step != mastery::Rewards::abilityStep)
      info.rewardItem = row.masteryRunRewardInfos[step].masteryRunRewardInfo;
    showStep(*icon_, row, info.rewardItem).SetOnClick([info] {
      PopupManager::ShowPopupEx({.popupType = PopupType::COMMON_POPUP_MASTERY_ITEM_INFO, .arg = info});
    });
    arrowObj_->setActive(!info.rewardItem);
    itemName_->setText(
        text::of(info.rewardItem ? info.rewardItem->nameIndex.view() : "Mastery_rewardpop_step3_name"));
    point_->setText(text::of("mastery_reward_point", mastery::Rewards(row, {}).point(step)));
    items::onTap(*claim_, *this, std::move(claim));
  }

  void setState(RewardState state) {
    onObj_->setActive(state == RewardState::Active || state == RewardState::Disable);
    buttonBlack_->setActive(state == RewardState::Disable);
    shine_->setActive(state == RewardState::Active);
    offObj_->setActive(state == RewardState::Completed);
  }
  void celebrate() { paid_->setActive(true); }

 private:
  Part icon_{this, "item/PI_Icon"}, arrowObj_{this, "ico_arrow"}, offObj_{this, "off"},
      paid_{this, "FX_paid"};
  Part onObj_{this, "on"}, shine_{this, "on/shine"}, claim_{this, "on/button"},
      buttonBlack_{this, "on/black"};
  Label itemName_{this, "lb_reward"}, point_{this, "lb_point"};
};
const engine::ComponentClass<MasteryRewardItem> step{"MasteryRewardItem"};

class POPUP_mastery_popup_mileage_reward : public PopupWith<mastery::RewardSteps> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack(&POPUP_mastery_popup_mileage_reward::OnClose);
    listen(engine::Broker::common().received<EVENT_UPDATE_MASTERY_MILEAGE_POPUP>(),
           &POPUP_mastery_popup_mileage_reward::OnReceive);
    tellRefusal(*this, PACKET_ERROR_CODE::ERROR_MASTERY_REWARD, "mastery_reward_refused");
    if (const MASTERY_INFO* row = rowOf(arg().masteryId))
      for (int i = 0; i < mastery::Rewards::count; ++i)
        rewardItems_[i]->Initialize(*row, i, [this, row, i] { OnItemReward(*row, i); });
    showStates();
  }

 private:
  RewardState stateOf(size_t index) {
    return index < arg().rewardStateList.size() ? arg().rewardStateList[index] : RewardState::DeActive;
  }
  void showStates() {
    for (size_t i = 0; i < rewardItems_.size(); ++i) rewardItems_[i]->setState(stateOf(i));
  }

  void OnItemReward(const MASTERY_INFO& row, int index) {
    if (stateOf(index) != RewardState::Active) return;
    if (mastery::abilitiesOf(row._masteryId).empty())
      return PopupManager::ShowToast(
          text::format("Empty Mastery_Ability_Prob.bytes masteryId: {0}", row._masteryId));
    NetworkProcess::Send_CG_MASTERY_REWARD(row._masteryId, row._masteryType);
  }

  void OnReceive(const EVENT_UPDATE_MASTERY_MILEAGE_POPUP& update) {
    arg().rewardStateList = update.RewardStateList;
    showStates();
    if (update.RewardIndex < 0 || update.RewardIndex >= mastery::Rewards::count) return;
    wasItemLast_ = update.RewardIndex != mastery::Rewards::abilityStep;
    if (wasItemLast_) rewardItems_[update.RewardIndex]->celebrate();
  }

  void OnClose() {
    if (std::exchange(wasItemLast_, false)) PopupManager::ShowToastID("mastery_goods_reward_alert");
    Close();
  }

  BoundList<MasteryRewardItem> rewardItems_{this, "reward_{1..3}"};
  bool wasItemLast_ = false;  // the reward that was claimed last in this popup was an item
};
const Popup<POPUP_mastery_popup_mileage_reward> steps{"POPUP_mastery_popup_mileage_reward"};

class POPUP_common_popup_mastery_item_info : public PopupWith<mastery::StepInfo> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack();
    const auto& [masteryId, item] = arg();
    const MASTERY_INFO* row = rowOf(masteryId);
    if (!row) return;
    showStep(*icon_, *row, item);
    arrow_->setActive(!item);
    if (!item) {
      name_->setText(text::of("Mastery_rewardpop_step3_name"));
      return lblDesc_->setText(text::of("Mastery_rewardpop_step3_desc"));
    }
    name_->setText(strings().GetItemCountString(*item, false));
    const auto place = GetItemPlaceInfo(item->reward_ItemType, item->reward_iteminfoID);
    lblDesc_->setText(place ? place->_itemGetPlaceInfoDesc : "");
  }

 private:
  Part icon_{this, "main/left/common_pivot/ico"}, arrow_{this, "main/left/common_pivot/ico_arrow"};
  Label name_{this, "main/left/common_pivot/lb_name"}, lblDesc_{this, "main/right/info/lb_info"};
};
const Popup<POPUP_common_popup_mastery_item_info> stepInfo{"POPUP_common_popup_mastery_item_info"};

// --- the ability

class ITEM_mastery_popup_ability_change_view : public engine::Component {
 public:
  void show(const MasteryAbilityText& ability, bool isHeld) {
    titleLabel_->setText(ability.name);
    descLabel_->setText(ability.description);
    onGO_->setActive(isHeld);
  }

 private:
  Part onGO_{this, "on"};
  Label titleLabel_{this, "label_title"}, descLabel_{this, "label_ability"};
};
const engine::ComponentClass<ITEM_mastery_popup_ability_change_view> ability{
    "ITEM_mastery_popup_ability_change_view"};

class POPUP_mastery_popup_ability_change : public PopupWith<mastery::AbilityChange> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack();
    change_->setActive(arg().hasAbility);
    changeOff_->setActive(!arg().hasAbility);
    items::onTap(*changeOff_, *this, [] { PopupManager::ShowToastID("mastery_no_have_ability"); });
    row_ = rowOf(arg().masteryId);
    if (!row_) return;

    items::onTap(*change_, *this, [this] {
      if (util::CheckWallet(Define::ITEM_TYPE::ITEM_TYPE_TOPAZ, mastery::abilityPriceOf(*row_)))
        NetworkProcess::Send_CG_MASTERY_ABILITY_GACHA(row_->_masteryId, row_->_masteryType);
    });
    items::onTap(*goProbability_, *this, [this] {
      open({.popupType = PopupType::PROBABILITY,
            .arg = MasteryAbilityProbabilityArg{row_->_masteryId, held()}});
    });
    tellRefusal(*this, PACKET_ERROR_CODE::ERROR_MASTERY_ABILITY_GACHA, "mastery_change_refused");
    listen(engine::Broker::common().received<EVENT_MASTERY_GUI_REFRESH>(),
           [this](const EVENT_MASTERY_GUI_REFRESH&) { Refresh(); });
    Refresh();
  }

 private:
  int32_t held() const { return masteries().GetMastery(row_->_masteryId).AbilityId(); }

  void Refresh() {
    const std::vector<int32_t> ids = mastery::abilitiesOf(row_->_masteryId);
    for (size_t i = 0; i < itemViews_.size(); ++i) {
      itemViews_[i]->object().setActive(i < ids.size());
      if (i < ids.size()) itemViews_[i]->show(mastery::textOf(ids[i], *row_), ids[i] == held());
    }
    grid_->reposition();
    const std::string price = std::to_string(mastery::abilityPriceOf(*row_));
    priceLabel_->setText(price);
    offPriceLabel_->setText(price);
  }

  BoundList<ITEM_mastery_popup_ability_change_view> itemViews_{this, "ability_grid/ability_{1..8}"};
  Bound<widget::Grid> grid_{this, "ability_grid"};
  Part change_{this, "btn_ability_change"}, changeOff_{this, "btn_ability_change_off"},
      goProbability_{this, "btn_probability"};
  Label priceLabel_{this, "btn_ability_change/price/label"},
      offPriceLabel_{this, "btn_ability_change_off/price/label"};
  const MASTERY_INFO* row_ = nullptr;
};
const Popup<POPUP_mastery_popup_ability_change> change{"POPUP_mastery_popup_ability_change"};

class POPUP_mastery_popup_ability_change_random : public PopupWith<DrawnAbility> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    const USER_MASTERY_INFO& board = arg().board;
    if (const MASTERY_INFO* row = rowOf(board.id)) {
      const auto [name, description] = mastery::textOf(board.AbilityId(), *row);
      abilityNameLabel_->setText(name);
      abilityDescLabel_->setText(description);
      showStep(*icon_, *row);
    }
    InitBack(&POPUP_mastery_popup_ability_change_random::OnButton_btn_close);
    start(PlayAsync());
  }

 private:
  engine::Routine PlayAsync() {
    co_await playHeld(*animation_, "transcend_option_character");
    isRevealed_ = true;
    publish(EVENT_MASTERY_GUI_REFRESH{});
  }

  void OnButton_btn_close() {
    if (!isRevealed_ || !isOpen()) return;
    const auto onComplete = arg().onComplete;
    Close();
    if (onComplete) onComplete();
  }

  Part animation_{this, "ability_option/option_info"}, icon_{this, "ability_option/option_info/item"};
  Label abilityNameLabel_{this, "ability_option/option_info/option_rill/rill/rill_move/list_01/Label"},
      abilityDescLabel_{this, "ability_option/option_info/lb_info"};
  bool isRevealed_ = false;
};
const Popup<POPUP_mastery_popup_ability_change_random> drawn{"POPUP_mastery_popup_ability_change_random"};

}  // namespace
