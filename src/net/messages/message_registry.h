// All messages of the three protocols by id and by class.
#pragma once

#include <optional>
#include <typeinfo>

#include "core/named_constants.h"
#include "data/records/named_fields.h"
#include "data/records/names.h"
#include "data/records/user_account.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"
#include "net/messages/request_kind.h"

// Who speaks to whom in the message of this id, in the letters of the names: "CG" is the client to the game
// server. Empty without an id.
constexpr std::string_view directionOf(int id) {
  constexpr std::pair<int, std::string_view> firsts[] = {{100000, "OC"}, {90000, "CO"}, {40000, "HC"},
                                                         {30000, "CH"},  {20000, "GC"}, {10000, "CG"}};
  for (const auto& [first, letters] : firsts)
    if (id >= first) return letters;
  return {};
}

// What the game server tells of a running match; these begin with a PACKET_GAME_BASE.
constexpr bool isMatchMessage(int id) {
  return id > Packet_GC::GC_GAME_PACKET_TYPE_BEGIN && id < Packet_GC::GC_GAME_PACKET_TYPE_END;
}

// What can be done with a message without knowing its class.
struct MessageKind {
  std::string_view name;
  int id;
  const std::type_info* type;
  PACKET_BASE* (*make)();
  void (*read)(PACKET_BASE&, data::Reader&);
  void (*write)(PACKET_BASE&, data::Writer&);
  void (*makeNamesPlain)(PACKET_BASE&, data::NamesMadePlain&);
  void (*walk)(PACKET_BASE&, data::NamedFields&);  // null for the lobby's long replies, which no script names
  const WALLET_INFO* (*wallet)(PACKET_BASE&);      // the player's, as the message tells it; null for none
  std::optional<RequestKind> request = {};         // never empty once it is registered

  std::string_view direction() const { return directionOf(id); }
};

// Null when no message has this id, or this class.
const MessageKind* findMessageKind(int id);
const MessageKind* findMessageKind(const std::type_info& type);
const MessageKind& messageKind(const PACKET_BASE& message);
std::span<const MessageKind* const> allMessageKinds();
bool isLockedRequest(int id);

template <class T>
PACKET_BASE* makeMessage() {
  return new T;
}
template <class T, class Visitor>
void visitMessage(PACKET_BASE& message, Visitor& f) {
  static_cast<T&>(message).fields(f);
}

// Looks for a wallet among a message's own fields.
struct WalletSearch : data::FieldWalk<WalletSearch> {
  const WALLET_INFO* found = nullptr;

  void operator()(auto&... fields) { (look(fields), ...); }
  void counted(auto&, int64_t) {}
  void one(auto&) {}
  void text(std::string&, int32_t) {}

 private:
  void look(const WALLET_INFO& wallet) { found = &wallet; }
  void look(const auto&) {}
};
// A message that sometimes leaves its wallet empty says so by a `tellsWallet`.
template <class T>
const WALLET_INFO* walletIn(PACKET_BASE& message) {
  T& told = static_cast<T&>(message);
  if constexpr (requires { told.tellsWallet(); })
    if (!told.tellsWallet()) return nullptr;
  WalletSearch search;
  told.fields(search);
  return search.found;
}

template <class T>
constexpr MessageKind describeMessage(std::string_view name) {
  MessageKind kind{.name = name,
                   .id = T::ID,
                   .type = &typeid(T),
                   .make = makeMessage<T>,
                   .read = visitMessage<T, data::Reader>,
                   .write = visitMessage<T, data::Writer>,
                   .makeNamesPlain = visitMessage<T, data::NamesMadePlain>,
                   .walk = nullptr,
                   .wallet = walletIn<T>};
  constexpr bool isRequest = directionOf(T::ID) == "CG", isShort = sizeof(T) <= 64;
  if constexpr (std::is_base_of_v<PACKET_GAME_BASE, T> || isRequest || isShort)
    kind.walk = visitMessage<T, data::NamedFields>;
  if constexpr (requires { T::REQUEST; }) kind.request = T::REQUEST;
  return kind;
}

template <class... T>
constexpr std::array<MessageKind, sizeof...(T)> describeMessages(std::string_view names) {
  return {describeMessage<T>(takeListed(names))...};
}

struct RegisteredMessages {
  explicit RegisteredMessages(std::span<MessageKind> kinds);
};

// Enters classes into the registry. Stands in a source file beside their header.
#define REGISTER_MESSAGES(...)                                                      \
  static constinit auto messageKinds = describeMessages<__VA_ARGS__>(#__VA_ARGS__); \
  const RegisteredMessages registeredMessages{messageKinds};
