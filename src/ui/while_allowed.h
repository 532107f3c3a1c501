// Questions and popups that end with what they are about, such as a season or a price.
#pragma once

#include "engine/object.h"
#include "rules/refusal.h"
#include "ui/popup_info.h"

// Shows the popup for as long as `whyNot` allows it. As soon as something speaks against it, the popup closes without
// an answer, and the player is told why.
engine::Ref<engine::Object> showWhileAllowed(std::function<Refusal()> whyNot, PopupInfo popup);

// Asks in the same way, and anew when the question has changed while it was read. True for "yes". The question goes
// when the waiting routine ends.
engine::Task<bool> askWhileAllowed(std::function<Refusal()> whyNot, std::function<std::string()> question);
