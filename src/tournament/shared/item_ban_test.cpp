// The phases of the tournament and of the final by the clock, where they lead the player, and the items that
// they hold back.
#include "tournament/shared/item_ban.h"

#include <gmock/gmock.h>

#include "app/game_global.h"
#include "app/schedules.h"
#include "app/tournament_state.h"
#include "core/time_manager.h"
#include "rules/tournament_rules.h"
#include "tournament/shared/lobby_states.h"

namespace {

using testing::ElementsAre;
using Ban = TournamentItemBan;
using enum Define::FINAL_TOURNAMENT_LOBBY_STATE::Type;

constexpr int64_t day = 1'800'000'000 / 86400 * 86400, own = 7;

void at(int64_t seconds) { TimeManager::SetUTCStandard(day + seconds); }

struct Contests : testing::Test {
  Contests() {
    global().OwnerInfo.accountSeq = own;
    at(0);
  }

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
    players[0]._accountId = own, players[0]._score = firstScore;
    players[1]._accountId = own + 1, players[1]._score = secondScore;
  }
};

TEST_F(Contests, HaveTheirPhasesByTheClock) {
  announceCup(), announceFinal();
  struct Case {
    int64_t second;
    int32_t cup, theFinal;
  };
  for (const Case& one : {Case{100, 0, 1},
                          {101, 1, 1},
                          {500, 1, 2},
                          {501, 2, 2},
                          {1000, 2, 3},
                          {1001, 3, 3},
                          {1300, 3, 4},
                          {1500, 3, 5},
                          {1501, 3, 0},
                          {2100, 3, 0},
                          {2101, 5, 0},
                          {2501, 0, 0}}) {
    at(one.second);
    EXPECT_EQ(cup().state(), one.cup) << one.second;
    EXPECT_EQ(finals().State(), one.theFinal) << one.second;
  }
}

TEST_F(Contests, SayWhenLoadoutsMayBeChanged) {
  announceCup();
  struct Case {
    int64_t second;
    Ban::EContentTiming timing;
    std::vector<int32_t> stages;
  };
  for (const Case& one : {Case{99, Ban::None, {}},
                          {100, Ban::PresetT1, {3, 2}},
                          {1000, Ban::PresetT1, {3, 2}},
                          {1001, Ban::IngT1, {3, 2}},
                          {1181, Ban::PresetT2, {1, 0}},
                          {1901, Ban::IngT2, {1, 0}},
                          {2081, Ban::None, {}}}) {
    at(one.second);
    EXPECT_EQ(tournamentItemBan()._eCurrentContentTiming(), one.timing) << one.second;
    EXPECT_EQ(tournamentItemBan().GetGroupIndexes(), one.stages) << one.second;
  }
  EXPECT_EQ(Ban::GetTournamentTimingSecond(Ban::PresetT2), day + 1900);
  EXPECT_EQ(Ban::GetTournamentTimingSecond(Ban::IngT1), -1);
}

TEST_F(Contests, HoldBackWhatIsInALoadout) {
  announceCup();
  P_GC_TOURNAMENT_PLAYER_INFO& entry = *cup()._tournamentPlayInfo;
  USER_TOURNAMENT_EQUIP_INFO loadout;
  loadout.characterSeq = 11, loadout.characterSubSeq = {12}, loadout.diceSeq = 13,
  loadout.skillcardSeq.fill(14);
  Ban& ban = tournamentItemBan();
  ban.SetUserTournamentEquipInfos({&loadout, 1});

  at(200);
  EXPECT_TRUE(ban.IsLock(TournamentItem::Character, 11));
  EXPECT_FALSE(ban.IsLock(TournamentItem::Character, 12)) << "it only goes along";
  EXPECT_TRUE(ban.IsLock(TournamentItem::TeamCharacter, 12));
  EXPECT_TRUE(ban.IsLock(TournamentItem::SkillCard, 14));
  at(1050);
  EXPECT_FALSE(ban.IsLock(TournamentItem::Character, 11)) << "the player got no place";
  entry.tindex = 3;
  EXPECT_TRUE(ban.IsLock(TournamentItem::Character, 11));
  at(2081);
  EXPECT_FALSE(ban.IsLock(TournamentItem::Character, 11)) << "the tournament is over";

  at(200);
  EXPECT_TRUE(ban.IsValidEquipItem()) << "only what is stored has to be whole";
  ban._userTournamentEquipInfos[0].skillcardSeq[8] = 0;
  EXPECT_FALSE(ban.IsValidEquipItem());
}

TEST_F(Contests, TellWhereAPlayerIsInTheFinal) {
  announceFinal();
  struct Case {
    int64_t second;
    int32_t player, spectator;
    int64_t playersLimit, spectatorsLimit;
  };
  for (const Case& one : {Case{50, FT_NONE, FT_NONE, 100, 100},
                          {200, FT_PRESET, FT_PRESET, 500, 500},
                          {600, FT_BEFORE_MATCH, FT_BEFORE_MATCH, 1000, 1020},
                          {1110, FT_MATCH_JOIN, FT_MATCH_PLAY_WAIT, 1120, 1135},
                          {1125, FT_MATCH_PLAY, FT_MATCH_PLAY_WAIT, 1200, 1135},
                          {1190, FT_WAIT_NEXT, FT_WAIT_NEXT, 1200, 1200},
                          {1290, FT_WAIT_NEXT, FT_NONE, 1400, 1400},
                          {1350, FT_WAIT_RESULT, FT_WAIT_RESULT, 1400, 1400},
                          {1450, FT_RESULT, FT_RESULT, 1500, 1500}}) {
    at(one.second);
    global().OwnerInfo.accountSeq = own;
    EXPECT_EQ(CurFinalTournamentLobbyState(), one.player) << one.second;
    EXPECT_EQ(util::GetFTLimitTime(), day + one.playersLimit) << one.second;
    global().OwnerInfo.accountSeq = own + 5;
    EXPECT_EQ(CurFinalTournamentLobbyState(), one.spectator) << one.second;
    EXPECT_EQ(util::GetFTLimitTime(), day + one.spectatorsLimit) << one.second;
  }
  announceFinal(2, 1), at(1290);
  EXPECT_EQ(CurFinalTournamentLobbyState(), FT_WAIT_RESULT) << "all three games are over";
}

TEST_F(Contests, CallWhoPlaysThisStageToTheWaitingRoom) {
  using enum Define::TOURNAMENT_LOBBY_STATE::Type;
  announceCup();
  at(1010);
  EXPECT_EQ(tournamentLobbyStateNow(), TOURNAMENT_NONE) << "nothing to see without a table";
  cup().matchTableInfo.emplace().isPlayingGame = true;
  EXPECT_EQ(tournamentLobbyStateNow(), TOURNAMENT_MATCH_WATCH);
  cup()._tournamentPlayInfo->tindex = 3;
  EXPECT_EQ(tournamentLobbyStateNow(), TOURNAMENT_MATCH_JOIN);
  at(1030);
  EXPECT_EQ(tournamentLobbyStateNow(), TOURNAMENT_MATCH_WATCH);
  cup()._tournamentPlayInfo->matchResult = Define::TOURNAMENT_MATCH_RESULT::TMR_LOSE;
  at(1010);
  EXPECT_EQ(tournamentLobbyStateNow(), TOURNAMENT_MATCH_WATCH) << "who is out only watches";
}

}  // namespace
