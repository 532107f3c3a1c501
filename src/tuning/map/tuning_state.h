// The blocks of one's own board, the landmarks on them, and what the servers are asked about both.
#pragma once

#include <map>

#include "core/game_state.h"
#include "data/records/define.h"
#include "data/records/kinds.h"
#include "data/records/mode_presets.h"
#include "data/records/season_schedules.h"
#include "net/game/wire.h"

struct ITEM_BASE;
struct ITEM_LANDMARK;
struct USER_ITEM_LANDMARK;

// The blocks that the player has enhanced.
struct MAP_TUNING_DATA {
  void Clear() { *this = {}; }
  void AddOrUpdate(const USER_BLOCK_ENHANCE_INFO& info) {
    if (info.blockId >= 1) _dicEnhanceInfo[info.blockId] = info;
  }

  std::map<int32_t, USER_BLOCK_ENHANCE_INFO> _dicEnhanceInfo;  // by block
  int32_t landMarkGachaPoint = 0;
};

namespace tuning {

struct State {
  MAP_TUNING_DATA UserMapTuningData;
  BLOCK_ENHANCE_SCHEDULE BlockEnhanceSchedule;
};
inline MAP_TUNING_DATA& blocks() { return gameState<State>().UserMapTuningData; }
inline BLOCK_ENHANCE_SCHEDULE& season() { return gameState<State>().BlockEnhanceSchedule; }

// None for a block that is not enhanced. It stays at its place until the block is reset or the
// board is told anew.
const USER_BLOCK_ENHANCE_INFO* GetBlockEnhanceInfo(int32_t blockId);
const USER_BLOCK_ENHANCE_INFO* GetEquipLandmarkBlockInfo(int32_t landmarkItemId);
bool isAtMaxLevel(const USER_BLOCK_ENHANCE_INFO& block);  // false for a block that no table knows
bool CanEquipLandmark();                                  // some block is at its highest level

// The landmark to which an item belongs: itself or a piece of it. Null for other items.
const ITEM_LANDMARK* landmarkOf(ItemKind itemType, int32_t id);
constexpr int32_t maxLandmarkLevel = Define::MAX_ITEM_LANDMARK_LEVEL,
                  maxBreakthrough = Define::MAX_ITEM_LANDMARK_BREAKTHROUGH_LEVEL;

// What the player owns and can buy now. The "new" marks compare it with what the two popups have shown last.
std::vector<int64_t> ownedLandmarkTypes();
std::vector<int64_t> brickOffers();
bool isNews(const char* settingKey, const std::vector<int64_t>& now);
void markAsSeen(const char* settingKey, const std::vector<int64_t>& now);
inline constexpr char seenLandmarks[] = "MAPTUNING_OWNLANDMARK_TYPES";
inline constexpr char seenOffers[] = "MAPTUNING_BRICK_MALL_ITEM_SEQS";

std::string abilityText(const ITEM_LANDMARK& landmark, int32_t level);  // with an empty line at the end

}  // namespace tuning

namespace NetworkProcess {

net::Sent Send_CG_BLOCK_ENHANCE_UPGRADE(int32_t blockId, int32_t blockAbilityId);
net::Sent Send_CG_BLOCK_ENHANCE_CLEAR(int32_t blockId);
net::Sent SEND_CG_ENHANCED_LANDMARK_BUY(int32_t count);
net::Sent Send_CG_ENHANCED_LANDMARK_UPGRADE(int64_t seq);
net::Sent Send_CG_ENHANCED_LANDMARK_BREAKTHROUGH(int64_t seq);
net::Sent Send_CG_ENHANCED_LANDMARK_EQUIP(int32_t blockId, int32_t itemId);  // 0 takes the landmark off
net::Sent SEND_CG_ENHANCED_LANDMARK_PIECE_SELL(const std::array<int64_t, 10>& itemSeq,
                                               const std::array<int64_t, 10>& itemCnt);
net::Sent Send_CG_REFRESH_BLOCK_ENHANCE_INFO();
net::Sent Send_CG_REFRESH_BLOCK_ENHANCE_SCHEDULE();

}  // namespace NetworkProcess
