// What a pet is called.
#pragma once

#include <string>

struct USER_PET_INFO;

bool hasNickname(const USER_PET_INFO& pet);  // a name of blanks is none
// The nickname, or the name of the pet's kind; for an egg the name of the egg's kind.
std::string petNameOf(const USER_PET_INFO& pet);
