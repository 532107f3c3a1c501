#include "engine/broker.h"

namespace engine {

Broker& Broker::common() {
  static Broker broker;
  return broker;
}

void Broker::publish(const std::type_info& type, const void* message) {
  const auto found = listeners_.find(type);
  if (found == listeners_.end()) return;
  found->second.each([&](const Listener& listener) { guarded(type.name(), [&] { listener(message); }); });
}

Subscription Broker::listen(const std::type_info& type, Listener listener) {
  return listeners_[type].add(std::move(listener));
}

}  // namespace engine
