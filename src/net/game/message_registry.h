// All messages of the three protocols by id and by class.
#pragma once

#include <deque>
#include <typeinfo>

#include "net/game/packet_base.h"

// What can be done with a message without knowing its class.
struct MessageKind {
  std::string_view name;
  int id;
  const std::type_info& type;
  PACKET_BASE* (*make)();
  void (*read)(PACKET_BASE&, data::Reader&);
  void (*write)(PACKET_BASE&, data::Writer&);

  // Who speaks to whom, in the letters of the names: "CG" is the client to the game server. Of what has no
  // id, "".
  std::string_view direction() const;
};

// None when no message has this id.
const MessageKind* findMessageKind(int id);
const MessageKind& messageKind(const PACKET_BASE& message);
const std::deque<MessageKind>& allMessageKinds();

template <class T>
MessageKind describeMessage() {
  return {{},
          T::ID,
          typeid(T),
          []() -> PACKET_BASE* { return new T; },
          [](PACKET_BASE& message, data::Reader& f) { static_cast<T&>(message).fields(f); },
          [](PACKET_BASE& message, data::Writer& f) { static_cast<T&>(message).fields(f); }};
}

// Enters classes into the registry. Stands in a source file beside their header.
#define REGISTER_MESSAGES(...) \
  const RegisteredMessages registeredMessages{#__VA_ARGS__, describeMessages<__VA_ARGS__>()};

struct RegisteredMessages {
  RegisteredMessages(std::string_view names, std::vector<MessageKind> kinds);
};

template <class... T>
std::vector<MessageKind> describeMessages() {
  return {describeMessage<T>()...};
}
