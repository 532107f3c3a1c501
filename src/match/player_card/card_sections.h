// The sections of a player's card. Each stands on its own part of the card's template.
#pragma once

#include "items/icons/item_parts.h"
#include "widgets/grid.h"

class Goods;
class Player;
class ingame_main;
struct ITEM_DICE;
struct USER_ITEM_CHARACTER;
struct USER_ITEM_GOODS;

class CardSection : public engine::Component {
 public:
  void Show(const ingame_main& main, const Player& player);
  virtual void closeTips() = 0;

 protected:
  virtual void fill() = 0;
  engine::Ref<const ingame_main> main_;
  engine::Ref<const Player> player_;
};

// The character with its title, its skill, and its abilities as they are in this match.
class CardCharacter : public CardSection {
 public:
  void closeTips() override { items::hide(tooltipCharacterGo_, goTitleTip_); }

 private:
  void fill() override;
  void showSkill(const USER_ITEM_CHARACTER& character);
  void showTitle();
  void SetCharSpecialAbilityInfo(const USER_ITEM_CHARACTER& character);
  void fillStats(const USER_ITEM_CHARACTER& character);
  void UpdateTooltipCharacter(const USER_ITEM_CHARACTER& character);

  using Part = items::Part;
  Part portrait_{this, "img_character/size"}, touch_{this, "backgound"}, stars_{this, "star_info/PI_STAR"},
      frame_{this, "star_info/frame_high_grade"}, rays_{this, "bg_img/bg_character_skill"};
  Part goHiddenCard_{this, "hidden_card"}, goHiddenCardIcon_{this, "ico_change_hidden"};
  Part goTitle_{this, "charcter_title"}, goTitleTip_{this, "charcter_title/tip_box"};
  Part goCharSpecialAbilityRoot_{this, "star_info/new_char_event_skill"};
  Part tooltipCharacterGo_{this, "tootip_character"}, mastery_{this, "tootip_character/info/mastery_info"};
  BoundList<engine::Object> stats_{this, "tootip_character/info/stat{01..07}"};
  Bound<widget::Texture> skillPicture_{this, "hidden_card/skillcard_BG"},
      titlePicture_{this, "charcter_title/title"};
};

// Both dice, and the sockets of the first.
class CardDice : public CardSection {
 public:
  void closeTips() override;

 private:
  void fill() override;
  void Refresh_ItemDiceHole();
  void SetDiceStatus(bool isSecondDice);
  std::string microControlText(const ITEM_DICE& row) const;
  int64_t valueNow(int32_t type, int64_t value) const;
  bool fillAbilities(const ITEM_DICE& row);  // returns whether research adds to one of them
  std::string controlText(int64_t value) const;
  void fillMastery();

  BoundList<engine::Object> cells_{this, "PI_DICE_{01..02}"}, tips_{this, "tootip_dice_{01..02}"},
      stats_{this, "tootip_dice_01/info/stat{01..05}"};
  items::Part sockets_{this, "grid"}, holeEmptyGo_{this, "carve_empty"},
      hole_{this, "tootip_dice_01/info/title_hole"}, mastery_{this, "tootip_dice_01/info/masteryObj"};
};

// Two pages of equipment, and what is lent for a guild's raid.
class CardGoods : public CardSection {
 public:
  void closeTips() override;

 private:
  static constexpr size_t slotsOnPage = 4;
  void fill() override;
  void SwitchGoodsActive();
  void ShowCurSlotGoodsInfo();
  void showSlot(engine::Object& slot, engine::Object& tip, int32_t index);
  void showEmpty(engine::Object& slot, const USER_ITEM_GOODS& record);
  void ShowSupportGoodsInfo();
  std::shared_ptr<Goods> showGoods(engine::Object& slot, engine::Object& tip, const USER_ITEM_GOODS& record);
  void describe(engine::Object& tip, const Goods& goods, std::optional<int32_t> index);  // none: it is lent
  bool isPageSecret() const;

  bool isSubPage_ = false;
  BoundList<engine::Object> goGoodsSlot_{this, "goods_slot/PI_GOODS_{01..04}"},
      goGoodsInfo_{this, "goods_slot/infoPanel/slot_{01..04}_info"};
  items::Part switch_{this, "switch_icon"}, goSupportGoods_{this, "goods_slot/possession", mayBeMissing},
      goSupportGoodsInfo_{this, "goods_slot/infoPanel/slot_05_info", mayBeMissing};
};

// The player's boosts for characters, dice, cards and equipment. Hidden when there are none.
class CardBoosts : public CardSection {
 public:
  void closeTips() override { CloseBoostDetailButton(nullptr); }
  void CloseBoostDetailButton(const engine::Object* except);
  int width() const { return bg_->width(); }

 private:
  void fill() override;

  BoundList<engine::Object> rows_{this, "grid/boost{1..4}"};
  Bound<widget::Grid> grid_{this, "grid"};
  Bound<widget::Widget> bg_{this, "bg"};
};

// The pet, in the character's place.
class IngamePetToolTip : public CardSection {
 public:
  void closeTips() override {}  // it turns its pages when it is tapped, and closes with a tap on the pet

 private:
  void fill() override;
  void fillProfile();
  void fillAbilities();
  void fillStatus();
  void OnToolTipClick();
  void UpdatePage(int page);

  int page_ = 1, maxPage_ = 1;
  bool hasAdditional_ = false, hasStatus_ = false;
  using Part = items::Part;
  Part profile_{this, "profile"}, toolTipObj_{this, "tootip_pet"}, frame_{this, "tootip_pet/bg"};
  Part base_{this, "tootip_pet/info/skill_basic"}, additional_{this, "tootip_pet/info/skill_plus"},
      status_{this, "tootip_pet/info/stat"};
  BoundList<engine::Object> abilityRows_{this, "tootip_pet/info/skill_plus/stat{01..06}"},
      statusRows_{this, "tootip_pet/info/stat/stat{01..03}"};
  Bound<widget::Texture> icon_{this, "profile/img_pet"};
};
