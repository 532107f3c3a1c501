// The examiner kicks left or right, and the player whom the server names keeps the goal.
#include "match/mini_battles/mini_battle_popup.h"
#include "match/popups/match_toasts.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"

using engine::Routine;

namespace {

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
  bool isOwn(int64_t playerId) const { return !main().IsWatcher() && isNear(playerId); }
  void showCards(int64_t playerId, const std::string& tag) const;

  Place _goSelectToward;
  int64_t _keeperPlayerId = -1;
};
const TemplateClass<popup_mini_battle_penalty> registered{"popup_mini_battle_penalty",
                                                          "INGAME_POPUP_MINIBATTLE_PENALTY"};

void popup_mini_battle_penalty::Init(MatchStage& stage, const P_GC_ON_MINI_BATTLE& message) {
  popup_mini_battle::Init(stage, message);
  _keeperPlayerId = message.targetMiniBattlePlayer;
  const std::string panel =
      isOwn(_keeperPlayerId) ? "art_1_panel/select_hand_alert" : "art_1_panel/select_arrow_alert";
  _goSelectToward = part(panel);
  RegisterCoinEvent({part(panel + "/btn_arrow_left"), part(panel + "/btn_arrow_right")});
  showCards(_examinerID, "KK");
  showCards(_keeperPlayerId, "GK");
  write("art_1_panel/reward/Label",
        StringManager::Instance().Format("new_minibattle_str_3", {std::to_string(mapReward())}));
}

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
  if (!_goSelectToward) co_return;
  _goSelectToward->setActive(true);
  const bool kicks = isOwn(_examinerID), keeps = isOwn(_keeperPlayerId);
  const char* const role = kicks ? "mini_battle_kicker" : keeps ? "mini_battle_keeper" : "mini_battle_viewer";
  write(_goSelectToward, "lb_message", StringManager::Instance().GetString(role));
  if (!kicks && !keeps) co_return;
  util::WaitAnimation(_goSelectToward, "arrow_select_on");
  enableChoices(true);
  startClock();
}

popup_mini_battle_penalty::Place popup_mini_battle_penalty::showClock() {
  _goTimeCount = part("art_4_panel/INGAME_POPUP_TIME_COUNT_LED");
  if (_goTimeCount) _goTimeCount->setActive(true);
  return _goTimeCount;
}

void popup_mini_battle_penalty::endChoosing() {
  popup_mini_battle::endChoosing();
  for (const char* arrow : {"btn_arrow_left", "btn_arrow_right"}) show(_goSelectToward, arrow, false);
}

// A choice that the server has made for the player is sent back as well.
Routine popup_mini_battle_penalty::SelectIndex(int32_t select) {
  if (isOnlooker()) co_return;
  _select = select;
  endChoosing();
  co_await util::WaitAnimation(_goSelectToward, select == 0 ? "arrow_select_left" : "arrow_select_right");
  show("art_1_panel/waiting_player_alert", true);
  if (_goSelectToward) _goSelectToward->setActive(false);
  main().OnMiniBattleSelect(select);
}

Routine popup_mini_battle_penalty::ProcessResult(P_GC_MINI_BATTLE_RESULT result) {
  show("art_1_panel/waiting_player_alert", false);
  int32_t dive = -1, kick = -1;
  for (const auto& entry : result.resultList) {
    if (entry._playerId == -1) continue;
    if (entry._playerId == _keeperPlayerId) dive = entry._select;
    if (entry._playerId == _examinerID) kick = entry._select;
  }
  const bool isSaved = dive == kick;
  play("art_1_panel/player", isSaved ? "penalty_save_player" : "penalty_goal_player");
  co_await play("art_1_panel/Goal_keeper/main_3d",
                isSaved ? (dive == 0 ? "save_l" : "save_r") : (dive == 0 ? "goal_r" : "goal_l"));
  if (_goSelectToward) _goSelectToward->setActive(false);

  const bool tookPart = isOwn(_examinerID) || isOwn(_keeperPlayerId);
  const int64_t winnerId = isSaved ? _keeperPlayerId : _examinerID;
  const bool hasLost = tookPart && !isOwn(winnerId);
  const char* const board = !tookPart ? (isSaved ? "art_1_panel/result_save" : "art_1_panel/result_goal")
                            : hasLost ? "art_1_panel/result_lose"
                                      : "art_1_panel/result_win";
  show(board, true);
  co_await play(board, hasLost ? "ball_success_lose" : "ball_success");

  if (const Player* winner = tookPart ? main().GetPlayer(winnerId) : nullptr) {
    const StringManager& texts = StringManager::Instance();
    _stage->start(MatchToasts::of(main()).ShowCommonToastString(
        texts.GetString("mini_battle_result1_penalty"),
        texts.Format("mini_battle_result2_penalty", {winner->NickName()}), 3));
  }
  co_await Close();
}

}  // namespace
