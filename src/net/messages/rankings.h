// Rankings and their rewards.
#pragma once

#include "data/records/mail_records.h"
#include "data/records/match_history.h"
#include "data/records/mode_presets.h"
#include "data/records/season_schedules.h"
#include "data/records/user_account.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_USE_RANK_REWARD_LADDER : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_USE_RANK_REWARD_LADDER;
  P_CG_USE_RANK_REWARD_LADDER() { type = ID; }
};

struct P_CG_USE_RANK_SHIELD_LADDER : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_USE_RANK_SHIELD_LADDER;
  P_CG_USE_RANK_SHIELD_LADDER() { type = ID; }
  bool useMembership = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(useMembership);
  }
};

struct P_CG_UPDATE_RANK_LADDER_GRADE : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_UPDATE_RANK_LADDER_GRADE;
  P_CG_UPDATE_RANK_LADDER_GRADE() { type = ID; }
};

struct P_CG_USER_DAMAGE_LADDER_INFO : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_USER_DAMAGE_LADDER_INFO;
  P_CG_USER_DAMAGE_LADDER_INFO() { type = ID; }
};

struct P_CG_USER_DAMAGE_LADDER_REWARD : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_USER_DAMAGE_LADDER_REWARD;
  P_CG_USER_DAMAGE_LADDER_REWARD() { type = ID; }
};

struct P_CG_REFRESH_LADDER_RANK_SCHEDULE : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_REFRESH_LADDER_RANK_SCHEDULE;
  P_CG_REFRESH_LADDER_RANK_SCHEDULE() { type = ID; }
};

struct P_CG_HALL_OF_FAME_REWARD_LIST : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_HALL_OF_FAME_REWARD_LIST;
  P_CG_HALL_OF_FAME_REWARD_LIST() { type = ID; }
  int64_t accountSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(accountSeq);
  }
};

struct P_CG_HALL_OF_FAME_REWARD : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_HALL_OF_FAME_REWARD;
  P_CG_HALL_OF_FAME_REWARD() { type = ID; }
  int64_t accountSeq = 0;
  int32_t tournamentID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(accountSeq, tournamentID);
  }
};

struct P_GC_USE_RANK_REWARD_LADDER : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_USE_RANK_REWARD_LADDER;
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
    PACKET_BASE::fields(f);
    FIELDS(success, ladderType, season, seasonStartTime, grade, round, rank, score, peopleCount, gameRecord,
           userMailInfo);
  }
};

struct P_GC_USE_RANK_SHIELD_LADDER : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_USE_RANK_SHIELD_LADDER;
  USER_GAME_RECORD gameRecord;
  WALLET_INFO userWalletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(gameRecord, userWalletInfo);
  }
};

struct P_GC_UPDATE_RANK_LADDER_GRADE : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_UPDATE_RANK_LADDER_GRADE;
  USER_GAME_RECORD gameRecord;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(gameRecord);
  }
};

struct P_GC_USER_DAMAGE_LADDER_INFO : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_USER_DAMAGE_LADDER_INFO;
  USER_DAMAGE_LADDER_INFO info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

struct P_GC_USER_DAMAGE_LADDER_REWARD : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_USER_DAMAGE_LADDER_REWARD;
  int32_t success = 0;
  int32_t season = 0;
  int64_t rank = 0;
  int64_t score = 0;
  USER_DAMAGE_LADDER_INFO info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(success, season, rank, score, info);
  }
};

struct P_GC_REFRESH_LADDER_RANK_SCHEDULE : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_REFRESH_LADDER_RANK_SCHEDULE;
  std::array<LADDER_SCHEDULE_INFO, 10> geniusSchedule;
  std::array<LADDER_SCHEDULE_INFO, 4> newbieSchedule;
  std::array<LADDER_SCHEDULE_INFO, 14> damageSchedule;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(geniusSchedule, newbieSchedule, damageSchedule);
  }
};

struct P_GC_HALL_OF_FAME_REWARD_LIST : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_HALL_OF_FAME_REWARD_LIST;
  int32_t listCount = 0;
  std::vector<int32_t> rewardList;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(listCount);
    f.counted(rewardList, listCount);
  }
};

struct P_GC_HALL_OF_FAME_REWARD : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_HALL_OF_FAME_REWARD;
  int32_t tournamentID = 0;
  USER_MAIL_INFO rewardMailInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(tournamentID, rewardMailInfo);
  }
};
