// What the gauges of the luxury points have in common.
#pragma once

#include <cstdint>
#include <string>

namespace luxury {

std::string pointsText(int64_t points);  // with the most that the player can have
float partOfMost(double points);         // 0 to 1
void openShop();                         // unless it is open

}  // namespace luxury
