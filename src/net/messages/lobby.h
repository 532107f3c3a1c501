// Players' records and levels, schedules and notices.
#pragma once

#include "data/records/account_progress.h"
#include "data/records/match_extras.h"
#include "data/records/match_history.h"
#include "data/records/research_records.h"
#include "data/records/tournament_records.h"
#include "data/records/user_account.h"
#include "data/records/user_equip.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_USE_APP_REVIEW : net::Request<Packet_CG::CG_USE_APP_REVIEW> {};

struct P_CG_USER_INFO : net::Question<Packet_CG::CG_USER_INFO> {
  int64_t guestAccID = 0;
  void fields(auto&& f) { FIELDS(guestAccID); }
};

struct P_CG_USER_DETAIL_INFO : net::Question<Packet_CG::CG_USER_DETAIL_INFO> {
  int64_t guestAccID = 0;
  void fields(auto&& f) { FIELDS(guestAccID); }
};

struct P_CG_UPDATE_USER_INFO : net::Setting<Packet_CG::CG_UPDATE_USER_INFO> {
  int32_t sex = 0;
  bool boast_reject_flag = false;
  bool spoint_reject_flag = false;
  bool picture_reject_flag = false;
  int32_t detail_info_type = 0;
  bool friend_search_flag = false;
  void fields(auto&& f) {
    FIELDS(sex, boast_reject_flag, spoint_reject_flag, picture_reject_flag, detail_info_type,
           friend_search_flag);
  }
};

struct P_CG_CHEAT_COMMAND : net::Request<Packet_CG::CG_CHEAT_COMMAND> {
  data::Text<257> command;
  void fields(auto&& f) { FIELDS(command); }
};

struct P_CG_SCHEDULE_INFO : net::Question<Packet_CG::CG_SCHEDULE_INFO> {};

struct P_GC_USER_GAMBLER_INFO : net::Message<Packet_GC::GC_USER_GAMBLER_INFO> {
  int64_t accountSeq = 0;
  USER_GAMBLER_INFO userGamblerInfo;
  void fields(auto&& f) { FIELDS(accountSeq, userGamblerInfo); }
};

struct P_GC_CHEAT_COMMAND : net::Message<Packet_GC::GC_CHEAT_COMMAND> {
  std::string command;  // at most 257 bytes
  void fields(auto&& f) {
    int32_t commandSize = std::ssize(command);
    data::Text<257> field = command;
    FIELDS(commandSize);
    FIELDS(field);
    if (f.reading) take(field, commandSize, f.at());
  }

 private:
  void take(const data::Text<257>& field, int32_t size, size_t at);
};

struct P_GC_NOTICE_CHAT : net::Message<Packet_GC::GC_NOTICE_CHAT> {
  std::string chatData;
  void fields(auto&& f) {
    int32_t chatSize = std::ssize(chatData);
    FIELDS(chatSize);
    f.text(chatData, chatSize);
  }
};

struct P_GC_USE_APP_REVIEW : net::Message<Packet_GC::GC_USE_APP_REVIEW> {
  USER_PRIVILEGE_INFO privilegeInfo;
  void fields(auto&& f) { FIELDS(privilegeInfo); }
};

struct P_GC_USER_INFO : net::Message<Packet_GC::GC_USER_INFO> {
  USER_INFO userInfo;
  USER_EQUIP_INFO equipInfo;
  USER_GAME_RECORD gameRecordInfo;
  std::array<USER_INTER_LEAGUE_DATA, 5> interleageuDatas;
  void fields(auto&& f) { FIELDS(userInfo, equipInfo, gameRecordInfo, interleageuDatas); }
};

struct P_GC_USER_DETAIL_INFO : net::Message<Packet_GC::GC_USER_DETAIL_INFO> {
  USER_INFO userInfo;
  USER_EQUIP_INFO equipInfo;
  USER_GAME_RECORD gameRecordInfo;
  USER_INTER_LEAGUE_DATA_RANK leagueDataWithRank;
  USER_GAMBLER_INFO gamblerInfo;
  USER_NOTE_INFO noteInfo;
  USER_BOOST_DATA boostData;
  void fields(auto&& f) {
    FIELDS(userInfo, equipInfo, gameRecordInfo, leagueDataWithRank, gamblerInfo, noteInfo, boostData);
  }
};

struct P_GC_USER_LEVEL_UP : net::Message<Packet_GC::GC_USER_LEVEL_UP> {
  int32_t level = 0;
  void fields(auto&& f) { FIELDS(level); }
};

struct P_GC_REFRESH_WEB_DATA : net::Message<Packet_GC::GC_REFRESH_WEB_DATA> {
  int32_t webRefreshType = 0;  // a Define::WEB_REFRESH_TYPE
  void fields(auto&& f) { FIELDS(webRefreshType); }
};

struct P_GC_UI_LOCK_INFO : net::Message<Packet_GC::GC_UI_LOCK_INFO> {
  std::array<bool, 38> isLock{};
  void fields(auto&& f) { FIELDS(isLock); }
};

struct P_GC_USER_GAMBLER_LEVEL_UP : net::Message<Packet_GC::GC_USER_GAMBLER_LEVEL_UP> {
  int32_t level = 0;
  USER_GAMBLER_INFO userGamblerInfo;
  void fields(auto&& f) { FIELDS(level, userGamblerInfo); }
};

struct P_GC_SCHEDULE_INFO : net::Message<Packet_GC::GC_SCHEDULE_INFO> {
  int32_t leagueTournamentMapID = 0;
  int32_t leagueTournamentCharacterSubCnt = 0;
  bool leagueTournamentStop = false;
  std::array<SCHEDULE_LEAGUE_TOURNAMENT_TIME_INFO, 5> leagueTournamentTimeInfos;
  SCHEDULE_TOURNAMENT_TIME_INFO tournamentTimeInfo;
  SCHEDULE_FINAL_TOURNAMENT_TIME_INFO finalTournamentTimeInfo;
  void fields(auto&& f) {
    FIELDS(leagueTournamentMapID, leagueTournamentCharacterSubCnt, leagueTournamentStop,
           leagueTournamentTimeInfos, tournamentTimeInfo, finalTournamentTimeInfo);
  }
};
