// A character's model that moves for itself, on a panel of a popup:
//
//   CharacterStage stage_{this};
//   stage_.show(*character.characterInfo);
//
// It needs a panel "SDCharacterPivot" with an object "CharacterPivot".
#pragma once

#include "engine/routine.h"
#include "ui/bound.h"

struct ITEM_CHARACTER;

class CharacterStage {
 public:
  explicit CharacterStage(engine::Component* owner) : owner_(owner) {}
  void show(const ITEM_CHARACTER& character);  // in another colour than the one before

 private:
  static engine::Routine bringToFront(engine::Ref<engine::Object> model);
  static engine::Routine perform(engine::Ref<engine::Object> body, bool isSolid);

  engine::Component* owner_;
  Bound<engine::Object> place_{owner_, "SDCharacterPivot/CharacterPivot"};
  int32_t color_ = -1;
};
