// The engine's scene of the world run, and its controller.
#pragma once

#include "engine/object.h"

void showRunScreen(engine::Object& place);  // once the board is there
