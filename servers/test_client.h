// For tests of the servers alone: a bare client on a real socket, without the game.
//
//   Servers servers;
//   TestClient client(servers);
//   client.logIn("ann");
//   const auto reply = client.ask<P_GC_SERVER_TIME>(P_CG_SERVER_TIME());
#pragma once

#include "servers/servers.h"

namespace servers {

class TestClient {
 public:
  explicit TestClient(Servers& servers, Service service = Service::game);
  TestClient(const TestClient&) = delete;
  ~TestClient();

  Player& logIn(std::string_view token);  // takes all messages that come with it
  void send(const PACKET_BASE& request) { sendBytes(request.Encoding()); }
  void sendBytes(std::span<const uint8_t> bytes);

  // The next message, or none when no more has come.
  MessagePtr next();
  // Throws when the next one is missing or something else.
  template <class Reply>
  Reply next() {
    return expected()->as<Reply>();
  }
  template <class Reply>
  Reply ask(const PACKET_BASE& request) {
    send(request);
    return next<Reply>();
  }
  bool isConnected();  // false once all is read and the other side has closed

 private:
  MessagePtr expected();
  void read();

  Servers& servers_;
  int socket_;
  bool connected_;
  std::vector<uint8_t> unread_;
};

}  // namespace servers
