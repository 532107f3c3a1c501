// What a match knows of its players' pets, beyond their equipment: main.notes<MatchPets>().
#pragma once

#include <cstdint>
#include <set>

class Player;
struct PET_LANG_INFO;

struct MatchPets {
  std::set<int64_t> cameOut;       // in the first round a pet waits for its owner's turn
  std::set<int64_t> usedLanguage;  // until the server allows the next one
};

int32_t petStaminaLeft(const Player& player);

inline constexpr int32_t petLanguageSlots = 3;
const PET_LANG_INFO* petLanguageOf(const Player& player, int32_t slot);  // null for an empty slot
