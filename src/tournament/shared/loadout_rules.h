// Which of the player's items may join a tournament's loadout at all, and when a loadout is complete.
#pragma once

#include <cstdint>

class Character;
class SkillCard;
struct USER_TOURNAMENT_EQUIP_INFO;

bool canJoinLoadout(const Character& character);
bool canJoinLoadout(const SkillCard& card);
bool isLoadoutComplete(const USER_TOURNAMENT_EQUIP_INFO& loadout);  // equipment and helpers may be missing
bool isThereAfter(int64_t limitTime, int64_t itemEnd);              // an end below 1 stands for none
