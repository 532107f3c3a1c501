// A player's portrait in the match, with colour, grade, ranker frame and flag.
#pragma once

#include "items/icons/item_parts.h"

class ingame_main;

// Template "Prefab/ITEM_CHARACTER_PIC".
class ITEM_CharacterPic : public engine::Component {
 public:
  void Initialize(ingame_main& main, int64_t playerId);
  void UpdateIconGrade(ingame_main& main, int64_t playerId);
  void SetDisableBubble(bool show) { bubbleGO->setActive(show); }
  void HideOutlineSprite() { outlineSprite->object().setActive(false); }

 private:
  Bound<widget::Sprite> characterBGSprite{this, "bg_character"}, box_gradeSprite{this, "box_grade"},
      outlineSprite{this, "img_outline"};
  Bound<widget::Texture> img_portraitTexture{this, "img_portrait"},
      nationalFlagTexture{this, "national_flag/flag"};
  BoundList<engine::Object> rankerFrameGOs{this, "Ranker_frame/ranker_{1..4}"};
  items::Part bubbleGO{this, "img_bubble"}, grade_{this, "iocn_grade"};
};

namespace util {

// Shows that player on the object's character picture; null when it has none.
ITEM_CharacterPic* UpdateCharacterPic(engine::Object& targetGO, ingame_main& main, int64_t playerId);

}  // namespace util
