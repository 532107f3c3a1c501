// What a used card does on the board before the server tells its changes: its target is marked, and some
// kinds have effects of their own.
#pragma once

#include "engine/routine.h"

class MatchStage;
struct P_GC_USE_SKILLCARD;

// `skillType` is -1 for a card that no table knows: it shows nothing.
engine::Routine playCardEffects(MatchStage& stage, P_GC_USE_SKILLCARD p, int32_t skillType);
