// Saying no, asking, and waiting for popups. Screens ask with their own `confirm` (ui_root_ex.h).
#pragma once

#include "engine/object.h"
#include "rules/refusal.h"
#include "ui/popup_info.h"

// True when something speaks against it. The player is told what, unless the refusal is silent.
bool refused(const Refusal& refusal);

// Shows a dialog and waits for its answer: true for "yes" or "OK". One that can't be shown, or that is taken
// away, answers false. The dialog goes when the waiting routine ends.
engine::Task<bool> ask(PopupInfo question, std::function<engine::Ref<engine::Object>(PopupInfo)> show = {});

// Goes on once that popup is gone; at once without one.
engine::Routine closed(engine::Ref<engine::Object> popup);

namespace util {
// Waits until no popup is open in the layers and no screen of the lobby gives a lesson. The match has neither. A task's
// Cancellation cuts the wait like any routine.
engine::Routine CoWaitPopup();
inline engine::Routine WaitPopupAsync() { return CoWaitPopup(); }
}  // namespace util
