// What the backgrounds do when the charms awake. Each takes four seconds.
#pragma once

#include "engine/routine.h"

class MatchStage;

engine::Routine GhostCityChangeMapBG(const MatchStage& stage);
engine::Routine CastleChangeMapBG(const MatchStage& stage);
