// What a pet is called, how it is pictured, and what is told of its nature.
#pragma once

#include <array>
#include <cstdint>
#include <string>

struct USER_PET_INFO;

bool hasNickname(const USER_PET_INFO& pet);  // a name of blanks is none
// The nickname, or the name of the pet's kind; for an egg the name of the egg's kind.
std::string petNameOf(const USER_PET_INFO& pet);
std::string petPictureOf(const USER_PET_INFO& pet);  // empty for an unknown kind

struct PetStat {
  const char* name;  // a key
  int32_t value;
};
std::array<PetStat, 3> petStatsOf(const USER_PET_INFO& pet);
