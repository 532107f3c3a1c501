// A player's portrait in the match, with colour, grade, ranker frame and flag.
#pragma once

#include "items/icons/item_parts.h"

class ingame_main;

// Template "Prefab/ITEM_CHARACTER_PIC".
class ITEM_CharacterPic : public engine::Component {
 public:
  void Initialize(const ingame_main& main, int64_t playerId);
  void HideOutlineSprite() { outline_->object().setActive(false); }

 private:
  Bound<widget::Sprite> gradeBox_{this, "box_grade"}, outline_{this, "img_outline"};
  Bound<widget::Texture> flag_{this, "national_flag/flag"};
  BoundList<engine::Object> rankerFrames_{this, "Ranker_frame/ranker_{1..4}"};
  items::Part bubble_{this, "img_bubble"}, grade_{this, "iocn_grade"};
};

namespace util {

// Shows that player on the object's character picture; null when it has none.
ITEM_CharacterPic* UpdateCharacterPic(engine::Object& targetGO, const ingame_main& main, int64_t playerId);

}  // namespace util
