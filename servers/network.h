// TCP and HTTP on loopback. Nothing happens but inside `poll`, so there are no threads.
#pragma once

#include <chrono>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>

namespace servers {

class Socket {
 public:
  virtual ~Socket() = default;
  virtual void write(std::span<const uint8_t> bytes) = 0;
  virtual void close() = 0;  // once all is written
  virtual void cut() = 0;    // at once, with a reset

  std::function<void(std::span<const uint8_t>)> received;
  std::function<void()> ended;  // once, whoever ended it; never inside `close` or `cut`
};

struct HttpRequest {
  std::string method, target, body;
  std::map<std::string, std::string, std::less<>> headers;  // names in lower case
  std::shared_ptr<const bool> isAwaited;                    // until the client ends the connection
  // Set when its connection is dead: after so many seconds without a sign the client's system gives it up.
  std::optional<double> givenUpAfter = {};
};

struct HttpReply {
  int status = 200;
  std::string body = {};
  std::string contentType = "application/json";
  std::map<std::string, std::string> headers = {};
  std::optional<size_t> cutAfter = {};  // bytes of the body that are sent before the connection ends
  bool isLost = false;                  // the connection ends without a word
};

class Network {
 public:
  using Accept = std::function<void(std::shared_ptr<Socket>)>;
  // The connection is kept for further requests. Dropping this uncalled closes it.
  using Respond = std::function<void(const HttpReply&)>;
  using Serve = std::function<void(HttpRequest, Respond)>;

  Network();
  ~Network();

  // Both answer the port; 0 asks for a free one.
  uint16_t listen(uint16_t port, Accept accept);
  uint16_t serve(uint16_t port, Serve serve);
  void setAccepting(uint16_t port, bool accepting);  // off: connections are refused, the port is kept

  // The client gets another address, as between two networks. Its open HTTP connections are dead then, and nobody is
  // told.
  void moveClient();
  void endDead();  // once one is given up, the client uses no other that has rested as long

  // Does all that is ready, having waited at most `wait` for the first of it. False when there was nothing.
  bool poll(std::chrono::microseconds wait);

 private:
  struct Inside;
  std::unique_ptr<Inside> inside_;
};

}  // namespace servers
