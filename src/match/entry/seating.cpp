#include "match/entry/seating.h"

#include "app/match_entry.h"
#include "data/records/define.h"
#include "match/core/after_match.h"
#include "match/core/room_rules.h"
#include "match/entry/room_notices.h"
#include "session/disconnect.h"

bool refuseDuringMatch(std::string_view message) {
  if (!global().isBoundForMatch() || matchEntry().isContinueGame || IsWatchedMatch()) return false;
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
  MatchEntry& entry = gameState<MatchEntry>();
  entry.refuse();
  entry.end();
  connection().useDirectReconnectGame = false;
  // Without a connection the lobby would wait for its messages for ever.
  if (!net::isConnected()) global()._lobbyPacketReceiveFinished = true;
  const bool hasWayBack = !global().isBoundForMatch() && !global().isIn(SCENE::SCENE_TEAM_TAG_MATCH);
  if (hasWayBack) return leaveMatchRoom(Define::MatchingNoticeCause::MNC_START_FAILED);
  global().OutMatchRoom();
  global().ChangeScene(SCENE::SCENE_LOBBY);
  tellOfFailedStart();
}

void tellOfFailedStart() {
  tellAfterMatch([] {
    const bool goesOn = global().IsAutoMatch();  // from the lobby
    if (global().Users.empty() && !goesOn) tellWhyNoMatch(Define::MatchingNoticeCause::MNC_START_FAILED);
  });
}
