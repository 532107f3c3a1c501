// What lessons cost when they are finished at once, and the requests that belong together.
#pragma once

#include <cstdint>

#include "data/records/pet_records.h"

struct PET_ITEM_DATA;

namespace pet_training {

// The price of the time that is left, for each five minutes begun.
int32_t priceToFinishNow(int64_t secondsLeft);
int64_t priceOfTraining(int32_t points);           // the price of a whole training, for each five minutes
int32_t priceOfLesson(const PET_ITEM_DATA& book);  // the price of a whole lesson, at least for five minutes
int64_t secondsOfTraining(int32_t points);

// With `useCash` the training is over at once, so its result is asked for when it has begun.
void train(int64_t petSeq, int32_t health, int32_t agility, int32_t inteligence, bool useCash);
void teach(int64_t petSeq, int64_t bookSeq, int32_t slot, bool useCash);

}  // namespace pet_training
