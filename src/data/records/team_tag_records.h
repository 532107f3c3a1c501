// The team tag tournament.
#pragma once

#include "data/records/codec.h"
#include "data/records/define.h"

struct TEAM_TAG_TOURNAMENT {
  int32_t _playerCount = 0;
  int32_t _maxStageCount = 0;
  int32_t _mapID = 0;
  int64_t _ownedVey = 0;
  int64_t _ingameVey = 0;
  int64_t _lowScoreTeamIngameVey = 0;
  int64_t _teamTagStartTime = 0;
  int64_t _teamTagEndTime = 0;
  int64_t _rewardStartTime = 0;
  int64_t _rewardEndTime = 0;
  int32_t _matchingWaitTime = 0;  // seconds
  int32_t _roundBreakTIme = 0;    // minutes
  bool _isCancel = false;
  int64_t _seedForDefaultWin = 0;
  void fields(auto&& f) {
    FIELDS(_playerCount, _maxStageCount, _mapID, _ownedVey, _ingameVey, _lowScoreTeamIngameVey,
           _teamTagStartTime, _teamTagEndTime, _rewardStartTime, _rewardEndTime, _matchingWaitTime,
           _roundBreakTIme, _isCancel, _seedForDefaultWin);
  }
};

// The windows of one game day.
struct TEAM_TAG_TOURNAMENT_MATCH_TIME_INFO {
  int64_t _registStartTime = 0;
  int64_t _registEndTime = 0;
  int64_t _matchStartTime = 0;
  int64_t _matchEndTime = 0;
  int64_t _resultGuideStartTime = 0;
  int64_t _resultGuideEndTime = 0;
  void fields(auto&& f) {
    FIELDS(_registStartTime, _registEndTime, _matchStartTime, _matchEndTime, _resultGuideStartTime,
           _resultGuideEndTime);
  }
};

struct TEAM_TAG_INFO {
  TEAM_TAG_TOURNAMENT _teamTagTournament;
  std::array<TEAM_TAG_TOURNAMENT_MATCH_TIME_INFO, 6> _matchTimeInfos;
  void fields(auto&& f) { FIELDS(_teamTagTournament, _matchTimeInfos); }
  // Makes this a tournament that is cancelled and over.
  void Release();
  // From a minute before the tournament to a minute after its rewards.
  bool IsOpen(int64_t now) const;
  bool IsMatchTime(int64_t now) const;
};

// The account's own entry.
struct TEAM_TAG_USER_INFO {
  int32_t _groupId = 0;
  bool _applyed = false;
  int32_t _score = 0;
  int32_t _winCount = 0;
  int32_t _loseCount = 0;
  bool _rewarded = false;
  bool _applyPossible = false;
  void fields(auto&& f) {
    FIELDS(_groupId, _applyed, _score, _winCount, _loseCount, _rewarded, _applyPossible);
  }
};

struct TEAM_TAG_TOURNAMENT_PLAYER_INFO {
  int64_t _accountSeq = -1;
  data::Name _nickName;
  int64_t _exp = -1;
  int32_t _characterID = 0;
  int32_t _winState = -1;  // 1: defeated
  int32_t _playerState = -1;
  int32_t _gameserverID = -1;
  int64_t _roomStartTime = -1;
  int64_t _gameroomID = -1;
  int32_t _score = -1;
  int32_t _playCnt = -1;
  void fields(auto&& f) {
    FIELDS(_accountSeq, _nickName, _exp, _characterID, _winState, _playerState, _gameserverID, _roomStartTime,
           _gameroomID, _score, _playCnt);
  }
};

// The group that the account plays or watches.
struct TEAM_TAG_TOURNAMENT_GROUP_INFO {
  int32_t _groupId = -1;
  int32_t _stage = -1;
  int32_t _playingGame = -1;
  bool _firstTurn = false;
  std::array<int64_t, 5> _timestampForStageBegin{};
  std::array<int32_t, 5> _timeForWaiting{};  // seconds
  std::array<int64_t, 5> _timestampForStageEnd{};
  std::array<TEAM_TAG_TOURNAMENT_PLAYER_INFO, 6> _players;  // three blue, then three red
  int32_t winnerStage = 0;
  int64_t winnerAcc = 0;
  void fields(auto&& f) {
    FIELDS(_groupId, _stage, _playingGame, _firstTurn, _timestampForStageBegin, _timeForWaiting,
           _timestampForStageEnd, _players, winnerStage, winnerAcc);
  }
  // A team has a point for each defeated player of the other.
  void GetMatchResult(int32_t& bluePoint, int32_t& redPoint) const;
  // Whether all three players of a team are defeated.
  bool IsMatchEnd() const;
  // Whether the account only watches. `own` is the entry of this client's account.
  bool IsObserverState(int64_t accountSeq, const TEAM_TAG_USER_INFO& own) const;
};
