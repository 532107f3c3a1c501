// The match-up arena's loadouts, of own and of lent items.
#include "servers/arena.h"

#include "data/records/define.h"
#include "data/records/rows_character.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_mode.h"
#include "data/tables/data_manager.h"
#include "net/messages/arena.h"
#include "servers/lent_items.h"
#include "servers/national_war.h"
#include "servers/owned_loadout.h"
#include "servers/servers.h"

namespace servers {

namespace {

using enum Define::ITEM_TYPE::Type;

bool isLent(int32_t itemType, int32_t id) {
  return std::ranges::any_of(tables().MatchUpArenaList, [&](const MATCHUP_ARENA_ITEM_INFO& row) {
    return row._itemType == itemType && row._itemId == id;
  });
}

// A slot names an own item by its serial number, or a lent one by its id. It may be empty.
bool isAllowed(const auto& items, int32_t itemType, int64_t seq, int32_t id) {
  if (seq > 0) return findOwned(items, seq) != nullptr;
  return id < 1 || isLent(itemType, id);
}

bool isAllowed(Player& player, const USER_MATCHUP_ARENA_EQUIP_INFO& info) {
  const Belongings& own = player.state<Belongings>();
  if (!info.IsValid() ||
      !isAllowed(own.characters, ITEM_TYPE_CHARACTER, info.characterSeq, info.characterID) ||
      !isAllowed(own.dice, ITEM_TYPE_DICE, info.diceSeq, info.diceID))
    return false;
  for (size_t i = 0; i < info.skillcardSeq.size(); ++i)
    if (!isAllowed(own.skillCards, ITEM_TYPE_SKILLCARD, info.skillcardSeq[i], info.skillcardID[i]))
      return false;
  for (size_t i = 0; i < info.goodsSeq.size(); ++i)
    if (!isAllowed(own.goods, ITEM_TYPE_GOODS, info.goodsSeq[i], info.goodsID[i])) return false;
  return true;
}

const Answer loadout{[](Player& player, const P_CG_MATCHUP_ARENA_EQUIP_INFO&) {
  P_GC_MATCHUP_ARENA_EQUIP_INFO reply;
  reply._info = player.state<ArenaLoadout>().info;
  player.send(reply);
}};

const Answer equip{[](Player& player, const P_CG_MATCHUP_ARENA_EQUIP& request) {
  if (!isAllowed(player, request._info)) return player.refuse(PACKET_ERROR_CODE::ERROR_MATCHUP_ARENA_EQUIP);
  player.state<ArenaLoadout>().info = request._info;
  P_GC_MATCHUP_ARENA_EQUIP reply;
  reply._info = request._info;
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

std::optional<USER_EQUIP_INFO> arenaEquipment(Player& player) {
  const USER_MATCHUP_ARENA_EQUIP_INFO& info = player.state<ArenaLoadout>().info;
  // An item may have been sold since it was chosen.
  if (!isAllowed(player, info) || player.servers.state<NationalWar>().fighter(player).giveup == 1) return {};
  USER_EQUIP_INFO equip = ownedEquipment(player, info);
  const ITEM_CHARACTER* character = tables()._itemCharacterMap.find(info.characterID);
  if (info.characterSeq < 1 && character) equip.character = lent(*character);
  if (info.diceSeq < 1 && tables().GetDiceEnchantInfo(info.diceID)) equip.dice = lentDice(info.diceID);
  for (size_t i = 0; i < info.skillcardSeq.size(); ++i)
    if (info.skillcardSeq[i] < 1) equip.skillList.skillList[i] = lentCard(info.skillcardID[i]);
  for (size_t i = 0; i < info.goodsSeq.size(); ++i) {
    const ITEM_GOODS* piece = tables()._itemGoodsMap.find(info.goodsID[i]);
    if (info.goodsSeq[i] < 1 && piece) equip.goodsList.goodsList[i] = lent(*piece);
  }
  return equip;
}

}  // namespace servers
