#include "rules/level_locks.h"

#include "app/game_global.h"
#include "app/interleague_manager.h"
#include "data/tables/test_tables.h"

namespace {

struct LevelLocks : TablesTest {
  LevelLocks() {
    tables.put("UserLevel", "limitExp", {"0", "10", "20", "30", "40", "50", "60", "70", "80", "90"});
  }
  void reach(int32_t level) { global().ownRecords().OwnerInfo.exp = store.UserLevelToExp(level); }
};

TEST_F(LevelLocks, ScenesOpenAtTheirLevelAndTheChannelWantsAFullDeck) {
  tables.put("content_level_limit", "type | limitLevel | stringIndex", {"LL_GUILD | 5 | level_lock_guild"});
  reach(4);
  EXPECT_EQ(whySceneIsLocked(SCENE::SCENE_GUILD_AGIT).key, "level_lock_guild");
  EXPECT_FALSE(util::IsUserLevelLocked(SCENE::SCENE_GOODS));  // no row
  reach(5);
  EXPECT_FALSE(util::IsUserLevelLocked(SCENE::SCENE_GUILD_CREATE));

  reach(6);
  EXPECT_FALSE(util::IsUserLevelLocked(SCENE::SCENE_CHANNEL));
  reach(7);
  for (auto& slot : global().ownRecords().EquipInfo.skillList.skillList) slot.seq = 1;
  EXPECT_FALSE(util::IsUserLevelLocked(SCENE::SCENE_CHANNEL));
  global().ownRecords().EquipInfo.skillList.skillList[8].seq = 0;
  EXPECT_EQ(whySceneIsLocked(SCENE::SCENE_CHANNEL).key, "skillcard_equip_nine");
}

TEST_F(LevelLocks, ARookieIsLowOrLosesMuch) {
  tables.put("Client/ui_define", "value", {"0", "12", "5", "34", "50"});
  struct Case {
    int level, wins, losses;
    bool isRookie;
  };
  for (const auto& [level, wins, losses, isRookie] :
       {Case{4, 9, 0, true}, {5, 0, 0, true}, {5, 10, 20, true}, {5, 34, 66, false}}) {
    reach(level);
    global().ownRecords().gameRecordInfo.totalWin = wins;
    global().ownRecords().gameRecordInfo.totalLose = losses;
    EXPECT_EQ(util::IsRookie(), isRookie) << level << ' ' << wins;
  }
}

TEST_F(LevelLocks, TheWarIsOpenToWhoHasNeitherLostNorGivenUp) {
  InterleagueManager& war = InterleagueManager::instance();
  reach(5);
  war._warSeasonInfo.state = war_state::start;
  war._warMode = war_mode::SINGLE;
  war._myNationGroup = war_group::A;
  war._isEnableWar = 0;
  EXPECT_TRUE(util::IsEnableWar());
  war._isEnableWar = 1;
  EXPECT_FALSE(util::IsEnableWar());
  war._warMode = war_mode::MATCHUP_ARENA;
  EXPECT_TRUE(util::IsEnableWar());
  war._isGiveUp = 1;
  EXPECT_FALSE(util::IsEnableWar());
}

}  // namespace
