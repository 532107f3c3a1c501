// The question before a training or a lesson, and the offer to finish one at once. Its confirm action is
// told "usedCash".
#pragma once

#include "core/context.h"
#include "pets/pet_screen_types.h"

struct PetLearnArg {
  PetScreenTypes::PetTrainingState TrainingState = PetScreenTypes::PetTrainingState::None;
  int64_t RemainTime = 0;  // in seconds
  int32_t PriceType = 1;
  int32_t PriceValue = 0;
  bool ImmediatelyStatus = false;  // to finish one that is going on
};
