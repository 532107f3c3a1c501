// Tournaments.
#pragma once

#include "data/records/item_base.h"
#include "data/records/mail_records.h"
#include "data/records/tournament_records.h"
#include "data/records/user_equip.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

// Carries a tournament from registration to rewards as plain records without logic. The base of
// each type ties it to one packet id: Question, Request or Report on the P_CG side, Message on the
// P_GC side. Where a type has a body, its fields method hands the members to a visitor in the
// order listed, so a new member must join that list or the visitor will not see it. Lists are
// arrays of fixed length, visited in full whether or not their places are used.
struct P_CG_USER_TOURNAMENT_EQUIP : net::Report<Packet_CG::CG_USER_TOURNAMENT_EQUIP> {
  std::array<USER_TOURNAMENT_EQUIP_INFO, 4> equipInfo;
  void fields(auto&& f) { FIELDS(equipInfo); }
};

struct P_CG_USER_TOURNAMENT_EQUIP_INFO : net::Question<Packet_CG::CG_USER_TOURNAMENT_EQUIP_INFO> {
  // The braces set all four numbers to 0; without them a newly made message would hold
  // indeterminate values.
  std::array<int32_t, 4> stages{};
  void fields(auto&& f) { FIELDS(stages); }
};

struct P_CG_TOURNAMENT_INFO : net::Question<Packet_CG::CG_TOURNAMENT_INFO> {};

struct P_CG_TOURNAMENT_PLAYER_INFO : net::Question<Packet_CG::CG_TOURNAMENT_PLAYER_INFO> {};

struct P_CG_TOURNAMENT_MATCHTABLE_INFO : net::Question<Packet_CG::CG_TOURNAMENT_MATCHTABLE_INFO> {
  // The answer, P_GC_TOURNAMENT_MATCHTABLE_INFO, does not repeat the stage, so the asker has to
  // remember which one it asked about.
  int32_t stage = 0;
  void fields(auto&& f) { FIELDS(stage); }
};

struct P_CG_TOURNAMENT_APPLY : net::Request<Packet_CG::CG_TOURNAMENT_APPLY> {};

struct P_CG_TOURNAMENT_MATCHTABLE_IN_GROUP : net::Request<Packet_CG::CG_TOURNAMENT_MATCHTABLE_IN_GROUP> {
  // P_GC_TOURNAMENT_MATCHTABLE_IN_GROUP gives back the group but not this stage; it has a
  // beginStage instead.
  int32_t stage = 0;
  int32_t group = 0;
  void fields(auto&& f) { FIELDS(stage, group); }
};

struct P_CG_TOURNAMENT_WINNER : net::Request<Packet_CG::CG_TOURNAMENT_WINNER> {};

struct P_CG_TOURNAMENT_GET_OPPONENT : net::Question<Packet_CG::CG_TOURNAMENT_GET_OPPONENT> {};

struct P_CG_TOURNAMENT_TOP_RECORD : net::Request<Packet_CG::CG_TOURNAMENT_TOP_RECORD> {
  // Wider than the int32_t tournamentID of P_GC_TOURNAMENT_INFO: that id fits in here, but the way
  // back narrows it.
  int64_t lastTournamentID = 0;
  void fields(auto&& f) { FIELDS(lastTournamentID); }
};

// The type name has GETCHARACTER where the packet id and the answer have GET_CHARACTER, so a
// search for one spelling misses the other.
struct P_CG_TOURNAMENT_GETCHARACTER_INFO : net::Question<Packet_CG::CG_TOURNAMENT_GET_CHARACTER_INFO> {};

// Has no body: the packet id is all it tells.
struct P_GC_USER_TOURNAMENT_EQUIP : net::Message<Packet_GC::GC_USER_TOURNAMENT_EQUIP> {};

struct P_GC_USER_TOURNAMENT_EQUIP_INFO : net::Message<Packet_GC::GC_USER_TOURNAMENT_EQUIP_INFO> {
  std::array<USER_TOURNAMENT_EQUIP_INFO, 4> equipInfo;
  void fields(auto&& f) { FIELDS(equipInfo); }
};

struct P_GC_TOURNAMENT_INFO : net::Message<Packet_GC::GC_TOURNAMENT_INFO> {
  int32_t tournamentID = 0;
  int32_t maxPlayerCount = 0;
  int32_t maxStageCount = 0;
  int32_t state = 0;
  int32_t stage = 0;
  int32_t mapID = 0;
  int32_t characterSubCnt = 0;
  data::Text<32> sName;  // this and the next two are keys of the string tables
  data::Text<32> sDescription;
  data::Text<32> sRule;
  int64_t timestampForRegistrationBegin = 0;
  int64_t timestampForRegistrationEnd = 0;
  int64_t timestampForDoingMatchBegin = 0;
  int64_t timestampForDoingMatchEnd = 0;
  int64_t timestampForShowResultBegin = 0;
  int64_t timestampForShowResultEnd = 0;
  std::array<int64_t, 8> timestampForStageBegin{};
  std::array<int32_t, 8> timeForWaiting{};
  std::array<int64_t, 8> timestampForStageEnd{};
  // Nine rows of five items, 45 in all, while the stage arrays have eight places. Row 8 therefore
  // has no partner in timestampForStageBegin or stageGroups, and a loop over the rows must not
  // index those with the same counter.
  std::array<std::array<ITEM_BASE, 5>, 9> rewards;
  // Sixteen single bytes here, but one int32_t of the same name in P_GC_TOURNAMENT_WINNER, so
  // neither can be assigned to the other.
  std::array<uint8_t, 16> mcc{};
  std::array<int32_t, 8> stageGroups{};
  int32_t roundBettingType = 0;
  // An int32_t in spite of its prefix, as is timestampWinnerBettingStartRound; the begin and end
  // times are int64_t.
  int32_t timestampRoundBettingRound = 0;
  int64_t timestampRoundBettingStartBegin = 0;
  int64_t timestampRoundBettingStartEnd = 0;
  int64_t timestampRoundBettingResultBegin = 0;
  int64_t timestampRoundBettingResultEnd = 0;
  int32_t winnerBettingType = 0;
  int32_t timestampWinnerBettingStartRound = 0;
  int64_t timestampWinnerBettingStartBegin = 0;
  int64_t timestampWinnerBettingStartEnd = 0;
  int64_t timestampWinnerBettingResultBegin = 0;
  int64_t timestampWinnerBettingResultEnd = 0;
  void fields(auto&& f) {
    // The visit follows this list and not the declarations, so the two are kept in the same order
    // by hand.
    FIELDS(tournamentID, maxPlayerCount, maxStageCount, state, stage, mapID, characterSubCnt, sName,
           sDescription, sRule, timestampForRegistrationBegin, timestampForRegistrationEnd,
           timestampForDoingMatchBegin, timestampForDoingMatchEnd, timestampForShowResultBegin,
           timestampForShowResultEnd, timestampForStageBegin, timeForWaiting, timestampForStageEnd, rewards,
           mcc, stageGroups, roundBettingType, timestampRoundBettingRound, timestampRoundBettingStartBegin,
           timestampRoundBettingStartEnd, timestampRoundBettingResultBegin, timestampRoundBettingResultEnd,
           winnerBettingType, timestampWinnerBettingStartRound, timestampWinnerBettingStartBegin,
           timestampWinnerBettingStartEnd, timestampWinnerBettingResultBegin,
           timestampWinnerBettingResultEnd);
  }
};

struct P_GC_TOURNAMENT_PLAYER_INFO : net::Message<Packet_GC::GC_TOURNAMENT_PLAYER_INFO> {
  // Starts at -1, so an answer that was never filled in cannot be taken for index 0.
  int32_t tindex = -1;
  bool isApplyed = false;
  int32_t group = 0;
  int32_t stage = 0;
  int32_t matchResult = 0;
  void fields(auto&& f) { FIELDS(tindex, isApplyed, group, stage, matchResult); }
};

struct P_GC_TOURNAMENT_MATCHTABLE_INFO : net::Message<Packet_GC::GC_TOURNAMENT_MATCHTABLE_INFO> {
  int32_t groupCount = 0;
  int32_t playernumInGroup = 0;
  bool isPlayingGame = false;
  void fields(auto&& f) { FIELDS(groupCount, playernumInGroup, isPlayingGame); }
};

struct P_GC_TOURNAMENT_NOTICE_DEFAULT_WIN : net::Message<Packet_GC::GC_TOURNAMENT_NOTICE_DEFAULT_WIN> {
  int32_t state = 0;
  int32_t stage = 0;
  bool haveDefaultWin = false;
  void fields(auto&& f) { FIELDS(state, stage, haveDefaultWin); }
};

struct P_GC_TOURNAMENT_NOTICE_WINNER : net::Message<Packet_GC::GC_TOURNAMENT_NOTICE_WINNER> {
  int64_t accountSeq = 0;
  data::Name nickName;
  int64_t guildSeq = 0;
  data::Name guildName;
  void fields(auto&& f) { FIELDS(accountSeq, nickName, guildSeq, guildName); }
};

struct P_GC_TOURNAMENT_APPLY : net::Message<Packet_GC::GC_TOURNAMENT_APPLY> {
  bool result = false;
  void fields(auto&& f) { FIELDS(result); }
};

struct P_GC_TOURNAMENT_MATCHTABLE_IN_GROUP : net::Message<Packet_GC::GC_TOURNAMENT_MATCHTABLE_IN_GROUP> {
  int32_t group = 0;
  // Has eight places whatever playernumInGroup holds: with 5 there, fields still visits all eight.
  std::array<USER_TOURNAMENT_PLAYER_INFO, 8> players;
  int32_t playernumInGroup = 0;
  int32_t beginStage = 0;
  void fields(auto&& f) { FIELDS(group, players, playernumInGroup, beginStage); }
};

struct P_GC_TOURNAMENT_WINNER : net::Message<Packet_GC::GC_TOURNAMENT_WINNER> {
  int64_t accountSeq = 0;
  data::Name nickName;
  int32_t mcc = 0;
  int64_t guildSeq = 0;
  data::Name guildName;
  int32_t equiped_char_ID = 0;
  int32_t pin = 0;
  void fields(auto&& f) { FIELDS(accountSeq, nickName, mcc, guildSeq, guildName, equiped_char_ID, pin); }
};

struct P_GC_TOURNAMENT_GET_OPPONENT : net::Message<Packet_GC::GC_TOURNAMENT_GET_OPPONENT> {
  int64_t opponentSeq = 0;
  int32_t characterID = 0;
  int32_t characterGrade = 0;
  int32_t characterExp = 0;
  int32_t stage = 0;
  void fields(auto&& f) { FIELDS(opponentSeq, characterID, characterGrade, characterExp, stage); }
};

struct P_GC_TOURNAMENT_CANCEL : net::Message<Packet_GC::GC_TOURNAMENT_CANCEL> {
  int32_t tournamentID = 0;
  void fields(auto&& f) { FIELDS(tournamentID); }
};

struct P_GC_TOURNAMENT_TOP_RECORD : net::Message<Packet_GC::GC_TOURNAMENT_TOP_RECORD> {
  TOURNAMENT_TOP_RECORD record;
  void fields(auto&& f) { FIELDS(record); }
};

struct P_GC_TOURNAMENT_REWARD : net::Message<Packet_GC::GC_TOURNAMENT_REWARD> {
  // No count stands beside these five places, so an unused one can only be recognised by what its
  // record holds.
  std::array<USER_MAIL_INFO, 5> rewardMailInfo;
  void fields(auto&& f) { FIELDS(rewardMailInfo); }
};

struct P_GC_TOURNAMENT_GET_CHARACTER_INFO : net::Message<Packet_GC::GC_TOURNAMENT_GET_CHARACTER_INFO> {
  // Left and right have the same four values in the same order, written out flat, so a change to
  // one side needs its twin on the other and in fields.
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
