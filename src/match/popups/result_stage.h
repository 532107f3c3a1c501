// The characters on a result: those who have won are glad, the others are not. The templates that show them
// share the frame `frames/result_stage`.
#pragma once

#include <span>
#include <string>

#include "engine/object.h"

class ingame_main;
struct BATTLE_RESULT_PLAYER_INFO;

namespace result {

// Shows the character, if the template has this place.
void showFigure(const engine::Ref<engine::Object>& place, int32_t characterID, bool isHappy);

// One is large, the others stand beside. `characterID`: the large one, unless it is the equipped character.
void showStage(const engine::Object& popup, const ingame_main& main,
               std::span<const BATTLE_RESULT_PLAYER_INFO> results, const BATTLE_RESULT_PLAYER_INFO& large,
               int32_t characterID = -1);

// Why it is over, as far as the board tells; may be empty.
std::string reason(const ingame_main& main, std::span<const BATTLE_RESULT_PLAYER_INFO> results);

// A short piece, then a quiet one that is repeated until another scene brings its own music.
void playMusic(bool isWin);

}  // namespace result
