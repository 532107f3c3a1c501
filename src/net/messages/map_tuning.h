// Enhanced blocks and landmarks.
#pragma once

#include "data/records/item_base.h"
#include "data/records/mall_records.h"
#include "data/records/mode_presets.h"
#include "data/records/season_schedules.h"
#include "data/records/user_account.h"
#include "data/records/user_items.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_REFRESH_BLOCK_ENHANCE_INFO : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_REFRESH_BLOCK_ENHANCE_INFO;
  P_CG_REFRESH_BLOCK_ENHANCE_INFO() { type = ID; }
};

struct P_CG_REFRESH_BLOCK_ENHANCE_SCHEDULE : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_REFRESH_BLOCK_ENHANCE_SCHEDULE;
  P_CG_REFRESH_BLOCK_ENHANCE_SCHEDULE() { type = ID; }
};

struct P_CG_BLOCK_ENHANCE_UPGRADE : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_BLOCK_ENHANCE_UPGRADE;
  P_CG_BLOCK_ENHANCE_UPGRADE() { type = ID; }
  int32_t _blockId = 0;
  int32_t _blockAbilityId = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_blockId, _blockAbilityId);
  }
};

struct P_CG_BLOCK_ENHANCE_CLEAR : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_BLOCK_ENHANCE_CLEAR;
  P_CG_BLOCK_ENHANCE_CLEAR() { type = ID; }
  int32_t _blockId = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_blockId);
  }
};

struct P_CG_BLOCK_ENHANCE_CLEAR_ALL : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_BLOCK_ENHANCE_CLEAR_ALL;
  P_CG_BLOCK_ENHANCE_CLEAR_ALL() { type = ID; }
};

struct P_CG_ENHANCED_LANDMARK_BUY : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_ENHANCED_LANDMARK_BUY;
  P_CG_ENHANCED_LANDMARK_BUY() { type = ID; }
  int32_t buyCount = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(buyCount);
  }
};

struct P_CG_ENHANCED_LANDMARK_UPGRADE : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_ENHANCED_LANDMARK_UPGRADE;
  P_CG_ENHANCED_LANDMARK_UPGRADE() { type = ID; }
  int64_t landmarkItemSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(landmarkItemSeq);
  }
};

struct P_CG_ENHANCED_LANDMARK_BREAKTHROUGH : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_ENHANCED_LANDMARK_BREAKTHROUGH;
  P_CG_ENHANCED_LANDMARK_BREAKTHROUGH() { type = ID; }
  int64_t landmarkItemSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(landmarkItemSeq);
  }
};

struct P_CG_ENHANCED_LANDMARK_EQUIP : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_ENHANCED_LANDMARK_EQUIP;
  P_CG_ENHANCED_LANDMARK_EQUIP() { type = ID; }
  int32_t blockId = 0;
  int32_t landmarkItemId = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(blockId, landmarkItemId);
  }
};

struct P_CG_ENHANCED_LANDMARK_PIECE_SELL : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_ENHANCED_LANDMARK_PIECE_SELL;
  P_CG_ENHANCED_LANDMARK_PIECE_SELL() { type = ID; }
  std::array<int64_t, 10> itemSeq{};
  std::array<int64_t, 10> itemCnt{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(itemSeq, itemCnt);
  }
};

struct P_CG_BUY_BRICK_MALL : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_BUY_BRICK_MALL;
  P_CG_BUY_BRICK_MALL() { type = ID; }
  int64_t mallSeq = 0;
  int32_t productID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID);
  }
};

struct P_GC_REFRESH_BLOCK_ENHANCE_INFO : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_REFRESH_BLOCK_ENHANCE_INFO;
  std::array<USER_BLOCK_ENHANCE_INFO, 32> info;
  int32_t gachaPoint = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info, gachaPoint);
  }
};

struct P_GC_REFRESH_BLOCK_ENHANCE_SCHEDULE : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_REFRESH_BLOCK_ENHANCE_SCHEDULE;
  BLOCK_ENHANCE_SCHEDULE current;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(current);
  }
};

struct P_GC_BLOCK_ENHANCE_UPGRADE : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_BLOCK_ENHANCE_UPGRADE;
  USER_BLOCK_ENHANCE_INFO info;
  USER_ITEM_OTHER itemInfo;
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info, itemInfo, walletInfo);
  }
};

struct P_GC_BLOCK_ENHANCE_CLEAR : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_BLOCK_ENHANCE_CLEAR;
  int32_t blockId = 0;
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(blockId, walletInfo);
  }
};

struct P_GC_BLOCK_ENHANCE_CLEAR_ALL : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_BLOCK_ENHANCE_CLEAR_ALL;
  USER_ITEM_OTHER itemInfo;
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(itemInfo, walletInfo);
  }
};

struct P_GC_ENHANCED_LANDMARK_BUY : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_ENHANCED_LANDMARK_BUY;
  int32_t landMarkGachaPoint = 0;
  std::array<ITEM_BASE, 10> items;
  USER_ITEM_OTHER itemInfo;
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(landMarkGachaPoint, items, itemInfo, walletInfo);
  }
};

struct P_GC_ENHANCED_LANDMARK_UPGRADE : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_ENHANCED_LANDMARK_UPGRADE;
  USER_ITEM_LANDMARK landmark;
  USER_ITEM_OTHER brick;
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(landmark, brick, walletInfo);
  }
};

struct P_GC_ENHANCED_LANDMARK_BREAKTHROUGH : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_ENHANCED_LANDMARK_BREAKTHROUGH;
  USER_ITEM_LANDMARK landmark;
  USER_ITEM_OTHER piece;
  WALLET_INFO walletInfo;
  USER_BLOCK_ENHANCE_INFO blockEnhanceInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(landmark, piece, walletInfo, blockEnhanceInfo);
  }
};

struct P_GC_ENHANCED_LANDMARK_EQUIP : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_ENHANCED_LANDMARK_EQUIP;
  USER_BLOCK_ENHANCE_INFO equipLandMark;
  USER_BLOCK_ENHANCE_INFO unequipLandMark;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(equipLandMark, unequipLandMark);
  }
};

struct P_GC_ENHANCED_LANDMARK_PIECE_SELL : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_ENHANCED_LANDMARK_PIECE_SELL;
  std::array<USER_ITEM_OTHER, 10> pieceItem;
  USER_ITEM_OTHER brickItem;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(pieceItem, brickItem);
  }
};

struct P_GC_BUY_BRICK_MALL : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_BUY_BRICK_MALL;
  int64_t mallSeq = 0;
  int32_t productID = 0;
  REWARD_ITEM_INFO rewardItemInfo;
  USER_ITEM_OTHER brickItemInfo;
  USER_MALL_INFO userMallInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID, rewardItemInfo, brickItemInfo, userMallInfo);
  }
};
