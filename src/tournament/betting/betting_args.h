// What the betting popups are opened with.
#pragma once

#include <array>
#include <string>

#include "data/records/define_types.h"

struct BettingQuantityArg {  // of PopupType::TOURNAMENT_BETTING_QUANTITY_POPUP
  Define::ETournamentBettingMode::Type _bettingMode = Define::ETournamentBettingMode::Round;
  int32_t _slotIndex = 0;
  int64_t _accountSeq = 0;  // who is bet on; players may change places meanwhile
  std::string _nickName;
  int64_t _betRate = 0;  // in tenths, as the server has all rates
  int64_t _betValue = 0, _availableBetValue = 0, _unitValue = 0, _bettingEndTime = 0;
};

// Of PopupType::TOURNAMENT_BETTING_ROUND_QUANTITY_POPUP: how a final goes that this player wins.
struct BettingCourseArg {
  static constexpr int32_t coursesOfSide = 4;  // in how many ways one side can win
  int32_t _slotIndex = 0;                      // of the first of them
  int64_t _accountSeq = 0;
  std::string _nickName;
  std::array<int64_t, coursesOfSide> _betRate{}, _betValue{};
  int64_t _availableBetValue = 0, _unitValue = 0, _bettingEndTime = 0;
};

struct BettingChargeLpArg {  // of PopupType::TOURNAMENT_CHARGING_BETTING_LP_POPUP
  Define::ETournamentBettingMode::Type _bettingMode = Define::ETournamentBettingMode::Round;
  int64_t _maxLp = 0, _unitLp = 0;
};

struct BettingChargeChipArg {  // of PopupType::TOURNAMENT_CHARGING_BETTING_CHIP_POPUP
  Define::ETournamentBettingMode::Type _bettingMode = Define::ETournamentBettingMode::Round;
  int64_t _buyMaxChip = 0, _ownChip = 0;
  int32_t _buyChipItemType = 0;  // what the chips are paid with
  int64_t _buyUnitPrice = 0, _unitChip = 0;
};

struct BettingResultArg {  // of PopupType::LOBBY_POPUP_TOURNAMENT_BETTING_RESULT
  enum RewardState { lost, won, called_off };
  int32_t rewardState = lost;
  int32_t rewardType = Define::ETournamentBettingType::BettingChip;
  float betRate = 0;  // the factor itself, not in tenths
  int64_t betValue = 0;
  int64_t originValue = 0;  // the ladder points before
  int64_t getValue = 0;
  int64_t unusedValue = 0;  // ladder points that were not bet; of a lost bet, `getValue` has them
};
