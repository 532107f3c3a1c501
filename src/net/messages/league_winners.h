// Who has won the groups of a grade in the last league tournament.
#pragma once

#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_GC_LEAGUE_TOURNAMENT_WINNER : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_LEAGUE_TOURNAMENT_WINNER;
  int32_t rankLadderGrade = 0;
  std::array<int64_t, 512> accountSeq{};  // in the order of the groups
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(rankLadderGrade, accountSeq);
  }
};
