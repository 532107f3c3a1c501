// The knob of a switch slides to one side while the switch is on.
#pragma once

#include "engine/object.h"

inline void slideKnob(engine::Object& knob, bool isOn) { knob.setPosition({isOn ? 19.f : -16.f, 0, 0}); }
