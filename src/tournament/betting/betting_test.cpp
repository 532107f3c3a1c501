// Bets on the tournaments, from the lobby to their result.
#include "servers/betting.h"

#include "app/game_global.h"
#include "app/schedules.h"
#include "app/tournament_state.h"
#include "core/time_manager.h"
#include "items/owned/mailbox.h"
#include "match/core/ingame_main.h"
#include "match/entry/match_making.h"
#include "servers/mailbox.h"
#include "servers/owned_items.h"
#include "servers/strict.h"
#include "servers/tournament.h"
#include "servers/tournament_final.h"
#include "testing/playing.h"
#include "testing/quick_taps.h"
#include "tournament/betting/betting_args.h"
#include "tournament/betting/betting_purse.h"
#include "tournament/betting/betting_state.h"
#include "tournament/shared/test_result.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

using servers::Bets;
using servers::Cup;
using Mode = TournamentBettingInfo::Mode;

struct TournamentBets : Playing {
  Cup& cup() { return servers().state<Cup>(); }
  void moveTo(int64_t time) {
    cup().moveOn(time - servers().clock.now());
    pass(1);
  }
  void beginBets(Mode::Type mode) {
    servers().state<Bets>().offer(mode);
    moveTo(cup().info.timestampForRegistrationEnd + 5);
  }
  void openBets() {
    tap("tournament_betting");
    pass(4);
  }
};

TEST_F(TournamentBets, AreWonWithTheWinner) {
  beginBets(Mode::Winner);
  picture("bet_lobby");
  openBets();
  picture("bet_winner");
  tap("btn_estimated_amount");
  picture("bet_winner_odds");
  tap("btn_estimated_amount");

  tap("group_left/place_2/btn_bet");
  picture("bet_points");
  tap("btn_max");
  tap("btn_Charging");
  EXPECT_TRUE(shows("Please tick the box first."));
  tap("CheckBox");
  tap("btn_Charging");
  pass(1);
  const auto& own = tournamentBetting().WinnerBettingInfo->userInfo;
  EXPECT_GT(own.reserveLP, 0);
  EXPECT_EQ(global().gameRecordInfo.ladder_point, player().record.ladder_point);

  tap("group_left/place_2/btn_bet");
  type("Betting_quantity/Input", "7");  // not entered, and still what counts
  picture("bet_quantity");
  tap("CheckBox");
  tap("btn_ok");
  pass(1);
  EXPECT_EQ(own.betValue[2], 70);
  EXPECT_EQ(own.betLP, 70);
  EXPECT_TRUE(shows("is placed"));

  moveTo(cup().info.timestampForStageBegin[3] + Cup::joining + 10);
  pass(2);
  picture("bet_winner_waits");
  back();
  const int64_t points = player().record.ladder_point;
  auto& seats = cup().bracket.seats;
  for (auto& seat : seats) {
    seat.stage = 1;
    seat.isOut = true;
  }
  seats[2].stage = 0;
  seats[2].isOut = false;
  moveTo(cup().info.timestampForShowResultBegin + 5);
  waitFor("You were right!");
  pass(1);
  picture("bet_result");
  EXPECT_TRUE(shows("+70")) << "what was bet";
  const std::string before = std::to_string(points);
  EXPECT_TRUE(shows(before));
  restart();
  waitFor("You were right!");
  pass(1);
  picture("bet_result_again");
  EXPECT_TRUE(shows(before));
  for (int step = 0; step < 3; ++step) {
    tap("bg_black");
    pass(1.5);
  }
  EXPECT_EQ(popups(), 0);
  EXPECT_GT(player().record.ladder_point, points + 70);
  EXPECT_EQ(global().gameRecordInfo.ladder_point, player().record.ladder_point);
}

TEST_F(TournamentBets, InviteOnlyWhoMayBet) {
  cup().apply(player());
  beginBets(Mode::Winner);
  picture("bet_lobby_of_player");
  EXPECT_TRUE(shows("Others can bet"));
  openBets();
  picture("bet_winner_of_player");
  EXPECT_TRUE(shows("@betting_targetuser"));
  EXPECT_TRUE(sees("group_left/place_2/btn_bet/closed"));
  tap("group_left/place_2/btn_bet");
  pass(0.5);
  EXPECT_EQ(popups(), 1);
  back();
  servers().state<Bets>().offer(Mode::Round);
  pass(1);
  EXPECT_TRUE(shows("Place your bet!")) << "on a match of others";
  global().ownRecords().gameRecordInfo.ladderPlayCount = 0;
  openBets();
  picture("bet_match_of_newcomer");
  EXPECT_TRUE(shows("You can bet once your placement matches are over."));
}

TEST_F(TournamentBets, BeginWhileThePlayerIsInTheLobby) {
  servers().state<Bets>().offer(Mode::Winner);
  moveTo(cup().info.timestampForRegistrationEnd - 5);
  EXPECT_FALSE(sees("tournament_betting"));
  pass(8);
  openBets();
  EXPECT_TRUE(sees("group_left/place_2/btn_bet"));
}

TEST_F(TournamentBets, AreNoLongerInvitedToOnceTheTournamentIsCancelled) {
  beginBets(Mode::Winner);
  ASSERT_TRUE(sees("tournament_betting"));
  cup().cancel();
  tap("btn_ok");
  pass(1);
  EXPECT_FALSE(sees("tournament_betting"));
}

TEST_F(TournamentBets, GiveBackPointsThatWereOnlySetAside) {
  beginBets(Mode::Winner);
  const std::string grade = textOf("btn_ranking/ranking");
  openBets();
  const USER_GAME_RECORD before = player().record;
  const int64_t points = before.ladder_point;
  tap("bettingPool/point");
  tap("btn_max");
  tap("CheckBox");
  tap("btn_Charging");
  pass(1);
  EXPECT_LT(player().record.ladder_point, points);
  EXPECT_NE(player().record.ladder_grade, before.ladder_grade);
  back();
  pass(1);
  EXPECT_NE(textOf("btn_ranking/ranking"), grade);
  moveTo(cup().info.timestampForShowResultBegin + 5);
  waitFor("Back to you");
  pass(1);
  picture("bet_result_unused");
  EXPECT_EQ(player().record.ladder_point, points);
  EXPECT_EQ(global().gameRecordInfo.ladder_grade, before.ladder_grade);
}

// Nobody is paid unasked, and a later tournament knows nothing of these bets.
struct BetsThatNobodySettles : TournamentBets {
  BetsThatNobodySettles() { startsByItself = false; }

  int64_t points = 0;  // before the bet
  void bet() {
    servers().state<servers::Strict>().seed = 1;
    start();
    beginBets(Mode::Winner);
    openBets();
    points = player().record.ladder_point;
    tap("bettingPool/point");
    tap("btn_max");
    tap("CheckBox");
    tap("btn_Charging");
    pass(1);
  }
};

TEST_F(BetsThatNobodySettles, AreClaimedInTheShopAndToldInTheLobby) {
  bet();
  back();
  go(SCENE_SHOP);
  moveTo(cup().info.timestampForShowResultBegin + 5);
  pass(2);
  moveTo(cup().info.timestampForShowResultEnd + 1);
  pass(2);
  EXPECT_EQ(player().record.ladder_point, points);
  EXPECT_EQ(global().gameRecordInfo.ladder_point, points);
  EXPECT_EQ(popups(), 0);
  go(SCENE_LOBBY);
  waitFor("Back to you");
}

TEST_F(BetsThatNobodySettles, AreOfferedAndClaimedAlsoIfTheServersRefusedAtFirstToTellOfThem) {
  bet();
  const auto refuse = [this] {
    servers().refuse<P_CG_TOURNAMENT_WINNER_BETTING_INFO>(PACKET_ERROR_CODE::ERROR_TOURNAMENT_BET);
  };
  refuse();
  restart();
  pass(5);
  servers().restore();
  waitUntil([this] { return sees("tournament_betting"); }, 20);
  refuse();
  restart();
  go(SCENE_SHOP);
  pass(5);
  servers().restore();
  moveTo(cup().info.timestampForShowResultBegin + 5);
  pass(20);
  EXPECT_EQ(player().record.ladder_point, points);
}

TEST_F(BetsThatNobodySettles, ComeBackAlsoFromATournamentThatIsCalledOffWhileThePlayerIsAway) {
  bet();
  EXPECT_LT(player().record.ladder_point, points);
  servers().cut();
  cup().end();
  restart();
  waitFor("Back to you");
  pass(1);
  picture("bet_called_off_meanwhile");
  EXPECT_EQ(player().record.ladder_point, points);
  EXPECT_EQ(global().gameRecordInfo.ladder_point, points);
}

TEST_F(BetsThatNobodySettles, ComeBackFromATournamentThatIsCalledOffAfterALogin) {
  bet();
  EXPECT_LT(player().record.ladder_point, points);
  restart();
  pass(30);
  cup().end();
  pass(10);
  EXPECT_EQ(player().record.ladder_point, points);
}

struct BetsDuringAMatch : BetsThatNobodySettles {
  void betAndPlay() {
    bet();
    back();
    NetworkProcess::Send_CG_SINGLE_MATCH(Define::PLAY_TYPE::PLAY_TYPE_AI_2, 1, -1, 1);
    waitUntil([this] { return scene() == SCENE_GAME; });
    pass(10);
  }
  void expectAllBack() {
    world().findComponent<ingame_main>()->OnExit(false);
    confirmResult(*this);
    waitFor("Back to you", 30);
    EXPECT_EQ(player().record.ladder_point, points);
    EXPECT_EQ(global().gameRecordInfo.ladder_point, points);
  }
};

TEST_F(BetsDuringAMatch, ComeBackFromATournamentThatIsCalledOff) {
  betAndPlay();
  cup().end();
  pass(10);
  expectAllBack();
}

TEST_F(BetsDuringAMatch, AreClaimedBeforeTheTimeForItIsOver) {
  betAndPlay();
  moveTo(cup().info.timestampForShowResultBegin + 5);
  pass(15);
  EXPECT_TRUE(servers().heard<P_CG_TOURNAMENT_WINNER_REWARD>().empty()) << "it would disturb the match";
  moveTo(cup().info.timestampForShowResultEnd - 50);
  pass(20);
  moveTo(cup().info.timestampForShowResultEnd + 1);
  pass(2);
  expectAllBack();
}

TEST_F(TournamentBets, ComeBackFromATournamentThatIsCalledOff) {
  for (const Mode::Type mode : {Mode::Winner, Mode::Round}) {
    SCOPED_TRACE(mode);
    servers::ContestTurn::give(servers(), servers::Contest::cup);
    pass(1);
    if (popups() > 0) tap("btn_ok");  // the contest that was on is called off
    beginBets(mode);
    openBets();
    const int64_t points = player().record.ladder_point;
    const size_t mails = player().state<servers::Mailbox>().mails.size();
    if (mode == Mode::Winner) {
      tap("bettingPool/point");
      tap("btn_max");
      tap("CheckBox");
      tap("btn_Charging");
    }
    if (mode == Mode::Round) {
      tap("btn_round_group_blue");
      tap("CheckBox");
      tap("btn_ok");
    }
    pass(1);
    back();
    cup().end();
    pass(2);
    for (picture("bet_called_off"); popups() > 0; pass(1)) back();
    EXPECT_EQ(player().record.ladder_point, points);
    EXPECT_EQ(player().state<servers::Mailbox>().mails.size(), mails + (mode == Mode::Round));
    restart();
  }
}

TEST_F(TournamentBets, ArePlacedOnARoundWhoseMatchCanBeWatched) {
  beginBets(Mode::Round);
  openBets();
  picture("bet_match");
  tap("bettingPool/point");
  picture("bet_chips");
  tap("btn_max");
  tap("btn_Charging");
  pass(1);
  tap("btn_round_group_blue");
  tap("btn_plus");
  tap("CheckBox");
  tap("btn_ok");
  pass(1);
  EXPECT_TRUE(shows("is placed"));
  EXPECT_EQ(tournamentBetting().RoundBettingInfo->userInfo.betValue[0], 10);
  tap("btn_round_group_red");
  EXPECT_TRUE(shows("You have bet on the other player."));
  picture("bet_match_placed");

  moveTo(cup().info.timestampForStageBegin[3] + Cup::joining + 5);
  pass(12);
  tap("btn_observer");
  waitUntil([this] { return scene() == SCENE_GAME; });
  EXPECT_TRUE(global().isObserverMode);
}

TEST_F(TournamentBets, AreSettledInTheLobby) {
  beginBets(Mode::Round);
  openBets();
  tap("btn_round_group_red");
  tap("CheckBox");
  tap("btn_ok");
  pass(1);
  back();
  auto& seats = cup().bracket.seats;
  for (size_t i = 0; i < 2; ++i) {
    seats[i].stage = i == 0 ? 3 : 4;
    seats[i].isOut = i == 1;
  }
  moveTo(cup().info.timestampForStageEnd[3] + 5);
  waitFor("Not this time");
  pass(1);
  picture("bet_result_lost");
}

TEST_F(TournamentBets, OnAMatchArePaidByMail) {
  beginBets(Mode::Round);
  openBets();
  tap("btn_round_group_blue");
  tap("btn_plus");
  tap("CheckBox");
  tap("btn_ok");
  pass(1);
  const int64_t gain = tournamentBetting().RoundBettingInfo->playerInfo[0].betRate,
                left = ownedBettingChips();
  back();
  auto& seats = cup().bracket.seats;
  for (size_t i = 0; i < 2; ++i) {
    seats[i].stage = i == 0 ? 3 : 4;
    seats[i].isOut = i == 1;
  }
  moveTo(cup().info.timestampForStageEnd[3] + 5);
  waitFor("You were right!");
  tap("bg_black");
  pass(1.5);
  picture("bet_match_won");
  EXPECT_TRUE(shows("+" + std::to_string(gain))) << "ten medals were bet, and the odds are in tenths";
  while (popups() > 0) {
    back();
    pass(1);
  }
  const std::string medals = "Medal x" + std::to_string(gain);
  tap("btn_message");
  pass(0.5);
  scrollTo("list_box/ScrollView", medals);
  picture("bet_medals_by_mail");
  tap({"btn_reward", medals});
  pass(1);
  picture("bet_medals_taken");
  EXPECT_EQ(ownedBettingChips(), left + gain);
}

struct BetsOfWhoWasAway : TournamentBets {
  void areSettledOnce(void (*leave)(Playing&), void (*comeBack)(Playing&)) {
    beginBets(Mode::Round);
    openBets();
    tap("btn_round_group_red");
    tap("CheckBox");
    tap("btn_ok");
    pass(1);
    back();
    leave(*this);
    auto& seats = cup().bracket.seats;
    for (size_t i = 0; i < 2; ++i) {
      seats[i].stage = i == 0 ? 3 : 4;
      seats[i].isOut = i == 1;
    }
    cup().moveOn(cup().info.timestampForStageEnd[3] + 5 - servers().clock.now());
    comeBack(*this);
    waitFor("Not this time");
    pass(3);
    EXPECT_EQ(servers().heard<P_CG_TOURNAMENT_ROUND_REWARD>().size(), 1u);
    tap("bg_black");
    pass(2);
    EXPECT_EQ(popups(), 0);
  }
};

TEST_F(BetsOfWhoWasAway, AreSettledAfterAnotherScreen) {
  areSettledOnce([](Playing& player) { player.go(SCENE_SHOP); },
                 [](Playing& player) { player.go(SCENE_LOBBY); });
}

TEST_F(BetsOfWhoWasAway, AreSettledAfterALogin) {
  areSettledOnce([](Playing&) {}, [](Playing& player) { player.restart(); });
}

TEST_F(TournamentBets, ArePlacedOnTheCourseOfAFinal) {
  using servers::Finals;
  servers::ContestTurn::give(servers(), servers::Contest::finals);
  Finals& finals = servers().state<Finals>();
  finals.finalists = {&servers().person(60), &servers().person(61)};
  const auto moveFinalTo = [&](int64_t time) {
    finals.moveOn(time - servers().clock.now());
    pass(2);
  };
  moveFinalTo(finals.times.timestampForRegistrationEnd + 5);
  if (popups() > 0) tap("btn_ok");  // the tournament that was on is called off
  openBets();
  picture("bet_final");
  tap("bettingPool/point");
  tap("btn_max");
  tap("btn_Charging");
  pass(1);
  EXPECT_EQ(servers().heard<P_CG_TOURNAMENT_WINLOSE_BETTING_CHARGE>().size(), 1u);
  EXPECT_TRUE(servers().heard<P_CG_TOURNAMENT_ROUND_BETTING_CHARGE>().empty());
  tap("btn_winlose_group_red");
  tap("right_info/Betting_quantity/btn_plus");
  EXPECT_TRUE(shows("@betting_winlosebet_toast_1"));
  EXPECT_EQ(textOf("right_info/Betting_quantity/Input"), "");
  tap("course_1/btn_bet");
  tap("CheckBox");
  picture("bet_course");
  tap("btn_ok");
  pass(1);
  EXPECT_TRUE(shows("is placed"));
  EXPECT_EQ(tournamentBetting().WinloseBettingInfo->userInfo.betValue[5], 5);
  back();
  back();

  finals.winners = {2, 2, 1};
  moveFinalTo(finals.times.timestampForShowResultBegin + 5);
  waitFor("You were right!");
  pass(1);
  picture("bet_chips_won");
  EXPECT_EQ(mailbox().GetMaliAllLastSeq(), player().state<servers::Mailbox>().mails.back().seq);
}

TEST_F(TournamentBets, OnAFinalArePlacedWhileThoseOnACupAwaitTheirResult) {
  beginBets(Mode::Winner);
  moveTo(cup().info.timestampForStageBegin[3] + Cup::joining + 10);
  servers::Finals& finals = servers().state<servers::Finals>();
  finals.begin();
  finals.finalists = {&servers().person(60), &servers().person(61)};
  finals.moveOn(finals.times.timestampForRegistrationEnd + 5 - servers().clock.now());
  pass(2);
  openBets();
  picture("bet_final_beside_a_cup");
  tap("bettingPool/point");
  tap("btn_max");
  tap("btn_Charging");
  pass(1);
  EXPECT_EQ(servers().heard<P_CG_TOURNAMENT_WINLOSE_BETTING_CHARGE>().size(), 1u);
}

TEST_F(TournamentBets, TakeNoMoreMoneyOnceTheyAreClosed) {
  for (const Mode::Type mode : {Mode::Winner, Mode::Round}) {  // with points, and with chips
    beginBets(mode);
    openBets();
    tap("bettingPool/point");
    tap("btn_max");
    if (mode == Mode::Winner) tap("CheckBox");
    const auto& info = cup().info;
    moveTo((mode == Mode::Winner ? info.timestampWinnerBettingStartEnd : info.timestampRoundBettingStartEnd) +
           5);
    if (canTap("btn_Charging")) {
      tap("btn_Charging");
      picture("bet_closed_" + std::to_string(mode));
    }
    while (popups() > 0) back();
  }
  EXPECT_TRUE(servers().heard<P_CG_TOURNAMENT_WINNER_BETTING_CHARGE>().empty());
  EXPECT_TRUE(servers().heard<P_CG_TOURNAMENT_ROUND_BETTING_CHARGE>().empty());
}

TEST_F(TournamentBets, GoToThePlayerWhoWasReadWhereverTheyStandByThen) {
  beginBets(Mode::Winner);
  openBets();
  const Thing bet = "group_left/place_2/btn_bet";
  tap(bet);
  tap("btn_max");
  tap("CheckBox");
  tap("btn_Charging");
  pass(1);
  const auto placeBet = [&](auto changeBracket) {
    tap(bet);
    changeBracket();
    NetworkProcess::Send_CG_TOURNAMENT_WINNER_BETTING_INFO();
    pass(1);
    tap("CheckBox");
    tap("btn_ok");
    pass(1);
  };
  auto& seats = cup().bracket.seats;
  placeBet([&] { std::swap(seats[2], seats[5]); });
  const auto& stakes = tournamentBetting().WinnerBettingInfo->userInfo.betValue;
  EXPECT_EQ(stakes[2], 0);
  EXPECT_GT(stakes[5], 0);
  placeBet([&] { seats[2].who = &servers().person(70); });
  EXPECT_TRUE(shows("@bet_player_gone"));
  EXPECT_EQ(stakes[2], 0);
}

TEST_F(TournamentBets, ThatAreRefusedChangeNothing) {
  beginBets(Mode::Round);
  openBets();
  servers().refuse<P_CG_TOURNAMENT_ROUND_BETTING_CHARGE>(PACKET_ERROR_CODE::ERROR_TOURNAMENT_BETTING_CHARGE);
  const int64_t gold = player().wallet.gold_value;
  tap("bettingPool/point");
  tap("btn_Charging");
  pass(1);
  EXPECT_TRUE(canTap("btn_Charging"));
  EXPECT_EQ(global().WalletInfo.gold_value, gold);

  back();
  servers().refuse<P_CG_TOURNAMENT_ROUND_BET>(PACKET_ERROR_CODE::ERROR_TOURNAMENT_BET);
  tap("btn_round_group_blue");
  tap("CheckBox");
  tap("btn_ok");
  pass(1);
  EXPECT_TRUE(canTap("btn_ok")) << "to try again";
  EXPECT_EQ(tournamentBetting().RoundBettingInfo->userInfo.betValue[0], 0);
}

TEST_F(TournamentBets, ArePlacedOnceByTwoTaps) {
  beginBets(Mode::Round);
  openBets();
  tap("btn_round_group_blue");
  tap("CheckBox");
  servers().delay<P_CG_TOURNAMENT_ROUND_BET>(2);
  tap("btn_ok");
  if (canTap("btn_ok")) tap("btn_ok");  // something else that the server has said may have freed the button
  pass(5);
  EXPECT_THAT(servers().heard<P_CG_TOURNAMENT_ROUND_BET>(), testing::SizeIs(1));
  EXPECT_EQ(tournamentBetting().RoundBettingInfo->userInfo.betValue[0], 5);
}

TEST_F(TournamentBets, AreLeftWithTheConnection) {
  beginBets(Mode::Round);
  openBets();
  tap("btn_round_group_blue");
  tap("CheckBox");
  servers().delay<P_CG_TOURNAMENT_ROUND_BET>(servers::Servers::forever);
  tap("btn_ok");
  pass(1);
  servers().cut();
  pass(3);
  picture("bet_cut");
  tap("OK");
  waitUntil([this] { return scene() == SCENE_LOBBY && popups() == 0; });
}

TEST_F(TournamentBets, EndAlsoWhenTheServerDoesNotTellMore) {
  beginBets(Mode::Round);
  openBets();
  servers().refuse<P_CG_TOURNAMENT_ROUND_BETTING_INFO>(PACKET_ERROR_CODE::ERROR_TOURNAMENT_BET);
  const int64_t end = cup().info.timestampRoundBettingResultBegin;
  moveTo(end + 1);
  pass(3);
  picture("bet_unanswered");
  EXPECT_FALSE(sees("btn_round_group_blue"));
}

TEST_F(TournamentBets, EndWithATournamentThatIsCalledOff) {
  for (const Mode::Type mode : {Mode::Round, Mode::Winner}) {
    SCOPED_TRACE(mode);
    beginBets(mode);
    openBets();
    EXPECT_TRUE(sees("bettingPool"));
    cup().cancel();
    pass(1);
    tap("btn_ok");
    pass(2);
    picture("bets_called_off");
    EXPECT_FALSE(sees("bettingPool"));
    restart();
  }
}

TEST_F(TournamentBets, ShowSmallerBracketsToo) {
  beginBets(Mode::Winner);
  moveTo(cup().info.timestampForStageBegin[3] + Cup::joining + 5);
  for (const int32_t stages : {3, 2}) {
    schedules()._scheduleTournamentTimeInfo->winnerBettingStartRound = stages;
    servers().replace([=](servers::Player& to, const P_CG_TOURNAMENT_WINNER_BETTING_INFO&) {
      P_GC_TOURNAMENT_WINNER_BETTING_INFO told;
      for (int32_t place = 0; place < 1 << stages; ++place) {
        const servers::Player& player = to.servers.person(place);
        auto& shown = told.playerInfo[place];
        shown.accountSeq = player.id;
        shown.nickName = player.userInfo.nickName;
        shown.stage = place % 2 == 0 ? stages - 1 : stages;  // the first round is over
        shown.playingGame = place == 0;
        shown.roomStartTime = 1;
      }
      to.send(told);
    });
    openBets();
    pass(3);
    picture("bet_winner_of_" + std::to_string(1 << stages));
    EXPECT_TRUE(sees(stages == 3 ? "16_8/group_left/place_2" : "4/group_left/place_0"));
    EXPECT_FALSE(sees("16_8/group_left/place_0")) << "only sixteen need it";
    EXPECT_FALSE(sees("group_left/place_0/btn_bet"));
    EXPECT_TRUE(sees("group_left/place_1/bet/dim") || sees("group_left/place_3/bet/dim"));
    back();
  }
}

struct Typed {
  const char* text;
  const char* shown;
  bool isCorrected;
};

TEST_F(TournamentBets, TakeWholeSteps) {
  open({.popupType = PopupType::TOURNAMENT_BETTING_QUANTITY_POPUP,
        .arg = BettingQuantityArg{._availableBetValue = 1050, ._unitValue = 100}});
  for (const Typed& typed : {Typed{"10", "10", false},
                             {"0", "1", false},
                             {"", "1", false},
                             {"11", "10", true},
                             {"999999999", "10", true}}) {
    SCOPED_TRACE(typed.text);
    type("Betting_quantity/Input", typed.text);
    press(engine::Key::enter);
    EXPECT_EQ(textOf("Betting_quantity/Input"), typed.shown);
    EXPECT_EQ(static_cast<bool>(shows("That is the most")), typed.isCorrected);
    pass(4);
  }
  tap("btn_minus");
  pass(0.2);
  EXPECT_EQ(textOf("Betting_quantity/Input"), "9");
}

TEST_F(TournamentBets, LetACorrectedAmountBeReadBeforeItIsPaid) {
  beginBets(Mode::Round);
  openBets();
  tap("bettingPool/point");
  const auto bought = [this] { return servers().heard<P_CG_TOURNAMENT_ROUND_BETTING_CHARGE>().size(); };
  type("purchase_quantity/Input", "99999");
  tapTwiceQuickly(*this, "btn_Charging");
  pass(1);
  EXPECT_EQ(bought(), 0u);
  tap("btn_Charging");
  pass(1);
  EXPECT_EQ(bought(), 1u);
}

struct KoreanBets : TournamentBets {
  KoreanBets() {
    language = "kr";
    account = servers::AccountKind::hoarder;
  }
};

TEST_F(KoreanBets, FitTheirWindows) {
  beginBets(Mode::Winner);
  global().ownRecords().gameRecordInfo.ladder_point = 123'456;
  openBets();
  tap("btn_estimated_amount");
  tap("bettingPool/point");
  picture("bet_points_kr");
  back();
  back();
  servers().state<Bets>().offer(Mode::Round);
  pass(1);
  openBets();
  tap("bettingPool/point");
  picture("bet_chips_kr");
  back();
  tap("btn_round_group_blue");
  picture("bet_quantity_kr");
}

}  // namespace
