// Texts, pictures and values that several panels and popups of the dice screen show.
#pragma once

#include "collection/dice/dice_growth.h"
#include "items/dice_rows/dice_holes.h"
#include "items/dice_rows/dice_settings.h"
#include "items/info/dice_info.h"

namespace dice {

std::string nameOf(const ITEM_DICE& kind);
std::string dustPictureOf(const ITEM_DICE& kind);  // empty without dust

// The player's dice of that kind, or one as it would be made, with what strengthens it.
DiceFacts factsOf(const ITEM_DICE& kind);
DiceKindArg infoOf(const ITEM_DICE& kind);

}  // namespace dice
