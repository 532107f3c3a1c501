// The final tournament as everybody sees it: its two players, their score and what happens now; and its
// result.
#include "app/game_global.h"
#include "app/tournament_state.h"
#include "engine/clip.h"
#include "items/icons/item_parts.h"
#include "rules/tournament_rules.h"
#include "text/string_manager.h"
#include "tournament/observer_helper.h"
#include "tournament/shared/finalist.h"
#include "tournament/shared/lobby_states.h"
#include "tournament/shared/phase_clock.h"
#include "tournament/shared/tournament_kind.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/scene_message_ex.h"

namespace {

using enum Define::FINAL_TOURNAMENT_LOBBY_STATE::Type;

// Draws the final's two players, their score, the current game and a countdown, and in a derived
// screen the result. Refresh is the common path: it stores the lobby state, calls the virtual
// SetUserData and restarts the countdown that ends in leave. The content is read from finals(), so
// the match scene's handlers only call Refresh when player info arrives, or leave on a
// cancellation. Both tap handlers can ask for newer data, and none of them redraws the screen
// itself. Watching needs a game in progress and a room id of zero or more.
bool canBeWatched() {
  return finals()._playState == Define::TOURNAMENT_PLAYER_STATE::TPS_PLAYING_GAME &&
         finals()._observerGameroomID >= 0;
}

class GUIFinalTournamentMatch : public UIRootEx {
 public:
  void Initialize() override;
  void Refresh() {
    // Must come before SetUserData, since shownGame and phaseText choose by this stored state and
    // would otherwise describe the previous phase.
    ftLobbyState_ = CurFinalTournamentLobbyState();
    SetUserData();
    // The limit time is worked out anew with every refresh, so a phase change also replaces the
    // time being counted down.
    restart(CheckRemainTime(), "CheckRemainTime");
  }
  void leave();

 protected:
  // The result screen overrides this to fill the same widgets differently. It is reached from
  // Initialize through Refresh, not from the constructor, so the override takes effect.
  virtual void SetUserData();
  void ShowFinalists(int32_t game);  // with the characters of that game; 0: without
  void SetScore(int32_t scoreL, int32_t scoreR);

  Bound<widget::Label> lblLimitTime_{this, "Anchor/time/max/time"},
      lblRoundInfo_{this, "Anchor/time/max/label"};
  Bound<widget::Label> round_{this, "Anchor/title_panel/title/label"};
  BoundList<engine::Object> goPlayerSilhouette_{this, "Anchor/user{1..2}/silhouette"};
  Bound<engine::Object> btnRefresh_{this, "Anchor/btn_refresh"}, btnObserve_{this, "Anchor/btn_observer"};

 private:
  int32_t shownGame() const;
  std::string phaseText(int32_t game) const;
  engine::Routine CheckRemainTime();
  static void OnButton_btn_observe();
  static void OnButton_btn_refresh();

  BoundList<engine::Object> goTabButton_{this,
                                         "Anchor/tab/{btn_tab_Information,bnt_tab_Rule,btn_tab_Reward}"};
  BoundList<widget::Label> scores_{this, "Anchor/title_panel/title/Score_user{1..2}/label"};
  std::array<Finalist, 2> finalUser_{Finalist(this, "Anchor/user1"), Finalist(this, "Anchor/user2")};
  int32_t ftLobbyState_ = FT_NONE;
};
const TemplateClass<GUIFinalTournamentMatch> screen{"GUIFinalTournamentMatch", "FINAL_TOURNAMENT_MATCH"};

void GUIFinalTournamentMatch::Initialize() {
  UIRootEx::Initialize();
  InitBack([this] { leave(); });
  items::onTap(*goTabButton_[0], *this, [this] { open({.popupType = PopupType::FINAL_TOURNAMENT_INFO}); });
  items::onTap(*goTabButton_[1], *this,
               [this] { open({.popupType = PopupType::TOURNAMENT_RULE, .arg = TournamentKind::final}); });
  items::onTap(*goTabButton_[2], *this, [this] { open({.popupType = PopupType::FINAL_TOURNAMENT_REWARD}); });
  items::onTap(*btnRefresh_, *this, OnButton_btn_refresh);
  items::onTap(*btnObserve_, *this, OnButton_btn_observe);
  Refresh();
}

// Reached from the back button, from a cancellation and from the end of CheckRemainTime, so it may
// be called from within one of the routines that it stops.
void GUIFinalTournamentMatch::leave() {
  stopAll();
  PopupManager::CloseAllPopup();
  global().ChangeScene(SCENE::SCENE_LOBBY);
}

// Waits for the phase's limit time, lets half a second pass and then goes back to the lobby. A
// Refresh before that moment starts the wait over.
engine::Routine GUIFinalTournamentMatch::CheckRemainTime() {
  co_await countPhaseDown(*lblLimitTime_, util::GetFTLimitTime());
  co_await engine::seconds(0.5);
  leave();
}

void GUIFinalTournamentMatch::SetScore(int32_t scoreL, int32_t scoreR) {
  scores_[0]->setText(std::to_string(scoreL));
  scores_[1]->setText(std::to_string(scoreR));
}

// Games count from 1 while the character list counts from 0, so game 2 reads _characterID[1]. Game
// 0 sets character 0 and turns the silhouettes on. The caller must not pass a game beyond the
// list. Without player info both places show nobody and the score is 0 to 0.
void GUIFinalTournamentMatch::ShowFinalists(int32_t game) {
  const auto& players = finals()._listPlayerInfo;
  for (size_t place = 0; place < finalUser_.size(); ++place) {
    // The same two Finalist objects are filled again at each refresh, so an earlier result is
    // dropped before new data goes in.
    finalUser_[place].forgetResult();
    goPlayerSilhouette_[place]->setActive(!players || game == 0);
    if (!players) {
      finalUser_[place].ShowNobody();
      finalUser_[place].SetCharacter(0);
      continue;
    }
    const FINAL_TOURNAMENT_PLAYER_INFO& player = (*players)[place];
    finalUser_[place].Show(
        {player._nickName.str(), player._guildName.str(), player._exp, player._mcc, player._pin});
    finalUser_[place].SetCharacter(game > 0 ? player._characterID[game - 1] : 0);
  }
  SetScore(players ? (*players)[0]._score : 0, players ? (*players)[1]._score : 0);
}

// The game that is on; between two games the next one.
int32_t GUIFinalTournamentMatch::shownGame() const {
  // There is one map per game, so the number of maps is the highest game that may be shown.
  // Without the info that limit is 1.
  const int32_t lastGame = finals()._info ? static_cast<int32_t>(finals()._info->mapID.size()) : 1;
  // A stage below 1 is raised to 1, so the screen names the first game before any has begun.
  const int32_t present = std::max(FinalTournamentInfo::ClientStage(), 1);
  // With three maps and stage 2 this gives 2, or 3 while waiting for the next game. Stage 3 while
  // waiting would give 4 and is held at 3, which keeps ShowFinalists within the list of games.
  return std::min(ftLobbyState_ == FT_WAIT_NEXT ? present + 1 : present, lastGame);
}

std::string GUIFinalTournamentMatch::phaseText(int32_t game) const {
  // Tested before the state, so a missing player list gets the same text as the joining phase
  // whatever the state says.
  if (!finals()._listPlayerInfo) return text::of("siege_050");
  switch (ftLobbyState_) {
    case FT_MATCH_JOIN:
    case FT_MATCH_PLAY_WAIT:
      return text::of("siege_050");
    case FT_MATCH_PLAY:
      return text::of("Tournament_32", game);
    case FT_WAIT_RESULT:
      return text::of("Tournament_51");
    // FT_WAIT_NEXT ends up here too; game is then already the coming one, because shownGame has
    // added 1.
    default:
      return text::of("Tournament_33", game);
  }
}

void GUIFinalTournamentMatch::SetUserData() {
  // Both buttons start hidden, so the early return below leaves them hidden for the finalists
  // themselves and when there is no player info.
  items::hide(btnRefresh_, btnObserve_);
  if (const auto clips = object().get<engine::ClipPlayer>()) clips->stop();
  const int32_t game = shownGame();
  // During registration the characters are held back: ShowFinalists gets 0 and shows silhouettes,
  // while the labels still use the real game number.
  const bool registers = finals().State() == Define::TOURNAMENT_STATE::TST_DOING_REGISTRATION;
  ShowFinalists(registers ? 0 : game);
  round_->setText(ftLobbyState_ == FT_WAIT_RESULT ? text::of("final_tournament")
                                                  : text::of("final_tournament_game", game));
  lblRoundInfo_->setText(phaseText(game));
  if (!finals()._listPlayerInfo || finals().IsApplicantPlayer()) return;
  btnObserve_->setActive(canBeWatched());
  // Offered only while a game is on that cannot be watched yet and whose score is still open. For
  // game 2 a ClientScore of 1 shows the button and 2 hides it.
  btnRefresh_->setActive(!canBeWatched() && ftLobbyState_ == FT_MATCH_PLAY && finals().ClientScore() < game);
}

void GUIFinalTournamentMatch::OnButton_btn_observe() {
  using Type = ObserverHelper::TYPE;
  const FinalTournamentInfo& theFinal = finals();
  // Asked again at the tap, since the data may have changed after the button was drawn. If the
  // game can no longer be watched, fresh data is requested and nobody joins.
  if (!canBeWatched()) {
    PopupManager::ShowToastID("Tournament_35");
    return tournaments().RefreshFinalTournamentInfos();
  }
  observerHelper().JoinForObserver(Type::FINAL_TOURNAMENT, theFinal._observerGameserverID,
                                   theFinal._observerRoomStartTime, theFinal._observerGameroomID);
}

void GUIFinalTournamentMatch::OnButton_btn_refresh() {
  PopupManager::ShowToastID("ERROR_TOURNAMENT_MATCHTABLE_IN_GROUP");
  tournaments().RefreshFinalTournamentInfos();
}

// --- the result

class GUIFinalTournamentResult : public GUIFinalTournamentMatch {
  // Leaves out the base version entirely: no phase text, no shownGame, and both buttons stay
  // hidden for everybody.
  void SetUserData() override {
    const auto& players = finals()._listPlayerInfo;
    items::hide(btnRefresh_, btnObserve_);
    // The size of the first player's character list serves as the game number: three characters
    // give game 3, which ShowFinalists reads at index 2. Without players it is 0.
    ShowFinalists(players ? static_cast<int32_t>(players->front()._characterID.size()) : 0);  // the last game
    lblRoundInfo_->setText(text::of("Tournament_59"));
    round_->setText(text::of("final_tournament_result"));
    const auto clips = object().get<engine::ClipPlayer>();
    if (!clips) return;
    clips->stop();
    // The clip is chosen by place, counted from 0: scores of 2 and 1 give place 0, scores of 1 and
    // 2 give place 1. Without players no clip is queued.
    if (players) clips->queue(winnersClip((*players)[1]._score < (*players)[0]._score ? 0 : 1));
  }
};
const TemplateClass<GUIFinalTournamentResult> result{"GUIFinalTournamentResult", "FINAL_TOURNAMENT_MATCH"};

// --- the scenes

class FinalTournamentMatchSceneMessage : public SceneMessageEx {
 public:
  void Initialize() override {
    on<P_GC_FINAL_TOURNAMENT_PLAYER_INFO>(*this, [this](const P_GC_FINAL_TOURNAMENT_PLAYER_INFO&) {
      if (shown()) shown()->Refresh();
    });
    on<P_GC_FINAL_TOURNAMENT_CANCEL>(*this, [this](const P_GC_FINAL_TOURNAMENT_CANCEL&) {
      if (shown()) shown()->leave();
    });
    SceneMessageEx::Initialize();
  }

 private:
  // Gives null while the current root is missing or of another class, so callers have to test it
  // before use.
  GUIFinalTournamentMatch* shown() const {
    return dynamic_cast<GUIFinalTournamentMatch*>(_CurrentRoot.get());
  }
};
const Scene<FinalTournamentMatchSceneMessage> scene{SCENE::SCENE_FINAL_TOURNAMENT_MATCH,
                                                    "GUIFinalTournamentMatch",
                                                    "Prefab/GUI/Tournament/FINAL_TOURNAMENT_MATCH",
                                                    {.asksTime = true}};

// Adds no handlers, so unlike in the match scene, player info does not redraw the result from
// here. The screen still has its back button and the countdown inherited through Refresh.
struct FinalTournamentResultSceneMessage : SceneMessageEx {};
// Uses the same prefab as the match scene; the class name alone selects the result version of the
// screen.
const Scene<FinalTournamentResultSceneMessage> resultController{
    SCENE::SCENE_FINAL_TOURNAMENT_RESULT,
    "GUIFinalTournamentResult",
    "Prefab/GUI/Tournament/FINAL_TOURNAMENT_MATCH",
    {.asksTime = true}};

}  // namespace
