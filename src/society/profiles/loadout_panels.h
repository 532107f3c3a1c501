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
  };
  void Initialize();
  void Show(const Shown& shown);
  void EffectOff() { items::hide(effect_); }

 private:
  void OnClickItem();

  Bound<widget::Texture> texImg_{this, "img_char/img"};
  Bound<widget::Label> lblLevel_{this, "Lv/level"}, lblName_{this, "lb_name"};
  Bound<widget::Sprite> spGradeBox_{this, "box_grade"};
  items::Part picture_{this, "img_char"}, goFrameNormal_{this, "frame_normal"},
      itemStar_{this, "star_info/PI_STAR"}, highGrade_{this, "frame_high_grade"},
      effect_{this, "frame_high_grade/effect_pivot"}, goIconHiddenCard_{this, "icon_hiddencard"},
      skinIcon_{this, "icon_char_skin"};
  std::optional<Shown> shown_;
};

class ProfileDice : public engine::Component {
 public:
  void Show(const USER_ITEM_DICE& dice, const USER_ITEM_DICE& secondDice, const USER_NOTE_INFO& notes,
            const USER_MASTERY_EQUIP_INFO& mastery, const USER_MASTERY_EQUIP_INFO& secondMastery = {});

 private:
  void Refresh_ItemDiceHole(const USER_ITEM_DICE& dice);

  Bound<widget::Label> uiLabelMainDice_{this, "dice_main/lb_name"},
      uiLabelSecondDice_{this, "dice_second/lb_name"};
  items::Part goMainDice_{this, "dice_main"}, goSecondDice_{this, "dice_second"},
      itemDiceSmall_{this, "dice_main/PI_DICE"}, itemSecondDiceSmall_{this, "dice_second/PI_DICE"},
      itemDiceHole_{this, "grid"}, holeEmptyGo_{this, "carve_empty"};
};

class ProfileSkills : public engine::Component {
 public:
  void Initialize();
  // `masteries` is empty, or has one for each card.
  void Show(const USER_INFO& userInfo, const USER_EQUIP_ITEM_SKILL_LIST& skillList,
            const USER_NOTE_INFO& notes, std::span<const SkillCard::MasteryData> masteries);

 private:
  void showSwitch(const USER_INFO& userInfo);
  void setPublic(bool isPublic);
  bool maySee(const USER_INFO& userInfo) const;

  BoundList<engine::Object> startSlots_{this, "Start_deck/grid/SkillSlot_{01..03}"},
      addSlots_{this, "Add_deck/grid/SkillSlot_{04..09}"};
  items::Part goPivotLarge_{this, "pivotLarge"}, goRadioPublic_{this, "title/radio"},
      goRadioPublicToolTip_{this, "title/radio/tooltip"}, goStartDeckHide_{this, "Start_deck/hide"},
      goAddDeckHide_{this, "Add_deck/hide"}, goStartDeckGrid_{this, "Start_deck/grid"},
      goAddDeckGrid_{this, "Add_deck/grid"};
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
  items::Part goMainTitle_{this, "title/main_label"}, goSubTitle_{this, "title/sub_label"};
  Bound<widget::Button> switch_{this, "switch_icon"};
  std::optional<Shown> shown_;
  bool isSub_ = false;
};
