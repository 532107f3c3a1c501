// How long a pet's training takes, what it costs to finish it or a lesson at once, and the requests that
// begin them.
#pragma once

#include <cstdint>

#include "data/records/pet_records.h"

struct PET_ITEM_DATA;

namespace pet_training {

// --- the price of finishing at once: so much for each five minutes that are skipped
int32_t priceToFinishNow(int64_t secondsLeft);     // five minutes that have begun count whole
int64_t priceOfTraining(int32_t points);           // before it begins; only whole five minutes count
int32_t priceOfLesson(const PET_ITEM_DATA& book);  // before it begins; at least that of five minutes

int64_t secondsOfTraining(int32_t points);

// With `useCash` the training is over at once, so its result is asked for when it has begun.
void train(int64_t petSeq, int32_t health, int32_t agility, int32_t intelligence, bool useCash);
void teach(int64_t petSeq, int64_t bookSeq, int32_t slot, bool useCash);

}  // namespace pet_training
