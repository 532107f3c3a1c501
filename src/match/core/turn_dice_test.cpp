/*
 * Plays scripted messages in a match without views and reads the dice count after each step. The
 * steps build on one another: player 2 starts with two dice, the crossing leaves one, a step back
 * restores two, the buff makes three, and after the throw the same crossing changes nothing.
 */
#include "match/core/turn_dice.h"

#include "match/script/test_script.h"

namespace {

struct DiceOfATurn : ScriptedMatch {};

TEST_F(DiceOfATurn, AreCountedWithoutViews) {
  begin("room views=0\nblock 5 type=6\nGIVE_TURN toId=2 remainedCycle=9 diceNum=2 diceId=3");
  // A reference, so each check sees what the handlers have written since.
  const TurnDice& dice = main().state<TurnDice>();
  EXPECT_EQ(dice.diceId, 3);
  const std::string toCrossing = " blockID=5";
  const std::string triple = "ADD_BUFF_TO_CHAR buffType=34 causeType=-1 targetPlayerID=";
  for (const auto& [steps, count] : std::vector<std::pair<std::string, int32_t>>{
           // Player 1 does not have the turn.
           {"MOVE_TO_BLOCK playerID=1" + toCrossing + "\n" + triple + "1", 2},
           {"MOVE_TO_BLOCK playerID=2" + toCrossing, 1},
           {"MOVE_BACKWARD playerID=2 step=1 fakeStep=1", 2},
           {triple + "2", 3},
           {"THROW_DICE playerID=2 dice1=1\nMOVE_TO_BLOCK playerID=2" + toCrossing, 3}}) {
    play(steps);
    EXPECT_EQ(dice.count, count) << steps;
  }
}

}  // namespace
