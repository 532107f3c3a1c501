/*
 * Puts pieces on one block and measures where their figures are seen, not where the pieces stand.
 * Both the distance between the figures and the place of the turn's mark are checked.
 */
#include "match/board/shared_places.h"

#include "match/pieces/ingame_character.h"
#include "match/script/test_script.h"
#include "text/format.h"

namespace {

struct SharedBlock : ScriptedMatch {
  float placeOf(int64_t id) const { return placeOfFigure(*stage().GetIngameCharacter(id)).x; }
};

TEST_F(SharedBlock, EachPieceIsSeenAndTheTurnsMarkIsOverItsOwn) {
  begin("room seats=2\nseat 1 _currentBlockId=1\nseat 2 _currentBlockId=1");
  for (const int block : {3, 5, 8, 11, 12, 13, 16}) {
    play(
        text::format("MOVE_TO_BLOCK playerID=1 blockID={0} causeType=-1\nMOVE_TO_BLOCK playerID=2 "
                     "blockID={0} causeType=-1\nwait 1",
                     block));
    for (const int id : {1, 2}) {
      // With two seats, 3 - id is the other player, so each of them gets the turn once per block.
      play(text::format("GIVE_TURN playerID={0} toId={1} remainedCycle=9 diceNum=2 diceId=1\nwait 1", 3 - id,
                        id));
      pass(1);
      EXPECT_GT(std::abs(placeOf(1) - placeOf(2)), 0.5f) << block;
      const float mark = stage().GetMarkerItem(id).turn->worldPosition().x;
      // The mark has to be nearer to its own figure by more than 0.3, so one that hangs midway
      // between the two fails.
      EXPECT_LT(std::abs(mark - placeOf(id)), std::abs(mark - placeOf(3 - id)) - 0.3f) << block;
      picture(text::format("shared_{0}_{1}", block, id));
    }
  }
  // Once the first piece has gone, the other one has to glide back to the middle.
  play("MOVE_FORWARD playerID=1 step=3 fakeStep=3 causeType=-1\nwait 1");
  EXPECT_NEAR(stage().GetIngameCharacter(2)->RenderObject()->position().x, 0, 0.01);
}

TEST_F(SharedBlock, FourStandSideBySide) {
  begin("room seats=4");
  pass(1);
  picture("shared_by_four");
  std::vector<float> places;
  for (const int id : {1, 2, 3, 4}) places.push_back(placeOf(id));
  // Sorted, so that only the gaps between neighbours count and not who stands where.
  std::ranges::sort(places);
  for (size_t i = 1; i < places.size(); ++i) EXPECT_GT(places[i] - places[i - 1], 0.3f);
}

}  // namespace
