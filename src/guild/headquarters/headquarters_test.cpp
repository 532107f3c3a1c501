#include "app/game_global.h"
#include "app/guild_manager.h"
#include "app/schedules.h"
#include "core/player_options.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_guild.h"
#include "data/records/rows_guild_activity.h"
#include "data/tables/data_manager.h"
#include "data/tables/test_rows.h"
#include "engine/draw.h"
#include "guild/headquarters/agit_map.h"
#include "guild/headquarters/gui_agit.h"
#include "guild/shared/guild_requests.h"
#include "guild/shared/test_headquarters.h"
#include "items/owned/inventory.h"
#include "items/owned/mailbox.h"
#include "net/messages/chat.h"
#include "net/messages/guild.h"
#include "net/messages/guild_dispatch.h"
#include "net/messages/guild_raid.h"
#include "net/messages/guild_shop.h"
#include "servers/guild_life.h"
#include "servers/guild_raid.h"
#include "servers/mailbox.h"
#include "servers/missions.h"
#include "servers/trade.h"
#include "society/chat/guild_chat_manager.h"
#include "testing/random_player.h"
#include "ui/direct_move_manager.h"
#include "ui/gui_manager.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "widgets/button.h"
#include "widgets/measure.h"
#include "widgets/texture.h"

namespace {

using servers::Guild;
using testing::ElementsAre;
using testing::SizeIs;

constexpr int64_t day = TimeManager::DAY_SEC;

struct Headquarters : GuildVisits {
  servers::GuildMember& self() { return *guild().member(player().id); }
  std::string ownName() { return player().userInfo.nickName.str(); }

  void tapSkin(std::string_view picture) {
    for (const auto& icon : the("menu_skin_inven").allInChildren<widget::Texture>())
      if (icon->path().ends_with(picture)) {
        tap(icon->object().parent());
        return pass(1);
      }
    FAIL() << picture;
  }
  void playForGuild(int matches) {
    servers::countMission(player(), Define::MISSION_LOG_TYPE::MLT_PLAY_TYPE_GRADE_AND_GUILD, matches);
  }
  void comeOnline(int64_t account) {
    P_HC_GUILD_NOTIFICATION_LOGIN news;
    news.accountSeq = account;
    GuildChatManager::Instance().On_HC_GUILD_NOTIFICATION_LOGIN(news);
  }
  void goOffline(int64_t account) {
    P_HC_GUILD_NOTIFICATION_LOGOUT news;
    news.accountSeq = account;
    GuildChatManager::Instance().On_HC_GUILD_NOTIFICATION_LOGOUT(news);
  }
  std::string placeOf(int64_t account) {
    const auto* place = the("AGIT_MAP_MEADOW").get<AgitMap>()->blockOf(account);
    return place ? place->object().name() : "";
  }
};

TEST_F(Headquarters, ShowsWhoIsThereAndClosesItsSidePanel) {
  enter();
  picture("headquarters");
  EXPECT_TRUE(shows(guild().name) && shows(ownName()) && shows(nameOf(guild().members[1].accountSeq)));
  tap("btn_guild_area_close");
  pass(1);
  picture("headquarters_map");
  EXPECT_FALSE(canTap("btn_donation"));
}

TEST_F(Headquarters, ThePlayerStandsInSightOnAWideScreen) {
  engine::Screen::resize(1600, 720);
  go(SCENE_GUILD_AGIT);
  pass(5);
  the("btn_guild_go").find("btn_guild_go")->setActive(true);
  pass(0.1);
  picture("headquarters_guide");
  endGuide();
  picture("headquarters_wide");
  EXPECT_TRUE(canTap(placeOf(player().id) + "/collider_character"));
}

TEST_F(Headquarters, ThePictureCoversAWindowThatGrows) {
  engine::Screen::resize(1280, 576);
  enter();
  engine::Screen::resize(1280, 960);
  pass(0.1);
  picture("headquarters_grown");
  EXPECT_GE(widget::worldBounds(the("pivots/agit_bg")).max.y, 1);
}

TEST_F(Headquarters, AHeldMemberGoesToTheFreePlaceThatIsTapped) {
  enter();
  tap("btn_guild_area_close");
  pass(1);
  const std::string before = placeOf(player().id);
  hold(before + "/collider_character", 0.5);
  picture("picked_up");
  EXPECT_TRUE(shows("@agit_move"));
  const auto places = the("pivotMap").allInChildren<Block_AgitPlayer>();
  const auto goal = std::ranges::find_if(places, [&](const auto& one) {
    return !one->player && canTap(one->object().name() + "/collider_block");
  });
  ASSERT_NE(goal, places.end());
  const std::string name = (*goal)->object().name();
  tap(name + "/collider_block");
  pass(1);
  EXPECT_EQ(placeOf(player().id), name);
  EXPECT_FALSE(shows("@agit_move"));
  tap(name + "/collider_character");
  EXPECT_EQ(popups(), 1);
  back();

  // A drag moves the picture and picks nobody up.
  const float y = the("pivots").position().y;
  dragBy(name + "/collider_character", {0, 90});
  EXPECT_GT(the("pivots").position().y, y);
  EXPECT_EQ(popups(), 0);
}

TEST_F(Headquarters, WhoLeavesOnTheWayHoldsNobodyUp) {
  enter();
  tap("btn_guild_area_close");
  pass(1);
  const auto move = [&](int64_t who) {
    hold(placeOf(who) + "/collider_character", 0.5);
    for (const auto& place : the("pivotMap").allInChildren<Block_AgitPlayer>()) {
      const std::string goal = place->object().name();
      if (place->player || !canTap(goal + "/collider_block")) continue;
      tap(goal + "/collider_block");
      return goal;
    }
    return std::string();
  };
  const int64_t guest = guild().members[1].accountSeq;
  move(guest);
  goOffline(guest);
  pass(1);
  EXPECT_EQ(placeOf(guest), "");
  const std::string goal = move(player().id);
  EXPECT_EQ(placeOf(player().id), goal);
}

TEST_F(Headquarters, WhoLeavesWhileTheyArePressedLeavesTheOthersMovable) {
  enter();
  tap("btn_guild_area_close");
  pass(1);
  AgitMap& map = *the("AGIT_MAP_MEADOW").get<AgitMap>();
  const int64_t guest = guild().members[1].accountSeq;
  map.OnPressBlock(*map.blockOf(guest), true);
  map.ClearPlayer(guest);
  pass(1);
  hold(placeOf(player().id) + "/collider_character", 0.5);
  EXPECT_TRUE(shows("@agit_move"));
}

// Asking for the members empties their list until the reply comes.
TEST_F(Headquarters, WhoComesTogetherIsShownAndWhoLeftStaysAway) {
  enter();
  std::vector<int64_t> others;
  for (const servers::GuildMember& one : guild().members)
    if (one.accountSeq != player().id && placeOf(one.accountSeq) != "") others.push_back(one.accountSeq);
  ASSERT_GE(others.size(), 2u);
  const int64_t first = others[0], second = others[1];
  for (const int64_t who : {first, second}) goOffline(who);
  pass(0.3);
  servers().delay("/guild/GuildUserInfoList", 0.3);
  servers().delay("/guild/GuildUserRankList", 0.3);
  for (const int64_t who : {first, second}) {
    comeOnline(who);
    pass(0.4);
  }
  pass(2);
  EXPECT_TRUE(placeOf(first) != "" && placeOf(second) != "");

  goOffline(first);
  options::graphicsChanged()();
  pass(1);
  EXPECT_EQ(placeOf(first), "");
  EXPECT_NE(placeOf(second), "");
}

TEST_F(Headquarters, WhoLeavesWhileTheMembersAreLoadedStaysAway) {
  enter();
  const int64_t guest = guild().members[1].accountSeq;
  goOffline(guest);
  // Written before the guest leaves.
  boost::json::array list;
  for (const servers::GuildMember& one : guild().members) list.push_back(guild().describe(one));
  servers().replace("/guild/GuildUserInfoList", [&](const servers::WebRequest&) {
    return servers::success({{"lstGuildUserInfo", list}});
  });
  servers().delay("/guild/GuildUserInfoList", 1);
  comeOnline(guest);
  pass(0.3);
  goOffline(guest);
  pass(3);
  EXPECT_EQ(placeOf(guest), "");
  options::graphicsChanged()();
  pass(1);
  EXPECT_EQ(placeOf(guest), "");
  comeOnline(guest);
  pass(3);
  EXPECT_NE(placeOf(guest), "");
}

TEST_F(Headquarters, NobodyVanishesFromAMapThatIsFilledWhileTheMembersAreLoaded) {
  enter();
  servers().delay("/guild/GuildUserInfoList", 1);
  comeOnline(guild().members[1].accountSeq);
  pass(0.2);
  options::graphicsChanged()();
  pass(3);
  EXPECT_NE(placeOf(player().id), "");
}

TEST_F(Headquarters, NewsDuringAChangeOfPanelsHoldNothingUp) {
  enter();
  GUIAgit& screen = *GUIAgit::current();
  screen.enterSkinMode();
  pass(0.1);
  screen.RefreshUI();
  pass(2);
  EXPECT_TRUE(canTap("btn_info"));
  press(engine::Key::escape);
  screen.RefreshUI();
  pass(2);

  const auto click = [this](const char* button) { the(button).get<widget::Button>()->onClick(); };
  click("btn_guild_area_close");
  pass(0.05);
  click("btn_guild_area_open");
  pass(1);
  picture("open_again");
  EXPECT_TRUE(canTap("btn_donation"));
}

// The program may lead elsewhere at any moment, also while the panels move.
TEST_F(Headquarters, AVisitThatEndedWhileThePanelsMovedLeavesThemInPlace) {
  enter();
  GUIAgit::current()->enterSkinMode();
  pass(0.1);
  go(SCENE_LOBBY);
  go(SCENE_GUILD_AGIT);
  pass(2);
  picture("panels_after_a_short_visit");
  EXPECT_TRUE(canTap("btn_guild_agit_edit/btn_off") && canTap("btn_donation"));

  the("btn_guild_area_close").get<widget::Button>()->onClick();
  pass(0.1);
  go(SCENE_LOBBY);
  go(SCENE_GUILD_AGIT);
  pass(2);
  EXPECT_TRUE(canTap("btn_donation"));
}

TEST_F(Headquarters, TheSnackBarAnswersUntilItIsTickled) {
  enter();
  tap("btn_guild_area_close");
  pass(1);
  const std::string bar = "pivotMap/stall";
  const auto answers = [this] {
    return shows("lemonade") || shows("@agit_stall_2") || shows("@agit_stall_3");
  };
  EXPECT_FALSE(answers());
  tap(bar);
  picture("snack_bar");
  EXPECT_TRUE(answers());
  for (int taps = 1; taps < 10; ++taps) tap(bar);
  EXPECT_TRUE(shows("@agit_stall_special"));
  tap(bar);
  EXPECT_TRUE(shows("@agit_stall_special"));
  pass(2);
  tap(bar);
  EXPECT_FALSE(shows("@agit_stall_special"));
}

TEST_F(Headquarters, AreNoWayBackForWhoWasThrownOutMeanwhile) {
  enter();
  go(SCENE_SHOP);
  servers::guilds(servers()).banish(guild(), player(), *servers().find(guild().master().accountSeq));
  waitFor("@GUILD_EVENT_BANISH");
  tap("btn_ok");
  global().PrevScene();
  pass(1);
  EXPECT_EQ(scene(), SCENE_LOBBY);
}

TEST_F(Headquarters, APromotedMemberManagesOnceTheMembersAreListedAgain) {
  self().grade = servers::GuildMember::Grade::GUILD_USER_USER;
  enter();
  EXPECT_FALSE(sees("guild_guild_management"));
  self().grade = servers::GuildMember::Grade::GUILD_USER_ADMIN;
  comeOnline(guild().members.back().accountSeq);
  pass(3);
  EXPECT_TRUE(canTap("guild_guild_management"));
}

TEST_F(Headquarters, MembersSpeakComeAndGo) {
  enter();
  const int64_t who = guild().members[1].accountSeq;
  P_HC_GUILD_CHAT line;
  line.accountSeq = who;
  line.chatData = "Who wants\n[FF0000]to play?";
  line.nickName = nameOf(who);
  GuildChatManager::Instance().On_HC_GUILD_CHAT(line);
  pass(0.3);
  picture("speaks");
  EXPECT_TRUE(shows("Who wants to play?"));
  for (int i = 0; i < 30; ++i) line.chatData += " Anybody at all?";
  GuildChatManager::Instance().On_HC_GUILD_CHAT(line);
  pass(0.3);
  picture("speaks_at_length");
  EXPECT_THAT(textOf("ITEM_AGIT_BLOCK/PI_BUBBLE"), testing::EndsWith("..."));
  goOffline(who);
  pass(0.3);
  EXPECT_EQ(placeOf(who), "");
  comeOnline(who);
  waitUntil([&] { return !placeOf(who).empty(); });
}

TEST_F(Headquarters, WhoComesAgainIsShownAsTheyAreNowWithoutAWaitForAll) {
  enter();
  const int64_t who = guild().members[1].accountSeq;
  const auto character = [&] {
    return the("AGIT_MAP_MEADOW").get<AgitMap>()->blockOf(who)->player->_guildUserInfo->iteminfo_char_ID;
  };
  const int32_t before = character();
  servers().find(who)->equip.character.iteminfo_char_ID = before + 1;
  servers().delay("/guild/GuildRaidDamageRankList", 2);
  comeOnline(who);
  pass(1);
  EXPECT_TRUE(canTap("btn_guild_area_close")) << "no waiting sign";
  pass(3);
  EXPECT_EQ(character(), before + 1);
}

TEST_F(Headquarters, ALookWithoutAMapHasItsOwnNameAndButtons) {
  enter();
  tap("btn_guild_agit_edit/btn_off");
  pass(1);
  edit(*tables()._dicGuildSkinInfo.find(1)).skinMap = "NOWHERE";
  allowFlaw("template NOWHERE");
  tapSkin("icon_harbour");
  picture("look_without_a_map");
  EXPECT_TRUE(shows("@guild_skin_harbour"));
}

TEST_F(Headquarters, AWornLookWithoutAMapHasTheFirstHome) {
  guild().skins = {1, 2};
  guild().skin = 2;
  edit(*tables()._dicGuildSkinInfo.find(2)).skinMap = "NOWHERE";
  allowFlaw("template NOWHERE");
  enter();
  tap("btn_guild_agit_edit/btn_off");
  pass(1);
  EXPECT_TRUE(sees("AGIT_MAP_MEADOW"));
  tap("btn_left");
  pass(3);
  EXPECT_TRUE(sees("AGIT_MAP_HARBOUR"));
  tap("btn_right");
  pass(3);
  picture("worn_look_without_a_map");
  EXPECT_TRUE(sees("AGIT_MAP_MEADOW") && !sees("AGIT_MAP_HARBOUR"));
}

TEST_F(Headquarters, TheChatClosesOverALineUnlessItHasToWait) {
  enter();
  for (const char* line : {"one", "two", "three", "four"}) {
    EXPECT_FALSE(sees("COMMON_CHAT"));
    tap("btn_chat");
    type("COMMON_CHAT/Input", line);
    press(engine::Key::enter);
  }
  EXPECT_TRUE(shows("@s_chat_message4"));
  EXPECT_THAT(servers().heard<P_CH_GUILD_CHAT>(), SizeIs(3));
}

TEST_F(Headquarters, ChecksInOnceADayAndIsRewardedOnTheNext) {
  self().stampTime = 0;
  guild().exp = 59'999;
  enter();
  ::guild()._ownerGuildInfo->raidRank = 3;
  tap("btn_guild_attendance_attend");
  EXPECT_TRUE(shows("@GUILD_STAMP_COMPLETE_RENEWAL"));
  EXPECT_EQ(::guild()._ownerGuildInfo->raidRank, 3) << "it is kept when the guild is loaded anew";
  EXPECT_EQ(guild().history.front().at("guildLevel"), 4) << "all can read that it has reached a level";
  tap("OK");
  EXPECT_GT(self().stampTime, 0);
  tap("btn_guild_attendance_remain_time");
  picture("checked_in");
  EXPECT_TRUE(shows("@GUILD_STAMP_REWARD_IMPOSSIBLE"));
  EXPECT_FALSE(sees("btn_guild_attendance_attend"));

  self().stampTime -= day;
  go(SCENE_LOBBY);
  go(SCENE_GUILD_AGIT);
  pass(1);
  const size_t mails = player().state<servers::Mailbox>().mails.size();
  tap("btn_guild_attendance/btn_guild_attendance_reward");
  EXPECT_TRUE(shows("@GUILD_STAMP_REWARD_SUCCESS"));
  EXPECT_THAT(player().state<servers::Mailbox>().mails, SizeIs(mails + 2)) << "one by the guild's level";
  tap("btn_guild_attendance_attend");
  EXPECT_TRUE(shows("@GUILD_STAMP_COMPLETE_RENEWAL"));
}

TEST_F(Headquarters, CoinsAreCountedDownWhileAnEmblemIsCharged) {
  enter();
  pass(5);
  tap("btn_guild_emblem/bg");
  tap("btn_charge_gauge");
  tap("btn_ok");
  waitFor("10 more points");
  const auto shown = [this] { return textOf("guild_coin/Panel/token/label"); };
  const std::string before = shown();
  servers().delay<P_CG_CHARGE_GUILD_EMBLEM>(3);
  hold("btn_charge_gauge", 1);
  EXPECT_NE(shown(), before) << "before the server has answered";
  pass(4);
  const std::string left = shown();
  servers().restore();
  servers().refuse<P_CG_CHARGE_GUILD_EMBLEM>(PACKET_ERROR_CODE::ERROR_CHARGE_GUILD_EMBLEM);
  hold("btn_charge_gauge", 1);
  pass(0.5);
  EXPECT_EQ(shown(), left) << "nothing was paid";
}

TEST_F(Headquarters, DonatesUpToTheLimit) {
  enter();
  const int64_t before = guild().exp;
  for (int i = 0; i < 3; ++i) {
    tap("btn_donation");
    tap("btn_ok");
  }
  EXPECT_EQ(guild().exp, before + 300);
  picture("donated");
  tap("btn_donation");
  EXPECT_TRUE(shows("@s_guild_donate_limit"));
}

TEST_F(Headquarters, DonationsNeedNoMoreThanTheButtonSays) {
  constexpr int32_t craft = Define::ITEM_TYPE::ITEM_TYPE_CRAFT, coin = Define::GUILD_COIN_ITEMINFO_ID;
  guild().skins = {1, 2};
  guild().skin = 2;
  servers::pay(player(), craft, servers::amountOf(player(), craft, coin) - 8, coin);
  servers::tellItem(player(), servers::countedItem(player(), craft, coin));
  enter();
  EXPECT_TRUE(sees({"btn_donation", "8"}));
  tap("btn_donation");
  tap("btn_ok");
  pass(1);
  picture("donated_the_last_coins");
  EXPECT_EQ(servers::amountOf(player(), craft, coin), 0);
}

TEST_F(Headquarters, ARefusedOrLostDonationSaysWhyAndLeavesNothingLocked) {
  enter();
  servers().refuse<P_CG_DONATE_GUILD_COIN>(PACKET_ERROR_CODE::ERROR_DONATE_GUILD_COIN);
  tap("btn_donation");
  tap("btn_ok");
  picture("donation_refused");
  EXPECT_TRUE(shows("@ERROR_DONATE_GUILD_COIN"));
  servers().restore();
  servers().delay<P_CG_DONATE_GUILD_COIN>(servers::Servers::forever);
  const int64_t before = guild().exp;
  tap("btn_donation");
  tap("btn_ok");
  servers().cut();
  waitFor(connectionLost);
  tap("btn_ok");
  EXPECT_EQ(guild().exp, before);
}

TEST_F(Headquarters, ASkinIsTriedOnOpenedAndWorn) {
  enter();
  tap("btn_guild_agit_edit/btn_off");
  pass(1);
  picture("skins");
  EXPECT_TRUE(shows("@guild_skin_meadow") && shows("@agit_skin_worn_short"));
  tapSkin("icon_harbour");
  picture("harbour");
  EXPECT_TRUE(shows("@guild_skin_harbour"));
  tap("btn_right");
  pass(1);
  picture("harbour_night");
  EXPECT_TRUE(shows("0 of 6"));
  tap("btn_lock");
  EXPECT_TRUE(shows("@error_skin_change_has_not"));
  playForGuild(6);
  pass(1);
  back();
  pass(2);
  EXPECT_TRUE(sees("AGIT_MAP_MEADOW") && !sees("AGIT_MAP_HARBOUR_NIGHT"));

  tap("btn_guild_agit_edit/btn_off");
  pass(1);
  tapSkin("icon_harbour");
  tap("mission/btn_on");
  pass(1);
  picture("skin_opened");
  EXPECT_THAT(guild().skins, ElementsAre(1, 2));
  pass(5);
  tap("btn_install");
  tap("btn_ok");
  pass(1);
  picture("skin_worn");
  EXPECT_EQ(guild().skin, 2);
  pass(5);
  back();
  pass(2);
  EXPECT_TRUE(sees("AGIT_MAP_HARBOUR_NIGHT"));
}

TEST_F(Headquarters, FailedRequestsSayWhyAndCanBeMadeAgain) {
  self().stampTime = 0;
  guild().skins = {1, 2};
  enter();
  servers().replace("/guild/GuildStamp", [](const servers::WebRequest&) { return servers::failure(-9999); });
  tap("btn_guild_attendance_attend");
  waitFor("-9999");
  picture("stamp_failed");
  tap("btn_ok");
  servers().restore();
  tap("btn_guild_attendance_attend");
  pass(1);
  EXPECT_GT(self().stampTime, 0);

  tap("btn_guild_agit_edit/btn_off");
  pass(1);
  tapSkin("icon_harbour");
  servers().refuse<P_CG_CHANGE_GUILD_SKIN>(PACKET_ERROR_CODE::ERROR_CHANGE_GUILD_SKIN);
  tap("btn_install");
  tap("btn_ok");
  picture("skin_refused");
  EXPECT_TRUE(shows("@ERROR_CHANGE_GUILD_SKIN"));
  servers().restore();
  tap("btn_install");
  tap("btn_ok");
  pass(1);
  EXPECT_EQ(guild().skin, 2);
}

TEST_F(Headquarters, WhoIsTooLateSeesTheLookThatAnotherLeaderHasChosen) {
  guild().skins = {1, 2};
  enter();
  tap("btn_guild_agit_edit/btn_off");
  pass(1);
  tapSkin("icon_harbour");
  tap("btn_install");
  guild().skin = 2;
  guild().skinResetTime = servers().clock.now() + day;
  tap("btn_ok");
  pass(1);
  picture("skin_changed_by_another");
  EXPECT_FALSE(sees("btn_install"));
}

// Each member has a mission and a reward of their own, also for a look that the guild owns already.
TEST_F(Headquarters, ALookOpenedBySomebodyElseStillHasItsMission) {
  guild().skins = {1, 2};
  enter();
  tap("btn_guild_agit_edit/btn_off");
  pass(1);
  tapSkin("icon_harbour");
  picture("owned_skin");
  EXPECT_TRUE(shows("0 of 6") && canTap("btn_install"));
  playForGuild(6);
  tap("btn_left");
  pass(1);
  tap("btn_right");
  pass(1);
  tap("mission/btn_on");
  pass(1);
  picture("owned_skin_reward");
  EXPECT_TRUE(shows("@agit_skin_owned"));
  EXPECT_THAT(servers().heard<P_CG_LIBERATION_GUILD_SKIN>(), SizeIs(0));
}

struct HeadquartersInKorean : Headquarters {
  HeadquartersInKorean() { language = "kr"; }
};
TEST_F(HeadquartersInKorean, ItsTextsFit) {
  go(SCENE_GUILD_AGIT);
  pass(5);
  picture("kr_headquarters_guide");
  while (sees("guide/bg")) tap("guide/bg");
  picture("kr_headquarters");
  tap("tap_02");
  picture("kr_headquarters_week");
  tap("tap_03");
  picture("kr_raid");
  tap("btn_guild_agit_edit/btn_off");
  pass(1);
  tapSkin("icon_harbour");
  tap("btn_right");
  pass(1);
  picture("kr_skin");
  tap("btn_info");
  picture("kr_skin_story");
}

TEST_F(Headquarters, FitsEveryScreen) {
  for (const int height : {576, 960}) {
    engine::Screen::resize(1280, height);
    pass(0.1);
    go(SCENE_GUILD_AGIT);
    pass(5);
    if (!sees("guide/bg")) tap("btn_guide");
    for (int step = 1; sees("guide/bg"); ++step) {
      picture("guide_" + std::to_string(step) + "_" + std::to_string(height));
      tap("guide/bg");
    }
    picture("headquarters_" + std::to_string(height));
    tap("btn_guild_agit_edit/btn_off");
    pass(1);
    picture("skins_" + std::to_string(height));
    go(SCENE_LOBBY);
  }
}

TEST_F(Headquarters, EveryButtonLeadsSomewhere) {
  enter();
  pass(5);
  for (const char* button :
       {"btn_guild_guild_wars", "btn_guild_mission", "btn_guild_emblem", "btn_guild_shop",
        "btn_guild_history", "btn_guild_Dispatch", "btn_guild_member"}) {
    tap(std::string(button) + "/bg");
    EXPECT_EQ(popups(), 1) << button;
    back();
    pass(3);
  }
  tap("widget_menu/btn_open_close");
  pass(0.5);
  EXPECT_FALSE(sees("btn_guild_shop"));
  tap("widget_menu/btn_open_close");
  pass(0.5);
  EXPECT_TRUE(canTap("btn_guild_shop/bg"));
}

TEST_F(Headquarters, TheRaidsBossesStandOnTheMap) {
  GUILD_RAID_SCHEDULE& raid = schedules().UserGuildRaidSchedule;
  const int64_t now = servers().clock.now();
  raid.season = 2;
  raid.id = 1;
  raid.prevBossID = 1;
  raid.startTime = now - day;
  raid.runTime = raid.endTime = now + day;
  raid.coolTime = raid.rewardTime = now + 2 * day;
  const auto nothing = [](const servers::WebRequest&) { return servers::success(); };
  for (const char* request : {"GuildRaidGuildRankList", "GuildRaidDamageRankList"})
    servers().replace(std::string("/guild/") + request, nothing);
  servers().replace("/guild/GuildRaidContributionRankList", [this](const servers::WebRequest&) {
    boost::json::array rows;
    for (int i = 0; i < 5; ++i)
      rows.push_back(
          {{"userKey", guild().members.at(i).accountSeq}, {"rank", i + 1}, {"rankpoint", 900 - i}});
    return servers::success({{"lstUserInfo", rows}});
  });
  servers().replace("/guild/GuildRaidBestList", [](const servers::WebRequest&) {
    return servers::success({{"lstUserInfo", boost::json::array{{{"rank", 2}, {"guildname", "SixSails"}},
                                                                {{"rank", 1}, {"guildname", "IronRing"}}}}});
  });
  enter();
  tap("tap_03");
  picture("raid_runs");
  EXPECT_TRUE(shows("@agit_raid_runs") && shows("1. IronRing") && shows("2. SixSails"));
  EXPECT_TRUE(shows(nameOf(guild().members[4].accountSeq)));
  tap("raid_current/collider_character");
  picture("raid_ticket");
  EXPECT_EQ(popups(), 1);
  back();
  tap("raid_reward/collider_character");
  EXPECT_EQ(popups(), 1);
  back();

  // The names of the best guilds are on their way when the bosses leave.
  servers().delay("/guild/GuildRaidBestList", 2);
  options::graphicsChanged()();
  pass(1);
  EXPECT_TRUE(shows("@agit_raid_runs"));
  servers().delay<P_CG_GUILD_RAID_SCHEDULE>(servers::Servers::forever);  // of the next raid
  raid.endTime = raid.runTime = now - 1;
  options::graphicsChanged()();
  pass(3);
  picture("raid_over");
  EXPECT_FALSE(shows("@agit_raid_runs") || shows("1. IronRing"));
}

TEST_F(Headquarters, SaysThatATicketForTheRaidWasBought) {
  player().state<servers::RaidRecord>().info.ticketCnt = 0;
  restart();
  enter();
  tap("btn_guild_area_close");
  pass(1);
  tap("raid_current/collider_character");
  tap("btn_ok");
  tap("btn_buy");
  picture("raid_ticket_bought");
  EXPECT_TRUE(shows("@raid_ticket_bought"));
  tap("raid_current/collider_character");
  tap("btn_ok");
  pass(1);
  EXPECT_TRUE(PopupManager::GetPopupRoot(PopupType::GUILD_RAID_SETTING));
}

TEST_F(Headquarters, SellsNoTicketForARaidThatHasEndedMeanwhile) {
  player().state<servers::RaidRecord>().info.ticketCnt = 0;
  restart();
  enter();
  tap("btn_guild_area_close");
  pass(1);
  tap("raid_current/collider_character");
  tap("btn_ok");
  schedules().UserGuildRaidSchedule.runTime = now() - 1;
  pass(1);
  EXPECT_FALSE(sees("btn_buy"));
  EXPECT_TRUE(shows(text::of("NONE_GUILD_RAID_TIME")));
}

TEST_F(Headquarters, TellsWhenAHelperCanTakeTheDispatchsReward) {
  const auto& schedule = *tables().GetDispatchScheduleInfo(1);
  auto& dispatches = guild().state<servers::Dispatches>();
  GUILD_DISPATCH_INFO& visit = dispatches.info;
  visit.selectDispatchIndex = 2;
  visit.selectDispatchTimePresetId = 1;
  visit.startTime = servers().clock.now() - 60;
  visit.endTime = servers().clock.now() + schedule.stayTime + 30;
  for (auto& part : player().state<servers::DispatchParts>().all)
    part = {.guildSeq = guild().seq, .index = 2, .round = dispatches.slots[1].round, .count = 1};
  enter();
  picture("dispatch_visit");
  EXPECT_TRUE(shows("@agit_dispatch_here"));
  servers().refuse<P_CG_GUILD_DISPATCH_INFO>(PACKET_ERROR_CODE::ERROR_GUILD_DISPATCH_SEND);
  pass(40);
  servers().restore();
  waitFor("@agit_dispatch_reward", 20);
  picture("dispatch_visit_reward");
  const size_t mails = player().state<servers::Mailbox>().mails.size();
  tap("btn_guild_Until Visit Time/btn_guild_attendance_reward");
  pass(1);
  EXPECT_EQ(popups(), 1);
  EXPECT_EQ(player().state<servers::Mailbox>().mails.size(), mails + 1);
  NetworkProcess::Send_CG_GUILD_DISPATCH_SUPPORT();
  pass(1);
  EXPECT_EQ(dispatches.slots[1].guage, 0) << "who comes later gets no more";
}

TEST_F(Headquarters, WhoHelpsTheDispatchWhileThereCanTakeItsReward) {
  GUILD_DISPATCH_INFO& visit = guild().state<servers::Dispatches>().info;
  visit.selectDispatchIndex = 2;
  visit.selectDispatchTimePresetId = 1;
  visit.startTime = servers().clock.now() - 60;
  visit.endTime = servers().clock.now() + tables().GetDispatchScheduleInfo(1)->stayTime + 30;
  enter();
  tap("btn_guild_Until Visit Time/btn_guild_attendance_reward");
  tap("btn_Change");
  tap("btn_ok");
  pass(1);
  back();
  waitFor("@agit_dispatch_reward", 60);
}

TEST_F(Headquarters, WhatAHelperHasNotTakenComesByMail) {
  auto& dispatches = guild().state<servers::Dispatches>();
  dispatches.info.selectDispatchIndex = 2;
  dispatches.info.selectDispatchTimePresetId = 1;
  dispatches.info.endTime = servers().clock.now() - 600;
  player().state<servers::DispatchParts>().all[1] = {
      .guildSeq = guild().seq, .index = 2, .round = dispatches.slots[1].round, .count = 5};
  const size_t mails = player().state<servers::Mailbox>().mails.size();
  restart();
  enter();
  EXPECT_EQ(player().state<servers::Mailbox>().mails.size(), mails + 1);
}

TEST_F(Headquarters, ANewMemberSeesWhatIsNotOpenYet) {
  schedules().UserGuildRaidSchedule.season = 1;
  schedules().UserGuildRaidSchedule.id = 1;
  self().joinTime = servers().clock.now();
  enter();
  picture("headquarters_new_member");
  EXPECT_FALSE(shows("@agit_raid_runs"));
  for (const char* button : {"btn_guild_attendance_attend", "btn_donation"}) {
    EXPECT_EQ(the(std::string(button) + "/background").get<widget::Sprite>()->name(), "button_grey");
    tap(button);
    EXPECT_TRUE(shows("@non_donate_1day")) << button;
  }
}

TEST_F(Headquarters, ALateAnswerLeavesTheLobbyItsPurses) {
  enter();
  go(SCENE_LOBBY);
  UIRootEx* const left = GUIManager::Instance()->GetSceneRootOnly(SCENE_GUILD_AGIT);
  ASSERT_TRUE(left);
  dynamic_cast<GUIAgit&>(*left).RefreshUI();
  pass(0.5);
  EXPECT_TRUE(sees("COMMON_HUD/AnchorTopRight/Panel/gold"));
}

TEST_F(Headquarters, ANewLevelIsCelebratedOnce) {
  enter();
  go(SCENE_LOBBY);
  guild().exp = 60000;
  go(SCENE_GUILD_AGIT);
  waitFor("@guild_level_up");
  picture("new_level");
  tap("btn_ok");
  go(SCENE_LOBBY);
  go(SCENE_GUILD_AGIT);
  pass(5);
  EXPECT_FALSE(shows("@guild_level_up"));
}

TEST_F(Headquarters, AnUnknownSkinLeavesTheFirstOne) {
  expectError("Invalid skin id : 77");
  guild().skin = 77;
  ::guild()._ownerGuildInfo->equip_skin_id = 77;
  enter();
  EXPECT_TRUE(sees("AGIT_MAP_MEADOW") && shows(ownName()));
  tap("btn_guild_agit_edit/btn_off");
  pass(1);
  tapSkin("icon_harbour");
  pass(1);
  back();
  pass(2);
  EXPECT_TRUE(sees("AGIT_MAP_MEADOW") && !sees("AGIT_MAP_HARBOUR"));
}

TEST_F(Headquarters, TheQuestionAboutATicketGoesOnceOneHasCome) {
  servers::RaidRecord& record = player().state<servers::RaidRecord>();
  record.info.ticketCnt = 0;
  restart();
  enter();
  tap("btn_guild_area_close");
  pass(1);
  tap("raid_current/collider_character");
  tap("btn_ok");
  EXPECT_TRUE(sees("btn_buy"));
  record.info.ticketCnt = 3;
  NetworkProcess::Send_CG_GUILD_RAID_USER_INFO();
  pass(1);
  picture("raid_ticket_again");
  EXPECT_FALSE(sees("btn_buy"));
  EXPECT_TRUE(shows("@raid_ticket_again"));
}

TEST_F(Headquarters, TheRankingsAndTheRaidHaveTheirPages) {
  self().week = servers::guildWeek(servers()).curRankName;
  self().weekPoint = 987'654;
  enter();
  tap("tap_02");
  picture("headquarters_week");
  EXPECT_TRUE(sees("guild_match_info") && !sees("guild_raid_info"));
  EXPECT_EQ(textOf("guild_match_info/top_member_list_1/nick"), ownName());
  tap("tap_03");
  picture("headquarters_raid");
  EXPECT_TRUE(sees("guild_raid_info") && !sees("guild_match_info"));
}

TEST_F(Headquarters, TheWeeksRewardIsClaimedOnceAndAlreadyInTheLobby) {
  servers().clock.set(servers::guildWeek(servers()).thisWeekEndTime + 3600);
  self().week = servers::guildWeek(servers()).curRankName;
  self().weekPoint = 4000;
  restart();
  waitFor("@guild_week_result", 75);
  picture("guilds_week_in_the_lobby");
  tap("btn_ok");
  EXPECT_THAT(servers().heard<P_CG_USE_RANK_REWARD_GUILD>(), SizeIs(1));
  EXPECT_EQ(self().rewardedWeek, self().week);
  const RANK_REWARD_GUILD_INFO* due = ::guild().GetRankRewardGuildInfo(*::guild()._ownerGuildInfo);
  ASSERT_TRUE(due);
  EXPECT_GT(due->id, 1) << "others have the best reward";
  for (const REWARD_ITEM_INFO& reward : {due->rewardItemInfo[1], due->rewardItemInfoMvp})
    for (const auto* mails : {&player().state<servers::Mailbox>().mails, &mailbox()._lstMail})
      EXPECT_EQ(std::ranges::count(*mails, reward.reward_iteminfo_value, &USER_MAIL_INFO::itemValue), 1);
  go(SCENE_GUILD_AGIT);
  pass(5);
  const auto& treasure = guild().state<servers::Dispatches>().info.commonCoinCount;
  EXPECT_EQ(treasure, 1500 + due->guildMasterRewardValue);
  const auto asked = servers().heard<P_CG_USE_RANK_REWARD_GUILD>();
  ASSERT_THAT(asked, SizeIs(1));
  self().rewardedWeek.clear();
  net::send(asked[0]);
  pass(1);  // as a new master would
  EXPECT_EQ(self().rewardedWeek, self().week);
  EXPECT_EQ(treasure, 1500 + due->guildMasterRewardValue);
}

TEST_F(Headquarters, TheWeeksRewardComesToWhoPlayedTheFirstMatchAfterTheLogin) {
  const int64_t end = servers::guildWeek(servers()).thisWeekEndTime;
  servers().clock.set(end - 60);
  restart();
  self().week = servers::guildWeek(servers()).curRankName;
  self().weekPoint = 4000;
  const servers::WebAnswer::Run isDown = [](const auto&) { return servers::WebReply{.status = 500}; };
  for (const char* question : {"/guild/GuildInfo", "/guild/GuildUserInfo"})
    servers().replace(question, isDown);
  waitUntil([&] { return servers().clock.now() > end + 10; }, 90);
  servers().restore();
  waitFor("@guild_week_result", 90);
  pass(1);
  EXPECT_EQ(self().rewardedWeek, self().week);
}

struct HeadquartersAtRandom : RandomPlayer {};
TEST_F(HeadquartersAtRandom, NothingBreaks) {
  go(SCENE_GUILD_AGIT);
  playAtRandom(3, 150);
}

TEST_F(Headquarters, WhoIsBanishedIsLedOut) {
  self().grade = servers::GuildMember::Grade::GUILD_USER_USER;
  guild().members.front().grade = servers::GuildMember::Grade::GUILD_USER_MASTER;
  for (int i = 0; i < 25; ++i)  // more than a page of other news
    addGuildEvent(player(), Define::GUILD_USER_EVENT::GUILD_USER_INVATE, *servers::guilds(servers()).find(5));
  enter();
  const auto coins = [] { return inventory().GetGuildUserCoinCount(); };
  EXPECT_GT(coins(), 0);
  open(PopupType::GUILD_POPUP_SHOP);
  Guild& before = guild();
  servers::guilds(servers()).banish(before, player(), *servers().find(before.members.front().accountSeq));
  waitFor("@GUILD_EVENT_BANISH");
  picture("banished");
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_LOBBY; });
  EXPECT_EQ(global().OwnerInfo.guildSeq, 0);
  EXPECT_EQ(coins(), 0);
}

TEST_F(Headquarters, WhoIsBanishedElsewhereIsToldThereOrAfterTheMatch) {
  self().grade = servers::GuildMember::Grade::GUILD_USER_USER;
  guild().members.front().grade = servers::GuildMember::Grade::GUILD_USER_MASTER;
  global().currentScene = SCENE_GAME;
  servers::guilds(servers()).banish(guild(), player(), player());
  pass(3);
  EXPECT_EQ(inventory().GetGuildUserCoinCount(), 0);
  EXPECT_EQ(popups(), 0) << "in a match";
  global().currentScene = SCENE_LOBBY;
  waitFor("@GUILD_EVENT_BANISH");
  picture("banished_in_the_lobby");
  tap("btn_ok");
  pass(10);
  EXPECT_EQ(popups(), 0);
  EXPECT_TRUE(player().state<servers::GuildEvents>().all.empty());
}

TEST_F(Headquarters, WhoseGuildIsClosedIsToldAndFindsAnother) {
  servers::guilds(servers()).close(guild());
  tap("btn_guild");
  waitFor("@GUILD_EVENT_BANISH", 90);
  picture("guild_closed");
  tap("btn_ok");
  EXPECT_EQ(global().OwnerInfo.guildSeq, 0);
  tap("btn_guild");
  pass(3);
  EXPECT_EQ(scene(), SCENE_GUILD_CREATE);
}

TEST_F(Headquarters, IsClosedByItsLastMemberOnly) {
  NetworkProcess::Send_CG_DELETE_GUILD();
  pass(1);
  EXPECT_TRUE(shows("@ERROR_DELETE_GUILD"));
  EXPECT_GT(guild().members.size(), 1u);
}

TEST_F(Headquarters, ItsMissionsLeadToItsShop) {
  enter();
  open(PopupType::MISSION_GUILD);
  DirectMoveManager::Instance().StartMove(DirectMoveManager::GUIDE_SHORT_CUT,
                                          UIDefine::DIRECT_MOVE_TYPE::GUILD_SHOP);
  pass(1);
  EXPECT_TRUE(PopupManager::GetPopupRoot(PopupType::GUILD_POPUP_SHOP));
  EXPECT_EQ(popups(), 1);
}

TEST_F(Headquarters, AShortcutWaitsForTheGuildsRecord) {
  auto& known = GuildManager::instance()._ownerGuildInfo;
  known.reset();
  const auto move = [] {
    DirectMoveManager::Instance().StartMove(DirectMoveManager::COMMON, UIDefine::DIRECT_MOVE_TYPE::GUILD);
  };
  move();
  pass(1);
  EXPECT_EQ(scene(), SCENE_LOBBY);
  waitUntil([&] { return known.has_value(); });
  move();
  waitUntil([this] { return scene() == SCENE_GUILD_AGIT; });
}

}  // namespace
