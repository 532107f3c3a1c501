// The pet house shows what has changed: an egg that hatches, and bars that fill up from the values that were
// shown before. The new values are stored as soon as it begins, so leaving or skipping loses nothing.
#include "app/input_hold.h"
#include "data/tables/data_manager.h"
#include "engine/clip.h"
#include "engine/world.h"
#include "pets/house/gui_pet_house.h"
#include "pets/shared/pet_requests.h"
#include "rules/pet_rules.h"
#include "text/string_manager.h"

namespace {

constexpr const char* hatchAnimationName = "PET_UI_ROOT_hatch_open";

// How much of a bar is filled in each frame.
float stepOf(float speed) {
  const float frame = engine::World::current().time.frame;
  return std::clamp(frame * speed, frame, 7 * frame);
}

int32_t between(int32_t from, int32_t to, float part) {
  return from + static_cast<int32_t>(std::floor(part * static_cast<float>(to - from)));
}

// How many steps there are to show, and never more than exist.
int32_t risen(int64_t from, int64_t to, int64_t steps) {
  return static_cast<int32_t>(std::clamp<int64_t>(to - from, 0, std::max<int64_t>(steps, 0)));
}

}  // namespace

// --- hatching

engine::Routine GUIPet_House::PlayHatchingAnimation(int64_t seq) {
  const InputHold hold;  // the back key waits for the pet, too
  hatchAniSkipObj_->setActive(true);
  GUIPetChildPanel::SelectPet(seq);
  CreatePet(pets().GetPet(seq).id);
  if (IsEmpty()) {
    emptyObj_->setActive(false);
    petIconObj_->setActive(true);
  }
  const auto clips = hatchingAnimation_->get<engine::ClipPlayer>();
  if (clips && clips->has(hatchAnimationName)) {
    clips->replay(hatchAnimationName);
    // The clip opens the egg; from then on its pet is seen.
    while (!petRootObj_->active() && clips->playing(hatchAnimationName)) co_await engine::nextFrame();
    showPet();
    while (clips->playing(hatchAnimationName)) co_await engine::nextFrame();
  }
  HatchAnimationCompleted();
  hatchAniSkipObj_->setActive(false);
}

// Whatever cuts it short finds the pet in its room.
void GUIPet_House::stopHatching() const {
  const auto clips = hatchingAnimation_->get<engine::ClipPlayer>();
  if (!clips) return;
  if (clips->playing(hatchAnimationName))
    clips->sample(hatchAnimationName, clips->state(hatchAnimationName)->length());
  clips->stop();
}

void GUIPet_House::HatchAnimationCompleted() {
  stopHatching();
  publish(EVENT_UPDATE_PET{pet()});
  if (figure()) figure()->ChangeState(PetState::Good);
  sorted_.applyCurrent();
}

// --- a meal

void GUIPet_House::OnLevelUp(const USER_PET_INFO& petInfo) {
  stopFills();
  levelUpAniSkipObj_->setActive(true);
  const USER_PET_INFO current = pet();
  start(CoLevelUpAnimation(current, risen(current.level, petInfo.level, ExtensionDefine::MaxLevel(current)),
                           petInfo.exp, static_cast<float>(petInfo.exp - current.exp) * 0.001f),
        "level");
  start(CoStaminaAnimation(current, petInfo.stamina, 2), "stamina");
}

engine::Routine GUIPet_House::CoLevelUpAnimation(USER_PET_INFO currentPet, int32_t increaseLevel,
                                                 int32_t increaseExp, float speed) {
  co_await engine::seconds(0.5);
  const float step = stepOf(speed);
  float filled = expProgress_->value();
  for (int32_t i = 0; i <= increaseLevel; ++i) {
    level_->setText(std::to_string(currentPet.level));
    const int32_t to = ExtensionDefine::CurrentLevelToExp(currentPet),
                  from = ExtensionDefine::LevelToExp(currentPet, currentPet.level - 1);
    const bool isGreatest = ExtensionDefine::MaxLevel(currentPet) == currentPet.level;
    while (currentPet.exp < increaseExp && currentPet.exp < to) {
      filled = std::min(filled + step, 1.f);
      currentPet.exp = between(from, to, filled);
      showExp(filled, isGreatest, "{0:0.00}%");
      co_await engine::nextFrame();
    }
    if (currentPet.exp >= to) {
      ++currentPet.level;
      currentPet.exp = to;
      filled = 0;
    }
    if (increaseLevel > 0) levelUpFx_->setActive(true);
  }
  if (increaseLevel > 0) co_await engine::seconds(0.7);
  levelUpFx_->setActive(false);
  UpdateProfile();
  publishPetInventory();
  levelUpAniSkipObj_->setActive(false);
}

engine::Routine GUIPet_House::CoStaminaAnimation(USER_PET_INFO currentPet, int32_t increaseStamina,
                                                 float speed) {
  co_await engine::seconds(0.5);
  const float step = stepOf(speed);
  if (figure()) figure()->ChangeState(PetState::Good);
  const int32_t most = ExtensionDefine::MaxStamina(currentPet);
  const float goal = static_cast<float>(increaseStamina) / static_cast<float>(std::max(most, 1));
  for (float filled = staminaProgress_->value(); currentPet.stamina < increaseStamina && filled < goal;) {
    filled = std::min(filled + step, goal);
    currentPet.stamina = between(0, most, filled);
    staminaProgress_->setValue(filled);
    staminaValue_->setText(std::to_string(currentPet.stamina));
    staminaMax_->setText(std::to_string(most));
    co_await engine::nextFrame();
  }
  UpdateActivity();
  levelUpAniSkipObj_->setActive(false);
}

// --- a game

void GUIPet_House::OnHeartExpUp(const USER_PET_INFO& petInfo) {
  stopFills();
  levelUpAniSkipObj_->setActive(true);
  const USER_PET_INFO current = pet();
  start(CoHeartAnimation(
            current,
            risen(ExtensionDefine::HeartExpToStep(current), ExtensionDefine::HeartExpToStep(petInfo),
                  std::ssize(tables().PetHeartDatas.find(current.id))),
            petInfo.heartExp, static_cast<float>(petInfo.heartExp - current.heartExp) * 0.001f),
        "heart");
}

engine::Routine GUIPet_House::CoHeartAnimation(USER_PET_INFO currentPet, int32_t increaseStep,
                                               int32_t increaseHeartExp, float speed) {
  co_await engine::seconds(0.5);
  const bool hasSteps = !tables().PetHeartDatas.find(currentPet.id).empty();
  const float step = stepOf(speed);
  if (figure()) figure()->ChangeState(PetState::Good);
  float filled = heartProgress_->value();
  for (int32_t i = 0; hasSteps && i <= increaseStep; ++i) {
    const int32_t reached = ExtensionDefine::HeartExpToStep(currentPet),
                  from = ExtensionDefine::HeartStepToExp(currentPet, reached),
                  to = ExtensionDefine::HeartStepToExp(currentPet, reached + 1);
    heartStep_->setText(std::to_string(reached));
    while (currentPet.heartExp < increaseHeartExp && currentPet.heartExp < to) {
      filled = std::min(filled + step, 1.f);
      currentPet.heartExp = between(from, to, filled);
      heartProgress_->setValue(filled);
      heartPercent_->setText(percentOf(filled));
      co_await engine::nextFrame();
    }
    if (currentPet.heartExp >= to) filled = 0;
  }
  UpdateActivity();
  UpdateHeartReward();
  inventory_->UpdateContent();
  levelUpAniSkipObj_->setActive(false);
}

// --- skipping

void GUIPet_House::OnLevelUpAnimationSkip() {
  stopFills();
  UpdateProfile();
  UpdateActivity();
  UpdateHeartReward();
  inventory_->UpdateContent();
}

void GUIPet_House::stopFills() {
  for (const char* fill : {"level", "stamina", "heart"}) stop(fill);
  items::hide(levelUpFx_, levelUpAniSkipObj_);
}
