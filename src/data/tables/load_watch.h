// Called when the tables begin to load, and when they are loaded.
#pragma once

#include "engine/hook.h"

inline engine::Hook<void(bool isDone)> tablesLoad;
