// Joining the room of one's team to watch it.
#pragma once

#include "data/records/account_progress.h"
#include "data/records/guild_records.h"
#include "data/records/match_extras.h"
#include "data/records/match_history.h"
#include "data/records/match_player.h"
#include "data/records/research_records.h"
#include "data/records/room_records.h"
#include "data/records/user_account.h"
#include "data/records/user_equip.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_JOIN_DIRECT_ROOM : net::Request<Packet_CG::CG_JOIN_DIRECT_ROOM> {};

struct P_GC_JOIN_DIRECT_ROOM : net::Message<Packet_GC::GC_JOIN_DIRECT_ROOM> {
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
