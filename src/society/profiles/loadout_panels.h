// What a player plays with, as a profile shows it: character, dice, skill cards and equipment. A tap opens
// the item's own information.
#pragma once

#include "data/records/research_records.h"
#include "data/records/user_equip.h"
#include "items/icons/item_parts.h"
#include "items/owned/skill_card.h"
#include "widgets/button.h"
#include "widgets/toggle.h"

struct USER_INFO;

class ProfileCharacter : public engine::Component {
 public:
  struct Shown {
    USER_ITEM_CHARACTER character;
    USER_NOTE_INFO notes = {};
    USER_MASTERY_EQUIP_INFO mastery = {};
    USER_DECO_EQUIP_INFO deco = {};
    int32_t titleID = 0;
    bool isOwner = false;
  };
  void Initialize();
  void Show(const Shown& shown);
  void EffectOff() { items::hide(effect_); }

 private:
  void OnClickItem();

  Bound<widget::Texture> _texImg{this, "img_char/img"};
  Bound<widget::Label> _lblLevel{this, "Lv/level"}, _lblName{this, "lb_name"};
  Bound<widget::Sprite> _spGradeBox{this, "box_grade"};
  items::Part picture_{this, "img_char"}, _goFrameNormal{this, "frame_normal"},
      _itemStar{this, "star_info/PI_STAR"}, _highGrade{this, "frame_high_grade"},
      effect_{this, "frame_high_grade/effect_pivot"}, _goIconHiddenCard{this, "icon_hiddencard"},
      _skinIcon{this, "icon_char_skin"};
  std::optional<Shown> shown_;
};

class ProfileDice : public engine::Component {
 public:
  void Show(const USER_ITEM_DICE& dice, const USER_ITEM_DICE& secondDice, const USER_NOTE_INFO& notes,
            USER_MASTERY_EQUIP_INFO mastery);

 private:
  void Refresh_ItemDiceHole(const USER_ITEM_DICE& dice);

  Bound<widget::Label> _uiLabelMainDice{this, "dice_main/lb_name"},
      _uiLabelSecondDice{this, "dice_second/lb_name"};
  items::Part _goMainDice{this, "dice_main"}, _goSecondDice{this, "dice_second"},
      _itemDiceSmall{this, "dice_main/PI_DICE"}, _itemSecondDiceSmall{this, "dice_second/PI_DICE"},
      _itemDiceHole{this, "grid"}, _holeEmptyGo{this, "carve_empty"};
};

class ProfileSkills : public engine::Component {
 public:
  void Initialize();
  // `masteries` is empty, or has one for each card.
  void Show(const USER_INFO& userInfo, const USER_EQUIP_ITEM_SKILL_LIST& skillList,
            const USER_NOTE_INFO& notes, std::span<const SkillCard::MasteryData> masteries);

 private:
  void setPublic(bool isPublic);
  bool maySee(const USER_INFO& userInfo) const;

  BoundList<engine::Object> startSlots_{this, "Start_deck/grid/SkillSlot_{01..03}"},
      addSlots_{this, "Add_deck/grid/SkillSlot_{04..09}"};
  items::Part _goPivotLarge{this, "pivotLarge"}, _goRadioPublic{this, "title/radio"},
      _goRadioPublicToolTip{this, "title/radio/tooltip"}, _goStartDeckHide{this, "Start_deck/hide"},
      _goAddDeckHide{this, "Add_deck/hide"}, _goStartDeckGrid{this, "Start_deck/grid"},
      _goAddDeckGrid{this, "Add_deck/grid"};
  Bound<widget::Toggle> on_{this, "title/radio/on"}, off_{this, "title/radio/off"};
};

class ProfileGoods : public engine::Component {
 public:
  struct Shown {
    USER_EQUIP_ITEM_GOODS goods;
    USER_NOTE_INFO notes = {};
    std::array<USER_MASTERY_EQUIP_INFO, 8> mastery = {};
    std::string nickName = {};
    bool isOwner = false;
  };
  void Initialize();
  void Show(const Shown& shown);
  void SwapMainSub();

 private:
  void ShowCurSlot();
  void openInfo(const USER_ITEM_GOODS& record, size_t slot);

  BoundList<engine::Object> slots_{this, "item/item_0{1..4}/PI_HEXA"};
  items::Part _goMainTitle{this, "title/main_label"}, _goSubTitle{this, "title/sub_label"};
  Bound<widget::Button> switch_{this, "switch_icon"};
  std::optional<Shown> shown_;
  bool isSub_ = false;
};
