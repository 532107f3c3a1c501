#include "app/friend_manager.h"
#include "app/game_global.h"
#include "app/lobby_state.h"
#include "data/records/define.h"
#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"
#include "match/core/friend_suggestion.h"
#include "net/messages/friends.h"
#include "net/messages/shop.h"
#include "servers/friends.h"
#include "servers/mailbox.h"
#include "servers/test_client.h"
#include "society/friends/community_arg.h"
#include "society/friends/friendship.h"
#include "testing/playing.h"
#include "testing/quick_taps.h"
#include "testing/shown_popups.h"
#include "ui/news.h"
#include "ui/popup_info.h"
#include "ui/popup_types.h"

namespace {

using STATE = CommunityArg::STATE;
using testing::SizeIs;

// Somebody at another device.
struct Other {
  Other(servers::Servers& servers, const char* name) : client(servers), account(client.logIn(name)) {
    account.userInfo.nickName = name;
  }
  servers::TestClient client;
  servers::Player& account;
};

struct Community : Playing {
  void openFriends(STATE state = STATE::ADMIN) {
    open({.popupType = PopupType::COMMUNITY, .arg = CommunityArg{state}});
  }
  servers::Friendships& ties() { return servers().state<servers::Friendships>(); }
  bool areFriends(servers::Player& other) { return ties().of(player()).contains(other.id); }
  void find(std::string_view name) {
    type("search/Input", name);
    tap("search/btn_search");
  }
};

TEST_F(Community, OnePlayerFindsAnotherAndTheyExchangeGiftPoints) {
  Other bob(servers(), "Bob");
  openFriends();
  picture("friends");
  tap("tab4");
  find("bob");
  picture("friends_found");
  tap({"btn_add", "Bob"});
  EXPECT_TRUE(shows("You have asked Bob"));
  EXPECT_FALSE(sees({"btn_add", "Bob"}));
  EXPECT_TRUE(ties().whoAsk(bob.account).contains(player().id));
  tap("tab2");
  waitUntil([this] { return sees("btn_add"); });
  EXPECT_FALSE(sees({"btn_add", "Bob"}));
  servers::befriend(bob.account, player());

  back();
  openFriends();
  EXPECT_TRUE(shows("Online"));
  tap({"btn_send_gp", "Bob"});
  picture("friends_sent");
  EXPECT_TRUE(ties().of(bob.account)[player().id].received);
  EXPECT_TRUE(shows("Next in"));

  P_CG_SEND_FRIEND_SPOINT gift;
  gift.friend_accountSeq = player().id;
  bob.client.send(gift);
  pass(0.5);
  const int64_t before = player().wallet.social_value;
  back();
  openFriends();
  tap({"btn_receive_gp", "Bob"});
  EXPECT_EQ(player().wallet.social_value, before + 10);
  EXPECT_EQ(global().WalletInfo.social_value, before + 10);
  EXPECT_FALSE(sees({"btn_receive_gp", "Bob"}));
}

TEST_F(Community, AnswersRequestsAndPartsWithFriends) {
  Other bob(servers(), "Bob"), eve(servers(), "[FF0000]Eve\x01 the Everlasting[-]");
  ties().whoAsk(player()) = {bob.account.id, eve.account.id};
  openFriends();
  tap("tab3");
  picture("friend_requests");
  tap({"btn_add", "Bob"});
  EXPECT_TRUE(shows("Bob is your friend now") && areFriends(bob.account));
  tap("btn_del");
  EXPECT_TRUE(ties().whoAsk(player()).empty());
  EXPECT_FALSE(areFriends(eve.account));
  EXPECT_TRUE(shows("@friends_no_request"));

  tap("tab1");
  tap({"btn_del", "Bob"});
  picture("friend_removed");
  EXPECT_TRUE(areFriends(bob.account));
  tap("btn_ok");
  EXPECT_FALSE(areFriends(bob.account));
  EXPECT_FALSE(sees({"btn_del", "Bob"}));
}

TEST_F(Community, TheListFillsOnceItsServiceIsBack) {
  servers().replace("/friend/GetAllFriendList",
                    [](const servers::WebRequest&) { return servers::WebReply{.status = 500}; });
  restart();
  openFriends();
  tap("btn_ok");
  EXPECT_TRUE(shows("@loading"));
  EXPECT_FALSE(shows("@friends_none") || shows("0/50"));
  servers().restore();
  waitUntil([this] { return sees("admin/ScrollView/btn_del"); }, 40);
}

TEST_F(Community, AWithdrawnRequestLeavesTheListOnceItIsAnswered) {
  Other bob(servers(), "Bob");
  ties().whoAsk(player()) = {bob.account.id};
  openFriends();
  tap("tab3");
  ties().whoAsk(player()).clear();
  tap({"btn_add", "Bob"});
  tap("btn_ok");
  pass(1);
  EXPECT_TRUE(shows("@friends_no_request"));
}

TEST_F(Community, WhatHasWorkedWithoutAnAnswerShowsInTheLists) {
  Other bob(servers(), "Bob");
  ties().whoAsk(player()) = {bob.account.id};
  openFriends();
  tap("tab3");
  servers().loseReply("/friend/AcceptFriend");
  tap({"btn_add", "Bob"});
  waitFor("@web_perhaps_done");
  tap("btn_ok");
  waitFor("@friends_no_request");
  tap("tab1");
  EXPECT_TRUE(sees({"btn_del", "Bob"}));
}

TEST_F(Community, TwoQuickTapsAnswerOneRequest) {
  Other first(servers(), "Kim"), second(servers(), "Lee"), third(servers(), "Eve"), last(servers(), "Bob");
  auto& askers =
      ties().whoAsk(player()) = {first.account.id, second.account.id, third.account.id, last.account.id};
  openFriends();
  tap("tab3");
  tapTwiceQuickly(*this, {"btn_add", "Kim"});
  pass(1);
  EXPECT_THAT(askers, SizeIs(3));
  tapTwiceQuickly(*this, {"btn_del", "Lee"});
  pass(1);
  EXPECT_THAT(askers, SizeIs(2));
}

TEST_F(Community, SteadyTapsAnswerOneRequestAfterTheOther) {
  Other first(servers(), "Kim"), second(servers(), "Lee"), third(servers(), "Eve"), last(servers(), "Bob");
  auto& askers =
      ties().whoAsk(player()) = {first.account.id, second.account.id, third.account.id, last.account.id};
  openFriends();
  tap("tab3");
  servers().delay("/friend/DenyFriend", 0.3);
  tapAgainAndAgain(*this, sight::middleOf(the({"btn_del", "Kim"})), 1.8, 0.4);
  pass(1);
  EXPECT_THAT(askers, SizeIs(0));
}

TEST_F(Community, SendsAndReceivesWithOneButton) {
  openFriends();
  tap("btn_allsend");
  pass(2);
  EXPECT_THAT(servers().heard<P_CG_SEND_FRIEND_SPOINT>(), SizeIs(3));
  EXPECT_THAT(servers().heard<P_CG_RECEIVE_FRIEND_SPOINT>(), SizeIs(2));
  tap("btn_allsend");
  EXPECT_TRUE(shows("no gift points to send or receive"));
}

TEST_F(Community, WhoHasNoRoomForAGiftIsOnlyToldSo) {
  global().ownRecords().WalletInfo.social_value = setting(GLOBAL_DATA::MAX_WALLET_SPOINT);
  openFriends();
  tap("btn_send_receive_gp");
  pass(1);
  const size_t asked = servers().heard("/friend/GetAllFriendList").size();
  tap("btn_receive_gp");
  pass(1);
  picture("friends_purse_full");
  EXPECT_EQ(servers().heard("/friend/GetAllFriendList").size(), asked);
  EXPECT_THAT(servers().heard<P_CG_RECEIVE_FRIEND_SPOINT>(), SizeIs(0));
}

TEST_F(Community, ARefusedGiftStandsInTheWayOfNoOthers) {
  openFriends();
  servers().replace([first = FriendManager::instance()._lstFriend.at(0).userkey()](
                        servers::Player& player, const P_CG_SEND_FRIEND_SPOINT& request) {
    if (request.friend_accountSeq == first) return player.refuse(PACKET_ERROR_CODE::ERROR_SEND_FRIEND_SPOINT);
    P_GC_SEND_FRIEND_SPOINT reply;
    reply.friend_accountSeq = request.friend_accountSeq;
    reply.sendTime = player.servers.clock.now();
    player.send(reply);
  });
  tap("btn_allsend");
  pass(2);
  EXPECT_THAT(servers().heard<P_CG_SEND_FRIEND_SPOINT>(), SizeIs(3));
  EXPECT_THAT(servers().heard<P_CG_RECEIVE_FRIEND_SPOINT>(), testing::Not(SizeIs(0)));
}

TEST_F(Community, ACallToAMatchCanBeAnsweredWhileManyGiftsLeave) {
  servers().delay<P_CG_SEND_FRIEND_SPOINT>(2);
  openFriends();
  servers().clock.after(0.2, [] { tellAtOnce({.popupType = PopupType::OKCANCEL}); });
  tap("btn_allsend");
  EXPECT_TRUE(canTap("btn_cancel"));
  EXPECT_THAT(servers().heard<P_CG_SEND_FRIEND_SPOINT>(), SizeIs(testing::Lt(3)));
  tap("btn_cancel");
  pass(5);
  EXPECT_THAT(servers().heard<P_CG_SEND_FRIEND_SPOINT>(), SizeIs(3));
  EXPECT_THAT(servers().heard<P_CG_RECEIVE_FRIEND_SPOINT>(), SizeIs(2));
}

TEST_F(Community, WhoHasPartedMeanwhileLeavesTheListWithTheGift) {
  openFriends();
  pass(0.5);
  const UserInfo former =
      *std::ranges::find(FriendManager::instance()._lstFriend, false, &UserInfo::received);
  ties().of(player()).erase(former.userkey());
  tap({"btn_send_gp", former.nickname});
  waitFor("could not be sent");
  pass(1);
  picture("friends_parted");
  EXPECT_FALSE(shows(former.nickname));
  EXPECT_EQ(popups(), 1) << "the connection stands";
}

TEST_F(Community, AnAnswerAboutSomebodyElseDoesNotKeepTheRunGoing) {
  servers().replace([](servers::Player& player, const P_CG_SEND_FRIEND_SPOINT&) {
    player.send(P_GC_SEND_FRIEND_SPOINT());
  });
  openFriends();
  tap("btn_allsend");
  pass(3);
  EXPECT_THAT(servers().heard<P_CG_SEND_FRIEND_SPOINT>(), SizeIs(3));
}

TEST_F(Community, ALostConnectionEndsTheRunAndLeavesNothingLocked) {
  servers().delay<P_CG_SEND_FRIEND_SPOINT>(servers::Servers::forever);
  openFriends();
  tap("btn_allsend");
  pass(1);
  EXPECT_THAT(servers().heard<P_CG_SEND_FRIEND_SPOINT>(), SizeIs(1));
  servers().cut();
  waitFor("connection was lost");
  tap("btn_ok");
  servers().restore();
  waitUntil([this] { return popups() == 0; });
  pass(2);
  EXPECT_THAT(servers().heard<P_CG_SEND_FRIEND_SPOINT>(), SizeIs(1));
}

TEST_F(Community, SearchesByNumberOrNameAndSaysWhyItFindsNobody) {
  Other bob(servers(), "Bob");
  openFriends();
  tap("tab4");
  struct Case {
    std::string word, answer;
  };
  const std::string own = player().userInfo.nickName.str();
  for (const Case& one : {Case{"b", "Nobody found"},
                          {" b ", "Nobody found"},
                          {own, "That is you"},
                          {"Nobody1", "Nobody found"}}) {
    find(one.word);
    EXPECT_TRUE(shows(one.answer)) << one.word;
    tap("btn_ok");
  }
  tap("ToggleNickName");
  for (const Case& one : {Case{"12x", "Nobody found"},
                          {std::to_string(player().id), "That is you"},
                          {"999999999", "Nobody found"}}) {
    find(one.word);
    EXPECT_TRUE(shows(one.answer)) << one.word;
    tap("btn_ok");
  }
  bob.account.userInfo.friend_search_flag = false;
  find(std::to_string(bob.account.id));
  EXPECT_TRUE(shows("does not want to be found"));
  pass(5);
  friendship().changed();
  pass(0.2);
  EXPECT_FALSE(isPopupShown(PopupType::TOAST)) << "once is enough";
  bob.account.userInfo.friend_search_flag = true;
  find(" " + std::to_string(bob.account.id) + " ");
  EXPECT_TRUE(sees({"btn_add", "Bob"}));
}

TEST_F(Community, SuggestsPlayersAndPaysForThoseWhoWereBrought) {
  lobbyState().IsLobbyRecommendNew = true;
  openFriends(STATE::RECOMMENDED);
  picture("friends_suggested");
  EXPECT_FALSE(lobbyState().IsLobbyRecommendNew);
  tap("btn_add");
  EXPECT_THAT(FriendManager::instance()._lstRecommendedFriend, SizeIs(9));
  while (sees("btn_add")) {
    tap("btn_add");
    pass(1);
  }
  EXPECT_TRUE(shows("@friends_none_suggested"));
  tap("btn_recommender");
  picture("recommendations");
  const size_t mails = player().state<servers::Mailbox>().mails.size();
  tap("target_01/btn");
  EXPECT_EQ(player().state<servers::Mailbox>().mails.size(), mails + 1);
  EXPECT_TRUE(shows("Claimed"));
  back();
  EXPECT_TRUE(sees("tab1"));
}

TEST_F(Community, GiftPointsBuyAPresentOutOfOneOfTheBoxes) {
  const int64_t before = player().wallet.social_value;
  openFriends();
  tap("btn_get");
  picture("present_popup");
  tap("btn_view");
  picture("best_presents");
  back();
  tap("btn_gacha");
  picture("present_boxes");
  tap("gift2");
  pass(1.3);
  picture("present_open");
  EXPECT_EQ(player().wallet.social_value, before - 50);
  EXPECT_EQ(textOf("GiftPointInfo/lblTodayCountValue"), "9");
  tap("popup_draw/btn_ok");
  EXPECT_TRUE(shows("Your present is in the mailbox"));

  servers().refuse<P_CG_BUY_GIFT_MALL>(PACKET_ERROR_CODE::ERROR_RECOMMEND_USER);
  tap("btn_gacha");
  tap("gift1");
  pass(1);
  servers().restore();
  tap("gift1");
  pass(1.5);
  tap("popup_draw/btn_ok");
  pass(0.5);
  for (int i = 0; i < 8; ++i) {
    tap("btn_gacha");
    tap("gift1");
    pass(1.5);
    tap("popup_draw/btn_ok");
    pass(0.5);
  }
  global().ownRecords().WalletInfo.social_value = 0;
  tap("btn_gacha");
  EXPECT_TRUE(shows("@GP_REWARD_BUY_LIMIT")) << "more points wouldn't help";
}

TEST_F(Community, TheLobbySuggestsThePartnerOfAMatchOfTeams) {
  const servers::Player& partner = servers().person(70);
  gameState<FriendSuggestion>()._requestFriends = {partner.userInfo, 0};
  go(SCENE_CHANNEL);
  go(SCENE_LOBBY);
  waitFor("Would you like to be friends");
  picture("friend_suggested");
  tap("button/ok");
  EXPECT_TRUE(shows("You have asked"));
  EXPECT_EQ(popups(), 0);
  EXPECT_FALSE(gameState<FriendSuggestion>()._requestFriends);
  gameState<FriendSuggestion>()._requestFriends = {partner.userInfo, 0};
  go(SCENE_CHANNEL);
  go(SCENE_LOBBY);
  pass(5);
  EXPECT_EQ(popups(), 0) << "the partner has been asked already";
}

TEST_F(Community, ANewDayBringsNewPresentsToWhoIsThere) {
  constexpr int64_t halfDay = 43200;
  servers().clock.set(servers().clock.now() / halfDay * halfDay + halfDay - 60);
  restart();
  openFriends();
  tap("btn_get");
  tap("btn_gacha");
  tap("gift1");
  pass(1.5);
  tap("popup_draw/btn_ok");
  EXPECT_EQ(textOf("GiftPointInfo/lblTodayCountValue"), "9");
  pass(60);
  EXPECT_EQ(textOf("GiftPointInfo/lblTodayCountValue"), "10");
}

struct CommunityInKorean : Community {
  CommunityInKorean() {
    language = "kr";
    account = servers::AccountKind::hoarder;
  }
};
TEST_F(CommunityInKorean, ItsTextsFit) {
  openFriends();
  picture("friends_kr");
  for (const char* tab : {"tab2", "tab3", "tab4"}) tap(tab);
  picture("friends_search_kr");
  tap("btn_recommender");
  picture("recommendations_kr");
  back();
  tap("btn_get");
  picture("present_kr");
}

struct NewInTown : Community {
  NewInTown() { account = servers::AccountKind::newPlayer; }
};
TEST_F(NewInTown, NamesWhoBroughtThem) {
  Other bob(servers(), "Bob");
  bob.account.userInfo.exp = 100'000'000;
  const auto& presents = bob.account.state<servers::Mailbox>().mails;
  const size_t before = presents.size();
  openFriends();
  tap("tab4");
  find("Bob");
  tap("btn_add_recommend");
  picture("recommender");
  tap("btn_ok");
  EXPECT_TRUE(shows("You have named Bob"));
  EXPECT_THAT(player().state<servers::Mailbox>().mails, testing::Not(testing::IsEmpty()));
  EXPECT_EQ(presents.size(), before + 1) << "both get one";
  tap("btn_add_recommend_inactive");
  EXPECT_TRUE(shows("only once"));
}

}  // namespace
