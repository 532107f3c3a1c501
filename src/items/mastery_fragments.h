// A badge that tells how many fragments of a mastery an upgrade gives. Each update answers whether it gives
// any; if not, the badge stays as it was, and its host hides it.
#pragma once

#include "items/icons/item_parts.h"

class ITEM_TRANSCEND_MASTERY_FRAGMENTS : public engine::Component {
 public:
  static ITEM_TRANSCEND_MASTERY_FRAGMENTS& at(engine::Object& place) {
    return items::placed<ITEM_TRANSCEND_MASTERY_FRAGMENTS>(place, "Prefab/ITEM_TRANSCEND_MASTERY_FRAGMENTS");
  }
  bool UpdateCharacterMasteryReward(int32_t characterGrade, int32_t characterId);
  bool UpdateCharacterMasteryTranscend(int32_t transcend, int32_t characterId);
  bool UpdateDiceMasteryHole(int32_t holeCount, int32_t diceId);

 private:
  bool show(int32_t masteryType, int32_t itemId, int32_t count);

  Bound<widget::Label> masteryCountLabel_{this, "reward_fragments/text"};
  Bound<widget::Texture> icon_{this, "reward_fragments/icon"};
};
