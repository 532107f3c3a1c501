// The start-up steps about tournaments.
#include "app/game_global.h"
#include "app/tournament_state.h"
#include "core/saved.h"
#include "engine/log.h"
#include "lobby/lobby_feeds.h"
#include "lobby/lobby_scene_message.h"
#include "lobby/start_up/popup_chain.h"
#include "ui/kit.h"

namespace {

using Shown = engine::Task<bool>;
using Lobby = LobbySceneMessage;
using State = Define::TOURNAMENT_STATE;

// --- tournaments

Shown TournamentConfirmedAsync(Lobby&) {
  const TOURNAMENT_INFO& tournament = tournaments().tournamentInfo;
  const auto& player = tournament._tournamentPlayInfo;
  if (!tournament.info || !player || tournament.state() != State::TST_DOING_TOURNAMENT) co_return false;
  const Saved<int32_t> told{std::to_string(tournament.info->tournamentID) + "_TOURNAMENT_APPLICANT"};
  const bool hasPlace = player->tindex >= 0;
  if (told.exists() || !(hasPlace || player->isApplyed)) co_return false;
  told.set(1);
  co_return offer({.message = text::of(hasPlace ? "Tournament_41" : "Tournament_91")});
}

struct TournamentIcon {
  bool _isTournamentAnimation = false;  // once for each login
};

Shown TournamentIconHighlightedAsync(Lobby& lobby) {
  if (!lobby._guiLobby || !LobbyPanel::of(LobbyPanel::tournament).highlight ||
      tournaments().tournamentInfo.state() == State::TST_NONE ||
      std::exchange(gameState<TournamentIcon>()._isTournamentAnimation, true))
    co_return false;
  lobby._guiLobby->ActiveTournamentIcon();
  co_return true;
}

Shown TournamentPresetAsync(Lobby&) {
  // Who has a place and no valid loadout is told "do_not_apply_user_preset_guide", and led to
  // TOURNAMENT_EQUIP, which applies with Send_CG_TOURNAMENT_APPLY.
  if (tournaments().tournamentInfo.takesPart())
    engine::notBuilt("TournamentItemBan.IsInTournament, IsValidEquipItem");
  co_return false;
}

const StartUpStep steps[] = {{StartUpOrder::TOURNAMENT_CONFIRMED, TournamentConfirmedAsync},
                             {StartUpOrder::TOURNAMENT_ICON_HIGHLIGHTED, TournamentIconHighlightedAsync},
                             {StartUpOrder::TOURNAMENT_PRESETS, TournamentPresetAsync}};

}  // namespace
