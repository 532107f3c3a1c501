// The signs by which special blocks are known, and what hides things on all blocks at once.
#pragma once

#include <string>

#include "engine/routine.h"

class BoardBlock;
class MatchStage;

enum class BlockMood { good, other, bad };
BlockMood moodOfChangeTo(int32_t blockType);
std::string signOfBlockType(int32_t blockType);  // a picture; empty when the type has none

void showSignOfType(const MatchStage& stage, const BoardBlock& block);
// Flashes, and then shows the sign of the type that the block has by then.
engine::Routine ChangeBlockPictogram(const MatchStage& stage, int32_t blockId);

// Hide or show one kind of thing on the whole board. Nothing in a match calls them yet.
void AllBuildingControl(const MatchStage& stage, bool isOn);
void AllBuildingEffControl(const MatchStage& stage, bool isOn);
void AllBlockNameControl(const MatchStage& stage, bool isOn);
