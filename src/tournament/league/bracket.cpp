// The league tournament's bracket: the player's own, or that of the best players.
#include "app/lead_to.h"
#include "data/records/rows_tournament.h"
#include "net/messages/errors.h"
#include "tournament/league/league_requests.h"
#include "tournament/shared/bracket_screen.h"
#include "tournament/shared/lobby_states.h"
#include "tournament/shared/tournament_kind.h"
#include "tournament/shared/tournament_texts.h"
#include "tournament/shared/way_back.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/scene_message_ex.h"

namespace {

void askGroupOf(int32_t bracket, int32_t group) {
  NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP(league().stage(), group, bracket);
}

class GUILeagueTournamentMatch : public BracketScreen {
 public:
  void Initialize() override {
    on<P_GC_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP>(*this, [this](const auto&) {
      showList();
      SetMatchList_Observer();
    });
    BracketScreen::Initialize();
    InitBack(leaveBracket);
    if (const auto* texts = leagueTexts()) titleName_->setText(text::of(texts->tournamentName.str()));
    showList();
  }
  void askTable() override { NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_MATCHTABLE_INFO(league().stage()); }

 private:
  View view() const override { return viewOf(league()); }
  std::string tournamentName() const override { return leagueTitle(); }
  std::string roundTitle(const View& now) const override {
    return text::of("league_tournament_round_format", playersInStage(now.stage));
  }
  std::string playingText(const View& now) const override {
    return text::of("league_tournament_round_format_3", playersInStage(now.stage));
  }
  std::string nextRoundText(const View& now) const override {
    return text::of("league_tournament_round_format_2", playersInStage(now.stage - 1));
  }
  void askEntry() override { NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_PLAYER_INFO(); }
  void askGroup(int32_t group) override { askGroupOf(shownBracket(), group); }
  void askGroupAgain() override { NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP_LAST(); }
  void enterRoom() override { leadTo(SCENE::SCENE_LEAGUE_TOURNAMENT_ROOM); }
  void followPhase() override { ChangeSceneLeagueTournament(); }
  void openTab(PopupType::Type popup) override {
    if (popup == PopupType::TOURNAMENT_REWARD)
      open({.popupType = PopupType::LEAGUE_TOURNAMENT_REWARD});
    else
      open({.popupType = popup, .arg = TournamentKind::league});
  }

  // --- the other bracket
  void showList() const {
    listName_->setText(text::of(showsOthersBracket() ? "btn_view_league_tour_1" : "btn_view_league_tour_2"));
  }
  void openList() override {
    if (ownBracket() < 1) return PopupManager::ShowToastID("league_no_own_bracket");
    if (showsOthersBracket()) return askGroupOf(ownBracket(), league().ownGroup());
    if (shownBracket() == ownBracket()) askGroupOf(0, 1);
  }

  Bound<widget::Label> titleName_{this, "AnchorTopLeft/title_title/label"};
  Bound<widget::Label> listName_{this, "Anchor/tab/btn_tab_Matching/label"};
};
const TemplateClass<GUILeagueTournamentMatch> screen{"GUILeagueTournamentMatch",
                                                     "LEAGUE_TOURNAMENT_CHRACTER_MATCH"};

class LeagueTournamentMatchSceneMessage : public SceneMessageEx {
 public:
  void Initialize() override {
    on<P_GC_ERROR>(*this, [this](const P_GC_ERROR& error) {
      if (isTableRefused(error.errorCode) && shown()) shown()->askTableLater();
    });
    on<P_GC_LEAGUE_TOURNAMENT_PLAYER_INFO>(*this, [this](const P_GC_LEAGUE_TOURNAMENT_PLAYER_INFO&) {
      auto* bracket = shown();
      if (!bracket) return;
      if (bracket->takeReload()) bracket->askTable();
      if (league().stageIndex() < 0) return;
      if (league().IsFinalStage())
        ChangeSceneLeagueTournament();
      else
        bracket->SetMatchList_Observer();
    });
    on<P_GC_LEAGUE_TOURNAMENT_MATCHTABLE_INFO>(*this, [this](const P_GC_LEAGUE_TOURNAMENT_MATCHTABLE_INFO&) {
      if (!shown()) return;
      if (ownBracket() < 0)
        askGroupOf(0, 1);
      else
        askGroupOf(ownBracket(), league().ownGroup());
    });
    leaveWhenCancelled<P_GC_LEAGUE_TOURNAMENT_CANCEL>(*this);
    SceneMessageEx::Initialize();
    league()._tournamentResult = Define::TOURNAMENT_MATCH_RESULT::TMR_NONE;  // shown once
  }

 private:
  GUILeagueTournamentMatch* shown() const {
    return dynamic_cast<GUILeagueTournamentMatch*>(_CurrentRoot.get());
  }
};

// During the final it would only lead on to the final's screen.
SceneKind toBracket() {
  using Phase = Define::TOURNAMENT_STATE;
  const int32_t phase = league().state();
  const bool stays = (phase == Phase::TST_DOING_TOURNAMENT || phase == Phase::TST_PREPARE_RESULTING) &&
                     !league().IsFinalStage();
  return stays ? SCENE::SCENE_LEAGUE_TOURNAMENT_MATCH : SCENE::SCENE_LOBBY;
}
const Scene<LeagueTournamentMatchSceneMessage> scene{SCENE::SCENE_LEAGUE_TOURNAMENT_MATCH,
                                                     "GUILeagueTournamentMatch",
                                                     "Prefab/GUI/Tournament/LEAGUE_TOURNAMENT_CHRACTER_MATCH",
                                                     {.asksTime = true, .backTo = toBracket}};

}  // namespace
