#include "items/owned/sales.h"
#include "lobby/start_up/test_visits.h"
#include "net/messages/equipment.h"
#include "net/messages/matching.h"
#include "net/messages/tournament_betting.h"
#include "tournament/betting/betting_args.h"

namespace {

struct LobbyReplies : LobbyVisits {};

TEST_F(LobbyReplies, ASaleIsToldWithItsOwnTotal) {
  start();
  waitForStart();
  sales().goods = {1234, Define::ITEM_TYPE::ITEM_TYPE_GOLD};
  sales().characters.price = 77;
  P_GC_RESELL_GOODS sold;
  tell(sold);
  picture("sale");
  EXPECT_TRUE(shows("1,234 Gold"));
  EXPECT_EQ(sales().goods.price, 0);
  EXPECT_EQ(sales().characters.price, 77);
}

TEST_F(LobbyReplies, AVoidedBetIsExplainedBeforeItsPointsComeBack) {
  start();
  waitForStart();
  P_GC_TOURNAMENT_ROUND_BETTING_REWARD bet;
  bet.resultState = BettingResultArg::called_off;
  bet.rewardType = Define::ETournamentBettingType::LadderPoint;
  bet.rewardValue = 50;
  tell(P_GC_TOURNAMENT_ROUND_BETTING_INFO());
  tell(bet);
  picture("voided_bet");
  EXPECT_FALSE(shows("+50"));
  tap("btn_ok");
  picture("bet_comes_back");
  EXPECT_TRUE(shows("+50"));
}

}  // namespace
