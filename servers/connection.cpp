#include "servers/connection.h"

#include "net/messages/errors.h"
#include "net/messages/message_registry.h"
#include "servers/servers.h"

namespace servers {

namespace {

constexpr int32_t headerSize = 8, largestRequest = 1 << 20;

template <class Error>
Error error(int32_t code, int32_t value) {
  Error message;
  message.errorCode = code;
  message.errorValue = value;
  return message;
}

}  // namespace

std::vector<uint8_t> bytesOf(const PACKET_BASE& message) {
  std::vector<uint8_t> bytes = message.Encoding();
  const int32_t id = message.type != 0 ? message.type : messageKind(message).id;
  std::memcpy(bytes.data() + sizeof message.size, &id, sizeof id);
  return bytes;
}

Connection::Connection(Servers& servers, Service service, std::shared_ptr<Socket> socket)
    : servers(servers), service(service), socket_(std::move(socket)) {}

void Connection::send(const PACKET_BASE& message) { sendBytes(bytesOf(message)); }
void Connection::sendBytes(std::span<const uint8_t> bytes) { socket_->write(bytes); }

void Connection::refuse(int32_t code, int32_t value) {
  hasRefused_ = true;
  if (service == Service::relay) return send(error<P_OC_ERROR>(code, value));
  if (service != Service::game) return send(error<P_HC_ERROR>(code, value));
  auto message = error<P_GC_ERROR>(code, value);
  message.isLock = isLockedRequest(answering_);
  send(message);
}

void Connection::close() {
  open_ = false;
  socket_->close();
}

void Connection::cut() {
  open_ = false;
  socket_->cut();
}

void Connection::take(std::span<const uint8_t> bytes) {
  unread_.insert(unread_.end(), bytes.begin(), bytes.end());
  std::span<const uint8_t> left = unread_;
  while (open_ && std::ssize(left) >= headerSize) {
    int32_t size = 0;
    std::memcpy(&size, left.data(), sizeof size);
    if (size < headerSize || size > largestRequest) {
      servers.complain("a request of " + std::to_string(size) + " bytes");
      return cut();
    }
    if (std::ssize(left) < size) break;
    servers.hear(*this, left.first(size));
    left = left.subspan(size);
  }
  unread_.erase(unread_.begin(), unread_.end() - std::ssize(left));
}

}  // namespace servers
