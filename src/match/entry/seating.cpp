#include "match/entry/seating.h"

#include "data/records/define.h"
#include "engine/world.h"
#include "match/core/ingame_main.h"
#include "match/core/room_rules.h"
#include "match/entry/match_making.h"
#include "match/entry/room_notices.h"
#include "session/disconnect.h"

using SCENE = GameGlobal::SCENE;

namespace {

// Tells of the failure in the lobby, because a popup would go with the match's scene.
engine::Routine tellInLobby() {
  co_await engine::until([] {
    return global()._nextScene == SCENE::SCENE_NONE && !engine::World::current().findComponent<ingame_main>();
  });
  co_await engine::nextFrame();
  if (global().isIn(SCENE::SCENE_LOBBY) && global().Users.empty() && net::isConnected())
    leaveMatchRoom(Define::MatchingNoticeCause::MNC_START_FAILED);
}

}  // namespace

bool refuseDuringMatch(std::string_view message) {
  if (!global().isBoundForMatch() || global().isContinueGame || IsWatchedMatch()) return false;
  engine::logError(std::string(message) + " during a match");
  return true;
}

bool areSeatsValid(const std::vector<std::shared_ptr<GameUser>>& seats) {
  std::set<int64_t> accounts, slots;
  for (const auto& seat : seats) {
    accounts.insert(seat->_userInfo->accountSeq);
    if (const int32_t slot = seat->_playInfo._slotIndex; slot >= 0 && slot < Define::MAX_ROOM_USER_COUNT)
      slots.insert(slot);
  }
  return !seats.empty() && accounts.size() == seats.size() && slots.size() == seats.size();
}

void failToStart(const std::string& why) {
  engine::logError(why);
  matchMaking().awaitingStart.end();
  global().isContinueGame = connection().useDirectReconnectGame = false;
  // Without a connection the lobby would wait for its messages for ever.
  if (!net::isConnected()) global()._lobbyPacketReceiveFinished = true;
  const bool hasWayBack = !global().isBoundForMatch() && !global().isIn(SCENE::SCENE_TEAM_TAG_MATCH);
  if (hasWayBack) return leaveMatchRoom(Define::MatchingNoticeCause::MNC_START_FAILED);
  global().OutMatchRoom();
  global().ChangeScene(SCENE::SCENE_LOBBY);
  engine::startFree(tellInLobby(), "tellInLobby");
}
