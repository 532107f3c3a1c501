// What the panels of the pet screen call their states. PetItemState is in pets/shared/pet_events.h.
#pragma once

#include <cstdint>

#include "ui/tab_binders.h"

struct PetScreenTypes {
  enum class ItemState { House, Education, Equip, Lang };  // what a pet's row tells
  enum class SortOptions { Level, Stamina, Grade, Latest, Status, Value };
  enum class PetTrainingState { None, Status, Skill };

  // One sort button. Each remembers its own direction.
  struct SortTabState {
    UIDefine::SortButton Button;
    bool Detail = false;  // descending
    bool isOn = false;

    void show(bool on) {
      isOn = on;
      Button.SetEnable(on);
      Button.SetArrowUp(!Detail);
    }
  };
};
