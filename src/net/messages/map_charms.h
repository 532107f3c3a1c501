// Charms on blocks.
#pragma once

#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_SELECT_CHARM_BLOCK : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_SELECT_CHARM_BLOCK;
  P_CG_SELECT_CHARM_BLOCK() { type = ID; }
  int32_t _blockID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_blockID);
  }
};

struct P_CG_ACTIVE_CHARM : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_ACTIVE_CHARM;
  P_CG_ACTIVE_CHARM() { type = ID; }
  int32_t _charmID = 0;
  int32_t _blockID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_charmID, _blockID);
  }
};

struct P_CG_REFRESH_SELECT_CHARM : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_REFRESH_SELECT_CHARM;
  P_CG_REFRESH_SELECT_CHARM() { type = ID; }
};

struct P_GC_SELECT_CHARM_BLOCK : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_SELECT_CHARM_BLOCK;
  std::array<int32_t, 5> selectCharmList{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(selectCharmList);
  }
};

struct P_GC_ATTACH_CHARM_TO_BLOCK : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_ATTACH_CHARM_TO_BLOCK;
  int32_t charmID = 0;
  int32_t blockID = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(charmID, blockID);
  }
};

struct P_GC_ACTIVE_CHARM : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_ACTIVE_CHARM;
  struct ActiveData {
    int32_t charmID = 0;
    int32_t blockID = 0;
    void fields(auto&& f) { FIELDS(charmID, blockID); }
  };
  int32_t charmActiveCount = 0;
  std::vector<ActiveData> activeCharmList;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(charmActiveCount);
    f.names("activeCharmList").list(activeCharmList);
  }
};

struct P_GC_ATTACHED_CHARM_BLOCK_LIST : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_ATTACHED_CHARM_BLOCK_LIST;
  struct AttachData {
    int32_t blockID = 0;
    int64_t charmOwnerID = 0;
    int32_t charmID = 0;
    void fields(auto&& f) { FIELDS(blockID, charmOwnerID, charmID); }
  };
  int32_t attachCount = 0;
  std::vector<AttachData> attachBlockList;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(attachCount);
    f.names("attachBlockList").counted(attachBlockList, attachCount);
  }
};

struct P_GC_CHARM_ACTIVE_COUNT : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_CHARM_ACTIVE_COUNT;
  struct CountData {
    int64_t playerID = 0;
    int32_t activeState = 0;
    int32_t activeCount = 0;
    void fields(auto&& f) { FIELDS(playerID, activeState, activeCount); }
  };
  std::vector<CountData> countDataList;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    f.names("countDataList").list(countDataList);
  }
};

struct P_GC_DETACH_CHARM : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_DETACH_CHARM;
  struct DetachData {
    int32_t charmID = 0;
    int32_t blockID = 0;
    void fields(auto&& f) { FIELDS(charmID, blockID); }
  };
  std::vector<DetachData> detachDataList;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    f.names("detachDataList").list(detachDataList);
  }
};

struct P_GC_REFRESH_SELECT_CHARM : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_REFRESH_SELECT_CHARM;
  std::array<int32_t, 5> refreshCharmList{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(refreshCharmList);
  }
};

struct P_GC_ATTACHED_CHARM_STATE : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_ATTACHED_CHARM_STATE;
  std::vector<int32_t> activationCharmList;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    f.names("activationCharmList").list(activationCharmList);
  }
};

struct P_GC_INCRESE_TOLL_BY_CHARM_BLOCK_COUNT : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_INCRESE_TOLL_BY_CHARM_BLOCK_COUNT;
  std::array<int64_t, 4> applyPlayerID{};
  std::array<int32_t, 4> applyCount{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(applyPlayerID, applyCount);
  }
};
