// What a theme shows over the board, by the name of its template.
#pragma once

#include "engine/object.h"

class MatchStage;

// Shows the template among the popups. It is made when it is first asked for.
engine::Ref<engine::Object> overBoard(const MatchStage& stage, const std::string& look);
// Shows the template over the middle of the board, wherever the camera goes.
engine::Ref<engine::Object> addOverBoardCentre(const MatchStage& stage, const std::string& look);
