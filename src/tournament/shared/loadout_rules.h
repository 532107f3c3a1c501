// Which of the player's items may join a tournament's loadout at all, and when a loadout is complete.
#pragma once

#include <cstdint>

class Character;
class SkillCard;
struct USER_ITEM_DICE;
struct USER_TOURNAMENT_EQUIP_INFO;

bool canJoinLoadout(const Character& character);
bool canJoinLoadout(const USER_ITEM_DICE& dice);
bool canJoinLoadout(const SkillCard& card);
bool isThereAfter(int64_t limitTime, int64_t itemEnd);  // an end below 1 stands for none
// Whether it is a card for matches, and will still be one after `limitTime`. Only such cards fill loadouts up.
bool isPlayableAfter(int64_t limitTime, const SkillCard& card);

bool isLoadoutComplete(const USER_TOURNAMENT_EQUIP_INFO& loadout);  // equipment and helpers may be missing
bool hasCharacterAndDice(const USER_TOURNAMENT_EQUIP_INFO& loadout);
