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

  // --- for the screen's list
  bool isHoleChosen() { return _userItemDice && selectedHole() != DICE_HOLE::HOLE_NA; }
  bool IsRefresh(const ITEM_DICE& kind);  // true: it is left out
  bool IsOverlap_DiceAbility(const ITEM_DICE& candidate);
  void RefreshItemDiceLarge(ITEM_dice_large& row);

  // --- with the host as the server has answered it
  void ShowResult_Workmanship(const USER_ITEM_DICE& host);
  void ShowResult_Hole(const USER_ITEM_DICE& host);

 private:
  ITEM_dice_hole& _itemDiceHole() { return ITEM_dice_hole::at(*holes_); }
  int32_t selectedHole() { return _itemDiceHole().SelectedDiceHole; }
  void choose(int32_t hole);
  void Refresh_Left_SelectedDice();
  void Refresh_WorkmanShip();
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
  Part _holeCenterGo{this, "empty"}, _diceInfo{this, "dice_info"}, _holeGuideBtnGo{this, "btn_guide"};
  PriceButton open_{this, "btn_transcend"}, carve_{this, "btn_carve"};
  Picture _diceTexture{this, "dice_info/select_item/img_dice"},
      _diceDustTexture{this, "dice_info/select_item/dice/dust/ico"};
  Label _diceNameML{this, "dice_info/select_item/lb_name"},
      _diceDustCountML{this, "dice_info/select_item/dice/dust/label"},
      _holeAbilityBottomML{this, "dice_info/transcend_option/Label"};
  Part hostPicture_{this, "dice_info/select_item/img_dice"},
      _diceReleaseBtnGo{this, "dice_info/select_item/dice/btn_close"}, holes_{this, "dice_info/grid"},
      _holeInfoGo{this, "dice_info/transcend_option/btn_option"};
  DiceGradeMarks grade_{this, "dice_info/select_item/star", "{1..6}"};

  engine::Ref<GUIdice> _owner;
  std::optional<USER_ITEM_DICE> _userItemDice, _willHoleUserItemDice;  // the host and the candidate
  const ITEM_DICE* _itemDiceInfo = nullptr;                            // of the host
};
