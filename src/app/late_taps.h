// For what opens or closes by itself. A tap that was meant for what lay there before must not reach what lies
// there now, and a finger that goes on tapping has to pause first.
#pragma once

#include "app/input_hold.h"
#include "engine/cause.h"
#include "engine/routine.h"
#include "widgets/last_click.h"

inline engine::Routine letTapsPass(double seconds = 0.4) {
  const InputHold hold;
  co_await engine::seconds(seconds);
  widget::endTaps();
}

// For a window that closes. Hurried taps would answer what lies below it unread. So would a single one that was meant
// for the window, unless the player has closed it, or knows that an answer does.
inline void letNoTapThrough() {
  widget::endTaps();
  const bool closesByItself = engine::cause() != engine::Cause::player && !widget::hasAnswerCome();
  if (closesByItself) engine::startFree(letTapsPass(), "letTapsPass");
}
