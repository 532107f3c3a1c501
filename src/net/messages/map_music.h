// The maps of concerts and musicals.
#pragma once

#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

// Declares the messages for concerts, hidden tracks and musicals as data with a visitor hook. Most
// take a packet id from their base, while the two hidden track structs derive from
// PACKET_GAME_BASE and name no id.
struct P_CG_SELECT_HIDDEN : net::Request<Packet_CG::CG_SELECT_HIDDEN> {
  int32_t selectIndex = 0;
  void fields(auto&& f) { FIELDS(selectIndex); }
};

struct P_GC_ON_CONCERT : net::MatchMessage<Packet_GC::GC_ON_CONCERT> {
  std::array<int32_t, 2> _concertAbilityID{};
  void fields(auto&& f) { FIELDS(_concertAbilityID); }
};

struct P_GC_SELECT_CONCERT_BLOCK : net::MatchMessage<Packet_GC::GC_SELECT_CONCERT_BLOCK> {
  // The size is fixed at 26, and slots that nobody fills stay 0.
  std::array<int32_t, 26> _excludeBlockList{};
  void fields(auto&& f) { FIELDS(_excludeBlockList); }
};

// With no id in its base, this type is not in the registration list of the source file.
struct P_GC_SELECT_HIDDEN_TRACK : PACKET_GAME_BASE {
  int64_t _selectPlayerId = 0;
  int32_t _selectHiddenTypeID = 0;
  void fields(auto&& f) { FIELDS(_selectPlayerId, _selectHiddenTypeID); }
};

struct P_GC_ACTIVE_HIDDEN_TRACK : PACKET_GAME_BASE {
  int32_t _activeHiddenTypeID = 0;
  void fields(auto&& f) { FIELDS(_activeHiddenTypeID); }
};

struct P_GC_UPDATE_MUSICAL_MISSION : net::MatchMessage<Packet_GC::GC_UPDATE_MUSICAL_MISSION> {
  int32_t missionId = 0;
  // The ids are 64-bit and the counts 32-bit, so the two sets of four stay separate arrays.
  std::array<int64_t, 4> playerId{};
  std::array<int32_t, 4> count{};
  void fields(auto&& f) { FIELDS(missionId, playerId, count); }
};

struct P_GC_UPDATE_MUSICAL_MAINACTOR : net::MatchMessage<Packet_GC::GC_UPDATE_MUSICAL_MAINACTOR> {
  // Both the previous and the main actor are sent, so a change can be read from this message
  // alone.
  int64_t preActorId = 0;
  int64_t mainActorId = 0;
  int32_t mainActorChangeTurn = 0;
  int32_t mainActorPremiumCount = 0;
  void fields(auto&& f) { FIELDS(preActorId, mainActorId, mainActorChangeTurn, mainActorPremiumCount); }
};
