// Which of the player's items may join a tournament's loadout at all.
#pragma once

#include <cstdint>

class Character;
class SkillCard;

bool canJoinLoadout(const Character& character);
bool canJoinLoadout(const SkillCard& card);
bool isThereAfter(int64_t limitTime, int64_t itemEnd);  // an end below 1 stands for none
