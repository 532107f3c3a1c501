// A tournament and a final that are announced, at a time of the test's choice.
#pragma once

#include <gmock/gmock.h>

#include "app/game_global.h"
#include "app/schedules.h"
#include "app/tournament_state.h"
#include "core/time_manager.h"

struct Contests : testing::Test {
  static constexpr int64_t day = 1'800'000'000 / 86400 * 86400, own = 7;

  Contests() {
    global().ownRecords().OwnerInfo.accountSeq = own;
    at(0);
  }
  static void at(int64_t seconds) { TimeManager::SetUTCStandard(day + seconds); }

  // Four stages of 100 seconds from 1000 on; the last two begin after a pause, with other loadouts.
  P_GC_TOURNAMENT_INFO& announceCup() {
    P_GC_TOURNAMENT_INFO info;
    info.maxStageCount = 4;
    info.timestampForRegistrationBegin = day + 100;
    info.timestampForRegistrationEnd = day + 500;
    info.timestampForDoingMatchBegin = day + 1000;
    info.timestampForDoingMatchEnd = info.timestampForShowResultBegin = day + 2100;
    info.timestampForShowResultEnd = day + 2500;
    const int64_t begins[] = {2000, 1900, 1100, 1000};
    for (int stage = 0; stage < 4; ++stage) {
      info.timestampForStageBegin[stage] = day + begins[stage];
      info.timestampForStageEnd[stage] = day + begins[stage] + 80;
      info.timeForWaiting[stage] = 30;
      info.stageGroups[stage] = stage < 2 ? 2 : 1;
    }
    cup().takeInfo(info);
    cup()._tournamentPlayInfo.emplace().stage = 4;
    schedules()._scheduleTournamentTimeInfo.emplace().FromInfo(info);
    return *cup().info;
  }

  // Its games begin at 1000, 1100 and 1200 and are joined for 20 seconds.
  void announceFinal(int32_t firstScore = 0, int32_t secondScore = 0) {
    auto& times = schedules()._scheduleFinalTournamentTimeInfo.emplace();
    times.timestampForRegistrationBegin = day + 100;
    times.timestampForRegistrationEnd = day + 500;
    times.timestampForDoingMatchBegin = day + 1000;
    times.timestampForDoingMatchEnd = day + 1300;
    times.timestampForShowResultBegin = day + 1400;
    times.timestampForShowResultEnd = day + 1500;
    for (int game = 0; game < 3; ++game) {
      times.timestampForStageBegin[game] = day + 1000 + game * 100;
      times.timeForWaiting[game] = 20;
      times.timestampForStageEnd[game] = day + 1080 + game * 100;
    }
    FinalTournamentInfo& theFinal = finals();
    theFinal._info.emplace().playerCount = 2;
    auto& players = theFinal._listPlayerInfo.emplace();
    players[0]._accountId = own;
    players[0]._score = firstScore;
    players[1]._accountId = own + 1;
    players[1]._score = secondScore;
  }
};
