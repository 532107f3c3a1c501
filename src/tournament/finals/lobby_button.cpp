// The final tournament's button in the lobby.
#include "app/schedules.h"
#include "app/tournament_state.h"
#include "core/time_manager.h"
#include "tournament/shared/contest_button.h"
#include "tournament/shared/item_ban.h"
#include "tournament/shared/lobby_states.h"
#include "tournament/shared/lobby_ways.h"
#include "ui/template_class.h"

namespace {

using enum Define::FINAL_TOURNAMENT_LOBBY_STATE::Type;

// Turns the final's lobby state into one face of the lobby button, or hides the button when no
// face fits. The panel at the end of the namespace hands refresh to the lobby, and refresh passes
// the current state to SetTournamentState, which picks the face. Because the registration window
// opens and closes by the clock and not by a state change, look compares the stored isPreset_ with
// a new answer and applies the stored state again when they differ.
class GUIFinalTournamentLobbyButton : public ContestButton {
 public:
  GUIFinalTournamentLobbyButton()
      : ContestButton(
            "{Button_Preset,Button_Ready,Button_Join,Button_Movie,Button_Play,Button_WaitNext,"
            "Button_WaitResult,Button_Result}") {}

  void Initialize() {
    items::onTap(*goRoot_, *this, [this] { start(ChangeSceneFinalTournament()); });
    SetTournamentState(FT_NONE);
  }

  // The state is kept so that look can apply it again later. An open registration window wins over
  // the state: a finalist then sees Preset even where ToBtnType would give Close and hide the
  // button.
  void SetTournamentState(int32_t state) {
    tournamentState_ = state;
    isPreset_ = IsPreset();
    const BtnType face = isPreset_ ? Preset : ToBtnType(state);
    object().setActive(face != Close);
    showFace(face);
  }

 private:
  // The button's faces in their order. No state shows `Play` or `WaitNext`.
  enum BtnType { Preset, WaitMatch, Join, Watch, Play, WaitNext, WaitResult, Result, Close = -1 };

  // Some states split by role. In FT_MATCH_PLAY a player of the final gets Join and everybody else
  // Watch; in FT_PRESET a non-player gets WaitMatch. An unlisted state, FT_NONE included, closes
  // the button.
  static BtnType ToBtnType(int32_t ftState) {
    const bool plays = finals().IsApplicantPlayer();
    switch (ftState) {
      case FT_PRESET:
        return plays ? Preset : WaitMatch;
      case FT_BEFORE_MATCH:
        return WaitMatch;
      case FT_MATCH_JOIN:
        return Join;
      case FT_MATCH_PLAY_WAIT:
        return Watch;
      case FT_MATCH_PLAY:
      case FT_WAIT_NEXT:
        return plays ? Join : Watch;
      case FT_WAIT_RESULT:
        return WaitResult;
      case FT_RESULT:
        return Result;
      default:
        return Close;
    }
  }

  // The two finalists may still change their loadouts.
  static bool IsPreset() {
    // Both ends of the window count: with begin 100 and end 200, the times 100 and 200 are inside
    // and 201 is outside. Without a schedule the answer is false, and times is tested before it is
    // read.
    const auto& times = schedules()._scheduleFinalTournamentTimeInfo;
    const int64_t now = ::now();
    return times && TournamentItemBan::isFinalist() && times->timestampForRegistrationBegin <= now &&
           now <= times->timestampForRegistrationEnd;
  }

  int64_t end() const override { return tournamentLobby().finalTournamentTime; }
  void look() override {
    if (isPreset_ != IsPreset()) SetTournamentState(tournamentState_);
  }

  int32_t tournamentState_ = FT_NONE;
  bool isPreset_ = false;
};
const TemplateClass<GUIFinalTournamentLobbyButton> registered{"GUIFinalTournamentLobbyButton",
                                                              "FINAL_TOURNAMENT_LOBBY_BUTTON"};

GUIFinalTournamentLobbyButton* buttonOf(engine::Object& lobby) {
  return contestButtonAt<GUIFinalTournamentLobbyButton>(
      lobby, "Anchor/finaltournament", "Prefab/GUI/Tournament/FINAL_TOURNAMENT_LOBBY_BUTTON");
}

void refresh(engine::Object& lobby) {
  // Runs before the button is looked up, so the tournament is refreshed even when the lobby has no
  // button to show. Its answer is kept because the animation must wait until the new face is set.
  const bool isNew = refreshFinalTournament();
  auto* button = buttonOf(lobby);
  if (!button) return;
  button->SetTournamentState(tournamentLobby()._finalTournamentLobbyState);
  if (isNew) button->ActiveAnimation();
}

const LobbyPanel panel{LobbyPanel::finalTournament, contestSteps<buttonOf, refresh>};

}  // namespace
