// One TCP connection to one server, cut into messages. It never blocks and never reconnects, and all of it
// happens inside its owner's calls: only a host's name is looked up on another thread.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "net/game/circular_buffer.h"

class ClientSocket {
 public:
  static constexpr size_t _headerSize = 8;
  static constexpr size_t largestMessage = 16 << 20;  // bytes
  static constexpr double connectTimeOut = 10;        // seconds

  // Why a connection ended. The error message's value is this plus `firstErrorValue`.
  enum class Reason : int32_t {
    closedByServer = -1,
    asked = 0,
    sendFailed = 2,
    receiveFailed = 5,
    noAnswer = 9,
    badSize = 10,
    unreadable = 11
  };
  static constexpr int32_t firstErrorValue = -90000;

  // Gets a whole message, header included. The bytes are good until it returns, or connects this socket anew.
  using DelegatePacketParser = std::function<void(int32_t packetType, std::span<const uint8_t> packet)>;
  using DelegateConnect = std::function<void(bool connect)>;
  void SetDelegatePacketParser(DelegatePacketParser parser) { packetParser_ = std::move(parser); }
  void SetDelegateConnect(DelegateConnect connect) { connectDelegate_ = std::move(connect); }

  ClientSocket();
  ~ClientSocket();

  // Every attempt, even one that can't start (false), has one outcome, which a later `Update` tells, unless
  // `Close` or another `Connect` comes before. While there is a connection, nothing is done (false), and no
  // outcome follows. `disconnectPacket` is the error message of this server's protocol. When the connection
  // breaks, it is delivered after all messages that have arrived whole.
  bool Connect(const std::string& host, int32_t port, std::vector<uint8_t> disconnectPacket);
  // Stays true until the end of the connection is delivered. Who hears of the end is told false already.
  bool IsConnected() const { return state_ == State::connected; }
  void Send(std::span<const uint8_t> buffer);
  void Close();                     // without a message; what was not delivered yet is dropped
  void ClosePacket(Reason reason);  // ends the connection as if it had broken

  // Once a frame, `now` in seconds: tells the outcome of a connect, or delivers one message.
  void Update(double now);
  void exchange();      // sends and reads what it can
  bool isBusy() const;  // `Update` will have something to do without more bytes
  bool hasMessage() const { return wholeMessageSize() != 0; }  // among what was read so far

  int handle() const;  // of a connected socket, as the system knows it

  struct Traffic {
    uint64_t sent = 0, received = 0;  // bytes of the present connection
    uint64_t messages = 0;            // that were delivered
  };
  Traffic traffic() const { return traffic_; }

  // The two halves of `Update` that need no network.
  void takeBytes(std::span<const uint8_t> bytes);
  bool deliverMessage();

 private:
  enum class State { idle, connecting, connected };
  struct Platform;
  struct Link;

  void write();
  void read();
  size_t wholeMessageSize() const;  // 0 while there is none
  void checkNextSize();             // a size that no message has ends the connection
  void finishConnect(double now);
  void deliverFailure();

  std::unique_ptr<Platform> platform_;  // from the first connect on
  std::shared_ptr<Link> socket_;
  State state_ = State::idle;
  std::optional<double> connectDeadline_;
  std::optional<Reason> failure_;
  CircularBuffer circularBuffer_, unsent_;
  std::vector<uint8_t> disconnectPacket_;
  Traffic traffic_;
  DelegatePacketParser packetParser_;
  DelegateConnect connectDelegate_;
};
