// Watching a match through the relay. A screen names the match; the relay is looked up, joined and asked for
// the room, and the match's controller pulls the rest (match/core/relay_pull.cpp).
//
//   observerHelper().IsWaitResponse = true;
//   observerHelper().JoinForObserver(player);
//   tournaments()._playFromBeginning = true;  // after that, for a replay
#pragma once

#include <optional>

#include "app/server_lookups.h"
#include "core/game_state.h"

struct TEAM_TAG_TOURNAMENT_PLAYER_INFO;
struct USER_TOURNAMENT_PLAYER_INFO;

struct ObserverHelper {
  enum class TYPE { NONE, TOURNAMENT, FINAL_TOURNAMENT, TEAM_TAG_TOURNAMENT };
  struct ObserverInfo {
    int32_t gameserverID;
    int64_t roomStartTime, gameroomID;
  };

  void JoinForObserver(TYPE type, int32_t gameServerID, int64_t roomStartTime, int64_t gameRoomID);
  void JoinForObserver(const USER_TOURNAMENT_PLAYER_INFO& player);
  void JoinForObserver(const TEAM_TAG_TOURNAMENT_PLAYER_INFO& player);
  void Clear();

  std::optional<ChatServerInfo> _chatServerInfo;  // the relay
  std::optional<ObserverInfo> _observerInfo;
  TYPE _type = TYPE::NONE;
  // Set by the screen that asks. It stays while the match is watched, and ends as that is left or fails.
  bool IsWaitResponse = false;
};
inline ObserverHelper& observerHelper() { return gameState<ObserverHelper>(); }
