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

// Tells whether a server has fallen silent. Each pings in a rhythm of its own, which shows after some pings, and some
// never do.
class Pulse {
 public:
  explicit Pulse(Line line = Line::game) : line_(line) {}

  void ping() {
    if (++pings_ > 1) longest_ = std::max(longest_, sincePing_);
    sincePing_ = 0;
  }

  bool isLost(double passed, double excused) {
    constexpr uint64_t much = 1024;  // a long message may take its time; a few bytes are no sign of life
    constexpr int missing = 3;       // pings
    constexpr double afterAnExcuse = 30;
    const auto traffic = NetworkManager::Instance().traffic(line_);
    sincePing_ += passed, silence_ += passed;
    if (traffic.messages != heard_.messages || traffic.received >= heard_.received + much) {
      heard_ = traffic;
      silence_ = 0;
    }
    return silence_ > std::max(missing * rhythm(), excused + afterAnExcuse);
  }

 private:
  double rhythm() const {
    constexpr double shortest = 10;
    // The game server minds an absence of less than a minute, so it asks more often than that. It begins after the
    // login.
    constexpr double ofGameServer = 30;
    if (pings_ > 2) return std::max(longest_, shortest);
    const bool isGameServer = line_ == Line::game && (pings_ > 0 || global().isInMatch());
    return isGameServer ? ofGameServer : std::numeric_limits<double>::infinity();
  }

  Line line_;
  int pings_ = 0;
  double longest_ = 0, sincePing_ = 0, silence_ = 0;  // seconds
  ClientSocket::Traffic heard_;
};

// Tells the servers when the game is paused, and notices when they say nothing any more. The first connection adds it
// to the network manager's object.
class KeepAlive : public engine::Component {
 public:
  static KeepAlive& get() { return NetworkManager::Instance().object().getOrAdd<KeepAlive>(); }

  void begin(Line line) { pulses_[line] = Pulse(line); }
  void ping(Line line) { pulses_[line].ping(); }

  void update() override {
    // What came during a long frame, or while the game was paused, is only read now.
    constexpr double longestFrame = 1;
    const double passed =
        std::min(engine::realTime() - std::exchange(updatedAt_, engine::realTime()), longestFrame);
    for (auto& [line, pulse] : pulses_) {
      const double excused = line == Line::game ? connection()._delayedPingPong : 0;
      if (!net::isConnected(line) || !pulse.isLost(passed, excused)) continue;
      engine::logWarning("a server has stopped pinging");
      pulse = Pulse(line);
      NetworkManager::Instance().giveUp(line, ClientSocket::Reason::noAnswer);
    }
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
  std::map<Line, Pulse> pulses_;
  double updatedAt_ = 0;  // real time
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

const net::OnMessage timeTold{[](const P_GC_SERVER_TIME& told) {
  TimeManager::ReceiveServerTime();
  TimeManager::SetUTCStandard(told.serverTime);
  TimeManager::SetUTCStandardMillisecond(told.serverMilisecondTime);
  gameState<ServerTimes>() = {told.serverTime, told.resetTime_Gift, told.resetTime_VeyShield};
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
