// All messages of the three protocols by id and by class.
#pragma once

#include "core/named_constants.h"
#include "data/records/named_fields.h"
#include "data/records/names.h"
#include "data/records/user_account.h"
#include "net/messages/packet_base.h"

// Who speaks to whom in the message of this id, in the letters of the names: "CG" is the client to the game
// server. Empty without an id.
constexpr std::string_view directionOf(int id) {
  constexpr std::pair<int, std::string_view> firsts[] = {{100000, "OC"}, {90000, "CO"}, {40000, "HC"},
                                                         {30000, "CH"},  {20000, "GC"}, {10000, "CG"}};
  for (const auto& [first, letters] : firsts)
    if (id >= first) return letters;
  return {};
}

// What can be done with a message without knowing its class.
struct MessageKind {
  std::string_view name;
  int id;
  MessagePtr (*make)();
  void (*read)(PACKET_BASE&, data::Reader&);
  void (*write)(PACKET_BASE&, data::Writer&);
  void (*makeNamesPlain)(PACKET_BASE&, data::NamesMadePlain&);
  void (*walk)(PACKET_BASE&, data::NamedFields&);  // null for the lobby's long replies, which no script names
  const WALLET_INFO* (*wallet)(PACKET_BASE&);      // the player's, as the message tells it; null for none
  RequestKind request = RequestKind::request;
  bool isLocked = false;

  std::string_view direction() const { return directionOf(id); }
};

const MessageKind* findMessageKind(int id);  // null when no message has this id
const MessageKind& messageKind(const PACKET_BASE& message);
std::span<const MessageKind* const> allMessageKinds();
bool isLockedRequest(int id);

template <class T>
MessagePtr makeMessage() {
  return std::make_shared<T>();
}
template <class T, class Visitor>
void visitMessage(PACKET_BASE& message, Visitor& f) {
  T& whole = static_cast<T&>(message);
  whole.header(f);
  whole.fields(f);
}

// The type tells the class, so it is never taken from what a server has written.
template <class T>
void readMessage(PACKET_BASE& message, data::Reader& reader) {
  visitMessage<T>(message, reader);
  message.type = T::ID;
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
  static_assert(T::ID != 0, "a message without an id is never received");
  // The code that cuts the stream into messages knows only the id, and has to tell the header by it.
  static_assert(std::is_base_of_v<PACKET_GAME_BASE, T> == isMatchMessage(T::ID));
  MessageKind kind{.name = name,
                   .id = T::ID,
                   .make = makeMessage<T>,
                   .read = readMessage<T>,
                   .write = visitMessage<T, data::Writer>,
                   .makeNamesPlain = visitMessage<T, data::NamesMadePlain>,
                   .walk = nullptr,
                   .wallet = walletIn<T>};
  constexpr bool isRequest = directionOf(T::ID) == "CG", isShort = sizeof(T) <= 64;
  if constexpr (std::is_base_of_v<PACKET_GAME_BASE, T> || isRequest || isShort)
    kind.walk = visitMessage<T, data::NamedFields>;
  if constexpr (isRequest) {
    kind.request = T::KIND;
    kind.isLocked = T::LOCKED;
  }
  return kind;
}

template <class... T>
constexpr std::array<MessageKind, sizeof...(T)> describeMessages(std::string_view names) {
  return {describeMessage<T>(takeListed(names))...};
}

struct RegisteredMessages {
  explicit RegisteredMessages(std::span<const MessageKind> kinds);
};

// Enters classes into the registry. Stands in a source file beside their header.
#define REGISTER_MESSAGES(...)                                                      \
  static constexpr auto messageKinds = describeMessages<__VA_ARGS__>(#__VA_ARGS__); \
  const RegisteredMessages registeredMessages{messageKinds};
