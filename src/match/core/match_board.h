// The board of a match: its blocks and the tables that tell how it is played.
#pragma once

#include <array>
#include <functional>
#include <utility>
#include <vector>

#include "match/core/board_block.h"
#include "match/core/owned.h"

struct CHANNEL_GRADE_INFO;
struct MAP_BASE_INFO;
struct MAP_LOGIC_INFO;
struct MINI_BATTLE_SETTING_INFO;

namespace engine {
class Object;
}

// A block as the board's maker described it. Ids count from the start along the ring, then along the
// branches.
struct BlockPlan {
  BoardBlock::Type type = BoardBlock::BT_NONE;
  std::array<int64_t, 6> tolls{};
  int32_t group = -1;
  int32_t next = -1, prev = -1, by = -1;
  int32_t campId = -1;
  int32_t linkToward = 0;  // BoardBlock::ELinkToward
  int32_t matTowerId = -1;
  std::vector<int32_t> activeMats = {};
};

struct MatchBoard {
  using Block = BoardBlock;

  std::vector<Owned<Block>> _blocks;                    // by id
  std::vector<engine::Ref<engine::Object>> _regionMap;  // what shows each block
  std::map<int32_t, int32_t> _matTowerIds;              // the block of each tower

  const Block* GetBlock(int32_t blockId) const;     // none for an id that is not on the board
  const Block& ExpectBlock(int32_t blockId) const;  // throws std::out_of_range then
  const Block* GetBlock(Block::Type type) const;    // the first one that has the type at present, or none
  Block* GetBlock(int32_t blockId) { return const_cast<Block*>(std::as_const(*this).GetBlock(blockId)); }
  Block& ExpectBlock(int32_t blockId) {
    return const_cast<Block&>(std::as_const(*this).ExpectBlock(blockId));
  }
  Block* GetBlock(Block::Type type) { return const_cast<Block*>(std::as_const(*this).GetBlock(type)); }
  void markType(const Block& block) const;  // on the marker of its object
  std::vector<int32_t> GetColorGroup(int32_t group) const;
  bool IsExistBlock(const std::function<bool(const Block&)>& condition) const;
  int32_t GetBlockCount(const std::function<bool(const Block&)>& condition) const;

  // Rows of the room's map and play type. A map without a row has one with the defaults.
  const CHANNEL_GRADE_INFO* _channelGradeInfo = nullptr;
  const MAP_BASE_INFO* _mapBaseInfo = nullptr;
  const MAP_LOGIC_INFO* _mapLogicInfo = nullptr;
  const MINI_BATTLE_SETTING_INFO* _miniBattleSettingInfo = nullptr;
  const MAP_LOGIC_INFO& MapLogicInfo() const { return *_mapLogicInfo; }
};

// Reads the markers on the blocks of a board's template, gives them their ids and puts the blocks' objects
// into `regions`, by id. Throws std::runtime_error when the ring does not close.
std::vector<BlockPlan> readBoard(engine::Object& board, std::vector<engine::Ref<engine::Object>>& regions);
