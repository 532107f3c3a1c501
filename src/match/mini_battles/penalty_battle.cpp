// The examiner kicks left or right, and the player whom the server names keeps the goal.
#include "match/mini_battles/mini_battle_popup.h"
#include "match/popups/match_toasts.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"

using engine::Routine;

namespace {

// Both roles and the onlookers share this popup. Init picks the arrow panel, Show opens the choice
// for kicker and keeper, SelectIndex reports it, and ProcessResult compares both choices and
// closes the popup.
class popup_mini_battle_penalty : public popup_mini_battle {
 public:
  void Init(MatchStage& stage, const P_GC_ON_MINI_BATTLE& message) override;
  Routine Show() override;
  Routine SelectIndex(int32_t select) override;
  Routine ProcessResult(P_GC_MINI_BATTLE_RESULT result) override;

 private:
  bool mayChoose() const override { return !isOnlooker(); }
  void endChoosing() override;
  Place showClock() override;
  // False for a watcher whatever the id, so a watched player is never treated as the one at this
  // device.
  bool isOwn(int64_t playerId) const { return !main().IsWatcher() && isNear(playerId); }
  void showCards(int64_t playerId, const std::string& tag) const;
  Routine showOutcome(bool isSaved);

  // Chosen once in Init: the hand panel on the keeper's device, the arrow panel on every other.
  // Null when the template has no such panel, so it is tested before direct use.
  Place goSelectToward_;
  int64_t keeperPlayerId_ = -1;
};
const TemplateClass<popup_mini_battle_penalty> registered{"popup_mini_battle_penalty",
                                                          "INGAME_POPUP_MINIBATTLE_PENALTY"};

// keeperPlayerId_ has to be set before isOwn is asked about it, since the answer decides which
// panel and which pair of buttons are used.
void popup_mini_battle_penalty::Init(MatchStage& stage, const P_GC_ON_MINI_BATTLE& message) {
  popup_mini_battle::Init(stage, message);
  keeperPlayerId_ = message.targetMiniBattlePlayer;
  const std::string panel =
      isOwn(keeperPlayerId_) ? "art_1_panel/select_hand_alert" : "art_1_panel/select_arrow_alert";
  goSelectToward_ = part(panel);
  // Left comes first because SelectIndex takes 0 as left and any other value as right.
  RegisterCoinEvent({part(panel + "/btn_arrow_left"), part(panel + "/btn_arrow_right")});
  showCards(examinerID_, "KK");
  showCards(keeperPlayerId_, "GK");
  write("art_1_panel/reward/Label", strings().Format("new_minibattle_str_3", {std::to_string(mapReward())}));
}

// Fills the same card in two places, the main panel and the start alert. A holder that is absent
// is skipped, and an unknown player leaves both cards as they are.
void popup_mini_battle_penalty::showCards(int64_t playerId, const std::string& tag) const {
  const Player* player = main().GetPlayer(playerId);
  if (!player) return;
  for (const char* holder : {"art_1_panel/player/", "art_2_panel/start_alert/"})
    if (const Place card = part(holder + tag)) {
      card->setActive(true);
      SetPlayerPortrait(*player, util::Find(*card, "player_portrait"), card->find("nickName"));
    }
  show("art_1_panel/player/" + tag + "/alert_mine", isOwn(playerId));
}

Routine popup_mini_battle_penalty::Show() {
  co_await play("minibattle_penalty_in");
  if (!goSelectToward_) co_return;
  goSelectToward_->setActive(true);
  const bool kicks = isOwn(examinerID_), keeps = isOwn(keeperPlayerId_);
  const char* role = "mini_battle_viewer";
  if (kicks) role = "mini_battle_kicker";
  // Tested after the kicker, so the keeper's text wins if both should apply.
  if (keeps) role = "mini_battle_keeper";
  write(goSelectToward_, "lb_message", strings().GetString(role));
  // Onlookers get the text but neither active arrows nor a clock.
  if (!kicks && !keeps) co_return;
  util::WaitAnimation(goSelectToward_, "arrow_select_on");
  enableChoices(true);
  startClock();
}

popup_mini_battle_penalty::Place popup_mini_battle_penalty::showClock() {
  goTimeCount_ = part("art_4_panel/INGAME_POPUP_TIME_COUNT_LED");
  if (goTimeCount_) goTimeCount_->setActive(true);
  return goTimeCount_;
}

// Hiding the arrows as well keeps a second choice from being made while the first one is still
// being animated in SelectIndex.
void popup_mini_battle_penalty::endChoosing() {
  popup_mini_battle::endChoosing();
  for (const char* arrow : {"btn_arrow_left", "btn_arrow_right"}) show(goSelectToward_, arrow, false);
}

// A choice that the server has made for the player is sent back as well.
Routine popup_mini_battle_penalty::SelectIndex(int32_t select) {
  if (isOnlooker()) co_return;
  select_ = select;
  // Comes before the first wait, so the choice is closed at once and not when the arrow's
  // animation ends.
  endChoosing();
  co_await util::WaitAnimation(goSelectToward_, select == 0 ? "arrow_select_left" : "arrow_select_right");
  show("art_1_panel/waiting_player_alert", true);
  if (goSelectToward_) goSelectToward_->setActive(false);
  main().OnMiniBattleSelect(select);
}

// The same side means a save: dive 0 and kick 0 play "save_l", dive 0 and kick 1 play "goal_r".
// The suffix follows the kick, not the dive. A player without an entry keeps -1, and a kick of -1
// also takes the right-hand clip.
Routine popup_mini_battle_penalty::ProcessResult(P_GC_MINI_BATTLE_RESULT result) {
  show("art_1_panel/waiting_player_alert", false);
  int32_t dive = -1, kick = -1;
  for (const auto& entry : result.resultList) {
    if (entry._playerId == -1) continue;
    if (entry._playerId == keeperPlayerId_) dive = entry._select;
    if (entry._playerId == examinerID_) kick = entry._select;
  }
  const bool isSaved = dive == kick;
  play("art_1_panel/player", isSaved ? "penalty_save_player" : "penalty_goal_player");
  const std::string side = kick == 0 ? "_l" : "_r";
  co_await play("art_1_panel/Goal_keeper/main_3d", (isSaved ? "save" : "goal") + side);
  // An onlooker's SelectIndex returns before it hides the panel, so it has to be hidden here too.
  if (goSelectToward_) goSelectToward_->setActive(false);
  co_await showOutcome(isSaved);
  co_await Close();
}

// Onlookers see the neutral save or goal board, the two players see win or lose. After a save the
// keeper is the winner, so the keeper's device shows result_win and the kicker's result_lose.
Routine popup_mini_battle_penalty::showOutcome(bool isSaved) {
  const bool tookPart = isOwn(examinerID_) || isOwn(keeperPlayerId_);
  const int64_t winnerId = isSaved ? keeperPlayerId_ : examinerID_;
  const bool hasLost = tookPart && !isOwn(winnerId);
  const char* board = isSaved ? "art_1_panel/result_save" : "art_1_panel/result_goal";
  if (tookPart) board = hasLost ? "art_1_panel/result_lose" : "art_1_panel/result_win";
  show(board, true);
  co_await play(board, hasLost ? "ball_success_lose" : "ball_success");

  if (const Player* winner = tookPart ? main().GetPlayer(winnerId) : nullptr) {
    // Started on the stage and not awaited, because ProcessResult closes this popup right
    // afterwards.
    stage_->start(MatchToasts::of(main()).ShowCommonToastString(
        strings().GetString("mini_battle_result1_penalty"),
        strings().Format("mini_battle_result2_penalty", {winner->NickName()}), 3));
  }
}

}  // namespace
