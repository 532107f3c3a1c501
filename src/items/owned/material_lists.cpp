/*
 * Searches the inventory for items that would do as a material and writes them into the caller's
 * list. The three public builders differ only in the Match that they put into a Wanted. add() then
 * picks the search for the item type, and each search hands what fits to an Adding made for that
 * one pass. The questions about locks and development don't use the lists: they go through
 * ofRecord, which finds the record by kind and serial number.
 */
#include "items/owned/material_lists.h"

#include "app/game_global.h"
#include "core/time_manager.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "items/owned/inventory.h"
#include "rules/held_items.h"

using enum Define::ITEM_TYPE::Type;

namespace materials {
namespace {

// Only `free` asks whether an item is equipped or held back. `exact` compares in the same way
// without asking that, except that characters evolved from the wanted one fit too. `atLeast`
// loosens the comparison itself.
enum class Match { free, exact, atLeast };

struct Wanted {
  int32_t type, id, grade, level;
  Match match;
};

// Adds items to the list. The items of one kind all have different serial numbers, so only entries that were
// there before can repeat.
class Adding {
 public:
  // The size is taken before the pass adds anything, so a new Adding is needed for every pass; a
  // reused one would miss the entries of the pass before.
  explicit Adding(List& list) : list_(list), before_(list.size()) {}
  void operator()(int32_t type, int64_t seq, int64_t count = 1) {
    bool isListed = false;
    for (size_t i = 0; i < before_; ++i)
      if (list_[i].seq == seq) {
        // Goes up by one whatever `count` is, even for a stack.
        ++list_[i].itemValue;
        isListed = true;
      }
    if (!isListed) list_.push_back({seq, type, count});
  }

 private:
  List& list_;
  size_t before_;
};

template <class Item>
bool isHeldBack(const Item& record) {
  return record.locked || ExtensionDefine::whyHeld(record);
}

bool fits(const Character& owned, const Wanted& wanted) {
  const USER_ITEM_CHARACTER& record = owned.userItemCharacter;
  const bool isIt = record.iteminfo_char_ID == wanted.id;
  // Looks back one step only: if 3 evolved from 2 and 2 from 1, a character 3 fits a wanted 2 but
  // not a wanted 1.
  const bool isFromIt =
      wanted.match != Match::free && owned.characterInfo && owned.characterInfo->backwardID == wanted.id;
  if (!isIt && !isFromIt) return false;
  // The grade decides first, and the level only between equal grades. For a wanted grade 2 at
  // level 5, grade 3 at level 1 fits and grade 2 at level 4 doesn't, unless it has evolved from
  // the wanted one.
  if (wanted.match == Match::atLeast) {
    if (record.grade != wanted.grade) return record.grade > wanted.grade;
    return isFromIt || owned._level() >= wanted.level;
  }
  return record.grade == wanted.grade && (isFromIt || owned._level() == wanted.level);
}

void addCharacters(const Wanted& wanted, Adding add) {
  for (const auto& [seq, owned] : inventory()._characterList)
    if (fits(*owned, wanted) && (wanted.match != Match::free ||
                                 (!IsEquipItem(wanted.type, seq) && !isHeldBack(owned->userItemCharacter))))
      add(wanted.type, seq);
}

// The wanted grade is compared with enchant_value, and the wanted level is not used. Equipped dice
// are not asked about, so `free` and `exact` find the same ones.
void addDice(const Wanted& wanted, Adding add) {
  for (const auto& [seq, owned] : inventory()._diceList)
    if (owned->iteminfo_dice_ID == wanted.id &&
        (wanted.match == Match::atLeast ? owned->enchant_value >= wanted.grade
                                        : owned->enchant_value == wanted.grade))
      add(wanted.type, seq);
}

void addCards(const Wanted& wanted, Adding add) {
  const ITEM_SKILLCARD* row = tables()._itemSkillCardMap.find(wanted.id);
  for (const auto& owned : inventory()._skillCardList) {
    const USER_ITEM_SKILL& record = owned->UserItemSkill();
    if (wanted.match == Match::atLeast) {
      const ITEM_SKILLCARD* other = tables()._itemSkillCardMap.find(record.iteminfo_skill_ID);
      // A better card is one of the same equip_group with at least the level of the wanted row.
      // The wanted grade and level play no part, and without a row for the wanted id nothing fits.
      if (!row || !other || other->equip_group != row->equip_group || other->level < row->level) continue;
    } else if (record.iteminfo_skill_ID != wanted.id) {
      continue;
    }
    if (wanted.match != Match::free || (!IsEquipItem(wanted.type, record.seq) && !isHeldBack(record)))
      add(wanted.type, record.seq);
  }
}

void addGoods(const Wanted& wanted, Adding add) {
  const ITEM_GOODS* row = tables()._itemGoodsMap.find(wanted.id);
  for (const auto& owned : inventory()._lstGoods) {
    const ITEM_GOODS* origin = owned->_itemGoodsOrigin();
    if (!origin) continue;
    if (wanted.match == Match::atLeast) {
      // Here any goods of the same type will do, not just the same id. The grade comes from the
      // wanted item's row, not from the request: with a row of grade 3, goods of grade 4 fit at
      // any level, and those of grade 3 only from the wanted level on.
      if (!row || origin->type != row->type || origin->grade < row->grade ||
          (origin->grade == row->grade && owned->_level() < wanted.level))
        continue;
    } else if (origin->itemInfoID != wanted.id || owned->_level() != wanted.level) {
      continue;
    }
    // Goods with a time limit are left out of all three lists, even the one that includes equipped
    // items.
    if (owned->IsTermLimitGoods()) continue;
    if (wanted.match != Match::free || (!owned->IsEquipped() && !isHeldBack(owned->_userItemGoods)))
      add(wanted.type, owned->_seq());
  }
}

bool canCraftWith(const Wanted& wanted) {
  const ITEM_CRAFT* row = tables().GetItemCraftInfo(wanted.id);
  // A missing row stops the search for every match, but only an exact one reports it.
  if (!row && wanted.match == Match::exact)
    engine::logError("Invalid ITEM_CRAFT. item_info_id:" + std::to_string(wanted.id));
  return row && !isOver(*row);
}

// Grade, level and match don't narrow this search, and an entry brings the count of its whole
// stack.
void addOthers(const Wanted& wanted, Adding add) {
  if (wanted.type == ITEM_TYPE_CRAFT && !canCraftWith(wanted)) return;
  for (const auto& [seq, owned] : inventory()._otherItemList)
    if (owned.itemtype == wanted.type && owned.iteminfo_ID == wanted.id) add(wanted.type, seq, owned.value);
}

void add(const Wanted& wanted, List& list) {
  if (wanted.type < 0) return;
  switch (wanted.type) {
    case ITEM_TYPE_CHARACTER:
      return addCharacters(wanted, Adding(list));
    case ITEM_TYPE_DICE:
      return addDice(wanted, Adding(list));
    case ITEM_TYPE_SKILLCARD:
      return addCards(wanted, Adding(list));
    case ITEM_TYPE_GOODS:
      return addGoods(wanted, Adding(list));
    default:
      return addOthers(wanted, Adding(list));
  }
}

// What `answer` says of the item's record, or `none` for an item without one.
template <class Answer, class Result>
Result ofRecord(int32_t itemType, int64_t seq, Answer answer, Result none) {
  // Another kind, or a serial number that isn't held, reaches the end and gives `none`, so the
  // caller decides what an unknown item means.
  if (itemType == ITEM_TYPE_GOODS)
    if (const auto goods = inventory().GetGoods(seq)) return answer(goods->_userItemGoods);
  if (itemType == ITEM_TYPE_SKILLCARD)
    if (const auto card = inventory().GetSkillCard(seq)) return answer(card->UserItemSkill());
  if (itemType == ITEM_TYPE_CHARACTER)
    if (const auto character = inventory().GetCharacter(seq, true))
      return answer(character->userItemCharacter);
  return none;
}

}  // namespace

void GetCurrentItemList(ItemKind type, int32_t id, int32_t grade, int32_t level, List& list) {
  add({type, id, grade, level, Match::free}, list);
}
void GetCurrentItemListIncludeEquip(ItemKind type, int32_t id, int32_t grade, int32_t level, List& list) {
  add({type, id, grade, level, Match::exact}, list);
}
void GetCurrentCollectItemList(ItemKind type, int32_t id, int32_t grade, int32_t level, List& list) {
  add({type, id, grade, level, Match::atLeast}, list);
}

// A negative endTime means no end. With an endTime of 100 the material is already over at 100.
bool isOver(const ITEM_CRAFT& material) { return material.endTime >= 0 && now() >= material.endTime; }

// Other kinds give false even when they are worn, which is why addGoods asks the goods themselves.
bool IsEquipItem(ItemKind item_type, int64_t item_seq) {
  const USER_EQUIP_INFO& equipped = global().EquipInfo;
  if (item_type == ITEM_TYPE_CHARACTER) return equipped.character.seq == item_seq;
  return item_type == ITEM_TYPE_SKILLCARD &&
         std::ranges::count(equipped.skillList.skillList, item_seq, &USER_ITEM_SKILL::seq) > 0;
}

bool IsLockItem(ItemKind itemType, int64_t seq) {
  return ofRecord(itemType, seq, [](const auto& record) { return bool(record.locked); }, true);
}

bool isExpeditionLockItem(ItemKind itemType, int64_t seq) {
  return ofRecord(itemType, seq, [](const auto& record) { return bool(record.expeditionLock); }, true);
}

Development developmentOf(ItemKind itemType, int64_t seq) {
  return ofRecord(itemType, seq, [](const auto& record) { return ::developmentOf(record); }, Development());
}

}  // namespace materials
