// What the player may bet with in one kind of bets: ladder points that were moved into it, or betting chips.
//
//   const auto purse = BettingPurse::of(Define::ETournamentBettingMode::Winner);  // none before it was told
//   if (!refused(purse->whyNotTakePart())) purse->bet([&](int64_t available, int64_t unit) { ... });
#pragma once

#include <functional>

#include "rules/refusal.h"
#include "tournament/betting/betting_state.h"

struct BettingPurse {
  static std::optional<BettingPurse> of(TournamentBettingInfo::Mode::Type mode);

  int64_t left() const;  // in the money of these bets
  bool usesPoints() const { return times.type == TournamentBettingInfo::Type::LadderPoint; }
  bool usesChips() const { return times.type == TournamentBettingInfo::Type::BettingChip; }

  Refusal whyNotTakePart() const;
  Refusal whyNotCharge() const;
  void charge() const;  // opens the popup for it, or tells why not
  // `choose` is told the most that may be bet now, and its steps. Who has nothing yet is led to `charge`.
  void bet(const std::function<void(int64_t available, int64_t unit)>& choose) const;

  TournamentBettingInfo::Mode::Type mode = TournamentBettingInfo::Mode::None;
  BettingTimes times;
  TOURNAMENT_BETTING_CONFIG config;
  int64_t reserveLP = 0, betLP = 0, buyChipValue = 0, betChipValue = 0;
  bool isParticipant = false;
};

// Where that player stands in these bets, as they were told last.
std::optional<int32_t> placeInBets(TournamentBettingInfo::Mode::Type mode, int64_t accountSeq);

int64_t ownedBettingChips();
std::string betAmountText(int64_t amount);  // to the last point or chip, unless there are very many
std::string rateText(int64_t betRate);      // "1.5" for 15
std::string betRateText(int64_t betRate);   // the same, but "-" without one, and no more than 999.9
inline constexpr int64_t highestShownRate = 9999;
