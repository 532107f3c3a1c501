#include "ui/board_sounds.h"

#include "core/sound_manager.h"
#include "engine/world.h"

void playStep(int32_t stepsLeft) {
  if (stepsLeft <= 0) return SoundManager::PlayEffect("FX_Ingame_StepLast");
  // Semitones above the sound's own note, by the steps left: the scale rises towards the goal.
  constexpr std::array<int32_t, 12> scale{11, 9, 7, 5, 4, 2, 0, -1, -3, -5, -7, -8};
  const auto place = static_cast<size_t>(stepsLeft - 1);
  const auto semitones = static_cast<float>(scale[std::min(place, scale.size() - 1)]);
  SoundManager::Play({.soundName = "Sound/FX_Ingame_Step", .pitch = std::exp2(semitones / 12)});
}

void playBounce(const std::string& sound, int bouncesBefore, int die) {
  constexpr float eachTime = 0.75f, otherDice = 0.7f, lowest = 0.92f;
  // Varies the pitch by the time and not by chance, because the game's random numbers must stay predictable.
  const double moment = engine::realTime() * 9.7;
  SoundManager::Play(
      {.soundName = sound,
       .volume = std::pow(eachTime, static_cast<float>(bouncesBefore)) * (die > 0 ? otherDice : 1),
       .pitch = lowest + (1 / lowest - lowest) * static_cast<float>(moment - std::floor(moment))});
}
