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

// Declares the messages for enhancing blocks, for buying, improving and equipping landmarks, and
// for the brick mall. Eleven outgoing structs, whether questions, requests or a claim, each have a
// P_GC_ struct of the same name stem. The answers derive from net::Message instead of the
// net::MatchMessage used by the theme maps. Many bring item and wallet records along with the
// result, so one answer covers both what was gained and what was paid.
struct P_CG_REFRESH_BLOCK_ENHANCE_INFO : net::Question<Packet_CG::CG_REFRESH_BLOCK_ENHANCE_INFO> {};

struct P_CG_REFRESH_BLOCK_ENHANCE_SCHEDULE : net::Question<Packet_CG::CG_REFRESH_BLOCK_ENHANCE_SCHEDULE> {};

// Names the block and the ability to give it; the answer returns the block's record, the item and
// the wallet.
struct P_CG_BLOCK_ENHANCE_UPGRADE : net::Request<Packet_CG::CG_BLOCK_ENHANCE_UPGRADE> {
  int32_t _blockId = 0;
  int32_t _blockAbilityId = 0;
  void fields(auto&& f) { FIELDS(_blockId, _blockAbilityId); }
};

struct P_CG_BLOCK_ENHANCE_CLEAR : net::Request<Packet_CG::CG_BLOCK_ENHANCE_CLEAR> {
  int32_t _blockId = 0;
  void fields(auto&& f) { FIELDS(_blockId); }
};

// Needs no members, since it singles out no block.
struct P_CG_BLOCK_ENHANCE_CLEAR_ALL : net::Request<Packet_CG::CG_BLOCK_ENHANCE_CLEAR_ALL> {};

struct P_CG_ENHANCED_LANDMARK_BUY : net::Request<Packet_CG::CG_ENHANCED_LANDMARK_BUY> {
  int32_t buyCount = 0;
  void fields(auto&& f) { FIELDS(buyCount); }
};

// Names one owned item by its 64-bit sequence number, not by the kind of item.
struct P_CG_ENHANCED_LANDMARK_UPGRADE : net::Request<Packet_CG::CG_ENHANCED_LANDMARK_UPGRADE> {
  int64_t landmarkItemSeq = 0;
  void fields(auto&& f) { FIELDS(landmarkItemSeq); }
};

struct P_CG_ENHANCED_LANDMARK_BREAKTHROUGH : net::Request<Packet_CG::CG_ENHANCED_LANDMARK_BREAKTHROUGH> {
  int64_t landmarkItemSeq = 0;
  void fields(auto&& f) { FIELDS(landmarkItemSeq); }
};

// Uses a 32-bit item id where upgrade and breakthrough use a sequence number; the two are not
// interchangeable.
struct P_CG_ENHANCED_LANDMARK_EQUIP : net::Claim<Packet_CG::CG_ENHANCED_LANDMARK_EQUIP> {
  int32_t blockId = 0;
  int32_t landmarkItemId = 0;
  void fields(auto&& f) { FIELDS(blockId, landmarkItemId); }
};

struct P_CG_ENHANCED_LANDMARK_PIECE_SELL : net::Request<Packet_CG::CG_ENHANCED_LANDMARK_PIECE_SELL> {
  // At most ten items fit in one request. A sale of three leaves the other seven slots at 0 in
  // both arrays.
  std::array<int64_t, 10> itemSeq{};
  std::array<int64_t, 10> itemCnt{};
  void fields(auto&& f) { FIELDS(itemSeq, itemCnt); }
};

struct P_CG_BUY_BRICK_MALL : net::Request<Packet_CG::CG_BUY_BRICK_MALL> {
  int64_t mallSeq = 0;
  int32_t productID = 0;
  void fields(auto&& f) { FIELDS(mallSeq, productID); }
};

struct P_GC_REFRESH_BLOCK_ENHANCE_INFO : net::Message<Packet_GC::GC_REFRESH_BLOCK_ENHANCE_INFO> {
  // The list has 32 fixed slots and no count beside it, so a reader has to judge from the records
  // which are in use.
  std::array<USER_BLOCK_ENHANCE_INFO, 32> info;
  int32_t gachaPoint = 0;
  void fields(auto&& f) { FIELDS(info, gachaPoint); }
};

struct P_GC_REFRESH_BLOCK_ENHANCE_SCHEDULE : net::Message<Packet_GC::GC_REFRESH_BLOCK_ENHANCE_SCHEDULE> {
  BLOCK_ENHANCE_SCHEDULE current;
  void fields(auto&& f) { FIELDS(current); }
};

// Carries the changed block together with the item and the wallet, so a receiver can update all
// three from one message.
struct P_GC_BLOCK_ENHANCE_UPGRADE : net::Message<Packet_GC::GC_BLOCK_ENHANCE_UPGRADE> {
  USER_BLOCK_ENHANCE_INFO info;
  USER_ITEM_OTHER itemInfo;
  WALLET_INFO walletInfo;
  void fields(auto&& f) { FIELDS(info, itemInfo, walletInfo); }
};

struct P_GC_BLOCK_ENHANCE_CLEAR : net::Message<Packet_GC::GC_BLOCK_ENHANCE_CLEAR> {
  // Repeats the block of the request, so the answer can be applied without remembering what was
  // asked.
  int32_t blockId = 0;
  WALLET_INFO walletInfo;
  void fields(auto&& f) { FIELDS(blockId, walletInfo); }
};

// Lists no blocks: a receiver has to apply the clearing to all it holds.
struct P_GC_BLOCK_ENHANCE_CLEAR_ALL : net::Message<Packet_GC::GC_BLOCK_ENHANCE_CLEAR_ALL> {
  USER_ITEM_OTHER itemInfo;
  WALLET_INFO walletInfo;
  void fields(auto&& f) { FIELDS(itemInfo, walletInfo); }
};

struct P_GC_ENHANCED_LANDMARK_BUY : net::Message<Packet_GC::GC_ENHANCED_LANDMARK_BUY> {
  int32_t landMarkGachaPoint = 0;
  // Ten slots whatever buyCount was, so a single purchase leaves nine without a result.
  std::array<ITEM_BASE, 10> items;
  USER_ITEM_OTHER itemInfo;
  WALLET_INFO walletInfo;
  void fields(auto&& f) { FIELDS(landMarkGachaPoint, items, itemInfo, walletInfo); }
};

struct P_GC_ENHANCED_LANDMARK_UPGRADE : net::Message<Packet_GC::GC_ENHANCED_LANDMARK_UPGRADE> {
  USER_ITEM_LANDMARK landmark;
  // The upgrade returns a brick record, while the breakthrough returns a piece record in the same
  // position.
  USER_ITEM_OTHER brick;
  WALLET_INFO walletInfo;
  void fields(auto&& f) { FIELDS(landmark, brick, walletInfo); }
};

struct P_GC_ENHANCED_LANDMARK_BREAKTHROUGH : net::Message<Packet_GC::GC_ENHANCED_LANDMARK_BREAKTHROUGH> {
  USER_ITEM_LANDMARK landmark;
  USER_ITEM_OTHER piece;
  WALLET_INFO walletInfo;
  // The breakthrough also sends a block's enhancement record, which the upgrade does not.
  USER_BLOCK_ENHANCE_INFO blockEnhanceInfo;
  void fields(auto&& f) { FIELDS(landmark, piece, walletInfo, blockEnhanceInfo); }
};

struct P_GC_ENHANCED_LANDMARK_EQUIP : net::Message<Packet_GC::GC_ENHANCED_LANDMARK_EQUIP> {
  // Both sides of a swap come together, so the old block can be updated along with the new one.
  USER_BLOCK_ENHANCE_INFO equipLandMark;
  USER_BLOCK_ENHANCE_INFO unequipLandMark;
  void fields(auto&& f) { FIELDS(equipLandMark, unequipLandMark); }
};

struct P_GC_ENHANCED_LANDMARK_PIECE_SELL : net::Message<Packet_GC::GC_ENHANCED_LANDMARK_PIECE_SELL> {
  // Matches the ten slots of the sell request; the brick record is single, and no wallet is sent.
  std::array<USER_ITEM_OTHER, 10> pieceItem;
  USER_ITEM_OTHER brickItem;
  void fields(auto&& f) { FIELDS(pieceItem, brickItem); }
};

struct P_GC_BUY_BRICK_MALL : net::Message<Packet_GC::GC_BUY_BRICK_MALL> {
  // The mall and product ids repeat those of the request and tie the reward to its purchase.
  int64_t mallSeq = 0;
  int32_t productID = 0;
  REWARD_ITEM_INFO rewardItemInfo;
  USER_ITEM_OTHER brickItemInfo;
  USER_MALL_INFO userMallInfo;
  void fields(auto&& f) { FIELDS(mallSeq, productID, rewardItemInfo, brickItemInfo, userMallInfo); }
};
