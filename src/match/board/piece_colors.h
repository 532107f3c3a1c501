// The colour of a player's piece, for what belongs to it.
#pragma once

#include <cstdint>

class MatchStage;
class buffEffect_control;
class ingame_character;

namespace util {

int32_t ConvertNationalWarPlayerColor(const ingame_character& ic);  // a colour index
// Colours the effect in the second slot; as colour 1 for a player without a piece.
void ApplyTeamColorToBuffEffect(const buffEffect_control* buffEffectControl, int64_t playerID,
                                const MatchStage* stage);

}  // namespace util
