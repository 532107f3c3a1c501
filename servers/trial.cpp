// The trials. Each season lasts a week, and begins without cleared levels and buffs. Of the buffs only those
// that give a card work here.
#include "servers/trial.h"

#include <ranges>

#include "data/records/rows_character.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_mode.h"
#include "data/tables/data_manager.h"
#include "net/messages/trial.h"
#include "servers/lent_items.h"
#include "servers/mailbox.h"
#include "servers/match/hosted_match.h"
#include "servers/missions.h"
#include "servers/owned_loadout.h"
#include "servers/servers.h"

namespace servers {

namespace {

using enum PACKET_ERROR_CODE::Type;
using Log = Define::MISSION_LOG_TYPE;

const TRIAL_INFO* rowOf(int32_t level) {
  return data::firstWhere(tables().TrialLevelInfos,
                          [level](const TRIAL_INFO& row) { return row.level == level; });
}

void offerBuffs(Player& player, USER_TRIAL_INFO& info) {
  std::vector<int32_t> open;
  for (const TRIAL_BUFF_DATA& row : tables().TrialBuffData)
    if (row.level <= info._clearStage + 1 && !std::ranges::count(info._rewardBuffList, row.id))
      open.push_back(row.id);
  for (int32_t& offer : info._selectBuffs) {
    offer = open.empty() ? 0 : player.chance.among(open);
    std::erase(open, offer);
  }
}

// Begins a new season if it is due.
USER_TRIAL_INFO& of(Player& player) {
  USER_TRIAL_INFO& info = player.state<TrialProgress>().info;
  const Clock& clock = player.servers.clock;
  if (info._resetTime > clock.now()) return info;
  info = {._season = static_cast<int32_t>(clock.weekNumber()), ._presetId = info._presetId};
  info._resetTime = firstMonday + (clock.weekNumber() + 1) * week;
  offerBuffs(player, info);
  return info;
}

template <class Reply>
void tell(Player& player) {
  Reply reply;
  reply.userInfo = of(player);
  player.send(reply);
}

const Answer schedule{[](Player& player, const P_CG_REFRESH_TRIAL_SCHEDULE&) {
  P_GC_REFRESH_TRIAL_SCHEDULE reply;
  reply.schedule.endTime = of(player)._resetTime;
  reply.schedule.startTime = reply.schedule.endTime - week;
  player.send(reply);
}};

const Answer info{[](Player& player, const P_CG_USER_TRIAL_INFO&) { tell<P_GC_USER_TRIAL_INFO>(player); }};

const Answer deck{[](Player& player, const P_CG_TRIAL_PRESET_CHANGE& request) {
  if (request.value < 0 || request.value >= std::ssize(player.decks.seq_list))
    return player.refuse(ERROR_TRIAL);
  of(player)._presetId = request.value;
  tell<P_GC_TRIAL_PRESET_CHANGE>(player);
}};

// The player goes back to that level, and plays from there again.
const Answer stepBack{[](Player& player, const P_CG_TRIAL_RESET& request) {
  USER_TRIAL_INFO& info = of(player);
  if (request.value < 1 || request.value > info._clearStage) return player.refuse(ERROR_TRIAL);
  info._clearStage = request.value - 1;
  std::fill(info._rewardBuffList.begin() + info._clearStage, info._rewardBuffList.end(), 0);
  offerBuffs(player, info);
  countMission(player, Log::MLT_TRIAL_RESET);
  tell<P_GC_TRIAL_RESET>(player);
}};

// --- matches

USER_EQUIP_INFO rivalOn(const TRIAL_INFO& level) {
  USER_EQUIP_INFO equip;
  if (const ITEM_CHARACTER* row = tables()._itemCharacterMap.find(level.charId)) equip.character = lent(*row);
  if (level.dices[0] > 0) equip.dice = lentDice(level.dices[0]);
  if (level.dices[1] > 0) equip.secondDice = lentDice(level.dices[1]);
  for (size_t i = 0; i < level.skills.size(); ++i)
    if (level.skills[i] > 0) equip.skillList.skillList[i] = lentCard(level.skills[i]);
  for (size_t i = 0; i < level.goods.size(); ++i)
    if (const ITEM_GOODS* row = tables()._itemGoodsMap.find(level.goods[i]))
      equip.goodsList.goodsList[i] = lent(*row);
  return equip;
}

// What the player wears, with the deck that they have chosen for trials. The buffs' cards come first in it: that
// of the new one, then those from the levels before, the latest first.
USER_EQUIP_INFO ownEquipment(Player& player, int32_t newBuff) {
  const USER_TRIAL_INFO& info = of(player);
  USER_EQUIP_INFO equip = player.equip;
  takeDeck(player, info._presetId, equip);
  std::vector<int32_t> buffs(info._rewardBuffList.begin(), info._rewardBuffList.begin() + info._clearStage);
  buffs.push_back(newBuff);
  auto place = equip.skillList.skillList.begin();
  for (const int32_t id : buffs | std::views::reverse) {
    const TRIAL_BUFF_DATA* buff = tables().TrialBuffData.find(id);
    if (buff && buff->category == TRIAL_BUFF_CATEGORY::TRIAL_BUFF_SKILLCARD &&
        place != equip.skillList.skillList.end())
      *place++ = lentCard(buff->abilityData.abilityType);
  }
  return equip;
}

// It may end in the next season, and brings what its own one has promised.
struct LastMatch {
  int32_t season = 0;
  bool isPaid = false;  // the level's reward, before
};

const Answer play{[](Player& player, const P_CG_TRIAL_MATCH& request) {
  const USER_TRIAL_INFO& info = of(player);
  const TRIAL_INFO* level = rowOf(info._clearStage + 1);
  if (!level || request.value < 0 || request.value >= std::ssize(info._selectBuffs) ||
      HostedMatch::of(player))
    return player.refuse(ERROR_TRIAL_MATCH);
  const int32_t buff = info._selectBuffs[request.value];
  lendFor(player, ownEquipment(player, buff));
  if (!HostedMatch::open(player,
                         TrialMatch{level->level, buff, level->mapId, level->playMoney, rivalOn(*level)}))
    return player.refuse(ERROR_TRIAL_MATCH);
  player.state<LastMatch>() = {info._season, level->level <= info._rewardStage};
  countMission(player, Log::MLT_TRIAL_PLAY);
}};

}  // namespace

void clearTrial(Player& player, const TrialMatch& won) {
  const LastMatch& match = player.state<LastMatch>();
  if (!match.isPaid) mail(player, rowOf(won.level)->rewardItemInfo);
  USER_TRIAL_INFO& info = of(player);
  if (info._season != match.season) return;
  info._clearStage = won.level;
  info._rewardStage = std::max(info._rewardStage, won.level);
  info._rewardBuffList.at(won.level - 1) = won.buff;
  offerBuffs(player, info);
}

}  // namespace servers
