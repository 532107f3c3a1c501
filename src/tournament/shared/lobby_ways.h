// What the lobby's buttons of the league tournament and of the final lead to, and where registration ends.
// The buttons themselves only draw `tournamentLobby()` (lobby_states.h):
//
//   const LobbyPanel panel{LobbyPanel::finalTournament, {.refresh = [](engine::Object& lobby) {
//     if (refreshFinalTournament()) ...;  // it has changed: point to the button
//   }}};
#pragma once

#include "core/saved.h"
#include "engine/routine.h"

struct PopupInfo;

inline const Saved<int32_t> registrationSeen{"{}_TOURNAMENT_REGIST"};  // by the tournament's id

struct LeagueTournamentGuideArg {  // of PopupType::LEAGUE_TOURNAMENT_GUIDE
  bool isLimitMode = false;
  Saved<int32_t> wasSeen() const;  // each kind of league has a guide of its own
};

bool refreshFinalTournament();  // true when the final has another state than before, and is on
void enterLeagueTournament();
engine::Routine ChangeSceneFinalTournament();  // asks first how it stands

PopupInfo registrationIsOver();  // for the screens of registration; leads from them to the lobby
