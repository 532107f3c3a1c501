// Rock, scissors, paper, between two. A draw raises the stakes, and they throw again.
#include "data/records/rows_map.h"
#include "engine/world.h"
#include "match/board/stage_parts.h"
#include "match/core/emotion.h"
#include "match/core/match_requests.h"
#include "match/core/mini_battle.h"
#include "match/core/players_on.h"
#include "match/mini_battles/mini_battle_popup.h"
#include "text/bitmap_money.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "widgets/button.h"
#include "widgets/label.h"
#include "widgets/sprite.h"

using engine::Routine;

namespace {

// The order is fixed: the index is the value sent as the choice, the offset from
// ET_MINI_BATTLE_ROCK and the position of the coin in Init.
const std::array<std::string, 3> hands{"rock", "scissors", "paper"};
using enum EMOTION_TYPE::Type;

// Runs in rounds. Show leads to ReadySelectRSP, SelectIndex sends the choice, and ProcessResult
// goes either to draw, which calls ReadySelectRSP for another round, or to decide, which closes
// the popup.
class popup_mini_battle_rsp : public popup_mini_battle {
 public:
  void Init(MatchStage& stage, const P_GC_ON_MINI_BATTLE& message) override;
  Routine Show() override;
  Routine SelectIndex(int32_t select) override;
  Routine ProcessResult(P_GC_MINI_BATTLE_RESULT result) override;
  void ShowEmoticon(int64_t playerId, int32_t type, bool directCall) override;
  void OnDrawEffect();

 private:
  // The two rewards are kept from the examiner's side, and what one player wins the other loses.
  // With success 300 and fail 100, the examiner wins 300 or loses 100, while the opponent wins 100
  // or loses 300.
  int64_t ownWin() const { return isExaminer_ ? curMiniBattleSuccessReward_ : curMiniBattleFailReward_; }
  int64_t ownLoss() const { return isExaminer_ ? curMiniBattleFailReward_ : curMiniBattleSuccessReward_; }
  void writeMultiplier() const;
  Routine countStakes(int64_t fromFactor, int64_t toFactor);
  Routine MovePlayerPortraitRSPBattle();
  Routine ReadySelectRSP();
  void SelectEmoticon(int32_t hand);
  void showHand(const std::string& holder, int32_t hand) const;
  Routine draw();
  Routine decide(bool isWon);

  // Counts the draws that raised the stakes. It stops at miniBattleMaxDraw, although further draws
  // may follow.
  int32_t curMiniBattleDrawCount_ = 0;
  // Starts far enough below zero that the first emoticon passes the gap of one second even at time
  // 0.
  double lastSendEmoticonTime_ = -10;
};
const TemplateClass<popup_mini_battle_rsp> registered{
    "popup_mini_battle_rsp",
    "INGAME_POPUP_MINIBATTLE_RSP",
    {{"OnDrawEffect", &popup_mini_battle_rsp::OnDrawEffect}}};

// --- before the choice

void popup_mini_battle_rsp::Init(MatchStage& stage, const P_GC_ON_MINI_BATTLE& message) {
  popup_mini_battle::Init(stage, message);
  // The coins are given in the order of hands, so that a coin's position is the hand it stands
  // for.
  RegisterCoinEvent(
      {part("select_coin/rock_coin"), part("select_coin/scissors_coin"), part("select_coin/paper_coin")});
  // The test for isPlayer_ in the loop condition leaves the balloon buttons without listeners for
  // everybody else.
  for (int32_t hand = 0; hand < std::ssize(hands) && isPlayer_; ++hand)
    if (const Place button = part("player_portrait_me/select_balloon/" + hands[hand] + "_coin"))
      widget::Listener::of(*button).click.add([this, hand](engine::Object&) { SelectEmoticon(hand); }, this);
  writeMultiplier();
  const auto table = util::GetComponent<widget::Sprite>(object(), "background/table");
  if (table && nearPlayer() && nearPlayer()->SlotIndex == 0) table->setName("ingame_img_rsp_table_02");
}

// The multiplier stands in two places, one of them in the observer's layout, and both are kept
// equal.
void popup_mini_battle_rsp::writeMultiplier() const {
  for (const char* path : {"tip_multiple/text_num", "reward_alert/tournament_observer/tip_multiple/text_num"})
    write(path, std::to_string(curMultiplyValueNum_));
}

// The portraits move before the stakes appear. A watcher has no stakes of their own, so only the
// others see them counted up from zero.
Routine popup_mini_battle_rsp::Show() {
  co_await play("common_popup_in");
  if (examinerHasRewardAbility()) {
    show("item_alert_r/INGAME_ALERT_ITEM_STATUS_ACTIVATE_ITEM", true);
    writePart(part("item_alert_r"), "text_02", strings().GetString("item_alert030"));
  }
  show("item_alert_l/INGAME_ALERT_ITEM_STATUS_MINIGAME_FIGHTER", multiplyValueByDice_ != 1);
  co_await MovePlayerPortraitRSPBattle();
  if (main().IsWatcher()) {
    co_await play("01_game_open_observer");
  } else {
    co_await play("01_game_open_reward_alert");
    co_await countStakes(0, 1);
  }
  co_await ReadySelectRSP();
}

// Both portraits set off together, and the short wait lets the next step begin without following
// either to its end. Without a near player nothing moves.
Routine popup_mini_battle_rsp::MovePlayerPortraitRSPBattle() {
  const Player* own = nearPlayer();
  if (!own) co_return;
  start(MovePlayerPortrait(*own, part("player_portrait_me")));
  if (auto others = opponentsOf(main(), own->PlayerID()); !others.empty())
    start(MovePlayerPortrait(*others.front(), part("player_portrait")));
  co_await engine::seconds(0.3);
}

// Counts both boxes from stake times fromFactor to stake times toFactor, and leaves the stored
// rewards alone. A stake of 500 with factors 1 and 2 runs from 500 to 1000.
Routine popup_mini_battle_rsp::countStakes(int64_t fromFactor, int64_t toFactor) {
  const auto count = [&](const std::string& box, int64_t stake) {
    play(box, "reward_alert_number_change");
    return start(util::ChangeNumberLabel(util::GetComponent<widget::Label>(object(), box + "/text_money"),
                                         stake * fromFactor, stake * toFactor, 2));
  };
  // Both counts are started before either is awaited, so they run side by side.
  const auto loss = count("reward_alert/fail", ownLoss()), win = count("reward_alert/success", ownWin());
  co_await loss;
  co_await win;
  for (const char* box : {"reward_alert/fail", "reward_alert/success"})
    play(box, "reward_alert_number_stand");
}

// Opens each round, the first as well as those after a draw. The bankruptcy warning is worked out
// anew each time, because the stakes may have grown.
Routine popup_mini_battle_rsp::ReadySelectRSP() {
  const bool watches = main().IsWatcher();
  if (watches)
    showWhoMayGoBankrupt(part("reward_alert/tournament_observer/grid"));
  else
    show("reward_alert/fail/fail_bankruptcy", nearPlayer() && mayGoBankrupt(*nearPlayer()));
  // The choices stay off until the coins have appeared, so that no coin can be picked during the
  // animation.
  enableChoices(false);
  co_await play(watches ? "02_coin_select_observer" : "02_coin_select_appear");
  if (!isPlayer_) co_return;
  show("player_portrait_me/select_balloon", true);
  enableChoices(true);
  startClock();
}

// --- the choice

Routine popup_mini_battle_rsp::SelectIndex(int32_t select) {
  select_ = select;
  endChoosing();
  engine::Pending last;
  // All three coins are animated at once. Only the last one started, paper, is awaited.
  for (int32_t hand = 0; hand < std::ssize(hands); ++hand)
    last =
        play("select_coin/" + hands[hand] + "_coin", hand == select ? hands[hand] + "_select" : "non_select");
  co_await last;
  show("oppenent_coin_in", true);
  co_await play("oppenent_coin_in", "oppenent_coin_in");
  play("oppenent_coin_in", "oppenent_coin_loading");
  // Others may run through the same animations, but only a player sends a choice.
  if (isPlayer_) main().OnMiniBattleSelect(select);
}

// A hand as an emoticon: what the player says they will throw, which binds nobody.
void popup_mini_battle_rsp::SelectEmoticon(int32_t hand) {
  const double now = engine::realTime();
  if (now > lastSendEmoticonTime_ + 1) {
    lastSendEmoticonTime_ = now;
    if (main().server().isOnline()) NetworkProcess::Send_CG_EMOTICON(ET_MINI_BATTLE_ROCK + hand);
  }
  ShowEmoticon(main().ViewerID(), ET_MINI_BATTLE_ROCK + hand, true);
}

// The same hand again is shown in the second bubble, or nobody would see that it was said again.
void popup_mini_battle_rsp::ShowEmoticon(int64_t playerId, int32_t type, bool directCall) {
  const bool isOwn = isNear(playerId);
  // SelectEmoticon has already shown the own emoticon directly, so the same one arriving by
  // another way must not count as a repetition.
  if (isOwn && !directCall) return;
  const int32_t hand = type - ET_MINI_BATTLE_ROCK;
  const std::string bubbles = isOwn ? "player_portrait_me/balloon/" : "player_portrait/balloon/";
  const auto isShown = [&](const std::string& path) {
    const Place found = part(bubbles + path);
    return found && found->active();
  };
  // The second bubble is the old one only when it is shown alone. Rock said three times goes from
  // bubble 01 to 02 and back to 01, while a different hand goes to 01.
  const std::string old = !isShown("balloon_01") && isShown("balloon_02") ? "02" : "01";
  // offers is asked first, so that a type which is no hand is not used as an index into hands.
  const bool isRepeated = offers(hand) && isShown("balloon_" + old + "/back_" + old + "/img_" + hands[hand]);
  show(bubbles + "balloon_" + old, false);
  const std::string next = isRepeated ? "02" : "01";
  showHand(bubbles + "balloon_" + next + "/back_" + next, hand);
  show(bubbles + "balloon_" + next, true);
}

// Turns the other images off as well, so a holder can be reused. A value that matches no hand,
// such as -1, leaves none visible.
void popup_mini_battle_rsp::showHand(const std::string& holder, int32_t hand) const {
  for (int32_t one = 0; one < std::ssize(hands); ++one) show(holder + "/img_" + hands[one], one == hand);
}

// --- the result

Routine popup_mini_battle_rsp::ProcessResult(P_GC_MINI_BATTLE_RESULT result) {
  const int32_t mine = result.resultList[isExaminer_ ? 0 : 1]._select,
                theirs = result.resultList[isExaminer_ ? 1 : 0]._select;
  if (!main().IsWatcher()) {
    showHand("oppenent_coin_in/select", theirs);
    show("oppenent_coin_in", true);
    co_await play("oppenent_coin_in", "oppenent_coin_select");
    show("oppenent_coin_in", false);
  }
  // Clears what belongs to the choice, including bubbles still open, before the two hands meet.
  show("select_coin", false);
  show("observer_hint", false);
  show("player_portrait_me/select_balloon", false);
  for (const std::string portrait : {"player_portrait_me", "player_portrait"})
    for (const char* bubble : {"/balloon", "/balloon/balloon_01", "/balloon/balloon_02"})
      show(portrait + bubble, false);
  showHand("coin_battle/oppenent_coin", theirs);
  showHand("coin_battle/me_coin", mine);
  show("coin_battle", true);
  co_await (mine == theirs ? draw() : decide(handBeats(mine, theirs)));
}

// Below the limit a draw multiplies the shown multiplier and both rewards. At the limit another
// clip plays and the stakes stay, but the players still throw again.
Routine popup_mini_battle_rsp::draw() {
  const MINI_BATTLE_SETTING_INFO& settings = *main()._miniBattleSettingInfo;
  if (curMiniBattleDrawCount_ < settings.miniBattleMaxDraw) {
    const int32_t factor = settings.miniBattleDrawMultiple;
    ++curMiniBattleDrawCount_;
    curMultiplyValueNum_ *= factor;
    writeMultiplier();
    co_await play("03_battle_draw");
    if (!main().IsWatcher()) {
      co_await play("reward_alert", "reward_alert_size_up");
      co_await countStakes(1, factor);
      co_await play("reward_alert", "reward_alert_size_normal");
    }
    // Has to follow countStakes, which multiplies the old reward itself. With 200 and a factor of
    // 2 it counts from 200 to 400. Had the reward been raised earlier, it would count from 400 to
    // 800.
    curMiniBattleSuccessReward_ *= factor;
    curMiniBattleFailReward_ *= factor;
  } else {
    co_await play("03_battle_draw_end");
  }
  // The last round's choice must not be taken for one in the next.
  select_ = -1;
  co_await ReadySelectRSP();
}

// The count is raised before the draw's clip starts, so the first draw reads 1 and shows the first
// effect, and later ones show the second.
void popup_mini_battle_rsp::OnDrawEffect() {
  show("draw_eff_1", curMiniBattleDrawCount_ <= 1);
  show("draw_eff_2", false);  // one that is still shown begins anew
  show("draw_eff_2", curMiniBattleDrawCount_ > 1);
}

// For a watcher isWon only tells which of the two sides won, so no amount is shown. A player sees
// the amount first on the result board and then on the moving money.
Routine popup_mini_battle_rsp::decide(bool isWon) {
  if (main().IsWatcher()) {
    co_await play(isWon ? "03_battle_win_1_observer" : "03_battle_win_2_observer");
  } else {
    const std::string amount = text::bitmapMoney(isWon ? ownWin() : ownLoss()),
                      arrow = isWon ? "minibattle_move_money/plus" : "minibattle_move_money/minus";
    write(isWon ? "result/success/text_money" : "result/fail/text_money", amount);
    co_await play(isWon ? "03_battle_win" : "03_battle_lose");
    write(arrow + "/money/txt_money", amount);
    show(arrow, true);
    co_await play(arrow, "ingame_hud_minibattle_move_money");
  }
  start(Close());
}

}  // namespace
