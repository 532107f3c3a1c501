// How the grade of a character is shown: its stars, and the frame of the high grades.
#pragma once

#include "items/icons/item_parts.h"
#include "items/owned/character.h"
#include "widgets/grid.h"

// The sprites behind and around a character of that grade.
std::string_view gradeBoxSprite(int32_t grade);
std::string gradeFrameSprite(int32_t grade);
std::string plusTexture(int32_t grade);  // the plus of a character of a metal's grade

// Template "Prefab/ITEM_STAR".
class ITEM_Star : public engine::Component {
 public:
  static constexpr int32_t emptySlot = -2;  // a grade that shows the strip without a star

  static ITEM_Star& at(engine::Object& place) { return items::placed<ITEM_Star>(place, "Prefab/ITEM_STAR"); }
  // Only characters have such stars; any other type leaves them as they are.
  void Initialize(int32_t type, int32_t grade, bool isPlus = false, bool isTranscend = false);
  void Initialize(const Character& character);
  void SetActiveBackground(bool flag) { items::show(goBackground_, flag); }

 private:
  void SetCharacterStar(int32_t grade, bool isPlus, bool isTranscend);

  items::Part goSmall_{this, "small"}, gridSmallStar_{this, "small/pivot"}, goLarge_{this, "large"};
  items::Part go6StarPlus_{this, "large/6plus"}, goBackground_{this, "dummy_bg", mayBeMissing};
  Bound<widget::Texture> texLargePlus_{this, "large/plus"}, texLargeStar_{this, "large/star"};
  Bound<widget::Sprite> spLargeStarGrade_{this, "large/Sprite"};
};

// Stands on the sprite that is the frame.
class CharacterHighGradeFrame : public engine::Component {
 public:
  struct ARG {
    int32_t characterID = -1, grade = 0;
    bool showEffect = true;
    engine::Ref<engine::Object> goBgSkill = {}, goBgNormal = {};
    int32_t hiddenCardID = -1;
  };
  void Initialize(ARG arg) {
    arg_ = arg;
    Refresh();
  }
  void Refresh();

 private:
  ARG arg_;
};

// One picture for each grade, up to diamond. Nothing in the game uses it: take ITEM_Star.
class ITEM_character_star_info : public engine::Component {
 public:
  void Initialize(int32_t grade);
};

// Template "Prefab/CHARACTER_SLOT". Nothing in the game uses it: take ITEM_character_small_list.
class GUICharacterSlot : public engine::Component {
 public:
  void Initialize(const Character& character);

 private:
  items::Part goStar5_{this, "star_info/5star"}, goStar4_{this, "star_info/4star"};
  Bound<widget::Grid> gridStar3_{this, "star_info/3star"};
  Bound<widget::Label> lblLevel_{this, "name_level/Lv/level"};
  Bound<widget::Texture> spPortrait_{this, "img_character"};
};
