#include "match/board/board_sides.h"

#include "match/board/match_stage.h"
#include "match/team_colors.h"

// The first of the four colours is red; in teams the first two are those of the red team.
bool wearsRed(const MatchStage& stage, int64_t playerID) {
  return stage.GetColorIndex(playerID) < (IsTeamMatch() ? 2 : 1);
}
