// The start-up steps about tournaments.
#include "app/tournament_state.h"
#include "core/saved.h"
#include "core/stored_setting_keys.h"
#include "lobby/lobby_scene_message.h"
#include "lobby/start_up/popup_chain.h"
#include "tournament/loadout/reminder.h"
#include "tournament/shared/tournament_texts.h"
#include "ui/popup_info.h"

namespace {

using Shown = engine::Task<bool>;
using Lobby = LobbySceneMessage;
using State = Define::TOURNAMENT_STATE;

Shown TournamentConfirmedAsync(Lobby&) {
  const auto& player = cup()._tournamentPlayInfo;
  if (!cup().info || !player || cup().state() != State::TST_DOING_TOURNAMENT) co_return false;
  const Saved<int32_t> told{StoredSettingKeys::TOURNAMENT_APPLICANT(cup().info->tournamentID)};
  const bool hasPlace = cup().takesPart();
  if (told.exists() || !(hasPlace ? cup().isStillIn() : player->isApplyed)) co_return false;
  told.set(1);
  co_return offer({.message = toldOf(cupTitle(), hasPlace ? "Tournament_41" : "Tournament_91")});
}

Shown TournamentIconHighlightedAsync(Lobby& lobby) { co_return lobby.TournamentRefresh(); }
Shown TournamentPresetAsync(Lobby&) {
  co_return std::ranges::any_of(TournamentItemBan::contents, remindOfLoadouts);
}

const StartUpStep steps[] = {{StartUpOrder::TOURNAMENT_CONFIRMED, TournamentConfirmedAsync},
                             {StartUpOrder::TOURNAMENT_ICON_HIGHLIGHTED, TournamentIconHighlightedAsync},
                             {StartUpOrder::TOURNAMENT_PRESETS, TournamentPresetAsync}};

}  // namespace
