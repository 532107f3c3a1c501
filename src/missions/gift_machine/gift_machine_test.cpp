/*
 * Plays the gift machine's page against the test servers: one test follows a draw through the
 * capsule to the claimed prize, the other cuts the connection while a draw is unanswered and then
 * draws again.
 */
#include "app/game_global.h"
#include "missions/guide/test_guide.h"
#include "net/messages/lobby_events.h"

namespace {

using Kind = Define::USER_GUIDE_POPUP;
using GiftDraws = EventGuide;

TEST_F(GiftDraws, TheGiftMachineGivesATokenAndThenAPrize) {
  const size_t before = mails();
  const int64_t points = global().WalletInfo.social_value;
  openAt(Kind::GP_GACHA);
  picture("gift_machine");
  tap("btn_gacha");
  tap("btn_ok");
  pass(1.2);
  picture("gift_capsule");
  waitFor("@gp_gacha_won");
  pass(0.4);
  picture("gift_token");
  tap("result/btn_ok");
  pass(1.5);
  picture("gift_complete");
  EXPECT_EQ(global().WalletInfo.social_value, points - 100);
  EXPECT_TRUE(shows("@gp_gacha_claim"));
  tap("reward_bg");
  waitFor("@AD_reward_alert_desc");
  pass(0.5);
  // The prize comes as one mail, and the claim takes the hint away again.
  EXPECT_EQ(mails(), before + 1);
  EXPECT_FALSE(shows("@gp_gacha_claim"));
}

TEST_F(GiftDraws, ALostConnectionCostsNothing) {
  // Read from the servers' player and not from the client's wallet, for the question is what the
  // servers have charged.
  const int64_t points = player().wallet.social_value;
  openAt(Kind::GP_GACHA);
  // The held answer keeps the draw pending, so the cut falls between the request and its reply.
  servers().delay<P_CG_GP_GACHA_RUN>(servers::Servers::forever);
  tap("btn_gacha");
  tap("btn_ok");
  pass(1);
  servers().cut();
  waitFor(connectionLost);
  servers().restore();
  restart();
  EXPECT_EQ(player().wallet.social_value, points);
  while (popups() > 0) back();
  openAt(Kind::GP_GACHA);
  tap("btn_gacha");
  tap("btn_ok");
  waitFor("@gp_gacha_won");
  EXPECT_EQ(player().wallet.social_value, points - 100) << "only this try is paid";
}

}  // namespace
