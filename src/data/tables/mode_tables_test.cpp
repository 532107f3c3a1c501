#include "data/tables/mode_tables.h"

#include <gmock/gmock.h>

#include "data/records/define.h"
#include "data/records/rows_guild_activity.h"
#include "data/records/rows_minigame.h"
#include "data/records/rows_rank.h"
#include "data/records/rows_tournament.h"
#include "data/records/rows_world_run.h"
#include "data/tables/test_tables.h"
#include "testing/log_watch.h"

namespace {

using testing::ElementsAre;
using testing::Key;
using ItemType = Define::ITEM_TYPE;
using Equip = HardcoreEquip;

struct ModeTablesTest : TablesTest {};

TEST_F(ModeTablesTest, HardcoreSlotsStandForBetterItemsWithEachLevel) {
  tables.put("hardcore_slot_enhance", "slotItemType | slotLevel",
             {"7 | 2", "7 | 1", "8 | 1", "8 | 2147483647"});
  expectError("no slot has the level 2147483647");
  tables.put("Item_Character", "itemInfoID | equip_flag | max_enchant | backwardID | plus_flag",
             {"100 | 1 | 9 | 0 | 0", "150 | 1 | 9 | 100 | 1", "101 | 1 | 9 | 0 | 0", "93 | 1 | 9 | 0 | 0",
              "999 | 1 | 9 | 0 | 0", "102 | 1 | 5 | 0 | 0"});
  tables.put("Item_Dice", "itemInfoID", {"301", "500"});
  tables.put("Item_Goods", "itemInfoID | equipFlag | type | grade | edition",
             {"9 | 1 | 90 | 2 | -1", "8 | 1 | 90 | 2 | -1", "7 | 1 | 90 | 4 | 10", "6 | 1 | 90 | 4 | 11",
              "5 | 1 | 90 | 4 | 50999", "4 | 1 | 91 | 2 | -1"});
  tables.put("Change_Item_Goods", "changeItemId", {"8"});
  tables.put("Item_SkillCard_1", "id | equip_flag | type | season | level | edition",
             {"1 | 0 | 30 | 4 | 7 | -1", "2 | 1 | 30 | 6 | 8 | -1", "3 | 1 | 30 | 5 | 8 | 50000",
              "4 | 1 | 31 | 5 | 8 | -1"});
  tables.put("skillcard_transform", "id", {"1", "2"});

  const auto& equips = *store.HardcoreEquipMetaData;
  const auto& characters = equips.at(ItemType::ITEM_TYPE_CHARACTER);
  EXPECT_THAT(characters, ElementsAre(Key(100), Key(101)));
  EXPECT_THAT(characters.at(100), ElementsAre(Equip{0, 5, 100}, Equip{1, 6, 100}, Equip{2, 9, 150}));
  EXPECT_EQ(characters.at(101).size(), 2u);
  EXPECT_THAT(equips.at(ItemType::ITEM_TYPE_DICE).at(301), ElementsAre(Equip{0, 2, 301}, Equip{1, 3, 301}));
  EXPECT_THAT(equips.at(ItemType::ITEM_TYPE_DICE), ElementsAre(Key(301)));
  EXPECT_THAT(equips.at(ItemType::ITEM_TYPE_GOODS), ElementsAre(Key(90)));
  EXPECT_THAT(equips.at(ItemType::ITEM_TYPE_GOODS).at(90),
              ElementsAre(Equip{0, 2, 9}, Equip{3, 5, 7}, Equip{4, 6, 6}, Equip{5, 7, 5}));
  EXPECT_THAT(equips.at(ItemType::ITEM_TYPE_SKILLCARD).at(30), ElementsAre(Equip{1, 8, 2}, Equip{4, 11, 3}));
}

TEST_F(ModeTablesTest, ExpeditionPointsOfARank) {
  tables.put("expedition_char_point", "rank | points", {"10 | 500", "50 | 200", "10 | 600"});
  for (const auto [type, rank, points] :
       {std::array{7, 1, 600}, {7, 10, 600}, {7, 11, 200}, {7, 51, 0}, {3, 1, 0}})
    EXPECT_EQ(store.GetExpeditionItemRankPoint(type, rank), points) << rank;
}

TEST_F(ModeTablesTest, TrialBuffsHaveIcons) {
  tables.put("trial_buff_prob", "id | category", {"1 | 2", "2 | 0"});
  EXPECT_EQ(store.GetTrialBuffIconName(1, false), "trial_small_buff_ability_01");
  EXPECT_EQ(store.GetTrialBuffIconName(1, true), "trial_big_buff_ability_01");
  EXPECT_EQ(store.GetTrialBuffIconName(2, true), "");
  EXPECT_EQ(store.GetTrialBuffIconName(3, true), "");
}

TEST_F(ModeTablesTest, LeagueTournamentsPayByRankOrShare) {
  tables.put("league_tnm_reward_2", "isLimitMode | maxRank | maxRate",
             {"1 | 9 | 0", "0 | 1 | 0", "0 | 3 | 0", "0 | 0 | 499", "0 | 0 | 1500"});
  const auto paid = [&](int64_t rank, int64_t people, bool isRanker, int32_t mode) {
    const auto* row = store.GetLeagueTournamentRewardInfo(2, rank, people, isRanker, mode);
    return row ? std::pair(row->maxRank, row->maxRate) : std::pair(-1, -1);
  };
  EXPECT_EQ(paid(3, 1000, true, 0), std::pair(3, 0));
  EXPECT_EQ(paid(3, 1000, true, 4), std::pair(9, 0));
  EXPECT_EQ(paid(50, 1000, false, 0), std::pair(0, 1500));
  EXPECT_EQ(paid(150, 1000, false, 0), std::pair(0, 1500));
  EXPECT_EQ(paid(151, 1000, false, 0), std::pair(-1, -1));
  EXPECT_EQ(paid(0, 0, false, 0), std::pair(-1, -1));

  tables.put("inter_person_rank_reward", "minRank | maxRank", {"1 | 5", "5 | 9", "-1 | -1"});
  for (const auto [rank, rows] : {std::pair{5, 2u}, {6, 1u}, {10, 1u}})
    EXPECT_EQ(store.GetInterLeagueReward(rank, false).size(), rows) << rank;
  EXPECT_EQ(store.GetInterLeagueReward(10, false)[0]->minRank, -1);
}

TEST_F(ModeTablesTest, RaidsWithoutASeasonOfTheirOwn) {
  tables.put("guild_raid_grank_reward", "season | rateValue", {"1 | 1", "2 | 10", "2 | 30"});
  tables.put("guild_raid_dmgrank_reward", "season", {"0", "1", "1"});
  EXPECT_EQ(store.GetGuildRaidGuildRankInfoList(5).size(), 2u);
  EXPECT_EQ(store.GetGuildRaidScoreRankInfoList(5).size(), 1u);
  EXPECT_EQ(store.GetGuildRaidGuildRankRateInfo(2, 30).second, 1);
  EXPECT_EQ(store.GetGuildRaidGuildRankRateInfo(2, 31).second, -1);
  EXPECT_EQ(store.GetGuildRaidGuildRankRateInfo(5, 1).second, -1);

  tables.put("guild_raid_ban_list", "id | typeId", {"2 | 7", "6 | 8"});
  EXPECT_TRUE(store.IsGuildRaidBanItem(Define::GUILD_RAID_BAN_ITEM_TYPE::GRBIT_SKILLCARD, 7));
  EXPECT_FALSE(store.IsGuildRaidBanItem(Define::GUILD_RAID_BAN_ITEM_TYPE::GRBIT_GOODS, 7));
}

TEST_F(ModeTablesTest, WorldRunRewards) {
  EXPECT_EQ(store.GetRankRewardRunLast(), -1);
  tables.put("worldrun_rank_reward", "rankMax", {"10", "1", "3"});
  tables.put("worldrun_stage_reward", "stageMax", {"1", "10", "5"});
  DataManager::get().LoadData();
  EXPECT_EQ(store.GetRankRewardRunLast(), 10);
  EXPECT_EQ(store.FindRankRewardRunInfo(2)->rankMax, 3);
  EXPECT_EQ(store.FindRankRewardRunInfo(11), nullptr);
  EXPECT_EQ(store.FindStageRewardRunInfo(7)->stageMax, 5);
  EXPECT_EQ(store.FindStageRewardRunInfo(0), nullptr);
}

TEST_F(ModeTablesTest, LobbyGames) {
  tables.put("rps_bonus", "_id | _winCount", {"7 | 3", "8 | 5", "9 | 10"});
  for (const auto [wins, gauge] :
       {std::pair{0, 0.f}, {3, 0.33f}, {4, 0.495f}, {5, 0.66f}, {7, 0.792f}, {10, 1.f}, {11, 1.f}})
    EXPECT_FLOAT_EQ(store.GetRPSStreakValue(wins), gauge) << wins;
  EXPECT_EQ(store.GetRPSStreakID(2), 0);
  EXPECT_EQ(store.GetRPSStreakID(6), 8);

  tables.put("penalty_reward", "day_of_week | score", {"1 | 100", "1 | 200", "2 | 150", "1 | 300"});
  EXPECT_EQ(store.GetMinigamePenaltyReward(1, 250)->score, 200);
  EXPECT_EQ(store.GetMinigamePenaltyReward(1, 99), nullptr);

  tables.put("gambler_info", "limitExp | rewardItemInfo.reward_ItemType", {"0 | 0", "100 | 0", "300 | 3"});
  for (const auto [exp, level] : {std::pair{-1, 1}, {99, 1}, {100, 2}, {300, 3}, {9999, 3}})
    EXPECT_EQ(store.ExpToUserGamblerLevel(exp), level) << exp;
  EXPECT_EQ(store.GetNextUserGamblerLevelInfo(50), store.GetUserGamblerInfo(2));
  EXPECT_EQ(store.GetNextUserGamblerLevelInfo(150), nullptr);
  EXPECT_EQ(store.GetNextUserGamblerInfo(50), store.GetUserGamblerInfo(3));
}

}  // namespace
