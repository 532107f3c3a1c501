#include "missions/guide/test_guide.h"
#include "net/messages/lobby_events.h"

namespace {

using Kind = Define::USER_GUIDE_POPUP;
using LuckyDraw = EventGuide;

TEST_F(LuckyDraw, YesterdaysBadgesAreDrawnAndNewOnesPicked) {
  const size_t before = mails();
  openAt(Kind::LUCKY_DRAW);
  picture("lucky_result_waits");
  tap("result_btn");
  pass(1);
  picture("lucky_draw_begins");
  waitUntil([this] { return shows("@bg_success") || shows("@bg_fail"); });
  pass(0.6);
  picture("lucky_draw_result");
  waitFor("@lucky_draw_rewards");
  pass(0.5);
  picture("lucky_rewards");
  tap("skip_btn");
  pass(1);
  EXPECT_GT(mails(), before);

  for (const char* badge : {"badge_8", "badge_15", "badge_22"}) {
    tap(badge);
    pass(0.4);
    if (badge == std::string("badge_8")) picture("lucky_question");
    tap("btn_yes");
    pass(0.3);
  }
  picture("lucky_picked");
  EXPECT_EQ(textOf("ticket/lblPrice"), "0/3");
  tap("badge_3");
  waitFor("@Bg_select_complete");
  EXPECT_EQ(servers().heard<P_CG_LUCKY_DRAW_RUN>().size(), 3u);
}

TEST_F(LuckyDraw, TellsWhetherTheDrawnBadgeWasPicked) {
  for (const auto& [drawn, verdict] : {std::pair(2, "It is yours!"), {9, "Not this time"}}) {
    P_GC_LUCKY_DRAW_REWARD reply;
    reply._selected = {1, 2, 3};
    reply._luckyId = drawn;
    open({.popupType = PopupType::LUCKY_DRAW_REWARD, .arg = reply});
    waitFor(verdict);
    while (popups() > 0) back();
  }
}

TEST_F(LuckyDraw, ABadgeThatWasRefusedIsNotLit) {
  openAt(Kind::LUCKY_DRAW);
  tap("result_btn");
  pass(1);
  while (canTap("skip_btn")) {
    tap("skip_btn");
    pass(0.3);
  }
  pass(1);
  servers().refuse<P_CG_LUCKY_DRAW_RUN>(PACKET_ERROR_CODE::ERROR_USER_LUCKY_DRAW);
  tap("badge_8");
  tap("btn_yes");
  pass(1);
  EXPECT_FALSE(sees("badge_8/FX_Activation"));
  servers().restore();
  tap("badge_8");
  tap("btn_yes");
  pass(1);
  EXPECT_TRUE(sees("badge_8/FX_Activation"));
}

}  // namespace
