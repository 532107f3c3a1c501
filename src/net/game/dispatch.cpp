#include "net/game/dispatch.h"

#include "core/from_players.h"
#include "core/mlog.h"
#include "engine/log.h"
#include "engine/world.h"
#include "net/game/network_manager.h"
#include "net/game/told_wallet.h"
#include "net/game/watched_match.h"
#include "net/messages/chat.h"
#include "net/messages/match_talk.h"
#include "net/messages/message_registry.h"
#include "net/messages/observer.h"
#include "net/messages/packet_ids.h"

namespace net {

namespace {

using detail::Handler;
using Stage = Sent::Stage;

struct Listener {
  Step step;
  engine::Ref<engine::Component> owner;
  std::function<void(const PACKET_BASE&)> hear;
};

// All who hear one id. An empty audience stays and marks the id as known: a reply may come after its popup
// has closed.
struct Audience {
  std::vector<Handler> handlers;
  std::vector<std::shared_ptr<Listener>> listeners;
};

std::map<int32_t, Audience>& audiences() {
  static std::map<int32_t, Audience> all;
  return all;
}

std::multimap<Moment, void (*)(Line)>& actions() {
  static std::multimap<Moment, void (*)(Line)> all;
  return all;
}

// A request whose reply is awaited. It stays until the reply has come, even if its waiter is gone: otherwise
// the next request of its kind would get that reply.
struct Asked {
  Sent request;
  int32_t replyType;
  Awaited* waiter;  // null when it is gone, as after its popup was closed
};

struct Hearing {
  Line line = Line::game;
  std::vector<Asked> waits;  // oldest first
  engine::Ref<engine::Component> match;
  std::function<void(MessagePtr)> take;
};
Hearing& hearing = *new Hearing;  // never destroyed: each Waiter still uses it when it ends
const engine::Reset reset{[] { hearing = {}; }};

struct Waiter final : Awaited {
  ~Waiter() override {
    for (Asked& asked : hearing.waits)
      if (asked.waiter == this) asked.waiter = nullptr;
  }
};

Awaited& awaited(const engine::Pending& wait) { return static_cast<Awaited&>(*wait.state()); }

bool beginsMatch(int32_t id) {
  return id == Packet_GC::GC_AUTO_MATCH || id == Packet_GC::GC_GAME_START ||
         id == Packet_GC::GC_STORYMODE_GAME_START || id == Packet_GC::GC_TEAM_TAG_GAME_START;
}

bool speaks(Line line, const MessageKind& kind) {
  if (line == Line::game) return kind.direction() == "GC";
  if (line == Line::observer)
    return kind.direction() == "OC" ||
           (isMatchWatched() && (isMatchMessage(kind.id) || beginsMatch(kind.id)));
  return kind.direction() == "HC";
}

// All that the chats and the relay tell counts as written by players.
bool speaksForPlayers(const MessageKind& kind) {
  return kind.direction() == "HC" || kind.direction() == "OC";
}

// The player who has caused a message of the chats or the relay. 0: it doesn't tell.
int64_t senderOf(const PACKET_BASE& message) {
  switch (message.type) {
    case P_HC_CHAT::ID:
      return message.as<P_HC_CHAT>().accountSeq;
    case P_HC_GUILD_CHAT::ID:
      return message.as<P_HC_GUILD_CHAT>().accountSeq;
    case P_HC_GUILD_NOTIFICATION_LOGIN::ID:
      return message.as<P_HC_GUILD_NOTIFICATION_LOGIN>().accountSeq;
    case P_HC_GUILD_NOTIFICATION_LOGOUT::ID:
      return message.as<P_HC_GUILD_NOTIFICATION_LOGOUT>().accountSeq;
    case P_OC_CHAT::ID:
      return message.as<P_OC_CHAT>().accountSeq;
    case P_OC_EMOTICON::ID:
      return message.as<P_OC_EMOTICON>().accountSeq;
    default:
      return 0;
  }
}

// False when players have caused too many like this. What the relay tells of a watched match was asked for, and
// would be asked for again.
bool isTaken(Line line, const PACKET_BASE& message, const MessageKind& kind) {
  constexpr int fromOne = 90, fromAll = 900;  // far more than anybody types
  if (line == Line::observer && isMatchMessage(message.type)) return true;
  if (message.type == P_GC_INGAME_CHAT::ID || message.type == P_GC_EMOTICON::ID)
    return fromPlayer(message.as<PACKET_GAME_BASE>().playerID, kind.name, fromOne);
  if (!speaksForPlayers(kind)) return true;
  const int64_t sender = senderOf(message);
  return fromPlayer(sender, kind.name, sender == 0 ? fromAll : fromOne);
}

void logUnhandled(int32_t id) { engine::logWarning("not handled packet:" + messageName(id)); }

Pass run(const std::vector<Handler>& handlers, const PACKET_BASE& message) {
  Pass pass = Pass::on;
  for (const Handler& handler : handlers) {
    try {
      if (handler.call(handler.function, message) == Pass::stop) pass = Pass::stop;
    } catch (...) {
      engine::logCaught(messageName(message.type).c_str());
    }
  }
  return pass;
}

// Listeners may come and go while others are told. Those that came in this step are not told.
void run(const Audience& audience, Step step, const PACKET_BASE& message) {
  std::vector<std::shared_ptr<Listener>> round;
  for (const auto& listener : audience.listeners)
    if (listener->step == step) round.push_back(listener);
  for (const auto& listener : round) {
    if (!listener->owner || !listener->owner->activeAndEnabled()) continue;
    try {
      listener->hear(message);
    } catch (...) {
      engine::logCaught(messageName(message.type).c_str());
    }
  }
}

// False when the message has none.
bool tellWallet(PACKET_BASE& message) {
  const MessageKind* kind = findMessageKind(message.type);
  const WALLET_INFO* told = kind ? kind->wallet(message) : nullptr;
  if (told) engine::guarded("wallet", [&] { onWallet(*told, message.type); });
  return told != nullptr;
}

// The order is that of wire.h. A handler can keep the message from all who come after the handlers.
Pass tellAudience(const Audience& audience, const PACKET_BASE& message) {
  if (run(audience.handlers, message) == Pass::stop) return Pass::stop;
  run(audience, Step::controller, message);
  run(audience, Step::screen, message);
  run(audience, Step::popup, message);
  return Pass::on;
}

void giveToMatch(MessagePtr message) {
  const int32_t type = message->type;
  const auto take = hearing.take;  // a copy: the match may end on this message, and `hearing.take` with it
  try {
    take(std::move(message));
  } catch (...) {
    engine::logCaught(messageName(type).c_str());
  }
}

// Removes the waits that are meant, and returns those whose waiter is still there.
std::vector<engine::Pending> takeWaits(auto&& isMeant) {
  std::vector<engine::Pending> taken;
  for (const Asked& asked : hearing.waits)
    if (isMeant(asked) && asked.waiter) taken.emplace_back(asked.waiter);
  std::erase_if(hearing.waits, isMeant);
  return taken;
}

bool hasLeft(const Sent::State& request) {
  return request.stage == Stage::left || request.stage == Stage::released;
}

// The server answers in order: a reply belongs to the oldest request that has left and is awaited with it.
std::vector<engine::Pending> takeWaitsFor(int32_t replyType) {
  const auto oldest = std::ranges::find_if(hearing.waits, [replyType](const Asked& asked) {
    return asked.replyType == replyType && hasLeft(*asked.request.state());
  });
  if (oldest == hearing.waits.end()) return {};
  const Sent answered = oldest->request;
  return takeWaits([&](const Asked& asked) {
    return asked.replyType == replyType && asked.request.state() == answered.state();
  });
}

// Ends the waits for a reply that can't be read.
void endWaitsInVain(int32_t replyType, Line line) {
  const auto waits = takeWaitsFor(replyType);
  if (waits.empty()) return;
  // Nobody knows what the locked request has changed, until another login tells it.
  if (NetworkManager::IsLockedCGPacket(awaited(waits.front()).request.state()->type))
    NetworkManager::Instance().giveUp(line, ClientSocket::Reason::unreadable);
  else
    NetworkManager::waitedInVain();
  for (const engine::Pending& wait : waits) wait.state()->finish();
}

}  // namespace

void detail::addHandler(int32_t id, Handler handler) {
  std::vector<Handler>& handlers = audiences()[id].handlers;
  handlers.insert(std::ranges::upper_bound(handlers, handler.order, {}, &Handler::order), handler);
}

void listen(Step step, int32_t id, engine::Component& owner, std::function<void(const PACKET_BASE&)> hear) {
  auto& listeners = audiences()[id].listeners;
  std::erase_if(listeners, [&](const auto& one) {
    return !one->owner || (one->owner.get() == &owner && one->step == step);
  });
  listeners.push_back(std::make_shared<Listener>(Listener{step, owner, std::move(hear)}));
}

void takeMessages(engine::Component& match, std::function<void(MessagePtr)> take) {
  hearing.match = match;
  hearing.take = std::move(take);
}

Line heardOn() { return hearing.line; }

At::At(Moment moment, void (*action)(Line)) { actions().emplace(moment, action); }

void tell(Moment moment, Line line) {
  for (auto [one, end] = actions().equal_range(moment); one != end; ++one)
    engine::guarded("connection", [&] { one->second(line); });
}

std::string messageName(int32_t id) {
  const MessageKind* kind = findMessageKind(id);
  if (!kind) return std::to_string(id);
  return std::string(kind->name.starts_with("P_") ? kind->name.substr(2) : kind->name);
}

void WriteLog(const PACKET_BASE& message, bool isSend) {
  if (!MLog::LogEnable()) return;  // the line costs more than decoding the message
  MLog::Log(NetworkManager::logLine(messageKind(message).name, isSend));
}

// --- the way of a message

bool receive(Line line, int32_t type, std::span<const uint8_t> bytes) {
  const MessageKind* kind = findMessageKind(type);
  if (!kind && isMatchMessage(type)) return false;  // numbers that the protocol no longer uses
  if (!kind || !speaks(line, *kind)) {
    logUnhandled(type);
    return false;
  }

  MessagePtr message = kind->make();
  try {
    data::Reader reader(bytes, 0);
    kind->read(*message, reader);
    data::NamesMadePlain names;
    kind->makeNamesPlain(*message, names);
  } catch (const data::CodecError& error) {
    engine::logError(std::string(kind->name) + " " + error.what());
    endWaitsInVain(type, line);
    return false;
  }
  if (!isTaken(line, *message, *kind)) return false;
  WriteLog(*message, false);
  return deliver(std::move(message), line);
}

bool deliver(MessagePtr message, Line line) {
  const int32_t type = message->type;
  hearing.line = line;
  const auto waits = takeWaitsFor(type);
  const bool isForMatch = line == Line::game || isMatchMessage(type);

  Pass pass = Pass::on;
  const auto found = audiences().find(type);
  const Audience* audience = found != audiences().end() ? &found->second : nullptr;
  if (audience) run(*audience, Step::early, *message);
  const bool hasWallet = tellWallet(*message);
  if (audience) {
    pass = tellAudience(*audience, *message);
  } else if (!hasWallet && !isMatchMessage(type) && !(isForMatch && hearing.match)) {
    logUnhandled(type);
    pass = Pass::stop;
  }

  for (const engine::Pending& wait : waits) {
    awaited(wait).reply = awaited(wait).copy(*message);
    wait.state()->finish();
  }
  if (pass == Pass::on && isForMatch && hearing.match) giveToMatch(std::move(message));
  return pass == Pass::on;
}

// --- waits

engine::Pending awaitReply(const Sent& request, int32_t replyType, Awaited::Copy copy) {
  auto* const waiter = new Waiter;
  const engine::Pending wait(waiter);
  awaited(wait).request = request;
  awaited(wait).replyType = replyType;
  awaited(wait).copy = copy;
  audiences().try_emplace(replyType);
  if (request && request.state()->stage <= Stage::left)
    hearing.waits.push_back({request, replyType, waiter});
  else
    wait.state()->finish();
  return wait;
}

void failAllWaits() {
  for (const Asked& asked : hearing.waits) asked.request.state()->stage = Stage::failed;
}

bool endHopelessWaits(double overdue) {
  const auto isOverdue = [overdue](const Sent::State& request) {
    return hasLeft(request) && request.leftAt <= overdue;
  };
  bool isInVain = false;
  for (const Asked& asked : hearing.waits) {
    const Sent::State& request = *asked.request.state();
    if (!isOverdue(request)) continue;
    engine::logWarning(messageName(request.type) + " got no " + messageName(asked.replyType));
    isInVain |= request.stage == Stage::left && asked.waiter;
  }
  const auto ended = takeWaits([&](const Asked& asked) {
    const Sent::State& request = *asked.request.state();
    return request.stage == Stage::failed || isOverdue(request);
  });
  for (const engine::Pending& wait : ended) wait.state()->finish();
  return isInVain;
}

}  // namespace net
