// What the lobby's buttons of the league tournament and of the final lead to, and how finalists are called.
// The buttons themselves only draw `tournamentLobby()` (lobby_states.h):
//
//   const LobbyPanel panel{LobbyPanel::finalTournament, {.refresh = [](engine::Object& lobby) {
//     if (refreshFinalTournament()) ...;  // it has changed: point to the button
//   }}};
#pragma once

#include "core/saved.h"
#include "engine/routine.h"

struct PopupInfo;

struct LeagueTournamentGuideArg {  // of PopupType::LEAGUE_TOURNAMENT_GUIDE
  bool isLimitMode = false;
  Saved<int32_t> wasSeen() const;  // each kind of league has a guide of its own
};

// Whether the player is to be told now that loadouts for the coming games are missing. Once in a login for each
// time in which they can be set up: who puts them off can do something else first.
bool takeLoadoutReminder();

// Looks where the final stands, and calls its two players. True when that has changed and the final is on.
bool refreshFinalTournament();
void callToFinalLoadouts();  // reminds a finalist that the loadouts are not complete, and leads to them
void enterLeagueTournament();
engine::Routine ChangeSceneFinalTournament();  // asks first how it stands

PopupInfo registrationIsOver();  // for the screens of registration; leads from them to the lobby
