// The tarot maps.
#pragma once

#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_SELECT_TAROT : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_SELECT_TAROT;
  P_CG_SELECT_TAROT() { type = ID; }
  int32_t tarotID = 0;
  int32_t targetBlockID = 0;
  int64_t targetPlayerID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(tarotID, targetBlockID, targetPlayerID);
  }
};

struct P_CG_SELECT_FOUR_TAROT : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_SELECT_FOUR_TAROT;
  P_CG_SELECT_FOUR_TAROT() { type = ID; }
  int32_t fourTarotID = 0;
  int32_t targetBlockID = 0;
  int64_t targetPlayerID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(fourTarotID, targetBlockID, targetPlayerID);
  }
};

struct P_GC_SELECT_TAROT : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_SELECT_TAROT;
  std::array<int32_t, 2> selectTarot{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(selectTarot);
  }
};

struct P_GC_ACTIVE_TAROT : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_ACTIVE_TAROT;
  int32_t activeTarotID = 0;
  int32_t midasPoint = 0;
  int32_t rebelPoint = 0;
  int32_t maxPoint = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(activeTarotID, midasPoint, rebelPoint, maxPoint);
  }
};

struct P_GC_SELECT_FOUR_TAROT : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_SELECT_FOUR_TAROT;
  std::array<int32_t, 2> selectFourTarot{};
  int32_t _causeId = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(selectFourTarot, _causeId);
  }
};

struct P_GC_ACTIVE_FOUR_TAROT : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_ACTIVE_FOUR_TAROT;
  int32_t activeFourTarotID = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(activeFourTarotID);
  }
};
