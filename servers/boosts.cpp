#include "servers/boosts.h"

#include "data/records/define.h"
#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"
#include "servers/servers.h"

namespace servers {
namespace {

using enum Define::ITEM_TYPE::Type;

bool owns(Player& player, const ITEM_BOOST& boost) {
  const Belongings& owned = player.state<Belongings>();
  const auto has = [&](const auto& items, auto id, auto grade) {
    return std::ranges::any_of(items, [&](const auto& item) {
      return item.*id == boost.ItemId && (boost.ItemGrade < 1 || item.*grade == boost.ItemGrade);
    });
  };
  switch (boost.ItemType) {
    case ITEM_TYPE_CHARACTER:
      return has(owned.characters, &USER_ITEM_CHARACTER::iteminfo_char_ID, &USER_ITEM_CHARACTER::grade);
    case ITEM_TYPE_DICE:
      return has(owned.dice, &USER_ITEM_DICE::iteminfo_dice_ID, &USER_ITEM_DICE::enchant_value);
    case ITEM_TYPE_SKILLCARD:
      return has(owned.skillCards, &USER_ITEM_SKILL::iteminfo_skill_ID, &USER_ITEM_SKILL::grade);
    case ITEM_TYPE_GOODS:
      return has(owned.goods, &USER_ITEM_GOODS::iteminfo_ID, &USER_ITEM_GOODS::grade);
    default:
      return false;
  }
}

}  // namespace

// Of several the one that ends last counts.
USER_BOOST_DATA boostsOf(Player& player) {
  const int64_t now = player.servers.clock.now();
  USER_BOOST_DATA all;
  size_t place = 0;
  for (const int32_t type : {ITEM_TYPE_CHARACTER, ITEM_TYPE_DICE, ITEM_TYPE_GOODS, ITEM_TYPE_SKILLCARD}) {
    const ITEM_BOOST* best = nullptr;
    for (const ITEM_BOOST& row : tables()._dicItemBoost)
      if (row.ItemType == type && row.startTime <= now && now <= row.endTime && owns(player, row) &&
          (!best ||
           std::pair(int64_t(row.endTime), row.value) > std::pair(int64_t(best->endTime), best->value)))
        best = &row;
    all.boostInfo[place++] =
        best ? USER_BOOST_INFO{type, best->value, best->level, best->openAbilityId} : USER_BOOST_INFO{type};
  }
  return all;
}

}  // namespace servers
