/*
 * Runs the lines to the game, observer, chat and guild chat servers, and decides when a request to
 * the game server may leave. Post_Send queues such requests; at the end of an update
 * PostSendPacket transmits them in order until one takes the lock, which holds back the rest until
 * Receiver gets a reply or error that ends it. What has left is also entered in open_, which
 * matches replies to requests and hands back those due for another try. Each update reads the
 * sockets first and then looks for time-outs, so an answer just delivered counts. Connecting,
 * disconnecting or finding the game line down leads to dropRequests, which fails what is pending.
 */
#include "net/game/network_manager.h"

#include "core/mlog.h"
#include "core/time_manager.h"
#include "engine/app.h"
#include "engine/cause.h"
#include "engine/log.h"
#include "engine/world.h"
#include "net/game/dispatch.h"
#include "net/game/numbered_pages.h"
#include "net/game/request_kinds.h"
#include "net/game/waiting_messages.h"
#include "net/messages/errors.h"
#include "net/messages/message_registry.h"
#include "net/messages/packet_ids.h"

using namespace net::requests;
using engine::Cause;
using net::Line;
using net::Moment;
using Stage = net::Sent::Stage;

namespace {

engine::Ref<NetworkManager> instance;
const engine::ComponentClass<NetworkManager> registered{"NetworkManager"};

constexpr Line lines[] = {Line::game, Line::observer, Line::chat, Line::guildChat};

template <class Error>
std::vector<uint8_t> lostConnection() {
  Error error;
  error.errorCode = PACKET_ERROR_CODE::ERROR_SERVER_DISCONNECT;
  error.errorValue = ClientSocket::firstErrorValue;
  return error.Encoding();
}

// Encoded before the connection is opened, since connect hands it to the socket. Each line gets
// the error class of its own protocol; chat and guild chat share one.
std::vector<uint8_t> lostConnectionOn(Line line) {
  if (line == Line::game) return lostConnection<P_GC_ERROR>();
  if (line == Line::observer) return lostConnection<P_OC_ERROR>();
  return lostConnection<P_HC_ERROR>();
}

// An error that can't be decoded gives a fresh P_GC_ERROR instead of the half-filled one, so
// Receiver goes on with default fields and still reaches net::receive.
P_GC_ERROR errorIn(std::span<const uint8_t> bytes) {
  P_GC_ERROR error;
  try {
    error.Decoding(bytes);
  } catch (const data::CodecError&) {  // net::receive will log it
    return {};
  }
  return error;
}

// Whether it may be a payment, whose button must not be tapped again.
bool mustBeNoticed(const OpenRequests::Request& request) {
  return !request.isUnnoticed && (request.isPlayers || request.kind->isLocked);
}

// Whether more than 8 << 20 = 8388608 bytes of messages still wait to be played. Update then
// leaves the messages of this line in the socket for now. The chat lines are exempt.
bool isMatchBehind(Line line) {
  constexpr size_t longest = 8 << 20;  // bytes; a whole match is far shorter
  return (line == Line::game || line == Line::observer) && net::bytesToPlay() > longest;
}

// A server drops who is slow with these, so they don't wait for the answer to another request.
bool keepsConnection(const OpenRequests::Request& request) {
  const int32_t type = request.sent.state()->type;
  return type == Packet_CG::CG_PONG || type == Packet_CG::CG_DELAYED_PINGPONG ||
         type == Packet_CG::CG_SERVER_TIME;
}

// Players are told if no answer comes to what they have asked.
Stage stageWithoutLock(const OpenRequests::Request& request) {
  return request.isPlayers ? Stage::left : Stage::released;
}

}  // namespace

// Asks without creating the manager, unlike the sending functions below, which go through
// Instance().
bool net::isConnected(Line line) { return instance && instance->isConnected(line); }
net::Sent net::send(const PACKET_BASE& request) {
  noteBegunLists(request);
  return NetworkManager::Instance().Post_Send(request);
}
net::Sent net::sendNow(const PACKET_BASE& request) {
  return NetworkManager::Instance().Post_Send_Immediate(request);
}
void net::send(Line line, const PACKET_BASE& request) { NetworkManager::Instance().sendOn(line, request); }

// Made on first use, in a container kept across scenes, so that connections, queue and lock
// outlast a change of scene.
NetworkManager& NetworkManager::Instance() {
  if (!instance) {
    auto& container = engine::Object::create("NetworkManagerContainer");
    container.keepAcrossScenes();
    instance = container.add<NetworkManager>();
  }
  return *instance;
}

bool NetworkManager::exists() { return instance.alive(); }

// Messages of the game line take the way through Receiver, because they can end the lock or answer
// an open request. The other lines have neither and go straight to the handlers.
void NetworkManager::created() {
  for (const Line line : lines) {
    socket(line).SetDelegateConnect([this, line](bool isConnected) { connected(line, isConnected); });
    socket(line).SetDelegatePacketParser([this, line](int32_t type, std::span<const uint8_t> packet) {
      if (line == Line::game)
        Receiver(type, packet);
      else
        net::receive(line, type, packet);
    });
  }
  start(UpdatePacket(), "UpdatePacket");
}

// --- connections

void NetworkManager::ConnectGameServer(const std::string& host, int32_t port) {
  if (IsServerConnected()) Disconnect();
  connect(Line::game, host, port);
}

bool NetworkManager::Connect_Chat(const std::string& addr, int32_t port) {
  MLog::Log("Connect_Chat... @ " + addr + ":" + std::to_string(port));
  return connect(Line::chat, addr, port);
}

bool NetworkManager::Connect_GuildChat(const std::string& addr, int32_t port) {
  MLog::Log("Connect_GuildChat... @ " + addr + ":" + std::to_string(port));
  return connect(Line::guildChat, addr, port);
}

bool NetworkManager::Connect_Observer(const std::string& addr, int32_t port) {
  Disconnect_Observer();
  MLog::Log("Connect_Observer... @ " + addr + ":" + std::to_string(port));
  return connect(Line::observer, addr, port);
}

bool NetworkManager::connect(Line line, const std::string& host, int32_t port) {
  return socket(line).Connect(host, port, lostConnectionOn(line));
}

// Called for a failed attempt too. dropRequests must come first, as it clears awaitsGreeting_,
// which is set right after it.
void NetworkManager::connected(Line line, bool isConnected) {
  if (line == Line::game) {
    dropRequests();  // the requests were meant for another connection
    awaitsGreeting_ = isConnected;
    silentSince_ = heardAt_ = engine::realTime();
    // This far back, the line doesn't pass for one that has just returned from silence: in
    // isStalled, now - backAt_ is already now + answerTimeOut.
    backAt_ = -answerTimeOut;
    received_ = 0;
  }
  if (line == Line::observer && !isConnected) MLog::LogError("ObserverServer connect fail.");
  net::tell(isConnected ? Moment::connected : Moment::connectFailed, line);
}

// Listeners are told before the socket is closed, while the line is still as it was.
void NetworkManager::close(Line line) {
  net::tell(Moment::closing, line);
  socket(line).Close();
}

void NetworkManager::Disconnect() {
  close(Line::game);
  dropRequests();
}

void NetworkManager::Disconnect_All() {
  Disconnect();
  Disconnect_Chat();
  Disconnect_GuildChat();
  Disconnect_Observer();
}

// --- receiving

void NetworkManager::update() {
  // A line is passed over only if a message is ready and its match is far behind; with nothing
  // ready the socket is updated all the same.
  for (const Line line : lines)
    if (!socket(line).hasMessage() || !isMatchBehind(line))
      engine::guarded("NetworkManager", [&] { socket(line).Update(engine::realTime()); });
  hurryFrames();
  watchTimeOuts();
}

// The list is built anew in each update, so sockets that have been closed drop out of it.
void NetworkManager::hurryFrames() {
  std::vector<int> handles;
  for (const ClientSocket& socket : sockets_)
    if (socket.IsConnected()) handles.push_back(socket.handle());
  engine::App::hurryFor(std::move(handles));
}

// The order matters: open_ is asked first, and wouldRefuseOwn needs lock_.sent, which unlock
// empties. The handlers run last, so they find the lock already released and can send at once.
void NetworkManager::Receiver(int32_t packetType, std::span<const uint8_t> packet) {
  // A ping doesn't count as an answer: a server that sends nothing else still runs into the
  // time-out of watchTimeOuts.
  if (packetType != Packet_GC::GC_PING) {
    awaitsGreeting_ = false;
    silentSince_ = engine::realTime();
  }
  const bool isUnnoticed = open_.answer(packetType);
  if (endsLock(packetType)) unlock(Stage::released);
  if (packetType == Packet_GC::GC_ERROR) {
    const P_GC_ERROR error = errorIn(packet);
    refusesOwnQuestion_ = open_.wouldRefuseOwn(error.isLock, lock_.sent);
    open_.refuse(error.isLock, error.errorCode);
    if (error.isLock) unlock(Stage::failed);
  }
  // Holds while the handlers run. Questions they send in reply to an unnoticed request become
  // unnoticed too, see prepare.
  const engine::Because why(isUnnoticed ? Cause::again : Cause::program);
  net::receive(Line::game, packetType, packet);
}

// The clock starts anew, so that silence from before the call isn't held against the server.
void NetworkManager::expectMessages(bool on) {
  expectsMessages_ = on;
  silentSince_ = engine::realTime();
}

// Whether nothing comes at all, or did so a moment ago: then the line is late, and no answer.
bool NetworkManager::isStalled() {
  constexpr double usualSilence = 20;  // seconds; after less the server is asked for a sign
  const double now = engine::realTime();
  const uint64_t received = traffic().received;
  // Compares byte counts, so here a ping is a sign of life as well, other than for silentSince_.
  if (std::exchange(received_, received) != received) {
    // Must use the old heardAt_. Last heard at 100 and again at 130, the silence was 30 > 20, so
    // backAt_ becomes 130 and the line counts as stalled until 130 + answerTimeOut.
    if (now - heardAt_ > usualSilence) backAt_ = now;
    heardAt_ = now;
  }
  const double silence = now - heardAt_;
  // From longestSilence on, silence no longer excuses the server, and the time-outs apply again.
  return now - backAt_ < answerTimeOut || (silence > usualSilence && silence < longestSilence);
}

void NetworkManager::watchTimeOuts() {
  // Nothing is late while messages wait to be delivered, as after a time in the background.
  const bool mayBeLate = !isStalled() && !socket(Line::game).hasMessage();
  constexpr double beforeAll = -std::numeric_limits<double>::infinity();
  // What left at or before this time is late. Were answerTimeOut 30, then at 500 this would be
  // 470. Minus infinity makes nothing late, yet endHopelessWaits can still be called.
  const double overdue = mayBeLate ? engine::realTime() - answerTimeOut : beforeAll;
  if (mayBeLate && IsServerConnected()) {
    // Asked again in each update, since a request that needed the lock when it left may need it no
    // longer.
    if (isLocked() && open_.needsNoLock(lock_)) unlock(stageWithoutLock(lock_));
    open_.update();
  }
  const bool isInVain = net::endHopelessWaits(overdue);
  if (!mayBeLate || !IsServerConnected()) return;
  const bool isLate = (isLocked() && lock_.sent.state()->leftAt <= overdue) ||
                      ((awaitsGreeting_ || expectsMessages_) && silentSince_ <= overdue);
  if (isLate) {
    engine::logWarning("the game server does not answer" +
                       (isLocked() ? " " + net::messageName(lockType()) : std::string()));
    giveUp(Line::game, ClientSocket::Reason::noAnswer);
  } else if (isInVain) {
    waitedInVain();
  }
}

// Takes the same way as an error from the server, so it can release the lock and refuse open
// requests too.
void NetworkManager::ProcessErrorTest(int32_t errorCode, int32_t errorValue) {
  P_GC_ERROR error;
  error.errorCode = errorCode;
  error.errorValue = errorValue;
  Instance().Receiver(P_GC_ERROR::ID, error.Encoding());
}

std::string NetworkManager::logLine(std::string_view message, bool isSend) {
  return (isSend ? "[PacketSend::" : "[PacketReceive::") + std::string(message) + "] ";
}

void NetworkManager::exchange() {
  for (ClientSocket& socket : sockets_) socket.exchange();
}

// Requests held back by the lock don't count as activity; those that could leave now do.
bool NetworkManager::isQuiet() {
  if (!queCGLockPacket_.empty() && !isLocked()) return false;
  return std::ranges::none_of(sockets_, &ClientSocket::isBusy);
}

// --- the lock

bool NetworkManager::IsLockedCGPacket(int32_t packetType) { return isLockedRequest(packetType); }

bool NetworkManager::IsLockedGCPacket(int32_t packetType) {
  return packetType >= Packet_GC::GC_PACKET_LOCK_TYPE_BEGIN &&
         packetType <= Packet_GC::GC_PACKET_LOCK_TYPE_END;
}

// Replies that came with later features lie in no band.
bool NetworkManager::endsLock(int32_t reply) const {
  // A reply in the band ends the lock whatever was asked. One beyond the game packets must be
  // known and answer the very request that holds it; isLocked is tested before lock_.kind is
  // followed.
  if (IsLockedGCPacket(reply)) return true;
  const MessageKind* const kind = findMessageKind(reply);
  return isLocked() && reply > Packet_GC::GC_GAME_PACKET_TYPE_END && kind && answers(*kind, *lock_.kind);
}

void NetworkManager::ReleaseLockPacket() {
  open_.refuse(true);
  unlock(Stage::failed);
}

// The lock is emptied before the listeners are told, so they see it as free. They are told even if
// nothing was held.
void NetworkManager::unlock(Stage stage) {
  if (const Request held = std::exchange(lock_, {}); held.sent) held.sent.state()->stage = stage;
  net::tell(Moment::unlocked, Line::game);
}

// --- sending

OpenRequests::Request NetworkManager::prepare(const PACKET_BASE& packet) const {
  // Bytes and cause are taken now, because a queued request leaves later, when the caller's packet
  // may be gone and another cause is in force.
  const MessageKind& kind = messageKind(packet);
  const bool isRepeatable = canBeRepeated(kind);
  return {.sent = net::Sent(std::make_shared<net::Sent::State>(net::Sent::State{.type = packet.type})),
          .kind = &kind,
          .bytes = packet.Encoding(),
          .isPlayers = engine::cause() == Cause::player,
          .isUnnoticed = engine::cause() == Cause::again && kind.request == RequestKind::question,
          .isRepeatable = isRepeatable,
          .question = isRepeatable ? net::Questions::begin() : nullptr};
}

// Nothing is sent here. The returned Sent shares its state with the queued request, so the caller
// can follow its stage.
net::Sent NetworkManager::Post_Send(const PACKET_BASE& packet) {
  MLog::Log("[Post_Send] packetType : " + net::messageName(packet.type));
  const Request request = prepare(packet);
  if (isLocked()) logHeld();
  queCGLockPacket_.push_back(request);
  // The lock may be held by an unnoticed request and not yet told; now that something noticeable
  // waits behind it, it is.
  if (isLocked() && mustBeNoticed(request)) tellLock();
  return request.sent;
}

// Leaves at once or not at all: while the lock is held the request is not queued but stays failed.
net::Sent NetworkManager::Post_Send_Immediate(const PACKET_BASE& packet) {
  const Request request = prepare(packet);
  request.sent.state()->stage = Stage::failed;  // unless it is transmitted
  if (!IsServerConnected())
    dropRequests();
  else if (isLocked())
    logHeld();
  else
    transmit(request);
  return request.sent;
}

// Only the game line has a queue and a lock; on the others the packet goes to the socket at once.
void NetworkManager::sendOn(Line line, const PACKET_BASE& packet) {
  if (line == Line::game) {
    Post_Send(packet);
    return;
  }
  net::WriteLog(packet, true);
  socket(line).Send(packet.Encoding());
}

engine::Routine NetworkManager::UpdatePacket() {
  for (;;) {
    co_await engine::at(engine::Phase::endOfUpdate);
    engine::guarded("UpdatePacket : ", [this] { PostSendPacket(); });
  }
}

void NetworkManager::PostSendPacket() {
  if (!IsServerConnected()) return dropRequests();
  for (;;) {
    // With A, B and a pong queued, where A takes the lock, A leaves first, then the pong overtakes
    // B. B stays for a later call, after the unlock.
    const auto next =
        isLocked() ? std::ranges::find_if(queCGLockPacket_, keepsConnection) : queCGLockPacket_.begin();
    if (next == queCGLockPacket_.end()) break;
    // Taken out before it is handled: transmit can tell listeners of the lock, and a request they
    // post changes the queue and would invalidate the iterator.
    const Request request = std::move(*next);
    queCGLockPacket_.erase(next);
    if (const OpenRequests::Request* first = open_.onItsWay(request)) {
      request.sent.state()->stage = Stage::failed;
      // It seems refused, but perhaps the error meant another one and it is paid.
      if (request.isPlayers && first->state == OpenRequests::State::refused) waitedInVain();
    } else {
      transmit(request);
    }
  }
  // The answers may be among the messages that wait, as after a long frame.
  while (!isLocked() && !socket(Line::game).hasMessage()) {
    // A repeated request can take the lock itself, which ends the loop.
    const std::optional<Request> again = open_.takeDue();
    if (!again) break;
    transmit(*again);
  }
}

void NetworkManager::transmit(const Request& request) {
  net::Sent::State& state = *request.sent.state();
  // Not by net::WriteLog: error reports tell the last requests also while the log is off.
  MLog::Log(logLine(request.kind->name, true));
  state.stage = Stage::left;
  state.leftAt = engine::realTime();
  open_.add(request);
  if (IsLockedCGPacket(state.type)) {
    // Such a request leaves the way free for the next one in the queue, though its kind would
    // lock.
    if (open_.needsNoLock(request)) {
      state.stage = stageWithoutLock(request);
    } else {
      lock_ = request;
      isLockTold_ = false;
      // An unnoticed request takes the lock silently unless something noticeable already waits;
      // Post_Send catches up if that comes later.
      if (!request.isUnnoticed || std::ranges::any_of(queCGLockPacket_, mustBeNoticed)) tellLock();
    }
  }
  socket(Line::game).Send(request.bytes);
  if (state.type == Packet_CG::CG_SERVER_TIME) TimeManager::SendServerTime();
}

// Told at most once for each lock; transmit resets the flag when it takes a new one.
void NetworkManager::tellLock() {
  if (!std::exchange(isLockTold_, true)) net::tell(Moment::locked, Line::game);
}

void NetworkManager::logHeld() const {
  MLog::Log("Wait Lock Packet " + net::messageName(lockType()) + " , LockPacketQueu " +
            std::to_string(queCGLockPacket_.size()));
}

// Stages are set before the queue is cleared, so holders of a Sent learn that it failed. Both
// flags are cleared so that no time-out runs without a connection.
void NetworkManager::dropRequests() {
  for (const Request& request : queCGLockPacket_) request.sent.state()->stage = Stage::failed;
  queCGLockPacket_.clear();
  open_ = {};
  net::failAllWaits();
  awaitsGreeting_ = expectsMessages_ = false;
  if (isLocked()) unlock(Stage::failed);
}
