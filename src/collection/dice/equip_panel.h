// The first tab of the dice screen: the dice that is played with, and the way to the dust draw.
#pragma once

#include "collection/dice/dice_looks.h"
#include "items/dice_rows/dice_holes.h"

class GUIDiceEquip : public engine::Component {
 public:
  void Refresh();
  void RefreshBanner();

 private:
  void showHoles(const USER_ITEM_DICE& worn, const ITEM_DICE& kind);
  void OnButton_btn_mainDice();
  void OnButton_btn_hiddenDice();
  void OnButton_btn_gacha();

  using Part = items::Part;
  DiceGradeMarks grade_{this, "dice_info/dice_panel/dice_main/star", "{1..6}"};
  Bound<widget::Label> lblDiceName_{this, "dice_info/dice_panel/dice_main/lb_name"},
      notice_{this, "dice_info/dice_panel/notice"},
      bannerDiceTitleLabel_{this, "new_dice_banner/onoff/lbl_title"};
  Bound<widget::Texture> textureDice_{this, "dice_info/dice_panel/dice_main/img_dice"},
      bannerDiceTexture_{this, "new_dice_banner/img_dice"};
  Part goBtnMainDice_{this, "dice_info/dice_panel/dice_main"}, holes_{this, "dice_info/dice_panel/grid"},
      noHoles_{this, "dice_info/dice_panel/no_holes"},
      second_{this, "dice_info/dice_panel/dice_second/PI_DICE"}, draw_{this, "btn_gacha"},
      bannerOnOffGo_{this, "new_dice_banner/onoff"};
};
