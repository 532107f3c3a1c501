#include "net/messages/message_registry.h"

#include <typeindex>

namespace {

struct Registry {
  std::vector<const MessageKind*> kinds;
  std::unordered_map<int, const MessageKind*> byId;
  std::unordered_map<std::type_index, const MessageKind*> byType;
};

Registry& registry() {
  static Registry all;
  return all;
}

size_t read(const MessageKind& kind, PACKET_BASE& message, std::span<const uint8_t> bytes, size_t offset) {
  data::Reader reader(bytes, offset);
  try {
    kind.read(message, reader);
  } catch (const data::CodecError& error) {
    throw data::CodecError(std::string(kind.name) + " " + error.what(), error.at);
  }
  return reader.at();
}

}  // namespace

RegisteredMessages::RegisteredMessages(std::span<const MessageKind> kinds) {
  for (const MessageKind& kind : kinds) {
    registry().kinds.push_back(&kind);
    if (kind.id != 0) registry().byId.emplace(kind.id, &kind);
    registry().byType.emplace(*kind.type, &kind);
  }
}

std::string_view MessageKind::direction() const {
  static constexpr std::pair<int, std::string_view> firsts[] = {{100000, "OC"}, {90000, "CO"}, {40000, "HC"},
                                                                {30000, "CH"},  {20000, "GC"}, {10000, "CG"}};
  for (auto [first, letters] : firsts)
    if (id >= first) return letters;
  return {};
}

const MessageKind* findMessageKind(int id) {
  const auto found = registry().byId.find(id);
  return found == registry().byId.end() ? nullptr : found->second;
}

const MessageKind& messageKind(const PACKET_BASE& message) {
  const auto found = registry().byType.find(typeid(message));
  if (found == registry().byType.end())
    throw std::logic_error(std::string("not a registered message: ") + typeid(message).name());
  return *found->second;
}

std::span<const MessageKind* const> allMessageKinds() { return registry().kinds; }

std::vector<uint8_t> PACKET_BASE::Encoding() const {
  data::Writer writer;
  messageKind(*this).write(const_cast<PACKET_BASE&>(*this), writer);  // a writer changes nothing
  std::vector<uint8_t> bytes = std::move(writer).bytes();
  const int32_t length = static_cast<int32_t>(bytes.size());
  std::memcpy(bytes.data(), &length, sizeof length);
  return bytes;
}

size_t PACKET_BASE::Decoding(std::span<const uint8_t> buffer, size_t startOffset) {
  return read(messageKind(*this), *this, buffer, startOffset);
}

void PACKET_BASE::isNo(const std::type_info& type) const {
  const auto wanted = registry().byType.find(type);
  throw std::logic_error(
      std::string(messageKind(*this).name) + " is no " +
      (wanted == registry().byType.end() ? type.name() : std::string(wanted->second->name)));
}

std::unique_ptr<PACKET_BASE> decodeMessage(std::span<const uint8_t> bytes) {
  PACKET_BASE header;
  data::decode(header, bytes);
  const MessageKind* kind = findMessageKind(header.type);
  if (!kind) throw data::CodecError("no message has the id " + std::to_string(header.type), 4);
  std::unique_ptr<PACKET_BASE> message(kind->make());
  read(*kind, *message, bytes, 0);
  return message;
}
