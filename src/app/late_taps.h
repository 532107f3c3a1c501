// For what opens or closes by itself. A tap that was meant for what lay there before must not reach what lies
// there now, and a finger that goes on tapping has to pause first.
#pragma once

#include "app/input_hold.h"
#include "engine/routine.h"
#include "widgets/last_click.h"

inline engine::Routine letTapsPass(double seconds = 0.4) {
  const InputHold hold;
  co_await engine::seconds(seconds);
  widget::endTaps();
}
