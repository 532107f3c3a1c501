// The examiner hides a coin under a hat, sun or moon up. Who guesses it is paid, who doesn't pays.
#include "engine/random.h"
#include "match/board/stage_parts.h"
#include "match/mini_battles/mini_battle_popup.h"
#include "text/bitmap_money.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "widgets/sprite.h"

using engine::Routine;

namespace {

class popup_mini_battle_coin : public popup_mini_battle {
 public:
  void Init(MatchStage& stage, const P_GC_ON_MINI_BATTLE& message) override;
  Routine Show() override;
  Routine SelectIndex(int32_t select) override;
  Routine ProcessResult(P_GC_MINI_BATTLE_RESULT result) override;

 private:
  using Guesses = std::vector<MINI_BATTLE_RESULT_PLAYER_INFO>;

  void setUpExaminer();
  void seatOpponents();
  void writeOutcomes() const;
  void setUpOpponent();
  void writeStakes(const char* winKey, int64_t win, const char* lossKey, int64_t loss) const;
  Routine announceMultiplier();
  Routine MovePlayerPortraitCoinBattle();
  void showCoin(int32_t face, std::string_view state, bool on) const;
  void withdrawOffer() const;
  void showGuess(const Place& seat, int32_t face, bool isHappy) const;
  static void setMood(const Place& seat, std::string_view mood);
  Routine examinersResult(int32_t hidden, Guesses guesses);
  Routine opponentsResult(int32_t hidden, Guesses guesses);
  Routine ShowMoneyArrow(int32_t hidden, Guesses guesses);
  engine::Pending showOutcome(bool isWon, int64_t amount) const;
  Place seatOf(int64_t playerId) const;
  std::string outcomeKey(int32_t wins) const;

  std::map<int64_t, Place> players_;  // the seats of all but the near player
  Place goOXPanel_;
};
const TemplateClass<popup_mini_battle_coin> registered{"popup_mini_battle_coin", "INGAME_POPUP_MINIBATTLE"};

// --- before the choice

void popup_mini_battle_coin::Init(MatchStage& stage, const P_GC_ON_MINI_BATTLE& message) {
  popup_mini_battle::Init(stage, message);
  RegisterCoinEvent({part("art_4_panel/coin_front"), part("art_4_panel/coin_back")});
  write("art_4_panel/tip_multiple/multiple/text_num", std::to_string(curMultiplyValueNum_));
  if (isExaminer_)
    setUpExaminer();
  else
    setUpOpponent();
}

void popup_mini_battle_coin::writeStakes(const char* winKey, int64_t win, const char* lossKey,
                                         int64_t loss) const {
  write("art_4_panel/tip_multiple/tip_money/text_get_money",
        strings().Format(winKey, {strings().GetStringFromMoney(win)}));
  write("art_4_panel/tip_multiple/tip_money/text_pay_money",
        strings().Format(lossKey, {strings().GetStringFromMoney(loss)}));
}

void popup_mini_battle_coin::setUpExaminer() {
  writeStakes("MINIBATTLE_RULE_1", curMiniBattleSuccessReward_, "MINIBATTLE_RULE_2",
              curMiniBattleFailReward_);
  show("art_2_panel/participant", true);
  seatOpponents();
  if (main().IsWatcher()) return;

  goOXPanel_ = part("art_2_panel/participant/OX/" + std::to_string(curParticipantCount_) + 'p');
  if (goOXPanel_) {
    goOXPanel_->setActive(true);
    writeOutcomes();
  }
  if (const auto back = util::GetComponent<widget::Sprite>(object(), "art_1_panel/img_back"))
    back->setName("ingame_img_minibattle_back_participant");
  write("art_4_panel/message/text", strings().GetString("s2324"));
  show("art_2_panel/participant/OX/fail_bankruptcy", isPlayer_ && mayGoBankrupt(*nearPlayer()));
}

void popup_mini_battle_coin::seatOpponents() {
  int number = curParticipantCount_ == 2 ? 4 : 1;  // two sit around the middle, on seats of their own
  for (const Player* opponent : opponents()) {
    const Place seat = part("art_2_panel/participant/player_0" + std::to_string(number));
    ++number;
    if (!seat) continue;
    if (const auto figure = util::GetComponent<widget::Sprite>(*seat, "player_ani/img_player"))
      figure->setName("ingame_img_minibattle_participant_nomal_0" +
                      std::to_string(engine::random::range(1, 3)));
    seat->setActive(true);
    playClips(seat->find("player_ani"), "ingame_minibattle_player_idle");
    players_[opponent->PlayerID()] = seat;
  }
}

// What the examiner wins or loses in all, for each number of opponents that they may beat.
void popup_mini_battle_coin::writeOutcomes() const {
  for (int32_t wins = 0; wins <= curParticipantCount_; ++wins) {
    const std::string total = text::bitmapMoney(wins * curMiniBattleSuccessReward_ -
                                                (curParticipantCount_ - wins) * curMiniBattleFailReward_);
    for (const char* look : {"normal/", "select/"})
      write(goOXPanel_, look + outcomeKey(wins) + "/money", total);
  }
}

// An O for each whom the examiner beats, an X for each of the others.
std::string popup_mini_battle_coin::outcomeKey(int32_t wins) const {
  return std::string(wins, 'O') + std::string(std::max(curParticipantCount_ - wins, 0), 'X');
}

void popup_mini_battle_coin::setUpOpponent() {
  writeStakes("MINIBATTLE_RULE_3", curMiniBattleFailReward_, "MINIBATTLE_RULE_4",
              curMiniBattleSuccessReward_);
  show("art_2_panel/examiner", true);
  write("art_2_panel/examiner/success/text_money", text::bitmapMoney(curMiniBattleFailReward_));
  write("art_2_panel/examiner/fail/text_money", text::bitmapMoney(-curMiniBattleSuccessReward_));
  playClips(part("art_2_panel/examiner/player/player_ani"), "ingame_minibattle_player_idle");
  players_[examinerID_] = part("art_2_panel/examiner/player");
  if (main().IsWatcher()) return;

  write("art_4_panel/message/text",
        strings().Format("Minibattle_art4_message", {main().ExpectPlayer(examinerID_).NickName()}));
  show("art_2_panel/examiner/fail/fail_bankruptcy", isPlayer_ && mayGoBankrupt(*nearPlayer()));
}

Routine popup_mini_battle_coin::Show() {
  co_await play("common_popup_in");
  co_await announceMultiplier();
  co_await play("ingame_minibattle_both_cutain_open");
  co_await MovePlayerPortraitCoinBattle();
  if (main().IsWatcher()) {
    co_await play("ingame_minibattle_observer_hat_apper");
    play("ingame_minibattle_both_hat_loading");
    co_await engine::seconds(1);
  } else {
    co_await play(isExaminer_ ? "ingame_minibattle_examiner_hat_appear"
                              : "ingame_minibattle_participant_hat_appear");
  }
  if (!isPlayer_) co_return;
  show("art_4_panel/coin_front/select_coin_arrow", true);
  show("art_4_panel/coin_back/select_coin_arrow", true);
  enableChoices(true);
  startClock();
}

Routine popup_mini_battle_coin::announceMultiplier() {
  if (main().IsWatcher()) {
    write("art_3_panel/tournament_observer/tip_multiple/text_num", std::to_string(curMultiplyValueNum_));
    showWhoMayGoBankrupt(part("art_3_panel/tournament_observer/grid"));
    co_await play("ingame_minibattle_both_multiple_effect_observer");
    co_return;
  }
  std::vector<Place> alerts;
  if (examinerHasRewardAbility()) {
    alerts.push_back(part("art_4_panel/INGAME_ALERT_ITEM_STATUS_ACTIVATE_ITEM"));
    writePart(alerts.back(), "text_02", strings().GetString("item_alert030"));
  }
  if (multiplyValueByDice_ != 1)
    alerts.push_back(part("art_4_panel/INGAME_ALERT_ITEM_STATUS_MINIGAME_FIGHTER"));
  std::erase_if(alerts, [](const Place& alert) { return !alert; });
  for (const Place& alert : alerts) {
    engine::Vec3 place = alert->position();
    if (alerts.size() == 2) place.x = alert == alerts.front() ? -200 : 200;
    alert->setPosition(place);
    alert->setActive(true);
    playClips(alert, "ingame_item_in");
  }
  co_await play("ingame_minibattle_both_multiple_effect");
  for (const Place& alert : alerts) playClips(alert, "ingame_item_out");
}

Routine popup_mini_battle_coin::MovePlayerPortraitCoinBattle() {
  const Player* front = isExaminer_ ? main().GetPlayer(examinerID_) : nearPlayer();
  if (front && (isExaminer_ || !front->Bankruptcy))
    start(MovePlayerPortrait(*front, part("art_4_panel/pivot/portrait_me")));
  if (!isExaminer_) {
    int number = 0;
    for (const Player* other : opponents()) {
      if (other == front) continue;
      const Place seat = part("art_4_panel/participant_portrait_" + std::to_string(number++));
      if (seat) seat->setActive(true);
      players_[other->PlayerID()] = seat;
    }
  }
  for (const auto& [id, seat] : players_)
    if (seat) start(MovePlayerPortrait(main().ExpectPlayer(id), util::Find(*seat, "pivot/player_portrait")));
  co_await engine::seconds(0.3);
}

// --- the choice

void popup_mini_battle_coin::showCoin(int32_t face, std::string_view state, bool on) const {
  const std::string side = face == 0 ? "front" : "back";
  show("art_4_panel/coin_" + side + "/ingame_minibattle_coin_" + std::string(state) + '_' + side, on);
}

void popup_mini_battle_coin::withdrawOffer() const {
  show("art_4_panel/coin_front/select_coin_arrow", false);
  show("art_4_panel/coin_back/select_coin_arrow", false);
  for (const int32_t face : {0, 1}) showCoin(face, "appear", false);
}

Routine popup_mini_battle_coin::SelectIndex(int32_t select) {
  select_ = select;
  endChoosing();
  withdrawOffer();
  showCoin(1 - select, "disappear", true);
  showCoin(select, isExaminer_ ? "sellect" : "sellect_idle", true);
  if (isExaminer_) co_await play("ingame_minibattle_examiner_hat_coin_sellect");
  play("ingame_minibattle_both_hat_loading");
  show("art_4_panel/top_message", true);
  if (isPlayer_) main().OnMiniBattleSelect(select);
}

// --- the result

Routine popup_mini_battle_coin::ProcessResult(P_GC_MINI_BATTLE_RESULT result) {
  const int32_t hidden = result.resultList[0]._select;
  Guesses guesses(result.resultList.begin() + 1, result.resultList.end());
  std::erase_if(guesses, [](const auto& guess) { return guess._playerId == -1; });
  // What the server has judged is the choice that counts.
  for (const auto& guess : guesses)
    if (isNear(guess._playerId)) select_ = guess._select;

  withdrawOffer();  // the player may not have chosen
  show("art_4_panel/top_message", false);
  showCoin(hidden, "result", true);
  co_await play("ingame_minibattle_both_hat_disappear");
  showCoin(hidden, "result", false);
  if (!main().IsWatcher()) showCoin(hidden, "result_idle", true);
  co_await (isExaminer_ ? examinersResult(hidden, guesses) : opponentsResult(hidden, guesses));
  start(Close());
}

popup_mini_battle_coin::Place popup_mini_battle_coin::seatOf(int64_t playerId) const {
  const auto found = players_.find(playerId);
  return found == players_.end() ? nullptr : found->second;
}

void popup_mini_battle_coin::showGuess(const Place& seat, int32_t face, bool isHappy) const {
  if (!seat) return;
  if (const auto coin = util::GetComponent<widget::Sprite>(*seat, "img_result_coin"))
    coin->setName(face == 0 ? "ingame_icon_minibattle_coin_sun" : "ingame_icon_minibattle_coin_moon");
  write(seat, "participant_balloon/participant_balloon_text",
        strings().GetString(isHappy ? "MINIBATTLE_SUCCESS_BUBBLE" : "MINIBATTLE_FAIL_BUBBLE"));
  show(seat, "img_result_coin", true);
  show(seat, "participant_balloon", true);
}

void popup_mini_battle_coin::setMood(const Place& seat, std::string_view mood) {
  const auto figure = seat ? util::GetComponent<widget::Sprite>(*seat, "player_ani/img_player") : nullptr;
  if (!figure) return;
  constexpr std::string_view calm = "nomal";
  std::string name(figure->name());
  if (const size_t at = name.find(calm); at != name.npos)
    figure->setName(name.replace(at, calm.size(), mood));
}

engine::Pending popup_mini_battle_coin::showOutcome(bool isWon, int64_t amount) const {
  write(isWon ? "art_4_panel/success/text_money" : "art_4_panel/fail/text_money", text::bitmapMoney(amount));
  return play(isWon ? "ingame_minibattle_both_success" : "ingame_minibattle_both_fail");
}

Routine popup_mini_battle_coin::examinersResult(int32_t hidden, Guesses guesses) {
  int64_t total = 0;
  int32_t wins = 0;
  for (const auto& guess : guesses) {
    const bool isRight = guess._select == hidden;
    showGuess(seatOf(guess._playerId), guess._select, isRight);
    setMood(seatOf(guess._playerId), isRight ? "pleasure" : "frustration");
    total += isRight ? -curMiniBattleFailReward_ : curMiniBattleSuccessReward_;
    wins += !isRight;
  }
  if (main().IsWatcher()) {
    co_await play("ingame_minibattle_observer_result");
    co_await ShowMoneyArrow(hidden, guesses);
    co_return;
  }
  if (goOXPanel_) show(goOXPanel_, "select/" + outcomeKey(wins), true);
  co_await play("ingame_minibattle_examiner_result_" + std::to_string(curParticipantCount_) + 'p');
  co_await play("ingame_minibattle_examiner_ox_result");
  co_await ShowMoneyArrow(hidden, guesses);
  co_await showOutcome(total >= 0, total);
}

Routine popup_mini_battle_coin::opponentsResult(int32_t hidden, Guesses guesses) {
  const bool watches = main().IsWatcher();
  if (watches)
    showGuess(seatOf(examinerID_), hidden,
              std::ranges::any_of(guesses, [hidden](const auto& guess) { return guess._select != hidden; }));
  else if (select_ != -1)
    showCoin(select_, "sellect_idle", true);
  for (const auto& guess : guesses) {
    const bool isOwn = isNear(guess._playerId);
    if (isOwn && !watches) continue;
    showGuess(isOwn ? part("art_4_panel/pivot/portrait_me") : seatOf(guess._playerId), guess._select,
              guess._select == hidden);
  }
  co_await play(watches ? "ingame_minibattle_observer_result" : "ingame_minibattle_participant_result");
  co_await ShowMoneyArrow(hidden, guesses);
  if (isOnlooker()) co_return;  // has neither won nor lost
  const bool isWon = select_ == hidden;
  setMood(seatOf(examinerID_), isWon ? "frustration" : "pleasure");
  co_await showOutcome(isWon, isWon ? curMiniBattleFailReward_ : curMiniBattleSuccessReward_);
}

// Of each arrow, "plus" points to the near side of the table and "minus" away from it.
Routine popup_mini_battle_coin::ShowMoneyArrow(int32_t hidden, Guesses guesses) {
  int besideMe = 6;  // the first arrow of those who sit beside the near player
  for (const auto& guess : guesses) {
    const bool isOwn = !isExaminer_ && isNear(guess._playerId);
    const Place seat = seatOf(guess._playerId);
    if (!isOwn && !seat) continue;
    if (seat) show(seat, "img_result_coin", false);
    std::string way = "player_01";
    if (isExaminer_)
      way = seat->name();
    else if (!isOwn)
      way = "player_0" + std::to_string(besideMe++);
    const bool comes = (guess._select == hidden) != isExaminer_;
    const Place arrow =
        part("art_4_panel/minibattle_move_money/move_money_" + way + (comes ? "/plus" : "/minus"));
    if (!arrow) continue;
    write(arrow, "money/txt_money", text::bitmapMoney(guess._amount));
    start(util::DelayDeactive(arrow, 1));
    playClips(arrow, "ingame_hud_minibattle_move_money");
  }
  co_await engine::seconds(1);
}

}  // namespace
