#include "session/keep_alive.h"

#include "app/game_global.h"
#include "core/time_manager.h"
#include "engine/log.h"
#include "net/game/network_manager.h"
#include "net/messages/chat.h"
#include "net/messages/login.h"
#include "net/messages/observer.h"
#include "platform/front/analytics.h"
#include "platform/log/brevant_common_log.h"
#include "session/disconnect.h"

namespace {

using net::Line;

// For how many seconds a server has said nothing.
class Silence {
 public:
  explicit Silence(Line line) : line_(line) {}

  double after(double passed) {
    constexpr uint64_t much = 1024;  // a long message may take its time; a few bytes are no sign of life
    const auto traffic = NetworkManager::Instance().traffic(line_);
    seconds_ += passed;
    if (traffic.messages != heard_.messages || traffic.received >= heard_.received + much) {
      heard_ = traffic;
      seconds_ = 0;
    }
    return seconds_;
  }
  void beginAnew() { seconds_ = 0; }

 private:
  Line line_;
  double seconds_ = 0;
  ClientSocket::Traffic heard_;
};

// Tells whether a chat server or the relay has fallen silent. Each pings in a rhythm of its own, which shows after some
// pings, and some never do.
class Pulse {
 public:
  explicit Pulse(Line line) : silence_(line) {}

  void ping() {
    constexpr size_t few = 5;
    pauses_.push_back(std::exchange(sincePing_, 0));
    if (pauses_.size() > few) pauses_.pop_front();
  }

  bool isLost(double passed) {
    constexpr int missing = 3;  // pings
    constexpr double shortest = 10;
    sincePing_ += passed;
    const double silence = silence_.after(passed);
    if (pauses_.size() < missing) return false;
    auto sorted = pauses_;
    std::ranges::sort(sorted);
    return silence > missing * std::max(sorted[sorted.size() / 2], shortest);
  }

 private:
  Silence silence_;
  std::deque<double> pauses_;  // between the last pings, in seconds
  double sincePing_ = 0;
};

// Watches the line to the game server. One that has only stalled comes back by itself, which costs the player less than a
// new login. One whose address has changed never does, and nobody tells: then another connection is greeted while this one
// stays silent.
class GameLine {
 public:
  GameLine() {
    other_.SetDelegatePacketParser([this](int32_t, std::span<const uint8_t>) { isGreeted_ = true; });
  }

  void begin() {
    silence_ = Silence(Line::game);
    isPinged_ = false;
    trust();
  }
  void ping() { isPinged_ = true; }
  // After sleep the address is often another one.
  void wake() {
    silence_.beginAnew();
    trust(5);
  }

  bool isLost(double passed) {
    constexpr double never = std::numeric_limits<double>::infinity();
    const double silence = silence_.after(passed);
    const bool isWatched = net::isConnected() && (isPinged_ || global().isInMatch());
    if (silence == 0 || !isWatched) trust();
    if (!isWatched) return false;
    if (silence >= nextTry_) tryAnother(silence);
    other_.Update(engine::realTime());
    if (std::exchange(isGreeted_, false)) {
      other_.Close();
      nextTry_ = never;
      // What was lost on the way is sent again, after pauses that grow with the silence.
      lostAt_ = std::min(lostAt_, 2 * silence);
    }
    return silence >= lostAt_;
  }

 private:
  void trust(double doubtful = 15) {
    other_.Close();
    isAsked_ = isGreeted_ = false;
    nextTry_ = doubtful;
    lostAt_ = NetworkManager::longestSilence;
  }
  void tryAnother(double silence) {
    constexpr double betweenTries = 10;
    nextTry_ = silence + betweenTries;
    other_.Close();
    other_.Connect(global().ip, global().port, {});
    if (std::exchange(isAsked_, true)) return;
    NetworkProcess::Send_CG_SERVER_TIME();  // some servers ping more seldom
    connection().latencyChanged(std::lround(silence * 1000));
  }

  Silence silence_{Line::game};
  bool isPinged_ = false, isAsked_ = false, isGreeted_ = false;
  double nextTry_ = 0, lostAt_ = 0;  // seconds of silence
  ClientSocket other_;
};

// Tells the servers when the game is paused, and notices when they say nothing any more. The first connection adds it
// to the network manager's object.
class KeepAlive : public engine::Component {
 public:
  static KeepAlive& get() { return NetworkManager::Instance().object().getOrAdd<KeepAlive>(); }

  void begin(Line line) {
    if (line == Line::game)
      gameLine_.begin();
    else
      pulses_.insert_or_assign(line, Pulse(line));
  }
  void ping(Line line) {
    if (line == Line::game)
      gameLine_.ping();
    else
      pulses_.try_emplace(line, line).first->second.ping();
  }

  void update() override {
    // What came during a long frame, or while the game was paused, is only read now.
    constexpr double longestFrame = 1, sleep = 10;
    const double passed = engine::realTime() - std::exchange(updatedAt_, engine::realTime());
    if (passed > sleep) gameLine_.wake();
    const double seen = std::min(passed, longestFrame);
    if (gameLine_.isLost(seen)) giveUp(Line::game);
    for (auto& [line, pulse] : pulses_)
      if (net::isConnected(line) && pulse.isLost(seen)) giveUp(line);
  }

  void paused(bool isPause) override {
    if (RUVPluginHelper::isTesslyTrackerSession) {
      if (isPause)
        BrevantCommonLog::TrackerEventGamePlayEnd();
      else
        BrevantCommonLog::TrackerEventGamePlayStart();
    }
    // A match at the server tells it itself, and the server then plays on for the player.
    if (!global().isInMatch() || global().isIngameTutorial) NetworkProcess::Send_CG_DELAYED_PINGPONG();
    if (!isPause && global().account_Seq > 0) NetworkProcess::Send_CG_SERVER_TIME();
  }

 private:
  static void giveUp(Line line) {
    engine::logWarning("a server has fallen silent");
    NetworkManager::Instance().giveUp(line, ClientSocket::Reason::noAnswer);
  }

  GameLine gameLine_;
  std::map<Line, Pulse> pulses_;
  double updatedAt_ = engine::realTime();
};
const engine::ComponentClass<KeepAlive> registered{"KeepAlive"};
const net::At connected{net::Moment::connected, [](Line line) { KeepAlive::get().begin(line); }};

// A latency that no whole number can hold becomes the smallest one.
int64_t wholeLatency(double latency) { return std::abs(latency) < 0x1p63 ? int64_t(latency) : INT64_MIN; }

const net::OnMessage chatPinged{[](const P_HC_PING&) { KeepAlive::get().ping(net::heardOn()); }};
const net::OnMessage relayPinged{[](const P_OC_PING&) { KeepAlive::get().ping(Line::observer); }};

const net::OnMessage pinged{[](const P_GC_PING& ping) {
  KeepAlive::get().ping(Line::game);
  net::send(P_CG_PONG{.time = ping.time});
  ConnectionState& state = connection();
  state._Latency = wholeLatency(ping.accumLatency);
  state._delayedPingPong = 0;
  state.latencyChanged(state._Latency);
}};

// After a stall nobody knows when the server has answered, so it is asked once more.
struct SlowAnswer {
  bool isAskedAgain = false;
};

const net::OnMessage timeTold{[](const P_GC_SERVER_TIME& told) {
  TimeManager::ReceiveServerTime();
  connection().latencyChanged(connection()._Latency);  // the line is back
  TimeManager::SetUTCStandard(told.serverTime);
  TimeManager::SetUTCStandardMillisecond(told.serverMilisecondTime);
  gameState<ServerTimes>() = {told.serverTime, told.resetTime_Gift, told.resetTime_VeyShield};
  constexpr int64_t slow = 2;  // seconds, which the clock has added
  bool& isAskedAgain = gameState<SlowAnswer>().isAskedAgain;
  isAskedAgain = now() - told.serverTime > slow && !isAskedAgain;
  if (isAskedAgain) NetworkProcess::Send_CG_SERVER_TIME();
}};

engine::Routine sendLater(MessagePtr request) {
  co_await engine::seconds(1);
  if (net::isConnected(Line::observer)) net::send(Line::observer, *request);
}

}  // namespace

net::Sent NetworkProcess::Send_CG_DELAYED_PINGPONG(int32_t delay) {
  if (!net::isConnected()) return {};
  connection()._delayedPingPong = delay;
  return net::send(P_CG_DELAYED_PINGPONG{.dealyedPingPong = delay});
}

net::Sent NetworkProcess::Send_CG_SERVER_TIME() { return net::send(P_CG_SERVER_TIME()); }

void NetworkProcess::DelaySendPacket_Observer(MessagePtr request) {
  KeepAlive& host = KeepAlive::get();
  host.restart(sendLater(std::move(request)), "DelaySendPacket_Observer");
}
