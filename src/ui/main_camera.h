#pragma once

#include "engine/draw.h"

// What each of the engine's scenes begins with. It sees the board; dice and widgets have cameras of their
// own.
engine::Camera& addMainCamera();

// The cameras of dice and widgets, as a match has them.
void addDiceAndUiCameras();
