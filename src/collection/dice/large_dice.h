// A dice in the list of the dice screen, owned or not. Template "Prefab/GUI/Dice/ITEM_DICE_LARGE".
#pragma once

#include "collection/dice/dice_looks.h"
#include "ui/rows.h"

class ITEM_dice_large : public ListRow<const ITEM_DICE*> {
 public:
  void Show(const Item& kind) override;

  // --- what a tab adds
  void SetSelect(bool on) { goSelect_->setActive(on); }
  void SetNameObj(bool on) { lblName_->object().setActive(on); }
  void SetDiceDustCount(bool on) { goDiceDustCount_->setActive(on); }
  // Shows the dust without the part that is set aside for the sale, and what the next step needs.
  void showDust(int64_t setAside);
  // Marks a dice whose dust is enough for it, and darkens one that lacks the dust to be made.
  void showNextStep();
  void SetEnableHoleAbility(bool on);
  void SetColorHoleAbilityLabel(engine::Color nameColor, engine::Color valueColor);

  // --- what no tab of the dice screen shows
  void SetDiceDustCountByHole();  // the dust alone, without what the next step needs
  void SetBanLock();
  void SetRaidBanLock();
  void UpdateHoloGram();

 private:
  engine::Routine CoUpdateNewDice();

  using Part = items::Part;
  using Label = Bound<widget::Label>;
  DiceGradeMarks grade_{this, "star", "{1..6}"};
  Label lblName_{this, "name"}, lblDiceDust_{this, "dice_dust_count/lb_dust_cont"},
      lblHologramTime_{this, "hologram/event_hologram/time"};
  Label holeAbilityNameML_{this, "carve_info/Table/ability"},
      holeAbilityValueML_{this, "carve_info/Table/value"};
  Bound<widget::Texture> textureDice_{this, "img_dice"}, textureDiceDust_{this, "dice_dust_count/ico_ico"};
  Part goEnchant_{this, "enchant"}, goCompose_{this, "compose"}, goBlackCover_{this, "dice_black_cover"};
  Part goEquip_{this, "equip"}, goEquip_main_{this, "equip/main"}, goSelect_{this, "select"},
      goVipIcon_{this, "ico_vip"}, goDiceDustCount_{this, "dice_dust_count"}, holeGo_{this, "carve_info"};
  Part goHologram_{this, "hologram"}, newDiceGo_{this, "new_dice"}, badges_{this, "dice_icon/DICE_ICON"},
      badgeButton_{this, "dice_icon/bg"};
  Part goExpeditionLock_{this, "lock_expedition"}, goBanLock_{this, "lock_tournament"},
      goRaidLock_{this, "lock_guildraid"}, goMultiBanLock_{this, "lock_icon"};

  USER_ITEM_DICE useritem_;  // the player's dice, or the record that it would have when made
};
