// The match-up arena's loadouts. Whoever lends an item there gets it at its best.
#include "servers/arena.h"

#include "data/records/define.h"
#include "data/records/rows_character.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_mode.h"
#include "data/tables/data_manager.h"
#include "net/messages/arena.h"
#include "servers/national_war.h"
#include "servers/servers.h"

namespace servers {

namespace {

using enum Define::ITEM_TYPE::Type;

bool isLent(int32_t itemType, int32_t id) {
  return std::ranges::any_of(tables().MatchUpArenaList, [&](const MATCHUP_ARENA_ITEM_INFO& row) {
    return row._itemType == itemType && row._itemId == id;
  });
}

template <class Item>
const Item* owned(const std::vector<Item>& items, int64_t seq) {
  const auto found = std::ranges::find(items, seq, &Item::seq);
  return seq < 1 || found == items.end() ? nullptr : &*found;
}

bool isAllowed(const auto& items, int32_t itemType, int64_t seq, int32_t id) {
  return seq > 0 ? owned(items, seq) != nullptr : id < 1 || isLent(itemType, id);
}

bool isAllowed(Player& player, const USER_MATCHUP_ARENA_EQUIP_INFO& info) {
  const Belongings& own = player.state<Belongings>();
  bool isRight = info.IsValid() &&
                 isAllowed(own.characters, ITEM_TYPE_CHARACTER, info.characterSeq, info.characterID) &&
                 isAllowed(own.dice, ITEM_TYPE_DICE, info.diceSeq, info.diceID);
  for (size_t i = 0; i < info.skillcardSeq.size(); ++i)
    isRight &= isAllowed(own.skillCards, ITEM_TYPE_SKILLCARD, info.skillcardSeq[i], info.skillcardID[i]);
  for (size_t i = 0; i < info.goodsSeq.size(); ++i)
    isRight &= isAllowed(own.goods, ITEM_TYPE_GOODS, info.goodsSeq[i], info.goodsID[i]);
  return isRight;
}

const Answer loadout{[](Player& player, const P_CG_MATCHUP_ARENA_EQUIP_INFO&) {
  P_GC_MATCHUP_ARENA_EQUIP_INFO reply;
  reply._info = player.state<ArenaLoadout>().info;
  player.send(reply);
}};

const Answer equip{[](Player& player, const P_CG_MATCHUP_ARENA_EQUIP& request) {
  if (!isAllowed(player, request._info)) return player.refuse(PACKET_ERROR_CODE::ERROR_MATCHUP_ARENA_EQUIP);
  P_GC_MATCHUP_ARENA_EQUIP reply;
  reply._info = player.state<ArenaLoadout>().info = request._info;
  player.send(reply);
}};

const Answer giveUp{[](Player& player, const P_CG_MATCHUP_ARENA_GIVEUP&) {
  NationalWar& season = player.servers.state<NationalWar>();
  if (season.mode != war_mode::MATCHUP_ARENA || season.state != war_state::start)
    return player.refuse(PACKET_ERROR_CODE::ERROR_MATCHUP_ARENA);
  season.fighter(player).giveup = 1;
  player.send(P_GC_MATCHUP_ARENA_GIVEUP());
}};

}  // namespace

USER_ITEM_CHARACTER lent(const ITEM_CHARACTER& row) {
  const int32_t grade = row.max_enchant;
  const CHARACTER_LEVEL* last =
      tables().GetCharacterLevel(row.itemInfoID, grade, tables().GetCharacterMaxLevel(grade));
  return {.seq = -1, .iteminfo_char_ID = row.itemInfoID, .grade = grade, .exp = last ? last->exp : 0};
}

USER_ITEM_GOODS lent(const ITEM_GOODS& row) {
  const auto levels = tables()._goodsLevelInfo.find(row.levelIndex);
  return {.seq = -1,
          .iteminfo_ID = row.itemInfoID,
          .grade = row.grade,
          .exp = levels.empty() ? 0 : levels.back().limitExp};
}

std::optional<USER_EQUIP_INFO> arenaEquipment(Player& player) {
  const USER_MATCHUP_ARENA_EQUIP_INFO& info = player.state<ArenaLoadout>().info;
  // Something of it may have been sold since.
  if (!isAllowed(player, info) || player.servers.state<NationalWar>().fighter(player).giveup == 1) return {};
  const Belongings& own = player.state<Belongings>();
  USER_EQUIP_INFO equip;
  if (const auto* character = owned(own.characters, info.characterSeq))
    equip.character = *character;
  else if (const ITEM_CHARACTER* row = tables()._itemCharacterMap.find(info.characterID))
    equip.character = lent(*row);
  if (const auto* dice = owned(own.dice, info.diceSeq))
    equip.dice = *dice;
  else if (const auto* row = tables().GetDiceEnchantInfo(info.diceID))
    equip.dice = {.seq = -1, .iteminfo_dice_ID = info.diceID, .enchant_value = row->enchantValueMax - 1};
  for (size_t i = 0; i < info.skillcardSeq.size(); ++i) {
    const auto* card = owned(own.skillCards, info.skillcardSeq[i]);
    equip.skillList.skillList[i] =
        card ? *card : USER_ITEM_SKILL{.seq = -1, .iteminfo_skill_ID = info.skillcardID[i], .limittime = -1};
  }
  for (size_t i = 0; i < info.goodsSeq.size(); ++i)
    if (const auto* piece = owned(own.goods, info.goodsSeq[i]))
      equip.goodsList.goodsList[i] = *piece;
    else if (const ITEM_GOODS* row = tables()._itemGoodsMap.find(info.goodsID[i]))
      equip.goodsList.goodsList[i] = lent(*row);
  return equip;
}

}  // namespace servers
