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

// Their numbers say nothing.
bool isLaterRequest(const MessageKind& kind) {
  return kind.direction() == "CG" && kind.id > Packet_CG::CG_LOG_OTHER_LOGIN;
}

}  // namespace

RegisteredMessages::RegisteredMessages(std::span<MessageKind> kinds) {
  for (MessageKind& kind : kinds) {
    if (!kind.request)
      kind.request = isLaterRequest(kind) ? RequestKind() : formerRequest(kind.id, kind.name);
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

bool isLockedRequest(int id) {
  const MessageKind* const kind = findMessageKind(id);
  return kind && kind->request->isLocked;
}
