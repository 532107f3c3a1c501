/*
 * Sends server messages to a match and checks how the panels show the changes of cash and Vey.
 * Because these are played over time, the tests let frames pass before they look, and one of them
 * watches frame by frame to learn the order.
 */
#include "match/hud/test_hud.h"
#include "text/bitmap_money.h"

namespace {

using testing::ElementsAre;
using Type = Define::PLAY_TYPE;

// The toll comes with the loan that pays it, and costs more than that.
TEST_F(Panels, CountOneChangeAfterTheOther) {
  // The loan moves 3,000,000 from Vey to cash, which leaves 47,000,000. The toll takes those
  // 3,000,000 and another 1,000,000 of Vey, hence 46,000,000 at the end.
  begin("seat 1 _playMoney=0 _veyMoney=50000000");
  send(
      "LOAN_RESULT playerID=1 amount=3000000\n"
      "PAY_TOLL playerID=1 toId=2 fromBeforeMoney=3000000 toBeforeMoney=10000000 amount=4000000");
  std::vector<std::string> told;  // each panel with the figure that it begins with
  for (int frames = 0; frames < 240; ++frames) {
    pass(0.05);
    for (const std::string panel :
         {"INGAME_MONEY_IN", "INGAME_MONEY_OUT", "INGAME_LOAN_IN", "INGAME_LOAN_OUT"}) {
      const auto place = hud(1).object().find("Money_change/" + panel);
      // A panel is noted once while it stays open. The second fall of Vey counts again because
      // others came between.
      if (place->find("group")->activeInHierarchy() && (told.empty() || !told.back().starts_with(panel)))
        told.push_back(panel + " " + place->inChildren<widget::Label>(true)->text());
    }
  }
  EXPECT_THAT(told, ElementsAre("INGAME_LOAN_OUT " + text::bitmapMoney(50'000'000),
                                "INGAME_MONEY_IN " + text::bitmapMoney(0),
                                "INGAME_MONEY_OUT " + text::bitmapMoney(3'000'000),
                                "INGAME_LOAN_OUT " + text::bitmapMoney(47'000'000)));
  EXPECT_EQ(says(1, "main/txt_vey"), text::bitmapMoney(46'000'000));
}

constexpr std::string_view tollThatRuins =
    "PAY_TOLL playerID=2 toId=1 fromBeforeMoney=1000000 toBeforeMoney=10000000 amount=7000000";

TEST_F(Panels, CountVeyDownToNothingAndNotBelow) {
  begin("seat 2 _playMoney=1000000 _veyMoney=2000000");
  // The toll exceeds cash and Vey together by 4,000,000, and that debt must not be shown.
  play(tollThatRuins);
  pass(5);
  EXPECT_EQ(says(2, "main/txt_vey"), text::bitmapMoney(0));
}

TEST_F(Panels, CountNoVeyWhereNoneIsAtStake) {
  begin(room(Type::PLAY_TYPE_AI_2) + "seat 2 _playMoney=1000000 _veyMoney=2000000");
  send(tollThatRuins);
  EXPECT_TRUE(passUntil([&] { return has(2, "Money_change/INGAME_MONEY_OUT/group"); }, 5));
  EXPECT_FALSE(passUntil([&] { return has(2, "Money_change/INGAME_LOAN_OUT/group"); }, 5));
}

TEST_F(Panels, ShowABossWhoseMoneyHasNoEnd) {
  begin(room(Type::PLAY_TYPE_GUILD_RAID_INDIVIDUAL) +
        "seat 2 _isGuildRaidBoss=true _isInfinityVey=true\nAPPLY_START_ITEM");
  EXPECT_TRUE(has(2, "main/money_infinite") && has(2, "main/vey_infinite"));
  EXPECT_FALSE(has(2, "main/txt_money") || has(2, "ITEM/left_move/BuyoutInfo") || has(1, "main/ranking"));
  // The amount matters even here: if before and after read the same, no panel would open, not even
  // an endless one.
  send("PAY_TOLL playerID=2 toId=1 fromBeforeMoney=10000000 toBeforeMoney=10000000 amount=3000000");
  EXPECT_TRUE(passUntil([&] { return has(2, "Money_change/INGAME_MONEY_OUT_INFINITY"); }, 5));
}

}  // namespace
