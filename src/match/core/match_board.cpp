#include "match/core/match_board.h"

#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "match/board_markers.h"

const BoardBlock* MatchBoard::GetBlock(int32_t blockId) const {
  return blockId >= 0 && blockId < std::ssize(_blocks) ? _blocks[blockId].get() : nullptr;
}

const BoardBlock& MatchBoard::ExpectBlock(int32_t blockId) const {
  const Block* block = GetBlock(blockId);
  if (!block) throw std::out_of_range("no block of the board has the id " + std::to_string(blockId));
  return *block;
}

const BoardBlock* MatchBoard::GetBlock(Block::Type type) const {
  for (const auto& block : _blocks)
    if (block->BlockType() == type) return block.get();
  return nullptr;
}

void MatchBoard::markType(const Block& block) const {
  if (block.Id() >= std::ssize(_regionMap) || !_regionMap[block.Id()]) return;
  _regionMap[block.Id()]->get<BaseBlockLink>()->blockType = block.BlockType();
}

std::vector<int32_t> MatchBoard::GetColorGroup(int32_t group) const {
  std::vector<int32_t> ids;
  for (const auto& block : _blocks)
    if (block->Group() == group) ids.push_back(block->Id());
  return ids;
}

bool MatchBoard::IsExistBlock(const std::function<bool(const Block&)>& condition) const {
  return std::ranges::any_of(_blocks, [&](const auto& block) { return condition(*block); });
}

int32_t MatchBoard::GetBlockCount(const std::function<bool(const Block&)>& condition) const {
  return static_cast<int32_t>(
      std::ranges::count_if(_blocks, [&](const auto& block) { return condition(*block); }));
}

// --- a board's template

namespace {

using Place = engine::Ref<engine::Object>;

class BoardReader {
 public:
  explicit BoardReader(std::vector<Place>& regions) : regions_(regions) { regions_.clear(); }

  // Numbers the blocks from here on until one that has been numbered already.
  void walk(Place from) {
    while (!isNumbered(from)) {
      link(from).SetBlockID(static_cast<int32_t>(regions_.size()));
      regions_.push_back(from);
      from = link(from).Next();
    }
  }

  BlockPlan plan(const Place& place) const {
    const BaseBlockLink& marker = link(place);
    BlockPlan plan{.type = static_cast<BoardBlock::Type>(marker.blockType)};
    if (const auto city = place->get<block_deal>()) {
      plan.tolls = tolls(city->_tollID);
      plan.group = city->_group;
    } else if (const auto resort = place->get<block_resort>()) {
      plan.tolls = tolls(resort->_tollID);
    }
    if (const auto camp = place->get<block_camp>()) plan.campId = camp->_campId;
    if (const auto mat = place->get<block_mat>()) {
      plan.linkToward = mat->eLinkToward;
      if (plan.type == BoardBlock::BT_MAT_TOWER) {
        plan.matTowerId = mat->matTowerId;
        for (const Place& active : mat->activeTowerMats)
          if (active && active->get<BaseBlockLink>()) plan.activeMats.push_back(id(active));
      }
    }
    plan.next = id(marker.Next());
    plan.prev = id(marker.Prev());
    if (marker.By()) plan.by = id(marker.By());
    return plan;
  }

  static BaseBlockLink& link(const Place& place) {
    if (!place) throw std::runtime_error("a block of the board leads nowhere");
    const auto marker = place->get<BaseBlockLink>();
    if (!marker) throw std::runtime_error(place->name() + " is no block of the board");
    return *marker;
  }

 private:
  bool isNumbered(const Place& place) const {
    const int32_t id = link(place).GetBlockID();
    return id >= 0 && id < std::ssize(regions_) && regions_[id] == place;
  }
  int32_t id(const Place& place) const {
    if (!isNumbered(place)) throw std::runtime_error(place->name() + " cannot be reached from the start");
    return link(place).GetBlockID();
  }
  static std::array<int64_t, 6> tolls(int32_t tollID) {
    const BLOCK_TOLL_INFO* row = tables().GetBlockTollInfo(tollID);
    if (!row) throw std::runtime_error("no tolls with the id " + std::to_string(tollID));
    return row->tolls;
  }

  std::vector<Place>& regions_;
};

}  // namespace

std::vector<BlockPlan> readBoard(engine::Object& board, std::vector<Place>& regions) {
  BoardReader reader(regions);
  reader.walk(board.find("START"));
  const size_t ring = regions.size();
  for (size_t i = 1; i < ring; ++i)
    if (const Place branch = BoardReader::link(regions[i]).By()) reader.walk(branch);

  std::vector<BlockPlan> plans;
  for (const Place& place : regions) plans.push_back(reader.plan(place));
  return plans;
}
