// Jackpot tickets.
#pragma once

#include "data/records/jackpot_records.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_REFRESH_JACKPOT_INFO : net::Question<Packet_CG::CG_REFRESH_JACKPOT_INFO> {};

struct P_CG_JACKPOT_BUY : net::Request<Packet_CG::CG_JACKPOT_BUY> {};

struct P_CG_JACKPOT_RECEIVE_HISTORY_REWARD : net::Claim<Packet_CG::CG_JACKPOT_RECEIVE_HISTORY_REWARD> {
  int32_t season = 0;
  void fields(auto&& f) { FIELDS(season); }
};

struct P_GC_REFRESH_JACKPOT_INFO : net::Message<Packet_GC::GC_REFRESH_JACKPOT_INFO> {
  USER_JACKPOT_INFO _info;
  int64_t _accumedVey = 0;
  void fields(auto&& f) { FIELDS(_info, _accumedVey); }
};

struct P_GC_JACKPOT_BUY : net::Message<Packet_GC::GC_JACKPOT_BUY> {
  USER_JACKPOT_INFO _info;
  JACKPOT_INFO _jackpot;
  int64_t _accumedVey = 0;
  void fields(auto&& f) { FIELDS(_info, _jackpot, _accumedVey); }
};

struct P_GC_JACKPOT_RECEIVE_HISTORY_REWARD : net::Message<Packet_GC::GC_JACKPOT_RECEIVE_HISTORY_REWARD> {
  int32_t season = 0;
  void fields(auto&& f) { FIELDS(season); }
};
