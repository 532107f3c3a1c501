#include "servers/match/story_goals.h"

#include <gtest/gtest.h>

#include "data/tables/data_manager.h"
#include "net/messages/match_cards.h"
#include "net/messages/match_turn.h"
#include "net/messages/story.h"
#include "servers/match/computer_player.h"
#include "servers/match/hosted_match.h"
#include "servers/match/test_cards.h"
#include "servers/owned_items.h"
#include "servers/test_client.h"

namespace servers {
namespace {

// Does the computer, who plays for the player here, reach the stage's goals?
bool isWon(const STORYMODE_INFO& stage, uint64_t seed) {
  Servers servers;
  servers.options.seed = seed;
  TestClient client(servers);
  Player& player = client.logIn("ann");
  auto& stories = player.state<Keepsakes>().stories;
  for (int32_t before = 1; before < stage.subPhase; ++before)
    stories.push_back({before, stage.mainPhase, before});
  const size_t cleared = stories.size();

  P_CG_STORYMODE_MATCH request;
  request.storyID = stage.id;
  client.send(request);
  servers.step(1);
  const auto match = HostedMatch::of(player);
  if (!match) return false;
  player.state<AutoPlay>().may = everything;
  match->setAutoPlay(player, true);
  for (int turns = 0; HostedMatch::of(player) && turns < 500; ++turns) {
    int32_t shown = P_CG_FINISH_TURN::ID;
    if (turns == 0) shown = P_CG_LOADING_SUCCESS::ID;
    if (turns == 1) shown = P_CG_READY_OK::ID;
    match->arrive(player, shown);
    servers.step(1);
  }
  EXPECT_FALSE(HostedMatch::of(player)) << "the match does not end";
  return player.state<Keepsakes>().stories.size() > cleared;
}

TEST(StoryGoals, EveryStageCanBeWon) {
  DataManager::get().LoadData();
  int stages = 0;
  for (const STORYMODE_INFO& stage : tables()._storymodeInfoMap) {
    if (stage.id == 0) continue;
    int won = 0;
    for (uint64_t seed = 1; seed <= 10; ++seed) won += isWon(stage, seed);
    EXPECT_GE(won, 4) << "stage " << stage.id;
    ++stages;
  }
  EXPECT_GT(stages, 0);
}

TEST_F(PlayingCards, AStorysGoalsCountNoRefusedUse) {
  begin({gift});
  STORYMODE_INFO stage;
  stage.questItemInfo[0] = {STORYMODE_QUEST_TYPE::SKILL_USE_N_TIMES_MORE, 1};
  StoryGoals goals(stage, 1);
  P_GC_USE_SKILLCARD use;
  use.playerID = 1;
  use.result = P_GC_USE_SKILLCARD::Result::RC_ERROR;
  EXPECT_FALSE(goals.count(*this, use));
  use.result = P_GC_USE_SKILLCARD::Result::RC_SUCCESS;
  EXPECT_TRUE(goals.count(*this, use));
  EXPECT_TRUE(goals.areReached(false));
}

}  // namespace
}  // namespace servers
