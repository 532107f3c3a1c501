// For tests: a server's end of a real connection that does only what it is told, and a client beside it.
#pragma once

#include <arpa/inet.h>
#include <gmock/gmock.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include "engine/world.h"
#include "net/game/network_manager.h"

class BareServer {
 public:
  BareServer() : listener_(::socket(AF_INET, SOCK_STREAM, 0)) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t length = sizeof address;
    auto* any = reinterpret_cast<sockaddr*>(&address);
    EXPECT_TRUE(::bind(listener_, any, length) == 0 && ::listen(listener_, 4) == 0 &&
                ::getsockname(listener_, any, &length) == 0);
    port = ntohs(address.sin_port);
  }
  BareServer(const BareServer&) = delete;
  ~BareServer() {
    hangUp();
    stopListening();
  }

  int32_t port = 0;
  uint64_t sent = 0;  // bytes of the present connection

  void accept() {
    hangUp();
    ASSERT_TRUE(isReadable(listener_));
    peer_ = ::accept(listener_, nullptr, nullptr);
    const int on = 1;
    ::setsockopt(peer_, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
    sent = received_ = 0;
  }
  void stopListening() { ::close(std::exchange(listener_, -1)); }
  void hangUp() { ::close(std::exchange(peer_, -1)); }
  void abort() {
    const linger atOnce{1, 0};
    ::setsockopt(peer_, SOL_SOCKET, SO_LINGER, &atOnce, sizeof atOnce);
    hangUp();
  }

  void send(std::span<const uint8_t> bytes) {
    ASSERT_EQ(::send(peer_, bytes.data(), bytes.size(), MSG_NOSIGNAL), std::ssize(bytes));
    sent += bytes.size();
  }

  // The messages among the client's first `total` bytes that were not taken before.
  std::vector<MessagePtr> take(uint64_t total) {
    std::vector<uint8_t> bytes(total - std::exchange(received_, total));
    if (!bytes.empty()) EXPECT_EQ(::recv(peer_, bytes.data(), bytes.size(), MSG_WAITALL), std::ssize(bytes));
    std::vector<MessagePtr> messages;
    for (size_t at = 0; at < bytes.size(); at += messages.back()->size)
      messages.push_back(decodeMessage(std::span(bytes).subspan(at)));
    return messages;
  }

 private:
  static bool isReadable(int socket) {
    pollfd wanted{socket, POLLIN, 0};
    return ::poll(&wanted, 1, 20'000) == 1;
  }

  int listener_, peer_ = -1;
  uint64_t received_ = 0;
};

template <class Message>
std::vector<uint8_t> bytesOf(Message message) {
  return message.Encoding();
}

// The game's time passes only in `pass`.
struct WireTest : testing::Test {
  engine::World world;
  NetworkManager& wire = NetworkManager::Instance();
  BareServer server;

  void frame() {
    if (world.time.count > 5'000'000) throw std::runtime_error("the test waits in vain");
    world.frame(0);
  }
  void settle() {
    do {
      frame();
      wire.exchange();
    } while (!wire.isQuiet() || (wire.IsServerConnected() && wire.traffic().received < server.sent));
    frame();
  }
  void pass(double seconds) {
    world.frame(seconds);
    settle();
  }
  void untilDisconnected() {
    while (wire.IsServerConnected()) frame();
    settle();
  }

  void connect() {
    wire.ConnectGameServer("127.0.0.1", server.port);
    server.accept();
    settle();
    ASSERT_TRUE(wire.IsServerConnected());
  }
  template <class Message>
  void serverSends(const Message& message) {
    server.send(bytesOf(message));
    settle();
  }
  // What has reached the server since the last call.
  std::vector<MessagePtr> requests() {
    settle();
    return server.take(wire.traffic().sent);
  }
  std::vector<int32_t> requestIds() {
    std::vector<int32_t> ids;
    for (const auto& request : requests()) ids.push_back(request->type);
    return ids;
  }
};
