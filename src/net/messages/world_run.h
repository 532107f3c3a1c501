// The world run.
#pragma once

#include "data/records/item_base.h"
#include "data/records/season_schedules.h"
#include "data/records/world_run.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_REFRESH_WORLD_RUN_SCHEDULE : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_REFRESH_WORLD_RUN_SCHEDULE;
  P_CG_REFRESH_WORLD_RUN_SCHEDULE() { type = ID; }
};

struct P_CG_WORLD_RUN_REWARD : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_WORLD_RUN_REWARD;
  P_CG_WORLD_RUN_REWARD() { type = ID; }
};

struct P_GC_REFRESH_WORLD_RUN_SCHEDULE : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_REFRESH_WORLD_RUN_SCHEDULE;
  WORLD_RUN_SCHEDULE info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

struct P_GC_WORLD_RUN_REWARD : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_WORLD_RUN_REWARD;
  int32_t rank = 0;
  USER_WORLD_RUN_INFO info;
  WORLD_RUN_SCHEDULE scheduleInfo;
  std::array<REWARD_ITEM_INFO, 5> stageRewardItem;
  std::array<REWARD_ITEM_INFO, 5> rankRewardITem;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(rank, info, scheduleInfo, stageRewardItem, rankRewardITem);
  }
};
