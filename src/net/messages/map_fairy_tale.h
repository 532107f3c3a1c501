// The fairy-tale map.
#pragma once

#include "data/records/theme_map_records.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_USE_SPECIAL_ABILITY_FAIRY_TALE : net::Request<Packet_CG::CG_USE_SPECIAL_ABILITY_FAIRY_TALE> {
  int32_t abilityId = 0;
  void fields(auto&& f) { FIELDS(abilityId); }
};

struct P_GC_SUGGEST_AUTO_MOVE_DICE_FAIRY_TALE
    : net::MatchMessage<Packet_GC::GC_SUGGEST_AUTO_MOVE_DICE_FAIRY_TALE> {
  int32_t suggestAutoMoveDice = 0;
  void fields(auto&& f) { FIELDS(suggestAutoMoveDice); }
};

struct P_GC_MOVE_FORWARD_FAIRY_TALE : net::MatchMessage<Packet_GC::GC_MOVE_FORWARD_FAIRY_TALE> {
  int32_t version = 0;
  int32_t fakeStep = 0;
  int32_t step = 0;
  int32_t causeType = 0;
  void fields(auto&& f) { FIELDS(version, fakeStep, step, causeType); }
};

struct P_GC_MOVE_TELEPORT_FAIRY_TALE : net::MatchMessage<Packet_GC::GC_MOVE_TELEPORT_FAIRY_TALE> {
  int32_t version = 0;
  int32_t blockId = 0;
  int32_t causeType = 0;
  void fields(auto&& f) { FIELDS(version, blockId, causeType); }
};

struct P_GC_ACTIVE_FAIRY_TALE_BLOCK : net::MatchMessage<Packet_GC::GC_ACTIVE_FAIRY_TALE_BLOCK> {
  int32_t version = 0;
  int32_t id = 0;
  bool isActive = false;
  int32_t abilityId = 0;
  void fields(auto&& f) { FIELDS(version, id, isActive, abilityId); }
};

struct P_GC_LEVEL_UP_FAIRY_TALE_BLOCKS : net::MatchMessage<Packet_GC::GC_LEVEL_UP_FAIRY_TALE_BLOCKS> {
  int32_t version = 0;
  std::array<PACKET_LEVEL_UP_FAIRY_TALE_BLOCK, 7> blocks;
  void fields(auto&& f) { FIELDS(version, blocks); }
};

struct P_GC_USE_SPECIAL_ABILITY_FAIRY_TALE : net::MatchMessage<Packet_GC::GC_USE_SPECIAL_ABILITY_FAIRY_TALE> {
  int32_t abilityId = 0;
  int32_t usedGameCycle = 0;
  void fields(auto&& f) { FIELDS(abilityId, usedGameCycle); }

  bool IsValid() const { return abilityId != -1 && usedGameCycle != -1; }
};

struct P_GC_FAIRY_TALE_CONTINUE_INFO : net::MatchMessage<Packet_GC::GC_FAIRY_TALE_CONTINUE_INFO> {
  PACKET_FAIRY_TALE_CHARACTER character;
  PACKET_FAIRY_TALE_BLOCKS blocks;
  PACKET_FAIRY_TALE_SPECIAL_ABILITY_DATA abilityData;
  void fields(auto&& f) { FIELDS(character, blocks, abilityData); }
};
