#include "servers/rankings.h"

#include "data/records/rows_rank.h"
#include "net/messages/match_money.h"
#include "net/messages/rankings.h"
#include "servers/mailbox.h"
#include "servers/match/computer_player.h"
#include "servers/match/test_hosting.h"

namespace servers {
namespace {

TEST(RankingServer, AStepOfTheLadderIsPaidWhenItIsReachedForTheFirstTime) {
  DataManager::get().LoadData();
  Servers servers({.account = AccountKind::newPlayer});
  Player& ann = servers.signIn("ann");
  const auto& mails = ann.state<Mailbox>().mails;
  const size_t before = mails.size();
  const auto paidAfter = [&](int64_t change) {
    changeLadderPoints(ann, change);
    return mails.size() - before;
  };
  EXPECT_EQ(paidAfter(240), 0);
  EXPECT_EQ(paidAfter(300), 2) << "Bronze 2 and Bronze 1";
  EXPECT_EQ(mails.back().itemValue, 1000);
  EXPECT_EQ(paidAfter(-500), 2);
  EXPECT_EQ(paidAfter(500), 2);
  EXPECT_EQ(paidAfter(210), 4) << "gold and a ticket for Silver 3";
}

TEST_F(Hosting, ARoundPaysWhatTheLadderPromisesForTheStepThatWasReached) {
  constexpr int64_t pointsOfNumberedRanks = 2248;
  size_t paid = 0;
  for (const LADDER_POINT_REWARD& step : tables().CurrentSeasonLadderPointRewardInfos(1)) {
    if (step.LP >= pointsOfNumberedRanks) break;
    ann.account.record.ladder_point = step.LP + 20;
    countRankedMatch(ann.account, false);
    servers.clock.set(servers.clock.now() + week);
    ann.say(P_CG_USE_RANK_REWARD_LADDER());
    const auto reply = ann.got<P_GC_USE_RANK_REWARD_LADDER>().at(0);
    const auto rows = tables().GetLadderRewardInfoList(reply.season, reply.round, false, false);
    const auto row = std::ranges::find(rows, step.LP, &LADDER_RANK_REWARD_INFO::rankMax);
    ASSERT_NE(row, rows.end());
    EXPECT_EQ(reply.userMailInfo[0].itemValue, (*row)->rewardItemInfo[0].reward_iteminfo_value) << step.LP;
    ++paid;
  }
  EXPECT_EQ(paid, 9u);
}

TEST_F(Hosting, TheHighestTollThatAWinnerTookOnTheSeasonsMapCountsForTheSeason) {
  constexpr int32_t seasonMap = 4;
  const auto best = [](Person& one) {
    one.say(P_CG_USER_DAMAGE_LADDER_INFO());
    return one.got<P_GC_USER_DAMAGE_LADDER_INFO>().at(0).info.maxDamage;
  };
  EXPECT_GT(std::min(best(ann), best(bob)), 0);
  servers.clock.set(servers.clock.now() + 7 * week);
  EXPECT_EQ(std::max(best(ann), best(bob)), 0) << "a new season";

  for (const int32_t map : {1, seasonMap}) {
    P_CG_AUTO_MATCH request;
    request.playType = Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE;
    request.mapID = map;
    ann.say(request);
    bob.say(request);
    servers.step(searchTime);
    match = HostedMatch::of(ann.account);
    ASSERT_TRUE(match);
    both(P_CG_LOADING_SUCCESS());
    both(P_CG_READY_OK());
    for (const Person* one : {&ann, &bob}) {
      one->account.state<AutoPlay>().may = everything;
      match->setAutoPlay(one->account, true);
    }
    while (!match->IsOver()) both(P_CG_FINISH_TURN());
    std::map<int64_t, int64_t> highest;
    for (const auto& toll : ann.got<P_GC_PAY_TOLL>())
      highest[toll.toId] = std::max(highest[toll.toId], toll.amount);
    bob.got<P_GC_PAY_TOLL>();
    ASSERT_GT(highest[match->Winner()], 0);
    for (Person* one : {&ann, &bob}) {
      const bool counts = map == seasonMap && one->account.id == match->Winner();
      EXPECT_EQ(best(*one), counts ? highest[one->account.id] : 0);
    }
  }
}

}  // namespace
}  // namespace servers
