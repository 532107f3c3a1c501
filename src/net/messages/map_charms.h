// Charms on blocks.
#pragma once

#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_SELECT_CHARM_BLOCK : net::Request<Packet_CG::CG_SELECT_CHARM_BLOCK> {
  int32_t _blockID = 0;
  void fields(auto&& f) { FIELDS(_blockID); }
};

struct P_CG_ACTIVE_CHARM : net::Request<Packet_CG::CG_ACTIVE_CHARM> {
  int32_t _charmID = 0;
  int32_t _blockID = 0;
  void fields(auto&& f) { FIELDS(_charmID, _blockID); }
};

struct P_CG_REFRESH_SELECT_CHARM : net::Request<Packet_CG::CG_REFRESH_SELECT_CHARM> {};

struct P_GC_SELECT_CHARM_BLOCK : net::MatchMessage<Packet_GC::GC_SELECT_CHARM_BLOCK> {
  std::array<int32_t, 5> selectCharmList{};
  void fields(auto&& f) { FIELDS(selectCharmList); }
};

struct P_GC_ATTACH_CHARM_TO_BLOCK : net::MatchMessage<Packet_GC::GC_ATTACH_CHARM_TO_BLOCK> {
  int32_t charmID = 0;
  int32_t blockID = 0;
  void fields(auto&& f) { FIELDS(charmID, blockID); }
};

struct P_GC_ACTIVE_CHARM : net::MatchMessage<Packet_GC::GC_ACTIVE_CHARM> {
  struct ActiveData {
    int32_t charmID = 0;
    int32_t blockID = 0;
    void fields(auto&& f) { FIELDS(charmID, blockID); }
  };
  int32_t charmActiveCount = 0;
  std::vector<ActiveData> activeCharmList;
  void fields(auto&& f) {
    FIELDS(charmActiveCount);
    f.names("activeCharmList").list(activeCharmList);
  }
};

struct P_GC_ATTACHED_CHARM_BLOCK_LIST : net::MatchMessage<Packet_GC::GC_ATTACHED_CHARM_BLOCK_LIST> {
  struct AttachData {
    int32_t blockID = 0;
    int64_t charmOwnerID = 0;
    int32_t charmID = 0;
    void fields(auto&& f) { FIELDS(blockID, charmOwnerID, charmID); }
  };
  int32_t attachCount = 0;
  std::vector<AttachData> attachBlockList;
  void fields(auto&& f) {
    FIELDS(attachCount);
    f.names("attachBlockList").counted(attachBlockList, attachCount);
  }
};

struct P_GC_CHARM_ACTIVE_COUNT : net::MatchMessage<Packet_GC::GC_CHARM_ACTIVE_COUNT> {
  struct CountData {
    int64_t playerID = 0;
    int32_t activeState = 0;
    int32_t activeCount = 0;
    void fields(auto&& f) { FIELDS(playerID, activeState, activeCount); }
  };
  std::vector<CountData> countDataList;
  void fields(auto&& f) { f.names("countDataList").list(countDataList); }
};

struct P_GC_DETACH_CHARM : net::MatchMessage<Packet_GC::GC_DETACH_CHARM> {
  struct DetachData {
    int32_t charmID = 0;
    int32_t blockID = 0;
    void fields(auto&& f) { FIELDS(charmID, blockID); }
  };
  std::vector<DetachData> detachDataList;
  void fields(auto&& f) { f.names("detachDataList").list(detachDataList); }
};

struct P_GC_REFRESH_SELECT_CHARM : net::MatchMessage<Packet_GC::GC_REFRESH_SELECT_CHARM> {
  std::array<int32_t, 5> refreshCharmList{};
  void fields(auto&& f) { FIELDS(refreshCharmList); }
};

struct P_GC_ATTACHED_CHARM_STATE : net::MatchMessage<Packet_GC::GC_ATTACHED_CHARM_STATE> {
  std::vector<int32_t> activationCharmList;
  void fields(auto&& f) { f.names("activationCharmList").list(activationCharmList); }
};

struct P_GC_INCRESE_TOLL_BY_CHARM_BLOCK_COUNT
    : net::MatchMessage<Packet_GC::GC_INCRESE_TOLL_BY_CHARM_BLOCK_COUNT> {
  std::array<int64_t, 4> applyPlayerID{};
  std::array<int32_t, 4> applyCount{};
  void fields(auto&& f) { FIELDS(applyPlayerID, applyCount); }
};
