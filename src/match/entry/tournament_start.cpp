// Matches of tournaments that start without a search: a team tag match, and one that the player is put into
// directly. The start brings the room and everybody's records, from the relay for those who only watch.
#include "app/game_global.h"
#include "app/match_entry.h"
#include "core/game_state.h"
#include "engine/broker.h"
#include "engine/world.h"
#include "match/core/ingame_main.h"
#include "match/entry/match_start.h"
#include "match/entry/seating.h"
#include "net/game/wire.h"
#include "net/messages/team_tag.h"
#include "session/disconnect.h"

namespace {

struct WaitingObserver {
  ~WaitingObserver() { wait.end(); }
  engine::RoutineHandle wait;
};

// False when the match can't be played with these seats. Then it has failed to start.
bool takeSeats(const auto& start) {
  auto seats = takenSeats(start, [&](GameUser& seat, size_t entry) {
    *seat._noteInfo = start.noteInfo[entry];
    seat._guildInfo = start.guildInfo[entry];
    seat._boostData = start.boostData[entry];
    seat._warGroupId = start.warGroupID[entry];
  });
  ROOM_INFO room = start.roomInfo;
  if (std::ssize(seats) > room.maxUserCount) {
    engine::logError("a tournament's match has more players than seats");
    seats.resize(std::max(room.maxUserCount, 0));
  }
  if (!areSeatsValid(seats)) {
    failToStart("a tournament's match without players, or one of them or a seat is named twice");
    return false;
  }
  room.maxUserCount = static_cast<int32_t>(seats.size());
  beginMatch(start, std::move(room), std::move(seats));
  return true;
}

void watchUnlessSeated() {
  global().takeRole({.watchesTeam = !global().IsRoomUser(global().OwnerInfo.accountSeq)});
}

// Who turns back on the way watches none.
engine::Routine loadWatchedMatch() {
  const auto controller = [] { return engine::World::current().findComponent<ingame_main>(); };
  co_await engine::until([&] { return controller() || !global().isBoundForMatch(); });
  if (const auto main = controller()) main->LoadGamePlayData();
}

// Leads into a tournament's match without a search: as one of its players, or to watch.
const net::OnMessage joined{[](const P_GC_JOIN_DIRECT_ROOM& start) {
  if (refuseDuringMatch("GC_JOIN_DIRECT_ROOM") || !takeSeats(start)) return net::Pass::stop;
  watchUnlessSeated();
  enterTournamentMatch();
  return net::Pass::on;
}};

// Who has left the team's room, or plays something else by now, is not drawn into its game.
bool isAwaited() {
  constexpr auto room = GameGlobal::SCENE::SCENE_TEAM_TAG_MATCH;
  return matchEntry().isContinueGame || global().currentScene == room || global()._nextScene == room;
}

net::Pass begin(const P_GC_TEAM_TAG_GAME_START& start) {
  if (!isAwaited()) {
    engine::logWarning("GC_TEAM_TAG_GAME_START outside of the team's room");
    return net::Pass::stop;
  }
  gameState<MatchEntry>().stage =
      matchEntry().isContinueGame ? MatchEntry::Stage::started : MatchEntry::Stage::resting;
  if (!connection().useDirectReconnectGame) {  // else the match goes on with the seats that it has
    if (!takeSeats(start)) return net::Pass::stop;
    watchUnlessSeated();
  }
  if (!resumeMatch()) engine::Broker::common().publish(start);
  return net::Pass::on;
}

const net::OnMessage tagStarted{[](const P_GC_TEAM_TAG_GAME_START& start) {
  if (net::heardOn() != net::Line::observer) return begin(start);
  if (!takeSeats(start)) return net::Pass::stop;
  engine::RoutineHandle& wait = gameState<WaitingObserver>().wait;
  wait.end();
  wait = engine::startFree(loadWatchedMatch(), "loadWatchedMatch");
  return net::Pass::stop;
}};

}  // namespace
