// Watching a match through the relay. A screen names the match; the relay is looked up, joined and asked for
// the room, and the match's controller pulls the rest (match/core/relay_pull.cpp).
//
//   observerHelper().JoinForObserver(player);
#pragma once

#include <optional>

#include "app/server_lookups.h"
#include "core/game_state.h"

struct TEAM_TAG_TOURNAMENT_PLAYER_INFO;
struct USER_TOURNAMENT_PLAYER_INFO;

struct ObserverHelper {
  enum class TYPE { REPLAY, TOURNAMENT, FINAL_TOURNAMENT, TEAM_TAG_TOURNAMENT };
  struct ObserverInfo {
    int32_t gameserverID;
    int64_t roomStartTime, gameroomID;
  };

  // Each does nothing while a match is awaited or watched.
  void JoinForObserver(TYPE type, int32_t gameServerID, int64_t roomStartTime, int64_t gameRoomID);
  void JoinForObserver(const USER_TOURNAMENT_PLAYER_INFO& player);
  void JoinForObserver(const TEAM_TAG_TOURNAMENT_PLAYER_INFO& player);
  // From the request until the match is seen. It also ends when the match can't be watched, and when the player
  // goes to another screen.
  bool isWaiting() const;
  void stopWaiting();

  std::optional<ChatServerInfo> _chatServerInfo;  // the relay
  std::optional<ObserverInfo> _observerInfo;
  TYPE _type = TYPE::TOURNAMENT;
};
inline ObserverHelper& observerHelper() { return gameState<ObserverHelper>(); }
