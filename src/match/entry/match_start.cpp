#include "match/entry/match_start.h"

#include "app/game_global.h"
#include "app/match_entry.h"
#include "app/remembered.h"
#include "app/tournament_state.h"
#include "core/mlog.h"
#include "data/records/define.h"
#include "engine/until.h"
#include "match/core/ingame_main.h"
#include "match/core/match_requests.h"
#include "match/core/room_rules.h"
#include "match/core/story_match.h"
#include "match/entry/match_making.h"
#include "match/entry/seating.h"
#include "match/talk/ingame_chat.h"
#include "net/game/dispatch.h"
#include "net/game/handler_order.h"
#include "net/game/network_manager.h"
#include "net/messages/login.h"
#include "net/messages/match_money.h"
#include "net/messages/match_turn.h"
#include "net/messages/matching.h"
#include "net/messages/rankings.h"
#include "net/messages/trial.h"
#include "rules/play_type_helper.h"
#include "session/disconnect.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

using net::Pass;

engine::Ref<ingame_main> controller() { return engine::World::current().findComponent<ingame_main>(); }

// --- the room

bool isStartOwed() { return matchEntry().stage == MatchEntry::Stage::formed; }

engine::Routine awaitStart() {
  constexpr double longest =
      NetworkManager::longestSilence + 5;  // a line that has only stalled brings it late
  co_await engine::until([] { return !isStartOwed(); }, longest);
  if (isStartOwed()) failToStart("The match does not start");
}

// Without its start there is no way out: touches are held, and a resumed match shows an empty scene.
void expectStart() {
  struct Wait {
    engine::RoutineHandle routine;
  };
  gameState<MatchEntry>().stage = MatchEntry::Stage::formed;
  engine::RoutineHandle& wait = gameState<Wait>().routine;
  wait.end();
  wait = engine::startFree(awaitStart(), "awaitStart");
}

const net::OnMessage resumed{[](const P_GC_LOGIN& verdict) {
  if (verdict.result != P_GC_LOGIN::Result::RC_CONTINUE_INGAME) return;
  gameState<MatchEntry>().isContinueGame = true;
  expectStart();
}};

Pass ReceiveAutoMatchPacket(const P_GC_AUTO_MATCH& formed) {
  if (connection().useDirectReconnectGame || refuseDuringMatch("GC_AUTO_MATCH")) return Pass::stop;
  global().holdTouches();
  const int32_t seats = formed.roomInfo.maxUserCount;
  if (seats < 1 || seats > Define::MAX_ROOM_USER_COUNT) {
    failToStart("GC_AUTO_MATCH: a room of " + std::to_string(seats));
    return Pass::stop;
  }
  expectStart();
  global().SetRoomInfo(formed.roomInfo);
  if (const auto chat = ingame_chat::current(); chat && matchEntry().isContinueGame) chat->Init();
  return Pass::on;
}
const net::OnMessage roomFormed{ReceiveAutoMatchPacket};

// --- the seats

void fillExtras(GameUser&, const P_GC_STORYMODE_GAME_START&, size_t) {}

void fillExtras(GameUser& seat, const P_GC_GAME_START& start, size_t entry) {
  seat._guildInfo = start.guildInfo[entry];
  *seat._noteInfo = start.researchInfo[entry];
  seat._boostData = start.boostData[entry];
  seat._warGroupId = start.warGroupID[entry];
  seat._warUserRestrictInfo = start.warRestrict[entry];
}

void fillExtras(GameUser& seat, const P_GC_GUILD_RAID_GAME_START& start, size_t entry) {
  *seat._noteInfo = start.researchInfo[entry];
  seat._boostData = start.boostData[entry];
  seat._inGameSupportSkill.skill = start.supportSkillcard.skill;
  seat._inGameSupportSkill.drawTime = start.supportSkillcard.drawTime;
  GuildRaidSupportGoods& lent = seat._inGameSupportGoods = {};
  lent.goods = start.supportGoods.goods;
  lent.SetCurGoodsActiveCount(start.supportGoods.curGoodsActiveCount);
  lent.curGoodsRemainTurnByImprint = start.supportGoods.curGoodsRemainTurnByImprint;
}

// None when the start has other seats than the room, or impossible ones. Then the match has failed to start.
template <class Start>
RoomState::Seats seatsOf(const Start& start, std::string_view name) {
  for (size_t entry = 0; entry < start.playInfo.size(); ++entry)
    MLog::Log(text::format("index[{0}] slot index : {1}", int32_t(entry), start.playInfo[entry]._slotIndex));
  auto seats = takenSeats(start, [&](GameUser& seat, size_t entry) { fillExtras(seat, start, entry); });
  const ROOM_INFO& room = global().RoomInfo;
  if (seats.empty() || seats.size() != global().Users.size()) {
    failToStart(text::format("Invalid {0} - userLength : {1}, packetUserCount : {2}, roomMaxUserCount : {3}",
                             name, int32_t(global().Users.size()), int32_t(seats.size()), room.maxUserCount));
    return {};
  }
  if (!areSeatsValid(seats)) {
    failToStart(
        text::format("Invalid {0} - a player or a seat is named twice, or there is no such seat", name));
    return {};
  }
  MLog::Log(text::format("GameStart - playType : {0}, maxUserCount : {1}", room.playType, room.maxUserCount));
  for (const auto& seat : seats) MLog::Log(std::to_string(seat->_userInfo->accountSeq));
  return seats;
}

void bringTrial() {
  const ROOM_INFO& room = global().RoomInfo;
  if (room.trialStage <= 0 || global().Users.empty()) return;
  USER_TRIAL_INFO& trial = global().ownRecords().UserTrialInfo;
  for (const auto& seat : global().Users)
    if (global().IsOwner(seat->_userInfo->accountSeq)) seat->_trialInfo.share(trial);
  // The buff of the last level is not noted.
  if (room.trialStage < std::ssize(trial._rewardBuffList))
    trial._rewardBuffList[room.trialStage - 1] = room.trialStageSelectBuffID;
}

// After a restart of the program the record comes when the match has begun.
const net::OnMessage trialTold{[](const P_GC_USER_TRIAL_INFO&) { bringTrial(); }, net::afterOthers};

// --- the start

// The buffs of earlier levels come with a record that the login has asked for.
engine::Routine awaitTrial() {
  constexpr double longest = 10;  // seconds; the servers may refuse it
  co_await engine::until(
      [] { return global().RoomInfo.trialStage <= 0 || global().UserTrialInfo._resetTime > 0; }, longest);
}

// The start may be here before the match's scene is. Once that is loaded, its MatchServer asks for the
// running match and resets isContinueGame.
engine::Routine loadOnceBuilt() {
  co_await engine::until([] { return controller() || !global().isBoundForMatch(); });
  co_await awaitTrial();
  if (const auto main = controller()) main->LoadGamePlayData();
  co_await engine::until([] { return !matchEntry().isContinueGame || !global().isBoundForMatch(); });
  if (matchEntry().isContinueGame) gameState<MatchEntry>().end();
}

// Who only watches is in the match's scene already.
bool isWatched(const engine::Ref<ingame_main>& main, bool isStory) {
  if (!main) return false;
  return isStory ? main->IsWatcher() : global().isObserverMode;
}

// False when the match is another one than was agreed to.
bool settleAgreement() {
  auto& agreed = gameState<MatchEntry>().agreed;
  return !std::exchange(agreed.isOwed, false) || matchEntry().isContinueGame || IsWatchedMatch() ||
         agreed.covers(global().RoomInfo.playType);
}

void enterBoard() {
  gameState<MatchEntry>().end();
  global().ChangeScene(SCENE::SCENE_GAME);
}

struct Entrances {
  std::shared_ptr<void> held = std::make_shared<char>();  // each MatchEntrance has a share in it
};

// The search may be over on this side when its match begins, as after a cancel that came too late.
engine::Routine enterUnlessLed() {
  co_await engine::until([] { return !matchEntry().isInGameReady() || !MatchEntrance::isHeld(); });
  enterStartedMatch();
}

void countForCharmGuide() { remembered::matchesWithCharmGuide.set(remembered::matchesWithCharmGuide + 1); }

void enter(bool isStory) {
  const auto* category = PlayTypeHelper::GetPlayTypeCategory(global().currentGradeType);
  const bool isAlone = category && (category->isAI || category->isPractice);  // with computers
  const bool isResumed = resumeMatch();
  if (!isResumed) {
    if (const auto main = controller(); isWatched(main, isStory))
      main->LoadGamePlayData();
    else if (!isAlone)
      countForCharmGuide();
  }
  if (!isStory) matchMaking().isDuelistPassStartGame = true;
  if (isResumed) return;
  if (global().isObserverMode) return gameState<MatchEntry>().end();
  if (isStory || isAlone || (category && category->isGuildRaid))
    enterBoard();
  else
    engine::startFree(enterUnlessLed(), "enterUnlessLed");
}

// With the first turn: the opening would cover it.
engine::Routine tellOnBoard(std::string_view textKey) {
  co_await engine::until([] {
    const auto main = controller();
    return (main && main->_remainedCycle > 0) ||
           !(matchEntry().isInGameReady() || global().isBoundForMatch());
  });
  if (controller()) PopupManager::ShowToastID(textKey);
}

// The match is another one than was agreed to. Who can't leave it any more plays it: the computer would do so for them,
// with the same at stake.
template <class Start>
engine::Routine leaveOrPlay(Start start) {
  engine::logWarning("The match is another one than was agreed to: " +
                     std::to_string(global().RoomInfo.playType));
  NetworkProcess::Send_CG_LEAVE_MATCH();
  co_await engine::until([] { return !matchEntry().isLeaving(); });
  if (connection()._showDisconnectPopup) co_return;
  if (matchEntry().stage != MatchEntry::Stage::formed) {
    global().SetAutoMatch(false);
    PopupManager::ShowPopupEx({.popupType = PopupType::OK, .message = text::of("match_not_as_agreed")});
    co_return;
  }
  net::deliver(std::make_unique<Start>(start));  // so that all hear it
  co_await tellOnBoard("match_not_as_agreed_played");
}

template <class Start>
Pass startMatch(const Start& start, const std::string& name) {
  if (refuseDuringMatch(name)) return Pass::stop;
  if (connection()._showDisconnectPopup) return Pass::on;
  if (start.result == Start::Result::RC_ERROR) {
    failToStart("(" + name + ".Result)recvPacket.result == " + name + ".Result.RC_ERROR");
    return Pass::on;
  }
  if (!settleAgreement()) {
    engine::startFree(leaveOrPlay(start), "leaveOrPlay");
    return Pass::stop;
  }
  constexpr bool isRaid = std::is_same_v<Start, P_GC_GUILD_RAID_GAME_START>;
  RoomState::Seats seats = global().Users;
  if (!connection().useDirectReconnectGame) {
    seats = seatsOf(start, isRaid ? name : "GameStartPacket");
    if (seats.empty()) return Pass::on;
  }
  MatchEntry& entry = gameState<MatchEntry>();
  entry.stage = MatchEntry::Stage::started;
  entry.asked = {};
  beginMatch(start, global().RoomInfo, std::move(seats));
  if constexpr (std::is_same_v<Start, P_GC_GAME_START>) bringTrial();
  enter(std::is_same_v<Start, P_GC_STORYMODE_GAME_START>);
  return Pass::on;
}

const net::OnMessage started{
    [](const P_GC_GAME_START& start) { return startMatch(start, "P_GC_GAME_START"); }};

const net::OnMessage storyStarted{[](const P_GC_STORYMODE_GAME_START& start) {
  gameState<StoryMatch>()._mapAiUserSeq = start.mapStoryModeAiUserSeq;
  return startMatch(start, "P_GC_STORYMODE_GAME_START");
}};

const net::OnMessage raidStarted{
    [](const P_GC_GUILD_RAID_GAME_START& start) { return startMatch(start, "P_GC_GUILD_RAID_GAME_START"); }};

// --- the end

const net::OnMessage ended{[](const P_GC_GAME_END& end) {
  tournaments().takeMatchEnd(end, global().RoomInfo.playType);
  if (!global().isInMatch()) global().OutMatchRoom();
}};

const net::OnMessage shielded{[](const P_GC_USE_RANK_SHIELD_LADDER& reply) {
  global().ownRecords().gameRecordInfo = reply.gameRecord;
}};

// Kept from the match: the numbers over its blocks follow the buffs by themselves. A script can still play it.
const net::OnMessage dropped{[](const P_GC_REFRESH_MULTIPLE_VALUE&) { return Pass::stop; }};

}  // namespace

MatchEntrance::MatchEntrance() : hold_(gameState<Entrances>().held) {}

bool MatchEntrance::isHeld() { return gameState<Entrances>().held.use_count() > 1; }

bool resumeMatch() {
  if (!matchEntry().isContinueGame) return false;
  if (connection().useDirectReconnectGame) {
    NetworkProcess::Send_CG_CONTINUE_INGAME();
    gameState<MatchEntry>().end();
    connection().useDirectReconnectGame = false;
  } else {
    engine::startFree(loadOnceBuilt(), "loadOnceBuilt");
  }
  return true;
}

void enterTournamentMatch() {
  matchMaking().isDuelistPassStartGame = false;
  enterBoard();
}

void enterStartedMatch() {
  if (!connection()._showDisconnectPopup && matchEntry().isInGameReady()) enterBoard();
}
