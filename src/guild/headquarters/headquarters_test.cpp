#include "app/game_global.h"
#include "app/guild_manager.h"
#include "app/schedules.h"
#include "data/records/define.h"
#include "guild/headquarters/agit_map.h"
#include "guild/headquarters/agit_members.h"
#include "net/messages/chat.h"
#include "net/messages/guild.h"
#include "net/messages/guild_shop.h"
#include "servers/guild.h"
#include "servers/mailbox.h"
#include "servers/missions.h"
#include "society/chat/guild_chat_manager.h"
#include "testing/playing.h"
#include "ui/popup_manager.h"
#include "widgets/texture.h"

namespace {

using servers::Guild;
using testing::ElementsAre;
using testing::SizeIs;

constexpr int64_t day = 24 * 3600;

struct Headquarters : Playing {
  Guild& guild() { return *servers::guilds(servers()).of(player()); }
  servers::GuildMember& self() { return *guild().member(player().id); }
  std::string nameOf(int64_t account) { return servers().find(account)->userInfo.nickName.str(); }
  std::string ownName() { return player().userInfo.nickName.str(); }

  void enter() {
    go(SCENE_GUILD_AGIT), pass(5);
    for (int step = 0; step < 3; ++step) tap("guide/bg");
  }
  void tapSkin(std::string_view picture) {
    for (const auto& icon : the("menu_skin_inven").allInChildren<widget::Texture>())
      if (icon->path().ends_with(picture)) return tap(icon->object().parent()), pass(1);
    FAIL() << picture;
  }
  void playForGuild(int matches) {
    servers::countMission(player(), Define::MISSION_LOG_TYPE::MLT_PLAY_TYPE_GRADE_AND_GUILD, matches);
  }
  std::string placeOf(int64_t account) {
    const auto* place = the("AGIT_MAP_MEADOW").get<AgitMap>()->blockOf(account);
    return place ? place->object().name() : "";
  }
};

TEST_F(Headquarters, ShowsWhoIsThereAndLetsThemWalkAbout) {
  enter(), picture("headquarters");
  EXPECT_TRUE(shows(guild().name) && shows(ownName()));
  tap("btn_guild_area_close"), pass(1), picture("headquarters_map");
  EXPECT_FALSE(canTap("btn_donation"));
}

TEST_F(Headquarters, AHeldMemberGoesToTheFreePlaceThatIsTapped) {
  enter(), tap("btn_guild_area_close"), pass(1);
  const std::string before = placeOf(player().id);
  hold(before + "/collider_character", 0.5), picture("picked_up");
  EXPECT_TRUE(shows("Tap a glowing place"));
  const auto free = the("pivotMap").allInChildren<Block_AgitPlayer>();
  const auto goal = std::ranges::find_if(free, [&](const auto& one) {
    return !one->player && canTap(one->object().name() + "/collider_block");
  });
  ASSERT_NE(goal, free.end());
  const std::string name = (*goal)->object().name();
  tap(name + "/collider_block"), pass(1);
  EXPECT_EQ(placeOf(player().id), name);
  EXPECT_FALSE(shows("Tap a glowing place"));
  tap(name + "/collider_character");
  EXPECT_EQ(popups(), 1);
  back();

  // A drag moves the picture and picks nobody up.
  const float y = the("pivots").position().y;
  dragBy(name + "/collider_character", {0, 90});
  EXPECT_GT(the("pivots").position().y, y);
  EXPECT_EQ(popups(), 0);
}

TEST_F(Headquarters, MembersSpeakComeAndGo) {
  enter();
  const int64_t who = guild().members[1].accountSeq;
  GuildChatManager& chat = GuildChatManager::Instance();
  P_HC_GUILD_CHAT line;
  line.accountSeq = who, line.chatData = "Who wants to play?", line.nickName = nameOf(who);
  chat.On_HC_GUILD_CHAT(line), pass(0.3), picture("speaks");
  EXPECT_TRUE(shows("Who wants to play?"));
  P_HC_GUILD_NOTIFICATION_LOGOUT left;
  left.accountSeq = who;
  chat.On_HC_GUILD_NOTIFICATION_LOGOUT(left), pass(0.3);
  EXPECT_EQ(placeOf(who), "");
  P_HC_GUILD_NOTIFICATION_LOGIN came;
  came.accountSeq = who;
  chat.On_HC_GUILD_NOTIFICATION_LOGIN(came), pass(1);
  EXPECT_NE(placeOf(who), "");
}

TEST_F(Headquarters, ChecksInOnceADayAndIsRewardedOnTheNext) {
  self().stampTime = 0;
  enter(), tap("btn_guild_attendance_attend");
  EXPECT_TRUE(shows("Checked in!"));
  EXPECT_GT(self().stampTime, 0);
  tap("btn_guild_attendance_remain_time"), picture("checked_in");
  EXPECT_TRUE(shows("Your reward comes tomorrow"));

  self().stampTime -= day;
  go(SCENE_LOBBY), go(SCENE_GUILD_AGIT), pass(1);
  const size_t mails = player().state<servers::Mailbox>().mails.size();
  tap("btn_guild_attendance/btn_guild_attendance_reward");
  EXPECT_TRUE(shows("in your mailbox"));
  EXPECT_THAT(player().state<servers::Mailbox>().mails, SizeIs(mails + 1));
}

TEST_F(Headquarters, DonatesUpToTheLimit) {
  enter();
  const int64_t before = guild().exp;
  for (int i = 0; i < 3; ++i) tap("btn_donation"), tap("btn_ok");
  EXPECT_EQ(guild().exp, before + 300);
  picture("donated");
  tap("btn_donation");
  EXPECT_TRUE(shows("as often as you can"));
}

TEST_F(Headquarters, ARefusedOrLostDonationSaysWhyAndLeavesNothingLocked) {
  enter();
  servers().refuse<P_CG_DONATE_GUILD_COIN>(PACKET_ERROR_CODE::ERROR_DONATE_GUILD_COIN);
  tap("btn_donation"), tap("btn_ok"), picture("donation_refused");
  servers().restore();
  servers().delay<P_CG_DONATE_GUILD_COIN>(servers::Servers::forever);
  const int64_t before = guild().exp;
  tap("btn_donation"), tap("btn_ok"), servers().cut();
  waitFor("connection was lost"), tap("btn_ok");
  EXPECT_EQ(guild().exp, before);
}

TEST_F(Headquarters, ASkinIsTriedOnOpenedAndWorn) {
  enter(), tap("btn_guild_agit_edit/btn_off"), pass(1), picture("skins");
  EXPECT_TRUE(shows("Meadow House") && shows("In use"));
  tapSkin("icon_harbour"), picture("harbour");
  EXPECT_TRUE(shows("Harbour House"));
  tap("btn_right"), pass(1), picture("harbour_night");
  EXPECT_TRUE(shows("0 of 6"));
  tap("btn_lock");
  EXPECT_TRUE(shows("Finish the mission"));
  playForGuild(6), pass(1), back(), pass(2);
  EXPECT_TRUE(sees("AGIT_MAP_MEADOW") && !sees("AGIT_MAP_HARBOUR_NIGHT"));

  tap("btn_guild_agit_edit/btn_off"), pass(1), tapSkin("icon_harbour");
  tap("mission/btn_on"), pass(1), picture("skin_opened");
  EXPECT_THAT(guild().skins, ElementsAre(1, 2));
  pass(5), tap("btn_install"), tap("btn_ok"), pass(1), picture("skin_worn");
  EXPECT_EQ(guild().skin, 2);
  pass(5), back(), pass(2);
  EXPECT_TRUE(sees("AGIT_MAP_HARBOUR_NIGHT"));
}

TEST_F(Headquarters, TheRankingsAndTheRaidHaveTheirPages) {
  enter(), tap("tap_02"), picture("week");
  tap("tap_03"), picture("raid");
}

TEST_F(Headquarters, WhoIsBanishedIsLedOut) {
  self().grade = servers::GuildMember::Grade::GUILD_USER_USER;
  guild().members.front().grade = servers::GuildMember::Grade::GUILD_USER_MASTER;
  enter();
  Guild& before = guild();
  servers::guilds(servers()).banish(before, player(), *servers().find(before.members.front().accountSeq));
  waitFor("no longer a member"), picture("banished"), tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_LOBBY; });
  EXPECT_EQ(GameGlobal::Instance().OwnerInfo.guildSeq, 0);
}

}  // namespace
