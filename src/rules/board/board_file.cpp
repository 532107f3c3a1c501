// Reads the board on which the rules are played, and looks for blocks on it.
#include "data/records/received_json.h"
#include "engine/log.h"
#include "rules/board/board_rules.h"

namespace {

// Every value of the file is a text of digits.
int32_t number(data::JsonNode block, std::string_view key) {
  if (!block[key].exists()) throw data::JsonError(std::string(key) + " is missing");
  return block[key].toInt();
}

int32_t number(data::JsonNode block, std::string_view key, int32_t otherwise) {
  return block[key].exists() ? block[key].toInt() : otherwise;
}

Block readBlock(data::JsonNode from, int32_t id) {
  if (number(from, "id") != id) throw data::JsonError("block " + std::to_string(id) + " has another id");
  Block block;
  block.SetId(id);
  block._type = number(from, "type");
  block._nextId = number(from, "next");
  block._prevId = number(from, "prev");
  block._byId = number(from, "by", -1);
  block._group = number(from, "group", -1);
  if (const auto tolls = from["tolls"]; tolls.exists()) {
    const auto values = tolls.elements();
    std::array<int64_t, 4> prices{};
    if (values.size() != prices.size()) throw data::JsonError("a block has four tolls");
    std::ranges::transform(values, prices.begin(), &data::JsonNode::toLong);
    block.SetPrices(prices);
  }
  return block;
}

}  // namespace

bool BoardRules::LoadMap(std::string_view boardFile) {
  blocks_.clear();
  monopolies_.clear();
  try {
    const boost::json::value parsed = data::readJson(boardFile, data::largeJson);
    for (const data::JsonNode from : data::JsonNode(parsed)["BLOCKS"].elements()) {
      const Block& block = blocks_.emplace_back(readBlock(from, static_cast<int32_t>(blocks_.size())));
      if (block.GetBlockType() == Block::BT_PRISON) from.read("prisonBreakCharge", prisonBreakCharge_);
      if (block.GetBlockType() == Block::BT_DEAL) monopolies_[block.GetGroup()] = -1;
    }
    for (Block& block : blocks_) {
      block._next = &blocks_.at(block._nextId);
      block._prev = &blocks_.at(block._prevId);
      if (block._byId != -1) block._by = &blocks_.at(block._byId);
    }
    if (blocks_.empty()) throw data::JsonError("there are no blocks");
  } catch (const std::exception& error) {
    engine::logError(std::string("error Load Json MapData: ") + error.what());
    blocks_.clear();
  }
  return !blocks_.empty();
}

Block* BoardRules::GetBlockByType(int32_t type) {
  const auto first = std::ranges::find(blocks_, type, &Block::GetBlockType);
  return first == blocks_.end() ? nullptr : &*first;
}

std::vector<Block*> BoardRules::blocksWhere(const std::function<bool(const Block&)>& test) {
  std::vector<Block*> found;
  for (Block& block : blocks_)
    if (test(block)) found.push_back(&block);
  return found;
}

Block* BoardRules::drawFrom(const std::vector<Block*>& blocks) {
  return blocks.empty() ? nullptr : blocks.at(draw(static_cast<int32_t>(blocks.size())));
}
