// What the lobby's buttons of the league tournament and of the final lead to, and how finalists are called.
// The buttons themselves only draw `tournamentLobby()` (lobby_states.h):
//
//   const LobbyPanel panel{LobbyPanel::finalTournament, {.refresh = [](engine::Object& lobby) {
//     if (refreshFinalTournament()) ...;  // it has changed: point to the button
//   }}};
#pragma once

#include "engine/routine.h"

struct LeagueTournamentGuideArg {  // of PopupType::LEAGUE_TOURNAMENT_GUIDE
  bool isLimitMode = false;
};

bool refreshFinalTournament();  // true when it stands elsewhere than before, and is on
void enterLeagueTournament();
engine::Routine ChangeSceneFinalTournament();  // asks first how it stands
