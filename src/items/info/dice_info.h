// Two popups about a dice: one as somebody owns it, one about its kind at every grade.
#pragma once

#include "data/records/banners.h"
#include "data/records/kinds.h"
#include "data/tables/dice_tables.h"
#include "engine/hook.h"
#include "items/dice_rows/dice_tooltip.h"
#include "items/info/info_parts.h"
#include "rules/refusal.h"

namespace items {
USER_ITEM_DICE diceToShow(int32_t id, int32_t enchantValue);  // that nobody owns
Refusal whyNoDice();  // of an empty place for a dice; offers to go and equip one
// The ability, with what a running event adds. For an owned dice that depends on its own grade.
DiceTables::Ability abilityOf(const ITEM_DICE& kind, int32_t rowIndex, int32_t grade,
                              const USER_ITEM_DICE* owned);
}  // namespace items

// The stars of a dice, or the step of its sockets in their place.
class DiceGradeMarks {
 public:
  DiceGradeMarks(engine::Component* owner, const std::string& root, const std::string& stars)
      : stars_{owner, root + '/' + stars},
        carved_{owner, root + "/transcend"},
        step_{owner, root + "/transcend/lb_step"} {}
  void show(int64_t enchantValue, const USER_ITEM_DICE* carved) const;

 private:
  BoundList<engine::Object> stars_;
  items::Part carved_;
  Bound<widget::Label> step_;
};

struct OwnedDiceArg {
  USER_ITEM_DICE _userItemDice = {};
  bool _showChangeSceneBtn = false;
  bool _isSecondDice = false;  // which cannot be steered
  items::Notes listResearchNote = {};
  items::Mastery masteryEquipInfo = {};
};

namespace items {
// What is told of the player's own dice, with the research and the mastery that strengthen it.
OwnedDiceArg ownDiceInfo(const USER_ITEM_DICE& dice, bool isSecondDice = false);
}  // namespace items

// Popup type DICE_INFO.
class POPUP_common_popup_dice_info : public PopupWith<OwnedDiceArg> {
 public:
  void OnInitialized() override;
  void Refresh();  // when the popup stands inside another one, only this is called

 private:
  void SetAbility(const ITEM_DICE& row);

  items::Part preview_{this, "dice/Dice/dice_3d"}, goBtnMove_{this, "btn_move"},
      goSecondDiceAbilityNotice_{this, "dice_status/second_dice"}, badges_{this, "dice/dice_icon/DICE_ICON"},
      badgeButton_{this, "dice/dice_icon/bg"},
      abilities_{this, "dice_status"};  // the badges' tooltip stands beside them, not on them
  Bound<widget::Label> lblName_{this, "dice/name_level/info_bg/name"};
  BoundList<engine::Object> arrStatInfo_{this, "dice_status/staut0{1..4}"};
  BoundList<widget::Label> names_{this, "dice_status/staut0{1..4}/abillity_name"},
      values_{this, "dice_status/staut0{1..4}/text_num"};
  DiceGradeMarks grade_{this, "dice/star_info", "{1..6}star"};
};

struct DiceKindArg {
  const ITEM_DICE* itemDiceInfo = nullptr;
  bool isDiceEnchant = false;  // for improving it: another title, and no button that equips it
  items::Notes listResearchNote = {};
  bool isCheckMovieUrl = true;
  int32_t showGrade = -1;  // an enchant value; -1: that of the player's own
  items::Mastery masteryEquipInfo = {};
  bool isOpponentItem = false;
  bool IsHideButtons = false;
  std::string titleNameKey = {};
};

// Finds the movie of an item; the platform knows it.
inline engine::Hook<MovieUrlInfo(ItemKind itemType, int32_t id)> itemMovie;

class Item_dice_ability : public engine::Component {
 public:
  // Hides itself where the dice has no such ability.
  void SetInfo(const ITEM_DICE& itemDice, int32_t rowIndex, int32_t curGrade,
               const USER_ITEM_DICE* userItemDice);
  void ShowDesc(bool isShow);

 private:
  Bound<widget::Label> lblName_{this, "lblName"}, lblAbilityValue_{this, "lblNowAbility"},
      lblDesc_{this, "desc/lblDesc"};
  items::Part goBackCoverActive_{this, "bg"}, goBackCoverDeactive_{this, "black_cover"},
      goDesc_{this, "desc"}, goDescBackCoverActive_{this, "desc/bg_open"},
      goDescBackCoverDeactive_{this, "desc/black_cover_openbg"};
  bool isActiveAbility_ = false;
};

// Popup type DICE_POPUP_INFO. The request's `okAction` runs when it closes.
class POPUP_dice_popup_info : public PopupWith<DiceKindArg> {
 public:
  void OnInitialized() override;
  void OnPageMove(int32_t movement);
  void OnButton_btn_equip();
  // --- for a template that offers the second slot
  void OnButton_btn_hiddenDice();
  void OnButton_btn_hidden_unequip();
  void OnButton_btn_unable_hiddee();

 private:
  const ITEM_DICE& kind() { return *arg().itemDiceInfo; }
  std::shared_ptr<USER_ITEM_DICE> owned();
  void SetInfo();
  void showGrade(int32_t grade);
  void showButtons();
  void showCarving();
  void showMovie();
  void openAbility(size_t index);
  void OnButton_btn_close();

  using Part = items::Part;
  using Label = Bound<widget::Label>;
  Label title_{this, "Anchor/title/label"}, lblName_{this, "dice_info/lbl_dice_name"};
  Part goDiceObj_{this, "dice_info/dice"}, preview_{this, "dice_info/dice/dice_3d"},
      btnPlay_{this, "dice_info/btn_play"};
  Part badges_{this, "dice_info/dice_icon/DICE_ICON"}, badgeButton_{this, "dice_info/dice_icon/bg"},
      stage_{this, "dice_info/bg/bg"};
  Part goBtnDesc_{this, "dice_info/dice_desc/btn_desc"}, goDesc_{this, "dice_info/dice_desc/desc"},
      movie_{this, "dice_info/Movie_Area/PlanVideoPlayer"},
      explanation_{this, "dice_info/Movie_Area/dice_desc"};
  Label lblDesc_{this, "dice_info/dice_desc/desc/lbl_dice_desc"},
      explanationText_{this, "dice_info/Movie_Area/dice_desc/lbl_dice_desc"};
  Part btnRoot_{this, "btn"}, goBtnMainEquip_{this, "btn/btn_equip"},
      goBtnMainEquipped_{this, "btn/btn_main_equipped"}, btnLeft_{this, "btn_Left"},
      btnRight_{this, "btn_Right"};
  Bound<widget::Table> tblAbility_{this, "ability_info/grid"};
  BoundList<engine::Object> arrayItemDiceAbility_{this, "ability_info/grid/ability{0..3}"};
  Part diceHoleAbilityGo_{this, "ability_info/ability4"},
      diceHoleAbilityBlindGo_{this, "ability_info/ability4/ability_carve/black_cover"};
  Label carveName_{this, "ability_info/ability4/ability_carve/lblName"},
      carveValue_{this, "ability_info/ability4/ability_carve/lblNowAbility"};
  DiceGradeMarks grade_{this, "dice_info/star", "{1..6}"};

  int32_t diceGrade_ = 0;
  std::optional<size_t> cachedAbility_;  // the row that the player has opened
};
