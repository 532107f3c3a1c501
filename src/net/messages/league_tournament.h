// League tournaments.
#pragma once

#include "data/records/tournament_records.h"
#include "data/records/user_account.h"
#include "data/records/user_equip.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_USER_LEAGUE_TOURNAMENT_EQUIP : net::Report<Packet_CG::CG_USER_LEAGUE_TOURNAMENT_EQUIP> {
  std::array<USER_TOURNAMENT_EQUIP_INFO, 3> equipInfo;
  void fields(auto&& f) { FIELDS(equipInfo); }
};

struct P_CG_USER_LEAGUE_TOURNAMENT_EQUIP_INFO
    : net::Question<Packet_CG::CG_USER_LEAGUE_TOURNAMENT_EQUIP_INFO> {};

struct P_CG_LEAGUE_TOURNAMENT_INFO : net::Question<Packet_CG::CG_LEAGUE_TOURNAMENT_INFO> {};

struct P_CG_LEAGUE_TOURNAMENT_PLAYER_INFO : net::Question<Packet_CG::CG_LEAGUE_TOURNAMENT_PLAYER_INFO> {};

struct P_CG_LEAGUE_TOURNAMENT_MATCHTABLE_INFO
    : net::Question<Packet_CG::CG_LEAGUE_TOURNAMENT_MATCHTABLE_INFO> {
  int32_t stage = 0;
  void fields(auto&& f) { FIELDS(stage); }
};

struct P_CG_LEAGUE_TOURNAMENT_APPLY : net::Request<Packet_CG::CG_LEAGUE_TOURNAMENT_APPLY> {};

struct P_CG_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP
    : net::Request<Packet_CG::CG_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP> {
  int32_t stage = 0;
  int32_t group = 0;
  int32_t tournamentGroupNumber = 0;
  void fields(auto&& f) { FIELDS(stage, group, tournamentGroupNumber); }
};

struct P_CG_LEAGUE_TOURNAMENT_WINNER : net::Request<Packet_CG::CG_LEAGUE_TOURNAMENT_WINNER> {
  int32_t rankLadderGrade = 0;
  void fields(auto&& f) { FIELDS(rankLadderGrade); }
};

struct P_CG_LEAGUE_TOURNAMENT_GET_OPPONENT : net::Question<Packet_CG::CG_LEAGUE_TOURNAMENT_GET_OPPONENT> {
  int32_t tournamentGroupNumber = 0;
  void fields(auto&& f) { FIELDS(tournamentGroupNumber); }
};

struct P_CC_LEAGUE_TOURNAMENT_GET_CHARACTER_INFO
    : net::Question<Packet_CG::CG_LEAGUE_TOURNAMENT_GET_CHARACTER_INFO> {
  int32_t tournamentGroupNumber = 0;
  void fields(auto&& f) { FIELDS(tournamentGroupNumber); }
};

struct P_CG_LEAGUE_TOURNAMENT_RANK_LADDER_INFO
    : net::Question<Packet_CG::CG_LEAGUE_TOURNAMENT_RANK_LADDER_INFO> {};

struct P_GC_USER_LEAGUE_TOURNAMENT_EQUIP : net::Message<Packet_GC::GC_USER_LEAGUE_TOURNAMENT_EQUIP> {};

struct P_GC_USER_LEAGUE_TOURNAMENT_EQUIP_INFO
    : net::Message<Packet_GC::GC_USER_LEAGUE_TOURNAMENT_EQUIP_INFO> {
  std::array<USER_TOURNAMENT_EQUIP_INFO, 3> equipInfo;
  void fields(auto&& f) { FIELDS(equipInfo); }
};

struct P_GC_LEAGUE_TOURNAMENT_INFO : net::Message<Packet_GC::GC_LEAGUE_TOURNAMENT_INFO> {
  data::Text<32> tournamentID;
  int32_t state = 0;
  int32_t stage = 0;
  int32_t maxPlayerCount = 0;
  int32_t maxStageCount = 0;
  int32_t mapID = 0;
  int32_t characterSubCnt = 0;
  int32_t limitMode = 0;
  int64_t timestampForRegistrationBegin = 0;
  int64_t timestampForRegistrationEnd = 0;
  int64_t timestampForDoingMatchBegin = 0;
  int64_t timestampForDoingMatchEnd = 0;
  int64_t timestampForShowResultBegin = 0;
  int64_t timestampForShowResultEnd = 0;
  std::array<int64_t, 4> timestampForStageBegin{};
  std::array<int32_t, 4> timeForWaiting{};
  std::array<int64_t, 4> timestampForStageEnd{};
  void fields(auto&& f) {
    FIELDS(tournamentID, state, stage, maxPlayerCount, maxStageCount, mapID, characterSubCnt, limitMode,
           timestampForRegistrationBegin, timestampForRegistrationEnd, timestampForDoingMatchBegin,
           timestampForDoingMatchEnd, timestampForShowResultBegin, timestampForShowResultEnd,
           timestampForStageBegin, timeForWaiting, timestampForStageEnd);
  }
};

struct P_GC_LEAGUE_TOURNAMENT_PLAYER_INFO : net::Message<Packet_GC::GC_LEAGUE_TOURNAMENT_PLAYER_INFO> {
  int32_t tindex = -1;
  bool isApplyed = false;
  int32_t group = 0;
  int32_t stage = 0;
  int32_t matchResult = 0;
  int32_t ladderGrade = 0;
  int32_t tournamentGroupNumber = 0;
  int64_t rank = 0;
  int64_t peopleCount = 0;
  void fields(auto&& f) {
    FIELDS(tindex, isApplyed, group, stage, matchResult, ladderGrade, tournamentGroupNumber, rank,
           peopleCount);
  }
};

struct P_GC_LEAGUE_TOURNAMENT_MATCHTABLE_INFO
    : net::Message<Packet_GC::GC_LEAGUE_TOURNAMENT_MATCHTABLE_INFO> {
  int32_t tournamentGroupNumber = 0;
  int32_t groupCount = 0;
  int32_t playernumInGroup = 0;
  bool isPlayingGame = false;
  void fields(auto&& f) { FIELDS(tournamentGroupNumber, groupCount, playernumInGroup, isPlayingGame); }
};

struct P_GC_LEAGUE_TOURNAMENT_NOTICE_DEFAULT_WIN
    : net::Message<Packet_GC::GC_LEAGUE_TOURNAMENT_NOTICE_DEFAULT_WIN> {
  int32_t state = 0;
  int32_t stage = 0;
  bool haveDefaultWin = false;
  void fields(auto&& f) { FIELDS(state, stage, haveDefaultWin); }
};

struct P_GC_LEAGUE_TOURNAMENT_NOTICE_WINNER : net::Message<Packet_GC::GC_LEAGUE_TOURNAMENT_NOTICE_WINNER> {
  int64_t accountSeq = 0;
  data::Name nickName;
  int64_t guildSeq = 0;
  data::Name guildName;
  void fields(auto&& f) { FIELDS(accountSeq, nickName, guildSeq, guildName); }
};

struct P_GC_LEAGUE_TOURNAMENT_APPLY : net::Message<Packet_GC::GC_LEAGUE_TOURNAMENT_APPLY> {
  bool result = false;
  int32_t ladderGrade = 0;
  int64_t rank = 0;
  int64_t peopleCount = 0;
  WALLET_INFO walletInfo;
  void fields(auto&& f) { FIELDS(result, ladderGrade, rank, peopleCount, walletInfo); }
};

struct P_GC_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP
    : net::Message<Packet_GC::GC_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP> {
  int32_t tournamentGroupNumber = 0;
  int32_t group = 0;
  std::array<USER_TOURNAMENT_PLAYER_INFO, 8> players;
  int32_t playernumInGroup = 0;
  int32_t beginStage = 0;
  void fields(auto&& f) { FIELDS(tournamentGroupNumber, group, players, playernumInGroup, beginStage); }
};

// The winners of the groups of a grade in the last tournament.
struct P_GC_LEAGUE_TOURNAMENT_WINNER : net::Message<Packet_GC::GC_LEAGUE_TOURNAMENT_WINNER> {
  int32_t rankLadderGrade = 0;
  std::array<int64_t, 512> accountSeq{};  // in the order of the groups
  void fields(auto&& f) { FIELDS(rankLadderGrade, accountSeq); }
};

struct P_GC_LEAGUE_TOURNAMENT_GET_OPPONENT : net::Message<Packet_GC::GC_LEAGUE_TOURNAMENT_GET_OPPONENT> {
  int64_t accountSeq = 0;
  int32_t characterID = 0;
  int32_t characterGrade = 0;
  int32_t characterExp = 0;
  int32_t stage = 0;
  void fields(auto&& f) { FIELDS(accountSeq, characterID, characterGrade, characterExp, stage); }
};

struct P_GC_LEAGUE_TOURNAMENT_GET_CHARACTER_INFO
    : net::Message<Packet_GC::GC_LEAGUE_TOURNAMENT_GET_CHARACTER_INFO> {
  int64_t leftAccountSeq = 0;
  int32_t leftCharacterID = 0;
  int32_t leftCharacterGrade = 0;
  int32_t leftCharacterExp = 0;
  int64_t rightAccountSeq = 0;
  int32_t rightCharacterID = 0;
  int32_t rightCharacterGrade = 0;
  int32_t rightCharacterExp = 0;
  void fields(auto&& f) {
    FIELDS(leftAccountSeq, leftCharacterID, leftCharacterGrade, leftCharacterExp, rightAccountSeq,
           rightCharacterID, rightCharacterGrade, rightCharacterExp);
  }
};

struct P_GC_LEAGUE_TOURNAMENT_RANK_LADDER_INFO
    : net::Message<Packet_GC::GC_LEAGUE_TOURNAMENT_RANK_LADDER_INFO> {
  int32_t tournamentGroupNumber = 0;
  void fields(auto&& f) { FIELDS(tournamentGroupNumber); }
};

struct P_GC_LEAGUE_TOURNAMENT_CANCEL : net::Message<Packet_GC::GC_LEAGUE_TOURNAMENT_CANCEL> {
  data::Text<32> tournamentID;
  void fields(auto&& f) { FIELDS(tournamentID); }
};
