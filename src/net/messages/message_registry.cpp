#include "net/messages/message_registry.h"

namespace {

struct Registry {
  std::vector<const MessageKind*> kinds;
  std::map<int, const MessageKind*> byId;
};

Registry& registry() {
  static Registry all;
  return all;
}

}  // namespace

RegisteredMessages::RegisteredMessages(std::span<const MessageKind> kinds) {
  for (const MessageKind& kind : kinds) {
    registry().kinds.push_back(&kind);
    registry().byId.emplace(kind.id, &kind);
  }
}

const MessageKind* findMessageKind(int id) {
  const auto found = registry().byId.find(id);
  return found == registry().byId.end() ? nullptr : found->second;
}

const MessageKind& messageKind(const PACKET_BASE& message) {
  const MessageKind* kind = findMessageKind(message.type);
  if (!kind) throw std::logic_error("not a registered message: " + std::to_string(message.type));
  return *kind;
}

std::span<const MessageKind* const> allMessageKinds() { return registry().kinds; }

bool isLockedRequest(int id) {
  const MessageKind* const kind = findMessageKind(id);
  return kind && kind->isLocked;
}
