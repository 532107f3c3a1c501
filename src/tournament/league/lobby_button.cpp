// The league tournament's button in the lobby.
#include "app/lobby_state.h"
#include "app/tournament_state.h"
#include "rules/ladder_grades.h"
#include "tournament/shared/contest_button.h"
#include "tournament/shared/lobby_states.h"
#include "tournament/shared/lobby_ways.h"
#include "ui/template_class.h"

namespace {

using enum Define::TOURNAMENT_LOBBY_STATE::Type;

class GUILeagueTournamentLobbyButton : public ContestButton {
 public:
  GUILeagueTournamentLobbyButton() : ContestButton("{" + std::string(stateFaces) + ",Button_Preset}") {}

  void Initialize() {
    items::onTap(*goRoot_, *this, enterLeagueTournament);
    SetTournamentState(TOURNAMENT_NONE);
  }

  void SetTournamentState(int32_t state) {
    // Before the matches only players who can apply see the button.
    const bool isEarly = state == TOURNAMENT_REGIST || state == TOURNAMENT_WAIT_OPEN;
    object().setActive(lobbyState()._isLeagueTournamentAnimation && faceOf(state) != -1 &&
                       (!isEarly || ladder::hasLeagueGrade()));
    const auto& own = league()._tournamentPlayInfo;
    showFace(state == TOURNAMENT_REGIST && own && own->isApplyed ? presetFace : faceOf(state));
  }

 private:
  int64_t end() const override { return tournamentLobby().leagueTournamentTime; }
};
const TemplateClass<GUILeagueTournamentLobbyButton> registered{"GUILeagueTournamentLobbyButton",
                                                               "LEAGUE_TOURNAMENT_LOBBY_BUTTON"};

GUILeagueTournamentLobbyButton* buttonOf(engine::Object& lobby) {
  return contestButtonAt<GUILeagueTournamentLobbyButton>(
      lobby, "Anchor/leagueTournament", "Prefab/GUI/Tournament/LEAGUE_TOURNAMENT_LOBBY_BUTTON");
}

void refresh(engine::Object& lobby) {
  const int32_t state = league().info ? leagueTournamentLobbyStateNow() : int32_t(TOURNAMENT_NONE);
  tournamentLobby()._leagueTournamentLobbyState = state;
  if (auto* button = buttonOf(lobby)) button->SetTournamentState(state);
}

const LobbyPanel panel{LobbyPanel::leagueTournament, contestSteps<buttonOf, refresh>};

}  // namespace
