// Rankings and their rewards.
#pragma once

#include "data/records/mail_records.h"
#include "data/records/match_history.h"
#include "data/records/mode_presets.h"
#include "data/records/season_schedules.h"
#include "data/records/user_account.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_USE_RANK_REWARD_LADDER : net::Claim<Packet_CG::CG_USE_RANK_REWARD_LADDER> {};

struct P_CG_USE_RANK_SHIELD_LADDER : net::Request<Packet_CG::CG_USE_RANK_SHIELD_LADDER> {
  bool useMembership = false;
  void fields(auto&& f) { FIELDS(useMembership); }
};

struct P_CG_UPDATE_RANK_LADDER_GRADE : net::Request<Packet_CG::CG_UPDATE_RANK_LADDER_GRADE> {};

struct P_CG_USER_DAMAGE_LADDER_INFO : net::Question<Packet_CG::CG_USER_DAMAGE_LADDER_INFO> {};

struct P_CG_USER_DAMAGE_LADDER_REWARD : net::Claim<Packet_CG::CG_USER_DAMAGE_LADDER_REWARD> {};

struct P_CG_REFRESH_LADDER_RANK_SCHEDULE : net::Question<Packet_CG::CG_REFRESH_LADDER_RANK_SCHEDULE> {};

struct P_CG_HALL_OF_FAME_REWARD_LIST : net::Question<Packet_CG::CG_HALL_OF_FAME_REWARD_LIST> {
  int64_t accountSeq = 0;
  void fields(auto&& f) { FIELDS(accountSeq); }
};

struct P_CG_HALL_OF_FAME_REWARD : net::Claim<Packet_CG::CG_HALL_OF_FAME_REWARD> {
  int64_t accountSeq = 0;
  int32_t tournamentID = 0;
  void fields(auto&& f) { FIELDS(accountSeq, tournamentID); }
};

struct P_GC_USE_RANK_REWARD_LADDER : net::Message<Packet_GC::GC_USE_RANK_REWARD_LADDER> {
  int32_t success = 0;
  int32_t ladderType = 0;
  int32_t season = 0;
  int32_t seasonStartTime = 0;
  int32_t grade = 0;
  int32_t round = 0;
  int64_t rank = 0;
  int64_t score = 0;
  int64_t peopleCount = 0;
  USER_GAME_RECORD gameRecord;
  std::array<USER_MAIL_INFO, 5> userMailInfo;
  void fields(auto&& f) {
    FIELDS(success, ladderType, season, seasonStartTime, grade, round, rank, score, peopleCount, gameRecord,
           userMailInfo);
  }
};

struct P_GC_USE_RANK_SHIELD_LADDER : net::Message<Packet_GC::GC_USE_RANK_SHIELD_LADDER> {
  USER_GAME_RECORD gameRecord;
  WALLET_INFO userWalletInfo;
  void fields(auto&& f) { FIELDS(gameRecord, userWalletInfo); }
};

struct P_GC_UPDATE_RANK_LADDER_GRADE : net::Message<Packet_GC::GC_UPDATE_RANK_LADDER_GRADE> {
  USER_GAME_RECORD gameRecord;
  void fields(auto&& f) { FIELDS(gameRecord); }
};

struct P_GC_USER_DAMAGE_LADDER_INFO : net::Message<Packet_GC::GC_USER_DAMAGE_LADDER_INFO> {
  USER_DAMAGE_LADDER_INFO info;
  void fields(auto&& f) { FIELDS(info); }
};

struct P_GC_USER_DAMAGE_LADDER_REWARD : net::Message<Packet_GC::GC_USER_DAMAGE_LADDER_REWARD> {
  int32_t success = 0;
  int32_t season = 0;
  int64_t rank = 0;
  int64_t score = 0;
  USER_DAMAGE_LADDER_INFO info;
  void fields(auto&& f) { FIELDS(success, season, rank, score, info); }
};

struct P_GC_REFRESH_LADDER_RANK_SCHEDULE : net::Message<Packet_GC::GC_REFRESH_LADDER_RANK_SCHEDULE> {
  std::array<LADDER_SCHEDULE_INFO, 10> geniusSchedule;
  std::array<LADDER_SCHEDULE_INFO, 4> newbieSchedule;
  std::array<LADDER_SCHEDULE_INFO, 14> damageSchedule;
  void fields(auto&& f) { FIELDS(geniusSchedule, newbieSchedule, damageSchedule); }
};

struct P_GC_HALL_OF_FAME_REWARD_LIST : net::Message<Packet_GC::GC_HALL_OF_FAME_REWARD_LIST> {
  int32_t listCount = 0;
  std::vector<int32_t> rewardList;
  void fields(auto&& f) {
    FIELDS(listCount);
    f.counted(rewardList, listCount);
  }
};

struct P_GC_HALL_OF_FAME_REWARD : net::Message<Packet_GC::GC_HALL_OF_FAME_REWARD> {
  int32_t tournamentID = 0;
  USER_MAIL_INFO rewardMailInfo;
  void fields(auto&& f) { FIELDS(tournamentID, rewardMailInfo); }
};
