#include "app/game_global.h"
#include "app/guild_manager.h"
#include "app/holdings.h"
#include "app/lobby_state.h"
#include "app/schedules.h"
#include "core/time_manager.h"
#include "net/messages/errors.h"
#include "net/messages/guild.h"
#include "net/messages/guild_raid.h"
#include "net/messages/matching.h"
#include "servers/guild.h"
#include "servers/guild_raid.h"
#include "session/ads_manager.h"
#include "testing/match_end.h"
#include "testing/playing.h"
#include "testing/quick_taps.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

constexpr int64_t hour = TimeManager::HOUR_SEC, day = TimeManager::DAY_SEC;

struct GuildButtons : Playing {
  void load() {
    guild().SendOwnerGuildInfo();
    guild().SendOwnerInfo();
    pass(0.5);
  }
  void enterChannels() {
    global().ownRecords().gameRecordInfo.ladderPlayCount = 20;
    go(SCENE_CHANNEL);
    pass(1);
  }
  servers::Guild& own() { return *servers::guilds(servers()).of(player()); }
};

TEST_F(GuildButtons, LeadIntoMatchesAndRaid) {
  servers().clock.set(servers::guildWeek(servers()).thisWeekStartTime + hour);
  restart();
  load();
  guild().SendGuildSchedule();
  pass(1);
  const int64_t now = servers().clock.now();
  schedules().UserGuildRaidSchedule.startTime = now;
  schedules().UserGuildRaidSchedule.runTime = now + hour;
  enterChannels();
  picture("channels_guild");
  EXPECT_FALSE(sees("btn_05/lock"));
  EXPECT_TRUE(sees("boss_time"));
  EXPECT_TRUE(shows("@Guild_Ticket_Max"));
  holdings().userGuildInfo.chargePlayTime = now + 5400 * 4;
  pass(1.5);
  picture("channels_guild_played");
  EXPECT_EQ(textOf("btn_04/normal/ico_ticket/label_num"), "3");
  tapHurriedly(*this, sight::middleOf(the("btn_04")), 1.5);
  pass(0.5);
  picture("guild_match");
  EXPECT_TRUE(PopupManager::GetPopupRoot(PopupType::POPUP_GAME_SETTING));
  EXPECT_TRUE(servers().heard<P_CG_AUTO_MATCH>().empty()) << "the start lies under the finger";
  EXPECT_EQ(textOf("btn_start/stake"), "1 ticket · 10M+ Vey at stake");
  back();
  holdings().userGuildInfo.chargePlayTime = now + 10 * day;
  pass(1.5);
  tap("btn_04");
  EXPECT_TRUE(shows("@guild_ticket_title"));
  PopupManager::CloseAllPopup();
  pass(0.5);
  tap("btn_05");
  pass(1);
  EXPECT_TRUE(PopupManager::GetPopupRoot(PopupType::GUILD_RAID_SETTING));
  EXPECT_EQ(textOf("btn_start/stake"), "1 ticket · 10M+ Vey at stake");

  using Type = Define::PLAY_TYPE;
  const auto playAgain = [this](int32_t playType) {
    PopupManager::CloseAllPopup();
    pass(0.5);
    go(SCENE_LOBBY);
    lobbyState()._QuickMatch = {playType, 1};
    enterChannels();
  };
  playAgain(Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_GUILD_MINOR);
  EXPECT_TRUE(PopupManager::GetPopupRoot(PopupType::POPUP_GAME_SETTING));
  playAgain(Type::PLAY_TYPE_GUILD_RAID_INDIVIDUAL);
  EXPECT_TRUE(PopupManager::GetPopupRoot(PopupType::GUILD_RAID_SETTING));
}

TEST_F(GuildButtons, OpenMatchesOnMoreDaysThanMonday) {
  load();
  guild().SendGuildSchedule();
  enterChannels();  // on a Wednesday
  tap("btn_04");
  pass(0.5);
  EXPECT_TRUE(PopupManager::GetPopupRoot(PopupType::POPUP_GAME_SETTING));
}

TEST_F(GuildButtons, SellTheTicketThatTheRaidNeeds) {
  servers::RaidRecord& record = player().state<servers::RaidRecord>();
  record.info.ticketCnt = 0;
  restart();
  load();
  enterChannels();
  servers().refuse<P_CG_GUILD_RAID_BUY_TICKET>(PACKET_ERROR_CODE::ERROR_GUILD_RAID_BUY_TICKET);
  tap("btn_05");
  picture("channels_raid_ticket");
  EXPECT_TRUE(shows("@raid_ticket_2_1"));
  tap("btn_buy");
  pass(0.5);
  picture("channels_raid_refused");
  EXPECT_EQ(textOf("btn_05/normal/ico_ticket/label_num"), "0");
  servers().restore();
  pass(3);
  const int64_t before = player().wallet.cash_value;
  tap("btn_05");
  tap("btn_buy");
  pass(0.5);
  picture("channels_raid_bought");
  EXPECT_EQ(textOf("btn_05/normal/ico_ticket/label_num"), "1");
  EXPECT_LT(player().wallet.cash_value, before);
  tap("btn_05");
  pass(1);
  picture("channels_raid_entry");
  EXPECT_TRUE(PopupManager::GetPopupRoot(PopupType::GUILD_RAID_SETTING));
}

TEST_F(GuildButtons, BringATicketForTheRaidByAnAdvert) {
  player().state<servers::RaidRecord>().info.ticketCnt = 0;
  restart();
  AdsManager::Initialize();
  waitUntil(AdsManager::IsLoaded);
  load();
  enterChannels();
  tap("btn_05");
  tap("btn_free");
  tap("@stand_in_advert_watch");
  pass(1);
  EXPECT_EQ(textOf("btn_05/normal/ico_ticket/label_num"), "1");
}

TEST_F(GuildButtons, SayThatDiamondsAreMissingForTheRaid) {
  player().state<servers::RaidRecord>().info.ticketCnt = 0;
  player().wallet.cash_value = 9;
  restart();
  load();
  enterChannels();
  tap("btn_05");
  tap("btn_buy");
  picture("channels_raid_no_diamonds");
  EXPECT_TRUE(shows("@r_low_cash"));
  EXPECT_TRUE(servers().heard<P_CG_GUILD_RAID_BUY_TICKET>().empty());
}

TEST_F(GuildButtons, AskForTheNextRaidUntilThereIsOne) {
  load();
  enterChannels();
  const auto asked = [this] { return servers().heard<P_CG_GUILD_RAID_SCHEDULE>().size(); };
  const size_t before = asked();
  servers().replace([](servers::Player& player, const P_CG_GUILD_RAID_SCHEDULE&) {
    P_GC_GUILD_RAID_SCHEDULE passed;
    passed.current = schedules().UserGuildRaidSchedule;
    player.send(passed);
  });
  schedules().UserGuildRaidSchedule.endTime = servers().clock.now() + 5;
  pass(4);
  EXPECT_EQ(asked(), before);
  pass(3);
  EXPECT_EQ(asked(), before + 1);
  pass(110);
  const size_t inVain = asked();
  EXPECT_GT(inVain, before + 1);
  EXPECT_LT(inVain, before + 8) << "more and more seldom";
  servers().restore();
  pass(150);
  EXPECT_EQ(asked(), inVain + 1);
  pass(600);
  EXPECT_EQ(asked(), inVain + 1);
}

TEST_F(GuildButtons, OpenWithTheNextWeekWhereverThePlayerWaits) {
  for (const int32_t place : {SCENE_CHANNEL, SCENE_LOBBY}) {
    const GuildWeekRankInfo week = servers::guildWeek(servers());
    const auto setClock = [this](int64_t time) {
      servers().clock.set(time);
      TimeManager::SetUTCStandard(time);
    };
    setClock(week.nextWeekStartTime - 30);
    load();
    guild().SendGuildSchedule();
    go(place);
    pass(1);
    EXPECT_FALSE(guild().IsGuildMatchDay());
    setClock(week.nextWeekStartTime + 1);
    pass(3);
    picture("next_guild_week");
    EXPECT_TRUE(guild().IsGuildMatchDay());
    EXPECT_EQ(sees("guild_match_open"), place == SCENE_LOBBY);
    EXPECT_FALSE(sees("btn_04/off"));
  }
}

TEST_F(GuildButtons, AMatchUsesOneUpAndEarnsTheWeeksReward) {
  const GuildWeekRankInfo week = servers::guildWeek(servers());
  const auto setClock = [this](int64_t time) {
    servers().clock.set(time);
    TimeManager::SetUTCStandard(time);
  };
  servers().clock.set(week.thisWeekStartTime + hour);
  restart();
  pass(3);
  enterChannels();
  tap("btn_04");
  tap("btn_start");
  waitUntil([this] { return scene() == SCENE_GAME && servers::HostedMatch::of(player()); }, 30);
  pass(3);
  endMatch(*this, true);
  picture("guild_match_won");
  EXPECT_GT(own().member(player().id)->weekPoint, 0);
  waitFor("@place_lobby");
  tap("@place_lobby");
  waitUntil([this] { return scene() == SCENE_LOBBY; }, 30);
  enterChannels();
  picture("channels_after_a_guild_match");
  EXPECT_EQ(textOf("btn_04/normal/ico_ticket/label_num"), "4");
  setClock(week.thisWeekEndTime + 1);
  waitFor("@guild_week_result", 90);
  picture("guild_week_over_in_the_channels");
}

TEST_F(GuildButtons, WhoTakesNoPartInMatchesIsToldSo) {
  servers().clock.set(servers::guildWeek(servers()).thisWeekStartTime + hour);
  restart();
  load();
  guild().SendGuildSchedule();
  enterChannels();
  servers().replace("/guild/GuildUserInfo", [this](const servers::WebRequest&) {
    boost::json::object record = own().describe(*own().member(player().id));
    record["participate_guild_game"] = false;
    return servers::success({{"guildUserInfo", record}});
  });
  tap("btn_04");
  pass(0.5);
  EXPECT_TRUE(shows(text::of("CHECK_GUILDMATCH_PARTICITATION")));
  EXPECT_EQ(popups(), 0);
}

TEST_F(GuildButtons, WhoIsPutOutOfTheGuildPlaysNoMatchForIt) {
  servers().clock.set(servers::guildWeek(servers()).thisWeekStartTime + hour);
  restart();
  load();
  guild().SendGuildSchedule();
  enterChannels();
  servers().delay<P_CG_USER_GUILD_EVENT_LIST>(2);
  tap("btn_04");
  pass(0.5);
  ASSERT_TRUE(PopupManager::GetPopupRoot(PopupType::POPUP_GAME_SETTING));
  servers::guilds(servers()).banish(own(), player(), player());
  pass(5);
  picture("guild_match_banished");
  EXPECT_FALSE(PopupManager::GetPopupRoot(PopupType::POPUP_GAME_SETTING));
  tap("btn_ok");
  pass(1);
  picture("channels_no_guild");
  EXPECT_TRUE(shows("@Guild_button_noguuld"));
  EXPECT_TRUE(sees("btn_05/lock"));
  tap("btn_04");
  EXPECT_EQ(popups(), 1);
}

}  // namespace
