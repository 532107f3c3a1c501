// Where each tournament stands for the player, as its button in the lobby shows it and leads on from it.
//
// The watchers (tournament_watch.h) and the buttons write here; nothing here draws.
#pragma once

#include "app/scene_kind.h"
#include "core/game_state.h"
#include "data/records/define_types.h"

struct TournamentLobby {
  // --- as last shown. The first two are a Define::TOURNAMENT_LOBBY_STATE, the last a
  // Define::FINAL_TOURNAMENT_LOBBY_STATE.
  int32_t _tournamentLobbyState = 0, _leagueTournamentLobbyState = 0, _finalTournamentLobbyState = 0;

  // The player's waiting room is open.
  bool _isTournamentMatching = false, _isLeagueTournamentMatching = false;

  // The player has pressed the tournament's button while matches are played. It leads on when the table that
  // was asked for comes.
  bool _isEntireTournament = false, _isEntireLeagueTournament = false;

  // --- when their buttons' count-downs end; 0 while nothing is counted
  int64_t tournamentTime = 0, leagueTournamentTime = 0, finalTournamentTime = 0;

  // The lobby has pointed to the tournament's button once. It is hidden until then.
  bool _isTournamentAnimation = false;
};
inline TournamentLobby& tournamentLobby() { return gameState<TournamentLobby>(); }

// --- as it is now
Define::TOURNAMENT_LOBBY_STATE::Type tournamentLobbyStateNow();
Define::TOURNAMENT_LOBBY_STATE::Type leagueTournamentLobbyStateNow();
Define::FINAL_TOURNAMENT_LOBBY_STATE::Type CurFinalTournamentLobbyState();

// Between two groups of stages only who still plays has loadouts to change.
bool canChangeCupLoadouts();

// --- to the scene that fits the phase
void ChangeSceneTournament();  // in the last phase the winner is asked for, and the answer leads on
void ChangeSceneLeagueTournament();
SceneKind leagueBracketScene();  // where the bracket of the present stage is shown
