// The loadouts of tournaments. They hold only what their player owns, and each item once.
#include "servers/tournament_loadout.h"

#include "net/messages/final_tournament.h"
#include "net/messages/league_tournament.h"
#include "net/messages/tournament.h"
#include "servers/lent_items.h"
#include "servers/owned_loadout.h"
#include "servers/servers.h"

namespace servers {

namespace {

// The league can lend the cards. Then they are named by their ids.
bool hasCards(const USER_TOURNAMENT_EQUIP_INFO& loadout) {
  return std::ranges::min(loadout.skillcardSeq) >= 1 || std::ranges::min(loadout.skillcardID) >= 1;
}

bool isAllowed(Player& player, std::span<const USER_TOURNAMENT_EQUIP_INFO> loadouts) {
  const Belongings& own = player.state<Belongings>();
  std::set<int64_t> used;
  const auto isFree = [&](const auto& items, int64_t seq) {
    return seq < 1 || (findOwned(items, seq) && used.insert(seq).second);
  };
  return std::ranges::all_of(loadouts, [&](const USER_TOURNAMENT_EQUIP_INFO& one) {
    const auto allFree = [&](const auto& items, const auto& seqs) {
      return std::ranges::all_of(seqs, [&](int64_t seq) { return isFree(items, seq); });
    };
    return one.stage < 1 || (isComplete(one) && isFree(own.characters, one.characterSeq) &&
                             isFree(own.dice, one.diceSeq) && allFree(own.characters, one.characterSubSeq) &&
                             allFree(own.skillCards, one.skillcardSeq) && allFree(own.goods, one.goodsSeq));
  });
}

const Answer saveCup{[](Player& player, const P_CG_USER_TOURNAMENT_EQUIP& request) {
  if (!isAllowed(player, request.equipInfo))
    return player.refuse(PACKET_ERROR_CODE::ERROR_USER_TOURNAMENT_EQUIP);
  for (const USER_TOURNAMENT_EQUIP_INFO& one : request.equipInfo)
    if (one.stage >= 1) player.state<TournamentLoadouts>().cup[one.stage] = one;
  player.send(P_GC_USER_TOURNAMENT_EQUIP());
}};

const Answer tellCup{[](Player& player, const P_CG_USER_TOURNAMENT_EQUIP_INFO& request) {
  const auto& saved = player.state<TournamentLoadouts>().cup;
  P_GC_USER_TOURNAMENT_EQUIP_INFO reply;
  for (size_t i = 0; i < request.stages.size(); ++i)
    if (const auto found = saved.find(request.stages[i]); found != saved.end())
      reply.equipInfo[i] = found->second;
  player.send(reply);
}};

const Answer saveLeague{[](Player& player, const P_CG_USER_LEAGUE_TOURNAMENT_EQUIP& request) {
  if (!isAllowed(player, request.equipInfo))
    return player.refuse(PACKET_ERROR_CODE::ERROR_USER_LEAGUE_TOURNAMENT_EQUIP);
  player.state<TournamentLoadouts>().league = request.equipInfo;
  player.send(P_GC_USER_LEAGUE_TOURNAMENT_EQUIP());
}};

const Answer tellLeague{[](Player& player, const P_CG_USER_LEAGUE_TOURNAMENT_EQUIP_INFO&) {
  P_GC_USER_LEAGUE_TOURNAMENT_EQUIP_INFO reply;
  reply.equipInfo = player.state<TournamentLoadouts>().league;
  player.send(reply);
}};

const Answer saveFinals{[](Player& player, const P_CG_USER_FINAL_TOURNAMENT_EQUIP& request) {
  if (!isAllowed(player, request._equipInfo))
    return player.refuse(PACKET_ERROR_CODE::ERROR_USER_FINAL_TOURNAMENT_EQUIP);
  player.state<TournamentLoadouts>().finals = request._equipInfo;
  player.send(P_GC_USER_FINAL_TOURNAMENT_EQUIP());
}};

const Answer tellFinals{[](Player& player, const P_CG_USER_FINAL_TOURNAMENT_EQUIP_INFO&) {
  P_GC_USER_FINAL_TOURNAMENT_EQUIP_INFO reply;
  reply.equipInfo = player.state<TournamentLoadouts>().finals;
  player.send(reply);
}};

}  // namespace

bool isComplete(const USER_TOURNAMENT_EQUIP_INFO& loadout) {
  return loadout.characterSeq >= 1 && loadout.diceSeq >= 1 && hasCards(loadout);
}

USER_EQUIP_INFO equipmentOf(Player& player, const USER_TOURNAMENT_EQUIP_INFO& loadout) {
  USER_EQUIP_INFO equip = ownedEquipment(player, loadout);
  const auto& characters = player.state<Belongings>().characters;
  for (size_t i = 0; i < equip.characterSub.size(); ++i)
    if (const auto* one = findOwned(characters, loadout.characterSubSeq[i])) equip.characterSub[i] = *one;
  for (size_t i = 0; i < loadout.skillcardID.size(); ++i)
    if (loadout.skillcardID[i] > 0) equip.skillList.skillList[i] = lentCard(loadout.skillcardID[i]);
  return equip;
}

USER_ITEM_CHARACTER characterOf(Player& player, const USER_TOURNAMENT_EQUIP_INFO& loadout) {
  return isComplete(loadout) ? equipmentOf(player, loadout).character : player.equip.character;
}

}  // namespace servers
