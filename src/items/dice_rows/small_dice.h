// The small cell of a dice, wherever a loadout is shown:
//
//   ITEM_dice_small::at(*place).Init(equip.dice, false, [](const USER_ITEM_DICE&, bool isSecond) { ... });
#pragma once

#include "items/info/dice_info.h"

namespace items {

// Shows `mark` with the time that is left, until the event that strengthens this dice is over. Unlike
// IsHologram(), this counts an event before it has begun, too.
void showDiceHologram(engine::Component& row, engine::Object& mark, widget::Label& time,
                      const USER_ITEM_DICE& dice);

}  // namespace items

class ITEM_dice_small : public engine::Component {
 public:
  using Callback = std::function<void(const USER_ITEM_DICE&, bool isSecondDice)>;
  using SlotCallback = std::function<void(ITEM_dice_small&)>;

  static ITEM_dice_small& at(engine::Object& place) {
    return items::placed<ITEM_dice_small>(place, "Prefab/GUI/Dice/ITEM_DICE_SMALL");
  }

  // Without a dice it invites to choose one, unless `isSetEmpty` or in the match.
  void Init(const USER_ITEM_DICE& dice, bool isSecondDice, Callback callback, bool isSetEmpty = false);
  const USER_ITEM_DICE& UserItemDice() const { return userItemDice_; }
  void SetSelect(bool on) { goSelect_->setActive(on); }
  void SetWarning(bool on) { goWarning_->setActive(on); }
  void UpdateHoloGram();

  // --- as a slot of the hard-core mode
  void InitializeHardcoreSlotEnhance(int32_t slotEnhanceLv, SlotCallback callback);
  void InitializeHardcoreSlotEquip(int32_t slotEnhanceLv, int32_t diceId, int32_t diceGrade,
                                   SlotCallback callback);
  void SetHardcoreSlotEnhance(int32_t slotEnhanceLv);
  void SetHardcoreSlotEquip(int32_t slotEnhanceLv) {
    hardcoreSlotEnhanceEquipInfo_.SetEquipInfo(slotEnhanceLv);
  }
  void SetSelectHardcoreSlotEnhance(bool on) { hardcoreSlotEnhanceEquipInfo_.SetSelect(on); }
  void SetSelectHardcoreSlotEquip(bool on) { SetSelect(on); }
  void SetDimHardcoreSlotEquip(bool on) { items::show(goHardcoreDim_, on); }
  void DirectionHardcoreSlotLvUp() { hardcoreSlotEnhanceEquipInfo_.playLevelUp(); }

 private:
  void InitComponent();
  void SetInfo(bool isSetEmpty);
  void OnButtonDice();

  using Part = items::Part;
  Part goSelect_{this, "select"}, goWarning_{this, "warning"}, goOff_{this, "off"}, goOn_{this, "on"},
      goEmpty_{this, "empty"}, goHardcoreDim_{this, "Dim", mayBeMissing}, hologramGo_{this, "hologram"},
      slotBadge_{this, "slot_grade"};
  Bound<widget::Texture> diceTexture_{this, "on/img_dice"};
  Bound<widget::Label> hologramTimeML_{this, "hologram/event_hologram/time"};
  DiceGradeMarks grade_{this, "on/star_info", "{1..6}"};
  HARDCORE_SLOT_ENHANCE_EQUIP_INFO hardcoreSlotEnhanceEquipInfo_{this, "slot_grade"};

  USER_ITEM_DICE userItemDice_;
  bool isSecondDice_ = false;
  Callback actionCallBack_;
  SlotCallback actionCallbackItemDiceSmall_;
};
