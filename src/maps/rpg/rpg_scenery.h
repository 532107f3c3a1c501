#pragma once

#include "engine/routine.h"

class MatchStage;

// Night falls with the state 1, and day breaks with any other. The portals change with it.
engine::Routine RpgChangeMapBG(const MatchStage& stage, bool isNight);
