// Owns the four connections and the game server's queue of requests. Each frame's update takes one message
// from each connection; what the updates have queued leaves right after them.
//
// A connection that breaks, or whose server stays silent when it must speak, ends in that protocol's error
// message with ERROR_SERVER_DISCONNECT, heard like any other.
#pragma once

#include <deque>

#include "engine/component.h"
#include "engine/hook.h"
#include "net/game/client_socket.h"
#include "net/game/open_requests.h"
#include "net/game/wire.h"

class NetworkManager : public engine::Component {
 public:
  static constexpr double answerTimeOut = OpenRequests::answerTimeOut;
  static constexpr double longestSilence = 45;  // seconds; a stalled line comes back within them, or never
  // Called when somebody has waited in vain for a reply that no lock depends on. The connection stays.
  static inline engine::Hook<void()> waitedInVain;

  static NetworkManager& Instance();  // made on first use; it outlives scenes
  static bool exists();

  // --- connections; how an attempt went is told as a net::Moment
  void ConnectGameServer(const std::string& host, int32_t port);  // replaces a connection that still stands
  bool Connect_Chat(const std::string& addr, int32_t port);
  bool Connect_GuildChat(const std::string& addr, int32_t port);
  bool Connect_Observer(const std::string& addr, int32_t port);

  void Disconnect();  // the game server's; queue and lock go with it
  void Disconnect_Chat() { close(net::Line::chat); }
  void Disconnect_GuildChat() { close(net::Line::guildChat); }
  void Disconnect_Observer() { close(net::Line::observer); }
  void Disconnect_All();
  void giveUp(net::Line line, ClientSocket::Reason reason) { socket(line).ClosePacket(reason); }

  bool isConnected(net::Line line) const { return sockets_[static_cast<size_t>(line)].IsConnected(); }
  bool IsServerConnected() const { return isConnected(net::Line::game); }
  bool IsChatServerConnected() const { return isConnected(net::Line::chat); }
  bool IsGuildChatServerConnected() const { return isConnected(net::Line::guildChat); }
  bool IsObserverServerConnected() const { return isConnected(net::Line::observer); }

  // While on, the game server must send something else than pings within each `answerTimeOut`.
  void expectMessages(bool on);

  // --- requests; features call net::send

  // Questions are asked again where the server refuses them: nobody else may ask until the next login. Of those that
  // the program asks by itself (engine/cause.h) the player is told nothing. Those that come again and again also take
  // no touches away, unless the player's own request has to wait for them.
  net::Sent Post_Send(const PACKET_BASE& packet);
  net::Sent Post_Send_Immediate(const PACKET_BASE& packet);
  void sendOn(net::Line line, const PACKET_BASE& packet);
  void askWhatFailed() { open_.hurry(); }
  // While an error is heard: whether it refuses what the program has asked by itself.
  bool refusesOwnQuestion() const { return refusesOwnQuestion_; }

  // --- the lock: a locked request holds back all later ones, but for those that keep the connection, until its own
  // reply or any of the releasing band comes, or an error that says so (P_GC_ERROR::isLock)
  static bool IsLockedCGPacket(int32_t packetType);
  static bool IsLockedGCPacket(int32_t packetType);
  bool CheckCurLock(int32_t packetType) const { return isLocked() && lockType() == packetType; }
  bool isLocked() const { return static_cast<bool>(lock_.sent); }
  void ReleaseLockPacket();  // as after an error: those who await the reply get none

  // --- for tests and developers
  void exchange();  // sends and reads what it can
  bool isQuiet();   // nothing more happens until a server speaks or time runs out
  ClientSocket::Traffic traffic(net::Line line = net::Line::game) { return socket(line).traffic(); }
  void DoClose() { giveUp(net::Line::game, ClientSocket::Reason::asked); }
  static void ProcessErrorTest(int32_t errorCode, int32_t errorValue);
  static std::string logLine(std::string_view message, bool isSend);  // "[PacketSend::P_CG_PONG] "

  void created() override;
  void update() override;
  void quit() override { Disconnect_All(); }

 private:
  using Request = OpenRequests::Request;

  ClientSocket& socket(net::Line line) { return sockets_[static_cast<size_t>(line)]; }
  int32_t lockType() const { return lock_.sent.state()->type; }
  bool connect(net::Line line, const std::string& host, int32_t port);
  void close(net::Line line);
  void connected(net::Line line, bool isConnected);
  void Receiver(int32_t packetType, std::span<const uint8_t> packet);
  bool endsLock(int32_t reply) const;
  void unlock(net::Sent::Stage stage);
  void hurryFrames();  // asks for frames without a pause, so that no message waits for the next picture
  void watchTimeOuts();
  bool isStalled();

  Request prepare(const PACKET_BASE& packet) const;
  engine::Routine UpdatePacket();
  void PostSendPacket();
  void transmit(const Request& request);
  void tellLock();
  void logHeld() const;
  void dropRequests();

  std::array<ClientSocket, 4> sockets_;  // by net::Line
  std::deque<Request> queCGLockPacket_;
  Request lock_;  // the one that holds back the others; empty while the lock is free
  bool isLockTold_ = false;
  OpenRequests open_;
  bool refusesOwnQuestion_ = false;
  bool awaitsGreeting_ = false, expectsMessages_ = false;
  double silentSince_ = 0;  // but for pings
  // The last bytes of the game server, and the first ones after its line has stalled.
  double heardAt_ = 0, backAt_ = 0;
  uint64_t received_ = 0;
};
