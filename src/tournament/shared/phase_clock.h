// The label that tells how long a tournament's phase still lasts.
#pragma once

#include <functional>

#include "engine/routine.h"
#include "ui/bound.h"

// Both are over once the end is past. `end` is asked each time, for the servers may move it.
engine::Routine countPhaseDown(widget::Label& label, std::function<int64_t()> end);
engine::Routine countPhaseDown(widget::Label& label, int64_t end);
