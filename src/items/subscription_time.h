// How long the player's subscription of cards still lasts.
#pragma once

#include "engine/routine.h"
#include "ui/bound.h"

namespace items {

// Tells the time, and shows the button to extend the subscription in its last days. Over when the subscription
// is.
engine::Routine showSubscriptionTime(widget::Label& left, engine::Object& extend);

}  // namespace items
