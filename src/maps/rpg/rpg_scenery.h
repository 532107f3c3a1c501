#pragma once

#include "engine/routine.h"

class MatchStage;

// Turns the background to night or to day, and gives the portals the pictures that belong to it.
engine::Routine RpgChangeMapBG(const MatchStage& stage, bool isNight);
