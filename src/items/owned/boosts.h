// Boosts: for a time, whoever owns a certain item has a bonus. Item types are those of Define::ITEM_TYPE;
// only characters, dice, equipment and cards have boosts. A boost runs from its start to its end, both
// included.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/saved.h"
#include "data/records/kinds.h"

struct ITEM_BOOST;
struct USER_BOOST_DATA;
struct USER_ITEM_CHARACTER;
struct USER_ITEM_GOODS;
struct USER_ITEM_SKILL;

namespace boosts {

// What the boost popup showed last: its newest boost, and the level of each kind as a JSON list.
inline const Saved<int32_t> newestSeen{"BOOST_NEW"};
inline const Saved<std::string> levelsSeen{"BOOST_ACTIVE"};
inline void forgetSeen() {
  newestSeen.forget();
  levelsSeen.forget();
}

enum Kind : int32_t { CHARACTER, GOODS, DICE, SKILLCARD, MAX_TYPE };  // the order of `levelsSeen`
int32_t ConvertBoostTypeToItemType(int32_t kind);                     // -1 for another
int32_t kindOf(ItemKind itemType);                                    // -1 for another

bool isRunning(const ITEM_BOOST& boost);
// The running boosts for items of a type, in the table's order: the one that ends last and those after it.
// Without those whose item the player can't get yet.
std::vector<const ITEM_BOOST*> offered(ItemKind itemType);
// When the next boost begins or ends; the largest number if none does.
int64_t nextChange();

}  // namespace boosts

namespace util {

int32_t IsExistBoostData();  // the highest id of a boost that the player has; 0 for none
bool IsBoostNew();
// To be called when the player has got or improved an item. `itemGrade` is a dice's enchant value, else the
// grade.
void UpdateBoostData(ItemKind itemType, int32_t itemId, int64_t itemGrade);
// Put a new item into the inventory, and look whether it has a boost.
void takeNew(const USER_ITEM_CHARACTER& character);
void takeNew(const USER_ITEM_SKILL& card);
void takeNew(const USER_ITEM_GOODS& piece);

bool IsOwnBoostItem(const ITEM_BOOST& itemBoost);
void GetUserItemBoostValue(ItemKind itemType, int32_t& applyValue, int32_t& applyLevel,
                           int32_t& applyOpenAbilityId);
void GetUserItemBoostData(USER_BOOST_DATA& userBoostData);
std::string GetBoostDescKey(ItemKind itemType);

// What a level of a boost adds beside its value, a line for each ability. One of them grants uses of the second
// dice, of which the player has spent `usesSpent`.
std::string boostAbilityTexts(ItemKind itemType, int32_t openAbilityId, int32_t level, int32_t usesSpent);

}  // namespace util
