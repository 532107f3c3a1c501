// The tournament's button in the lobby: what it is about now, and for how long.
#include "app/game_global.h"
#include "app/tournament_state.h"
#include "core/mlog.h"
#include "core/time_manager.h"
#include "platform/front/tessly_controller.h"
#include "text/text_of.h"
#include "tournament/shared/contest_button.h"
#include "tournament/shared/item_ban.h"
#include "tournament/shared/lobby_states.h"
#include "ui/template_class.h"

namespace {

using enum Define::TOURNAMENT_LOBBY_STATE::Type;

using Ban = TournamentItemBan;

// The player has applied, and may still change the loadouts for the coming stages.
bool IsPreset() {
  const auto& own = cup()._tournamentPlayInfo;
  return cup().info && own && own->isApplyed &&
         (cup().info->timestampForDoingMatchBegin >= now() || cup().isStillIn()) &&
         Ban::canChangeLoadouts(Ban::Tournament);
}

// Some tournaments are for players of one country.
bool isForThisCountry() {
  if (!cup().info) return false;  // it was called off
  const auto& code = cup().info->mcc;
  const std::string country(code.begin(), std::ranges::find(code, 0));
  MLog::Log("User MCC : " + TesslyController::instance()._DeviceMCC);
  return country.empty() || country == TesslyController::instance()._DeviceMCC;
}

class GUITournamentLobbyButton : public ContestButton {
 public:
  GUITournamentLobbyButton() : ContestButton("{" + std::string(stateFaces) + ",Button_Preset}") {}

  void Initialize() {
    items::onTap(*goRoot_, *this, [] { OnButton_btn_tournament(); });
    SetTournamentState(TOURNAMENT_NONE);
  }

  void SetTournamentState(int32_t state) {
    tournamentState_ = state;
    isPreset_ = IsPreset();
    const bool isOn = tournamentLobby()._isTournamentAnimation && faceOf(state) != -1;
    // A player who has applied may be travelling.
    const bool isSeen = isOn && (state != TOURNAMENT_REGIST || isPreset_ || isForThisCountry());
    object().setActive(isSeen);
    showFace(isPreset_ ? presetFace : faceOf(state));
    if (isSeen && cup().info) name_->setText(text::of(cup().info->sName.str()));
  }

 private:
  static void OnButton_btn_tournament();

  int64_t end() const override {
    return isPreset_ ? Ban::GetTournamentTimingSecond(Ban::GetContentTiming(Ban::Tournament))
                     : tournamentLobby().tournamentTime;
  }
  void look() override {
    if (isPreset_ != IsPreset()) SetTournamentState(tournamentState_);
  }

  Bound<widget::Label> name_{this, "Root/name/label"};
  int32_t tournamentState_ = TOURNAMENT_NONE;
  bool isPreset_ = false;
};
const TemplateClass<GUITournamentLobbyButton> registered{"GUITournamentLobbyButton",
                                                         "TOURNAMENT_LOBBY_BUTTON"};

// While matches are played the player's group is asked for first. Its table opens the next screen.
void GUITournamentLobbyButton::OnButton_btn_tournament() {
  if (tournamentLobby()._isTournamentMatching) return global().ChangeScene(SCENE::SCENE_TOURNAMENT_ROOM);
  if (cup().state() < Define::TOURNAMENT_STATE::TST_DOING_TOURNAMENT) return ChangeSceneTournament();
  tournamentLobby()._isEntireTournament =
      static_cast<bool>(NetworkProcess::Send_CG_TOURNAMENT_MATCHTABLE_IN_GROUP());
}

GUITournamentLobbyButton* buttonOf(engine::Object& lobby) {
  return contestButtonAt<GUITournamentLobbyButton>(lobby, "Anchor/tournament",
                                                   "Prefab/GUI/Tournament/TOURNAMENT_LOBBY_BUTTON");
}

void refresh(engine::Object& lobby) {
  if (cup().info) tournamentLobby()._tournamentLobbyState = tournamentLobbyStateNow();
  if (auto* button = buttonOf(lobby))
    button->SetTournamentState(cup().info ? tournamentLobby()._tournamentLobbyState : TOURNAMENT_NONE);
}

const LobbyPanel panel{LobbyPanel::tournament,
                       {.begin = contestSteps<buttonOf, refresh>.begin,
                        .refresh = refresh,
                        .highlight = [](engine::Object& lobby) {
                          tournamentLobby()._isTournamentAnimation = true;
                          contestSteps<buttonOf, refresh>.highlight(lobby);
                        }}};

}  // namespace
