/*
 * Works out which item and grade each hardcore slot level stands for, and answers look-ups of
 * trial buff icons and expedition points. There is one builder for each of four item types; each
 * filters the item tables it gets through tables() and lists its finds by rising slot level.
 * hardcoreEquips puts the four results together and is handed to HardcoreEquipMetaData as the
 * function that makes its value. The look-ups at the end read the tables that the constructor
 * gives their keys.
 */
#include "data/tables/mode_tables.h"

#include "data/records/card_editions.h"
#include "data/records/define.h"
#include "data/records/equip_flag.h"
#include "data/records/rows_character.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_mode.h"
#include "data/records/rows_plain.h"
#include "data/records/rows_skillcard.h"
#include "data/records/rows_skillcard_upgrade.h"
#include "data/tables/data_manager.h"
#include "data/tables/table_reading.h"
#include "engine/log.h"

using data::by;
using data::firstWhere;
using ItemType = Define::ITEM_TYPE;

namespace {

using Equips = std::map<int32_t, std::vector<HardcoreEquip>>;

// Both ends belong to the range: {94, 998} takes in 94 as well as 998.
struct Range {
  int32_t from, to;
  bool has(int32_t value) const { return from <= value && value <= to; }
};
constexpr int32_t plainLevels = 3;  // so many slot levels stand for cards and goods without an edition

// Stays at -1 for an item type without a usable row, and callers rely on that to build nothing.
// Levels 1 and 2147483647 give 1, as the second is logged and passed over.
int32_t lastSlotLevel(int32_t itemType) {
  constexpr int32_t highest = 100;  // a wrong number would make a list of that length for each item
  int32_t last = -1;
  for (const auto& row : tables().HardcoreSlotEnhances.find(itemType)) {
    if (row.slotLevel > highest)
      engine::logError("hardcore_slot_enhance: no slot has the level " + std::to_string(row.slotLevel));
    else
      last = std::max(last, row.slotLevel);
  }
  return last;
}

// The least id among the items that pass.
std::optional<int32_t> leastId(const auto& items, auto id, auto&& test) {
  // Empty as long as nothing has passed, so an id of any value can be the first. The order of the
  // items makes no difference.
  std::optional<int32_t> least;
  for (const auto* item : items)
    if (test(*item) && (!least || item->*id < *least)) least = item->*id;
  return least;
}

// A character gains a grade with each slot level. On the last one its plus form takes its place.
Equips characters() {
  constexpr Range hardcoreCharacters{94, 998};
  constexpr int32_t firstGrade = 5, highestGrade = 9;
  // Plus forms have to pass this filter too, because they are looked for in the same list below.
  const auto all = data::allWhere(tables()._itemCharacterMap, [&](const ITEM_CHARACTER& row) {
    return row.equip_flag == EquipFlag::playable && row.max_enchant == highestGrade &&
           hardcoreCharacters.has(row.itemInfoID);
  });
  const int32_t last = lastSlotLevel(ItemType::ITEM_TYPE_CHARACTER);
  Equips equips;
  for (const ITEM_CHARACTER* character : all) {
    const int32_t id = character->itemInfoID;
    // A plus form gets no list of its own, it only ends that of its base. With a last level below
    // 1 there is no room for a base form before the plus form.
    if (character->backwardID != 0 || last < 1) continue;
    auto& levels = equips[id];
    // With 2 as the last level, the base form takes level 0 with grade 5 and level 1 with grade 6.
    // Level 2 is left to the plus form, whose grade is its own max_enchant.
    for (int32_t level = 0; level < last; ++level) levels.push_back({level, level + firstGrade, id});
    const auto plusForm = std::ranges::find_if(
        all, [&](const ITEM_CHARACTER* row) { return row->plus_flag == 1 && row->backwardID == id; });
    // Without a plus form the list just ends one level earlier.
    if (plusForm != all.end()) levels.push_back({last, (*plusForm)->max_enchant, (*plusForm)->itemInfoID});
  }
  return equips;
}

// Each slot level has a card of a higher grade, and after the plain ones a card of a rarer edition.
Equips skillCards() {
  constexpr Range seasons{4, 6};
  constexpr int32_t firstGrade = 7;
  // The order counts: these take the slot levels 3, 4 and 5, right after the plain ones.
  constexpr std::array editions{CardEditions{0, 9999}, collectionCards, transformedCards};
  Equips equips;
  for (const SKILL_TRANSFORM& transform : tables()._dicSkillTransform) {
    const ITEM_SKILLCARD* card = tables()._itemSkillCardMap.find(transform.id);
    // The first transform with a card of these seasons opens its type, and later ones of that type
    // are skipped. That card need not be playable itself, since the candidates are picked anew
    // below.
    if (!card || !seasons.has(card->season) || equips.contains(card->type)) continue;
    const auto cards = data::allWhere(tables()._itemSkillCardMap, [&](const ITEM_SKILLCARD& row) {
      return row.type == card->type && row.equip_flag == EquipFlag::playable && seasons.has(row.season);
    });
    auto& levels = equips[card->type];
    const auto add = [&](int32_t level, auto&& test) {
      // A level without a fitting card is left out. Lists can have gaps, so read slotLevel and not
      // the position in the list.
      if (const auto id = leastId(cards, &ITEM_SKILLCARD::id, test))
        levels.push_back({level, level + firstGrade, *id});
    };
    int32_t level = 0;
    for (; level < plainLevels; ++level) {
      add(level, [&](const ITEM_SKILLCARD& row) {
        // Slot level 0 asks for a card of level 7, slot level 2 for one of level 9. For the rarer
        // editions below, the card's own level is not looked at.
        return row.edition == withoutEdition && row.level == level + firstGrade;
      });
    }
    for (const CardEditions& edition : editions) {
      add(level, [&](const ITEM_SKILLCARD& row) { return edition.has(row.edition); });
      // Goes up even when no card was added, so that each edition keeps its own slot level.
      ++level;
    }
  }
  // The entry of a type was made before any card was found for it, so types that got none have to
  // go.
  std::erase_if(equips, [](const auto& entry) { return entry.second.empty(); });
  return equips;
}

// Goods that exist in all editions. Their slot levels are like those of skill cards.
Equips goods() {
  constexpr Range types{83, 998};
  constexpr int32_t firstGrade = 2;
  using Edition = Define::GOODS_EDITION;
  // The three ranges don't overlap: shining alone, then what lies between it and the collection,
  // then the collection, whose end value is itself outside.
  constexpr std::array editions{
      Range{Edition::EDITION_SHINING, Edition::EDITION_SHINING},
      Range{Edition::EDITION_SHINING + 1, Edition::EDITION_COLLECTION_BEGIN - 1},
      Range{Edition::EDITION_COLLECTION_BEGIN, Edition::EDITION_COLLECTION_END - 1}};
  // Goods named here as changeItemId are no candidates, even when they have the least id of their
  // type.
  std::set<int32_t> changed;
  for (const CHANGE_ITEM_GOODS_INFO& row : tables()._dicChangeItemGoodsMap) changed.insert(row.changeItemId);
  std::map<int32_t, std::vector<const ITEM_GOODS*>> byType;
  for (const ITEM_GOODS& row : tables()._itemGoodsMap)
    if (row.equipFlag == Define::GOODS_EQUIP_FLAG::EQUIP && types.has(row.type) &&
        !changed.contains(row.itemInfoID))
      byType[row.type].push_back(&row);

  Equips equips;
  for (const auto& [type, items] : byType) {
    std::vector<HardcoreEquip> levels;
    const auto add = [&](int32_t level, auto&& test) {
      const auto id = leastId(items, &ITEM_GOODS::itemInfoID, test);
      if (id) levels.push_back({level, level + firstGrade, *id});
      return id.has_value();
    };
    int32_t level = 0;
    for (; level < plainLevels; ++level) {
      // The result is ignored here: a missing plain item only leaves a gap, while a missing
      // edition below drops the whole type.
      add(level, [&](const ITEM_GOODS& row) {
        return row.edition == withoutEdition && row.grade == level + firstGrade;
      });
    }
    bool hasAllEditions = true;
    for (const Range edition : editions) {
      // With &= the call to add is made each time, even after an edition was missing; && would
      // skip it.
      hasAllEditions &= add(level, [&](const ITEM_GOODS& row) { return edition.has(row.edition); });
      ++level;
    }
    if (hasAllEditions) equips.emplace(type, std::move(levels));
  }
  return equips;
}

// The same dice stands on all levels, the last one included, and only its grade rises: a last
// level of 1 gives grades 2 and 3. With -1 the inner loop never runs and no entry is made.
Equips dice() {
  constexpr Range hardcoreDice{301, 499};
  constexpr int32_t firstGrade = 2;
  const int32_t last = lastSlotLevel(ItemType::ITEM_TYPE_DICE);
  Equips equips;
  for (const ITEM_DICE& row : tables()._itemDiceMap) {
    if (!hardcoreDice.has(row.itemInfoID)) continue;
    for (int32_t level = 0; level <= last; ++level)
      equips[row.itemInfoID].push_back({level, level + firstGrade, row.itemInfoID});
  }
  return equips;
}

// All four item types are present as keys, even when a builder found nothing and its map is empty.
ModeTables::HardcoreEquips hardcoreEquips() {
  return {{ItemType::ITEM_TYPE_CHARACTER, characters()},
          {ItemType::ITEM_TYPE_SKILLCARD, skillCards()},
          {ItemType::ITEM_TYPE_GOODS, goods()},
          {ItemType::ITEM_TYPE_DICE, dice()}};
}

}  // namespace

// Expedition rows may repeat a rank, and then the last one counts: 10 with 500 and later 10 with
// 600 gives 600.
ModeTables::ModeTables()
    : TrialBuffData(by<&TRIAL_BUFF_DATA::id>),
      HardcoreSlotEnhances(by<&HARDCORE_SLOT_ENHANCE::slotItemType>),
      DefaultHardcoreItems(by<&HARDCORE_DEFAULT_ITEM::itemType>),
      HardcoreRewards(by<&HARDCORE_REWARD_DATA::rewardSeason>),
      HardcoreEquipMetaData("hardcore equipment", hardcoreEquips),
      _expeditionInfoDataMap(by<&EXPEDITION_INFO_DATA::winCount>),
      _expeditionShopResetInfoMap(by<&EXPEDITION_SHOP_RESET_INFO::id>),
      _expeditionShopInfoMap(by<&EXPEDITION_SHOP_INFO::winCount>),
      _expeditionCharPoint("expedition_char_point", by<&ExpeditionPointRow::rank>, data::Repeated::keepsLast),
      _expeditionDicePoint("expedition_dice_point", by<&ExpeditionPointRow::rank>, data::Repeated::keepsLast),
      _expeditionSkillPoint("expedition_skill_point", by<&ExpeditionPointRow::rank>,
                            data::Repeated::keepsLast),
      _expeditionGoodsPoint("expedition_goods_point", by<&ExpeditionPointRow::rank>,
                            data::Repeated::keepsLast) {}

ModeTables::~ModeTables() = default;

std::string_view ModeTables::GetTrialBuffIconName(int32_t buffId, bool isBig) const {
  using Category = TRIAL_BUFF_CATEGORY;
  // An unknown buff is treated as category 0 and ends in the default case, with an empty name.
  const TRIAL_BUFF_DATA* buff = TrialBuffData.find(buffId);
  switch (buff ? buff->category : 0) {
    case Category::TRIAL_BUFF_STAT:
      return isBig ? Define::TRIAL_STAT_BUFF_ICON_BIG : Define::TRIAL_STAT_BUFF_ICON;
    case Category::TRIAL_BUFF_ABILITY:
      return isBig ? Define::TRIAL_ABILITY_BUFF_ICON_BIG : Define::TRIAL_ABILITY_BUFF_ICON;
    case Category::TRIAL_BUFF_SKILLCARD:
      return isBig ? Define::TRIAL_SKILLCARD_BUFF_ICON_BIG : Define::TRIAL_SKILLCARD_BUFF_ICON;
    default:
      return "";
  }
}

namespace {

// Null for an item type without expedition points, which the caller turns into 0.
const data::TableMap<ExpeditionPointRow>* expeditionPoints(const ModeTables& tables, int32_t itemType) {
  switch (itemType) {
    case ItemType::ITEM_TYPE_CHARACTER:
      return &tables._expeditionCharPoint;
    case ItemType::ITEM_TYPE_DICE:
      return &tables._expeditionDicePoint;
    case ItemType::ITEM_TYPE_SKILLCARD:
      return &tables._expeditionSkillPoint;
    case ItemType::ITEM_TYPE_GOODS:
      return &tables._expeditionGoodsPoint;
    default:
      return nullptr;
  }
}

}  // namespace

int32_t ModeTables::GetExpeditionItemRankPoint(int32_t itemType, int32_t rank) const {
  const auto* points = expeditionPoints(*this, itemType);
  if (!points) return 0;
  // This relies on the rows running by rising rank. With rows for 10 and 50, rank 11 gets the
  // points of 50, and rank 51 is past the last row and gets 0.
  const auto* row = firstWhere(*points, [&](const ExpeditionPointRow& point) { return point.rank >= rank; });
  return row ? row->points : 0;
}
