#include "match/board/board_sides.h"

#include "match/board/match_stage.h"
#include "match/team_colors.h"

int32_t sideOfBase(const BoardBlock& block) {
  switch (block.BlockType()) {
    case BoardBlock::BT_START_ODD:
    case BoardBlock::BT_CANON_ODD:
      return redStart;
    case BoardBlock::BT_START:
    case BoardBlock::BT_CANON:
      return blueStart;
    default:
      return BoardBlock::BT_NONE;
  }
}

BoardBlock::Type GetCircusType(const Player& player) {
  return player.OrderNum % 2 == 0 ? blueCircus : redCircus;
}

// The first of the four colours is red; in teams the first two are those of the red team.
bool wearsRed(const MatchStage& stage, int64_t playerID) {
  return stage.GetColorIndex(playerID) < (IsTeamMatch() ? 2 : 1);
}
