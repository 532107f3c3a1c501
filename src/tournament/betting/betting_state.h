// Bets on the tournaments: on one match of a round, on the winner, and on how the final goes.
//
//   if (tournamentBetting().CurrentBettingMode() == Define::ETournamentBettingMode::Winner) ...
//
// Each kind has a time for bets, a wait, and a time for its result. They come with the tournaments'
// schedules.
#pragma once

#include "core/game_state.h"
#include "data/records/define_types.h"
#include "net/game/wire.h"
#include "net/messages/tournament_betting.h"

struct BettingTimes {
  int32_t type = 0;  // a Define::ETournamentBettingType; 0: there are no such bets
  int64_t startBegin = 0, startEnd = 0, resultBegin = 0, resultEnd = 0;

  bool takesBets(int64_t now) const { return type != 0 && startBegin <= now && now < startEnd; }
  bool waits(int64_t now) const { return type != 0 && startEnd <= now && now < resultBegin; }
  bool showsResult(int64_t now) const { return type != 0 && resultBegin <= now && now < resultEnd; }
  bool isToCome(int64_t now) const { return type != 0 && now < resultEnd; }  // or under way
};

struct TournamentBettingInfo {
  using Mode = Define::ETournamentBettingMode;
  using State = Define::ETournamentBettingState;
  using Type = Define::ETournamentBettingType;

  // As the server has told them last; none before.
  std::optional<P_GC_TOURNAMENT_ROUND_BETTING_INFO> RoundBettingInfo;
  std::optional<P_GC_TOURNAMENT_WINNER_BETTING_INFO> WinnerBettingInfo;
  std::optional<P_GC_TOURNAMENT_WINLOSE_BETTING_INFO> WinloseBettingInfo;

  static State::Type BettingState(Mode::Type mode);
  // Of those that have been told. Bets that can be placed go before others that wait or show their result.
  Mode::Type CurrentBettingMode() const;
  bool IsRoundBettingOpen() const;  // true before they begin, too, and while their result is shown
  bool IsWinnerBettingOpen() const;
  bool IsWinloseBettingOpen() const;

  static void ask(Mode::Type mode);  // the server about these bets; nothing for `None`
  void askAll() const;               // about all that are open or to come, and whose reward waits

  static BettingTimes scheduled(Mode::Type mode);
  static BettingTimes announced(Mode::Type mode);  // the same, as the tournament itself tells it
};
inline TournamentBettingInfo& tournamentBetting() { return gameState<TournamentBettingInfo>(); }

namespace NetworkProcess {

net::Sent Send_CG_TOURNAMENT_ROUND_BETTING_INFO();
net::Sent Send_CG_TOURNAMENT_WINNER_BETTING_INFO();
net::Sent Send_CG_TOURNAMENT_WINLOSE_BETTING_INFO();
// Ladder points or chips, by the type of the bets.
net::Sent Send_CG_TOURNAMENT_ROUND_BETTING_CHARGE(int64_t chargeValue);
net::Sent Send_CG_TOURNAMENT_WINNER_BETTING_CHARGE(int64_t chargeValue);
net::Sent Send_CG_TOURNAMENT_WINLOSE_BETTING_CHARGE(int64_t chargeValue);
net::Sent Send_CG_TOURNAMENT_ROUND_BET(int32_t slot, int64_t value);
net::Sent Send_CG_TOURNAMENT_WINNER_BET(int32_t slot, int64_t value);
// Of the eight courses that the final can take, the first four are won by the blue side.
net::Sent Send_CG_TOURNAMENT_WINLOSE_BET(int32_t slot, int64_t value);
net::Sent Send_CG_TOURNAMENT_ROUND_REWARD();
net::Sent Send_CG_TOURNAMENT_WINNER_REWARD();

}  // namespace NetworkProcess
