// The label that tells how long a tournament's phase still lasts.
#pragma once

#include "engine/routine.h"
#include "ui/bound.h"

engine::Routine countPhaseDown(widget::Label& label, int64_t end);  // over once `end` is past
