#include "items/owned/book_rules.h"

#include "app/all_mall.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/gacha_mall_index.h"
#include "data/records/rows_character_upgrade.h"
#include "data/records/rows_collection.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_gacha.h"
#include "data/records/rows_imprint.h"
#include "data/records/rows_mall.h"
#include "data/records/skill_type.h"
#include "data/tables/data_manager.h"
#include "items/owned/inventory.h"

namespace {

bool isClosed(int32_t itemType, int32_t itemId) {
  return std::ranges::count(util::closedInBook(itemType), itemId) > 0;
}

bool offers(const auto& bookRow, int32_t itemId) {
  return bookRow.openTime <= now() && std::ranges::count(bookRow.lst_ban_id, itemId) == 0;
}

int32_t defaultDice() {
  const ITEM_DICE* dice = tables().DefaultItemDice();
  return dice ? dice->itemInfoID : 0;
}

}  // namespace

namespace util {

bool isPageOut(int64_t openTime) { return openTime < now(); }

bool IsExistCharInBookTime(int32_t charId) {
  bool isListed = false;
  for (const CharacterBookInfo& row : tables()._characterBookInfoList) {
    if (row.iteminfo_id != charId) continue;
    if (isPageOut(row.openTime)) return true;
    isListed = true;
  }
  return !isListed;
}

int32_t GetCharMaxGrade(int32_t charId, int32_t dataMaxGrade) {
  std::optional<int32_t> highest;
  for (const CharacterBookInfo& row : tables()._characterBookInfoList)
    if (row.iteminfo_id == charId && isPageOut(row.openTime))
      highest = std::max(highest, std::optional(row.max_grade));
  return highest.value_or(dataMaxGrade);
}

bool IsOpenCharInBook(int32_t charId, int32_t grade) {
  return std::ranges::any_of(tables()._characterBookInfoList, [&](const CharacterBookInfo& row) {
    return row.iteminfo_id == charId && row.min_grade <= grade && grade <= row.max_grade &&
           row.openTime <= now();
  });
}

std::vector<int32_t> closedInBook(ItemKind itemType) {
  std::vector<int32_t> closed;
  for (const BookItemOpenSetting* row : tables().GetBookItemCloseList(itemType))
    if (now() < row->openTime) closed.push_back(row->itemId);
  return closed;
}

bool IsOpenGoodsInBook(int32_t goodsId, int32_t goodsType, int32_t grade) {
  return !isClosed(Define::ITEM_TYPE::ITEM_TYPE_GOODS, goodsId) &&
         std::ranges::any_of(tables()._goodsBookInfoList, [&](const GoodsBookInfo& row) {
           return row.type == goodsType && row.min_grade <= grade && grade <= row.max_grade &&
                  offers(row, goodsId);
         });
}

bool IsOpenSkillCardInBook(int32_t skillId, int32_t equipGroup, int32_t grade, int32_t season) {
  return !isClosed(Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD, skillId) &&
         std::ranges::any_of(tables()._skillCardBookInfoList, [&](const SkillCardBookInfo& row) {
           return row.equip_group == equipGroup && row.min_level <= grade && grade <= row.max_level &&
                  row.season.view() == std::to_string(season) && offers(row, skillId);
         });
}

SmeltState::Type GetSmeltState(const Character& smeltChar) {
  const ITEM_CHARACTER* row = smeltChar.characterInfo;
  const int32_t grade = smeltChar.grade();
  if (!row || !IsExistCharInBookTime(row->itemInfoID)) return SmeltState::none;
  if (smeltChar._level() < Character::MaxLevel(grade)) return SmeltState::levelUpFirst;
  if (smeltChar.isLock()) return SmeltState::none;
  if (grade >= GetCharMaxGrade(row->itemInfoID, row->max_enchant)) {
    const auto* atTheTop = tables().GetCharMaxGradeRandomSmeltInfo(grade, row->plus_flag);
    return atTheTop && atTheTop->smeltItemType >= 1 ? SmeltState::random : SmeltState::none;
  }
  if (grade == Define::CHARACTER_GRADE_TYPE::CHARACTER_GRADE_TYPE_10) {
    if (tables().GetCharacterEvolveItem(row->itemInfoID, grade) < 0) return SmeltState::random;
    return row->smelt_flag == 2 ? SmeltState::fixed : SmeltState::either;
  }
  const CHARACTER_ENCHANT_INFO& step = tables()._charEnchantInfoList[grade];
  if (step.smelt_ItemType <= 0 || step.active <= 0) return SmeltState::none;
  if (row->random_smelt_prob_id < 1) return row->smelt_flag < 1 ? SmeltState::none : SmeltState::fixed;
  return row->smelt_flag < 1 ? SmeltState::random : SmeltState::either;
}

int32_t GetCharacterGroup(int32_t characterItemInfoID) {
  return tables().GetCharacterGroup(characterItemInfoID);
}

int32_t MaxImprintEnhanceLevel() {
  constexpr int32_t cap = 300;
  const auto& steps = tables().ImprintEnhanceInfos;
  if (steps.empty()) return cap;
  return std::min(cap, std::ranges::max_element(steps, {}, &IMPRINT_ENHANCE_INFO::level)->level);
}

int64_t dustForNextGrade(int32_t diceId) {
  const int32_t next = inventory().GetDiceEnchantGrade(diceId) + (inventory().IsOwnDice(diceId) ? 1 : 0);
  return tables().GetDiceEnchantDustNeedValue(diceId, next);
}

bool IsEnchantDiceDust(const ITEM_DICE& dice) {
  const int64_t need = dustForNextGrade(dice.itemInfoID);
  return need != 0 && inventory().GetOwnDiceDustCount(dice.itemInfoID) >= need;
}

int32_t GetDefaultSkillReinforceLevel(const ITEM_SKILLCARD& card, int64_t startTime) {
  constexpr int32_t lastNumberedEdition = 49998;
  if (card.type == SKILL_TYPE::ST_PENALTY) return 0;
  const bool isNumbered = card.edition >= 1 && card.edition <= lastNumberedEdition;
  const bool isRaised = card.type == SKILL_TYPE::ST_REFRESHING_SKY && !isNumbered &&
                        tables().GetSkillHologram(card.id, startTime);
  return isRaised ? 2 : 1;
}

int64_t stepOfDraw(const GACHA_MALL_INFO& draw, int64_t buyCount) {
  const int64_t last = std::ssize(draw.gachaProbID) - 1;
  return std::min(buyCount, draw.priceCountIncreaseValue < 1 ? last : draw.priceCountMax);
}

int32_t GetFixedGachaDiceDustID() {
  constexpr int32_t fixedDraw = 3;
  for (const MALL_INFO& entry :
       allMall().GetMallInfoDictionary(Define::MALL_TYPE::MALL_TYPE_GACHA, GACHA_MALL_INDEX_DICE_DUST))
    if (entry.displayOrder == fixedDraw && entry.endDate > 0)
      return fixedGachaDice(entry.productID, allMall().userInfo(entry).buyCount);
  return defaultDice();
}

int32_t fixedGachaDice(int32_t productID, int64_t buyCount) {
  const GACHA_MALL_INFO* draw = tables().GetGachaMallInfo(GACHA_MALL_INDEX_DICE_DUST, productID);
  if (!draw) return defaultDice();
  const int64_t step = stepOfDraw(*draw, buyCount);
  const bool isThere = step >= 0 && step < std::ssize(draw->gachaProbID);
  const auto* ticket = isThere ? tables()._mapTicketDetail_DiceDust.find(draw->gachaProbID[step]) : nullptr;
  return ticket && !ticket->lstTicketContainsID.empty() ? ticket->lstTicketContainsID[0] : defaultDice();
}

}  // namespace util
