// The tab in which a dice's sockets are opened, and other dice are carved into them. The player chooses the
// host, then one of its open sockets, then the candidate for it.
#pragma once

#include "collection/dice/dice_looks.h"
#include "collection/dice/hole_args.h"
#include "collection/shared/price_button.h"
#include "items/dice_rows/dice_holes.h"

class GUIdice;
class ITEM_dice_large;

class GUIDiceHole : public engine::Component {
 public:
  void Show(GUIdice& owner);  // with nothing chosen
  void SelectDice(const ITEM_DICE& kind);
  void showDust();  // how much the host has, and whether that opens its next socket

  // --- for the screen's list
  bool isHoleChosen() { return userItemDice_ && selectedHole() != DICE_HOLE::HOLE_NA; }
  bool IsRefresh(const ITEM_DICE& kind);  // true: the list leaves this dice out
  bool IsOverlap_DiceAbility(const ITEM_DICE& candidate);
  void RefreshItemDiceLarge(ITEM_dice_large& row);

  // --- with the host as the server has answered it
  void ShowResult_Workmanship(const USER_ITEM_DICE& host);
  void ShowResult_Hole(const USER_ITEM_DICE& host);

 private:
  ITEM_dice_hole& itemDiceHole() { return ITEM_dice_hole::at(*holes_); }
  int32_t selectedHole() { return itemDiceHole().SelectedDiceHole; }
  void choose(int32_t hole);
  void Refresh_Left_SelectedDice();
  void showAbility(const ITEM_DICE* carved, std::string_view otherwise);
  void OnClickHole(ITEM_dice_hole_list& slot);
  void EquipWillHole(const ITEM_DICE& candidate);
  void UnEquipWillHole();
  void OnClick_Workmanship();
  void OnClick_Hole();
  void showResult(const DiceHoleResultArg& result, std::string effect);

  using Part = items::Part;
  using Label = Bound<widget::Label>;
  using Picture = Bound<widget::Texture>;
  Part holeCenterGo_{this, "empty"}, diceInfo_{this, "dice_info"}, holeGuideBtnGo_{this, "btn_guide"};
  PriceButton open_{this, "btn_transcend"}, carve_{this, "btn_carve"};
  Picture diceTexture_{this, "dice_info/select_item/img_dice"},
      diceDustTexture_{this, "dice_info/select_item/dice/dust/ico"};
  Label diceNameML_{this, "dice_info/select_item/lb_name"},
      diceDustCountML_{this, "dice_info/select_item/dice/dust/label"},
      holeAbilityBottomML_{this, "dice_info/transcend_option/Label"};
  Part hostPicture_{this, "dice_info/select_item/img_dice"},
      diceReleaseBtnGo_{this, "dice_info/select_item/dice/btn_close"}, holes_{this, "dice_info/grid"},
      holeInfoGo_{this, "dice_info/transcend_option/btn_option"};
  DiceGradeMarks grade_{this, "dice_info/select_item/star", "{1..6}"};

  engine::Ref<GUIdice> owner_;
  std::optional<USER_ITEM_DICE> userItemDice_, willHoleUserItemDice_;  // the host and the candidate
  const ITEM_DICE* itemDiceInfo_ = nullptr;                            // of the host
};
