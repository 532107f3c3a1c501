#include "app/timed_records.h"

#include "app/event_states.h"
#include "app/game_global.h"
#include "app/schedules.h"
#include "app/tickets.h"
#include "core/time_manager.h"
#include "net/messages/jackpot.h"
#include "net/messages/lobby.h"
#include "net/messages/lobby_events.h"
#include "net/messages/map_tuning.h"
#include "rules/content_rules.h"
#include "servers/guild_raid.h"
#include "testing/playing.h"

namespace {

using servers::Player;

struct Overnight : Playing {
  template <class Request>
  size_t asked() {
    return servers().heard<Request>().size();
  }
  void sleepFor(int64_t days) {
    const int64_t time = servers().clock.now() + days * TimeManager::DAY_SEC;
    servers().clock.set(time), TimeManager::SetUTCStandard(time), pass(3);
  }
};

TEST_F(Overnight, TheNextTrialsAreOpen) {
  pass(10), sleepFor(7);
  EXPECT_TRUE(util::CanTrialMode());
  go(SCENE_CHANNEL), sleepFor(7);
  EXPECT_TRUE(util::CanTrialMode()) << "beside the lobby, too";
}

TEST_F(Overnight, TheNextOddRankingHasBegun) {
  const int32_t season = schedules().OddRankingSchedule.season;
  pass(10), sleepFor(7);
  EXPECT_EQ(schedules().OddRankingSchedule.season, season + 1);
}

TEST_F(Overnight, ThereAreNewRaidTickets) {
  const int32_t all = tickets().UserGuildRaidInfo.ticketCnt;
  ASSERT_GT(all, 0);
  player().state<servers::RaidRecord>().info.ticketCnt = 0;
  tickets().UserGuildRaidInfo.ticketCnt = 0;
  pass(10), sleepFor(1);
  EXPECT_EQ(tickets().UserGuildRaidInfo.ticketCnt, all);
}

TEST_F(Overnight, TheDaysBurningTimesAreKnown) {
  servers().replace([](Player& player, const P_CG_REFRESH_LP_BURNNING_SCHEDULE&) {
    P_GC_REFRESH_LP_BURNING_SCHEDULE reply;
    const int64_t today = player.servers.clock.today();
    reply._scheduleInfo = {._startTime1st = today + 3600,
                           ._endTime1st = today + 7200,
                           ._startTime2nd = today + 10800,
                           ._endTime2nd = today + 14400};
    player.send(reply);
  });
  restart(), pass(10), sleepFor(1);
  EXPECT_GT(schedules().LpBurningSchedule._startTime1st, now() - TimeManager::DAY_SEC);
  EXPECT_EQ(schedules().LpBurningSchedule._startTime1st, servers().clock.today() + 3600);
}

TEST_F(Overnight, ANewSeasonsBoardIsEmpty) {
  ASSERT_FALSE(eventStates().UserMapTuningData._dicEnhanceInfo.empty());
  pass(10);
  player().equip.blockEnhanceInfo = {};
  sleepFor(60);
  EXPECT_TRUE(eventStates().UserMapTuningData._dicEnhanceInfo.empty());
  EXPECT_GT(eventStates().BlockEnhanceSchedule.endTime, now());
}

TEST_F(Overnight, TheTournamentsOfTheDayAreAskedFor) {
  pass(10);
  const size_t before = asked<P_CG_SCHEDULE_INFO>();
  sleepFor(1);
  EXPECT_EQ(asked<P_CG_SCHEDULE_INFO>(), before + 1);
}

TEST_F(Overnight, TheJackpotStartsOver) {
  pass(10);
  const size_t before = asked<P_CG_REFRESH_JACKPOT_INFO>();
  ASSERT_GT(UserJackpotData().UserJackpotInfo()._resetTime, now());
  sleepFor(40);
  EXPECT_GT(asked<P_CG_REFRESH_JACKPOT_INFO>(), before);
}

TEST_F(Overnight, AnEventThatBeginsInTheLobbyBringsItsCards) {
  servers().replace([](Player& player, const P_CG_MATCHING_CARD_SCHEDULE&) {
    P_GC_MATCHING_CARD_SCHEDULE reply;
    reply.scheduleInfo = {1, player.servers.clock.now() + 60, player.servers.clock.now() + 900};
    player.send(reply);
  });
  restart(), pass(40);
  ASSERT_LT(eventStates().UserMatchingCardInfo.season, 0);
  pass(40);
  EXPECT_GT(eventStates().UserMatchingCardInfo.season, 0);
}

TEST_F(Overnight, AListThatComesLateLeavesTheDrawsKnown) {
  servers().delay("/misc/MiscUserGuidePopup", 12);
  restart();
  pass(30);
  EXPECT_TRUE(util::CanGpGacha());
  EXPECT_GE(eventStates().UserGPGachaInfo._season, 0);
}

}  // namespace
