#pragma once

#include <string>

// What still keeps the player waiting; empty when nothing does.
std::string whatHoldsUp();
bool isWaitingOverlayShown();
