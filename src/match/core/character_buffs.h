// The buffs on the players' pieces.
#pragma once

#include <cstdint>

struct BUFF_INFO;

bool isCurse(int32_t buffType);        // whoever bears it pays more toll
void nameAfterSkill(BUFF_INFO& buff);  // if a skill has caused it; else it keeps its own name
