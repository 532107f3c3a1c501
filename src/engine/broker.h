// Messages typed by class: whoever publishes one reaches all who listen to that class at this moment. A late
// listener misses earlier ones.
#pragma once

#include <map>
#include <typeindex>

#include "engine/reactive.h"

namespace engine {

class Broker {
 public:
  static Broker& common();  // where most messages go; others may have one of their own

  template <class Message>
  void publish(const Message& message) {
    publish(typeid(Message), &message);
  }
  template <class Message>
  Stream<Message> received() {
    return Stream<Message>([this](typename Stream<Message>::Listener listener) {
      return listen(typeid(Message), [listener = std::move(listener)](const void* message) {
        listener(*static_cast<const Message*>(message));
      });
    });
  }
  // broker.listen<EVENT_BASE_HUD_UPDATE>(*this, &Hud::onWallet);
  template <class Message, class Owner, class Call>
  void listen(Owner& owner, Call listener) {
    received<Message>().listen(owner, std::move(listener));
  }

 private:
  using Listener = std::function<void(const void*)>;
  void publish(const std::type_info& type, const void* message);
  Subscription listen(const std::type_info& type, Listener listener);

  std::map<std::type_index, detail::Listeners<Listener>> listeners_;
};

}  // namespace engine
