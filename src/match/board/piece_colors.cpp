/*
 * Reads the colour index from a player's piece and tints a buff effect with it. A missing control
 * or stage, or an empty slot, means that nothing is tinted.
 */
#include "match/board/piece_colors.h"

#include "match/board/match_stage.h"
#include "match/pieces/buff_effect_control.h"
#include "match/pieces/ingame_character.h"
#include "match/team_colors.h"

namespace util {

int32_t ConvertNationalWarPlayerColor(const ingame_character& ic) { return ic.ColorIndex; }

void ApplyTeamColorToBuffEffect(const buffEffect_control* buffEffectControl, int64_t playerID,
                                const MatchStage* stage) {
  if (buffEffectControl == nullptr || stage == nullptr) return;
  const auto piece = stage->GetIngameCharacter(playerID);
  if (const auto& effect = buffEffectControl->CurBuffEffect(1))
    ApplyTeamColor(*effect, piece ? piece->ColorIndex : 1);
}

}  // namespace util
