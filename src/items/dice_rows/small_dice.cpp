/*
 * Fills the small cell of a dice, either for a loadout or as a slot of the hard-core mode. Each
 * way in goes through InitComponent(), which hides the optional parts and binds the tap, and then
 * turns on what it needs. A tap is passed to whichever callbacks are set. The hologram mark is
 * separate: the owner of the cell asks for it with UpdateHoloGram().
 */
#include "items/dice_rows/small_dice.h"

#include "app/game_global.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/tables/data_manager.h"
#include "items/dice_rows/dice_holes.h"
#include "text/string_manager.h"
#include "ui/countdown.h"
#include "ui/template_class.h"

using Cell = ITEM_dice_small;

namespace {
const TemplateClass<Cell> registered{"ITEM_dice_small", "ITEM_DICE_SMALL"};
}  // namespace

void items::showDiceHologram(engine::Component& row, engine::Object& mark, widget::Label& time,
                             const USER_ITEM_DICE& dice) {
  const auto* boost = tables()._mapDiceStatBuffInfoMap.find({dice.iteminfo_dice_ID, dice.ShownGrade()});
  const int64_t end = boost ? TimeManager::ToUTCTime(boost->end_time.view()) : 0;
  // Without a row the mark is off. An end equal to the present second still counts as running.
  mark.setActive(boost && end >= now());
  if (!mark.active()) return;
  // The last callback holds the mark by reference, so the mark must live as long as the countdown.
  Countdown::on(
      time, row, end, [](int64_t left) { return strings().TimeToStr(left, true); },
      [&mark] { mark.setActive(false); });
}

void Cell::InitComponent() {
  // SetInfo() only turns one part on, so without this a cell that is filled again would show its
  // old state, too.
  items::hide(goSelect_, goWarning_, goOff_, goOn_, goEmpty_, goHardcoreDim_, hologramGo_, slotBadge_);
  items::onTap(object(), *this, [this] { OnButtonDice(); });
}

void Cell::Init(const USER_ITEM_DICE& dice, bool isSecondDice, Callback callback, bool isSetEmpty) {
  userItemDice_ = dice;
  isSecondDice_ = isSecondDice;
  actionCallBack_ = std::move(callback);
  InitComponent();
  SetInfo(isSetEmpty);
}

void Cell::SetInfo(bool isSetEmpty) {
  const ITEM_DICE* kind = tables()._itemDiceMap.find(userItemDice_.iteminfo_dice_ID);
  const bool isPlain = isSetEmpty || global().isInMatch();
  (kind ? goOn_ : isPlain ? goEmpty_ : goOff_)->setActive(true);
  if (!kind) return;
  diceTexture_->setPath(items::pictureOf(*kind));
  grade_.show(userItemDice_.enchant_value, &userItemDice_);
}

void Cell::UpdateHoloGram() {
  if (diceArePlain()) return hologramGo_->setActive(false);
  items::showDiceHologram(*this, *hologramGo_, *hologramTimeML_, userItemDice_);
}

void Cell::OnButtonDice() {
  // The first callback may destroy the cell, so `self` is asked before another member is read.
  // Each callback is copied before the call, since it may fill the cell anew and replace the
  // member that is running.
  const engine::Ref<Cell> self = this;
  if (const Callback tell = actionCallBack_) tell(USER_ITEM_DICE(userItemDice_), isSecondDice_);
  if (const SlotCallback tell = self ? actionCallbackItemDiceSmall_ : nullptr) tell(*this);
}

void Cell::InitializeHardcoreSlotEnhance(int32_t slotEnhanceLv, SlotCallback callback) {
  actionCallbackItemDiceSmall_ = std::move(callback);
  InitComponent();
  SetHardcoreSlotEnhance(slotEnhanceLv);
}

void Cell::InitializeHardcoreSlotEquip(int32_t slotEnhanceLv, int32_t diceId, int32_t diceGrade,
                                       SlotCallback callback) {
  actionCallbackItemDiceSmall_ = std::move(callback);
  // The empty callback clears one left from use in a loadout. Init() also hides "slot_grade", so
  // the slot's level has to be set after it.
  Init(items::diceToShow(diceId, diceGrade), false, {});
  SetHardcoreSlotEquip(slotEnhanceLv);
}

void Cell::SetHardcoreSlotEnhance(int32_t slotEnhanceLv) {
  hologramGo_->setActive(false);
  hardcoreSlotEnhanceEquipInfo_.SetEnhanceInfo(Define::ITEM_TYPE::ITEM_TYPE_DICE, slotEnhanceLv);
}
