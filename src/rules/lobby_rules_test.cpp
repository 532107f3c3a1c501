/*
 * Checks the rules behind the lobby, from scene locks and schedules to stored marks, by arranging
 * state and asking the `util` functions and `isMarked`. A shared fixture supplies the level table
 * and a fixed clock; the tests add table rows and write straight into the globals, schedules and
 * managers that the rules read. Most of the cases sit on a boundary, one step before it and
 * exactly on it. Time moves only through `at`, so a test that steps past a period must do so after
 * its earlier expectations.
 */
#include <gmock/gmock.h>

#include "app/account_setting_keys.h"
#include "app/game_global.h"
#include "app/holdings.h"
#include "app/interleague_manager.h"
#include "app/player_status.h"
#include "app/schedules.h"
#include "app/server_times.h"
#include "app/web_data_manager.h"
#include "core/saved.h"
#include "core/time_manager.h"
#include "data/records/rows_attendance.h"
#include "data/records/rows_decoration.h"
#include "data/tables/test_tables.h"
#include "rules/alert_marks.h"
#include "rules/content_rules.h"
#include "rules/event_times.h"
#include "rules/level_locks.h"
#include "rules/match_settings.h"
#include "testing/log_watch.h"

using testing::ElementsAre;
using SCENE = GameGlobal::SCENE;

namespace {

// A whole number of days, so `today + second` is that second of the UTC day and `today + day` is
// the next midnight.
constexpr int64_t day = TimeManager::DAY_SEC, today = 20'000 * day;

struct LobbyRules : TablesTest {
  LobbyRules() {
    tables.put("UserLevel", "limitExp", {"0", "10", "20", "30", "40", "50", "60", "70", "80", "90"});
    at(today);
  }
  static void at(int64_t time) { TimeManager::SetUTCStandard(time); }
  // Sets experience rather than a level, because the level is not stored here: the table that the
  // constructor fills must be in place before this is called.
  void reach(int32_t level) { global().OwnerInfo.exp = store.UserLevelToExp(level); }
};

TEST_F(LobbyRules, ScenesOpenAtTheirLevelAndTheChannelWantsAFullDeck) {
  // One row governs both guild scenes below. The limit is inclusive: level 4 is locked and 5 is
  // open. A scene without a row is open at any level tried here.
  tables.put("content_level_limit", "type | limitLevel | stringIndex", {"LL_GUILD | 5 | level_lock_guild"});
  reach(4);
  EXPECT_EQ(whySceneIsLocked(SCENE::SCENE_GUILD_AGIT).key, "level_lock_guild");
  EXPECT_FALSE(util::IsUserLevelLocked(SCENE::SCENE_GOODS));  // no row
  reach(5);
  EXPECT_FALSE(util::IsUserLevelLocked(SCENE::SCENE_GUILD_CREATE));

  // At level 6 the channel is open before the test has filled a single slot. At 7 the deck counts:
  // with every slot filled it opens, and emptying the one at index 8, the ninth, is enough to lock
  // it.
  reach(6);
  EXPECT_FALSE(util::IsUserLevelLocked(SCENE::SCENE_CHANNEL));
  reach(7);
  for (auto& slot : global().EquipInfo.skillList.skillList) slot.seq = 1;
  EXPECT_FALSE(util::IsUserLevelLocked(SCENE::SCENE_CHANNEL));
  global().EquipInfo.skillList.skillList[8].seq = 0;
  EXPECT_EQ(whySceneIsLocked(SCENE::SCENE_CHANNEL).key, "skillcard_equip_nine");
}

TEST_F(LobbyRules, ARookieIsLowOrLosesMuch) {
  // The cases turn on the 5 and the 34. Level 4 is a rookie even with nine wins and no loss. At
  // level 5 the share of wins decides: 10 of 30 is about 33 percent and still a rookie, 34 of 100
  // is exactly 34 and no longer one. No matches at all counts as a rookie too.
  tables.put("Client/ui_define", "value", {"0", "12", "5", "34", "50"});
  struct Case {
    int level, wins, losses;
    bool isRookie;
  };
  for (const auto& [level, wins, losses, isRookie] :
       {Case{4, 9, 0, true}, {5, 0, 0, true}, {5, 10, 20, true}, {5, 34, 66, false}}) {
    reach(level);
    global().gameRecordInfo.totalWin = wins, global().gameRecordInfo.totalLose = losses;
    EXPECT_EQ(util::IsRookie(), isRookie) << level << ' ' << wins;
  }
}

TEST_F(LobbyRules, TheWarIsOpenToWhoHasNeitherLostNorGivenUp) {
  InterleagueManager& war = InterleagueManager::instance();
  reach(5);
  war._warSeasonInfo.state = war_state::start, war._warMode = war_mode::SINGLE,
  war._myNationGroup = war_group::A;
  // Zero is the value that leaves the war open; 1 shuts it in the SINGLE mode.
  war._isEnableWar = 0;
  EXPECT_TRUE(util::IsEnableWar() && util::CheckMatchUpArenaPreset());
  war._isEnableWar = 1;
  EXPECT_FALSE(util::IsEnableWar());
  // With the flag still at 1, the arena stays open and only its preset check fails. Giving up
  // shuts the arena as well.
  war._warMode = war_mode::MATCHUP_ARENA;
  EXPECT_TRUE(util::IsEnableWar());
  EXPECT_FALSE(util::CheckMatchUpArenaPreset());
  war._isGiveUp = 1;
  EXPECT_FALSE(util::IsEnableWar());
}

TEST_F(LobbyRules, BurningIsAnnouncedAnHourAhead) {
  SCHEDULE_LP_BURNNING& hours = schedules().LpBurningSchedule;
  hours._startTime1st = 10'000, hours._endTime1st = 11'000;
  hours._startTime2nd = 20'000, hours._endTime2nd = 21'000;
  // State 1 starts 3600 seconds before a start, at 10000 - 3600 = 6400 and 20000 - 3600 = 16400.
  // State 2 includes the start and excludes the end, so 11000 and 21000 are back to 0.
  for (const auto& [time, state] :
       {std::pair{6399, 0}, {6400, 1}, {10'000, 2}, {11'000, 0}, {16'400, 1}, {20'999, 2}, {21'000, 0}}) {
    at(time);
    EXPECT_EQ(util::LpBurningState(), state) << time;
  }
}

TEST_F(LobbyRules, TheUniverseChannelKeepsItsHours) {
  tables.put("Channel_Open_Info",
             "isUseUniverseChannel | universePhase[1].startSecond | universePhase[1].endSecond",
             {"1 | 36000 | 43200"});
  // The hours are seconds since midnight: 36000 is 10:00, already open, and 43200 is 12:00,
  // already closed.
  for (const auto& [second, isOpen] : {std::pair{35'999, false}, {36'000, true}, {43'200, false}}) {
    at(today + second);
    EXPECT_EQ(util::IsUniverseTime(), isOpen) << second;
  }
}

TEST_F(LobbyRules, ALadderRewardIsAskedForUnlessTheRoundBeforeWasRewarded) {
  USER_GAME_RECORD& record = global().gameRecordInfo;
  // Before the test sets any round, the newbie ladder asks and the normal one does not.
  record.ladderType = Define::LADDER_TYPE_NEWBIE;
  EXPECT_TRUE(util::IsNeedLadderRankRewardRequest());
  record.ladderType = Define::LADDER_TYPE_NORMAL;
  EXPECT_FALSE(util::IsNeedLadderRankRewardRequest());

  struct Case {
    int ladder, rewardedRound, season, round;
    bool asks;
  };
  // The last reward was for season 7 in every case, and the round before the current one is
  // compared with it. The first round of a season looks back to the last of the season before,
  // which is round 4 for ladder 1 and round 5 for ladder 2. So in season 8, round 1, a reward for
  // round 4 satisfies ladder 1 but not ladder 2. In season 9 the round before belongs to season 8,
  // so season 7's reward no longer helps.
  record.rewardLadderSeason = 7;
  for (const Case& c : {Case{1, 4, 8, 1, false},
                        {1, 4, 8, 2, true},
                        {2, 4, 8, 1, true},
                        {2, 5, 8, 1, false},
                        {2, 5, 9, 1, true},
                        {2, 2, 7, 3, false},
                        {2, 2, 7, 4, true}}) {
    record.ladderType = c.ladder, record.rewardLadderRound = c.rewardedRound;
    // Each ladder reads its own schedule. The round spans `today` to `today + 1`, so the fixture's
    // clock falls inside it.
    Schedules::Round& now = c.ladder == 1 ? schedules()._newbieSchedule[1] : schedules()._geniusSchedule[1];
    now.season = c.season, now.round = c.round, now.startTime = today, now.endTime = today + 1;
    EXPECT_EQ(util::IsNeedLadderRankRewardRequest(), c.asks) << c.ladder << ' ' << c.season << ' ' << c.round;
  }
}

TEST_F(LobbyRules, NewMapsAreNoticedAndTheChoiceIsKept) {
  tables.put("map_prob", "index", {"3", "5"});
  tables.put("map_list", "id | name", {"3 | park"});
  EXPECT_TRUE(util::IsExistNewMap());
  util::UpdateMapList();
  EXPECT_FALSE(util::IsExistNewMap());
  // Map 3 adds 3 and the four letters of its name, map 5 has no name row and adds 5: 3 + 4 + 5 =
  // 12.
  EXPECT_EQ(engine::settings::getInt("MODE_MAP_ID_SUM"), 12);
  EXPECT_EQ(util::GetSeasonMapId(), 5);

  // Map 9 is in neither table and still comes back, since the saved list is not checked against
  // them.
  util::SaveMapList(std::array{3, 9});
  EXPECT_THAT(util::GetSaveMapList(), ElementsAre(3, 9));
  // Cut short, no array, and an array with an element that is no number: each must be logged and
  // give an empty choice, not the 3 that could be read.
  for (const char* broken : {"[3,", "{}", "[3,\"x\"]"}) {
    engine::settings::setText("MATCH_MODE_MAP_LIST", broken);
    expectError("choice of maps");
    EXPECT_THAT(util::GetSaveMapList(), ElementsAre()) << broken;
  }
}

TEST_F(LobbyRules, EachAccountHasItsOwnMarks) {
  tables.put(DECORATION_ITEM_DATA::table.name(), "id", {"4"});
  global().account_Seq = 1;
  // Item 9 has no row in the decoration table, so nothing is marked.
  EXPECT_FALSE(util::UpdateDecorateNotify(9, true));
  EXPECT_FALSE(isMarked(Mark::decoration));
  // Marking the same item twice must leave one mark, because the single removal further down has
  // to clear it.
  util::UpdateDecorateNotify(4, true), util::UpdateDecorateNotify(4, true);
  util::SetAutoMatchOptionNotify(false);
  EXPECT_TRUE(isMarked(Mark::decoration) && !util::IsAutoMatchOptionNotify());
  global().account_Seq = 2;
  EXPECT_TRUE(!isMarked(Mark::decoration) && util::IsAutoMatchOptionNotify());
  global().account_Seq = 1;
  util::UpdateDecorateNotify(4, false);
  EXPECT_FALSE(isMarked(Mark::decoration));
}

TEST_F(LobbyRules, TheOddRankingIsMarkedUntilOpenedAndWhileItsRewardWaits) {
  ODD_RANK_SCHEDULE& season = schedules().OddRankingSchedule;
  // The reward period begins in the very second the run ends, so no gap lies between the two.
  season.runStartTime = today, season.runEndTime = season.rewardStartTime = today + 10;
  season.rewardEndTime = today + 20;
  EXPECT_TRUE(isMarked(Mark::oddRanking));
  // The setting holds the start time of the season that was opened; storing this season's start
  // clears its mark.
  engine::settings::setText("OPEN_ODD_RANK", std::to_string(today));
  EXPECT_FALSE(isMarked(Mark::oddRanking));
  at(today + 10);
  EXPECT_FALSE(isMarked(Mark::oddRanking));
  // Group 0 is a real group: setting it is what makes a reward wait.
  schedules().UserOddRankingInfo.group = 0;
  EXPECT_TRUE(isMarked(Mark::oddRanking));
}

TEST_F(LobbyRules, GiftDrawsCountForOneDay) {
  tables.put(GIFT_POINT_MALL_INFO::table.name(), "limitBuyCount", {"5"});
  holdings().userChargeInfo.usecount_gift = 2;
  // The 2 used draws count until this reset time, giving 5 - 2 = 3. At the reset second itself all
  // 5 are back, though the stored count is still 2.
  gameState<ServerTimes>().ResetTime_Gift = today + day;
  Saved<int64_t>(StoredSettingKeys::GIFT_MALL_USE_TIME()).set(today);
  EXPECT_EQ(util::GetRemainedGpRewardDrawCount(), 3);
  at(today + day);
  EXPECT_EQ(util::GetRemainedGpRewardDrawCount(), 5);
}

TEST_F(LobbyRules, StampUsersAreSuchOnlyInTheirPeriod) {
  // The second value is the end of the period and lies outside it: the user still counts at
  // `today` and no longer at `today + 1`.
  global().userStampInfo = {Define::USER_STAMP_TYPE::NEWBIE_3WEEK, today + 1};
  EXPECT_TRUE(util::IsNewbieStampUser() && !util::IsNewbieAdUser());
  global().userStampInfo.type = Define::USER_STAMP_TYPE::COMEBACK_CASHER;
  EXPECT_TRUE(util::IsComebackStampUser() && !util::IsNoneCashierComebackStampUser());
  at(today + 1);
  EXPECT_FALSE(util::IsComebackStampUser() || util::IsNormalStampUser());
}

TEST_F(LobbyRules, AGuideWithoutAnEndOpensAllButUpDown) {
  auto& guides = WebDataManager::instance()._lstUserGuidePopup;
  EXPECT_FALSE(util::CanRPS());
  guides.emplace_back().naviType = Define::USER_GUIDE_POPUP::ROCK_PAPER_SCISSORS;
  guides.emplace_back().naviType = Define::USER_GUIDE_POPUP::UPDOWN;
  EXPECT_TRUE(util::CanRPS() && !util::CanUpDown() && !util::CanGpGacha());
  // An end equal to the current time is already over, which shuts the first guide, while an end
  // one second ahead is what opens the second.
  guides[0].endDate = today, guides[1].endDate = today + 1;
  EXPECT_TRUE(!util::CanRPS() && util::CanUpDown());
}

}  // namespace
