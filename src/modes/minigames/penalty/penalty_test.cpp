#include "app/content_records.h"
#include "items/owned/inventory.h"
#include "net/messages/matching.h"
#include "net/messages/mini_games.h"
#include "servers/minigames.h"
#include "testing/playing.h"

namespace {

struct PenaltyKick : Playing {
  servers::MiniGames& games() { return player().state<servers::MiniGames>(); }
  void choosePlayers() {
    miniGames().miniGameInfo.Clear();
    for (const auto& [seq, one] : inventory()._characterList)
      if (miniGames().miniGameInfo.selectedSeq.size() < 3)
        miniGames().miniGameInfo.selectedSeq.push_back(seq);
  }
  static MINIGAME_PENALTY kicks(std::array<bool, 9> goals, std::array<bool, 9> boxes) {
    return {
        .m_character_grade = {}, .m_goal_or_not = goals, .m_box_or_not = boxes, .m_rand_score = {1, 2, 3}};
  }
  void kick(std::string_view side) { tap("btn_arrow_" + std::string(side)), pass(2.2); }
};

TEST_F(PenaltyKick, NineKicksEndInAScoreAndAReward) {
  choosePlayers();
  games().nextPenalty = kicks({true, true, false, true, true, true, false, true, true}, {false, true, true});
  go(SCENE_MINIGAME_PENALTY), pass(1), picture("penalty_first");
  kick("left");
  picture("penalty_boxes"), tap("btn_arrow_right"), pass(0.3), picture("penalty_goal"), pass(2);
  tap("btn_arrow_left"), pass(0.4), picture("penalty_saved"), pass(2);
  picture("penalty_second_kicker");
  for (int i = 0; i < 6; ++i) kick(i % 2 ? "left" : "right");
  EXPECT_EQ(servers().heard<P_CG_MINIGAME_REWARD>().size(), 2u);
  EXPECT_EQ(servers().heard<P_CG_MINIGAME_END>().at(0).finalStep, 9);
  pass(2), picture("penalty_score_reward");
  tap("reward_popup/LockInput"), pass(2), picture("penalty_box");
  tap("LockInput"), pass(1), picture("penalty_collected");
  tap("LockInput"), waitUntil([&] { return scene() == SCENE_MINIGAME; });
  EXPECT_EQ(miniGames().MinigameScore(1), games().best[1]);
}

TEST_F(PenaltyKick, IsPlayedFromTheLobby) {
  tap("btn_menu"), tap("btn_minigame"), waitUntil([&] { return scene() == SCENE_MINIGAME; });
  pass(1), picture("hub_guide"), back(), pass(0.5), picture("hub");
  tap("soccer/btn"), pass(1), picture("hub_penalty_guide"), back(), back(), pass(0.5), picture("hub_penalty");
  tap("select_character_penaltykick/btn_start");
  EXPECT_TRUE(shows("Choose three"));
  tap("1st/PI_ITEM"), pass(1), picture("hub_characters");
}

}  // namespace
