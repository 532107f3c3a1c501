// The start-up steps about tournaments.
#include "app/game_global.h"
#include "app/remembered.h"
#include "app/tournament_state.h"
#include "lobby/lobby_scene_message.h"
#include "lobby/start_up/popup_chain.h"
#include "net/game/handler_order.h"
#include "tournament/loadout/reminder.h"
#include "tournament/shared/tournament_texts.h"
#include "ui/news.h"

namespace {

using Shown = engine::Task<bool>;
using Lobby = LobbySceneMessage;
using State = Define::TOURNAMENT_STATE;

// Told once for each tournament.
std::optional<PopupInfo> newsOfPlace() {
  const auto& player = cup()._tournamentPlayInfo;
  if (!cup().info || !player || cup().state() != State::TST_DOING_TOURNAMENT) return {};
  const Saved<int32_t> told = remembered::cupPlaceTold.of(cup().info->tournamentID);
  const bool hasPlace = cup().takesPart();
  if (told.exists() || !(hasPlace ? cup().isStillIn() : player->isApplyed)) return {};
  told.set(1);
  // A call to another contest may put it off until the place is lost.
  return PopupInfo{.message = toldOf(cupTitle(), hasPlace ? "Tournament_41" : "Tournament_91"),
                   ._askerIsThere = [hasPlace] { return !hasPlace || cup().isStillIn(); }};
}

Shown TournamentConfirmedAsync(Lobby&) {
  const auto news = newsOfPlace();
  co_return (news && offer(*news));
}

// Who has a place is called to the match. Who stays in the lobby without one would wait in vain.
const net::OnMessage drawn{
    [](const P_GC_TOURNAMENT_PLAYER_INFO&) {
      if (!global().isIn(GameGlobal::SCENE::SCENE_LOBBY) || global().IsAutoMatch() || cup().takesPart())
        return;
      if (const auto news = newsOfPlace()) tellNews(*news);
    },
    net::afterOthers};

Shown TournamentIconHighlightedAsync(Lobby& lobby) { co_return lobby.TournamentRefresh(); }
Shown TournamentPresetAsync(Lobby&) {
  co_return std::ranges::any_of(TournamentItemBan::contents, remindOfLoadouts);
}

const StartUpStep steps[] = {{StartUpOrder::TOURNAMENT_CONFIRMED, TournamentConfirmedAsync},
                             {StartUpOrder::TOURNAMENT_ICON_HIGHLIGHTED, TournamentIconHighlightedAsync},
                             {StartUpOrder::TOURNAMENT_PRESETS, TournamentPresetAsync}};

}  // namespace
