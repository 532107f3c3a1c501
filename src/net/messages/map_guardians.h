// The maps of the four guardians and the yellow dragon.
#pragma once

#include "data/records/theme_map_records.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_SELECT_BT_YELLOW_DRAGON : net::Request<Packet_CG::CG_SELECT_BT_YELLOW_DRAGON> {
  int32_t selectType = 0;
  int32_t selectGuardianType = 0;
  void fields(auto&& f) { FIELDS(selectType, selectGuardianType); }
};

struct P_CG_USE_GUARDIAN_ABILITY : net::Request<Packet_CG::CG_USE_GUARDIAN_ABILITY> {
  int32_t useAbilityId = 0;
  int32_t targetBlockId = 0;
  int64_t targetPlayerId = 0;
  void fields(auto&& f) { FIELDS(useAbilityId, targetBlockId, targetPlayerId); }
};

struct P_GC_SET_GUARDIAN_POINT : net::MatchMessage<Packet_GC::GC_SET_GUARDIAN_POINT> {
  std::array<GUARDIAN_BLOCK_POINT, 20> guardianBlockPoints;
  void fields(auto&& f) { FIELDS(guardianBlockPoints); }
};

struct P_GC_UPDATE_USER_GUARDIAN_POINT : net::MatchMessage<Packet_GC::GC_UPDATE_USER_GUARDIAN_POINT> {
  std::array<int32_t, 4> guardianPoints{};
  void fields(auto&& f) { FIELDS(guardianPoints); }
};

struct P_GC_SELECT_BT_YELLOW_DRAGON : net::MatchMessage<Packet_GC::GC_SELECT_BT_YELLOW_DRAGON> {};

struct P_GC_UPDATE_GUARDIAN_ABILITY : net::MatchMessage<Packet_GC::GC_UPDATE_GUARDIAN_ABILITY> {
  bool needDirection = false;
  int32_t currentAbilityId = 0;
  int32_t nextAbilityId = 0;
  void fields(auto&& f) { FIELDS(needDirection, currentAbilityId, nextAbilityId); }
};
