/*
 * Keeps a pointer to the description of each message class, once in the order of entry and once
 * sorted by id. The static objects of REGISTER_MESSAGES fill both lists through the constructor,
 * and later lookups go through findMessageKind. The descriptions are not copied, so the arrays
 * handed in have to live as long as the program.
 */
#include "net/messages/message_registry.h"

namespace {

struct Registry {
  std::vector<const MessageKind*> kinds;
  // Sorted. Each message that comes or goes is looked up, and a map takes longer.
  std::vector<std::pair<int, const MessageKind*>> byId;
  auto from(int id) {
    return std::ranges::lower_bound(byId, id, {}, [](const auto& entry) { return entry.first; });
  }
};

// Made at the first call. The source files enter their messages in no fixed order, so a plain
// global might not yet exist when the first one comes.
Registry& registry() {
  static Registry all;
  return all;
}

}  // namespace

RegisteredMessages::RegisteredMessages(std::span<const MessageKind> kinds) {
  for (const MessageKind& kind : kinds) {
    registry().kinds.push_back(&kind);
    // Inserting at the lower bound keeps the list sorted. With an id entered twice, the later
    // class stands first and is the one found.
    registry().byId.emplace(registry().from(kind.id), kind.id, &kind);
  }
}

const MessageKind* findMessageKind(int id) {
  // The search gives the first id that is not smaller: with 10 and 20 entered, 15 leads to 20.
  // Hence the comparison of the id as well as with the end.
  const auto found = registry().from(id);
  return found == registry().byId.end() || found->first != id ? nullptr : found->second;
}

const MessageKind& messageKind(const PACKET_BASE& message) {
  const MessageKind* kind = findMessageKind(message.type);
  // Throws instead of returning null, as a message object at hand is expected to have a registered
  // class.
  if (!kind) throw std::logic_error("not a registered message: " + std::to_string(message.type));
  return *kind;
}

std::span<const MessageKind* const> allMessageKinds() { return registry().kinds; }

bool isLockedRequest(int id) {
  const MessageKind* const kind = findMessageKind(id);
  return kind && kind->isLocked;
}
