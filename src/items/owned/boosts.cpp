#include "items/owned/boosts.h"

#include <boost/json.hpp>

#include "app/room_state.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/match_extras.h"
#include "data/records/received_json.h"
#include "data/records/rows_character.h"
#include "data/records/rows_collection.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_item.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "items/owned/book_rules.h"
#include "items/owned/inventory.h"
#include "rules/alert_marks.h"
#include "text/text_of.h"

namespace {

using enum Define::ITEM_TYPE::Type;

constexpr std::array examined{ITEM_TYPE_CHARACTER, ITEM_TYPE_DICE, ITEM_TYPE_GOODS, ITEM_TYPE_SKILLCARD};

std::vector<const ITEM_BOOST*> runningBoosts(int32_t itemType) {
  std::vector<std::vector<const ITEM_BOOST*>> groups;
  for (const auto& [id, rows] : tables().GetItemBoostData(itemType)) groups.push_back(rows);
  // The group that the table names first comes first, whatever its id.
  std::ranges::sort(groups, {}, [](const auto& rows) { return rows.front(); });
  std::vector<const ITEM_BOOST*> running;
  for (const auto& rows : groups)
    std::ranges::copy_if(rows, std::back_inserter(running),
                         [](const ITEM_BOOST* row) { return boosts::isRunning(*row); });
  return running;
}

bool hasPlusForm(const ITEM_BOOST& boost) {
  const ITEM_CHARACTER* row = tables().GetItemInfo<ITEM_CHARACTER>(boost.ItemId);
  return row && (boost.ItemPlus < 1 || row->plus_flag > 0);
}

bool isInBook(const ITEM_BOOST& boost, int32_t itemType) {
  switch (itemType) {
    case ITEM_TYPE_CHARACTER:
      return util::IsOpenCharInBook(boost.ItemId, boost.ItemGrade) && hasPlusForm(boost);
    case ITEM_TYPE_DICE:
      return tables().GetItemInfo<ITEM_DICE>(boost.ItemId) != nullptr;
    case ITEM_TYPE_GOODS: {
      const ITEM_GOODS* row = tables().GetItemInfo<ITEM_GOODS>(boost.ItemId);
      return row && util::IsOpenGoodsInBook(row->itemInfoID, row->type, row->grade);
    }
    case ITEM_TYPE_SKILLCARD: {
      const ITEM_SKILLCARD* row = tables().GetItemInfo<ITEM_SKILLCARD>(boost.ItemId);
      return row && util::IsOpenSkillCardInBook(row->id, row->equip_group, row->level, row->season);
    }
    default:
      return false;
  }
}

bool ownsCharacter(const ITEM_BOOST& boost) {
  return std::ranges::any_of(inventory()._characterList, [&](const auto& entry) {
    const Character& one = *entry.second;
    return one.userItemCharacter.iteminfo_char_ID == boost.ItemId && one.grade() == boost.ItemGrade &&
           (boost.ItemPlus < 1 || one._isPlus());
  });
}

bool ownsDice(const ITEM_BOOST& boost) {
  return tables().GetItemInfo<ITEM_DICE>(boost.ItemId) &&
         std::ranges::any_of(inventory()._diceList, [&](const auto& entry) {
           const USER_ITEM_DICE& one = *entry.second;
           if (one.iteminfo_dice_ID != boost.ItemId || one.enchant_value != boost.ItemGrade) return false;
           return boost.ItemPlus < 1 ||
                  (boost.ItemPlus <= std::ssize(one.hole) && one.hole[boost.ItemPlus - 1] != -1);
         });
}

bool ownsCard(const ITEM_BOOST& boost) {
  return std::ranges::any_of(inventory()._skillCardList, [&](const auto& card) {
    const USER_ITEM_SKILL& one = card->UserItemSkill();
    return one.iteminfo_skill_ID == boost.ItemId && (boost.ItemGrade < 1 || one.grade == boost.ItemGrade);
  });
}

bool ownsGoods(const ITEM_BOOST& boost) {
  return std::ranges::any_of(inventory()._lstGoods, [&](const auto& piece) {
    return piece->_id() == boost.ItemId && (boost.ItemGrade < 1 || piece->_grade() == boost.ItemGrade);
  });
}

std::vector<int32_t> seenLevels() {
  const std::string text = boosts::levelsSeen;
  if (text.empty()) return {};
  const auto levels = boost::json::try_value_to<std::vector<int32_t>>(data::readJson(text, data::largeJson));
  if (levels) return *levels;
  engine::logError("[UpdateBoostData] error" + text);
  boosts::levelsSeen.forget();
  return {};
}

bool appliesTo(const ITEM_BOOST& boost, int32_t itemType, int32_t itemId, int64_t itemGrade) {
  if (boost.ItemId != itemId) return false;
  if (itemType == ITEM_TYPE_CHARACTER) return isInBook(boost, itemType) && boost.ItemGrade == itemGrade;
  if (itemType == ITEM_TYPE_DICE && !isInBook(boost, itemType)) return false;
  return boost.ItemGrade < 1 || boost.ItemGrade == itemGrade;
}

const engine::Fill ownSeat{RoomState::fillBoosts, util::GetUserItemBoostData};

}  // namespace

namespace boosts {

int32_t ConvertBoostTypeToItemType(int32_t kind) {
  constexpr std::array types{ITEM_TYPE_CHARACTER, ITEM_TYPE_GOODS, ITEM_TYPE_DICE, ITEM_TYPE_SKILLCARD};
  return kind >= 0 && kind < std::ssize(types) ? types[kind] : -1;
}

int32_t kindOf(ItemKind itemType) {
  for (int32_t kind = 0; kind < MAX_TYPE; ++kind)
    if (ConvertBoostTypeToItemType(kind) == itemType) return kind;
  return -1;
}

bool isRunning(const ITEM_BOOST& boost) {
  const int64_t now = ::now();
  return boost.startTime <= now && now <= boost.endTime;
}

std::vector<const ITEM_BOOST*> offered(ItemKind itemType) {
  std::vector<const ITEM_BOOST*> running = runningBoosts(itemType);
  // Keeps the boost that ends last, and those after it in the list. Boosts before it are over sooner.
  running.erase(running.begin(), std::ranges::max_element(running, {}, [](const ITEM_BOOST* row) {
                  return int64_t(row->endTime);
                }));
  std::erase_if(running, [=](const ITEM_BOOST* row) { return !isInBook(*row, itemType); });
  return running;
}

int64_t nextChange() {
  const int64_t now = ::now();
  int64_t next = std::numeric_limits<int64_t>::max();
  for (const ITEM_BOOST& row : tables()._dicItemBoost)
    for (const int64_t time : {int64_t(row.startTime), int64_t(row.endTime) + 1})
      if (time > now) next = std::min(next, time);
  return next;
}

}  // namespace boosts

namespace util {

int32_t IsExistBoostData() {
  int32_t best = 0;
  for (const int32_t type : examined)
    for (const ITEM_BOOST* boost : boosts::offered(type))
      if (IsOwnBoostItem(*boost)) best = std::max(best, boost->id);
  return best;
}

bool IsBoostNew() {
  const int32_t recent = tables().GetRecentItemBoostId(), usable = IsExistBoostData();
  const int32_t seen = std::max<int32_t>(boosts::newestSeen, 0);
  return seen < recent && seen < usable;
}

void UpdateBoostData(ItemKind itemType, int32_t itemId, int64_t itemGrade) {
  const std::vector<const ITEM_BOOST*> running = runningBoosts(itemType);
  if (running.empty()) return;
  const std::vector<int32_t> levels = seenLevels();
  const int32_t kind = boosts::kindOf(itemType);
  const bool isNews = std::ranges::any_of(running, [&](const ITEM_BOOST* boost) {
    return appliesTo(*boost, itemType, itemId, itemGrade) &&
           (boosts::newestSeen < boost->id || (kind < std::ssize(levels) && levels[kind] < boost->level));
  });
  if (!isNews) return;
  boosts::forgetSeen();
  marksChanged()();
}

void takeNew(const USER_ITEM_CHARACTER& character) {
  inventory().AddCharacter(character, true);
  UpdateBoostData(ITEM_TYPE_CHARACTER, character.iteminfo_char_ID, character.grade);
}

void takeNew(const USER_ITEM_SKILL& card) {
  inventory().AddSkillCard(card);
  UpdateBoostData(ITEM_TYPE_SKILLCARD, card.iteminfo_skill_ID, card.grade);
}

void takeNew(const USER_ITEM_GOODS& piece) {
  inventory().AddOrUpdateGoods(piece, true);
  UpdateBoostData(ITEM_TYPE_GOODS, piece.iteminfo_ID, piece.grade);
}

bool IsOwnBoostItem(const ITEM_BOOST& itemBoost) {
  if (!boosts::isRunning(itemBoost)) return false;
  switch (itemBoost.ItemType) {
    case ITEM_TYPE_CHARACTER:
      return IsOpenCharInBook(itemBoost.ItemId, itemBoost.ItemGrade) && ownsCharacter(itemBoost);
    case ITEM_TYPE_DICE:
      return ownsDice(itemBoost);
    case ITEM_TYPE_SKILLCARD:
      return ownsCard(itemBoost);
    case ITEM_TYPE_GOODS:
      return ownsGoods(itemBoost);
    default:
      return false;
  }
}

void GetUserItemBoostValue(ItemKind itemType, int32_t& applyValue, int32_t& applyLevel,
                           int32_t& applyOpenAbilityId) {
  const ITEM_BOOST* best = nullptr;
  for (const ITEM_BOOST* boost : runningBoosts(itemType))
    if (IsOwnBoostItem(*boost) && (!best || std::pair(int64_t(boost->endTime), boost->value) >
                                                std::pair(int64_t(best->endTime), best->value)))
      best = boost;
  applyValue = best ? best->value : 0;
  applyLevel = best ? best->level : 0;
  applyOpenAbilityId = best ? best->openAbilityId : 0;
}

void GetUserItemBoostData(USER_BOOST_DATA& userBoostData) {
  for (size_t slot = 0; slot < examined.size(); ++slot) {
    USER_BOOST_INFO& info = userBoostData.boostInfo[slot];
    info.boostType = examined[slot];
    GetUserItemBoostValue(info.boostType, info.boostValue, info.boostLevel, info.openAbilityId);
  }
}

std::string GetBoostDescKey(ItemKind itemType) {
  switch (itemType) {
    case ITEM_TYPE_CHARACTER:
      return "char_boost_desc";
    case ITEM_TYPE_DICE:
      return "dice_boost_desc";
    case ITEM_TYPE_SKILLCARD:
      return "skill_boost_desc";
    case ITEM_TYPE_GOODS:
      return "goods_boost_desc";
    default:
      return {};
  }
}

std::string boostAbilityTexts(ItemKind itemType, int32_t openAbilityId, int32_t level, int32_t usesSpent) {
  constexpr int32_t secondDiceUses = 31001;
  std::string lines;
  if (openAbilityId < 1) return lines;
  for (const ITEM_BOOST_ABILITY& ability : tables().GetItemBoostAbilityList(itemType, openAbilityId)) {
    if (level < 1 || level > std::ssize(ability.abilityValue)) break;
    const int32_t value = ability.abilityValue[level - 1];
    if (value < 0 && ability.abilityMaxActiveCount < 0) continue;
    const int64_t left = std::max<int64_t>(0, int64_t{value} - usesSpent);
    if (!lines.empty()) lines += '\n';
    lines += ability.abilityType == secondDiceUses ? text::of(ability.descKey.view(), left, value)
                                                   : text::of(ability.descKey.view(), value);
  }
  return lines;
}

}  // namespace util
