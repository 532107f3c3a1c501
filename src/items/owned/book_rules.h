// What the collection book has opened by now, and the fixed rules of upgrades and draws.
#pragma once

#include <cstdint>
#include <vector>

#include "data/records/kinds.h"

class Character;
struct GACHA_MALL_INFO;
struct ITEM_DICE;
struct ITEM_SKILLCARD;

struct SmeltState {
  enum Type : int32_t { none = -1, random = 1, fixed, either, levelUpFirst };
};

namespace util {

bool isPageOut(int64_t openTime);            // whether the books show a page with this `openTime`
bool IsExistCharInBookTime(int32_t charId);  // also one that the book does not list
int32_t GetCharMaxGrade(int32_t charId, int32_t dataMaxGrade);
bool IsOpenCharInBook(int32_t charId, int32_t grade);
std::vector<int32_t> closedInBook(ItemKind itemType);  // ids of the items that it doesn't show yet
bool IsOpenGoodsInBook(int32_t goodsId, int32_t goodsType, int32_t grade);
bool IsOpenSkillCardInBook(int32_t skillId, int32_t equipGroup, int32_t grade, int32_t season);

SmeltState::Type GetSmeltState(const Character& smeltChar);
int32_t GetCharacterGroup(int32_t characterItemInfoID);  // the first form of its evolution
int32_t MaxImprintEnhanceLevel();
int64_t dustForNextGrade(int32_t diceId);  // 0 at the highest grade
// The player has enough dust for the dice's next grade, or to make a dice that they don't own.
bool IsEnchantDiceDust(const ITEM_DICE& dice);
int32_t GetDefaultSkillReinforceLevel(const ITEM_SKILLCARD& card, int64_t startTime);

// Which of its tickets a draw gives after so many purchases. May lie behind the last one.
int64_t stepOfDraw(const GACHA_MALL_INFO& draw, int64_t buyCount);
int32_t GetFixedGachaDiceDustID();
int32_t fixedGachaDice(int32_t productID, int64_t buyCount);  // the dice that this draw of dust shows

}  // namespace util
