// The team tag match.
#pragma once

#include "data/records/account_progress.h"
#include "data/records/guild_records.h"
#include "data/records/item_base.h"
#include "data/records/match_extras.h"
#include "data/records/match_history.h"
#include "data/records/match_player.h"
#include "data/records/research_records.h"
#include "data/records/room_records.h"
#include "data/records/team_tag_records.h"
#include "data/records/user_account.h"
#include "data/records/user_equip.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_SCHEDULE_TEAM_TAG_TOURNAMENT : net::Question<Packet_CG::CG_SCHEDULE_TEAM_TAG_TOURNAMENT> {};

struct P_CG_TEAM_TAG_TOURNAMENT_USER_INFO : net::Question<Packet_CG::CG_TEAM_TAG_TOURNAMENT_USER_INFO> {
  int32_t _flag = -1;
  void fields(auto&& f) { FIELDS(_flag); }
};

struct P_CG_TEAM_TAG_TOURNAMENT_APPLY : net::Request<Packet_CG::CG_TEAM_TAG_TOURNAMENT_APPLY> {};

struct P_CG_TEAM_TAG_TOURNAMENT_GROUP_INFO : net::Question<Packet_CG::CG_TEAM_TAG_TOURNAMENT_GROUP_INFO> {
  int32_t _flag = 0;
  int32_t _groupID = -1;
  void fields(auto&& f) { FIELDS(_flag, _groupID); }
};

struct P_CG_TEAM_TAG_TOURNAMENT_EQUIP : net::Report<Packet_CG::CG_TEAM_TAG_TOURNAMENT_EQUIP> {
  USER_TOURNAMENT_EQUIP_INFO _equipInfo;
  void fields(auto&& f) { FIELDS(_equipInfo); }
};

struct P_CG_TEAM_TAG_TOURNAMENT_EQUIP_INFO : net::Question<Packet_CG::CG_TEAM_TAG_TOURNAMENT_EQUIP_INFO> {};

struct P_CG_TEAM_TAG_TOURNAMENT_REWARD : net::Claim<Packet_CG::CG_TEAM_TAG_TOURNAMENT_REWARD> {};

struct P_CG_JOIN_TEAM_TAG_ROOM : net::Request<Packet_CG::CG_JOIN_TEAM_TAG_ROOM> {
  int32_t groupId = -1;
  void fields(auto&& f) { FIELDS(groupId); }
};

struct P_GC_JOIN_TEAM_TAG_ROOM : net::Message<Packet_GC::GC_JOIN_TEAM_TAG_ROOM> {
  TEAM_TAG_TOURNAMENT_GROUP_INFO _info;
  void fields(auto&& f) { FIELDS(_info); }
};

struct P_GC_SCHEDULE_TEAM_TAG_TOURNAMENT : net::Message<Packet_GC::GC_SCHEDULE_TEAM_TAG_TOURNAMENT> {
  TEAM_TAG_INFO _teamTagInfo;
  void fields(auto&& f) { FIELDS(_teamTagInfo); }
};

struct P_GC_TEAM_TAG_TOURNAMENT_USER_INFO : net::Message<Packet_GC::GC_TEAM_TAG_TOURNAMENT_USER_INFO> {
  int32_t _flag = -1;
  TEAM_TAG_USER_INFO _info;
  void fields(auto&& f) { FIELDS(_flag, _info); }
};

struct P_GC_TEAM_TAG_TOURNAMENT_GROUP_INFO : net::Message<Packet_GC::GC_TEAM_TAG_TOURNAMENT_GROUP_INFO> {
  int32_t _flag = -1;
  TEAM_TAG_TOURNAMENT_GROUP_INFO _info;
  void fields(auto&& f) { FIELDS(_flag, _info); }
};

struct P_GC_TEAM_TAG_TOURNAMENT_REWARD : net::Message<Packet_GC::GC_TEAM_TAG_TOURNAMENT_REWARD> {
  std::array<ITEM_BASE, 5> _rewardInfo;
  void fields(auto&& f) { FIELDS(_rewardInfo); }
};

struct P_GC_TEAM_TAG_TOURNAMENT_NOTICE_DEFAULT_WIN
    : net::Message<Packet_GC::GC_TEAM_TAG_TOURNAMENT_NOTICE_DEFAULT_WIN> {};

struct P_GC_TEAM_TAG_TOURNAMENT_APPLY : net::Message<Packet_GC::GC_TEAM_TAG_TOURNAMENT_APPLY> {
  bool _result = false;
  WALLET_INFO _walletInfo;
  bool tellsWallet() const { return _result; }
  void fields(auto&& f) { FIELDS(_result, _walletInfo); }
};

struct P_GC_USER_TEAM_TAG_TOURNAMENT_EQUIP : net::Message<Packet_GC::GC_USER_TEAM_TAG_TOURNAMENT_EQUIP> {};

struct P_GC_USER_TEAM_TAG_TOURNAMENT_EQUIP_INFO
    : net::Message<Packet_GC::GC_USER_TEAM_TAG_TOURNAMENT_EQUIP_INFO> {
  USER_TOURNAMENT_EQUIP_INFO _equipInfo;
  void fields(auto&& f) { FIELDS(_equipInfo); }
};

// --- the match that one's team plays

struct TeamMatchStart : PACKET_BASE {
  int32_t result = 0;
  int64_t startMoney = 0;
  int64_t gameMoney = 0;
  int32_t multiplyValue = 0;
  std::array<int32_t, 4> warGroupID{};
  ROOM_INFO roomInfo;
  std::array<USER_INFO, 4> userInfo;
  std::array<USER_EQUIP_INFO, 4> equipInfo;
  std::array<USER_PLAY_INFO, 4> playInfo;
  std::array<USER_GAME_RECORD, 4> gameRecordInfo;
  std::array<USER_GUILD_INFO, 4> guildInfo;
  std::array<USER_GAMBLER_INFO, 4> gamblerInfo;
  std::array<USER_NOTE_INFO, 4> noteInfo;
  std::array<USER_BOOST_DATA, 4> boostData;
  void fields(auto&& f) {
    FIELDS(result, startMoney, gameMoney, multiplyValue, warGroupID, roomInfo, userInfo, equipInfo, playInfo,
           gameRecordInfo, guildInfo, gamblerInfo, noteInfo, boostData);
  }
};

struct P_GC_TEAM_TAG_GAME_START : net::Message<Packet_GC::GC_TEAM_TAG_GAME_START, TeamMatchStart> {
  int64_t sendUser = 0;
  void fields(auto&& f) {
    FIELDS(sendUser);
    TeamMatchStart::fields(f);
  }
};

// Goes straight into it: to the player's seat, or to watch.
struct P_CG_JOIN_DIRECT_ROOM : net::Request<Packet_CG::CG_JOIN_DIRECT_ROOM> {};
struct P_GC_JOIN_DIRECT_ROOM : net::Message<Packet_GC::GC_JOIN_DIRECT_ROOM, TeamMatchStart> {};
