#include "net/game/network_manager.h"

#include "core/mlog.h"
#include "core/program_state.h"
#include "core/time_manager.h"
#include "engine/app.h"
#include "engine/input.h"
#include "engine/log.h"
#include "engine/world.h"
#include "net/game/dispatch.h"
#include "net/game/error_names.h"
#include "net/game/request_kinds.h"
#include "net/messages/errors.h"
#include "net/messages/message_registry.h"
#include "net/messages/packet_ids.h"

using namespace net::requests;
using net::Line;
using net::Moment;
using Stage = net::Sent::Stage;

namespace {

engine::Ref<NetworkManager> instance;
const engine::ComponentClass<NetworkManager> registered{"NetworkManager"};

constexpr double secondsToAnswer = 4;  // that servers usually need at most

constexpr Line lines[] = {Line::game, Line::observer, Line::chat, Line::guildChat};

template <class Error>
std::vector<uint8_t> lostConnection() {
  Error error;
  error.errorCode = PACKET_ERROR_CODE::ERROR_SERVER_DISCONNECT;
  error.errorValue = ClientSocket::firstErrorValue;
  return error.Encoding();
}

std::vector<uint8_t> lostConnectionOn(Line line) {
  if (line == Line::game) return lostConnection<P_GC_ERROR>();
  if (line == Line::observer) return lostConnection<P_OC_ERROR>();
  return lostConnection<P_HC_ERROR>();
}

P_GC_ERROR errorIn(std::span<const uint8_t> bytes) {
  P_GC_ERROR error;
  try {
    error.Decoding(bytes);
  } catch (const data::CodecError&) {  // net::receive will log it
    return {};
  }
  return error;
}

}  // namespace

bool net::isConnected(Line line) { return instance && instance->isConnected(line); }
net::Sent net::send(const PACKET_BASE& request) { return NetworkManager::Instance().Post_Send(request); }
net::Sent net::sendNow(const PACKET_BASE& request) {
  return NetworkManager::Instance().Post_Send_Immediate(request);
}
void net::send(Line line, const PACKET_BASE& request) { NetworkManager::Instance().sendOn(line, request); }

NetworkManager& NetworkManager::Instance() {
  if (!instance) {
    auto& container = engine::Object::create("NetworkManagerContainer");
    container.keepAcrossScenes();
    instance = container.add<NetworkManager>();
  }
  return *instance;
}

bool NetworkManager::exists() { return instance.alive(); }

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

void NetworkManager::connected(Line line, bool isConnected) {
  if (line == Line::game) {
    dropRequests();  // the requests were meant for another connection
    awaitsGreeting_ = isConnected;
    silentSince_ = engine::realTime();
  }
  if (line == Line::observer && !isConnected) MLog::LogError("ObserverServer connect fail.");
  net::tell(isConnected ? Moment::connected : Moment::connectFailed, line);
}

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
  for (const Line line : lines)
    engine::guarded("NetworkManager", [&] { socket(line).Update(engine::realTime()); });
  hurryFrames();
  watchTimeOuts();
  if (!engine::Input::get().touches().empty()) touchedAt_ = engine::realTime();
}

void NetworkManager::hurryFrames() {
  std::vector<int> handles;
  for (const ClientSocket& socket : sockets_)
    if (socket.IsConnected()) handles.push_back(socket.handle());
  engine::App::hurryFor(std::move(handles));
}

void NetworkManager::Receiver(int32_t packetType, std::span<const uint8_t> packet) {
  heardAt_ = engine::realTime();
  if (packetType != Packet_GC::GC_PING) {
    awaitsGreeting_ = false;
    silentSince_ = engine::realTime();
  }
  const auto isAnswered = [kind = findMessageKind(packetType)](const Queued& request) {
    return kind && request.sent.state()->stage != Stage::queued &&
           answers(*kind, *findMessageKind(request.sent.state()->type));
  };
  std::erase_if(unanswered_, isAnswered);
  const bool wasIgnored = std::erase_if(ignored_, isAnswered) > 0;
  if (ignored_.empty() && std::ranges::none_of(unanswered_, canDoWithout)) refusedLateUntil_ = 0;
  std::erase_if(questions_, isAnswered);
  const auto answersOne = [&](bool Queued::* isSuch, bool value) {
    return std::ranges::any_of(repeatable_,
                               [&](const Question& one) { return one.*isSuch == value && isAnswered(one); });
  };
  const bool answersGame = answersOne(&Queued::isPlayers, false);
  const bool answersUnnoticed = answersOne(&Queued::isUnnoticed, true);
  std::erase_if(repeatable_, isAnswered);
  if (lastChoice_ && isAnswered(*lastChoice_)) lastChoice_.reset();
  if (IsLockedGCPacket(packetType)) unlock(Stage::released);
  if (packetType == Packet_GC::GC_ERROR) {
    const P_GC_ERROR error = errorIn(packet);
    refusesOwnQuestion_ = isOwnQuestionRefused(error.isLock);
    if (error.isLock)
      refuseLocked(error.errorCode);
    else
      doubtUnlocked();
    if (!repeatable_.empty()) restart(askAgain(), "askAgain");
  }
  const auto tell = [&] { net::receive(Line::game, packetType, packet); };
  if (answersUnnoticed || wasIgnored)
    askUnnoticed(tell);
  else if (answersGame)
    askByItself(tell);
  else
    tell();
}

// While a question hangs, it may be the one that is refused. What may be paid all the same counts as on its way, so that
// a second tap doesn't pay again. Many errors are named after what they refuse.
void NetworkManager::refuseLocked(int32_t errorCode) {
  std::vector<Queued> mayBePaid;
  for (const Queued& request : unanswered_) {
    const bool isNamed =
        net::errorName(errorCode) == "ERROR_" + std::string(request.name.substr(std::strlen("P_CG_")));
    if (engine::realTime() < refusedLateUntil_ && !isNamed &&
        !costsNothing(*findMessageKind(request.sent.state()->type)))
      mayBePaid.push_back(request);
  }
  ReleaseLockPacket();
  unanswered_ = std::move(mayBePaid);
}

bool NetworkManager::isOwnQuestionRefused(bool isLock) const {
  const bool mayBeLate = std::ranges::any_of(ignored_, [](const Ignored& one) { return !one.isPlayers; });
  if (isLock && !curLockPacket_.state())  // another message has freed the lock since
    return (mayBeLate || !unanswered_.empty()) && std::ranges::all_of(unanswered_, [](const Queued& one) {
             return !one.isPlayers && isQuestion(*findMessageKind(one.sent.state()->type));
           });
  const bool mayBeAChoice =
      !isLock && lastChoice_ && lastChoice_->sent.state()->leftAt > engine::realTime() - secondsToAnswer;
  if (mayBeAChoice) return false;
  if (mayBeLate && !isLock) return true;
  return std::ranges::any_of(repeatable_, [&](const Question& one) {
    const net::Sent::State& asked = *one.sent.state();
    if (isKeptUnanswered(asked.type) && asked.leftAt <= engine::realTime() - secondsToAnswer) return false;
    const bool mayBeMeant = isLock ? &asked == curLockPacket_.state()
                                   : asked.stage != Stage::queued && !isLockedRequest(asked.type);
    return mayBeMeant && !one.isPlayers;
  });
}

// An error doesn't say which request it refuses: it was one of those whose answer doesn't come either.
engine::Routine NetworkManager::askAgain() {
  constexpr int mostRepeats = 3;
  const double refusedAt = engine::realTime();
  do co_await engine::realSeconds(secondsToAnswer);
  while (socket(Line::game).hasMessage());  // the answers may be among them, as after a long frame
  for (Question& question : std::exchange(repeatable_, {})) {
    const net::Sent::State& asked = *question.sent.state();
    const bool stillWaits =
        asked.stage == Stage::queued || asked.leftAt > refusedAt || &asked == curLockPacket_.state();
    if (!stillWaits) {
      if (asked.leftAt <= refusedAt - answerTimeOut) continue;  // it is one that this server doesn't answer
      if (question.repeats++ >= mostRepeats && givesUp(asked.type)) {
        engine::logWarning(
            (isKeptUnanswered(asked.type) ? "the servers may not keep " : "the servers give no answer to ") +
            net::messageName(asked.type));
        continue;
      }
      question.sent = net::Sent(std::make_shared<net::Sent::State>(net::Sent::State{.type = asked.type}));
      question.isPlayers = false;  // who has been told of the refusal
      queCGLockPacket_.push_back(question);
    }
    repeatable_.push_back(std::move(question));
  }
}

void NetworkManager::expectMessages(bool on) {
  expectsMessages_ = on;
  silentSince_ = engine::realTime();
}

void NetworkManager::watchTimeOuts() {
  // Nothing is late while messages wait to be delivered, as after a time in the background.
  const bool mayBeLate = !socket(Line::game).hasMessage();
  constexpr double beforeAll = -std::numeric_limits<double>::infinity();
  const double overdue = mayBeLate ? engine::realTime() - answerTimeOut : beforeAll;
  if (mayBeLate) endDoubt();
  if (mayBeLate && IsServerConnected()) letGoOfUnanswered();
  const bool isInVain = net::endHopelessWaits(overdue);
  if (!mayBeLate || !IsServerConnected()) return;
  const bool isLate = (isLocked() && curLockPacket_.state()->leftAt <= overdue) ||
                      ((awaitsGreeting_ || expectsMessages_) && silentSince_ <= overdue);
  if (isLate) {
    engine::logWarning("the game server does not answer" +
                       (isLocked() ? " " + net::messageName(lockType()) : std::string()));
    giveUp(Line::game, ClientSocket::Reason::noAnswer);
  } else if (isInVain) {
    waitedInVain();
  }
}

// Of what the player claims, some costs something.
bool NetworkManager::canDoWithout(const Queued& request) {
  const MessageKind& kind = *findMessageKind(request.sent.state()->type);
  return isReport(kind.id) || (request.isPlayers ? isQuestion(kind) : costsNothing(kind));
}

// One service may hang while the server still speaks. Its questions then hold up the player for some seconds only. What
// the game has asked by itself is asked again until it is answered: nobody else may ask until the next login.
void NetworkManager::letGoOfUnanswered() {
  constexpr double longestLock = 5;  // seconds
  const auto hasWaited = [this](const Queued& request, double seconds) {
    const net::Sent::State& asked = *request.sent.state();
    const bool hasLeft = asked.stage == Stage::left || asked.stage == Stage::released;
    const bool isOfAMatch = asked.type > Packet_CG::CG_GAME_PACKET_TYPE_BEGIN;  // and over with it
    return hasLeft && asked.leftAt <= engine::realTime() - seconds && heardAt_ > asked.leftAt &&
           canDoWithout(request) && !isKeptUnanswered(asked.type) && !isOfAMatch;
  };
  const auto isHeldUp = [&](const Queued& request) {
    return request.sent.state() == curLockPacket_.state() && hasWaited(request, longestLock);
  };
  if (const auto held = std::ranges::find_if(unanswered_, isHeldUp); held != unanswered_.end()) {
    expectLateRefusal();
    unlock(held->isPlayers ? Stage::left : Stage::released);  // who has asked is told if no answer comes
  }
  std::vector<int32_t> newlyIgnored;
  const auto isLetGo = [&](const Queued& request) {
    if (!hasWaited(request, answerTimeOut)) return false;
    const auto known = std::ranges::find(ignored_, request.bytes, &Queued::bytes);
    if (known != ignored_.end()) {
      known->isPlayers = known->isPlayers && request.isPlayers;
    } else {
      newlyIgnored.push_back(request.sent.state()->type);
      ignored_.push_back({request});
      ignored_.back().rest();
    }
    return true;
  };
  std::erase_if(unanswered_, isLetGo);
  std::erase_if(repeatable_, isLetGo);
  for (const int32_t type : newlyIgnored) {
    engine::logWarning("the game server does not answer " + net::messageName(type));
    givesUp(type);
  }
}

void NetworkManager::expectLateRefusal() { refusedLateUntil_ = engine::realTime() + 3 * answerTimeOut; }

void NetworkManager::Ignored::rest() {
  constexpr double each = 10;  // seconds
  restsUntil = engine::realTime() + ++times * each;
}

// A claim is made anew by who makes it.
void NetworkManager::askIgnored() {
  for (const Ignored& one : ignored_) {
    const int32_t type = one.sent.state()->type;
    if (isLocked() || one.isPlayers || one.isResting() || !canBeRepeated(type)) continue;
    Question again{one};
    again.sent = net::Sent(std::make_shared<net::Sent::State>(net::Sent::State{.type = type}));
    again.isUnnoticed = true;
    std::erase_if(repeatable_, [&](const Question& earlier) { return earlier.bytes == again.bytes; });
    repeatable_.push_back(again);
    transmit(again);
  }
}

// An error doesn't say which request it refuses. While that may be a question, all others are still waited for:
// some cost something, and a second tap would pay again.
void NetworkManager::doubtUnlocked() {
  const auto failed = [](const Queued& asked) { return asked.sent.state()->stage == Stage::failed; };
  const auto refusedBefore = std::ranges::find_if(questions_, failed);
  if (refusedBefore != questions_.end()) questions_.erase(refusedBefore);
  for (const Queued& asked : questions_) asked.sent.state()->stage = Stage::failed;
  refusedAt_ = engine::realTime();
}

void NetworkManager::endDoubt() {
  constexpr double patience = 10;  // some servers leave a question unanswered
  const double now = engine::realTime();
  const auto leftBy = [](double time) {
    return [=](const Queued& request) { return request.sent.state()->leftAt <= time; };
  };
  std::erase_if(questions_, leftBy(now - patience));
  std::erase_if(others_, leftBy(now - answerTimeOut));
  if (!refusedAt_ || std::ranges::any_of(questions_, leftBy(*refusedAt_))) return;
  for (const Queued& request : others_)
    if (leftBy(*refusedAt_)(request)) request.sent.state()->stage = Stage::failed;
  refusedAt_.reset();
}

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

// Another message may have freed the lock before, while its request still waits.
void NetworkManager::ReleaseLockPacket() {
  for (const Queued& request : std::exchange(unanswered_, {})) request.sent.state()->stage = Stage::failed;
  unlock(Stage::failed);
}

void NetworkManager::unlock(Stage stage) {
  if (const net::Sent held = std::exchange(curLockPacket_, {})) held.state()->stage = stage;
  net::tell(Moment::unlocked, Line::game);
}

// --- sending

// Whether it may be a payment, whose button must not be tapped again.
bool NetworkManager::mustBeNoticed(const Queued& request) {
  return !request.isUnnoticed && (request.isPlayers || isLockedRequest(request.sent.state()->type));
}

NetworkManager::Queued NetworkManager::prepare(const PACKET_BASE& packet) const {
  constexpr double secondsAfterATouch = 0.5;
  return {net::Sent(std::make_shared<net::Sent::State>(net::Sent::State{.type = packet.type})),
          messageKind(packet).name, packet.Encoding(),
          !asksByItself_ && engine::realTime() - touchedAt_ < secondsAfterATouch,
          asksUnnoticed_ && isQuestion(messageKind(packet))};
}

net::Sent NetworkManager::Post_Send(const PACKET_BASE& packet) {
  MLog::Log("[Post_Send] packetType : " + net::messageName(packet.type));
  const Queued request = prepare(packet);
  if (isLocked()) logHeld();
  queCGLockPacket_.push_back(request);
  if (isLocked() && mustBeNoticed(request)) tellLock();
  if (canBeRepeated(packet.type)) {
    std::erase_if(repeatable_, [&](const Question& earlier) {
      return earlier.bytes == request.bytes ||
             (isSetting(packet.type) && earlier.sent.state()->type == packet.type);
    });
    repeatable_.push_back({request});
  }
  return request.sent;
}

void NetworkManager::askByItself(const std::function<void()>& ask) {
  const bool before = std::exchange(asksByItself_, true);
  engine::guarded("askByItself", ask);
  asksByItself_ = before;
}

void NetworkManager::askUnnoticed(const std::function<void()>& ask) {
  const bool before = std::exchange(asksUnnoticed_, true);
  askByItself(ask);
  asksUnnoticed_ = before;
}

net::Sent NetworkManager::Post_Send_Immediate(const PACKET_BASE& packet) {
  const Queued request = prepare(packet);
  request.sent.state()->stage = Stage::failed;  // unless it is transmitted
  if (!IsServerConnected())
    dropRequests();
  else if (isLocked())
    logHeld();
  else
    transmit(request);
  return request.sent;
}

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
  askIgnored();
  while (!isLocked() && !queCGLockPacket_.empty()) {
    const Queued request = std::move(queCGLockPacket_.front());
    queCGLockPacket_.pop_front();
    if (isOnItsWay(request))
      request.sent.state()->stage = Stage::failed;
    else
      transmit(request);
  }
}

bool NetworkManager::isOnItsWay(const Queued& request) {
  const auto ignored = std::ranges::find(ignored_, request.bytes, &Queued::bytes);
  if (ignored != ignored_.end() && canBeRepeated(request.sent.state()->type)) return false;
  if (ignored != ignored_.end() && ignored->isResting() && !request.isPlayers) return true;
  const double overdue = engine::realTime() - answerTimeOut;
  std::erase_if(unanswered_, [=](const Queued& earlier) { return earlier.sent.state()->leftAt <= overdue; });
  const auto earlier = std::ranges::find(unanswered_, request.bytes, &Queued::bytes);
  if (earlier == unanswered_.end()) return false;
  request.sent.state()->leftAt = earlier->sent.state()->leftAt;  // it may be refused, and is then asked again
  return true;
}

void NetworkManager::transmit(const Queued& request) {
  net::Sent::State& state = *request.sent.state();
  // Not by net::WriteLog: error reports tell the last requests also while the log is off.
  MLog::Log(logLine(request.name, true));
  state.stage = Stage::left;
  state.leftAt = engine::realTime();
  if (request.isPlayers && !IsLockedCGPacket(state.type)) lastChoice_ = request;
  const auto ignored = std::ranges::find(ignored_, request.bytes, &Queued::bytes);
  const bool isKnownToHang = ignored != ignored_.end();
  if (isKnownToHang) ignored->rest();
  if (IsLockedCGPacket(state.type)) {
    if (hasOwnReply(*findMessageKind(state.type))) unanswered_.push_back(request);
    if (isKnownToHang) expectLateRefusal();
    const bool mayHang = state.leftAt < refusedLateUntil_;  // as do others of its service
    if (mayHang && canDoWithout(request)) {
      if (!request.isPlayers) state.stage = Stage::released;
    } else {
      curLockPacket_ = request.sent;
      isLockTold_ = false;
      if (!request.isUnnoticed || std::ranges::any_of(queCGLockPacket_, mustBeNoticed)) tellLock();
    }
  } else {
    const MessageKind& kind = *findMessageKind(state.type);
    (isQuestion(kind) && hasOwnReply(kind) ? questions_ : others_).push_back(request);
  }
  socket(Line::game).Send(request.bytes);
  if (state.type == Packet_CG::CG_SERVER_TIME) TimeManager::SendServerTime();
}

void NetworkManager::tellLock() {
  if (!std::exchange(isLockTold_, true)) net::tell(Moment::locked, Line::game);
}

void NetworkManager::logHeld() const {
  MLog::Log("Wait Lock Packet " + net::messageName(lockType()) + " , LockPacketQueu " +
            std::to_string(queCGLockPacket_.size()));
}

void NetworkManager::dropRequests() {
  for (const Queued& request : queCGLockPacket_) request.sent.state()->stage = Stage::failed;
  queCGLockPacket_.clear();
  unanswered_.clear();
  questions_.clear();
  others_.clear();
  repeatable_.clear();
  ignored_.clear();
  refusedLateUntil_ = 0;
  lastChoice_.reset();
  refusedAt_.reset();
  net::failAllWaits();
  awaitsGreeting_ = expectsMessages_ = false;
  if (isLocked()) unlock(Stage::failed);
}
