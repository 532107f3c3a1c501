/*
 * Works out a pet's levels, heart steps, rewards and locks from the pet's record and the tables.
 * Heart experience tells which step is reached, while `heartReward` tells which steps were
 * claimed, and the reward functions compare the two. A missing row mostly gives 0 instead of an
 * error, so callers need not check the tables first.
 */
#include "rules/pet_rules.h"

#include "core/time_manager.h"
#include "data/records/rows_pet.h"
#include "data/tables/data_manager.h"

namespace {

const PET_DATA* kindOf(const USER_PET_INFO& pet) { return tables().PetDatas.find(pet.id); }
auto heartSteps(const USER_PET_INFO& pet) { return tables().PetHeartDatas.find(pet.id); }

template <class Row>
int32_t largest(std::span<const Row> rows, int32_t Row::* field) {
  return rows.empty() ? 0 : std::ranges::max(rows, {}, field).*field;
}

template <class Row>
const Row* firstWith(std::span<const Row> rows, int32_t Row::* field, int32_t value) {
  const auto found = std::ranges::find(rows, value, field);
  return found == rows.end() ? nullptr : &*found;
}

bool claimed(const USER_PET_INFO& pet, int32_t step) {
  return std::ranges::find(pet.heartReward, step) != pet.heartReward.end();
}

}  // namespace

namespace ExtensionDefine {

int32_t MaxLevel(const USER_PET_INFO& pet) {
  return largest(tables().PetLevels.find(pet.dispositionID), &PET_LEVEL_DATA::level);
}

int32_t PetLevelToExp(int32_t disposition, int32_t level) {
  const auto* row = firstWith(tables().PetLevels.find(disposition), &PET_LEVEL_DATA::level, level);
  return row != nullptr ? row->limitExp : 0;
}

// A level outside the table is clamped to it. The inner `max` keeps the upper bound from falling
// below 0, since `std::clamp` is undefined when its bounds are reversed.
int32_t LevelToExp(const USER_PET_INFO& pet, int32_t level) {
  return PetLevelToExp(pet.dispositionID, std::clamp(level, 0, std::max(MaxLevel(pet), 0)));
}

int32_t MaxHeartStep(const USER_PET_INFO& pet) {
  return largest(heartSteps(pet), &PET_HEART_REWARD_DATA::missionID);
}

// Walks from the last row back and takes the first one within reach, so the rows must be in rising
// order of `heartExp`. Below the first threshold the step is 0.
int32_t HeartExpToStep(const USER_PET_INFO& pet) {
  const auto steps = heartSteps(pet);
  for (auto step = steps.rbegin(); step != steps.rend(); ++step)
    if (step->heartExp <= pet.heartExp) return step->missionID;
  return 0;
}

// A valid pet without heart rows has both values at 0 and so counts as being at the top.
bool IsMaxHeartStep(const USER_PET_INFO& pet) {
  return IsVaild(pet) && HeartExpToStep(pet) == MaxHeartStep(pet);
}

int32_t HeartStepToExp(const USER_PET_INFO& pet, int32_t step) {
  const auto* row = firstWith(heartSteps(pet), &PET_HEART_REWARD_DATA::missionID, step);
  return row != nullptr ? row->heartExp : 0;
}

// Counts the claimed slots, an unclaimed one being 0: {1, 2, 0} gives 2. The count equals the last
// step's number only when steps are claimed in order from 1.
int32_t CompletedLastHeartStep(const USER_PET_INFO& pet) {
  return std::ranges::count_if(pet.heartReward, [](int32_t step) { return step > 0; });
}

int32_t GetCompletedHeartRewardStep(const USER_PET_INFO& pet) { return std::ranges::max(pet.heartReward); }

// With 5 steps, 2 claimed gives 3, and 5 claimed stays at 5. The inner `max` keeps the clamp's
// bounds in order when there are no steps.
int32_t GetNextHeartRewardStep(const USER_PET_INFO& pet) {
  const int32_t last = MaxHeartStep(pet), done = GetCompletedHeartRewardStep(pet);
  return done == last ? done : std::clamp(done + 1, 1, std::max(last, 1));
}

// Uses the number of claimed steps as the `missionID` to look up, so the effect follows claimed
// rewards, not the experience reached.
int32_t AdditionalRewardAbilityValue(const USER_PET_INFO& pet) {
  const auto* row = IsVaild(pet) ? firstWith(heartSteps(pet), &PET_HEART_REWARD_DATA::missionID,
                                             CompletedLastHeartStep(pet))
                                 : nullptr;
  return row != nullptr ? row->effect : 0;
}

bool IsHeartReward(const USER_PET_INFO& pet) {
  const auto steps = heartSteps(pet);
  // The reached step serves as a count of rows; limiting it by both lists keeps the index below
  // within bounds.
  const int64_t reached =
      std::min<int64_t>({HeartExpToStep(pet), std::ssize(steps), std::ssize(pet.heartReward)});
  // With two steps reached and {1, 0} claimed, the second position differs, so a reward waits.
  for (int64_t i = 0; i < reached; ++i)
    if (steps[i].missionID != pet.heartReward[i]) return true;
  return false;
}

bool IsHeartReward(const USER_PET_INFO& pet, int32_t rewardId) {
  // The test for a positive id comes first because 0 marks an empty slot and would be found as
  // claimed.
  return rewardId > 0 && !claimed(pet, rewardId) && HeartExpToStep(pet) >= rewardId;
}

// Reaching the step is not enough: its reward must have been claimed.
bool IsEnableLobbyPet(const USER_PET_INFO& pet) {
  return IsVaild(pet) && std::ranges::any_of(heartSteps(pet), [&](const PET_HEART_REWARD_DATA& step) {
           return step.specialReward == PetHeartRewardTypes::LobbyPet && claimed(pet, step.missionID);
         });
}

int32_t MaxStamina(const USER_PET_INFO& pet) {
  const PET_DATA* kind = kindOf(pet);
  return pet.health + (kind != nullptr ? kind->defaultStamina : 0);
}

int32_t MaxToyCount(const USER_PET_INFO& pet) {
  const PET_DATA* kind = kindOf(pet);
  return kind != nullptr ? kind->toyCnt : 0;
}

int32_t EnableEatCount(const USER_PET_INFO& pet) {
  const PET_DATA* kind = kindOf(pet);
  return kind != nullptr ? kind->eatCnt - pet.eatCnt : 0;
}

int32_t EnableToyCount(const USER_PET_INFO& pet) {
  const PET_DATA* kind = kindOf(pet);
  return kind != nullptr ? kind->toyCnt - pet.toyCnt : 0;
}

bool isLearning(const USER_PET_INFO& pet) {
  return now() < pet.trainingTime || now() < pet.skillEducationTime;
}

bool IsFoodLock(const USER_PET_INFO& pet) {
  // `< 1` also covers a pet that has eaten more than its kind allows, where the remainder is
  // negative.
  return !IsVaild(pet) || EnableEatCount(pet) < 1 || pet.isTraining() || IsMaxStamina(pet);
}

// Unlike `IsFoodLock`, this is false for an invalid pet, and the limit is the heart step instead
// of stamina.
bool IsToyLock(const USER_PET_INFO& pet) {
  return IsVaild(pet) && (EnableToyCount(pet) < 1 || pet.isTraining() || IsMaxHeartStep(pet));
}

}  // namespace ExtensionDefine
