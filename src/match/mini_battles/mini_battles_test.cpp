#include "engine/random.h"
#include "match/core/mini_battle.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/script/test_script.h"
#include "widgets/label.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using Kind = MINI_BATTLE_TYPE;

struct MiniBattle : ScriptedMatch {
  static constexpr int64_t purse = 10'000'000, success = 3'000'000, failure = 2'000'000;
  static constexpr std::array popups{"INGAME_POPUP_MINIBATTLE", "INGAME_POPUP_MINIBATTLE_RSP",
                                     "INGAME_POPUP_MINIBATTLE_GOLDCOW", "INGAME_POPUP_MINIBATTLE_PENALTY"};

  // Seat 1 is the examiner, seat 2 keeps the goal.
  void open(Kind::Type kind, int seats, const std::string& room, int players = 0) {
    popup = popups[kind];
    std::string head = "room seats=" + std::to_string(seats) + ' ' + room +
                       "\nmap miniBattleType=" + std::to_string(kind) + '\n';
    begin(head);
    ask(players != 0 ? players : seats);
  }
  void ask(int players) {
    for (auto& one : main()._players) one->PlayMoney = purse;
    play(
        "ON_MINI_BATTLE playerID=1 curMiniBattleMultiplyValue=3 multiplyValueByDice=2 multiplyValueBySKill=1"
        " targetMiniBattlePlayer=2 curMiniBattleSuccessReward=3000000 curMiniBattleFailReward=2000000"
        " curMiniBattlePlayerCount=" +
        std::to_string(players));
    pass(0.4);
    requests();
  }
  // The choices by seat; -1 for who takes no part.
  void result(std::vector<int> choices, int prize = 0) {
    choices.resize(4, -1);
    std::string line = "MINI_BATTLE_RESULT selectResult=" + std::to_string(prize);
    for (int seat = 0; seat < 4; ++seat) {
      const std::string entry = " resultList[" + std::to_string(seat) + "]._";
      line += entry + "playerId=" + std::to_string(choices[seat] == -1 ? -1 : seat + 1) + entry +
              "select=" + std::to_string(choices[seat]) + entry +
              "amount=" + std::to_string(choices[seat] == choices[0] ? failure : success);
    }
    send(line);
  }
  bool sees(const std::string& path) {
    return passUntil([&] { return shown(popup, path).alive(); }, 15);
  }
  std::string text(const std::string& path) const {
    const auto label = shown(popup, path);
    return label ? std::string(label->get<widget::Label>()->text()) : "(hidden)";
  }
  std::vector<std::string> choicesSent() {
    pass(1.5);
    auto all = requests();
    std::erase_if(all, [](const std::string& line) { return line.find("MINI_BATTLE") == line.npos; });
    return all;
  }
  void expectOver() {
    settle();
    pass(0.5);
    EXPECT_FALSE(shown(popup));
    EXPECT_FALSE(shown("img_blackbox"));
    EXPECT_EQ(ingame_popup_manager::of(main()).CurPopupType(), INGAME_POPUP_TYPE::NONE);
  }
  std::string popup;
};

TEST_F(MiniBattle, TheExaminerHidesACoinAndBeatsTwoOfThree) {
  open(Kind::MBT_GUESS_COIN, 4, "me=1");
  EXPECT_EQ(text("art_4_panel/tip_multiple/multiple/text_num"), "6");
  EXPECT_EQ(text("art_2_panel/participant/OX/3p/normal/XXX/money"), "-6C");
  picture("coin_1_examiner");
  tap(popup, "art_4_panel/coin_back");
  tap(popup, "art_4_panel/coin_front");
  play("MINI_BATTLE_SELECT select=0");
  EXPECT_THAT(choicesSent(), ElementsAre(HasSubstr("select=1")));

  result({1, 0, 1, 0});
  ASSERT_TRUE(sees("art_2_panel/participant/OX/3p/select/OOX"));
  pass(0.5);
  picture("coin_2_guesses");
  ASSERT_TRUE(sees("art_4_panel/success"));
  EXPECT_EQ(text("art_4_panel/success/text_money"), "4C");
  pass(0.5);
  picture("coin_3_won");
  expectOver();
  EXPECT_EQ(player(1).PlayMoney, purse + 2 * success - failure);
  EXPECT_EQ(player(2).PlayMoney, purse - success);
  EXPECT_EQ(player(3).PlayMoney, purse + failure);
}

TEST_F(MiniBattle, AnOpponentGuessesWrong) {
  open(Kind::MBT_GUESS_COIN, 4, "me=2");
  picture("coin_4_opponent");
  play("MINI_BATTLE_SELECT playerID=3 select=1");
  tap(popup, "art_4_panel/coin_front");
  EXPECT_THAT(choicesSent(), ElementsAre("CG_MINI_BATTLE_SELECT"));
  result({1, 0, 1, 0});
  ASSERT_TRUE(sees("art_4_panel/minibattle_move_money/move_money_player_01/minus"));
  EXPECT_TRUE(shown(popup, "art_4_panel/minibattle_move_money/move_money_player_06/plus"));
  pass(0.4);
  picture("coin_5_money");
  EXPECT_TRUE(sees("art_4_panel/fail"));
  expectOver();
}

TEST_F(MiniBattle, TheExaminersPartnerOnlyLooksOn) {
  open(Kind::MBT_GUESS_COIN, 4, "me=2 teams=1", 3);
  EXPECT_TRUE(shown(popup, "art_2_panel/participant/player_05"));
  tap(popup, "art_4_panel/coin_front");
  pass(12);
  EXPECT_THAT(choicesSent(), IsEmpty());
  result({0, -1, 0, 0});
  EXPECT_TRUE(sees("art_4_panel/fail"));
  EXPECT_FALSE(shown(popup, "art_4_panel/coin_back/ingame_minibattle_coin_appear_back"));
  expectOver();
}

TEST_F(MiniBattle, WhoIsBankruptSeesTheExaminersSide) {
  open(Kind::MBT_GUESS_COIN, 4, "me=4\nseat 4 _isBankrup=1", 3);
  EXPECT_TRUE(shown(popup, "art_2_panel/participant/OX/2p"));
  picture("coin_6_bankrupt");
  pass(12);
  EXPECT_THAT(choicesSent(), IsEmpty());
  result({0, 1, 1});
  expectOver();
}

TEST_F(MiniBattle, IsGoneWhenTheMatchIsShownAnew) {
  open(Kind::MBT_GUESS_COIN, 2, "me=1");
  play("anew");
  expectOver();
  result({0, 1});
  settle();
  EXPECT_EQ(player(1).PlayMoney, purse + success);
}

TEST_F(MiniBattle, DrawsRaiseTheStakesUpToTheirLimit) {
  open(Kind::MBT_ROCK_SIZER_PAPER, 2, "me=2");
  for (int quick = 0; quick < 3; ++quick) tap(popup, "player_portrait_me/select_balloon/paper_coin");
  EXPECT_THAT(requests(), ElementsAre(HasSubstr("emotionType=102")));
  play("EMOTICON playerID=1 emotionType=100\nwait 0.3");
  EXPECT_TRUE(shown(popup, "player_portrait/balloon/balloon_01/back_01/img_rock"));
  picture("rsp_1_choosing");
  for (const char* multiplier : {"12", "24", "24"}) {
    tap(popup, "select_coin/scissors_coin");
    EXPECT_THAT(choicesSent(), ElementsAre(HasSubstr("select=1")));
    result({1, 1});
    settle();
    EXPECT_EQ(text("tip_multiple/text_num"), multiplier);
  }
  EXPECT_EQ(text("reward_alert/success/text_money"), "8C");
  EXPECT_TRUE(shown(popup, "reward_alert/fail/fail_bankruptcy"));
  EXPECT_EQ(player(1).PlayMoney, purse);
  tap(popup, "select_coin/paper_coin");
  pass(1);
  picture("rsp_2_waiting");
  result({0, 2});
  ASSERT_TRUE(sees("coin_battle"));
  pass(1);
  picture("rsp_3_clash");
  EXPECT_TRUE(sees("result/success"));
  expectOver();
  EXPECT_EQ(player(2).PlayMoney, purse + success);
}

TEST_F(MiniBattle, PaperLosesToScissors) {
  open(Kind::MBT_ROCK_SIZER_PAPER, 2, "me=1");
  result({2, 1});
  ASSERT_TRUE(sees("result/fail"));
  EXPECT_EQ(text("result/fail/text_money"), "2C");
  expectOver();
  EXPECT_LT(player(1).PlayMoney, purse);
}

TEST_F(MiniBattle, GoesAwayWhenNoResultComes) {
  open(Kind::MBT_GUESS_COIN, 2, "me=1");
  pass(105);
  EXPECT_THAT(errors(), ElementsAre(HasSubstr("no result")));
  expectOver();
  result({0, 1});
  settle();
  EXPECT_EQ(player(1).PlayMoney, purse + success);
}

// Its examiner has left, and the servers go on without a result.
TEST_F(MiniBattle, DoesNotCoverTheNextTurn) {
  open(Kind::MBT_GUESS_COIN, 3, "me=1");
  play("GIVE_TURN toId=1 remainedCycle=9 diceNum=2\nPAUSE_TURN playerID=1 bIs=false\nwait 1");
  EXPECT_TRUE(shown("btn_roll"));
  expectOver();
}

struct Kick {
  int seat, kick, dive;
  const char *panel, *board;
};
struct PenaltyBattle : MiniBattle, testing::WithParamInterface<Kick> {};
INSTANTIATE_TEST_SUITE_P(MiniBattle, PenaltyBattle,
                         testing::Values(Kick{1, 1, 0, "select_arrow_alert", "result_win"},
                                         Kick{1, 1, 1, "select_arrow_alert", "result_lose"},
                                         Kick{2, 1, 1, "select_hand_alert", "result_win"},
                                         Kick{2, 0, 1, "select_hand_alert", "result_lose"},
                                         Kick{3, 0, 0, nullptr, "result_save"},
                                         Kick{3, 0, 1, nullptr, "result_goal"}));

TEST_P(PenaltyBattle, EndsOnItsBoard) {
  const Kick kick = GetParam();
  const std::string name = "penalty_" + std::to_string(kick.seat);
  open(Kind::MBT_PENALTY, 4, "me=" + std::to_string(kick.seat));
  if (kick.panel != nullptr) {
    picture(name);
    tap(popup, "art_1_panel/" + std::string(kick.panel) + "/btn_arrow_right");
    EXPECT_THAT(choicesSent(), ElementsAre(HasSubstr("select=1")));
  } else {
    pass(12);
    EXPECT_THAT(choicesSent(), IsEmpty());
  }
  result({kick.kick, kick.dive});
  EXPECT_TRUE(sees("art_1_panel/" + std::string(kick.board)));
  if (kick.seat == 1) {
    pass(0.4);
    picture(name + kick.board);
  }
  expectOver();
  EXPECT_EQ(player(1).PlayMoney, purse) << "its money comes in other messages";
}

TEST_F(MiniBattle, EverybodyStandsByTheirCup) {
  open(Kind::MBT_TRICKERY, 4, "me=3");
  picture("cups_1");
  tap(popup, "art_1_panel/pivot_right/select_cup/cup/select_outline");
  EXPECT_THAT(choicesSent(), ElementsAre(HasSubstr("select=1")));
  result({0, 0, 1, 0}, 1);
  ASSERT_TRUE(sees("art_1_panel/pivot_right/select_cup/success"));
  EXPECT_EQ(text("art_1_panel/portrait_select_02/grid/player_3/pivot/Label"), player(3).NickName());
  EXPECT_FALSE(shown(popup, "art_1_panel/portrait_select_01/grid/player_3"));
  for (const char* other : {"player_1", "player_2", "player_4"})
    EXPECT_TRUE(shown(popup, "art_1_panel/portrait_select_01/grid/" + std::string(other))) << other;
  pass(1.3);
  picture("cups_2");
  expectOver();
}

TEST_F(MiniBattle, NobodyFindsThePrize) {
  open(Kind::MBT_TRICKERY, 2, "me=1");
  result({0, 0}, 1);
  ASSERT_TRUE(sees("art_1_panel/pivot_right/select_cup/prize"));
  EXPECT_FALSE(shown(popup, "art_1_panel/pivot_right/select_cup/success"));
  expectOver();
}

struct EachMiniBattle : MiniBattle, testing::WithParamInterface<Kind::Type> {};
INSTANTIATE_TEST_SUITE_P(MiniBattle, EachMiniBattle,
                         testing::Values(Kind::MBT_GUESS_COIN, Kind::MBT_ROCK_SIZER_PAPER, Kind::MBT_TRICKERY,
                                         Kind::MBT_PENALTY));

TEST_P(EachMiniBattle, ChoosesByChanceWhenTheTimeIsOver) {
  open(GetParam(), 2, "me=1");
  std::set<std::string> chosen;
  for (int seed = 0; seed < 8 && chosen.size() < 2; ++seed) {
    if (seed > 0) ask(2);
    engine::random::seed(seed);
    pass(7);
    EXPECT_THAT(choicesSent(), IsEmpty());
    pass(15);
    const std::vector<std::string> sent = choicesSent();
    ASSERT_EQ(sent.size(), 1);
    chosen.insert(sent.front());
    result({0, 1});
    expectOver();
  }
  EXPECT_EQ(chosen.size(), 2) << "always the same";
}

TEST_P(EachMiniBattle, AChoiceThatThereIsNotIsOneLineInTheLog) {
  open(GetParam(), 2, "me=1");
  play("MINI_BATTLE_SELECT select=7");
  EXPECT_THAT(errors(), ElementsAre(HasSubstr("no choice 7")));
  result({0, 1});
  expectOver();
}

TEST_P(EachMiniBattle, IsWatchedWithoutAWord) {
  open(GetParam(), 2, "me=watcher");
  play("MINI_BATTLE_SELECT select=1\nwait 12");
  EXPECT_THAT(choicesSent(), IsEmpty());
  picture("watched_" + std::to_string(GetParam()) + "_choosing");
  result({0, 1});
  pass(1.4);
  picture("watched_" + std::to_string(GetParam()));
  expectOver();
}

TEST_F(MiniBattle, ItsBlockShowsTheMultiplier) {
  begin("block 6 type=5");
  for (const auto [value, ones, tens] : {std::array{2, 2, -1}, {16, 6, 1}, {1, 1, -1}}) {
    play("GIVE_TURN toId=2 remainedCycle=9 curMiniBattleMultiplyValue=" + std::to_string(value));
    EXPECT_TRUE(shown("minibattle_number", "main/number_position_2/number_" + std::to_string(ones)));
    EXPECT_EQ(shown("minibattle_number", "main/number_position_1/number_1").alive(), tens == 1);
  }
}

TEST_F(MiniBattle, ItsBlockGlowsAsTheMultiplierGrows) {
  begin("block 6 type=5");
  for (const auto [value, glow] : {std::array{8, 0}, {9, 1}, {17, 2}}) {
    play("GIVE_TURN toId=2 remainedCycle=9 curMiniBattleMultiplyValue=" + std::to_string(value));
    EXPECT_EQ(shown("eff_minigame_burf_1").alive(), glow == 1) << value;
    EXPECT_EQ(shown("eff_minigame_burf_2").alive(), glow == 2) << value;
  }
  pass(2);
  picture("block_multiplier");
}

}  // namespace
