// Tournaments and betting on them.
#pragma once

#include "data/records/codec.h"
#include "data/records/item_base.h"

struct SCHEDULE_LEAGUE_TOURNAMENT_TIME_INFO {
  int32_t userCount = 0;
  int32_t matchingWaitTime = 0;  // seconds
  int32_t startWeek = 0;
  int64_t registStartTime = 0;
  int64_t registEndTime = 0;
  int64_t matchStartTime = 0;
  int64_t round16StartTime = 0;
  int64_t round16EndTime = 0;
  int64_t round8StartTime = 0;
  int64_t round8EndTime = 0;
  int64_t round4StartTime = 0;
  int64_t round4EndTime = 0;
  int64_t finalStartTime = 0;
  int64_t finalEndTime = 0;
  int64_t matchEndTime = 0;
  int64_t resultGuideStartTime = 0;
  int64_t resultGuideEndTime = 0;
  bool isLimitmode = false;
  void fields(auto&& f) {
    FIELDS(userCount, matchingWaitTime, startWeek, registStartTime, registEndTime, matchStartTime,
           round16StartTime, round16EndTime, round8StartTime, round8EndTime, round4StartTime, round4EndTime,
           finalStartTime, finalEndTime, matchEndTime, resultGuideStartTime, resultGuideEndTime, isLimitmode);
  }
};

struct SCHEDULE_TOURNAMENT_TIME_INFO {
  int32_t tournamentID = 0;
  int64_t timestampForRegistrationBegin = 0;
  int64_t timestampForRegistrationEnd = 0;
  int64_t timestampForDoingMatchBegin = 0;
  int64_t timestampForDoingMatchEnd = 0;
  int64_t timestampForShowResultBegin = 0;
  int64_t timestampForShowResultEnd = 0;
  std::array<int64_t, 8> timestampForStageBegin{};
  std::array<int32_t, 8> timeForWaiting{};  // seconds
  std::array<int64_t, 8> timestampForStageEnd{};
  int32_t roundBettingType = 0;
  int32_t roundBettingRound = 0;
  int64_t timestampRoundBettingStartBegin = 0;
  int64_t timestampRoundBettingStartEnd = 0;
  int64_t timestampRoundBettingResultBegin = 0;
  int64_t timestampRoundBettingResultEnd = 0;
  int32_t winnerBettingType = 0;
  int32_t winnerBettingStartRound = 0;
  int64_t timestampWinnerBettingStartBegin = 0;
  int64_t timestampWinnerBettingStartEnd = 0;
  int64_t timestampWinnerBettingResultBegin = 0;
  int64_t timestampWinnerBettingResultEnd = 0;
  void fields(auto&& f) {
    FIELDS(tournamentID, timestampForRegistrationBegin, timestampForRegistrationEnd,
           timestampForDoingMatchBegin, timestampForDoingMatchEnd, timestampForShowResultBegin,
           timestampForShowResultEnd, timestampForStageBegin, timeForWaiting, timestampForStageEnd,
           roundBettingType, roundBettingRound, timestampRoundBettingStartBegin,
           timestampRoundBettingStartEnd, timestampRoundBettingResultBegin, timestampRoundBettingResultEnd,
           winnerBettingType, winnerBettingStartRound, timestampWinnerBettingStartBegin,
           timestampWinnerBettingStartEnd, timestampWinnerBettingResultBegin,
           timestampWinnerBettingResultEnd);
  }

  // `info` is a P_GC_TOURNAMENT_INFO, which tells the same among other things.
  void FromInfo(const auto& info) {
    tournamentID = info.tournamentID;
    timestampForRegistrationBegin = info.timestampForRegistrationBegin;
    timestampForRegistrationEnd = info.timestampForRegistrationEnd;
    timestampForDoingMatchBegin = info.timestampForDoingMatchBegin;
    timestampForDoingMatchEnd = info.timestampForDoingMatchEnd;
    timestampForShowResultBegin = info.timestampForShowResultBegin;
    timestampForShowResultEnd = info.timestampForShowResultEnd;
    timestampForStageBegin = info.timestampForStageBegin;
    timeForWaiting = info.timeForWaiting;
    timestampForStageEnd = info.timestampForStageEnd;
    roundBettingType = info.roundBettingType;
    roundBettingRound = info.timestampRoundBettingRound;
    timestampRoundBettingStartBegin = info.timestampRoundBettingStartBegin;
    timestampRoundBettingStartEnd = info.timestampRoundBettingStartEnd;
    timestampRoundBettingResultBegin = info.timestampRoundBettingResultBegin;
    timestampRoundBettingResultEnd = info.timestampRoundBettingResultEnd;
    winnerBettingType = info.winnerBettingType;
    winnerBettingStartRound = info.timestampWinnerBettingStartRound;
    timestampWinnerBettingStartBegin = info.timestampWinnerBettingStartBegin;
    timestampWinnerBettingStartEnd = info.timestampWinnerBettingStartEnd;
    timestampWinnerBettingResultBegin = info.timestampWinnerBettingResultBegin;
    timestampWinnerBettingResultEnd = info.timestampWinnerBettingResultEnd;
  }
};

struct SCHEDULE_FINAL_TOURNAMENT_TIME_INFO {
  int64_t timestampForRegistrationBegin = 0;
  int64_t timestampForRegistrationEnd = 0;
  int64_t timestampForDoingMatchBegin = 0;
  int64_t timestampForDoingMatchEnd = 0;
  int64_t timestampForShowResultBegin = 0;
  int64_t timestampForShowResultEnd = 0;
  std::array<int64_t, 3> timestampForStageBegin{};
  std::array<int64_t, 3> timeForWaiting{};  // seconds
  std::array<int64_t, 3> timestampForStageEnd{};
  int32_t winloseBettingType = 0;
  int64_t timestampWinloseBettingStartBegin = 0;
  int64_t timestampWinloseBettingStartEnd = 0;
  int64_t timestampWinloseBettingResultBegin = 0;
  int64_t timestampWinloseBettingResultEnd = 0;
  void fields(auto&& f) {
    FIELDS(timestampForRegistrationBegin, timestampForRegistrationEnd, timestampForDoingMatchBegin,
           timestampForDoingMatchEnd, timestampForShowResultBegin, timestampForShowResultEnd,
           timestampForStageBegin, timeForWaiting, timestampForStageEnd, winloseBettingType,
           timestampWinloseBettingStartBegin, timestampWinloseBettingStartEnd,
           timestampWinloseBettingResultBegin, timestampWinloseBettingResultEnd);
  }
};

struct SCHEDULE_TEAM_TAG_TIME_INFO {
  int64_t applyStartTime = 0;
  int64_t applyEndTime = 0;
  int64_t matchStartTime = 0;
  int64_t resultEndTime = 0;
  void fields(auto&& f) { FIELDS(applyStartTime, applyEndTime, matchStartTime, resultEndTime); }
};

struct FINAL_TOURNAMENT_PLAYER_INFO {
  int64_t _accountId = -1;
  data::Name _nickName;
  int64_t _exp = 0;
  int64_t _guildSeq = 0;
  data::Name _guildName;
  int32_t tIndex = 0;
  int32_t _stage = 0;
  int32_t _score = 0;
  int32_t _mcc = 0;
  int32_t _playerState = 0;
  std::array<int32_t, 3> _characterID{};
  std::array<int32_t, 3> _characterGrade{};
  std::array<int64_t, 3> _characterExp{};
  int32_t _pin = 0;
  void fields(auto&& f) {
    FIELDS(_accountId, _nickName, _exp, _guildSeq, _guildName, tIndex, _stage, _score, _mcc, _playerState,
           _characterID, _characterGrade, _characterExp, _pin);
  }
};

struct USER_TOURNAMENT_PLAYER_INFO {
  int64_t accountSeq = 0;
  data::Name nickName;
  data::Text<513> snsPicURL;
  int64_t exp = 0;
  int64_t guildSeq = 0;
  data::Name guildName;
  int32_t stage = 0;
  bool playingGame = false;
  int32_t gameserverID = 0;  // this and the next two name the match being played
  int64_t roomStartTime = 0;
  int64_t gameroomID = 0;
  int32_t mcc = 0;
  int32_t ladderGrade = 0;
  int32_t tournamentGroupNumber = 0;
  int64_t rank = 0;
  int64_t peopleCount = 0;
  int32_t pin = 0;
  void fields(auto&& f) {
    FIELDS(accountSeq, nickName, snsPicURL, exp, guildSeq, guildName, stage, playingGame, gameserverID,
           roomStartTime, gameroomID, mcc, ladderGrade, tournamentGroupNumber, rank, peopleCount, pin);
  }
};

struct USER_TOURNAMENT_APPLIED {
  int32_t tournamentID = 0;
  bool applied = false;
  void fields(auto&& f) { FIELDS(tournamentID, applied); }
};

// A finished tournament: its winner and where the final can be watched again.
struct TOURNAMENT_TOP_RECORD {
  int64_t tournamentID = 0;
  data::Text<32> name;
  int64_t winnerAccountSeq = 0;
  int32_t replayGameserverID = 0;
  int64_t replayRoomStartTime = 0;
  int64_t replayGameroomID = 0;
  void fields(auto&& f) {
    FIELDS(tournamentID, name, winnerAccountSeq, replayGameserverID, replayRoomStartTime, replayGameroomID);
  }
};

struct TOURNAMENT_BETTING_CONFIG {
  int32_t _LP_UsePercent = 0;
  int64_t _LP_BettingLimit = 0;
  int64_t _LP_UsedUnit = 0;
  int32_t _Chip_Buylimit = 0;
  int32_t _Chip_Uselimit = 0;
  int32_t _Chip_UseUnit = 0;
  ITEM_BASE _BuyReqItem;
  void fields(auto&& f) {
    FIELDS(_LP_UsePercent, _LP_BettingLimit, _LP_UsedUnit, _Chip_Buylimit, _Chip_Uselimit, _Chip_UseUnit,
           _BuyReqItem);
  }
};

struct TOURNAMENT_BETTING_ROUND_PLAYER_INFO {
  int64_t accountSeq = 0;
  data::Name nickName;
  int64_t exp = 0;
  int64_t guildSeq = 0;
  data::Name guildName;
  int32_t tindex = 0;
  int32_t stage = 0;
  std::array<int32_t, 4> tournamentPrize{};
  int32_t characterID = 0;
  int32_t characterGrade = 0;
  int64_t characterExp = 0;
  int32_t diceID = 0;
  bool playingGame = false;
  int32_t gameserverID = 0;
  int64_t roomStartTime = 0;
  int64_t gameroomID = 0;
  int64_t betRate = 0;
  void fields(auto&& f) {
    FIELDS(accountSeq, nickName, exp, guildSeq, guildName, tindex, stage, tournamentPrize, characterID,
           characterGrade, characterExp, diceID, playingGame, gameserverID, roomStartTime, gameroomID,
           betRate);
  }
};

struct TOURNAMENT_BETTING_WINNER_PLAYER_INFO {
  int64_t accountSeq = 0;
  data::Name nickName;
  int32_t mcc = 0;
  int32_t pin = 0;
  int32_t tindex = 0;
  int32_t stage = 0;
  bool playingGame = false;
  int32_t gameserverID = 0;
  int64_t roomStartTime = 0;
  int64_t gameroomID = 0;
  int64_t betRate = 0;
  void fields(auto&& f) {
    FIELDS(accountSeq, nickName, mcc, pin, tindex, stage, playingGame, gameserverID, roomStartTime,
           gameroomID, betRate);
  }
};

struct TOURNAMENT_BETTING_WINLOSE_PLAYER_INFO : FINAL_TOURNAMENT_PLAYER_INFO {
  std::array<int32_t, 4> tournamentPrize{};
  std::array<int32_t, 3> diceID{};
  std::array<int64_t, 4> betRate{};
  bool playingGame = false;
  int32_t gameserverID = 0;
  int64_t roomStartTime = 0;
  int64_t gameroomID = 0;
  void fields(auto&& f) {
    FINAL_TOURNAMENT_PLAYER_INFO::fields(f);
    FIELDS(tournamentPrize, diceID, betRate, playingGame, gameserverID, roomStartTime, gameroomID);
  }
};

struct TOURNAMENT_ROUND_BETTING_USER_INFO {
  int64_t reserveLP = 0;
  int64_t betLP = 0;
  int64_t buyChipValue = 0;
  int64_t betChipValue = 0;
  bool isReward = false;
  std::array<int64_t, 2> betValue{};  // by player
  void fields(auto&& f) { FIELDS(reserveLP, betLP, buyChipValue, betChipValue, isReward, betValue); }
};

struct TOURNAMENT_WINNER_BETTING_USER_INFO {
  int64_t reserveLP = 0;
  int64_t betLP = 0;
  int64_t buyChipValue = 0;
  int64_t betChipValue = 0;
  bool canRecieveReward = false;
  std::array<int64_t, 16> betValue{};  // by player
  void fields(auto&& f) { FIELDS(reserveLP, betLP, buyChipValue, betChipValue, canRecieveReward, betValue); }
};

struct TOURNAMENT_WINLOSE_BETTING_USER_INFO {
  int64_t reserveLP = 0;
  int64_t betLP = 0;
  int64_t buyChipValue = 0;
  int64_t betChipValue = 0;
  bool canRecieveReward = false;
  std::array<int64_t, 8> betValue{};  // by case
  void fields(auto&& f) { FIELDS(reserveLP, betLP, buyChipValue, betChipValue, canRecieveReward, betValue); }
};
