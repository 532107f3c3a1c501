#include "tournament/team_tag/team_tag_state.h"

#include <gtest/gtest.h>

#include "core/time_manager.h"

namespace {

using enum Define::TEAM_TAG_LOBBY_STATE::Type;

struct Moment {
  const char* what;
  int64_t time;  // on the server's clock; the client follows some seconds later
  Define::TEAM_TAG_LOBBY_STATE::Type state;
  int32_t day;
};

TEST(TeamTagState, FollowsFromTheClock) {
  constexpr int64_t base = 1'800'000'000, day = 1000;
  TEAM_TAG_INFO info;
  info._teamTagTournament._teamTagStartTime = base;
  info._teamTagTournament._rewardStartTime = base + 2 * day;
  info._teamTagTournament._rewardEndTime = base + 3 * day;
  for (int64_t i = 0; i < 2; ++i)
    info._matchTimeInfos[i] = {base + i * day + 10,  base + i * day + 100, base + i * day + 200,
                               base + i * day + 400, base + i * day + 400, base + i * day + 500};
  const Moment moments[] = {{"too early", base - 1, TT_NONE, 0},
                            {"before the first registration", base, TT_BEFORE_REGIST, 1},
                            {"registration", base + 10, TT_REGIST, 1},
                            {"its last second", base + 100, TT_REGIST, 1},
                            {"waiting", base + 200, TT_WAIT_MATCH, 1},
                            {"matches", base + 201, TT_MATCH, 1},
                            {"results", base + 500, TT_RESULT_GUIDE, 1},
                            {"closed", base + 501, TT_CLOSE, 1},
                            {"still closed as the next day begins", base + day + 10, TT_CLOSE, 1},
                            {"the next day", base + day + 11, TT_REGIST, 2},
                            {"rewards", base + 2 * day, TT_REWARD_TIME, 2},
                            {"over", base + 3 * day, TT_NONE, 0}};
  TEAM_TAG_STATE_INFO state;
  for (const Moment& moment : moments) {
    SCOPED_TRACE(moment.what);
    TimeManager::SetUTCStandard(moment.time + teamTag::delay);
    state.UpdateState(info, {}, {._groupId = -1});
    EXPECT_EQ(state._state, moment.state);
    EXPECT_EQ(state.GetDay(), moment.day);
  }
  EXPECT_FALSE(state.IsPresetLockTime());
}

TEST(TeamTagState, ADecidedGroupSeesItsResultEarly) {
  constexpr int64_t now = 1'800'000'000;
  TimeManager::SetUTCStandard(now);
  TEAM_TAG_INFO info;
  info._teamTagTournament._teamTagStartTime = now - 100;
  info._teamTagTournament._rewardStartTime = info._teamTagTournament._rewardEndTime = now + 1000;
  info._matchTimeInfos[0] = {now - 100, now - 60, now - 50, now + 100, now + 100, now + 200};
  TEAM_TAG_TOURNAMENT_GROUP_INFO group;
  group._groupId = 1;
  group._stage = 3;
  group._timestampForStageEnd.fill(now + 100);
  for (auto& player : group._players) player._winState = 0;
  TEAM_TAG_STATE_INFO state;
  state.UpdateState(info, group, {._groupId = 1});
  EXPECT_EQ(state._state, TT_MATCH);
  for (size_t i = 3; i < 6; ++i) group._players[i]._winState = 1;
  state.UpdateState(info, group, {._groupId = 1});
  EXPECT_EQ(state._state, TT_RESULT_GUIDE);
}

}  // namespace
