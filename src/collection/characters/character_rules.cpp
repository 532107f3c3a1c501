/*
 * Works out what an owned character may do and what it costs, from the character's own record, the
 * data tables, the inventory and the equipped seq. The whyNot functions give an empty Refusal when
 * the step is allowed; otherwise the first check that fails picks the message. Feeding adds up one
 * enchanting as feeds are chosen, while RandomEvolve settles its whole offer in the constructor.
 * Apart from nameOf, the functions that read characterInfo expect it to be set. No request is sent
 * from here, and sort reorders just the list it is given.
 */
#include "collection/characters/character_rules.h"

#include "app/game_global.h"
#include "collection/shared/list_order.h"
#include "collection/shared/sort_by_key.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_character_upgrade.h"
#include "data/records/rows_mall.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "items/owned/book_rules.h"
#include "items/owned/development.h"
#include "rules/held_items.h"
#include "rules/level_locks.h"

namespace characters {
namespace {

using enum CharacterState;
using ExtensionDefine::IsBanLock, ExtensionDefine::IsRaidBan;

int32_t maxGradeOf(const Character& character) {
  return util::GetCharMaxGrade(character.iteminfo_char_ID(), character.characterInfo->max_enchant);
}

// A row means that a fully grown character can be evolved again at its last grade. Null covers
// both a character that isn't fully grown and a table without a row for it, and the callers treat
// the two alike.
const CHAR_MAX_GRADE_RANDOM_SMELT_INFO* redrawOf(const Character& character) {
  if (!isFullyGrown(character)) return nullptr;
  return tables().GetCharMaxGradeRandomSmeltInfo(character.grade(), character.characterInfo->plus_flag);
}

}  // namespace

std::string nameOf(const Character& character) {
  return character.characterInfo ? text::of(character.characterInfo->nameIndex.view()) : "";
}

bool isEquipped(const Character& character) { return character.seq() == global().EquipInfo.character.seq; }

bool isAtMaxLevel(const Character& character) {
  return character._level() >= Character::MaxLevel(character.grade());
}

bool isFullyGrown(const Character& character) {
  return isAtMaxLevel(character) && character.grade() >= maxGradeOf(character);
}

std::vector<Character::Stat> statsOf(const Character& character) {
  return character.stats(tables().GetCharacterAbilityList(character.iteminfo_char_ID(), character.grade()),
                         character.OwnerUserMasteryInfo());
}

// The clock is read on every call, so the answer can change between two calls when an event starts
// or ends. The free tickets and the first transcend price both depend on it.
const EVENT_CHARACTER_STAT_BUFF_INFO* eventOf(const Character& character) {
  return tables().GetCharacterEventStat(character.iteminfo_char_ID(), character.grade(), now());
}

// Level 1 starts at 0 exp, so the level table is asked only from level 2 on. There the character
// gets the least exp that reaches the level.
CharacterPtr sample(int32_t id, int32_t grade, int32_t level) {
  return Character::Create({.seq = -1,
                            .iteminfo_char_ID = id,
                            .grade = grade,
                            .exp = level > 1 ? Character::LevelToExpMin(id, grade, level) : 0});
}

// --- the list

Refusal whyIsAway(const Character& character, bool toEquip) {
  const USER_ITEM_CHARACTER& record = character.userItemCharacter;
  return toEquip ? ExtensionDefine::whyAway(record) : ExtensionDefine::whyHeld(record);
}

// Only feeding, selling and transcending leave characters out. The other steps list everyone, so a
// character that is away can still be tapped there and has to be refused at the tap.
bool isListed(const Character& character, CharacterState state) {
  if (state == ENCHANT_SELECT_FEED || state == SELL) return !character.isLock() && !whyIsAway(character);
  if (state != TRANSCEND_SELECT_TARGET) return true;
  return !whyNotTranscend(character._level(), character.grade()) && !whyIsAway(character);
}

// The order of the checks matters: one with the plus ability passes in the transcend list whatever
// its smelt state, but not outside its book time or without any way to evolve. Elsewhere
// levelUpFirst counts as not yet.
bool CanEvolve(const Character& character, CharacterState state) {
  const ITEM_CHARACTER& row = *character.characterInfo;
  if (!isEnchantFamily(state) && state != TRANSCEND_SELECT_TARGET) return false;
  if (!util::IsExistCharInBookTime(row.itemInfoID) || (row.smelt_flag <= 0 && row.random_smelt_prob_id <= 0))
    return false;
  if (state == TRANSCEND_SELECT_TARGET && isPlusAbility(abilityOf(character))) return true;
  const auto smelt = util::GetSmeltState(character);
  return smelt != SmeltState::none && smelt != SmeltState::levelUpFirst;
}

void sort(Characters& list, int32_t order, CharacterState state, const Characters& feeds) {
  const bool byAge = collection::isByAge(order);
  const int64_t way = collection::directionOf(order);
  // Sorting by age sets this factor to 0, which makes grade, plus, exp and id equal for everyone
  // and leaves seq to decide. Otherwise the seq only breaks ties.
  const int64_t graded = byAge ? 0 : way;
  std::set<int64_t> fed;
  if (state == ENCHANT_SELECT_FEED)
    for (const CharacterPtr& feed : feeds) fed.insert(feed->seq());

  collection::sortByKey(list, [&](const CharacterPtr& one) {
    const USER_ITEM_CHARACTER& record = one->userItemCharacter;
    // False sorts before true, and an earlier flag outweighs all that follow, so the equipped one
    // leads even when a raid holds it. The ban lock is ignored in both equip steps, the raid ban
    // only in EQUIP.
    const std::array<bool, 5> comesLater{!isEquipped(*one), fed.contains(record.seq),
                                         !isEquipFamily(state) && IsBanLock(record), record.expeditionLock,
                                         state != EQUIP && IsRaidBan(record)};
    return std::tuple(comesLater, graded * record.grade, graded * one->_isPlus(), graded * record.exp,
                      graded * record.iteminfo_char_ID, way * record.seq);
  });
}

// --- enchanting

Refusal whyNotEnchant(const Character& target) {
  if (target.characterInfo->enchant_flag == 0) return Refusal::toast("r_char_enchant_error1");
  // The lock matters only at the last level, where the next step is evolving. Below it a locked
  // character can still be fed.
  if (isAtMaxLevel(target) && target.isLock()) return Refusal::toast("cannot_smelt_lock_character");
  if (Refusal away = whyIsAway(target)) return away;
  if (util::GetSmeltState(target) == SmeltState::none) return Refusal::toast("GOODS_SMELT_ERROR2");
  return {};
}

Feeding::Feeding(const Character& target, const Characters& feeds) : target_(target) {
  for (const CharacterPtr& feed : feeds) add(*feed);
}

void Feeding::add(const Character& feed) {
  const CHARACTER_EXP_LIMIT* limit = tables().GetCharLimitExpInfo(target_.grade());
  // A feed up to materialGrade gives only expRate percent of its exp: 25 at a rate of 48 adds 25 *
  // 48 / 100 = 12. Without a limit row it counts in full. The price is never lowered by this.
  const bool countsLess = limit && feed.grade() <= limit->materialGrade;
  exp_ += countsLess ? feed._enchantExp() * limit->expRate / 100 : feed._enchantExp();
  price_ += feed._enchantPrice();
}

int32_t Feeding::discount() {
  const VIP_INFO* vip = global().curUserVipInfo;
  return vip ? vip->discountEnchant_character : 0;
}

// The discount comes off the sum, not off each feed, and the division comes last so that rounding
// down happens once: 105 at 10 percent is 90 * 105 / 100 = 94.
int64_t Feeding::charged() const { return (100 - discount()) * price_ / 100; }

// Compares what has been added so far. add() doesn't check it, so a caller that wants to stop at
// the limit asks before adding, and the feed that crosses the limit may go beyond it.
bool Feeding::isFull() const {
  return target_._exp() + exp_ >= Character::MaxExp(target_.iteminfo_char_ID(), target_.grade());
}

int32_t Feeding::levelWith(int64_t exp) const {
  return Character::ExpToLevel(target_.iteminfo_char_ID(), target_.grade(), target_._exp() + exp);
}

int32_t Feeding::bestLevel() const {
  constexpr size_t excellent = Define::CHARACTER_ENCHANT_TYPE::CHARACTER_ENCHANT_EXCELLENT;
  // The rate is a bonus on top of the plain exp: 37 at a rate of 200 gives 37 + 74 = 111.
  return levelWith(exp_ + tables()._characterdataInfo->enchantRate[excellent].value * exp_ / 100);
}

bool isValuable(const Character& character) {
  constexpr int32_t valuableStars = 4;
  return character._star() >= valuableStars;
}

// --- evolving

RandomEvolve::RandomEvolve(const Character& character)
    : priceType(character._evolvePriceType()), price(character._evolvePrice()) {
  constexpr int32_t sixGold = Define::CHARACTER_GRADE_TYPE::CHARACTER_GRADE_TYPE_10;  // six gold stars
  constexpr int32_t undecided = -2;
  const int32_t grade = character.grade();
  const auto* redraw = redrawOf(character);
  // An event keeps the character's id, and its grade is certain only when both bounds agree: 3 to
  // 3 gives 3, while 3 to 5 stays undecided. probId remains 0 then, and eventProbId carries the
  // odds.
  if (const auto* event = tables().GetRandomSmeltEventCharProb(character.iteminfo_char_ID(), grade, now())) {
    infoKey = event->desc.str();
    minGrade = event->resultMinGrade;
    maxGrade = event->resultMaxGrade;
    resultId = character.iteminfo_char_ID();
    resultGrade = minGrade == maxGrade && minGrade >= 0 ? minGrade : undecided;
    eventProbId = event->probID;
  } else {
    // Without an event the grade rises by one, except for a redraw and at sixGold, where it stays.
    const bool keepsGrade = redraw || grade == sixGold;
    if (keepsGrade) infoKey = "max_char_random_smelt_pop_desc";
    resultGrade = keepsGrade ? grade : grade + 1;
    probId =
        redraw && grade != sixGold ? redraw->randomSmeltprob : character.characterInfo->random_smelt_prob_id;
    // At sixGold with higher grades still ahead, the terms come from the enchant table, whose rows
    // start at grade 1, hence the index grade - 1. An inactive row makes the offer impossible.
    if (grade == sixGold && maxGradeOf(character) > sixGold) {
      const CHARACTER_ENCHANT_INFO& step = tables()._charEnchantInfoList[grade - 1];
      isPossible = step.smelt_ItemType >= 1 && step.active == 1;
      priceType = step.smelt_ItemType;
      price = step.smelt_ItemValue;
    }
  }
  // Runs after both branches, so the price of a redraw replaces the one set above, even during an
  // event. isPossible can only turn false here, never back to true.
  if (!redraw) return;
  isPossible = isPossible && redraw->smeltItemType >= 1;
  priceType = redraw->smeltItemType;
  price = redraw->smeltItemValue;
}

Refusal whyNotEvolveByChance(const Character& character) {
  if (character.characterInfo->random_smelt_prob_id < 1 ||
      !util::IsExistCharInBookTime(character.iteminfo_char_ID()))
    return Refusal::toast("CHARACTER_EVOLVE_FLAG_ERROR");
  // A redraw exists only for the fully grown, so a character at its last grade but below its last
  // level is refused too.
  if (character.grade() >= maxGradeOf(character) && !redrawOf(character))
    return Refusal::toast("GOODS_SMELT_ERROR2");
  return {};
}

const OtherItem* freeTicket(const Character& character, int32_t kind) {
  if (eventOf(character)) return nullptr;
  return inventory().GetOtherItemFreeTicket(kind, character.iteminfo_char_ID(), character.grade(), -1);
}

CharacterPtr evolveMaterial(const Character& target, int32_t materialId) {
  // Compared from left to right: an unimproved copy of grade 2 is used up before an improved one
  // of a lower grade.
  const auto worth = [](const Character& one) {
    const Development development = developmentOf(one.userItemCharacter);
    return std::tuple(development.isImproved(), one.grade(), development);
  };
  CharacterPtr least;
  // The strict comparison keeps the first of equal copies. The result is null when every copy is
  // the target, locked, equipped or away.
  for (const auto& [seq, owned] : inventory()._characterList)
    if (owned->iteminfo_char_ID() == materialId && seq != target.seq() && !owned->isLock() &&
        !isEquipped(*owned) && !whyIsAway(*owned) && (!least || worth(*owned) < worth(*least)))
      least = owned;
  return least;
}

// --- transcending

const CHAR_TRANSCEND_ABILITY_INFO* abilityOf(const Character& character) {
  return tables().GetCharTrsdAbilityInfo(character.userItemCharacter.transcendId);
}

bool isPlusAbility(const CHAR_TRANSCEND_ABILITY_INFO* ability) {
  return ability && ability->abilityId == Define::CHAR_TRSD_ABILITY::TRSD_PLUSUP;
}

int64_t firstTranscendPrice(const Character& character) {
  const CHAR_TRANSCEND_INFO& terms = *tables()._charTranscendInfo;
  // The event's value is the percentage still to be paid, not the part taken off. The cast comes
  // first so that the product is formed in 64 bits.
  return int64_t(terms.firstTranscendValue) * (eventOf(character) ? terms.firstTranscendValueDiscount : 100) /
         100;
}

const CHAR_TRANSCEND_TICKET* ticketRow(int32_t ticketId) {
  return data::firstWhere(tables()._charTranscendTicketInfo, [&](const CHAR_TRANSCEND_TICKET& row) {
    return row.itemInfo.reward_iteminfoID == ticketId;
  });
}

const OtherItem* bestTicket() {
  const auto owned = inventory().GetOtherItemList(Define::ITEM_TYPE::ITEM_TYPE_CHAR_TRANSCEND_TICKET);
  // The highest item id counts as the best. The empty check has to come first, since max_element
  // would return the end, which can't be dereferenced.
  return owned.empty() ? nullptr : *std::ranges::max_element(owned, {}, &OtherItem::iteminfo_ID);
}

// Turns weights into chances that add up to 1. With four abilities to draw, one of them the plus
// ability, 20 tries give weights of 40, 40, 40 and 60, so the plus ability gets 60 / 180, a third.
std::vector<AbilityChance> abilityChances(std::span<const int32_t> abilities, int32_t current,
                                          int32_t tries) {
  constexpr double usualWeight = 40;
  std::vector<AbilityChance> chances;
  double total = 0;
  for (const int32_t id : abilities) {
    if (id == current) continue;
    const double weight = usualWeight + (isPlusAbility(tables().GetCharTrsdAbilityInfo(id)) ? tries : 0);
    total += weight;
    // An ability listed twice gets one entry with both weights, which matches the total, where
    // both are already counted.
    const auto listed = std::ranges::find(chances, id, &AbilityChance::id);
    if (listed == chances.end())
      chances.push_back({id, weight});
    else
      listed->chance += weight;
  }
  for (AbilityChance& one : chances) one.chance = total > 0 ? one.chance / total : 0;
  // The current ability is added with a chance of 0, even if the list doesn't contain it. An id of
  // 0 or less means that there is none.
  if (current > 0) chances.push_back({.id = current, .isCurrent = true});
  return chances;
}

int32_t masteryFragmentsOf(int32_t characterId, int32_t grade) {
  const bool hasMastery = tables().GetMasteryInfoByType(Define::MASTERY_TYPE::CHARACTER, characterId);
  return hasMastery ? tables().GetMasteryCharacterRewardCount(grade) : 0;
}

int32_t masteryFragmentsOf(const Character& gained) {
  return masteryFragmentsOf(gained.iteminfo_char_ID(), gained.grade());
}

}  // namespace characters
