// What the popup before a match (PopupType::POPUP_GAME_SETTING) is asked to prepare:
//
//   open({.popupType = PopupType::POPUP_GAME_SETTING,
//         .arg = GameSettingArg{._selectPlayType = SELECT_PLAY_TYPE::MATCH, ._isHost = true}});
//
// Every close runs the request's `cancelAction`, also the one after a start.
#pragma once

#include "core/game_state.h"
#include "rules/match_settings.h"

struct GameSettingArg {
  SELECT_PLAY_TYPE::Type _selectPlayType = SELECT_PLAY_TYPE::MATCH;
  bool _isHost = false;
  bool _isGuest = false;
  int32_t _invitePlayType = -1;  // of an invitation, or of the match that is to be played once more
  int32_t _inviteMapId = -1;
  bool _isAutoMatch = false;  // the popup presses "start" by itself
};

// Whom the player has picked for the match, reached by `gameState<AgitData>()`.
struct AgitData {
  void Clear() { *this = {}; }

  int64_t guestAcountSeq = 0;  // who is invited once the player's room is open; 0: nobody
  bool isGuildMatch = false;
};
