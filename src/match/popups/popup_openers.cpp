#include "match/popups/popup_openers.h"

#include "app/game_global.h"
#include "core/game_state.h"
#include "match/board/match_stage.h"
#include "match/core/match_holds.h"
#include "match/core/story_match.h"
#include "match/pieces/alert_control.h"
#include "match/popups/betting_popups.h"
#include "match/popups/exit_popup.h"
#include "match/popups/loan_team_change_popup.h"
#include "match/popups/offer_popups.h"
#include "match/popups/story_result.h"
#include "match/quests/match_quests.h"
#include "rules/play_rules.h"
#include "rules/play_type_helper.h"
#include "ui/popup_manager.h"

using engine::Routine;
using TYPE = INGAME_POPUP_TYPE;

namespace {

const engine::ComponentClass<PopupOpeners> registered{"PopupOpeners"};

}  // namespace

PopupOpeners& PopupOpeners::of(const ingame_main& main) {
  auto& openers = main.object().getOrAdd<PopupOpeners>();
  openers.main_ = main;
  return openers;
}

Routine PopupOpeners::crystalsSeen() {
  const MatchHolds& holds = main_->notes<MatchHolds>();
  co_await engine::until([&holds] { return holds._isFinishCrystalAnimation; });
}

// --- money

Routine PopupOpeners::ShowBettingPopup(int64_t playerID, int32_t blockID) {
  return ShowIngamePopup<popup_betting>(TYPE::BETTING, blockID, main_->ExpectPlayer(playerID).VeyMoney);
}

Routine PopupOpeners::ShowStackBettingPopup(int32_t blockID, bool enableStackBetting2) {
  return ShowIngamePopup<popup_betting_stack>(TYPE::BETTING_STACK, blockID, enableStackBetting2);
}

Routine PopupOpeners::ShowSweetyBettingPopup(int64_t playerID, int32_t blockID, int32_t chocoSugar,
                                             int32_t candySugar) {
  return ShowIngamePopup<popup_betting_sweety>(TYPE::BETTING_SWEETY, playerID, blockID, chocoSugar,
                                               candySugar);
}

Routine PopupOpeners::ShowCampBettingPopup(int64_t playerID, int32_t blockID, int32_t cook_id) {
  return ShowIngamePopup<popup_betting_camp>(TYPE::BETTING_CAMP, blockID,
                                             main_->ExpectPlayer(playerID).VeyMoney, cook_id);
}

Routine PopupOpeners::ShowLoanPopup(int64_t playerID, int64_t amount, bool isTeamChange, Payment last) {
  co_await popups().decided();
  const Player& borrower = main_->ExpectPlayer(playerID);
  if (isTeamChange) {
    if (auto* popup = popups().Show<popup_loan_team_change>(TYPE::TEAM_CHANGE_LOAN))
      popup->Show(borrower, amount, last, 0);
  } else if (auto* popup = popups().Show<popup_loan>(TYPE::LOAN)) {
    popup->Show(borrower, amount, last);
  }
}

// --- coming and going

Routine PopupOpeners::ShowWaitingOtherPlayerPopup() {
  if (main_->IsWatcher()) co_return;
  co_await waitForOthers([this] { return main_->_isGameStart; });
  // The first turn comes when all have seen the items for the start.
  co_await engine::until([this] { return main_->IsReadOk || main_->_isGameEnd; });
  co_await waitForOthers([this] { return main_->_serverCurPlayerID != -1 || !main_->isIdle(); });
}

Routine PopupOpeners::waitForOthers(std::function<bool()> isOver) {
  const auto goesOn = [&] { return isOver() || main_->_isGameEnd; };
  co_await engine::seconds(1);
  if (goesOn()) co_return;
  const auto notice = popups().AddToPanel("Prefab/INGAME_ALERT_WAITING_OPPONENT");
  co_await engine::until(goesOn);
  if (notice) notice->destroy();
}

void PopupOpeners::ShowExitPopup() {
  if (!main_->_isGameEnd) popups().Show(INGAME_POPUP_TYPE::EXIT);
}

namespace {

const char* whyNoQuickMatch(int32_t playType) {
  if (PlayTypeHelper::IsPlayTypeTeam(playType)) return "QUICK_MATCH_IMPOSSIBLE2";
  return PlayTypeHelper::IsGuildMatch(playType) ? "QUICK_MATCH_IMPOSSIBLE_GUILD" : "QUICK_MATCH_IMPOSSIBLE";
}

}  // namespace

void PopupOpeners::ShowQuickStartPopup(bool isExit) {
  const int32_t playType = global().RoomInfo.playType;
  if (!util::CanQuickMatch(playType)) return PopupManager::ShowToastID(whyNoQuickMatch(playType));
  if (auto* popup = popups().Show<popup_quick_start>(TYPE::QUICK_START)) popup->isExit = isExit;
}

void PopupOpeners::ShowResultStory(bool isWin) {
  main_->OnAutoPlay(false);
  const auto stage = object().get<MatchStage>();
  if (const auto exit = stage && stage->_uiRoot ? stage->_uiRoot->findDeep("btn_story_mode_exit") : nullptr)
    exit->setActive(false);
  popups().CloseCurPopupForBattleResult();
  popups().ResetCurPopup();
  gameState<StoryMatch>().isResultReceived = true;
  const StoryQuests& story = main_->notes<StoryQuests>();
  if (!story.stage) return engine::logError("A story's result has come, but no stage is being played");
  if (const auto shown =
          popups().AddToPanel(isWin ? "Prefab/INGAME_RESULT_STORY_WIN" : "Prefab/INGAME_RESULT_STORY_LOSE"))
    shown->add<popup_result_story>().Init(*main_, story, isWin);
}
