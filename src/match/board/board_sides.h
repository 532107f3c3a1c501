// Red against blue on the board, by the colours of the pieces.
#pragma once

#include <cstdint>

class MatchStage;

bool wearsRed(const MatchStage& stage, int64_t playerID);
