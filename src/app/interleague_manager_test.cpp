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
  for (const auto& [played, card] : {std::pair{0, 1}, {50, 2}, {101, 3}, {201, -1}}) {
    war._listSkillCardPlayCount = {{1, war_group::B, played}, {1, war_group::A, 500}};
    EXPECT_EQ(war.currentCardId(), card) << played;
  }
  EXPECT_EQ(war.GetNationalWarMaxPlayCountSKillInfo(), 101);
  war._warSkillCardInfo = {{1, -1}, {2, -1}};
  EXPECT_EQ(war.GetNationalWarMaxPlayCountSKillInfo(), 1);  // others divide by it

  war._warTimeTable[war_state::start] = 1'714'564'800;  // Wednesday, 1 May 2024, 12:00
  EXPECT_EQ(war.GetWarScheduleDayofWeek(war_state::start), 3);
  EXPECT_EQ(war.GetWarScheduleDayofWeek(war_state::open), 0);
}

}  // namespace
