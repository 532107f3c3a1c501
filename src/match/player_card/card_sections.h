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
  void Show(ingame_main& main, Player& player);
  virtual void closeTips() = 0;

 protected:
  virtual void fill() = 0;
  engine::Ref<ingame_main> _main;
  engine::Ref<Player> _player;
};

// The character with its title, its skill, and its abilities as they are in this match.
class CardCharacter : public CardSection {
 public:
  void closeTips() override { items::hide(_tooltipCharacterGo, _goTitleTip); }

 private:
  void fill() override;
  void showSkill(const USER_ITEM_CHARACTER& character);
  void showTitle();
  void SetCharSpecialAbilityInfo(const USER_ITEM_CHARACTER& character);
  void fillStats(const USER_ITEM_CHARACTER& character);
  void UpdateTooltipCharacter(const USER_ITEM_CHARACTER& character);

  using Part = items::Part;
  Part _portrait{this, "img_character/size"}, _touch{this, "backgound"}, _stars{this, "star_info/PI_STAR"},
      _frame{this, "star_info/frame_high_grade"}, _rays{this, "bg_img/bg_character_skill"};
  Part _goHiddenCard{this, "hidden_card"}, _goHiddenCardIcon{this, "ico_change_hidden"};
  Part _goTitle{this, "charcter_title"}, _goTitleTip{this, "charcter_title/tip_box"};
  Part _goCharSpecialAbilityRoot{this, "star_info/new_char_event_skill"};
  Part _tooltipCharacterGo{this, "tootip_character"}, _mastery{this, "tootip_character/info/mastery_info"};
  BoundList<engine::Object> _stats{this, "tootip_character/info/stat{01..07}"};
  Bound<widget::Texture> _skillPicture{this, "hidden_card/skillcard_BG"},
      _titlePicture{this, "charcter_title/title"};
};

// Both dice, and the sockets of the first.
class CardDice : public CardSection {
 public:
  void closeTips() override;

 private:
  void fill() override;
  void Refresh_ItemDiceHole();
  void SetDiceStatus(bool isSecondDice);
  bool fillAbilities(const ITEM_DICE& row);  // whether research adds to one of them
  std::string controlText(int64_t value) const;
  void fillMastery();

  BoundList<engine::Object> _cells{this, "PI_DICE_{01..02}"}, _tips{this, "tootip_dice_{01..02}"},
      _stats{this, "tootip_dice_01/info/stat{01..05}"};
  items::Part _sockets{this, "grid"}, _holeEmptyGo{this, "carve_empty"},
      _hole{this, "tootip_dice_01/info/title_hole"}, _mastery{this, "tootip_dice_01/info/masteryObj"};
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

  bool _isSubPage = false;
  BoundList<engine::Object> _goGoodsSlot{this, "goods_slot/PI_GOODS_{01..04}"},
      _goGoodsInfo{this, "goods_slot/infoPanel/slot_{01..04}_info"};
  items::Part _switch{this, "switch_icon"}, _goSupportGoods{this, "goods_slot/possession", mayBeMissing},
      _goSupportGoodsInfo{this, "goods_slot/infoPanel/slot_05_info", mayBeMissing};
};

// What the player's collection adds to characters, dice, cards and equipment. Hidden when that is nothing.
class CardBoosts : public CardSection {
 public:
  void closeTips() override { CloseBoostDetailButton(nullptr); }
  void CloseBoostDetailButton(const engine::Object* except);
  int width() const { return _bg->width(); }

 private:
  void fill() override;

  BoundList<engine::Object> _rows{this, "grid/boost{1..4}"};
  Bound<widget::Grid> _grid{this, "grid"};
  Bound<widget::Widget> _bg{this, "bg"};
};

// The pet, in the character's place.
class IngamePetToolTip : public CardSection {
 public:
  static bool hasPet(const Player& player);
  void closeTips() override {}  // it turns its pages when it is tapped, and closes with a tap on the pet

 private:
  void fill() override;
  void fillProfile();
  void fillAbilities();
  void fillStatus();
  void OnToolTipClick();
  void UpdatePage(int page);

  int _page = 1, _maxPage = 1;
  bool _hasAdditional = false, _hasStatus = false;
  using Part = items::Part;
  Part _profile{this, "profile"}, _toolTipObj{this, "tootip_pet"}, _frame{this, "tootip_pet/bg"};
  Part _base{this, "tootip_pet/info/skill_basic"}, _additional{this, "tootip_pet/info/skill_plus"},
      _status{this, "tootip_pet/info/stat"};
  BoundList<engine::Object> _abilityRows{this, "tootip_pet/info/skill_plus/stat{01..06}"},
      _statusRows{this, "tootip_pet/info/stat/stat{01..03}"};
  Bound<widget::Texture> _icon{this, "profile/img_pet"};
};
