// A raid's points, a breakthrough that raises the stake on any map, and the rage of Dr. X.
#pragma once

#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_GC_GUILD_RAID_PLAY_INFO : net::MatchMessage<Packet_GC::GC_GUILD_RAID_PLAY_INFO> {
  int64_t achieveCurrency = 0;
  int32_t boosLevel = 0;
  void fields(auto&& f) { FIELDS(achieveCurrency, boosLevel); }
};

struct P_GC_MODIFY_BREAK_THROUGH_VEY : net::MatchMessage<Packet_GC::GC_MODIFY_BREAK_THROUGH_VEY> {
  int32_t breakThroughValue = 0;
  void fields(auto&& f) { FIELDS(breakThroughValue); }
};

struct P_GC_UPDATE_RAGE_GAUGE : net::MatchMessage<Packet_GC::GC_UPDATE_RAGE_GAUGE> {
  std::array<int32_t, 2> rageGauges{};
  int32_t curApplyTeam = 0;
  int32_t curRageStep = 0;
  void fields(auto&& f) { FIELDS(rageGauges, curApplyTeam, curRageStep); }
};
