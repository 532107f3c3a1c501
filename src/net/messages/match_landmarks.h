// Enhanced landmarks in a match.
#pragma once

#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

// Reports on enhanced landmarks during a match: one that runs, whether one is built, the count
// towards its build condition and the bonus on its active rate. The messages are plain data, and
// fields() names their members to a visitor.
struct P_GC_RUN_ENHANCED_LANDMARK : net::MatchMessage<Packet_GC::GC_RUN_ENHANCED_LANDMARK> {
  int32_t landmarkID = 0;
  int32_t abilityID = 0;
  int32_t activeLandMarkValue100 = 0;
  void fields(auto&& f) { FIELDS(landmarkID, abilityID, activeLandMarkValue100); }
};

struct P_GC_ENHANCED_LANDMARK_BUILD : net::MatchMessage<Packet_GC::GC_ENHANCED_LANDMARK_BUILD> {
  // Starts false, so only an explicit true reports a build.
  bool isBuild = false;
  void fields(auto&& f) { FIELDS(isBuild); }
};

struct P_GC_UPDATE_ENHANCED_LANDMARK_BUILD_CONDITION_COUNT
    : net::MatchMessage<Packet_GC::GC_UPDATE_ENHANCED_LANDMARK_BUILD_CONDITION_COUNT> {
  int32_t buildConditionCnt = 0;
  void fields(auto&& f) { FIELDS(buildConditionCnt); }
};

struct P_GC_UPDATE_ENHANCED_LANDMARK_ACTIVE_RATE_BONUS
    : net::MatchMessage<Packet_GC::GC_UPDATE_ENHANCED_LANDMARK_ACTIVE_RATE_BONUS> {
  int32_t activeRateBonus = 0;
  void fields(auto&& f) { FIELDS(activeRateBonus); }
};
