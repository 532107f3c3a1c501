#include "match/popups/building_picture.h"

#include <algorithm>
#include <array>

#include "match/board/match_stage.h"
#include "match/core/board_block.h"
#include "match/core/ingame_main.h"
#include "match/team_colors.h"
#include "rules/fixed_groups.h"
#include "text/format.h"

namespace {

std::string_view colorOf(const MatchStage& stage, const BoardBlock& block) {
  constexpr std::array<std::string_view, 4> team{"red", "red", "blue", "blue"};
  const int64_t owner = block.Owner() == -1 || block.IsGhost ? stage.main().ViewerID() : block.Owner();
  const int32_t index = std::clamp(stage.GetColorIndex(owner), 0, 3);
  return (IsTeamMatch() ? team : util::NormalColorName).at(index);
}

}  // namespace

std::string buildingPicture(const MatchStage& stage, const BoardBlock& block, int32_t grade) {
  constexpr int32_t landmark = 3;
  const std::string_view color = colorOf(stage, block);
  grade = std::clamp(grade, 1, landmark);
  if (block.BlockType() == BoardBlock::BT_RESORT) return text::format("resort_{0}_{1}", grade, color);
  return grade == landmark ? text::format("landmark_{0}", color)
                           : text::format("building_{0}_{1}", grade, color);
}
