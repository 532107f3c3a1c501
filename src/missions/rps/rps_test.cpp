#include "missions/rps/rps.h"

#include "missions/guide/test_guide.h"
#include "net/messages/mini_games.h"
#include "testing/quick_taps.h"

namespace {

using Kind = Define::USER_GUIDE_POPUP;
using servers::Player;

struct Hands : EventGuide {
  // The house shows `hand`, and the player has won `streak` times in a row.
  void fix(int32_t hand, int32_t streak, int32_t bonus = 0) {
    servers().replace([=](Player& player, const P_CG_PLAY_RPS& request) {
      P_GC_PLAY_RPS reply;
      reply._selectValue = request.selectValue;
      reply._rpsValue = hand;
      reply._runCount = 1;
      reply._winStreak = streak;
      player.send(reply);
      if (bonus == 0) return;
      P_GC_REWARD_RPS_STREAK won;
      won._winStreakRewardId = bonus;
      player.send(won);
    });
  }
  void play(const char* hand) {
    tap("btn_Chanllenge");
    pass(0.5);
    tap(hand);
  }
};

TEST_F(Hands, HaveADotInTheListOnlyWhileThereIsAChallenge) {
  const std::string name = "Rock, Paper, Scissors";
  for (const bool hasChallenge : {false, true}) {
    userRPSInfo().runCount = hasChallenge ? 0 : 99;
    openAt(Kind::STEPPING_STONE);
    scrollTo("left/ScrollView", name);
    EXPECT_EQ(sees({"to_take", name}), hasChallenge);
    EXPECT_EQ(sees({"new", name}), !hasChallenge) << "it has never been opened";
    picture(hasChallenge ? "rps_challenge" : "rps_new");
    back();
  }
}

TEST_F(Hands, EachPairHasItsResult) {
  const struct {
    const char* own;
    int32_t house;
    const char* title;
  } cases[] = {{"btn_rock", 0, "A draw!"},
               {"btn_rock", 1, "The house wins"},
               {"btn_rock", 2, "You win!"},
               {"btn_paper", 0, "You win!"},
               {"btn_paper", 1, "A draw!"},
               {"btn_paper", 2, "The house wins"},
               {"btn_scissors", 0, "The house wins"},
               {"btn_scissors", 1, "You win!"},
               {"btn_scissors", 2, "A draw!"}};
  openAt(Kind::ROCK_PAPER_SCISSORS);
  picture("rps");
  for (const auto& one : cases) {
    fix(one.house, 0);
    userRPSInfo().runCount = 0;
    play(one.own);
    waitFor(one.title);
    pass(0.3);
    tap("btn_ok");
    pass(0.5);
  }
}

TEST_F(Hands, AStreakPaysOnceItsPlayWasSeen) {
  openAt(Kind::ROCK_PAPER_SCISSORS);
  fix(2, 3, 3);
  tap("btn_Chanllenge");
  pass(0.5);
  picture("rps_pick");
  tap("btn_rock");
  pass(0.4);
  picture("rps_shake");
  pass(0.9);
  picture("rps_reveal");
  waitFor("@str_rps_result_win");
  pass(0.4);
  picture("rps_won");
  EXPECT_FALSE(shows(text::of("str_rps_reward_streak", 3)));
  tap("btn_ok");
  waitFor(text::of("str_rps_reward_streak", 3));
  pass(0.3);
  picture("rps_streak");
  tap("btn_ok");
  pass(1);
  picture("rps_after");
}

TEST_F(Hands, ATapForThePageDoesNotCloseTheStreaksPrize) {
  openAt(Kind::ROCK_PAPER_SCISSORS);
  fix(2, 3, 3);
  const engine::Vec2 nextGame = sight::middleOf(the("btn_Chanllenge"));
  play("btn_rock");
  waitFor("@str_rps_result_win");
  tap("btn_ok");
  const std::string prize = text::of("str_rps_reward_streak", 3);
  waitFor(prize);
  tapWithoutWaiting(*this, nextGame);
  pass(1);
  EXPECT_TRUE(shows(prize));
}

TEST_F(Hands, ARefusalLeavesThePageUsable) {
  openAt(Kind::ROCK_PAPER_SCISSORS);
  servers().refuse<P_CG_PLAY_RPS>(PACKET_ERROR_CODE::ERROR_USER_RPS);
  play("btn_rock");
  pass(2);
  servers().restore();
  play("btn_paper");
  pass(3);
  tap("btn_ok");
  EXPECT_EQ(servers().heard<P_CG_PLAY_RPS>().size(), 2u);
}

}  // namespace
