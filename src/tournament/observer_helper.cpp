#include "tournament/observer_helper.h"

#include "app/game_global.h"
#include "app/match_entry.h"
#include "app/mission_link.h"
#include "app/tournament_state.h"
#include "core/game_state.h"
#include "core/mlog.h"
#include "engine/world.h"
#include "match/core/ingame_main.h"
#include "match/core/match_requests.h"
#include "match/core/relay_pull.h"
#include "match/core/tournament_exit.h"
#include "net/game/handler_order.h"
#include "net/game/network_manager.h"
#include "net/game/watched_match.h"
#include "net/messages/errors.h"
#include "net/messages/observer.h"
#include "net/messages/team_tag.h"
#include "session/disconnect.h"
#include "session/keep_alive.h"
#include "start/login/line_login.h"
#include "ui/popup_manager.h"

using namespace NetworkProcess;
using net::Line;
using TYPE = ObserverHelper::TYPE;

namespace {

bool isWatching() { return global().isObserverMode && global().isInMatch(); }
const engine::Fill watched{net::isMatchWatched, []() -> bool { return global().isObserverMode; }};

struct RelayWait {
  ~RelayWait() { routine.end(); }
  bool isOn = false;
  engine::RoutineHandle routine;
  double lastAnswer = 0;  // in seconds of real time
};
RelayWait& relayWait() { return gameState<RelayWait>(); }

void giveUp() {
  relayWait().isOn = false;
  // Otherwise the end of the match that the player plays next would be taken for that of a replay.
  if (!isWatching()) tournaments()._playFromBeginning = false;
}

void leave(bool isBreak);

void noteAnswer() { relayWait().lastAnswer = engine::realTime(); }

bool isMatchSeen() {
  const auto main = ingame_main::current();
  return main && main->_isLoadEnd;
}

// Until the match has come, the player can't leave its scene, and some of the screens that ask for it. So a
// relay is given up when it is silent, and also when it answers "not yet" again and again.
engine::Routine awaitMatch() {
  constexpr double longestSilence = 30, longest = 300;  // seconds
  const double start = engine::realTime();
  const auto isResting = [] { return matchEntry().isIn(MatchEntry::Stage::resting); };
  // Also on the way into their own match, which would be lost.
  const auto isElsewhere = [=, screen = global().currentScene, hasRested = isResting()] {
    return (!global().isIn(screen) || (hasRested && !isResting())) && !global().isBoundForMatch();
  };
  noteAnswer();
  co_await engine::until([=] {
    return isMatchSeen() || isElsewhere() || engine::realTime() - relayWait().lastAnswer >= longestSilence ||
           engine::realTime() - start >= longest;
  });
  if (isMatchSeen())
    relayWait().isOn = false;
  else if (relayWait().isOn || isWatching())
    leave(!isElsewhere());
}

engine::Routine connectToRelay() {
  engine::RoutineHandle& waiting = relayWait().routine;
  waiting.end();
  waiting = engine::startFree(awaitMatch(), "awaitMatch");
  const auto reply = co_await WebNetworkMgr::SendGetObserverServerInfo(global().OwnerInfo.accountSeq);
  if (connection()._showDisconnectPopup) co_return giveUp();
  if (reply) {
    const ChatServerInfo& relay = observerHelper()._chatServerInfo.emplace(reply->chatServerInfo);
    NetworkManager::Instance().Connect_Observer(relay.address, relay.port);
    co_return;
  }
  giveUp();
  if (observerHelper()._type != TYPE::TOURNAMENT) co_return;
  cup().IsImmediatelyMatchUpdate = true;
  Send_CG_TOURNAMENT_MATCHTABLE_IN_GROUP_LAST();
}

}  // namespace

void ObserverHelper::JoinForObserver(TYPE type, int32_t gameServerID, int64_t roomStartTime,
                                     int64_t gameRoomID) {
  if (isWaiting() || isWatching()) return;
  relayWait().isOn = true;
  *this = {._observerInfo = ObserverInfo{gameServerID, roomStartTime, gameRoomID}, ._type = type};
  tournaments()._playFromBeginning = type == TYPE::REPLAY;
  tournaments().observeTournamentID = 0;
  engine::startFree(connectToRelay(), "JoinForObserver");
}

void ObserverHelper::JoinForObserver(const USER_TOURNAMENT_PLAYER_INFO& player) {
  JoinForObserver(TYPE::TOURNAMENT, player.gameserverID, player.roomStartTime, player.gameroomID);
}

void ObserverHelper::JoinForObserver(const TEAM_TAG_TOURNAMENT_PLAYER_INFO& player) {
  JoinForObserver(TYPE::TEAM_TAG_TOURNAMENT, player._gameserverID, player._roomStartTime, player._gameroomID);
}

bool ObserverHelper::isWaiting() const { return relayWait().isOn; }
void ObserverHelper::stopWaiting() {
  if (isWaiting()) leave(false);
}

// --- requests

namespace {

bool Send_CO_LOGIN(std::string_view authData, bool isBeginning) {
  return logInAt(Line::observer, P_CO_LOGIN{.startReplayFromBeginning = isBeginning}, authData);
}

void Send_CO_JOIN_ROOM(const ObserverHelper::ObserverInfo& match) {
  net::send(Line::observer, P_CO_JOIN_ROOM{.gameServerID = match.gameserverID,
                                           .gameRoomStartTime = match.roomStartTime,
                                           .gameRoomID = match.gameroomID});
}

void DelaySend_CO_INGAME_ROOM_INFO() { DelaySendPacket_Observer(MessagePtr(new P_CO_INGAME_ROOM_INFO)); }

// --- what the relay says

// Who leaves is told in the next scene: the match's own would take the toast with it.
engine::Routine tellOfBreak(bool isLeaving) {
  if (isLeaving) {
    co_await engine::until([] { return !isWatching() && global()._nextScene == SCENE::SCENE_NONE; });
    co_await engine::until([] { return !ingame_main::current(); });
    co_await engine::nextFrame();
  }
  PopupManager::ShowToastID("ERROR_OBSERVER_ROOM_IS_BREAK");
}

void leave(bool isBreak) {
  NetworkManager::Instance().Disconnect_Observer();
  giveUp();
  if (isBreak) engine::startFree(tellOfBreak(isWatching()), "tellOfBreak");
  if (isWatching()) leaveWatchedMatch();
}

const net::At unreachable{net::Moment::connectFailed, [](Line line) {
                            if (line == Line::observer) leave(true);
                          }};

const net::OnMessage pinged{[](const P_OC_PING&) { return net::Pass::stop; }};

const net::OnMessage greeted{[](const P_OC_CONNECT_OK&) {
  noteAnswer();
  const auto& relay = observerHelper()._chatServerInfo;
  if (!relay || !Send_CO_LOGIN(relay->authData, tournaments()._playFromBeginning)) giveUp();
}};

const net::OnMessage admitted{[](const P_OC_LOGIN&) {
  noteAnswer();
  if (!observerHelper()._observerInfo) return giveUp();
  Send_CO_JOIN_ROOM(*observerHelper()._observerInfo);
  if (observerHelper()._type != TYPE::REPLAY)
    MissionLink::get().notice(Define::MISSION_LOG_TYPE::MLT_TOURNAMENT_OBSERVE_COUNT);
}};

const net::OnMessage joined{[](const P_OC_JOIN_ROOM&) {
  noteAnswer();
  if (!observerHelper().isWaiting()) return NetworkManager::Instance().Disconnect_Observer();
  if (global().isBoundForMatch()) return;
  global().takeRole({.watches = true});
  global().ChangeScene(SCENE::SCENE_GAME, false, true, false);
  DelaySend_CO_INGAME_ROOM_INFO();
}};

const net::OnMessage left{[](const P_OC_LEAVE_ROOM& told) { leave(told.isBreak); }};

void takeRefusal(const P_OC_ERROR& error) {
  using enum PACKET_ERROR_CODE::Type;
  MLog::Log("OC_ERROR! errorCode:" + std::to_string(error.errorCode));
  noteAnswer();
  if (global().isIn(SCENE::SCENE_TEAM_TAG_MATCH_OBSERVE)) giveUp();  // its button can be used again
  switch (error.errorCode) {
    case ERROR_ALREADY_LOGIN:
    case ERROR_OVER_MAX_USERS:
    case ERROR_LOGIN_ERROR:
      giveUp();
      if (cup().info)
        cup().IsImmediatelyMatchUpdate = true;
      else if (league().info)
        league().IsImmediatelyMatchUpdate = true;
      else
        return;
      return global().ChangeScene(SCENE::SCENE_LOBBY);
    case ERROR_OBSERVER_JOIN_ROOM:
      return leave(true);
    case ERROR_OBSERVER_INGAME_ROOM_INFO:
      return DelaySend_CO_INGAME_ROOM_INFO();
    case ERROR_OBSERVER_INGAME_CONTINUE_DATA:
      return DelaySend_CO_INGAME_CONTINUE_DATA();
    case ERROR_SERVER_DISCONNECT: {
      // The part of the match that has come is played to its end. Before the board is shown the player has no
      // button to leave by, so the match is left at once.
      const auto main = ingame_main::current();
      if (!main || !main->_isLoadEnd) return leave(true);
      if (endRelayPull()) engine::startFree(tellOfBreak(false), "tellOfBreak");
      return NetworkManager::Instance().Disconnect_Observer();
    }
    default:
      // Once the board stands, its state is asked for first, and nothing goes on without it.
      if (isMatchSeen() && !hasRelayPullBegun()) DelaySend_CO_INGAME_CONTINUE_DATA();
  }
}
const net::OnMessage refused{takeRefusal, net::afterOthers};

}  // namespace
