// A dice in the list of the dice screen, owned or not. Template "Prefab/GUI/Dice/ITEM_DICE_LARGE".
#pragma once

#include "collection/dice/dice_looks.h"
#include "ui/rows.h"

class ITEM_dice_large : public ListRow<const ITEM_DICE*> {
 public:
  void Show(const Item& kind) override;

  // --- what a tab adds
  void SetSelect(bool on) { _goSelect->setActive(on); }
  void SetNameObj(bool on) { _lblName->object().setActive(on); }
  void SetDiceDustCount(bool on) { _goDiceDustCount->setActive(on); }
  void showDust(int64_t setAside);  // what is left beside that, against the need of the next step
  void SetDiceDustCountByHole();
  void showNextStep();  // whether the dust is enough for it
  void SetEnableHoleAbility(bool on);
  void SetColorHoleAbilityLabel(engine::Color nameColor, engine::Color valueColor);

  void SetBanLock();
  void SetRaidBanLock();
  void UpdateHoloGram();

 private:
  engine::Routine CoUpdateNewDice();

  using Part = items::Part;
  using Label = Bound<widget::Label>;
  DiceGradeMarks grade_{this, "star", "{1..6}"};
  Label _lblName{this, "name"}, _lblDiceDust{this, "dice_dust_count/lb_dust_cont"},
      _lblHologramTime{this, "hologram/event_hologram/time"};
  Label _holeAbilityNameML{this, "carve_info/Table/ability"},
      _holeAbilityValueML{this, "carve_info/Table/value"};
  Bound<widget::Texture> _textureDice{this, "img_dice"}, _textureDiceDust{this, "dice_dust_count/ico_ico"};
  Part _goEnchant{this, "enchant"}, _goCompose{this, "compose"}, _goBlackCover{this, "dice_black_cover"};
  Part _goEquip{this, "equip"}, _goEquip_main{this, "equip/main"}, _goSelect{this, "select"},
      _goVipIcon{this, "ico_vip"}, _goDiceDustCount{this, "dice_dust_count"}, _holeGo{this, "carve_info"};
  Part _goHologram{this, "hologram"}, _newDiceGo{this, "new_dice"}, badges_{this, "dice_icon/DICE_ICON"},
      badgeButton_{this, "dice_icon/bg"};
  Part _goExpeditionLock{this, "lock_expedition"}, _goBanLock{this, "lock_tournament"},
      _goRaidLock{this, "lock_guildraid"}, _goMultiBanLock{this, "lock_icon"};

  USER_ITEM_DICE _useritem;  // for a dice that is not owned: as it would be made
};
