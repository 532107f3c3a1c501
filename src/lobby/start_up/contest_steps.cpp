// The start-up steps about tournaments and about the guides for who is new or has come back.
#include "app/game_global.h"
#include "app/tournament_state.h"
#include "core/saved.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "lobby/lobby_feeds.h"
#include "lobby/lobby_scene_message.h"
#include "lobby/start_up/popup_chain.h"
#include "missions/board/mission_manager.h"
#include "missions/duelist/duelist_guide.h"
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

// --- guides

// Plays it if it is still to be played, and waits for its end.
engine::Routine teach(Lobby& lobby, const char* tutorial) {
  const auto& done = DataManager::get().LocalTutorialStates;
  const auto state = done.find(tutorial);
  if ((state != done.end() && state->second) || !lobby.ProcessTutorialLocal(tutorial)) co_return;
  co_await engine::until([&lobby] { return !lobby.IsPlayingTutorial(); });
  co_await util::WaitPopupAsync();
}

Shown GuideMissionAsync(Lobby& lobby) {
  enum { newcomer = 1, comeback };
  if (!duelistGuide().IsProgressGuideMission()) co_return false;
  if (GameGlobal::Instance().GetMyLevel() == 2) co_await teach(lobby, "tutorial_lv2_guide");
  const MissionManager& missions = missionManager();
  if (missions.MissionDuelistType == comeback) lobby.ProcessTutorialLocal("tutorial_comeback_guide_popup");
  if (missions.MissionDuelistType != newcomer) co_return missions.MissionDuelistType == comeback;

  const MissionManager::Missions guide = missions.GetMissionList(Define::USER_MISSION_TYPE::MT_GUIDE);
  const auto first =
      std::ranges::min_element(guide, {}, [](const auto& mission) { return mission->mission_seq; });
  if (first != guide.end() && missions.rval(**first)) co_return false;
  co_await teach(lobby, "tutorial_newbie_guide_nickname");
  co_await teach(lobby, "tutorial_newbie_guide_popup");
  co_return true;
}

const StartUpStep steps[] = {{StartUpOrder::TOURNAMENT_CONFIRMED, TournamentConfirmedAsync},
                             {StartUpOrder::TOURNAMENT_ICON_HIGHLIGHTED, TournamentIconHighlightedAsync},
                             {StartUpOrder::TOURNAMENT_PRESETS, TournamentPresetAsync},
                             {StartUpOrder::GUIDE_MISSION_LAST, GuideMissionAsync}};

}  // namespace
