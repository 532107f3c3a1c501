// The blocks of the early maps that come alive when the match starts, and again when their ability acts. A
// board that lacks one of their parts does without it.
#pragma once

#include "engine/object.h"
#include "match/core/board_block.h"

class MatchStage;

// A part of the first block of that type.
engine::Ref<engine::Object> partOfFirst(const MatchStage& stage, BoardBlock::Type type,
                                        std::string_view path);
void PlayMapAbilityBuffDirection(const MatchStage& stage, int32_t curBuffType);
