#include "collection/dice/gui_dice.h"

#include "app/game_global.h"
#include "app/holdings.h"
#include "collection/dice/enchant_panel.h"
#include "collection/dice/equip_panel.h"
#include "collection/dice/hole_panel.h"
#include "collection/dice/list_panel.h"
#include "collection/dice/sell_panel.h"
#include "core/time_manager.h"
#include "data/records/rows_attendance.h"
#include "data/records/rows_tip.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "items/corner_widgets.h"
#include "items/owned/book_rules.h"
#include "items/owned/inventory.h"
#include "items/owned/wallet_rules.h"
#include "platform/front/share.h"
#include "rules/dice_grades.h"
#include "rules/held_items.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/direct_move_manager.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/questions.h"
#include "ui/scene_message_ex.h"
#include "ui/template_class.h"

using enum DICE_STATE;
using SORT = UIDefine::SORT_STATE;
using Move = UIDefine::DIRECT_MOVE_TYPE;

namespace {

const TemplateClass<GUIdice> registered{"GUIdice", "DICE_UI_ROOT_NEW"};

const Shortcut shortcuts[] = {
    {Move::DICE_EQUIP, {.arrive = [] { onScreen(&GUIdice::SetState, EQUIP); }}},
    {Move::DICE_ENCHANT, {.arrive = [] { onScreen(&GUIdice::SetState, ENCHANT); }}},
    {Move::DICE_HOLE, {.arrive = [] { onScreen(&GUIdice::SetState, HOLE); }}},
    {Move::DICE_SELL, {.arrive = [] { onScreen(&GUIdice::SetState, SELL); }}},
};

int32_t guideOf(DICE_STATE state) {
  constexpr int32_t guides[] = {EContent::None, EContent::DiceEquip, EContent::DiceEnchant,
                                EContent::DiceSell, EContent::DiceHole};
  return guides[static_cast<int>(state)];
}

std::string_view playingTutorial() {
  return SceneMessageEx::current() ? SceneMessageEx::current()->GetPlayingTutorialName() : "";
}

int32_t diceOfTutorial() {
  const auto* tutorial =
      playingTutorial() == "tutorial_dice_buy" ? tables().GetTutorial(playingTutorial()) : nullptr;
  return tutorial ? tutorial->rewardItemInfo.reward_iteminfoID : -1;
}

}  // namespace

GUIDiceRight& GUIdice::_guiDiceRight() {
  return items::placed<GUIDiceRight>(*right_, "Prefab/GUI/Dice/DICE_UI_RIGHT");
}
GUIDiceEquip& GUIdice::_guiDiceEquip() {
  return items::placed<GUIDiceEquip>(*equip_, "Prefab/GUI/Dice/DICE_UI_EQUIP");
}
GUIDiceEnchant& GUIdice::_guiDiceEnchant() {
  return items::placed<GUIDiceEnchant>(*enchant_, "Prefab/GUI/Dice/DICE_UI_ENCHNAT");
}
GUIDiceSell& GUIdice::_guiDiceSell() {
  return items::placed<GUIDiceSell>(*sell_, "Prefab/GUI/Dice/DICE_UI_SELL");
}
GUIDiceHole& GUIdice::_guiDiceHole() {
  return items::placed<GUIDiceHole>(*hole_, "Prefab/GUI/Dice/DICE_UI_TRANSCEND");
}
UICaptureOrGuideButton& GUIdice::captureOrGuideButton() {
  return corner_->getOrAdd<UICaptureOrGuideButton>();
}

void GUIdice::GUIBind() {
  state_ = NONE;
  shownMallSeconds_.reset();
  InitBack([] {
    if (playingTutorial().empty()) global().PrevScene();
  });
  tabs_.opened = [this](DICE_STATE state) { enter(state); };
  tabs_.tappedAgain = [this](DICE_STATE state) {
    SetState(state);
    _guiDiceRight().rows.set(lstDice_);
  };
  items::onTap(*powderMall_, *this, [this] { open({.popupType = PopupType::POWDER_MALL}); });
  guideCtrl_->Init([this] { return guideOf(state_); }, object(), guideButton_.get());
  captureOrGuideButton().Initialize();
  captureOrGuideButton().OnCaptureClick = shareScreen;
  listen(engine::changesOf(util::GetFixedGachaDiceDustID), [this] {
    if (state_ == EQUIP) _guiDiceEquip().RefreshBanner();
  });

  GUIDiceRight& right = _guiDiceRight();
  right.Initialize(*this);
  right.rows.decorate = [this](ITEM_dice_large& row) { OnGridItemActive(row); };
  right.rows.tapped = [this](const ITEM_DICE* kind) { OnLargeItemClick(*kind); };
  RefreshDice();
}

void GUIdice::GUIInitialize() {
  // Up to a certain level of the player, the enchant tab begins with only the dice that can be enchanted now.
  const int32_t level = global().GetMyLevel();
  _guiDiceRight().ableEnchant.set(level <=
                                  tables().GetUiDefineValue(UIDefine::DICE_ENCHANT_ABLE_ENCHANT_CHECK_LEVEL));
  _guiDiceRight().ableHole.set(false);
  SetState(EQUIP);
}

void GUIdice::SetState(DICE_STATE state) {
  if (state != state_) return tabs_.open(state);
  if (state == EQUIP) _guiDiceEquip().RefreshBanner();
}

void GUIdice::enter(DICE_STATE state) {
  state_ = state;
  selectDice_ = nullptr;
  engine::log("dice state: " + std::to_string(static_cast<int>(state)));
  guideCtrl_->Show();
  _guiDiceRight().showControlsOf(state, false);
  if (state == EQUIP) {
    _guiDiceEquip().Refresh();
    ProcessHiddenDiceTutorial();
  }
  if (state == ENCHANT) _guiDiceEnchant().Show(*this);
  if (state == SELL) _guiDiceSell().Show(*this);
  if (state == HOLE) _guiDiceHole().Show(*this);
  UpdateSortState();
  RefreshDice();
  _guiDiceRight().rows.set(lstDice_);
}

// --- the list

bool GUIdice::IsRefresh(const ITEM_DICE& kind) {
  switch (state_) {
    case EQUIP:
      return !inventory().IsOwnDice(kind.itemInfoID);
    case ENCHANT:
      return _guiDiceRight().ableEnchant.isOn() && !util::IsEnchantDiceDust(kind);
    case SELL:
      return _guiDiceSell().IsRefresh(kind);
    case HOLE:
      return _guiDiceHole().IsRefresh(kind);
    default:
      return false;
  }
}

void GUIdice::RefreshDice() {
  const int64_t now = ::now();
  lstDice_.clear();
  for (const ITEM_DICE& kind : tables()._itemDiceMap)
    if (&kind != tables().DefaultItemDice() && kind.openDate <= now && !IsRefresh(kind))
      lstDice_.push_back(&kind);

  lblDiceCount_->setText(std::to_string(inventory().GetOwnDiceCount()));
  lblDiceTotalGrade_->setText(text::format("( Lv {0} )", inventory().GetTotalDiceGrade()));
  const bool anyCanGrow =
      std::ranges::any_of(lstDice_, [](const ITEM_DICE* kind) { return util::IsEnchantDiceDust(*kind); });
  _guiDiceRight().RefreshDiceGrade();
  _guiDiceRight().SetEnchantNotify(anyCanGrow);
  tabs_.mark(ENCHANT, anyCanGrow);
  Sort();
  captureOrGuideButton().UpdateContents();
}

void GUIdice::showNewDust() {
  if (state_ == EQUIP) _guiDiceEquip().RefreshBanner();  // the banner names another dice after each purchase
  if (state_ == ENCHANT) return _guiDiceEnchant().Refresh(GUIDiceEnchant::NONE);
  if (state_ == SELL) _guiDiceSell().showNewDust();
  if (state_ == HOLE) _guiDiceHole().showDust();
  RefreshDice();
}

bool GUIdice::isHoleChosen() { return state_ == HOLE && _guiDiceHole().isHoleChosen(); }
bool GUIdice::IsAbleHole() { return _guiDiceRight().ableHole.isShownOn(); }
void GUIdice::UpdateSortState() { sortState_ = dice::savedSortState(state_, isHoleChosen()); }
void GUIdice::SetScrollEnable(bool on) { _guiDiceRight().SetScrollEnable(on); }

void GUIdice::OnButton_btn_sort(int32_t ascending) {
  sortState_ = sortState_ == ascending ? ascending + 1 : ascending;
  dice::savedSortState(state_, isHoleChosen()).set(sortState_);
  Sort();
}

void GUIdice::Sort() {
  if (sortState_ < SORT::NEW_ASCENDING || sortState_ > SORT::ABILITY_DESCENDING)
    sortState_ = SORT::GRADE_DESCENDING;
  dice::sort(lstDice_, {state_, sortState_, diceOfTutorial(), IsAbleHole(), isHoleChosen(),
                        [this](const ITEM_DICE& kind) {
                          return state_ == HOLE && _guiDiceHole().IsOverlap_DiceAbility(kind);
                        }});
  _guiDiceRight().showSort(sortState_);
  _guiDiceRight().rows.update(lstDice_);
}

void GUIdice::RefreshSelectDice(const ITEM_DICE* selected) {
  selectDice_ = selected;
  _guiDiceRight().rows.refresh();
}

void GUIdice::OnGridItemActive(ITEM_dice_large& row) {
  const ITEM_DICE& kind = *row.item();
  row.SetSelect(selectDice_ == &kind);
  row.SetNameObj(state_ == EQUIP);
  row.SetDiceDustCount(state_ == ENCHANT || state_ == SELL);
  row.SetEnableHoleAbility(false);
  if (state_ == ENCHANT) row.showNextStep();
  if (state_ == SELL) row.showDust(_guiDiceSell().sale.listed(kind.itemInfoID));
  if (state_ == HOLE) _guiDiceHole().RefreshItemDiceLarge(row);
}

void GUIdice::OnLargeItemClick(const ITEM_DICE& kind) {
  if (state_ == EQUIP) {
    open({.popupType = PopupType::DICE_POPUP_INFO, .arg = dice::infoOf(kind)});
    return;
  }
  if (state_ == SELL) {
    _guiDiceSell().SelectDice(kind);
    return RefreshSelectDice(&kind);
  }
  if (const auto owned = inventory().GetDice(kind.itemInfoID);
      owned && refused(ExtensionDefine::whyAway(*owned)))
    return;
  if (state_ == HOLE) return _guiDiceHole().SelectDice(kind);
  _guiDiceEnchant().SelectDice(kind);
  RefreshSelectDice(&kind);
}

// The tutorial of the second dice, for players who have two dice with six stars and have carved one.
void GUIdice::ProcessHiddenDiceTutorial() {
  constexpr int32_t sixStars = leastSecondDiceGrade - 1;  // as an enchant value
  SceneMessageEx* const scene = SceneMessageEx::current();
  const auto hasSixStars = [](const ITEM_DICE* kind) {
    return inventory().GetDiceEnchantGrade(kind->itemInfoID) >= sixStars;
  };
  const bool anyCarved = std::ranges::any_of(inventory()._diceList, [](const auto& owned) {
    return ExtensionDefine::GetEquippedHoleCount(*owned.second) > 0;
  });
  if (!scene || scene->IsPlayingTutorial() || std::ranges::count_if(lstDice_, hasSixStars) < 2 || !anyCarved)
    return;

  if (scene->ProcessTutorial("tutorial_hidden_dice_equip")) {
    if (POPUP_Base* info = PopupManager::GetPopupRoot(PopupType::DICE_POPUP_INFO)) info->Close();
  } else if (DirectMoveManager::Instance().HasWork()) {
    sortState_ = SORT::GRADE_DESCENDING;
    RefreshDice();
    DirectMoveManager::Instance().DoWork();
  }
}

void GUIdice::lateUpdate() {
  const int64_t left = std::max<int64_t>(holdings().userPowderMallInfo.limit_time, 0) - now();
  if (std::exchange(shownMallSeconds_, left) == left) return;
  lbl_powder_mall_refresh_remain_time_->setText(left < 1 ? text::of("dice_store_refresh")
                                                         : strings().TimeToStrHMS(left));
}
