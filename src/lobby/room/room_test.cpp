#include <map>

#include "app/friend_manager.h"
#include "app/game_global.h"
#include "app/guild_manager.h"
#include "app/privileges.h"
#include "data/records/rows_attendance.h"
#include "data/tables/data_manager.h"
#include "lobby/match_setting/game_setting_arg.h"
#include "lobby/room/room_kind.h"
#include "match/core/ingame_main.h"
#include "net/messages/lobby.h"
#include "net/messages/login.h"
#include "net/messages/match_turn.h"
#include "net/messages/matching.h"
#include "net/messages/story.h"
#include "servers/friends.h"
#include "servers/guild.h"
#include "servers/match/hosted_match.h"
#include "servers/test_client.h"
#include "servers/tournament.h"
#include "testing/quick_taps.h"
#include "testing/random_player.h"
#include "text/text_of.h"
#include "ui/direct_move_manager.h"
#include "ui/popup_info.h"
#include "ui/popup_types.h"
#include "widgets/texture.h"

namespace {

using Type = Define::PLAY_TYPE;

// Somebody at another device.
struct Friend {
  Friend(servers::Servers& servers, const char* name) : client(servers), account(client.logIn(name)) {
    account.userInfo.nickName = name;
    for (servers::Player* other : servers.accounts()) servers::befriend(account, *other);
  }
  void join() {  // by the last invitation
    P_CG_JOIN_HOST request;
    while (const auto message = client.next())
      if (const auto* offer = message->asIf<P_GC_SUGGEST_GUEST>()) {
        request.hostID = offer->hostID;
        request.pt = offer->pt;
        request.mapID = offer->mapID;
      }
    client.send(request);
  }
  void invite(int64_t guest, int32_t playType) {
    P_CG_INVITE_GUEST request;
    request.accountSeq = guest;
    request.pt = playType;
    request.mapID = 1;
    request.slot = 1;
    client.send(request);
  }
  void startMatch(int32_t playType) {
    P_CG_AUTO_MATCH request;
    request.playType = playType;
    request.mapID = 1;
    client.send(request);
  }
  servers::TestClient client;
  servers::Player& account;
};

struct Room : Playing {
  void host(int32_t playType) {
    global().chooseMatch(playType, 1);
    global().hostRoom({});
    go(SCENE_ROOM);
  }
  void invite(const char* seat, const char* name) {
    tap(std::string(seat) + "/btn_friend");
    scrollTo("ScrollViewFriend", {"btn_invite", name});
    tap({"btn_invite", name});
  }
  void leave() {  // without waiting for the server
    engine::Input::get().press(engine::Key::escape);
    frame();
  }
  void awaitMatchWith(Friend& other) {
    waitUntil([this] { return scene() == SCENE_GAME && world().findComponent<ingame_main>(); });
    ASSERT_TRUE(servers::HostedMatch::of(player()));
    EXPECT_EQ(servers::HostedMatch::of(player()), servers::HostedMatch::of(other.account));
    waitUntil([] { return !global().IsLockPacket(); });
  }
};

TEST_F(Room, TheHostInvitesAFriendAndTheyPlay) {
  Friend bob(servers(), "Bob");
  host(Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_2);
  picture("room");
  EXPECT_TRUE(sees("User3/lock"));
  tap("btn_friend");
  picture("room_friends");
  tap({"btn_invite", "Bob"});
  EXPECT_TRUE(shows(text::of("ROOM_INVITE", "Bob")));

  tap("btn_friend");
  EXPECT_FALSE(sees({"btn_invite", "Bob"}));
  EXPECT_TRUE(sees("btn_wait"));
  servers().replace("/guild/GuildUserInfoList",
                    [](const servers::WebRequest&) { return servers::success(); });
  tap("@room_tab_guild");
  EXPECT_TRUE(shows("@room_no_members"));
  bob.join();
  waitFor("@room_starts_in");
  pass(1);
  picture("room_counting");
  EXPECT_FALSE(sees("tab1"));
  awaitMatchWith(bob);
  EXPECT_EQ(servers().heard<P_CG_AUTO_MATCH>().size(), 1u);
}

// The servers end such a search, and the host leaves it also where they don't.
TEST_F(Room, WhoLosesTheirPartnerDuringTheCountIsGivenNoStranger) {
  Friend bob(servers(), "Bob");
  for (const bool doServersEndIt : {true, false}) {
    if (!doServersEndIt) servers().replace([](servers::Player&, const P_CG_AUTO_MATCH&) {});
    host(Type::PLAY_TYPE_GRADE_TEAM_4_ROOKIE);
    invite("User2", "Bob");
    bob.join();
    waitFor("@room_starts_in");
    pass(1);
    bob.client.send(P_CG_LEAVE_MATCH());
    waitFor(doServersEndIt ? "@r_MNC_MATCHING_BREAKED" : "@room_search_left");
    pass(1);
    picture("room_partner_left" + std::to_string(doServersEndIt));
    tap("btn_ok");
    waitUntil([this] { return scene() == SCENE_LOBBY; });
    pass(20);
    EXPECT_EQ(scene(), SCENE_LOBBY);
    EXPECT_FALSE(servers::HostedMatch::of(player()));
  }
}

TEST_F(Room, WhoWaitsIsWarnedOnceTheirOwnMatchComesNear) {
  Friend bob(servers(), "Bob");
  auto& cup = servers().state<servers::Cup>();
  cup.apply(player());
  pass(1);
  host(Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_2);
  invite("User2", "Bob");
  pass(3);
  EXPECT_EQ(popups(), 0);
  const std::string question = text::of("Tournament_40");
  cup.moveOn(300);
  waitFor(question);
  pass(0.5);
  picture("room_near_match");
  bob.join();
  pass(8);
  EXPECT_TRUE(servers().heard<P_CG_AUTO_MATCH>().empty()) << "the player hasn't answered";
  tap("btn_ok");
  waitFor("@room_starts_in");
  awaitMatchWith(bob);
}

TEST_F(Room, WhoIsWarnedOfTheirOwnMatchCanLeave) {
  auto& cup = servers().state<servers::Cup>();
  cup.apply(player());
  pass(1);
  host(Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_2);
  cup.moveOn(300);
  waitFor(text::of("Tournament_40"));
  tap("btn_cancel");
  waitUntil([this] { return scene() == SCENE_LOBBY; });
}

TEST_F(Room, WhoIsWarnedOfAMatchThatIsCalledOffStays) {
  auto& cup = servers().state<servers::Cup>();
  cup.apply(player());
  pass(1);
  host(Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_2);
  cup.moveOn(300);
  waitFor(text::of("Tournament_40"));
  cup.end();
  waitFor("has been cancelled");
  tap("btn_ok");
  pass(2);
  EXPECT_EQ(scene(), SCENE_ROOM);
}

TEST_F(Room, TheServersOwnPeopleAcceptAndPlay) {
  host(Type::PLAY_TYPE_FREE_TEAM_INVITE_4);
  const auto inviteAnybody = [this](const char* seat) {
    tap(std::string(seat) + "/btn_friend");
    tap("@room_tab_guild");
    tap("btn_invite");
    pass(3);
  };
  for (const char* seat : {"User2", "User3", "User4"}) {
    inviteAnybody(seat);
    picture(seat);
  }
  waitUntil([this] { return scene() == SCENE_GAME && world().findComponent<ingame_main>(); });
  EXPECT_TRUE(servers::HostedMatch::of(player()));
}

TEST_F(Room, ShowsSkinsAndKeepsThePlayerFromTheHudsMenus) {
  global().ownRecords().EquipInfo.decoEquipInfo.ids[Define::DECO_TYPE::CHARACTER_SKIN - 1] = 6;
  host(Type::PLAY_TYPE_GRADE_TEAM_4_ROOKIE);
  EXPECT_THAT(the("User1/char_00").get<widget::Texture>()->path(), testing::EndsWith("portrait_fox_2"));
  for (const char* button : {"btn_setting", "btn_gold", "gold/ico/picture"}) {
    tap(button);
    EXPECT_TRUE(shows("@CANNOT_USE_HUD_MENU"));
    EXPECT_EQ(popups(), 0);
  }
  tap("btn_topaz");
  EXPECT_EQ(popups(), 1);
}

TEST_F(Room, ASeatThatIsLeftIsOfferedAgain) {
  Friend bob(servers(), "Bob"), eve(servers(), "Eve");
  host(Type::PLAY_TYPE_FREE_TEAM_INVITE_4);
  invite("User3", "Bob");
  bob.join();
  pass(4);
  picture("room_teams");
  EXPECT_EQ(textOf("User3/name"), "Bob");
  tap("User2/btn_friend");
  EXPECT_FALSE(sees({"btn_wait", "Bob"}));
  back();
  bob.client.send(P_CG_LEAVE_MATCH());
  pass(0.5);
  invite("User3", "Eve");
  eve.join();
  pass(0.5);
  EXPECT_EQ(textOf("User3/name"), "Eve");
  EXPECT_FALSE(shows("@room_starts_in"));
  back();
  waitUntil([this] { return scene() == SCENE_LOBBY; });
  EXPECT_TRUE(global().Users.empty());
}

TEST_F(Room, APairGoesOnToSearchForOpponents) {
  Friend bob(servers(), "Bob");
  servers().delay<P_CG_AUTO_MATCH>(4);
  host(Type::PLAY_TYPE_GRADE_TEAM_4_ROOKIE);
  picture("room_pair");
  invite("User2", "Bob");
  bob.join();
  waitFor("@matching_flip_1");
  awaitMatchWith(bob);
}

TEST_F(Room, ThatIsBeingLeftStartsNoMatch) {
  Friend bob(servers(), "Bob");
  servers().delay<P_CG_LEAVE_MATCH>(servers::Servers::forever);
  host(Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_2);
  invite("User2", "Bob");
  leave();
  bob.join();
  pass(25);
  EXPECT_TRUE(global().IsRoomUser(bob.account.id));
  waitFor("@web_not_reached");
  tap("btn_ok");
  servers().restore();
  servers().delay<P_CG_LEAVE_MATCH>(3);
  leave();
  waitUntil([this] { return scene() == SCENE_LOBBY; });
  pass(5);
  EXPECT_THAT(servers().heard<P_CG_AUTO_MATCH>(), testing::IsEmpty());
}

TEST_F(Room, APairThatIsLeftOnceItsCountRunsLooksForNobody) {
  Friend bob(servers(), "Bob");
  servers().delay<P_CG_AUTO_MATCH>(6);
  servers().delay<P_CG_LEAVE_MATCH>(6);
  host(Type::PLAY_TYPE_GRADE_TEAM_4_ROOKIE);
  invite("User2", "Bob");
  bob.join();
  waitFor("@room_starts_in");
  pass(1);
  leave();
  pass(4.5);
  EXPECT_FALSE(shows("@matching_flip_1"));
  waitUntil([this] { return scene() == SCENE_LOBBY; });
  pass(10);
  EXPECT_EQ(scene(), SCENE_LOBBY);
}

TEST_F(Room, WhoIsRefusedAMatchOrASeatIsToldAndLedOut) {
  Friend bob(servers(), "Bob");
  servers().replace([](servers::Player& host, const P_CG_AUTO_MATCH&) {
    P_GC_MATCHING_NOTICE refusal;
    refusal.cause = Define::MatchingNoticeCause::MNC_VEY_UNSUITABLE;
    host.send(refusal);
  });
  host(Type::PLAY_TYPE_GRADE_TEAM_4_ROOKIE);
  invite("User2", "Bob");
  bob.join();
  waitFor("@r_MNC_VEY_UNSUITABLE");
  pass(7);
  picture("pair_refused");
  EXPECT_EQ(popups(), 1) << "nobody looks for opponents";
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_LOBBY; });

  servers().replace([](servers::Player& guest, const P_CG_JOIN_HOST&) {
    P_GC_MATCHING_NOTICE refusal;
    refusal.cause = Define::MatchingNoticeCause::MNC_VEY_UNSUITABLE;
    guest.send(refusal);
  });
  bob.client.send(P_CG_LEAVE_MATCH());
  pass(1);
  bob.invite(player().id, Type::PLAY_TYPE_GRADE_TEAM_4_ROOKIE);
  tap("@room_accept");
  tap("btn_grid/btn_start");
  pass(3);
  picture("guest_refused");
  EXPECT_TRUE(shows("@r_MNC_VEY_UNSUITABLE"));
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_LOBBY; });
}

TEST_F(Room, OfAGuildTakesOnlyMembersWhoMayPlay) {
  Friend bob(servers(), "Bob");
  GuildUserInfo& known = guild()._lstGuildUserInfo.emplace_back();
  known.account_seq = bob.account.id;
  known.nickname = "Bob";
  servers().replace("/guild/GuildUserInfoList", [id = bob.account.id](const servers::WebRequest&) {
    const auto member = [](int64_t account, const char* name, int64_t matches, bool takesPart) {
      return boost::json::object{{"account_seq", account},   {"nickname", name},
                                 {"login_time", 1},          {"iteminfo_char_ID", 1},
                                 {"LadderPlayCnt", matches}, {"participate_guild_game", takesPart}};
    };
    return servers::success(
        {{"lstGuildUserInfo", boost::json::array{member(71, "Fresh", 4, true), member(72, "Idle", 9, false),
                                                 member(id, "Bob", 9, true)}}});
  });
  gameState<AgitData>().guestAcountSeq = bob.account.id;
  host(Type::PLAY_TYPE_GRADE_TEAM_4_GUILD_MINOR);
  EXPECT_TRUE(shows(text::of("ROOM_INVITE", "Bob")));
  tap("btn_friend");
  tap("@room_tab_friends");
  EXPECT_TRUE(shows("@GUILD_TAB_ERROR1"));
  EXPECT_FALSE(shows("Idle"));
  tap({"btn_invite", "Fresh"});
  EXPECT_TRUE(shows("@cannot_guild_match"));
  EXPECT_EQ(servers().heard<P_CG_INVITE_GUEST>().size(), 1u);
}

TEST_F(Room, AGuestWhoWasPickedForAMatchThatWasGivenUpIsNotInvited) {
  Friend bob(servers(), "Bob");
  GuildUserInfo& known = guild()._lstGuildUserInfo.emplace_back();
  known.account_seq = bob.account.id;
  known.nickname = "Bob";
  gameState<AgitData>().guestAcountSeq = bob.account.id;
  open({.popupType = PopupType::POPUP_GAME_SETTING,
        .arg = GameSettingArg{._selectPlayType = SELECT_PLAY_TYPE::MATCH_TEAM, ._isHost = true}});
  tap("top/btn_close");
  host(Type::PLAY_TYPE_FREE_TEAM_INVITE_4);
  EXPECT_FALSE(shows("You have invited Bob."));
}

TEST_F(Room, AListThatWasLostIsAskedForAgain) {
  servers().replace("/guild/GuildUserInfoList", [](const auto&) { return servers::WebReply{.status = 500}; });
  host(Type::PLAY_TYPE_FREE_TEAM_INVITE_4);
  tap("User2/btn_friend");
  tap("@room_tab_guild");
  waitFor("@web_not_reached");
  tap("Anchor/btn_ok");
  EXPECT_TRUE(shows("@loading")) << "there may be some";
  servers().restore();
  tap("@room_tab_friends");
  tap("@room_tab_guild");
  EXPECT_TRUE(canTap("btn_invite"));
}

TEST_F(Room, WhoHasNoFriendsWaitsForTheirListOnce) {
  servers().replace("/friend/GetAllFriendList",
                    [](const auto&) { return servers::success({{"lstUserInfo", boost::json::array()}}); });
  host(Type::PLAY_TYPE_FREE_TEAM_INVITE_4);
  tap("User2/btn_friend");
  pass(0.5);
  const size_t asked = servers().heard("/friend/GetAllFriendList").size();
  tap("@room_tab_guild");
  tap("@room_tab_friends");
  pass(0.5);
  EXPECT_EQ(servers().heard("/friend/GetAllFriendList").size(), asked);
}

TEST_F(Room, IsKeptWhenAFriendPlaysInATournament) {
  host(Type::PLAY_TYPE_FREE_TEAM_INVITE_4);
  for (const auto& [cause, told] :
       {std::pair{Define::MatchingNoticeCause::MNC_GUEST_IS_TOURNAMENT_PLAYER, "in a tournament"},
        {Define::MatchingNoticeCause::MNC_GUEST_IS_LEAGUE_TOURNAMENT_PLAYER, "in a league tournament"}}) {
    P_GC_MATCHING_NOTICE refusal;
    refusal.cause = cause;
    player().send(refusal);
    pass(0.5);
    EXPECT_TRUE(shows(told));
    pass(3);
    EXPECT_EQ(scene(), SCENE_ROOM);
  }
}

TEST_F(Room, AnInvitationIsDeclinedOrRunsOut) {
  Friend bob(servers(), "Bob");
  bob.invite(player().id, Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_2);
  waitFor("Bob invites you");
  pass(0.5);
  picture("invitation");
  bob.invite(player().id, Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_2);
  pass(0.5);
  EXPECT_EQ(popups(), 1);
  tap("@room_decline");
  EXPECT_EQ(popups(), 0);
  bob.client.send(P_CG_LEAVE_MATCH());
  bob.invite(player().id, Type::PLAY_TYPE_GRADE_TEAM_4_ROOKIE);
  waitFor("Ranked match");
  tapAt({20, 360});
  EXPECT_EQ(popups(), 1) << "the tap was meant for the lobby";
  back();
  EXPECT_EQ(popups(), 0);

  P_GC_SUGGEST_GUEST offer;
  offer.pt = Type::PLAY_TYPE_GRADE_TEAM_4_GUILD_MINOR;
  offer.mapID = 1;
  offer.hostID = 5;
  player().send(offer);
  pass(1);
  EXPECT_EQ(popups(), 0) << "from a stranger";
  offer.hostID = bob.account.id;
  open({.popupType = PopupType::GUEST_INVITE, .arg = offer, .scriptName = "POPUP_common_popup_guild_invite"});
  picture("invitation_guild");
  pass(28);
  EXPECT_TRUE(shows("Bob invites you"));
  pass(3);
  EXPECT_EQ(popups(), 0);
}

TEST_F(Room, WhoInvitesWithoutEndDoesNotBlockTheLobby) {
  Friend bob(servers(), "Bob");
  int windows = 0;
  for (int i = 0; i < 100; ++i) {
    bob.invite(player().id, Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_2);
    pass(0.2);
    bob.client.send(P_CG_LEAVE_MATCH());
    if (popups() == 0) continue;
    ++windows;
    back();
    pass(0.2);
  }
  EXPECT_GE(windows, 2) << "a friend may ask again";
  EXPECT_LE(windows, 6);
}

TEST_F(Room, StrangersWhoInviteKeepNoNewFriendsInvitationAway) {
  servers::Guild& guild = *servers::guilds(servers()).of(player());  // sample accounts share one
  const auto invite = [&](servers::TestClient& client) {
    P_CG_INVITE_GUEST offer;
    offer.accountSeq = player().id;
    offer.pt = Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_2;
    offer.mapID = offer.slot = 1;
    client.send(offer);
    pass(1);
  };
  for (const char* name : {"one", "two", "three"}) {
    servers::TestClient client(servers());
    servers::guilds(servers()).leave(guild, client.logIn(name));
    for (int i = 0; i < 2; ++i) {
      invite(client);
      client.send(P_CG_LEAVE_MATCH());
    }
  }
  servers::TestClient client(servers());
  servers::Player& bob = client.logIn("bob");
  bob.userInfo.nickName = "Bob";
  servers::guilds(servers()).leave(guild, bob);
  FriendManager::SendRequestFriend(bob.id);
  pass(1);
  servers::befriend(bob, player());  // he has said yes
  invite(client);
  waitFor("Bob invites you", 5);
}

TEST_F(Room, AHostWhoGoesOnToAnotherMatchTakesTheInvitationBack) {
  Friend bob(servers(), "Bob");
  constexpr auto friendly = Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_2,
                 ranked = Type::PLAY_TYPE_GRADE_TEAM_4_ROOKIE;
  const auto offer = [&](int32_t playType) {
    bob.client.send(P_CG_LEAVE_MATCH());
    bob.invite(player().id, playType);
    pass(1);
  };
  offer(ranked);
  offer(friendly);
  EXPECT_TRUE(shows("Friendly match") && !shows("Ranked match"));
  tap("@room_accept");
  waitFor("@match_no_stake");
  offer(ranked);
  picture("invitation_replaced");
  EXPECT_TRUE(shows("Ranked match") && !shows("@match_no_stake"));
  offer(friendly);
  EXPECT_EQ(popups(), 0) << "they have asked too often";
}

TEST_F(Room, ATapOnAnInvitationThatIsTakenBackAnswersNothingBelow) {
  Friend bob(servers(), "Bob");
  bool isPaid = false;
  open({.message = "Pay?", .okAction = [&] { isPaid = true; }});
  const engine::Vec2 place = sight::middleOf(the("btn_ok"));
  P_GC_SUGGEST_GUEST offer;
  offer.pt = Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_2;
  offer.hostID = bob.account.id;
  for (const int32_t map : {1, 2, 1}) {
    offer.mapID = map;
    player().send(offer);
    pass(1);
  }
  ASSERT_EQ(popups(), 2);
  offer.mapID = 2;
  player().send(offer);
  pass(0.3);  // once more than opens a window
  ASSERT_EQ(popups(), 1);
  tapWithoutWaiting(*this, place);
  pass(0.5);
  EXPECT_FALSE(isPaid);
  tap("btn_ok");
  EXPECT_TRUE(isPaid);
}

TEST_F(Room, NoFriendInvitesIntoTheNationalWar) {
  Friend bob(servers(), "Bob");
  P_GC_SUGGEST_GUEST offer;
  offer.hostID = bob.account.id;
  offer.mapID = 1;
  offer.pt = Type::PLAY_TYPE_NATIONAL_WAR_TEAM;
  player().send(offer);
  pass(1);
  EXPECT_EQ(popups(), 0);
}

TEST_F(Room, ManyWhoInviteTogetherDoNotBlockTheLobbyEither) {
  std::vector<std::unique_ptr<Friend>> mates;
  for (const char* name : {"Ann", "Bob", "Cal", "Dan", "Eve", "Fay", "Gil", "Hal", "Ida", "Jon"})
    mates.push_back(std::make_unique<Friend>(servers(), name));
  restart();
  int windows = 0;
  for (int i = 0; i < 30; ++i) {
    mates[i % 10]->invite(player().id, Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_2);
    pass(0.5);
    mates[i % 10]->client.send(P_CG_LEAVE_MATCH());
    if (popups() > 0) {
      ++windows;
      back();
      pass(0.2);
    }
  }
  EXPECT_GE(windows, 3);
  EXPECT_LE(windows, 6);
}

TEST_F(Room, StrangersWhoInviteHaveNobodyLookThemUp) {
  const size_t asked = servers().heard("/friend/GetAllFriendList").size();
  P_GC_SUGGEST_GUEST offer;
  offer.pt = Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_2;
  offer.mapID = 1;
  for (offer.hostID = 100; offer.hostID < 130; ++offer.hostID) {
    player().send(offer);
    pass(0.1);
    EXPECT_FALSE(sees("waiting")) << offer.hostID;
  }
  EXPECT_LE(servers().heard("/friend/GetAllFriendList").size(), asked + 2);
  for (int seconds = 0; seconds < 60; ++seconds) {
    player().send(offer);
    pass(1);
  }
  EXPECT_LE(servers().heard("/friend/GetAllFriendList").size(), asked + 6)
      << "each is a question to two services";
}

TEST_F(Room, AGuestJoinsWhoseInvitationWasAcceptedAndTheyPlay) {
  Friend bob(servers(), "Bob"), eve(servers(), "Eve");
  bob.invite(player().id, Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_2);
  waitFor(text::of("ROOM_INVITE_CONFIRM", "Bob"));
  eve.invite(player().id, Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_3);
  pass(0.5);
  tap("@room_accept");
  tap("btn_grid/btn_start");
  waitUntil([this] { return scene() == SCENE_ROOM; });
  waitFor("@room_starts_in");
  picture("room_guest");
  EXPECT_EQ(textOf("User1/name"), "Bob");
  EXPECT_THAT(servers().heard<P_CG_AUTO_MATCH>(), testing::IsEmpty());
  bob.startMatch(Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_2);
  awaitMatchWith(bob);
}

TEST_F(Room, AGuestWhoSkipsTheLessonOnTheWayIsNotLedAway) {
  Friend bob(servers(), "Bob");
  global()
      .ownRecords()
      .privilegeInfo.tutorial[tables().GetTutorial("tutorial_instance_item")->tutorialIndex] = 0;
  bob.invite(player().id, Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_2);
  tap("@room_accept");
  pass(1);
  picture("room_guest_lesson");
  EXPECT_FALSE(canTap("btn_grid/btn_start"));
  tap("GUIDE_TUTORIAL/btn_skip");
  tap("btn_grid/btn_start");
  waitUntil([this] { return scene() == SCENE_ROOM; });
  EXPECT_EQ(servers().heard<P_CG_SKIP_TUTORIAL>().size(), 1u);
}

TEST_F(Room, AGuestWhoGoesElsewhereIsInvitedNoMore) {
  Friend bob(servers(), "Bob");
  bob.invite(player().id, Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_2);
  tap("@room_accept");
  waitFor("@match_no_stake");
  DirectMoveManager::Instance().StartMove(DirectMoveManager::COMMON, DirectMoveManager::Move::OPTION_POPUP);
  pass(1);
  back();
  open(PopupType::HALL_OF_FAME);
  tap({"btn_replay", "Summer Night Cup"});
  waitUntil([this] { return scene() == SCENE_GAME; });
}

TEST_F(Room, AGuestComesAlongWhoDidNotLearnOfTheOthersInTime) {
  Friend bob(servers(), "Bob");
  bob.invite(player().id, Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_2);
  tap("@room_accept");
  servers().replace([](servers::Player&, const P_CG_USER_INFO&) {});
  tap("btn_grid/btn_start");
  waitUntil([&] { return scene() == SCENE_ROOM && global().IsRoomUser(bob.account.id); });
  bob.startMatch(Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_2);
  waitFor("@room_starts_in");
  pass(0.5);
  picture("room_guest_late");
  EXPECT_EQ(textOf("User1/name"), "Bob");
  awaitMatchWith(bob);
}

TEST_F(Room, AGuestIsToldWhenTheHostLeaves) {
  Friend bob(servers(), "Bob");
  bob.invite(player().id, Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_3);
  tap("@room_accept");
  tap("btn_grid/btn_start");
  waitUntil([this] { return scene() == SCENE_ROOM; });
  EXPECT_FALSE(sees("btn_friend"));
  bob.client.send(P_CG_LEAVE_MATCH());
  waitFor("@r_MNC_HOST_GONE");
  pass(1);
  EXPECT_TRUE(shows("@r_MNC_HOST_GONE"));
  tap("OK");
  waitUntil([this] { return scene() == SCENE_LOBBY; });
}

// Each taps "Play again", and one of them is quicker.
TEST_F(Room, FriendsWhoBothPlayAgainMeet) {
  constexpr auto friendly = Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_2;
  enum class Bob { isFirst, isSecond, isInvitedToo };
  Friend bob(servers(), "Bob");
  host(friendly);
  invite("User2", "Bob");
  bob.join();
  for (const Bob order : {Bob::isFirst, Bob::isSecond, Bob::isInvitedToo}) {
    awaitMatchWith(bob);
    bob.client.send(P_CG_LOADING_SUCCESS());
    pass(1);
    bob.client.send(P_CG_EXIT_PLAY());
    waitFor("@match_again", 60);
    pass(2);
    if (order == Bob::isFirst) bob.invite(player().id, friendly);
    tap("@match_again");
    tap("btn_ok");
    waitUntil([this] { return scene() == SCENE_CHANNEL && popups() == 1; });
    if (order != Bob::isFirst) {
      tap("btn_grid/btn_start");
      waitUntil([this] { return scene() == SCENE_ROOM; });
      bob.invite(player().id, friendly);
      pass(1);
      picture("room_invited_elsewhere");
      EXPECT_TRUE(shows(text::of("room_invited_elsewhere", "Bob")));
      pass(5);
      if (order == Bob::isInvitedToo) {
        invite("User2", "Bob");
        EXPECT_TRUE(shows(text::of("room_invited_elsewhere", "Bob")));
      }
      tap("btn_back");
    }
    waitFor(text::of("ROOM_INVITE_CONFIRM", "Bob"));
    picture("invited_again");
    tap("@room_accept");
    tap("btn_grid/btn_start");
    waitFor("@room_starts_in");
    bob.startMatch(friendly);
  }
  awaitMatchWith(bob);
}

TEST_F(Room, NobodyIsAskedAboutAFriendWhoHasLongGone) {
  constexpr auto friendly = Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_2;
  Friend bob(servers(), "Bob");
  host(friendly);
  bob.invite(player().id, friendly);
  waitFor(text::of("room_invited_elsewhere", "Bob"));
  bob.client.send(P_CG_LEAVE_MATCH());
  pass(90);
  tap("btn_back");
  waitUntil([this] { return scene() == SCENE_LOBBY; });
  pass(3);
  EXPECT_EQ(popups(), 0);
}

struct RoomAtRandom : RandomPlayer {};

TEST_F(RoomAtRandom, FromTheChannelsOn) {
  for (const unsigned seed : {1, 2, 3}) {
    restart();
    go(SCENE_CHANNEL);
    if (seed != 1) {
      tap("btn_02");
      tap("btn_start");
    }
    playAtRandom(seed, 40);
  }
}

TEST_F(Room, WithoutAnInvitationLeadsBack) {
  expectError("joinRoomInfo == null");
  global().ChangeScene(SCENE_ROOM);
  pass(1);
  EXPECT_EQ(scene(), SCENE_LOBBY);
}

TEST_F(Room, IsGivenUpForATournamentsMatch) {
  auto& cup = servers().state<servers::Cup>();
  Friend bob(servers(), "Bob");
  cup.apply(player());
  cup.moveOn(cup.info.timestampForStageBegin[3] - 5 - servers().clock.now());
  pass(1);
  host(Type::PLAY_TYPE_FREE_TEAM_INVITE_4);
  tap("btn_ok");
  pass(0.5);
  invite("User3", "Bob");
  waitFor("@Tournament_73", 30);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_TOURNAMENT_ROOM; });
  pass(3);
  picture("called_from_room");
  EXPECT_EQ(scene(), SCENE_TOURNAMENT_ROOM);
  tap("Match_Start_Button");
  waitUntil([this] { return scene() == SCENE_GAME; });
}

}  // namespace
