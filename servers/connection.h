#pragma once

#include "net/messages/packet_base.h"
#include "servers/states.h"

namespace servers {

class Player;
class Servers;
class Socket;

enum class Service { game, chat, guildChat, relay, web };

// One client at the game server, a chat server or the spectators' relay. The object is deleted when the
// connection ends, so a timer has to hold `weak_from_this()` or the player.
class Connection : public HasStates<Connection>, public std::enable_shared_from_this<Connection> {
 public:
  Connection(Servers& servers, Service service, std::shared_ptr<Socket> socket);

  void send(const PACKET_BASE& message);
  void sendBytes(std::span<const uint8_t> bytes);
  // The error message of its protocol, with a PACKET_ERROR_CODE. Lifts the lock of a locked request.
  void refuse(int32_t code, int32_t value = 0);
  void close();  // once all is sent
  void cut();    // as a broken line does
  bool isOpen() const { return open_; }

  Servers& servers;
  const Service service;
  Player* player = nullptr;  // none before the login

 private:
  friend class Servers;
  void take(std::span<const uint8_t> bytes);

  std::shared_ptr<Socket> socket_;
  std::vector<uint8_t> unread_;
  int answering_ = 0;        // the id of the request whose answer ran last
  bool hasRefused_ = false;  // that request
  bool open_ = true;
};

// A message as it goes over the wire. Its `type` is filled in here if the sender has not done so.
std::vector<uint8_t> bytesOf(const PACKET_BASE& message);

}  // namespace servers
