// How bets end. A result can be had for a time only, so it is claimed wherever the player is. The lobby tells it.
#include <numeric>

#include "app/game_global.h"
#include "app/lobby_state.h"
#include "app/timed_records.h"
#include "core/game_state.h"
#include "core/time_manager.h"
#include "net/game/after_login.h"
#include "net/game/handler_order.h"
#include "net/messages/login.h"
#include "text/text_of.h"
#include "tournament/betting/betting_args.h"
#include "tournament/betting/betting_state.h"
#include "ui/news.h"
#include "ui/popup_types.h"
#include "ui/told_once.h"

namespace {

using Info = TournamentBettingInfo;
using Mode = Info::Mode;

bool hasStake(const auto& told) {
  return told && (told->userInfo.reserveLP > 0 || told->userInfo.betChipValue > 0);
}

// The servers may refuse to tell of the bets at first, and don't say when they have decided.
template <Mode::Type mode, auto kind>
TimedRecord decided() {
  return {{.ask = [] { Info::ask(mode); },
           .end =
               [] {
                 return tournamentBetting().*kind ? Info::scheduled(mode).resultBegin : TimedRecord::missing;
               },
           .login = net::LoginStep::tournamentBets,  // the tournament may have been called off meanwhile
           .isWanted =
               [] {
                 const auto& told = tournamentBetting().*kind;
                 return told ? hasStake(told) : Info::scheduled(mode).isToCome(now());
               }}};
}
const TimedRecord results[] = {decided<Mode::Round, &Info::RoundBettingInfo>(),
                               decided<Mode::Winner, &Info::WinnerBettingInfo>(),
                               decided<Mode::Winlose, &Info::WinloseBettingInfo>()};

bool isNearlyOver(Mode::Type mode) {
  constexpr int64_t secondsToClaim = 60;
  const BettingTimes times = Info::scheduled(mode);
  return times.showsResult(now()) && times.resultEnd - now() <= secondsToClaim;
}

// A claim locks the screen, so during a match it waits for the lobby, which asks again, or for the last minute.
bool canClaim(Mode::Type mode) {
  if (global().isIn(SCENE::SCENE_GAME)) return isNearlyOver(mode);
  return !global().isIn(SCENE::SCENE_NONE, SCENE::SCENE_LOGIN, SCENE::SCENE_CHARCREATE);
}

engine::Routine claimDuringMatches() {
  constexpr float pause = 10;
  const auto askIfLast = [](Mode::Type mode, const auto& told) {
    if (hasStake(told) && isNearlyOver(mode)) Info::ask(mode);
  };
  engine::setCause(engine::Cause::again);
  for (;; co_await engine::realSeconds(pause)) {
    if (!global().isIn(SCENE::SCENE_GAME) || !net::isConnected()) continue;
    askIfLast(Mode::Round, tournamentBetting().RoundBettingInfo);
    askIfLast(Mode::Winner, tournamentBetting().WinnerBettingInfo);
  }
}
struct ClaimsDuringMatches {
  ~ClaimsDuringMatches() { routine.end(); }
  engine::RoutineHandle routine;
};
const net::AfterLogin begin{net::LoginStep::tournamentBets, [](const P_GC_LOGIN_USER_INFO&) {
                              engine::RoutineHandle& routine = gameState<ClaimsDuringMatches>().routine;
                              routine.end();
                              routine = engine::startFree(claimDuringMatches(), "claimDuringMatches");
                            }};

const net::OnMessage claims[] = {
    net::OnMessage{[](const P_GC_TOURNAMENT_ROUND_BETTING_INFO& bets) {
                     if (bets.userInfo.isReward && canClaim(Mode::Round))
                       NetworkProcess::Send_CG_TOURNAMENT_ROUND_REWARD();
                   },
                   net::afterOthers},
    net::OnMessage{[](const P_GC_TOURNAMENT_WINNER_BETTING_INFO& bets) {
                     if (bets.userInfo.canRecieveReward && canClaim(Mode::Winner))
                       NetworkProcess::Send_CG_TOURNAMENT_WINNER_REWARD();
                   },
                   net::afterOthers}};  // that of a final comes by itself

// What the player has bet on the actual outcome or, if that was nothing, on all outcomes together.
int64_t stakeOf(std::span<const int64_t> stakes, int64_t rewardSlot) {
  if (rewardSlot >= 0 && rewardSlot < std::ssize(stakes) && stakes[rewardSlot] > 0) return stakes[rewardSlot];
  return std::accumulate(stakes.begin(), stakes.end(), int64_t{0});
}

using Type = Define::ETournamentBettingType;

// The points of a won bet come with those that were not bet. Of any other, the reward holds all that come back.
int64_t pointsBack(const auto& bet) {
  const auto& user = bet.bettingUserInfo;
  return bet.rewardValue + (bet.resultState == BettingResultArg::won ? user.reserveLP - user.betLP : 0);
}

void settle(const auto& bet) {
  if (bet.rewardType != Type::LadderPoint) return;
  global().ownRecords().gameRecordInfo.ladder_point += pointsBack(bet);
  NetworkProcess::Send_CG_UPDATE_GAME_RECORD_INFO();
}

std::optional<PopupInfo> resultOf(const auto& bet, int64_t rewardSlot) {
  if (bet.rewardType != Type::LadderPoint && bet.rewardType != Type::BettingChip) return {};
  const auto& user = bet.bettingUserInfo;
  BettingResultArg result{.rewardState = bet.resultState,
                          .rewardType = bet.rewardType,
                          .betRate = static_cast<float>(bet.resultRate) / 10,
                          .betValue = stakeOf(user.betValue, rewardSlot),
                          .getValue = bet.rewardValue};
  const bool isCalledOff = result.rewardState == BettingResultArg::called_off;
  if (bet.rewardType == Type::LadderPoint) {
    result.originValue = global().gameRecordInfo.ladder_point - pointsBack(bet);
    if (!isCalledOff) result.unusedValue = user.reserveLP - user.betLP;
  }
  PopupInfo popup{.popupType = PopupType::LOBBY_POPUP_TOURNAMENT_BETTING_RESULT, .arg = result};
  if (!isCalledOff) return popup;
  return PopupInfo{.message = text::of("betting_invalid_popup"), .okAction = [popup] { tellNews(popup); }};
}

const net::OnMessage settled[] = {
    net::OnMessage{[](const P_GC_TOURNAMENT_ROUND_BETTING_REWARD& bet) { settle(bet); }},
    net::OnMessage{[](const P_GC_TOURNAMENT_WINNER_BETTING_REWARD& bet) { settle(bet); }},
    net::OnMessage{[](const P_GC_TOURNAMENT_WINLOSE_BETTING_REWARD& bet) { settle(bet); }}};
const ToldOnce told[] = {
    ToldOnce{[](const P_GC_TOURNAMENT_ROUND_BETTING_REWARD& bet) { return resultOf(bet, -1); },
             ToldOnce::inLobby},
    ToldOnce{[](const P_GC_TOURNAMENT_WINNER_BETTING_REWARD& bet) { return resultOf(bet, bet.rewardSlot); },
             ToldOnce::inLobby},
    ToldOnce{[](const P_GC_TOURNAMENT_WINLOSE_BETTING_REWARD& bet) { return resultOf(bet, bet.rewardSlot); },
             ToldOnce::inLobby}};

}  // namespace
