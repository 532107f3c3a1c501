#include "items/owned/badges.h"

#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_membership.h"
#include "data/tables/data_manager.h"
#include "data/tables/test_rows.h"
#include "engine/input.h"
#include "items/owned/mailbox.h"
#include "net/messages/badges.h"
#include "net/messages/mail.h"
#include "servers/badges.h"
#include "servers/friends.h"
#include "servers/mailbox.h"
#include "session/ads_manager.h"
#include "testing/playing.h"
#include "testing/whole_start.h"
#include "ui/popup_types.h"
#include "ui/ui_grid_reuse.h"

namespace {

struct Badges : Playing {
  servers::BadgeCollection& held() { return player().state<servers::BadgeCollection>(); }
  void openBook() {
    open(PopupType::BADGE);
    pass(0.6);
  }
  void endReveal(std::string_view text) {
    waitFor(text);
    pass(0.6);
  }
};

TEST_F(Badges, DrawnOnesFillAGroupWhoseRewardIsClaimed) {
  openBook();
  picture("badge_book");
  const size_t mails = player().state<servers::Mailbox>().mails.size();
  held().nextBadge = 10006;
  tap("btn_gacha");
  picture("badge_draw_asks");
  tap("btn_ok");
  pass(1);
  picture("badge_reveal");
  endReveal("@popup_get_badge_title");
  picture("badge_drawn");
  tap("btn_ok");
  pass(1.5);
  EXPECT_EQ(badges().ticketCount(), 4);
  picture("badge_group_full");
  tap("badge/reward/btn_reward/icon");
  endReveal("@popup_get_badge_reward");
  picture("badge_group_reward");
  tap("btn_ok");
  pass(1);
  EXPECT_TRUE(badges().IsCompleteReward(1));
  EXPECT_EQ(player().state<servers::Mailbox>().mails.size(), mails + 1);
  picture("badge_group_stamped");
  tap("badge_group_list/btn2");
  picture("badge_other_group");
}

TEST_F(Badges, OfALargeGroupAllAreSeen) {
  for (const BADGE_INFO& badge : tables()._badgeInfoList)
    if (badge.Group() == 2) edit(badge).id += 6 - BADGE::badgesOfAGroup;
  openBook();
  picture("badge_large_group");
  EXPECT_TRUE(sees("Item_Badge_12"));
}

TEST_F(Badges, ASpareOneIsExchangedOnceForAnAdvert) {
  AdsManager::Initialize();
  waitUntil(AdsManager::IsLoaded);
  held().add(20002);
  badges().SetUserBadge({20002, 1});
  openBook();
  held().nextBadge = 10001;
  tap("btn_gacha");
  tap("btn_ok");
  endReveal("@popup_get_badge_title");
  picture("badge_duplicate");
  EXPECT_TRUE(shows(text::of("badge_change", 3, 3)));
  held().nextBadge = 20002;
  tap("btn_change_ad");
  tap("@stand_in_advert_watch");
  pass(1);
  endReveal("@popup_get_badge_title");
  waitUntil([this] { return bool(sees("result/btn_ok")); });
  EXPECT_EQ(badges().quantityOf(10001), 3);
  EXPECT_EQ(badges().quantityOf(20002), 2);
  EXPECT_FALSE(sees("btn_change_ad")) << "this one is spare too";
  tap("result/btn_ok");
  pass(1.2);
  picture("badge_exchanged");
}

TEST_F(Badges, ARefusedDrawCostsNothingAndLocksNothing) {
  openBook();
  servers().refuse<P_CG_USE_BADGE_TICKET>(PACKET_ERROR_CODE::ERROR_USE_BADGE_TICKET);
  tap("btn_gacha");
  tap("btn_ok");
  waitFor("@ERROR_USE_BADGE_TICKET");
  EXPECT_EQ(badges().ticketCount(), 5);
  servers().restore();
  tap("btn_gacha");
  tap("btn_ok");
  endReveal("@popup_get_badge_title");
  EXPECT_EQ(badges().ticketCount(), 4);
}

TEST_F(Badges, WithoutTicketsDiamondsPay) {
  held().tickets = 0;
  badges().SetUserBadgeTicket(0);
  openBook();
  picture("badge_price");
  const int64_t diamonds = player().wallet.cash_value, price = std::stoll(textOf("btn_gacha/lblPrice"));
  tap("btn_gacha");
  tap("btn_ok");
  endReveal("@popup_get_badge_title");
  EXPECT_GT(price, 0);
  EXPECT_EQ(player().wallet.cash_value, diamonds - price);
}

TEST_F(Badges, CanNotBeLeftBeforeTheyAreSeen) {
  openBook();
  NetworkProcess::Send_CG_USE_BADGE_TICKET(Define::ITEM_TYPE::ITEM_TYPE_BADGE_GACHA_TICKET, 1);
  waitUntil([this] { return bool(sees("direction/box")); });
  engine::Input::get().press(engine::Key::escape);
  pass(0.3);
  EXPECT_TRUE(sees("direction/box"));
  endReveal("@popup_get_badge_title");
  back();
  pass(1.5);
  EXPECT_EQ(popups(), 1);
}

TEST_F(Badges, TellWhatTheyAreBesideThem) {
  openBook();
  tap("Item_Badge_1");
  pass(0.3);
  picture("badge_tip");
  EXPECT_TRUE(shows("@badge_10001"));
  const engine::Vec2 tip = sight::middleOf(the("BADGE_POPUP_DESC/badge")),
                     badge = sight::middleOf(the("Item_Badge_1"));
  EXPECT_NEAR(tip.y, badge.y, 1);
  EXPECT_GT(std::abs(tip.x - badge.x), 100);
  hold("Item_Badge_1", 0.5);
  pass(0.5);  // the finger is lifted when the tip has gone
  EXPECT_FALSE(shows("@badge_10001"));
  tap("Item_Badge_1");
  pass(0.3);
  tap("badge_group_list/btn1");
  pass(0.5);
  EXPECT_FALSE(shows("@badge_10001"));
  tap("Item_Badge_1");
  pass(0.3);
  EXPECT_TRUE(shows("@badge_10001")) << "only the tap that closes it does not open it again";
  tap("badge_group_list/btn1");
  pass(0.5);
  tap("Item_Badge_6");
  waitFor("@non_badge_alert");
}

TEST_F(Badges, ARewardIsTakenFromTheListOfThem) {
  held().add(10006);
  badges().SetUserBadge({10006, 1});
  openBook();
  tap("btn_reward_list");
  picture("badge_rewards");
  tap("reward_1/item/PI_Icon");
  endReveal("@popup_get_badge_reward");
  tap("btn_ok");
  pass(1);
  EXPECT_EQ(servers().heard<P_CG_BADGE_REWARD>().size(), 1u);
  EXPECT_TRUE(badges().IsCompleteReward(1));
  EXPECT_EQ(popups(), 2);
  EXPECT_TRUE(sees("reward_1/ico_stamp"));
  picture("badge_rewards_taken");
}

TEST_F(Badges, SpareOnesGoToFriendsAndTheirsAreTaken) {
  servers::Player& first = servers().person(0);
  openBook();
  tap("btn_give");
  waitFor("@badge_choose_friend");
  picture("badge_friends");
  const std::string name = first.userInfo.nickName.str();
  tap(name);
  picture("badge_to_give");
  servers().refuse<P_CG_BADGE_GIFT>(PACKET_ERROR_CODE::ERROR_SND_BADGE_GIFT);
  tap("@badge_10001");
  tap("btn_give");
  tap("btn_ok");
  waitFor("@ERROR_SND_BADGE_GIFT");
  servers().restore();
  tap("btn_give");
  tap("btn_ok");
  waitFor("@alert_badge_gift_desc");
  EXPECT_EQ(badges().quantityOf(10001), 2);
  const auto& theirs = first.state<servers::Mailbox>().mails;
  ASSERT_FALSE(theirs.empty());
  EXPECT_EQ(theirs.back().iteminfo_ID, 10001);

  servers::giveBadge(first, player(), 20003, 2);
  servers::giveBadge(first, player(), 30001);
  tap("btn_close");
  pass(0.5);
  tap("btn_give");
  waitFor("@badge_choose_friend");
  picture("badge_gift_waits");
  tap(name);
  picture("badge_to_take");
  tap("btn_take");
  waitFor("@receive_badge_gift_alert");
  EXPECT_EQ(badges().quantityOf(20003), 2);
  EXPECT_EQ(badges().quantityOf(30001), 1);
  type("Friend/Input", "zzz");
  waitFor("@search_finds_nothing");
  picture("badge_no_such_friend");
  tap("COMMON_POPUP_BADGE_GIFT_FRIENDS/btn_close");
  pass(0.6);
  picture("badge_new_pages");
}

struct RefusedBadge : Badges {
  RefusedBadge() { startsAsAWhole = true; }
};
// The servers' refusal of a mail ends the connection.
TEST_F(RefusedBadge, KeepsTheOthersOnlyOnce) {
  downloadAndPlay(*this);
  servers::Player& first = servers().person(0);
  auto& mails = player().state<servers::Mailbox>().mails;
  mails.clear();
  servers::giveBadge(first, player(), 20003);
  servers::giveBadge(first, player(), 30001);
  int64_t refused = 0;  // the first that is asked for
  servers().replace([&](servers::Player& player, const P_CG_RECEIVE_MAIL& request) {
    const int64_t seq = request.userMailInfo.seq;
    if (refused == 0) refused = seq;
    if (seq == refused) return player.refuse(PACKET_ERROR_CODE::ERROR_RECEIVE_MAIL);
    std::erase_if(mails, [=](const USER_MAIL_INFO& one) { return one.seq == seq; });
    P_GC_RECEIVE_MAIL_BADGE reply;
    reply.mailSeq = seq;
    reply.updated_badge = {request.userMailInfo.iteminfo_ID, 1};
    player.send(reply);
  });
  const std::string name = first.userInfo.nickName.str();
  const auto take = [&] {
    openBook();
    tap("btn_give");
    waitFor("@badge_choose_friend");
    tap(name);
    tap("btn_take");
  };
  reachTheLobby(*this);
  take();
  waitFor(connectionLost);
  tap("btn_ok");
  reachTheLobby(*this);
  take();
  waitFor("@receive_badge_gift_alert");
  pass(1);
  EXPECT_EQ(mails.size(), 1u);
  EXPECT_EQ(servers().heard<P_CG_RECEIVE_MAIL>().size(), 2u);
  EXPECT_FALSE(shows(connectionLost));
}

TEST_F(Badges, OfAnotherPlayerAreTakenThoughTheyArePartedAndNothingCanBeGivenYet) {
  servers::Player& first = servers().person(0);
  servers::giveBadge(first, player(), 20003);
  servers().state<servers::Friendships>().of(player()).erase(first.id);
  P_GC_BADGE_GIFT_APPROVE locked;
  player().send(locked);
  NetworkProcess::Send_CG_USER_MAIL_LIST();
  pass(0.5);
  openBook();
  picture("badge_gift_of_a_stranger");
  tap("btn_give");
  waitFor("@badge_choose_friend");
  const std::string name = first.userInfo.nickName.str();
  tap(name);
  picture("badge_to_take_from_a_stranger");
  tap("btn_take");
  waitFor("@receive_badge_gift_alert");
  EXPECT_EQ(badges().quantityOf(20003), 1);
  pass(0.5);
  picture("badge_locked_gifts");
  EXPECT_FALSE(canTap(name)) << "this player is no friend";
}

TEST_F(Badges, WhoHasNobodyLeftSeesNothingElse) {
  servers::Player& first = servers().person(0);
  servers::giveBadge(first, player(), 20003);
  servers().state<servers::Friendships>().of(player()).clear();
  NetworkProcess::Send_CG_USER_MAIL_LIST();
  pass(0.5);
  openBook();
  tap("btn_give");
  waitFor("@badge_choose_friend");
  const std::string name = first.userInfo.nickName.str();
  tap(name);
  tap("btn_take");
  waitFor("@badge_no_friends");
  picture("badge_nobody_left");
  EXPECT_FALSE(sees("ScrollViewFriend") || sees("ScrollViewBadge") || sees("btn_take"));

  servers::giveBadge(first, player(), 20003);
  NetworkProcess::Send_CG_USER_MAIL_LIST();
  waitFor("@badge_choose_friend");
  EXPECT_FALSE(shows("@badge_no_friends"));
}

TEST_F(Badges, ADrawThatIsCutOffCostsNoTicket) {
  openBook();
  servers().delay<P_CG_USE_BADGE_TICKET>(servers::Servers::forever);
  tap("btn_gacha");
  tap("btn_ok");
  pass(1);
  servers().restore();
  servers().cut();
  waitFor(connectionLost);
  tap("OK");
  pass(1);
  restart();
  openBook();
  EXPECT_EQ(badges().ticketCount(), 5);
  tap("btn_gacha");
  tap("btn_ok");
  endReveal("@popup_get_badge_title");
  EXPECT_EQ(badges().ticketCount(), 4);
}

TEST_F(Badges, AreLeftWithAllTheirPopupsWhenTheSeasonEnds) {
  openBook();
  tap("btn_give");
  waitFor("@badge_choose_friend");
  const int64_t end = TimeManager::ToUTCTime(tables().GetBadgeConfigInfo()->end_date);
  servers().clock.set(end);
  TimeManager::SetUTCStandard(end);
  waitUntil([this] { return !sees("btn_gacha"); });
  EXPECT_FALSE(shows("@badge_choose_friend"));
}

struct HoardersBadges : Badges {
  HoardersBadges() { account = servers::AccountKind::hoarder; }
};
TEST_F(HoardersBadges, FillTheBookWhichPaysARewardOfItsOwn) {
  openBook();
  picture("badge_book_full");
  tap("btn_reward_list");
  pass(0.4);
  picture("badge_rewards_full");
  tap("reward_5/item/PI_Icon");
  endReveal("@popup_get_badge_reward");
  tap("btn_ok");
  pass(1);
  back();
  pass(0.5);
  EXPECT_TRUE(badges().IsCompleteReward(100));
  tap("btn_gacha");
  picture("badge_only_spares");
  EXPECT_TRUE(shows("@badge_only_spares"));
  back();
  tap("btn_give");
  waitFor("@badge_choose_friend");
  tap(the("ScrollViewFriend").inChildren<UIGridReuse>()->GetRowObjectByIndex(0));
  picture("badge_all_to_give");
}

struct KoreanBadges : Badges {
  KoreanBadges() { language = "kr"; }
};
TEST_F(KoreanBadges, FitTheBook) {
  openBook();
  picture("badge_book_kr");
  tap("btn_info");
  picture("badge_guide_kr");
  back();
  tap("btn_reward_list");
  pass(0.4);
  back();
  tap("btn_give");
  pass(1);
  picture("badge_friends_kr");
}

TEST_F(HoardersBadges, AreRemindedOfOnTheSeasonsLastDay) {
  const int64_t end = TimeManager::ToUTCTime(tables().GetBadgeConfigInfo()->end_date);
  servers().clock.set(end - 7200);
  TimeManager::SetUTCStandard(end - 7200);
  waitFor("badges end in", 20);
  pass(0.5);
  picture("badge_rewards_at_stake");
  tap("btn_ok");
  waitUntil([this] { return sees("btn_reward_list"); });
}

}  // namespace
