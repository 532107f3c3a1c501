#include "servers/boosts.h"

#include "data/records/define.h"
#include "data/records/rows_character.h"
#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"
#include "servers/servers.h"

namespace servers {
namespace {

using enum Define::ITEM_TYPE::Type;

// Cards and equipment may count in any grade, characters and dice only in that of the boost.
bool owns(Player& player, const ITEM_BOOST& boost) {
  const Belongings& owned = player.state<Belongings>();
  const bool anyGrade = boost.ItemGrade < 1, wantsMore = boost.ItemPlus > 0;
  switch (boost.ItemType) {
    case ITEM_TYPE_CHARACTER:
      return std::ranges::any_of(owned.characters, [&](const USER_ITEM_CHARACTER& one) {
        const ITEM_CHARACTER* row = tables()._itemCharacterMap.find(one.iteminfo_char_ID);
        return one.iteminfo_char_ID == boost.ItemId && one.grade == boost.ItemGrade &&
               (!wantsMore || (row && row->plus_flag > 0));
      });
    case ITEM_TYPE_DICE:
      return std::ranges::any_of(owned.dice, [&](const USER_ITEM_DICE& one) {
        return one.iteminfo_dice_ID == boost.ItemId && one.enchant_value == boost.ItemGrade &&
               (!wantsMore || (boost.ItemPlus <= std::ssize(one.hole) && one.hole[boost.ItemPlus - 1] != -1));
      });
    case ITEM_TYPE_SKILLCARD:
      return std::ranges::any_of(owned.skillCards, [&](const USER_ITEM_SKILL& one) {
        return one.iteminfo_skill_ID == boost.ItemId && (anyGrade || one.grade == boost.ItemGrade);
      });
    case ITEM_TYPE_GOODS:
      return std::ranges::any_of(owned.goods, [&](const USER_ITEM_GOODS& one) {
        return one.iteminfo_ID == boost.ItemId && (anyGrade || one.grade == boost.ItemGrade);
      });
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
