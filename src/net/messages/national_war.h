// The war of nations.
#pragma once

#include "data/records/league_records.h"
#include "data/records/match_history.h"
#include "data/records/user_account.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_USER_NATION_CHANGE : net::Request<Packet_CG::CG_USER_NATION_CHANGE> {
  int32_t mcc = -1;
  int64_t accountSeq = 0;
  void fields(auto&& f) { FIELDS(mcc, accountSeq); }
};

struct P_GC_NTF_WAR_STATE : net::Message<Packet_GC::GC_NTF_WAR_STATE> {
  int32_t season_id = 0;
  int32_t state = 0;
  void fields(auto&& f) { FIELDS(season_id, state); }
};

struct P_GC_INTERLEAGUE_NATION_SELECT : net::Message<Packet_GC::GC_INTERLEAGUE_NATION_SELECT> {
  USER_INTER_LEAGUE_DATA _interleague_data;
  void fields(auto&& f) { FIELDS(_interleague_data); }
};

struct P_GC_INTERLEAGUE_NATION_CHANGE : net::Message<Packet_GC::GC_INTERLEAGUE_NATION_CHANGE> {
  USER_INTER_LEAGUE_DATA _interleague_data;
  WALLET_INFO walletInfo;
  void fields(auto&& f) { FIELDS(_interleague_data, walletInfo); }
};

struct P_GC_INTERLEAGUE_RECORD_UPDATED : net::Message<Packet_GC::GC_INTERLEAGUE_RECORD_UPDATED> {
  USER_INTER_LEAGUE_DATA _interleague_data;
  void fields(auto&& f) { FIELDS(_interleague_data); }
};

struct P_GC_INTERLEAGUE_INFO : net::Message<Packet_GC::GC_INTERLEAGUE_INFO> {
  interleague_info data;
  void fields(auto&& f) { FIELDS(data); }
};

struct P_GC_INTERLEAGUE_NEW_NATION_RANKING : net::Message<Packet_GC::GC_INTERLEAGUE_NEW_NATION_RANKING> {
  std::array<interleague_nation_ranking, 16> data;
  void fields(auto&& f) { FIELDS(data); }
};
