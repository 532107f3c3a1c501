#include "app/timed_records.h"

#include "app/game_global.h"
#include "app/guild_manager.h"
#include "app/interleague_manager.h"
#include "app/lobby_state.h"
#include "app/schedules.h"
#include "app/tickets.h"
#include "core/time_manager.h"
#include "data/records/jackpot_data.h"
#include "lobby/burning/burning.h"
#include "missions/board/mission_manager.h"
#include "missions/gift_machine/gift_machine.h"
#include "missions/matching_cards/matching_cards.h"
#include "modes/world_run/shared/world_run_manager.h"
#include "net/messages/errors.h"
#include "net/messages/guild_dispatch.h"
#include "net/messages/guild_raid.h"
#include "net/messages/jackpot.h"
#include "net/messages/lobby.h"
#include "net/messages/lobby_events.h"
#include "net/messages/map_tuning.h"
#include "net/messages/message_registry.h"
#include "net/messages/mini_games.h"
#include "net/messages/missions.h"
#include "net/messages/team_tag.h"
#include "net/messages/trial.h"
#include "net/messages/world_run.h"
#include "rules/content_rules.h"
#include "servers/guild_raid.h"
#include "servers/line_faults.h"
#include "society/rankings/odd_season.h"
#include "testing/hold_ups.h"
#include "testing/playing.h"
#include "tuning/map/tuning_state.h"

namespace {

using servers::Player;

struct Overnight : Playing {
  template <class Request>
  size_t asked() {
    return servers().heard<Request>().size();
  }
  void setClock(int64_t time) {
    servers().clock.set(time);
    TimeManager::SetUTCStandard(time);
  }
  void sleepFor(int64_t days) {
    setClock(servers().clock.now() + days * TimeManager::DAY_SEC);
    pass(3);
  }
};

TEST_F(Overnight, TheNextTrialsAreOpen) {
  pass(10);
  sleepFor(7);
  EXPECT_TRUE(util::CanTrialMode());
  go(SCENE_CHANNEL);
  sleepFor(7);
  EXPECT_TRUE(util::CanTrialMode()) << "beside the lobby, too";
}

TEST_F(Overnight, TheNextOddRankingHasBegun) {
  const int32_t season = oddSeason().OddRankingSchedule.season;
  pass(10);
  sleepFor(7);
  EXPECT_EQ(oddSeason().OddRankingSchedule.season, season + 1);
}

TEST_F(Overnight, TheNextOddRankingIsKnownSoonAlsoFromServersThatAreBehind) {
  const ODD_RANK_SCHEDULE season = oddSeason().OddRankingSchedule;
  pass(10);
  servers().clock.set(season.rewardEndTime - 5);
  TimeManager::SetUTCStandard(season.rewardEndTime - 3);
  pass(15);
  EXPECT_EQ(oddSeason().OddRankingSchedule.season, season.season + 1);
}

TEST_F(Overnight, TheNextOddRankingHasBegunAlsoAfterATimetableToldUnasked) {
  const int32_t season = oddSeason().OddRankingSchedule.season;
  pass(10);
  player().send(P_GC_SCHEDULE_INFO());
  sleepFor(7);
  EXPECT_EQ(oddSeason().OddRankingSchedule.season, season + 1);
}

TEST_F(Overnight, ThereAreNewRaidTickets) {
  const int32_t all = tickets().UserGuildRaidInfo.ticketCnt;
  ASSERT_GT(all, 0);
  player().state<servers::RaidRecord>().info.ticketCnt = 0;
  tickets().UserGuildRaidInfo.ticketCnt = 0;
  pass(10);
  sleepFor(1);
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
  restart();
  pass(10);
  sleepFor(1);
  EXPECT_GT(lpBurning().LpBurningSchedule._startTime1st, now() - TimeManager::DAY_SEC);
  EXPECT_EQ(lpBurning().LpBurningSchedule._startTime1st, servers().clock.today() + 3600);
}

TEST_F(Overnight, ANewSeasonsBoardIsEmpty) {
  ASSERT_FALSE(tuning::blocks()._dicEnhanceInfo.empty());
  pass(10);
  player().equip.blockEnhanceInfo = {};
  sleepFor(60);
  EXPECT_TRUE(tuning::blocks()._dicEnhanceInfo.empty());
  EXPECT_GT(tuning::season().endTime, now());
}

TEST_F(Overnight, TheTournamentsOfTheDayAreAskedFor) {
  pass(10);
  const size_t before = asked<P_CG_SCHEDULE_INFO>();
  sleepFor(1);
  EXPECT_EQ(asked<P_CG_SCHEDULE_INFO>(), before + 1);
}

TEST_F(Overnight, TheGuideLearnsOfTheEventsOfANewDay) {
  pass(10);
  const size_t before = servers().heard("/misc/MiscUserGuidePopup").size();
  sleepFor(1);
  EXPECT_EQ(servers().heard("/misc/MiscUserGuidePopup").size(), before + 1);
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
  restart();
  pass(40);
  ASSERT_LT(matchingCards().UserMatchingCardInfo.season, 0);
  pass(40);
  EXPECT_GT(matchingCards().UserMatchingCardInfo.season, 0);
}

TEST_F(Overnight, WhatIsOverAsSoonAsItComesIsAskedForLessAndLess) {
  servers().replace([](Player& player, const P_CG_MATCHING_CARD_SCHEDULE&) {
    P_GC_MATCHING_CARD_SCHEDULE reply;
    reply.scheduleInfo = {1, player.servers.clock.now() - 900, player.servers.clock.now()};
    player.send(reply);
  });
  restart();
  pass(10);
  const size_t before = asked<P_CG_MATCHING_CARD_SCHEDULE>();
  pass(120);
  EXPECT_LT(asked<P_CG_MATCHING_CARD_SCHEDULE>() - before, 10u);
  pass(600);
  EXPECT_LT(asked<P_CG_MATCHING_CARD_SCHEDULE>() - before, 20u);
}

TEST_F(Overnight, WhatBeginsWithTheDayIsKnownThenHoweverLongTheLastOneIsOver) {
  const int64_t midnight = servers().clock.tomorrow(), yesterday = midnight - TimeManager::DAY_SEC;
  servers().replace([=](Player& player, const P_CG_MATCHING_CARD_SCHEDULE&) {
    const bool hasBegun = player.servers.clock.now() > midnight + 1;  // a little behind
    P_GC_MATCHING_CARD_SCHEDULE reply;
    reply.scheduleInfo = {1, yesterday, hasBegun ? midnight + 9000 : yesterday + 60};
    player.send(reply);
  });
  servers().clock.set(midnight - 4000);
  restart();
  pass(4010);
  EXPECT_TRUE(util::CanMatchingCard());
}

// --- what an answer that there is none is worth

TEST_F(Overnight, NoCardsYetMayBeTheWordOfALateServer) {
  servers().replace([](Player& player, const P_CG_MATCHING_CARD_SCHEDULE&) {
    P_GC_MATCHING_CARD_SCHEDULE reply;
    reply.scheduleInfo = {1, player.servers.clock.now() + 60, player.servers.clock.now() + 9000};
    player.send(reply);
  });
  bool isLate = true;
  servers().replace([&](Player& player, const P_CG_REFRESH_MATCHING_CARD_INFO&) {
    P_GC_REFRESH_MATCHING_CARD_INFO reply;
    if (!std::exchange(isLate, false))
      reply.info = {.season = 1, .resetTime = player.servers.clock.now() + 3600, .remainCount = 12};
    player.send(reply);
  });
  restart();
  const size_t before = asked<P_CG_REFRESH_MATCHING_CARD_INFO>();
  pass(63);
  EXPECT_EQ(asked<P_CG_REFRESH_MATCHING_CARD_INFO>(), before + 1);
  pass(5);
  EXPECT_EQ(matchingCards().UserMatchingCardInfo.remainCount, 12);
}

TEST_F(Overnight, NoneIsBelievedForTheDayOnceItIsToldTwice) {
  bool isPlanned = false;
  servers().replace([&](Player& player, const P_CG_DAY_BUFF_EVENT&) {
    P_GC_DAY_BUFF_EVENT reply;
    if (isPlanned) reply.limitTime = player.servers.clock.today() + TimeManager::DAY_SEC;
    player.send(reply);
  });
  restart();
  pass(5);
  const size_t first = asked<P_CG_DAY_BUFF_EVENT>();
  pass(55 + 3600);
  go(SCENE_SHOP);
  pass(60);
  go(SCENE_LOBBY);
  pass(60);
  EXPECT_EQ(asked<P_CG_DAY_BUFF_EVENT>(), first + 1);
  isPlanned = true;
  sleepFor(1);
  EXPECT_GT(lobbyState().todayBuffEventLimitTime, now());
}

TEST_F(Overnight, ANewDayHasItsBurningHoursAlsoAfterOneWithout) {
  int64_t firstDay = servers().clock.today(), late = 1;
  servers().replace([&](Player& player, const P_CG_REFRESH_LP_BURNNING_SCHEDULE&) {
    P_GC_REFRESH_LP_BURNING_SCHEDULE reply;
    const int64_t today = player.servers.clock.today();
    if (today > firstDay && late-- <= 0)
      reply._scheduleInfo = {._startTime1st = today + 3600, ._endTime1st = today + 86000};
    player.send(reply);
  });
  restart();
  pass(200);
  setClock(servers().clock.tomorrow() + 1);
  pass(70);
  EXPECT_GT(lpBurning().LpBurningSchedule._endTime1st, now())
      << "also from a server that is late at midnight";
}

struct NoContestAtFirst : Overnight {
  template <class Request, class Reply>
  void tellNothingOnce() {
    const auto usual = servers::Answer::find(Request::ID)->run;
    servers().replace([this, usual](servers::Connection& connection, const Request& request) {
      if (told_.insert(Request::ID).second)
        connection.send(Reply());
      else
        usual(connection, request);
    });
  }

 private:
  std::set<int> told_;
};
TEST_F(NoContestAtFirst, IsAskedForOnceMore) {
  tellNothingOnce<P_CG_SCHEDULE_INFO, P_GC_SCHEDULE_INFO>();
  tellNothingOnce<P_CG_SCHEDULE_TEAM_TAG_TOURNAMENT, P_GC_SCHEDULE_TEAM_TAG_TOURNAMENT>();
  tellNothingOnce<P_CG_REFRESH_WORLD_RUN_SCHEDULE, P_GC_REFRESH_WORLD_RUN_SCHEDULE>();
  restart();
  pass(70);
  EXPECT_GT(schedules()._scheduleTournamentTimeInfo->timestampForShowResultEnd, now());
  EXPECT_TRUE(schedules()._teamTagInfo.IsOpen(now()));
  EXPECT_GT(schedules().worldRunSchedule.season, 0);
}

TEST_F(Overnight, WhatIsToldUnaskedEndsANone) {
  servers().replace(
      [](Player& player, const P_CG_REFRESH_TRIAL_SCHEDULE&) { player.send(P_GC_REFRESH_TRIAL_SCHEDULE()); });
  restart();
  pass(200);
  const size_t before = asked<P_CG_REFRESH_TRIAL_SCHEDULE>();
  P_GC_REFRESH_TRIAL_SCHEDULE notice;
  notice.schedule.startTime = now() - 60;
  notice.schedule.endTime = now() + 90;
  player().send(notice);
  pass(85);
  EXPECT_EQ(asked<P_CG_REFRESH_TRIAL_SCHEDULE>(), before);
  pass(10);
  EXPECT_EQ(asked<P_CG_REFRESH_TRIAL_SCHEDULE>(), before + 1);
}

struct EndOfABoard : Overnight {
  // The first answer of each count is still that of the old season.
  void endSeason(int& boards, int& seasons) {
    const auto season = tuning::season();
    const auto board = player().equip.blockEnhanceInfo;
    ASSERT_FALSE(tuning::blocks()._dicEnhanceInfo.empty());
    servers().replace([&boards, board](Player& player, const P_CG_REFRESH_BLOCK_ENHANCE_INFO&) {
      P_GC_REFRESH_BLOCK_ENHANCE_INFO reply;
      if (boards++ == 0) reply.info = board;
      player.send(reply);
    });
    servers().replace([&seasons, season](Player& player, const P_CG_REFRESH_BLOCK_ENHANCE_SCHEDULE&) {
      P_GC_REFRESH_BLOCK_ENHANCE_SCHEDULE reply;
      reply.current = season;
      if (seasons++ > 0) {
        reply.current.startTime = season.endTime;
        reply.current.endTime = season.endTime + 5'000'000;
      }
      player.send(reply);
    });
    pass(10);
    setClock(season.endTime + 1);
    pass(60);
    EXPECT_GT(tuning::season().endTime, now());
    EXPECT_TRUE(tuning::blocks()._dicEnhanceInfo.empty());
  }
};

TEST_F(EndOfABoard, MayBeToldLate) {
  int boards = 0, seasons = 0;
  endSeason(boards, seasons);
}

TEST_F(EndOfABoard, MayComeBetweenTheTwoAnswers) {
  int answers = 0;
  endSeason(answers, answers);
}

// --- how much is asked

int questions = 0;
const servers::OnWebRequest countOfServices{[](const servers::WebRequest&) { ++questions; }};
const servers::OnRequest countOfGame{[](const servers::Connection&, const PACKET_BASE& request) {
  if (!messageKind(request).name.ends_with("_PONG")) ++questions;
}};

TEST_F(Overnight, WhoRestsAsksLittleAlsoWhileAllServicesHang) {
  servers().delay("*", servers::Servers::forever);
  servers().delay("/login/LoginProcess", 0);
  restart();
  pass(60);
  questions = 0;
  pass(3600);
  EXPECT_LT(questions, 130);
}

TEST_F(Overnight, AListThatComesLateLeavesTheDrawsKnown) {
  servers().delay("/misc/MiscUserGuidePopup", 12);
  restart();
  pass(30);
  EXPECT_TRUE(util::CanGpGacha());
  EXPECT_GE(giftMachine().UserGPGachaInfo._season, 0);
}

TEST_F(Overnight, ANewDayLocksNothingHoweverSlowTheServersAre) {
  pass(10);
  for (const char* list :
       {"missions", "purchase_missions2", "guild_skin_missions2", "membership_missions", "itemMissions"})
    servers().delay(std::string("/mission/") + list, 8);
  servers().delay<P_CG_USER_MISSION_LIST>(3);
  const auto missionCount = missionManager().MissionInfoCount();
  sleepFor(1);
  int locked = 0;
  for (int frame = 0; frame < 20 * 20; ++frame) {
    this->frame();
    if (global().IsLockPacket()) ++locked;
    EXPECT_GT(missionManager().MissionInfoCount(), missionCount / 2);
  }
  constexpr int asTheNoticeLeaves = 8;  // frames in which a tap that was meant for it is held
  EXPECT_LE(locked, asTheNoticeLeaves);
}

// As long as the servers are busy, at a login or at midnight, they refuse what is asked only then.
TEST_F(Overnight, TheWarsServiceMayHangWithoutShuttingTheScreen) {
  servers().delay("/middleware/war/get_war_record", servers::Servers::forever);
  InterleagueManager::SendWarInfo(web::unlocked);
  pass(2);
  EXPECT_FALSE(isWaitingOverlayShown());
}

struct RefusedForAWhile : Overnight {
  RefusedForAWhile() { startsByItself = false; }
  void refuseAll() {
    const auto refuse = [this]<class... Requests>() {
      (servers().refuse<Requests>(PACKET_ERROR_CODE::ERROR_USER_INFO), ...);
    };
    refuse.operator()<P_CG_GUILD_RAID_USER_INFO, P_CG_GUILD_RAID_SCHEDULE, P_CG_REFRESH_TRIAL_SCHEDULE,
                      P_CG_USER_MISSION_LIST, P_CG_GUILD_DISPATCH_INFO, P_CG_SCHEDULE_INFO,
                      P_CG_SCHEDULE_TEAM_TAG_TOURNAMENT, P_CG_REFRESH_WORLD_RUN_SCHEDULE>();
    for (const char* path : {"/middleware/war/get_war_info", "/mission/missions"})
      servers().replace(path, [](const servers::WebRequest&) { return servers::WebReply{.status = 500}; });
  }
  void expectAllKnown() {
    EXPECT_GT(tickets().UserGuildRaidInfo.ticketCnt, 0) << "else one is offered for diamonds";
    EXPECT_TRUE(GuildManager::IsGuildRaidTime());
    EXPECT_TRUE(util::CanTrialMode());
    EXPECT_TRUE(missionManager().HasAllUserMissionList);
    EXPECT_FALSE(missionManager().GetMissionList({Define::MISSION_CATEGORY::MC_DAILY}).empty());
    EXPECT_TRUE(guild().GuildDispatchInfo);
    EXPECT_TRUE(schedules()._scheduleTournamentTimeInfo);
    EXPECT_GT(schedules()._teamTagInfo._teamTagTournament._teamTagStartTime, 0);
    EXPECT_GT(schedules().worldRunSchedule.season, 0);
    EXPECT_FALSE(InterleagueManager::instance()._warTimeTable.empty());
    EXPECT_EQ(InterleagueManager::instance()._isEnableWar, 0);
  }
};

TEST_F(RefusedForAWhile, WhatTheLoginAsksForIsKnownSoonAfterwards) {
  refuseAll();
  start();
  pass(10);
  EXPECT_EQ(tickets().UserGuildRaidInfo.ticketCnt, 0);
  servers().restore();
  pass(40);
  expectAllKnown();
}

TEST_F(RefusedForAWhile, IsAskedForEverMoreSeldom) {
  servers().refuse<P_CG_REFRESH_TRIAL_SCHEDULE>(PACKET_ERROR_CODE::ERROR_USER_INFO);
  start();
  pass(1800);
  EXPECT_LE(asked<P_CG_REFRESH_TRIAL_SCHEDULE>(), 12u);
}

TEST_F(RefusedForAWhile, EachModeIsAskedForByItself) {
  servers().refuse<P_CG_SCHEDULE_TEAM_TAG_TOURNAMENT>(PACKET_ERROR_CODE::ERROR_USER_INFO);
  servers().refuse<P_CG_REFRESH_WORLD_RUN_SCHEDULE>(PACKET_ERROR_CODE::ERROR_WORLD_RUN);
  servers().replace("/middleware/war/get_war_record",
                    [](const servers::WebRequest&) { return servers::WebReply{.status = 500}; });
  start();
  pass(10);
  servers().restore();
  pass(40);
  expectAllKnown();
}

TEST_F(RefusedForAWhile, ASeasonThatIsNotToldAtFirstOrLostMeanwhileIsAskedForAgain) {
  const auto forgetOnce = [this]<class Question, class Reply>() {
    servers().replace([](Player& player, const Question& question) {
      player.servers.restore();
      player.send(Reply());
    });
  };
  const auto forgetEach = [&](auto then) {
    forgetOnce.operator()<P_CG_REFRESH_WORLD_RUN_SCHEDULE, P_GC_REFRESH_WORLD_RUN_SCHEDULE>();
    then();
    EXPECT_GT(schedules().worldRunSchedule.season, 0);
    forgetOnce.operator()<P_CG_REFRESH_ODD_RANK_SCHEDULE, P_GC_REFRESH_ODD_RANK_SCHEDULE>();
    then();
    EXPECT_GT(oddSeason().OddRankingSchedule.season, 0);
  };
  start();
  forgetEach([this] {
    restart();
    pass(10);
  });
  ownRun().stage = 7;
  forgetEach([this] {
    go(SCENE_SHOP);
    go(SCENE_LOBBY);
    pass(10);
  });
  EXPECT_EQ(ownRun().stage, 7) << "else its reward would not be claimed";
}

TEST_F(RefusedForAWhile, WhatMidnightBringsIsKnownSoonAfterwards) {
  start();
  pass(10);
  refuseAll();
  sleepFor(1);
  EXPECT_FALSE(missionManager().HasAllUserMissionList);
  pass(10);
  servers().restore();
  pass(40);
  expectAllKnown();
}

}  // namespace
