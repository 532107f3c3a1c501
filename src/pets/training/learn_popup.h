// The question before a training or a lesson, and the offer to finish one at once.
#pragma once

#include <functional>

#include "data/records/define.h"
#include "pets/pet_screen_types.h"

struct PetLearnArg {
  PetScreenTypes::PetTrainingState TrainingState = PetScreenTypes::PetTrainingState::None;
  int64_t RemainTime = 0;  // in seconds
  int32_t PriceType = Define::ITEM_TYPE::ITEM_TYPE_CASH;
  int32_t PriceValue = 0;
  bool ImmediatelyStatus = false;  // to finish one that is going on
  std::string forgotten = {};      // the ability whose place the lesson takes
  std::function<void(bool useCash)> confirmed = {};
};
