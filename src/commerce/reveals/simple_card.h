// Nothing in the game uses this: take items/cards/large_card.h.
//
// The plain face of a skill card: its picture with the grade and the water mark, its name and what it does.
#pragma once

#include "items/icons/item_parts.h"
#include "widgets/label.h"
#include "widgets/texture.h"

class SkillCard;

class GachaSimpleCard : public engine::Component {
 public:
  static constexpr const char* templatePath = "Prefab/SKILLCARD_GACHA_SIMPLE";
  void SetInfo(const SkillCard& card);

 private:
  items::Part sixStarEffect_{this, "6star/eff_6star", mayBeMissing};
  Bound<widget::Texture> art_{this, "IMG_SKILL"};
  items::Part waterMark_{this, "water_mark"};
  BoundList<widget::Texture> waterMarks_{this, "water_mark/pivot_0{1..4}/img"};
  Bound<widget::Label> name_{this, "name"}, description_{this, "desc"};
};
