// The tournament's bracket.
#include "app/lead_to.h"
#include "net/messages/errors.h"
#include "tournament/shared/bracket_screen.h"
#include "tournament/shared/lobby_states.h"
#include "tournament/shared/tournament_texts.h"
#include "tournament/shared/way_back.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/scene_message_ex.h"

namespace {

using Phase = Define::TOURNAMENT_STATE;

class GUItournamentMatch : public BracketScreen {
 public:
  void Initialize() override {
    on<P_GC_TOURNAMENT_MATCHTABLE_IN_GROUP>(*this, [this](const auto&) { SetMatchList_Observer(); });
    BracketScreen::Initialize();
  }
  void askTable() override { NetworkProcess::Send_CG_TOURNAMENT_MATCHTABLE_INFO(cup().stage()); }

 private:
  View view() const override { return viewOf(cup()); }
  std::string tournamentName() const override { return cupTitle(); }
  std::string roundTitle(const View& now) const override { return cupRoundTitle(now.stage, now.group); }
  std::string playingText(const View& now) const override {
    return text::of("Tournament_32", cupRound(now.stage));
  }
  std::string nextRoundText(const View& now) const override {
    return text::of("Tournament_33", cupRound(now.stage) + 1);
  }
  void askEntry() override { NetworkProcess::Send_CG_TOURNAMENT_PLAYER_INFO(); }
  void askGroup(int32_t group) override {
    NetworkProcess::Send_CG_TOURNAMENT_MATCHTABLE_IN_GROUP(cup().stage(), group);
  }
  void askGroupAgain() override { NetworkProcess::Send_CG_TOURNAMENT_MATCHTABLE_IN_GROUP_LAST(); }
  void enterRoom() override { leadTo(SCENE::SCENE_TOURNAMENT_ROOM); }
  void followPhase() override { ChangeSceneTournament(); }
  void openTab(PopupType::Type popup) override { open({.popupType = popup}); }
  void openList() override { open({.popupType = PopupType::TOURNAMENT_MATCH_TABLE}); }
};
const TemplateClass<GUItournamentMatch> screen{"GUItournamentMatch", "TOURNAMENT_CHRACTER_MATCH"};

class TournamentMatchSceneMessage : public SceneMessageEx {
 public:
  void Initialize() override {
    on<P_GC_ERROR>(*this, [this](const P_GC_ERROR& error) {
      if (error.errorCode == PACKET_ERROR_CODE::ERROR_TOURNAMENT_MATCHTABLE_IN_GROUP)
        if (auto* bracket = shown()) bracket->askTableLater();
    });
    on<P_GC_TOURNAMENT_PLAYER_INFO>(*this, [this](const P_GC_TOURNAMENT_PLAYER_INFO&) {
      auto* bracket = shown();
      if (!bracket) return;
      if (bracket->takeReload()) bracket->askTable();
      if (cup().stageIndex() >= 0) bracket->SetMatchList_Observer();
    });
    on<P_GC_TOURNAMENT_MATCHTABLE_INFO>(*this, [this](const P_GC_TOURNAMENT_MATCHTABLE_INFO&) {
      if (shown()) NetworkProcess::Send_CG_TOURNAMENT_MATCHTABLE_IN_GROUP();
    });
    leaveWhenCancelled<P_GC_TOURNAMENT_CANCEL>(*this);
    SceneMessageEx::Initialize();
    cup()._tournamentResult = Define::TOURNAMENT_MATCH_RESULT::TMR_NONE;  // shown once
  }

 private:
  GUItournamentMatch* shown() const { return dynamic_cast<GUItournamentMatch*>(_CurrentRoot.get()); }
};
const Scene<TournamentMatchSceneMessage> scene{
    SCENE::SCENE_TOURNAMENT_MATCH,
    "GUItournamentMatch",
    "Prefab/GUI/Tournament/TOURNAMENT_CHRACTER_MATCH",
    {.asksTime = true,
     .backTo = backDuring(cup, SCENE::SCENE_TOURNAMENT_MATCH, Phase::TST_DOING_TOURNAMENT,
                          Phase::TST_PREPARE_RESULTING)}};

}  // namespace
