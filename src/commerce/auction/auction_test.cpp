/*
 * Plays the Vey mall and its auction from the player's side and checks what the screen shows
 * against what the purse and the mailbox hold afterwards. The tests with a screen share a fixture
 * whose enter() opens the mall and waits for the auction. Answers of the web service are replaced,
 * delayed or lost to force rare cases, and the clock is set forward to reach later phases. The
 * last two tests need no screen: they read a reply and a product directly.
 */
#include <boost/json/parse.hpp>

#include "app/game_global.h"
#include "app/schedules.h"
#include "commerce/auction/vey_auction.h"
#include "core/time_manager.h"
#include "items/owned/mailbox.h"
#include "net/messages/shop.h"
#include "servers/malls.h"
#include "testing/playing.h"
#include "ui/popup_types.h"

namespace {

constexpr int64_t unit = Define::ONE_HUNDRED_MILLION;

// purse() and mails() read the account as the server keeps it, while global() holds the client's
// copy, which may lag behind.
class VeyMall : public Playing {
 protected:
  int64_t purse() { return player().wallet.vey_value; }
  size_t mails() { return player().state<servers::Mailbox>().mails.size(); }
  // The auction's time appears only after products and limits were asked for, so waiting for that
  // text rather than for the popup keeps later taps from coming too early.
  void enter() {
    open(PopupType::RIZODUV);
    waitFor("@vey_auction_time");
    pass(1);
  }
};

TEST_F(VeyMall, ABidCountsIsOutbidAndComesBack) {
  const int64_t before = purse();
  enter();
  picture("vey_auction");
  tap("btn_bidding");
  pass(1);
  // Nothing is typed yet, so the bid is 0 and below the least amount; the popup must name the
  // limits instead of opening the confirmation.
  tap("btn_bid");
  waitFor("Bids begin at 100M");
  picture("vey_bid_limits");
  tap("btn_ok");
  type("info/Input", "2");
  picture("vey_bid");
  tap("btn_bid");
  pass(1);
  picture("vey_bid_confirm");
  // One tap accepts the confirmation popup, the other the question that it asks before sending.
  tap("btn_ok");
  tap("btn_ok");
  waitFor("@s_veymallbid_bid_success");
  pass(1);
  EXPECT_EQ(purse(), before - 2 * unit);
  EXPECT_EQ(global().WalletInfo.vey_value, purse());

  tap("btn_bidding");
  pass(1);
  EXPECT_TRUE(shows("1 / 5"));
  picture("vey_bid_placed");
  // The popup takes the same amount again, since it compares a bid with the limits and the purse
  // but not with the earlier bid.
  type("info/Input", "2");
  tap("btn_bid");
  pass(1);
  picture("vey_bid_raised");
  EXPECT_TRUE(shows(text::of("vey_bid_before", "200M")));
  tap("btn_cancel");
  pass(1);
  back();
  waitFor("@vey_bid_beaten", 45);
  picture("vey_bid_beaten");
  EXPECT_EQ(purse(), before);
  // The client learns of the returned money separately, so its copy gets time to catch up.
  waitUntil([&] { return global().WalletInfo.vey_value == before; }, 15);
  tap("btn_bidding");
  pass(1);
  // 300M passes the popup's own checks, so here it is the service that refuses, and nothing may be
  // taken from the purse.
  type("info/Input", "3");
  tap("btn_bid");
  tap("btn_ok");
  tap("btn_ok");
  pass(1);
  EXPECT_TRUE(shows("@s_veymallbid_outbid"));
  EXPECT_EQ(purse(), before) << "somebody has bid as much";
}

TEST_F(VeyMall, AnOpenBidFollowsThePurse) {
  const int64_t all = std::exchange(player().wallet.vey_value, 400 * unit);
  enter();
  tap("btn_bidding");
  pass(1);
  const std::string before = textOf("info/label_possible_count");
  player().wallet.vey_value = all + 500 * unit;
  pass(12);
  picture("vey_bid_richer");
  EXPECT_NE(textOf("info/label_possible_count"), before);
  // 450 units are more than the 400 that the purse held at first, so the confirmation can open
  // only if the limit has moved with the purse.
  type("info/Input", "450");
  tap("btn_bid");
  pass(1);
  EXPECT_TRUE(shows("@vey_bid_confirm"));
}

TEST_F(VeyMall, OnlyWhatComesBackOfABidIsPromised) {
  // The limits are asked for when the mall opens, so each percentage needs a fresh visit. The two
  // calls of back() leave the bid popup and then the mall.
  const auto promiseAt = [&](int percent) {
    const std::string path = "/middleware/rizoduv/get_config";
    servers().replace(path, [=](const servers::WebRequest& request) {
      boost::json::value reply = boost::json::parse(servers::WebAnswer::all().at(path)(request).body);
      reply.at("config").as_object()["refund_bid_rate"] = percent;
      return servers::json(reply);
    });
    enter();
    tap("btn_bidding");
    pass(1);
    picture("vey_bid_back_" + std::to_string(percent));
    const std::string promise = textOf("RIZODUV_POPUP_BID/note");
    back();
    back();
    return promise;
  };
  EXPECT_EQ(promiseAt(100), text::of("vey_bid_given_back"));
  EXPECT_EQ(promiseAt(70), text::of("vey_bid_partly_given_back", 70));
  EXPECT_EQ(promiseAt(0), "");
}

TEST_F(VeyMall, ABidWhoseAnswerIsLostIsSeenAtTheNextAttempt) {
  constexpr const char* bidding = "/middleware/rizoduv/bidding";
  enter();
  servers().loseReply(bidding);
  tap("btn_bidding");
  pass(1);
  type("info/Input", "2");
  tap("btn_bid");
  tap("btn_ok");
  tap("btn_ok");
  waitFor("@web_perhaps_done");
  pass(0.5);
  // A request without an answer must not be repeated by itself, or one confirmation could place
  // two bids.
  EXPECT_EQ(servers().heard(bidding).size(), 1u);
  picture("vey_bid_lost");
  tap("btn_ok");
  tap("btn_bidding");
  pass(1);
  picture("vey_bid_lost_again");
  EXPECT_EQ(textOf("info/label_my_count"), "200M");
  EXPECT_TRUE(shows("1 / 5"));
}

TEST_F(VeyMall, AProductIsBoughtUntilItIsSoldOut) {
  enter();
  tap("auction_list/btn_close");
  pass(1);
  picture("vey_mall");
  tap("@vey_mall_normal");
  pass(0.5);
  picture("vey_mall_all");
  EXPECT_TRUE(shows("Gold 10,000") && shows("Take-over x5")) << "a price says little without the amount";
  const int64_t before = purse();
  const size_t had = mails();
  tap({"btn_price", "0/3"});
  tap("btn_cancel");
  EXPECT_EQ(purse(), before);
  // The counter on the row, from 0/3 to 2/3, finds the product for each tap. Its price rises with
  // the purchases: 8M, 10M and 12M, so 30M in all.
  for (int bought = 0; bought < 3; ++bought) {
    tap({"btn_price", std::to_string(bought) + "/3"});
    tap("btn_ok");
    waitFor("@RIZODUV_BUY_SUCCESS");
    tap("btn_ok");
  }
  EXPECT_TRUE(shows("@shop_sold_out"));
  EXPECT_EQ(purse(), before - 8'000'000 - 10'000'000 - 12'000'000);
  EXPECT_EQ(mails(), had + 3);
  picture("vey_mall_sold_out");
}

TEST_F(VeyMall, StaysOpenForNewcomersWhoseRoundsWereNeverToldOrAreOver) {
  global().ownRecords().gameRecordInfo.ladderType = Define::LADDER_TYPE_NEWBIE;
  // 0 stands for an end that was never told, the other value lies a minute back. Neither may lead
  // to a countdown that closes the mall.
  for (const int64_t end : {int64_t{0}, now() - 60}) {
    schedules()._newbieSchedule.fill({.endTime = end});
    open(PopupType::RIZODUV);
    pass(2);
    EXPECT_EQ(popups(), 1);
    back();
  }
}

TEST_F(VeyMall, TheAuctionEndsWhileItIsWatchedAndThenTellsWhoHasWon) {
  enter();
  const auto skip = [this](int64_t seconds) {
    TimeManager::SetUTCStandard(now() + seconds);
    pass(2);
  };
  skip(1800);
  picture("vey_auction_ended");
  EXPECT_FALSE(canTap("btn_bidding"));
  // With the first step this makes 4200 seconds, the distance by which the tests below reach the
  // open result at once.
  skip(2400);
  picture("vey_auction_winner");
  EXPECT_TRUE(sees("successful_bid"));
  EXPECT_FALSE(textOf("successful_bid/lb_nickname").empty());
  tap("auction_list/btn_close");
  pass(1);
  tap("bid/btn_open");
  pass(1);
  EXPECT_TRUE(sees("successful_bid"));
}

TEST_F(VeyMall, AWinnerWhomTheServiceKnowsASecondLateIsToldByItself) {
  enter();
  // This success carries no winner, so the panel has to go on asking until the service names one.
  servers().replace("/middleware/rizoduv/get_winner",
                    [](const servers::WebRequest&) { return servers::success(); });
  TimeManager::SetUTCStandard(now() + 4200);
  pass(2);
  EXPECT_FALSE(sees("successful_bid"));
  servers().restore();
  waitUntil([this] { return bool(sees("successful_bid")); }, 90);
}

TEST_F(VeyMall, TheWinnerIsShownAlsoIfTheServiceKnowsNoneAtFirst) {
  constexpr const char* asked = "/middleware/rizoduv/get_winner";
  bool isLate = true;
  servers().replace(asked, [&](const servers::WebRequest& request) {
    return std::exchange(isLate, false) ? servers::success({{"auction_winner", nullptr}})
                                        : servers::WebAnswer::all().at(asked)(request);
  });
  servers().delay(asked, 1);
  enter();
  TimeManager::SetUTCStandard(now() + 4200);
  // The first answer takes a second, so the news arrives while that question is still open. The
  // winner must appear although this answer then names none.
  pass(0.5);
  player().send(P_GC_NTF_RIZODUV_AUCTION_STATE());
  pass(4);
  EXPECT_TRUE(sees("successful_bid"));
}

TEST_F(VeyMall, ThePrizeIsInTheMailboxOfAWinnerWhoWaitsInTheLobby) {
  REWARD_ITEM_INFO prize;
  prize.reward_ItemType = Define::ITEM_TYPE::ITEM_TYPE_GOODS;
  prize.reward_iteminfoID = 21;
  prize.reward_iteminfo_value = 1;
  servers::mail(player(), prize, "mail_auction");
  P_GC_NTF_RIZODUV_AUCTION_STATE news;
  // The mall is not opened here, so the client's mailbox has to catch up with the server's without
  // it.
  news.auction_state = auction_state::auction_result_open;
  player().send(news);
  pass(1);
  EXPECT_EQ(mailbox()._lstMail.size(), mails());
}

TEST(VeyAuction, ABidCountsWhateverItsTime) {
  BaseMiddleWareReceivePacket<rep_rizoduv_auction_bidding> reply;
  // bid_time is a plain string and is not read as a date, so its content can't keep the point from
  // being read.
  reply.RawTextToPacket(R"({"bidding_result":{"point":200,"bid_time":""}})");
  EXPECT_EQ(reply.rep.bidding_result.value().point, 200);
}

TEST(VeyAuction, ItsPhaseFollowsTheClock) {
  using State = auction_state;
  rizoduv_auction_product product;
  product.auction_ready = {100};
  product.auction_start = {200};
  product.auction_end = {300};
  product.auction_result_open = {400};
  product.auction_result_open_period = {50};
  // A phase includes its first second and excludes its last: 300 is already auction_end. The
  // result stays open from 400 for 50 seconds; 450 itself gives na, and expiry begins at 451.
  for (const auto [time, state] : {std::pair{99, State::na},
                                   {100, State::auction_ready},
                                   {200, State::auction_start},
                                   {300, State::auction_end},
                                   {400, State::auction_result_open},
                                   {450, State::na},
                                   {451, State::auction_expired}}) {
    TimeManager::SetUTCStandard(time);
    EXPECT_EQ(product.curr_state(), state) << time;
  }
}

}  // namespace
