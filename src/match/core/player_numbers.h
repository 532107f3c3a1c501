// Numbers that the server sets for a player during a match: by the map, the cards, the dice and the pet.
#pragma once

#include <cstdint>

struct PlayerNumbers {
  int32_t MapAbilityGrade = 0;
  int32_t IncreaseTollByCharmBlockCount = 0;
  // The round in which the character's skill can be used again; below 1: at once.
  int32_t ReactiveCharSkillTurn = 0;

  // --- dice
  int32_t DiceControlBuffValue = 0;
  int32_t AbilityDiceControlBuffValue = 0;
  int32_t EnableSecondDice = -1;  // below 0: the second dice can be chosen now; else why not
  int32_t MicroCtrlValue = 0;     // above 0: how far a throw can be held to

  int32_t GetPetUseStamina() const { return usePetStamina_; }
  void UpdatePetUseStamina(int32_t useStamina) { usePetStamina_ = useStamina; }

 private:
  int32_t usePetStamina_ = 0;
};
