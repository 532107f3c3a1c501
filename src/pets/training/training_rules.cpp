#include "pets/training/training_rules.h"

#include <cmath>

#include "data/records/rows_pet.h"
#include "data/tables/data_manager.h"
#include "net/messages/pets.h"
#include "pets/shared/pet_requests.h"
#include "ui/popup_manager.h"
#include "ui/replies.h"

namespace pet_training {

namespace {

constexpr int32_t unit = 300;  // seconds that are paid for together
const PET_CONFIG_DATA& rules() { return *tables().PetConfig; }

// These two routines go on when the player leaves the screen, because the result is paid for.
engine::Routine collectTraining(net::Sent training, int64_t petSeq) {
  if (co_await reply<P_GC_PET_TRAINING>(training)) NetworkProcess::Send_CG_PET_TRAINING_RESULT(petSeq, false);
}
engine::Routine collectLesson(net::Sent lesson, int64_t petSeq) {
  if (co_await reply<P_GC_PET_EDUCATION>(lesson)) NetworkProcess::Send_CG_PET_EDUCATION_RESULT(petSeq, false);
}

}  // namespace

int32_t priceToFinishNow(int64_t secondsLeft) {
  return rules().EducationJustCompleteReqItemValue *
         static_cast<int32_t>(std::ceil(static_cast<float>(secondsLeft) / unit));
}

int64_t secondsOfTraining(int32_t points) { return int64_t{points} * rules().EducationTime * 60; }

int64_t priceOfTraining(int32_t points) {
  return rules().EducationJustCompleteReqItemValue * (secondsOfTraining(points) / unit);
}

int32_t priceOfLesson(const PET_ITEM_DATA& book) {
  const int32_t each = rules().EducationJustCompleteReqItemValue;
  return std::max(each, static_cast<int32_t>(std::floor(static_cast<float>(book.educationTime) / unit *
                                                        static_cast<float>(each))));
}

void train(int64_t petSeq, int32_t health, int32_t agility, int32_t intelligence, bool useCash) {
  const auto sent = NetworkProcess::Send_CG_PET_TRAINING(petSeq, health, agility, intelligence, useCash);
  if (useCash) PopupManager::Instance().start(collectTraining(sent, petSeq));
}

void teach(int64_t petSeq, int64_t bookSeq, int32_t slot, bool useCash) {
  const auto sent = NetworkProcess::Send_CG_PET_EDUCATION(petSeq, bookSeq, slot, useCash);
  if (useCash) PopupManager::Instance().start(collectLesson(sent, petSeq));
}

}  // namespace pet_training
