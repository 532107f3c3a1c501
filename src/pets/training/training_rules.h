// What lessons cost when they are finished at once, and the requests that belong together.
#pragma once

#include <cstdint>

#include "data/records/pet_records.h"

struct PET_ITEM_DATA;

namespace pet_training {

// --- what it costs to skip the time that is left, or all of it. Each five minutes have the same price.
int32_t priceToFinishNow(int64_t secondsLeft);     // also for five minutes that have only begun
int64_t priceOfTraining(int32_t points);           // only for whole five minutes
int32_t priceOfLesson(const PET_ITEM_DATA& book);  // in proportion, but at least for five minutes

int64_t secondsOfTraining(int32_t points);

// With `useCash` the training is over at once, so its result is asked for when it has begun.
void train(int64_t petSeq, int32_t health, int32_t agility, int32_t inteligence, bool useCash);
void teach(int64_t petSeq, int64_t bookSeq, int32_t slot, bool useCash);

}  // namespace pet_training
