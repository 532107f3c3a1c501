// The engine's scene of the world run, and its controller.
#pragma once

#include "engine/object.h"

void showRunScreen(engine::Object& place);                     // once the board is there
void showRunQaLog(const engine::Ref<engine::Object>& screen);  // in QA builds
