#include "net/messages/packet_base.h"

#include "net/messages/message_registry.h"

namespace {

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

void PACKET_BASE::isNo(int id) const {
  const auto nameOf = [](int id) {
    const MessageKind* const kind = findMessageKind(id);
    return kind ? std::string(kind->name) : std::to_string(id);
  };
  throw std::logic_error(nameOf(type) + " is no " + nameOf(id));
}

MessagePtr decodeMessage(std::span<const uint8_t> bytes) {
  MessageHeader header;
  data::decode(header, bytes);
  const MessageKind* kind = findMessageKind(header.type);
  if (!kind) throw data::CodecError("no message has the id " + std::to_string(header.type), 4);
  MessagePtr message = kind->make();
  read(*kind, *message, bytes, 0);
  return message;
}
