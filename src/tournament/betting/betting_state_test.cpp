#include "tournament/betting/betting_state.h"

#include <gtest/gtest.h>

#include "app/schedules.h"
#include "app/tournament_state.h"
#include "core/time_manager.h"

namespace {

using Mode = TournamentBettingInfo::Mode;
using State = TournamentBettingInfo::State;

struct Moment {
  const char* what;
  int64_t now;
  bool hasRoundInfo, hasWinnerInfo;
  State::Type state;
  Mode::Type mode;
};

TEST(BettingState, TellsWhatCanBeBetOn) {
  constexpr int64_t base = 1'800'000'000;
  P_GC_TOURNAMENT_INFO info;
  info.roundBettingType = info.winnerBettingType = 1;
  info.timestampRoundBettingStartBegin = base;
  info.timestampRoundBettingStartEnd = base + 100;
  info.timestampRoundBettingResultBegin = base + 300;
  info.timestampRoundBettingResultEnd = base + 400;
  info.timestampWinnerBettingStartBegin = base + 150;
  info.timestampWinnerBettingStartEnd = base + 200;
  info.timestampWinnerBettingResultBegin = base + 500;
  info.timestampWinnerBettingResultEnd = base + 600;
  const Moment moments[] = {
      {"before all", base - 1, true, true, State::NotOpen, Mode::None},
      {"bets on the round", base, true, true, State::BettingTime, Mode::Round},
      {"which nobody has told of", base, false, false, State::NotOpen, Mode::None},
      {"at their end", base + 100, true, true, State::WaitResult, Mode::Round},
      {"bets on the winner go before", base + 150, true, true, State::BettingTime, Mode::Winner},
      {"one waits while the other shows its result", base + 300, true, true, State::WaitResult, Mode::Winner},
      {"a result", base + 500, true, true, State::ResultTime, Mode::Winner},
      {"after all", base + 600, true, true, State::NotOpen, Mode::None}};
  for (const Moment& moment : moments) {
    SCOPED_TRACE(moment.what);
    TimeManager::SetUTCStandard(moment.now);
    tournaments().tournamentInfo.info = info;
    schedules()._scheduleTournamentTimeInfo.emplace().FromInfo(info);
    TournamentBettingInfo& bets = tournamentBetting();
    bets.RoundBettingInfo.reset();
    bets.WinnerBettingInfo.reset();
    if (moment.hasRoundInfo) bets.RoundBettingInfo.emplace();
    if (moment.hasWinnerInfo) bets.WinnerBettingInfo.emplace();
    EXPECT_EQ(bets.CurrentBettingMode(), moment.mode);
    EXPECT_EQ(TournamentBettingInfo::BettingState(moment.mode), moment.state);
  }
}

}  // namespace
