#include "net/messages/message_registry.h"

namespace {

struct Registry {
  std::vector<const MessageKind*> kinds;
  std::map<int, const MessageKind*> byId;
  std::map<const std::type_info*, const MessageKind*> byType;  // names would take longer to compare
};

Registry& registry() {
  static Registry all;
  return all;
}

}  // namespace

RegisteredMessages::RegisteredMessages(std::span<const MessageKind> kinds) {
  for (const MessageKind& kind : kinds) {
    registry().kinds.push_back(&kind);
    if (kind.id != 0) registry().byId.emplace(kind.id, &kind);
    registry().byType.emplace(kind.type, &kind);
  }
}

const MessageKind* findMessageKind(int id) {
  const auto found = registry().byId.find(id);
  return found == registry().byId.end() ? nullptr : found->second;
}

const MessageKind* findMessageKind(const std::type_info& type) {
  const auto found = registry().byType.find(&type);
  return found == registry().byType.end() ? nullptr : found->second;
}

const MessageKind& messageKind(const PACKET_BASE& message) {
  const MessageKind* kind = findMessageKind(typeid(message));
  if (!kind) throw std::logic_error(std::string("not a registered message: ") + typeid(message).name());
  return *kind;
}

std::span<const MessageKind* const> allMessageKinds() { return registry().kinds; }
