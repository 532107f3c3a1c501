// What the world run's scene puts over its board.
#pragma once

#include "engine/object.h"

void showRunScreen(engine::Object& place);                     // once the board is there
void showRunQaLog(const engine::Ref<engine::Object>& screen);  // in QA builds
