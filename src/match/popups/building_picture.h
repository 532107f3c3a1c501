// What stands on a city or a resort, as the board shows it: a picture for each grade in its owner's colour.
#pragma once

#include <cstdint>
#include <string>

class BoardBlock;
class MatchStage;

// What nobody owns is drawn as the viewer would build it. `grade` counts from 1.
std::string buildingPicture(const MatchStage& stage, const BoardBlock& block, int32_t grade);
