#include "session/keep_alive.h"

#include "app/game_global.h"
#include "core/time_manager.h"
#include "net/game/network_manager.h"
#include "net/messages/login.h"
#include "platform/front/analytics.h"
#include "platform/log/brevant_common_log.h"
#include "session/disconnect.h"

namespace {

// Tells the servers when the game is paused. The first connection adds it to the network manager's object.
class KeepAlive : public engine::Component {
 public:
  static KeepAlive& get() { return NetworkManager::Instance().object().getOrAdd<KeepAlive>(); }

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
};
const engine::ComponentClass<KeepAlive> registered{"KeepAlive"};
const net::At connected{net::Moment::connected, [](net::Line) { KeepAlive::get(); }};

// A latency that no whole number can hold becomes the smallest one.
int64_t wholeLatency(double latency) { return std::abs(latency) < 0x1p63 ? int64_t(latency) : INT64_MIN; }

const net::OnMessage pinged{[](const P_GC_PING& ping) {
  P_CG_PONG pong;
  pong.time = ping.time;
  net::send(pong);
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

engine::Routine sendLater(std::unique_ptr<PACKET_BASE> request) {
  co_await engine::seconds(1);
  if (net::isConnected(net::Line::observer)) net::send(net::Line::observer, *request);
}

}  // namespace

net::Sent NetworkProcess::Send_CG_DELAYED_PINGPONG(int32_t delay) {
  if (!net::isConnected()) return {};
  P_CG_DELAYED_PINGPONG request;
  request.dealyedPingPong = delay;
  connection()._delayedPingPong = delay;
  return net::send(request);
}

net::Sent NetworkProcess::Send_CG_SERVER_TIME() { return net::send(P_CG_SERVER_TIME()); }

void NetworkProcess::DelaySendPacket_Observer(std::unique_ptr<PACKET_BASE> request) {
  KeepAlive& host = KeepAlive::get();
  host.restart(sendLater(std::move(request)), "DelaySendPacket_Observer");
}
