#include "servers/test_client.h"

#include <arpa/inet.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <unistd.h>

#include "net/messages/login.h"

namespace servers {

TestClient::TestClient(Servers& servers, Service service)
    : servers_(servers), socket_(::socket(AF_INET, SOCK_STREAM, 0)) {
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  address.sin_port = htons(servers.port(service));
  const int on = 1;
  ::setsockopt(socket_, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
  connected_ = ::connect(socket_, reinterpret_cast<sockaddr*>(&address), sizeof address) == 0;
  servers_.step();
}

TestClient::~TestClient() { ::close(socket_); }

Player& TestClient::logIn(std::string_view token) {
  Player& player = servers_.signIn(token);
  P_CG_LOGIN login;
  login.accountSeq = player.id;
  login.checkSum = player.checkSum;
  send(login);
  while (expected()->type != P_GC_LOGIN_USER_INFO::ID) continue;
  while (next()) continue;
  return player;
}

void TestClient::sendBytes(std::span<const uint8_t> bytes) {
  ::send(socket_, bytes.data(), bytes.size(), MSG_NOSIGNAL);
  servers_.step();
}

void TestClient::read() {
  for (bool busy = true; busy && connected_;) {
    busy = servers_.step();
    uint8_t part[16384];
    const ssize_t count = ::recv(socket_, part, sizeof part, MSG_DONTWAIT);
    if (count > 0) unread_.insert(unread_.end(), part, part + count);
    connected_ = count > 0 || (count < 0 && errno == EAGAIN);
    busy = busy || count > 0;
  }
}

MessagePtr TestClient::next() {
  read();
  int32_t size = 0;
  if (unread_.size() < sizeof size) return nullptr;
  std::memcpy(&size, unread_.data(), sizeof size);
  if (std::ssize(unread_) < size) return nullptr;
  auto message = decodeMessage(std::span(unread_).first(size));
  unread_.erase(unread_.begin(), unread_.begin() + size);
  return message;
}

// Under load the kernel may hand bytes over a moment after they were written.
MessagePtr TestClient::expected() {
  for (int tries = 0; tries < 200; ++tries) {
    if (auto message = next()) return message;
    if (!connected_) break;
    servers_.wait(0.01);
  }
  throw std::runtime_error("the servers said nothing");
}

bool TestClient::isConnected() {
  read();
  return connected_;
}

}  // namespace servers
