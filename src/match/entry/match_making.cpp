#include "match/entry/match_making.h"

#include "app/bundle_change.h"
#include "app/game_global.h"
#include "app/guild_manager.h"
#include "app/journey.h"
#include "app/match_entry.h"
#include "core/mlog.h"
#include "data/records/first_map.h"
#include "items/owned/inventory.h"
#include "net/messages/matching.h"
#include "rules/play_rules.h"
#include "rules/play_type_helper.h"
#include "text/format.h"
#include "ui/lock_checks.h"
#include "ui/popup_manager.h"
#include "ui/replies.h"
#include "ui/wait_lock.h"

namespace {

using Stage = MatchEntry::Stage;

// Tells the player why.
bool refuseForLevel() { return util::ProcessIsUserLevelLocked(GameGlobal::SCENE::SCENE_CHANNEL); }

void copyPreset(std::span<const int32_t> from, std::span<int32_t> to) {
  std::copy_n(from.begin(), std::min(from.size(), to.size()), to.begin());
}

template <class Request>
void addStartItems(Request& request, bool areAllowed) {
  request.itemInfoID.fill(-1);
  request.userItemSeq_instance.fill(-1);
  if (!areAllowed) return;
  for (const auto& [slot, item] : matchMaking()._curInstanceDic) {
    if (slot < 0 || slot >= std::ssize(request.itemInfoID)) continue;
    if (item.isOwned)
      request.userItemSeq_instance[slot] = item.value;
    else
      request.itemInfoID[slot] = static_cast<int32_t>(item.value);
  }
}

template <class Request>
void addGuildItems(Request& request, bool areAllowed) {
  using Item = MatchMaking::GuildItem;
  request.guildCoinSeq = inventory().GetGuildCoinSeq();
  request.guildLevel = guild().GetGuildLevel();
  request.guildItemBuyID.fill(-1);
  request.guildItemUseSeq.fill(-1);
  if (!areAllowed) return;
  for (const auto& [slot, item] : matchMaking()._curGuildShopItemDic) {
    if (slot < 0 || slot >= std::ssize(request.guildItemBuyID)) continue;
    if (item.kind == Item::toBuy) request.guildItemBuyID[slot] = static_cast<int32_t>(item.value);
    if (item.kind == Item::owned) request.guildItemUseSeq[slot] = item.value;
  }
}

// Nothing is taken into a tournament.
template <class Request>
void addItems(Request& request, int32_t playType) {
  const bool areAllowed = !util::IsSingleTournament(playType);
  addStartItems(request, areAllowed);
  if (GuildManager::IsGuildJoin() && guild()._ownerGuildInfo && guild()._ownerInfo)
    addGuildItems(request, areAllowed);
}

// Against computers a match begins at once.
bool awaitsOthers(PlayKind playType) {
  const auto* kind = PlayTypeHelper::GetPlayTypeCategory(playType);
  return kind && !kind->isAI && !kind->isPractice && !kind->isGuildRaid;
}

net::Sent sendAsked(const auto& request) {
  MatchEntry& entry = gameState<MatchEntry>();
  entry.agreed = {.playType = global().currentGradeType, .isOwed = true};
  if (entry.stage == Stage::inRoom)  // for all who sit there
    entry.stage = Stage::searching;
  else
    entry.begin(awaitsOthers(entry.agreed.playType) ? Stage::searching : Stage::resting);
  return entry.asked = net::send(request);
}

// The answer to a request to leave. Other notices may come before, as of a guest.
engine::Task<std::optional<P_GC_MATCHING_NOTICE>> answerTo(net::Sent goodbye) {
  for (;;) {
    const auto notice = co_await reply<P_GC_MATCHING_NOTICE>(goodbye);
    if (!notice || !matchEntry().isLeaving()) co_return notice;
  }
}
engine::Routine hearAnswer(net::Sent goodbye) { co_await answerTo(goodbye); }

// The player may be led to another screen meanwhile, or the match begin all the same.
engine::Routine awaitAnswer(net::Sent sent) {
  const engine::RoutineHandle answer = engine::startFree(hearAnswer(sent), "hearAnswer");
  {
    const WaitLock lock;
    const double arrivedAt = journey().arrivedAt;
    co_await engine::until([&] { return answer.done() || journey().arrivedAt != arrivedAt; });
  }
  co_await engine::until([&] { return answer.done() || global().isInMatch(); });
  answer.end();
}

engine::Routine awaitStats(net::Sent sent) {
  const WaitLock lock;
  co_await reply<P_GC_MATCH_CHANNEL_STATS>(sent);
}

// Asked for once, also if the servers are slow: by a second answer the next match may have begun.
struct Seat {
  std::function<void()> whenLeft;
  engine::RoutineHandle leaving;
};
engine::Routine leaveSeat() {
  const auto notice = co_await answerTo(NetworkProcess::Send_CG_LEAVE_MATCH());
  if (!notice || notice->cause == Define::MatchingNoticeCause::MNC_CANNOT_LEAVE_MATCH) co_return;
  gameState<MatchEntry>().end();
  if (const auto goOn = std::exchange(gameState<Seat>().whenLeft, {})) goOn();
}

void endSearch() {
  MatchEntry& entry = gameState<MatchEntry>();
  if (entry.isSearch()) global().SetAutoMatch(false);
  // Who is called to a contest's match has left the search already, which the server may be slow to confirm.
  if (entry.isIn(Stage::searching, Stage::formed) && !entry.isLeaving())
    NetworkProcess::Send_CG_LEAVE_MATCH();
  if (!entry.isIn(Stage::formed, Stage::started)) entry.end();  // such a match is played first
}

const engine::Fill search{RoomState::endSearch, endSearch},
    seat{RoomState::leaveSeat, [](std::function<void()> then) {
           auto& [whenLeft, leaving] = gameState<Seat>();
           whenLeft = std::move(then);
           if (leaving.done()) leaving = engine::startFree(leaveSeat(), "leaveSeat");
         }};

}  // namespace

net::Sent NetworkProcess::Send_CG_AUTO_MATCH(PlayKind playType, int32_t mapID, int32_t rankLadderGroup,
                                             int32_t rankLadderGroupIndex,
                                             std::span<const int32_t> mapPresetList, int32_t autoMatchCount,
                                             bool hardcoreMode) {
  if (refuseForLevel()) return {};
  holdBundleNotice();
  global().chooseMatch(playType, mapID);
  P_CG_AUTO_MATCH request;
  request.playType = playType;
  request.mapID = mapID;
  request.rankLadderGroup = rankLadderGroup;
  request.rankLadderGroupIndex = rankLadderGroupIndex;
  request.fullAutoMatch = autoMatchCount;
  request.isHardcore = hardcoreMode;
  copyPreset(mapPresetList, request.mapPresetID);
  addItems(request, playType);
  MLog::Log(text::format("Send_CG_AUTO_MATCH : {0}, {1}", int32_t{playType}, mapID));
  return sendAsked(request);
}

net::Sent NetworkProcess::Send_CG_SINGLE_MATCH(PlayKind playType, int32_t firstNpc, int32_t secondNpc,
                                               int32_t mapID) {
  if (refuseForLevel()) return {};
  holdBundleNotice();
  global().chooseMatch(playType, mapID);
  P_CG_SINGLE_MATCH request;
  request.playType = playType;
  request.npcIdx = {firstNpc, secondNpc};
  request.mapID = mapID;
  MLog::Log("Send_CG_SINGLE_MATCH : " + std::to_string(playType));
  return sendAsked(request);
}

net::Sent NetworkProcess::Send_CG_INVITE_GUEST(int64_t accountSeq, std::span<const int32_t> mapPreset) {
  P_CG_INVITE_GUEST request;
  request.accountSeq = accountSeq;
  request.pt = global().RoomInfo.playType;
  request.mapID = global().RoomInfo.mapID;
  request.slot = global().roomInviteIndex;
  copyPreset(mapPreset, request.mapPresetID);
  MLog::Log("Send_CG_INVITE_GUEST : playtype : " + std::to_string(request.pt));
  MLog::Log("Sender : " + std::to_string(global().OwnerInfo.accountSeq));
  return net::send(request);
}

net::Sent NetworkProcess::Send_CG_JOIN_HOST() {
  if (refuseForLevel()) return {};
  const auto& invitation = global().joinRoomInfo;
  if (!invitation) {
    engine::logError("GameGlobal.Instance().joinRoomInfo == null");
    PopupManager::ShowToastID("r_MNC_LEAVE_MATCH_SCENE");
    return {};
  }
  gameState<MatchEntry>().agreed = {.playType = invitation->pt, .isOwed = true};
  P_CG_JOIN_HOST request;
  request.hostGS = invitation->hostServerId;
  request.hostID = invitation->hostId;
  request.pt = invitation->pt;
  request.mapID = invitation->mapId;
  request.mapPreset = invitation->mapPreset;
  request.slot = global().myRoomIndex;
  addStartItems(request, true);
  if (GuildManager::IsGuildJoin()) addGuildItems(request, true);
  MLog::Log(text::format("Send_CG_JOIN_HOST:{0}:{1}", request.pt, request.mapID));
  return net::send(request);
}

net::Sent NetworkProcess::Send_CG_LEAVE_MATCH() {
  const net::Sent sent = net::send(P_CG_LEAVE_MATCH());
  gameState<MatchEntry>().leave(sent);
  engine::startFree(awaitAnswer(sent), "awaitAnswer");
  matchMaking().leaveAsked();
  return sent;
}

net::Sent NetworkProcess::Send_CG_MATCH_CHANNEL_STATS() {
  const net::Sent sent = net::send(P_CG_MATCH_CHANNEL_STATS());
  engine::startFree(awaitStats(sent), "awaitStats");
  return sent;
}

net::Sent NetworkProcess::Send_CG_GUILD_RAID_MATCH(int32_t bossId, int32_t presetId,
                                                   const USER_ITEM_GOODS* supportGoods,
                                                   const USER_ITEM_SKILL* supportSkill,
                                                   int64_t supportGoodsOwner, int64_t supportSkillOwner) {
  P_CG_GUILD_RAID_MATCH request;
  request.bossID = bossId;
  request.presetId = presetId;
  if (supportGoods) request.supportGoods = *supportGoods;
  if (supportSkill) request.supportSkill = *supportSkill;
  request.supportGoodsOwnerAccountSeq = supportGoodsOwner;
  request.supportSkillOwnerAccountSeq = supportSkillOwner;
  addItems(request, global().currentGradeType);
  MLog::Log(text::format(
      "Send_CG_GUILD_RAID_MATCH id : {0}, presetId : {1},  USER_ITEM_GOODS : {2}, USER_ITEM_SKILL : {3}",
      bossId, presetId, request.supportGoods.iteminfo_ID, request.supportSkill.iteminfo_skill_ID));
  return sendAsked(request);
}

net::Sent askForPracticeMatch() {
  return NetworkProcess::Send_CG_AUTO_MATCH(Define::PLAY_TYPE::PLAY_TYPE_AI_2, firstMap);
}
