#include "tournament/betting/betting_state.h"

#include "app/game_global.h"
#include "app/lobby_state.h"
#include "app/schedules.h"
#include "app/tournament_state.h"
#include "core/time_manager.h"
#include "items/owned/inventory.h"
#include "net/game/handler_order.h"
#include "net/messages/lobby.h"
#include "net/messages/tournament.h"
#include "ui/replies.h"

using Info = TournamentBettingInfo;
using Mode = Info::Mode;
using State = Info::State;

namespace {

// The times of a schedule's record or of the tournament's message, which name their fields alike.
BettingTimes roundOf(const auto& told) {
  return {told.roundBettingType, told.timestampRoundBettingStartBegin, told.timestampRoundBettingStartEnd,
          told.timestampRoundBettingResultBegin, told.timestampRoundBettingResultEnd};
}
BettingTimes winnerOf(const auto& told) {
  return {told.winnerBettingType, told.timestampWinnerBettingStartBegin, told.timestampWinnerBettingStartEnd,
          told.timestampWinnerBettingResultBegin, told.timestampWinnerBettingResultEnd};
}
BettingTimes ofFinal() {
  const auto& told = schedules()._scheduleFinalTournamentTimeInfo;
  if (!told) return {};
  return {told->winloseBettingType, told->timestampWinloseBettingStartBegin,
          told->timestampWinloseBettingStartEnd, told->timestampWinloseBettingResultBegin,
          told->timestampWinloseBettingResultEnd};
}

BettingTimes timesIn(const auto& source, Mode::Type mode) {
  if (mode == Mode::Winlose) return ofFinal();
  if (!source || mode == Mode::None) return {};
  return mode == Mode::Round ? roundOf(*source) : winnerOf(*source);
}

bool isToCome(Mode::Type mode) { return Info::scheduled(mode).isToCome(now()); }

}  // namespace

BettingTimes Info::scheduled(Mode::Type mode) {
  return timesIn(schedules()._scheduleTournamentTimeInfo, mode);
}
BettingTimes Info::announced(Mode::Type mode) { return timesIn(cup().info, mode); }

State::Type Info::BettingState(Mode::Type mode) {
  const BettingTimes times = scheduled(mode);
  const int64_t now = ::now();
  if (times.takesBets(now)) return State::BettingTime;
  if (times.waits(now)) return State::WaitResult;
  return times.showsResult(now) ? State::ResultTime : State::NotOpen;
}

Mode::Type Info::CurrentBettingMode() const {
  const int64_t now = ::now();
  const std::pair<Mode::Type, bool> kinds[] = {{Mode::Winlose, WinloseBettingInfo.has_value()},
                                               {Mode::Winner, WinnerBettingInfo.has_value()},
                                               {Mode::Round, RoundBettingInfo.has_value()}};
  for (const auto phase : {&BettingTimes::takesBets, &BettingTimes::waits, &BettingTimes::showsResult})
    for (const auto& [mode, isTold] : kinds)
      if (isTold && (announced(mode).*phase)(now)) return mode;
  return Mode::None;
}

bool Info::IsRoundBettingOpen() const { return isToCome(Mode::Round); }
bool Info::IsWinnerBettingOpen() const { return isToCome(Mode::Winner); }
bool Info::IsWinloseBettingOpen() const { return isToCome(Mode::Winlose); }

void Info::ask(Mode::Type mode) {
  switch (mode) {
    case Mode::Round:
      NetworkProcess::Send_CG_TOURNAMENT_ROUND_BETTING_INFO();
      break;
    case Mode::Winner:
      NetworkProcess::Send_CG_TOURNAMENT_WINNER_BETTING_INFO();
      break;
    case Mode::Winlose:
      NetworkProcess::Send_CG_TOURNAMENT_WINLOSE_BETTING_INFO();
      break;
    case Mode::None:
      break;
  }
}

void Info::askAll() const {
  if (IsWinnerBettingOpen() || (WinnerBettingInfo && WinnerBettingInfo->userInfo.canRecieveReward))
    NetworkProcess::Send_CG_TOURNAMENT_WINNER_BETTING_INFO();
  if (IsRoundBettingOpen() || (RoundBettingInfo && RoundBettingInfo->userInfo.isReward))
    NetworkProcess::Send_CG_TOURNAMENT_ROUND_BETTING_INFO();
  if (IsWinloseBettingOpen()) NetworkProcess::Send_CG_TOURNAMENT_WINLOSE_BETTING_INFO();
}

// --- requests

namespace NetworkProcess {

namespace {

template <class Reward>
struct Claim {
  bool isUnderWay = false;
};

template <class Reward>
engine::Routine awaitReward(net::Sent sent) {
  co_await reply<Reward>(sent);
  gameState<Claim<Reward>>().isUnderWay = false;
}

// A player who comes to the lobby is told twice of a reward that waits, but may claim it only once.
template <class Request, class Reward>
net::Sent claim() {
  if (std::exchange(gameState<Claim<Reward>>().isUnderWay, true)) return {};
  const net::Sent sent = net::send(Request());
  engine::startFree(awaitReward<Reward>(sent), "awaitReward");
  return sent;
}

}  // namespace

net::Sent Send_CG_TOURNAMENT_ROUND_BETTING_INFO() { return net::send(P_CG_TOURNAMENT_ROUND_BETTING_INFO()); }
net::Sent Send_CG_TOURNAMENT_WINNER_BETTING_INFO() {
  return net::send(P_CG_TOURNAMENT_WINNER_BETTING_INFO());
}
net::Sent Send_CG_TOURNAMENT_WINLOSE_BETTING_INFO() {
  return net::send(P_CG_TOURNAMENT_WINLOSE_BETTING_INFO());
}
net::Sent Send_CG_TOURNAMENT_ROUND_BETTING_CHARGE(int64_t chargeValue) {
  return net::send(P_CG_TOURNAMENT_ROUND_BETTING_CHARGE{.value = chargeValue});
}
net::Sent Send_CG_TOURNAMENT_WINNER_BETTING_CHARGE(int64_t chargeValue) {
  return net::send(P_CG_TOURNAMENT_WINNER_BETTING_CHARGE{.value = chargeValue});
}
net::Sent Send_CG_TOURNAMENT_WINLOSE_BETTING_CHARGE(int64_t chargeValue) {
  return net::send(P_CG_TOURNAMENT_WINLOSE_BETTING_CHARGE{.value = chargeValue});
}
net::Sent Send_CG_TOURNAMENT_ROUND_BET(int32_t slot, int64_t value) {
  return net::send(P_CG_TOURNAMENT_ROUND_BET{.slot = slot, .value = value});
}
net::Sent Send_CG_TOURNAMENT_WINNER_BET(int32_t slot, int64_t value) {
  return net::send(P_CG_TOURNAMENT_WINNER_BET{.slot = slot, .value = value});
}
net::Sent Send_CG_TOURNAMENT_WINLOSE_BET(int32_t slot, int64_t value) {
  return net::send(P_CG_TOURNAMENT_WINLOSE_BET{.slot = slot, .value = value});
}
net::Sent Send_CG_TOURNAMENT_ROUND_REWARD() {
  return claim<P_CG_TOURNAMENT_ROUND_REWARD, P_GC_TOURNAMENT_ROUND_BETTING_REWARD>();
}
net::Sent Send_CG_TOURNAMENT_WINNER_REWARD() {
  return claim<P_CG_TOURNAMENT_WINNER_REWARD, P_GC_TOURNAMENT_WINNER_BETTING_REWARD>();
}

}  // namespace NetworkProcess

// --- replies

namespace {

// A result can come before the information about its bets. Then there is nothing to update, and the
// information that follows holds the same record.
template <auto kind>
void keepUser(const auto& reply) {
  if (auto& held = tournamentBetting().*kind) held->userInfo = reply.bettingUserInfo;
}

template <auto kind>
void takeCharge(const auto& reply) {
  keepUser<kind>(reply);
  inventory().AddOrUpdateOtherItem(reply.userItemInfo);
  int64_t& points = global().ownRecords().gameRecordInfo.ladder_point;
  if (std::exchange(points, reply.ladderPoint) != reply.ladderPoint)
    NetworkProcess::Send_CG_UPDATE_GAME_RECORD_INFO();
}

template <auto kind>
void takeBet(const auto& reply) {
  keepUser<kind>(reply);
  inventory().AddOrUpdateOtherItem(reply.userItemInfo);
}

const net::OnMessage told[] = {net::OnMessage{[](const P_GC_TOURNAMENT_ROUND_BETTING_INFO& info) {
                                 tournamentBetting().RoundBettingInfo = info;
                               }},
                               net::OnMessage{[](const P_GC_TOURNAMENT_WINNER_BETTING_INFO& info) {
                                 tournamentBetting().WinnerBettingInfo = info;
                               }},
                               net::OnMessage{[](const P_GC_TOURNAMENT_WINLOSE_BETTING_INFO& info) {
                                 tournamentBetting().WinloseBettingInfo = info;
                               }}};

// Only the timetable names the final's bets.
const net::OnMessage finalPlanned{[](const P_GC_SCHEDULE_INFO&) {
                                    if (tournamentBetting().IsWinloseBettingOpen()) Info::ask(Mode::Winlose);
                                  },
                                  net::afterOthers};

const net::OnMessage charged[] = {net::OnMessage{[](const P_GC_TOURNAMENT_ROUND_BETTING_CHARGE& reply) {
                                    takeCharge<&Info::RoundBettingInfo>(reply);
                                  }},
                                  net::OnMessage{[](const P_GC_TOURNAMENT_WINNER_BETTING_CHARGE& reply) {
                                    takeCharge<&Info::WinnerBettingInfo>(reply);
                                  }},
                                  net::OnMessage{[](const P_GC_TOURNAMENT_WINLOSE_BETTING_CHARGE& reply) {
                                    takeCharge<&Info::WinloseBettingInfo>(reply);
                                  }}};

const net::OnMessage placed[] = {
    net::OnMessage{[](const P_GC_TOURNAMENT_ROUND_BET& reply) { takeBet<&Info::RoundBettingInfo>(reply); }},
    net::OnMessage{[](const P_GC_TOURNAMENT_WINNER_BET& reply) { takeBet<&Info::WinnerBettingInfo>(reply); }},
    net::OnMessage{
        [](const P_GC_TOURNAMENT_WINLOSE_BET& reply) { takeBet<&Info::WinloseBettingInfo>(reply); }}};

const net::OnMessage rewarded[] = {net::OnMessage{[](const P_GC_TOURNAMENT_ROUND_BETTING_REWARD& reply) {
                                     keepUser<&Info::RoundBettingInfo>(reply);
                                   }},
                                   net::OnMessage{[](const P_GC_TOURNAMENT_WINNER_BETTING_REWARD& reply) {
                                     keepUser<&Info::WinnerBettingInfo>(reply);
                                   }},
                                   net::OnMessage{[](const P_GC_TOURNAMENT_WINLOSE_BETTING_REWARD& reply) {
                                     keepUser<&Info::WinloseBettingInfo>(reply);
                                   }}};

}  // namespace
