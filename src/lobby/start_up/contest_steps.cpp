// The start-up steps about tournaments.
#include "app/tournament_state.h"
#include "core/saved.h"
#include "core/stored_setting_keys.h"
#include "core/time_manager.h"
#include "lobby/lobby_feeds.h"
#include "lobby/lobby_scene_message.h"
#include "lobby/start_up/popup_chain.h"
#include "tournament/loadout/equip_arg.h"
#include "tournament/shared/cup_requests.h"
#include "tournament/shared/item_ban.h"
#include "tournament/shared/lobby_states.h"
#include "tournament/shared/lobby_ways.h"
#include "ui/kit.h"
#include "ui/popup_types.h"

namespace {

using Shown = engine::Task<bool>;
using Lobby = LobbySceneMessage;
using State = Define::TOURNAMENT_STATE;

Shown TournamentConfirmedAsync(Lobby&) {
  const auto& player = cup()._tournamentPlayInfo;
  if (!cup().info || !player || cup().state() != State::TST_DOING_TOURNAMENT) co_return false;
  const Saved<int32_t> told{StoredSettingKeys::TOURNAMENT_APPLICANT(cup().info->tournamentID)};
  const bool hasPlace = cup().takesPart();
  if (told.exists() || !(hasPlace || player->isApplyed)) co_return false;
  told.set(1);
  co_return offer({.message = text::of(hasPlace ? "Tournament_41" : "Tournament_91")});
}

Shown TournamentIconHighlightedAsync(Lobby& lobby) {
  if (!lobby._guiLobby || !LobbyPanel::of(LobbyPanel::tournament).highlight ||
      cup().state() == State::TST_NONE || tournamentLobby()._isTournamentAnimation)
    co_return false;
  tournamentLobby()._isTournamentAnimation = true;
  lobby._guiLobby->ActiveTournamentIcon();
  co_return true;
}

// Whether the player takes part in the tournament that runs, but has no loadout where one is needed now.
bool lacksTournamentLoadout() {
  using Ban = TournamentItemBan;
  const Ban& ban = tournamentItemBan();
  if (!Ban::IsInTournament() || !cup().takesPart() || ban._userTournamentEquipInfos.empty()) return false;
  const Ban::EContentTiming timing = ban._eCurrentContentTiming();
  const bool isClosed =
      cup().info->timestampForRegistrationEnd < now() || timing == Ban::BeforeT1 || timing == Ban::BeforeT2;
  const bool isPlayed = timing == Ban::IngT1 || timing == Ban::IngT2;
  const bool isReady = ban.IsValidEquipItem() && cup()._tournamentPlayInfo->isApplyed;
  return isClosed && !isPlayed && !isReady;
}

void applyForTournament() {
  const auto& own = cup()._tournamentPlayInfo;
  if (own && !own->isApplyed) NetworkProcess::Send_CG_TOURNAMENT_APPLY();
}

void openTournamentLoadout() {
  PopupManager::ShowPopupEx({.popupType = PopupType::TOURNAMENT_EQUIP,
                             .arg = TournamentEquipArg{.isShowLobby = true},
                             .okAction = applyForTournament});
}

Shown TournamentPresetAsync(Lobby&) {
  if (!lacksTournamentLoadout() || !takeLoadoutReminder()) co_return false;
  co_return offer({.message = text::of("do_not_apply_user_preset_guide"), .okAction = openTournamentLoadout});
}

const StartUpStep steps[] = {{StartUpOrder::TOURNAMENT_CONFIRMED, TournamentConfirmedAsync},
                             {StartUpOrder::TOURNAMENT_ICON_HIGHLIGHTED, TournamentIconHighlightedAsync},
                             {StartUpOrder::TOURNAMENT_PRESETS, TournamentPresetAsync}};

}  // namespace
