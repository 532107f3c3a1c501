#include "match/popups/building_picture.h"

#include <algorithm>

#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/board_block.h"
#include "match/core/ingame_main.h"
#include "text/format.h"

std::string buildingPicture(const MatchStage& stage, const BoardBlock& block, int32_t grade) {
  constexpr int32_t landmark = 3, bestResort = 4;
  const int64_t owner = block.Owner() == -1 || block.IsGhost ? stage.main().ViewerID() : block.Owner();
  const std::string color = colorNameOf(stage, owner);
  if (block.BlockType() == BoardBlock::BT_RESORT)
    return text::format("resort_{0}_{1}", std::clamp(grade, 1, bestResort), color);
  return grade >= landmark ? text::format("landmark_{0}", color)
                           : text::format("building_{0}_{1}", std::max(grade, 1), color);
}
