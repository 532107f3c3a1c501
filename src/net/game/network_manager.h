// Owns the four connections and the game server's queue of requests. Each frame's update takes one message
// from each connection; what the updates have queued leaves right after them.
//
// A connection that breaks, or whose server stays silent when it must speak, ends in that protocol's error
// message with ERROR_SERVER_DISCONNECT, heard like any other.
#pragma once

#include <deque>

#include "engine/component.h"
#include "net/game/client_socket.h"
#include "net/game/wire.h"

class NetworkManager : public engine::Component {
 public:
  static constexpr double answerTimeOut = 30;  // seconds of real time
  // Called when somebody has waited in vain for a reply that no lock depends on. The connection stays.
  static inline void (*waitedInVain)() = [] {};
  // Called when a question has been refused each time, or left unanswered. False: although refused, it is asked again.
  static inline bool (*givesUp)(int32_t request) = [](int32_t) { return true; };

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
  net::Sent Post_Send(const PACKET_BASE& packet);
  net::Sent Post_Send_Immediate(const PACKET_BASE& packet);
  void sendOn(net::Line line, const PACKET_BASE& packet);
  // Questions are asked again where the server refuses them: nobody else may ask until the next login. Those that
  // no touch has brought about are the game's own, of which the player is told nothing, and so is all that `ask`
  // sends, and what the answers to them make the game ask.
  void askByItself(const std::function<void()>& ask);
  // For questions that come again and again: they take no touches away, unless the player's own request has to wait
  // for them.
  void askUnnoticed(const std::function<void()>& ask);
  // What is asked from now on was not brought about by the last touch, which has led to another screen.
  void forgetTouch() { touchedAt_ = -std::numeric_limits<double>::infinity(); }
  // While an error is heard: whether it refuses one of those.
  bool refusesOwnQuestion() const { return refusesOwnQuestion_; }

  // --- the lock: a locked request holds back all later ones until any reply of the releasing band comes, or
  // an error that says so (P_GC_ERROR::isLock)
  static bool IsLockedCGPacket(int32_t packetType);
  static bool IsLockedGCPacket(int32_t packetType);
  bool CheckCurLock(int32_t packetType) const { return curLockPacket_ && lockType() == packetType; }
  bool isLocked() const { return static_cast<bool>(curLockPacket_); }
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
  struct Queued {
    net::Sent sent;
    std::string_view name;
    std::vector<uint8_t> bytes;
    bool isPlayers = false;  // a touch has brought it about
    bool isUnnoticed = false;
  };
  struct Question : Queued {
    int repeats = 0;
  };
  struct Ignored : Queued {
    int times = 0;
    double restsUntil = 0;
    void rest();
    bool isResting() const { return engine::realTime() < restsUntil; }
  };

  ClientSocket& socket(net::Line line) { return sockets_[static_cast<size_t>(line)]; }
  int32_t lockType() const { return curLockPacket_.state()->type; }
  bool connect(net::Line line, const std::string& host, int32_t port);
  void close(net::Line line);
  void connected(net::Line line, bool isConnected);
  void Receiver(int32_t packetType, std::span<const uint8_t> packet);
  void unlock(net::Sent::Stage stage);
  void hurryFrames();  // asks for frames without a pause, so that no message waits for the next picture
  void watchTimeOuts();
  static bool canDoWithout(const Queued& request);
  void letGoOfUnanswered();
  void askIgnored();
  void expectLateRefusal();

  Queued prepare(const PACKET_BASE& packet) const;
  engine::Routine UpdatePacket();
  void PostSendPacket();
  void transmit(const Queued& request);
  bool isOnItsWay(const Queued& request);
  static bool mustBeNoticed(const Queued& request);
  void tellLock();
  void doubtUnlocked();
  void endDoubt();
  engine::Routine askAgain();
  bool isOwnQuestionRefused(bool isLock) const;
  void refuseLocked(int32_t errorCode);
  void logHeld() const;
  void dropRequests();

  std::array<ClientSocket, 4> sockets_;  // by net::Line
  std::deque<Queued> queCGLockPacket_;
  net::Sent curLockPacket_;  // empty while the lock is free
  bool isLockTold_ = false;
  // Locked requests whose own reply has yet to come. Another message may have freed the lock, and with it the
  // button that sends the same again.
  std::vector<Queued> unanswered_;
  std::vector<Queued> questions_;     // those without an answer that lock nothing and change nothing
  std::vector<Queued> others_;        // the last ones that lock nothing
  std::optional<double> refusedAt_;   // since when an unlocked request may have been refused
  std::vector<Question> repeatable_;  // questions without an answer, also locked ones
  std::vector<Ignored> ignored_;      // what the game has asked by itself, and the servers leave unanswered
  double refusedLateUntil_ = 0;       // an error may refuse one of those, or one that has lost its lock
  std::optional<Queued> lastChoice_;  // the player's last request without a lock, until it is answered
  bool asksByItself_ = false, asksUnnoticed_ = false, refusesOwnQuestion_ = false;
  double touchedAt_ = -std::numeric_limits<double>::infinity();
  bool awaitsGreeting_ = false, expectsMessages_ = false;
  double silentSince_ = 0, heardAt_ = 0;  // pings count for the second only
};
