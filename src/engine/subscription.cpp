/*
 * Hands a subscription over to a component, whose destruction then ends it.
 */
#include "engine/subscription.h"

#include "engine/component.h"

namespace engine {

void Subscription::untilDestroyed(Component& component) && {
  // The shared pointer lets the closure be copied, although a subscription can only be moved.
  component.whenDestroyed([own = std::make_shared<Subscription>(std::move(*this))] { own->end(); });
}

}  // namespace engine
