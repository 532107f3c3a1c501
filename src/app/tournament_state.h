// What the game server has told about the three kinds of tournament, and the requests that ask for it anew.
// The match reads it too: it counts a stage's time down, and its end leads back to the bracket.
//
// Stages count down: index 0 is the final, and a stage's number is its index + 1. Times are seconds on the
// server's clock.
#pragma once

#include <optional>

#include "core/game_state.h"
#include "data/records/define_types.h"
#include "data/records/kinds.h"
#include "data/records/rows_tournament.h"
#include "net/game/wire.h"
#include "net/messages/final_tournament.h"
#include "net/messages/league_tournament.h"
#include "net/messages/tournament.h"

struct P_GC_GAME_END;

// What the tournament and the league tournament have alike.
template <class Info, class PlayInfo, class Table, class GroupTable>
struct Bracket {
  std::optional<Info> info;  // none while no tournament is announced
  std::optional<PlayInfo> _tournamentPlayInfo;
  int64_t enteredAt = 0;  // when the server has told it; 0: not since the tournament was announced
  std::optional<Table> matchTableInfo;
  std::optional<GroupTable> matchTableInGroup;
  Define::TOURNAMENT_MATCH_RESULT::Type _tournamentResult = Define::TOURNAMENT_MATCH_RESULT::TMR_NONE;
  bool _isIngameFinish = false;  // the player comes from a match, so the waiting room opens on its result
  int64_t observerTargetAccountSeq = -1;  // whose match the player wants to watch
  bool IsImmediatelyMatchUpdate = false;  // the bracket's next drawing leaves out its show

  // The player has got a place, and keeps it after a defeat.
  bool takesPart() const { return info && _tournamentPlayInfo && _tournamentPlayInfo->tindex >= 0; }
  bool isStillIn() const {
    return takesPart() && _tournamentPlayInfo->matchResult != Define::TOURNAMENT_MATCH_RESULT::TMR_LOSE;
  }
};

// The times of one stage of a bracket.
struct StageTimes {
  int64_t begin = 0;     // the waiting room opens
  int64_t joinsEnd = 0;  // a player without a match by then has lost the stage
  int64_t end = 0;
  static constexpr int64_t lingers = 10;    // so many seconds later the servers end it, too
  int64_t next = 0;                         // the next stage begins; after the final all matches end
  int64_t matchesEnd = 0, resultBegin = 0;  // of the whole tournament
  bool canJoin(int64_t now) const { return begin <= now && now < joinsEnd; }
};

struct TOURNAMENT_INFO : Bracket<P_GC_TOURNAMENT_INFO, P_GC_TOURNAMENT_PLAYER_INFO,
                                 P_GC_TOURNAMENT_MATCHTABLE_INFO, P_GC_TOURNAMENT_MATCHTABLE_IN_GROUP> {
  int32_t state() const;       // a Define::TOURNAMENT_STATE
  int32_t stageIndex() const;  // -1 without stages
  int32_t stage() const { return stageIndex() + 1; }
  bool IsFinalStage() const { return stage() < 2; }
  std::optional<int64_t> stageEnd() const;
  std::optional<StageTimes> stageTimes() const;  // of the present stage
  bool IsCurrentRoundApplicant() const;          // the player is still in the tournament, and in this stage
  bool hasMatch() const { return IsCurrentRoundApplicant(); }  // of this stage, and still undecided
  void takeInfo(const P_GC_TOURNAMENT_INFO& message);

  std::array<std::array<REWARD_ITEM_INFO, 5>, 9> rewardList;  // by the number of matches won
  std::optional<P_GC_TOURNAMENT_WINNER> winner;
};

struct LEAGUE_TOURNAMENT_INFO
    : Bracket<P_GC_LEAGUE_TOURNAMENT_INFO, P_GC_LEAGUE_TOURNAMENT_PLAYER_INFO,
              P_GC_LEAGUE_TOURNAMENT_MATCHTABLE_INFO, P_GC_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP> {
  std::optional<LEAGUE_TOURNAMENT_TIME_INFO> timeInfo;  // the times of `info`, on the day that it came

  int32_t state() const;        // a Define::TOURNAMENT_STATE
  int32_t GetMaxStage() const;  // 0 for more players than four stages hold
  int32_t stageIndex() const;   // -1 without stages
  int32_t stage() const { return stageIndex() + 1; }
  bool IsFinalStage() const { return stage() < 2; }
  std::optional<int64_t> stageEnd() const;
  std::optional<StageTimes> stageTimes() const;  // of the present stage
  bool IsCurrentRoundApplicant() const;          // the player has reached this stage or a later one
  bool hasMatch() const { return IsCurrentRoundApplicant() && _tournamentPlayInfo->stage == stage(); }
  // Limited to the groups of this stage, because a player who is out belongs to a group of an earlier one.
  int32_t ownGroup() const;

  LEAGUE_TOURNAMENT_LIMIT_MODE::Type limitMode = LEAGUE_TOURNAMENT_LIMIT_MODE::LG_NONE;
  std::optional<P_GC_LEAGUE_TOURNAMENT_RANK_LADDER_INFO> _rankLadderInfo;
  bool _isRefreshRankLadderList = false;  // asked for once while the tournament runs
  bool _isCancel = false;
};

struct FinalTournamentInfo {
  std::optional<P_GC_FINAL_TOURNAMENT_INFO> _info;
  std::optional<std::array<FINAL_TOURNAMENT_PLAYER_INFO, 2>> _listPlayerInfo;
  // These belong to the final's game that is being played. They are -1 without one.
  int32_t _playState = -1, _observerGameserverID = -1;
  int64_t _observerRoomStartTime = -1, _observerGameroomID = -1;
  int64_t observerTargetAccountSeq = -1;
  bool _isRefreshFinalTournamentInfo = false;  // asked for, and not yet answered
  int64_t refreshedAt = 0;

  int32_t State() const;           // a Define::TOURNAMENT_STATE
  bool IsApplicantPlayer() const;  // the player is one of the two
  int32_t ClientScore() const;     // the sum of both players' wins, which is the number of finished games
  bool IsFinalStage() const { return ClientScore() == 3; }  // all three games are over
  void UpdatePlayerInfo(const P_GC_FINAL_TOURNAMENT_PLAYER_INFO& message);
  void ObserverInfoReset();
  static int32_t ClientStage();  // which of its three games is on; 0 for none
  static std::optional<int64_t> stageEnd();
};

struct Tournaments {
  TOURNAMENT_INFO tournamentInfo;
  LEAGUE_TOURNAMENT_INFO _leagueTournamentInfo;
  FinalTournamentInfo _finalTournamentInfo;

  // --- a past final that is watched from the hall of fame
  int32_t observeTournamentID = 0;
  bool _playFromBeginning = false;  // a replay is watched; it has no bracket to return to

  // Whether the tournament to which matches of this type belong is announced.
  bool isAnnounced(PlayKind playType) const;
  void takeMatchEnd(const P_GC_GAME_END& end, PlayKind playType);
  void RefreshFinalTournamentInfos();
};
inline Tournaments& tournaments() { return gameState<Tournaments>(); }
inline TOURNAMENT_INFO& cup() { return tournaments().tournamentInfo; }
inline LEAGUE_TOURNAMENT_INFO& league() { return tournaments()._leagueTournamentInfo; }
inline FinalTournamentInfo& finals() { return tournaments()._finalTournamentInfo; }

// The requests that choose a group by themselves send nothing until the bracket is known.
namespace NetworkProcess {

net::Sent Send_CG_TOURNAMENT_PLAYER_INFO();
net::Sent Send_CG_TOURNAMENT_MATCHTABLE_INFO(int32_t stage);  // also asks for the player's own info
net::Sent Send_CG_TOURNAMENT_MATCHTABLE_IN_GROUP(int32_t stage, int32_t group);
net::Sent Send_CG_TOURNAMENT_MATCHTABLE_IN_GROUP();  // the player's group; for a player who is out, the first
// The group that was shown last; leads to the lobby after a replay.
net::Sent Send_CG_TOURNAMENT_MATCHTABLE_IN_GROUP_LAST();
net::Sent Send_CG_TOURNAMENT_MATCHTABLE_IN_GROUP_MY_PLAYER();  // the group of the match that was just played

net::Sent Send_CG_LEAGUE_TOURNAMENT_PLAYER_INFO();
net::Sent Send_CG_LEAGUE_TOURNAMENT_MATCHTABLE_INFO(int32_t stage);  // also asks for the player's own info
net::Sent Send_CG_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP(int32_t stage, int32_t group,
                                                        int32_t tournamentGroupNumber);
net::Sent Send_CG_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP_MY_PLAYER();
net::Sent Send_CG_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP_LAST();

net::Sent Send_CG_FINAL_TOURNAMENT_INFO();
net::Sent Send_CG_FINAL_TOURNAMENT_PLAYER_INFO();

net::Sent Send_CG_HALL_OF_FAME_REWARD(int64_t accountSeq, int32_t tournamentID);

}  // namespace NetworkProcess
