/*
 * Checks the season's answers by writing straight into the manager's fields, so no server is
 * needed. Covered are the winning side, the card reached by matches, the days of the schedule, the
 * parsing of a season with useless dates, and the reward types of each mode.
 */
#include "app/interleague_manager.h"

namespace {

TEST(InterleagueManager, KnowsTheSeasonsWinnerItsCardAndItsDays) {
  InterleagueManager& war = InterleagueManager::instance();
  war.GenerateMyWarGroup(war_group::B);
  EXPECT_EQ(war._enemyNationGroup, war_group::A);
  EXPECT_TRUE(war.IsMyGroupWin());  // as long as nothing is known
  war._warGroupRecord = {{war_group::A, 4}, {war_group::B, 5}};
  EXPECT_TRUE(war.IsMyGroupWin());
  war._warGroupRecord = {{war_group::A, 4}, {war_group::B, 4}};
  EXPECT_FALSE(war.IsMyGroupWin());

  war._warSkillCardInfo = {{1, 0}, {2, 100}, {3, 200}};
  // Pairs of matches played and the card expected for them. The 500 matches of side A would lead
  // past every card if they were counted.
  for (const auto& [played, card] : {std::pair{0, 1}, {50, 2}, {101, 3}, {201, -1}}) {
    war._listSkillCardPlayCount = {{1, war_group::B, played}, {1, war_group::A, 500}};
    EXPECT_EQ(war.currentCardId(), card) << played;
  }
  EXPECT_EQ(war.GetNationalWarMaxPlayCountSKillInfo(), 101);
  // Negative counts are raised to 0 before the 1 is added.
  war._warSkillCardInfo = {{1, -1}, {2, -1}};
  EXPECT_EQ(war.GetNationalWarMaxPlayCountSKillInfo(), 1);  // others divide by it

  war._warTimeTable[war_state::start] = 1'714'564'800;  // Wednesday, 1 May 2024, 12:00
  EXPECT_EQ(war.GetWarScheduleDayofWeek(war_state::start), 3);
  // This state has no entry in the table, so its day is 0.
  EXPECT_EQ(war.GetWarScheduleDayofWeek(war_state::open), 0);
}

TEST(InterleagueManager, ADateThatNobodyNeedsCostsNoSeason) {
  BaseMiddleWareReceivePacket<rep_war_info> reply;
  // An empty date and one that is no date must not keep the number and the state from being read.
  reply.RawTextToPacket(
      R"({"season_info":{"season_id":7,"start_date":"","end_date":"soon","state":"start"}})");
  EXPECT_EQ(reply.rep.season_info.season_id, 7);
  EXPECT_EQ(reply.rep.season_info.state, war_state::start);
}

TEST(InterleagueManager, EachModeHasRewardsOfItsOwn) {
  using enum war_reward_type::Type;
  InterleagueManager& war = InterleagueManager::instance();
  // Gives every type a row for rank 2 and one for rank 1, so a wrong type or a wrong rank would
  // show. All are for winners, as the player's side counts as winning while no records are known.
  for (int32_t type = rank_reward; type < eof; ++type)
    for (const int32_t rankOrWins : {2, 1})
      war._warRewardsInfo.push_back(
          {.reward_type = war_reward_type::Type(type), .win_lose = true, .value = rankOrWins});
  const std::tuple<war_mode::Type, int32_t, int32_t> modes[] = {
      {war_mode::SINGLE, rank_reward, win_count_reward},
      {war_mode::FACTION_BATTLE, fb_rank_reward, fb_point_reward},
      {war_mode::MATCHUP_ARENA, mua_rank_reward, mua_win_count_reward},
      {war_mode::SINGLE_RESTRICT, sr_rank_reward, sr_win_count_reward}};
  for (const auto& [mode, forRank, forWins] : modes) {
    war._warMode = mode;
    const auto first = war.GetWarRankWinRewardList(1);
    ASSERT_EQ(first.size(), 1u) << mode;
    EXPECT_EQ(first[0].reward_type, forRank) << mode;
    for (const war_reward& reward : war.GetWarRewardList()) EXPECT_EQ(reward.reward_type, forWins) << mode;
  }
}

}  // namespace
