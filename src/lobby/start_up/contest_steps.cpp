// The start-up steps about tournaments.
#include "app/game_global.h"
#include "app/remembered.h"
#include "app/tournament_state.h"
#include "lobby/lobby_scene_message.h"
#include "lobby/start_up/popup_chain.h"
#include "tournament/loadout/reminder.h"
#include "tournament/shared/tournament_texts.h"
#include "ui/popup_info.h"

namespace {

using Shown = engine::Task<bool>;
using Lobby = LobbySceneMessage;
using State = Define::TOURNAMENT_STATE;

// Told once for each tournament.
Shown TournamentConfirmedAsync(Lobby&) {
  // Both must hold: the tournament is running and the player hasn't dropped out. Otherwise the
  // step ends with false and shows nothing.
  if (cup().state() != State::TST_DOING_TOURNAMENT || !cup().isStillIn()) co_return false;
  // The mark is kept under the tournament's ID, so the next tournament is told anew. It is set by
  // the OK button, not by showing the message, and `told` is copied into that action because the
  // action may run later.
  const Saved<int32_t> told = remembered::cupPlaceTold.of(cup().info->tournamentID);
  if (told.exists()) co_return false;
  // A call to another contest may put it off until the place is lost.
  co_return offer({.message = toldOf(cupTitle(), "Tournament_41"),
                   .okAction = [told] { told.set(1); },
                   ._askerIsThere = [] { return cup().isStillIn(); }});
}

Shown TournamentIconHighlightedAsync(Lobby& lobby) { co_return lobby.TournamentRefresh(); }
Shown TournamentPresetAsync(Lobby&) {
  // `any_of` stops at the first content whose reminder returns true, so the remaining ones aren't
  // tried in this step.
  co_return std::ranges::any_of(TournamentItemBan::contents, remindOfLoadouts);
}

const StartUpStep steps[] = {{StartUpOrder::TOURNAMENT_CONFIRMED, TournamentConfirmedAsync},
                             {StartUpOrder::TOURNAMENT_ICON_HIGHLIGHTED, TournamentIconHighlightedAsync},
                             {StartUpOrder::TOURNAMENT_PRESETS, TournamentPresetAsync}};

}  // namespace
