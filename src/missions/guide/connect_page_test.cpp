/*
 * Opens the page of rewards for staying and compares it with the mails and requests at the test
 * servers. One test claims and waits for a further step, one lets the day end, and one has a claim
 * refused and repeats it.
 */
#include "missions/guide/connect_reward.h"
#include "missions/guide/test_guide.h"
#include "net/messages/attendance.h"
#include "text/text_of.h"

namespace {

using Kind = Define::USER_GUIDE_POPUP;
using servers::Player;
using RewardsForStaying = EventGuide;

TEST_F(RewardsForStaying, StayingConnectedPaysStepByStep) {
  const size_t before = mails();
  openAt(Kind::CONNECT_REWARD);
  picture("connect");
  EXPECT_EQ(connectReward().reached(), 2);
  tap("check");
  waitFor("@item_info_in_mail");
  pass(3);
  picture("connect_taken");
  // Two steps had been reached, and a single tap claims both, with one mail for each.
  EXPECT_EQ(mails(), before + 2);
  EXPECT_FALSE(sees("check"));
  pass(900);
  EXPECT_TRUE(sees("check"));
}

TEST_F(RewardsForStaying, TheDaysEndClosesItWhateverIsAhead) {
  servers().replace([](Player& player, const P_CG_USER_CONNECT_KEEP_REWARD_INFO&) {
    P_GC_USER_CONNECT_KEEP_REWARD_INFO reply;
    // After 60 seconds the next step is more than 20 away, so the reset comes first and the page
    // counts down to that.
    reply.info.accumulateSecond = 60;
    reply.info.nextResetTime = player.servers.clock.now() + 20;
    player.send(reply);
  });
  openAt(Kind::CONNECT_REWARD);
  picture("connect_day_ends");
  EXPECT_TRUE(shows("@Access_time_reward_end")) << "the next step would come too late";
  waitFor(text::of("time_reward_check_end"), 30);
  pass(1);
  EXPECT_EQ(popups(), 0);
  // Counted once the guide has closed, so a later request can't come from the page.
  const size_t asked = servers().heard<P_CG_USER_CONNECT_KEEP_REWARD_INFO>().size();
  pass(5);
  EXPECT_GT(servers().heard<P_CG_USER_CONNECT_KEEP_REWARD_INFO>().size(), asked) << "about the new day";
}

TEST_F(RewardsForStaying, ARefusedRewardCanBeTakenLater) {
  const size_t before = mails();
  openAt(Kind::CONNECT_REWARD);
  servers().refuse<P_CG_USER_CONNECT_KEEP_REWARD>(PACKET_ERROR_CODE::ERROR_USER_CONNECT_KEEP_REWARD);
  tap("check");
  pass(2);
  picture("connect_refused");
  servers().restore();
  tap("check");
  pass(3);
  EXPECT_EQ(mails(), before + 2);
}

}  // namespace
