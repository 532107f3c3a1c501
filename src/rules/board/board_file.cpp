// The board that the rules are played on.
#include <boost/json/parse.hpp>

#include "data/records/json_node.h"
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
  _blocks.clear();
  _monopolies.clear();
  try {
    const boost::json::value parsed = boost::json::parse(boardFile);
    for (const data::JsonNode from : data::JsonNode(parsed)["BLOCKS"].elements()) {
      const Block& block = _blocks.emplace_back(readBlock(from, static_cast<int32_t>(_blocks.size())));
      if (block.GetBlockType() == Block::BT_PRISON) from.read("prisonBreakCharge", _prisonBreakCharge);
      if (block.GetBlockType() == Block::BT_DEAL) _monopolies[block.GetGroup()] = -1;
    }
    for (Block& block : _blocks) {
      block._next = &_blocks.at(block._nextId);
      block._prev = &_blocks.at(block._prevId);
      if (block._byId != -1) block._by = &_blocks.at(block._byId);
    }
    if (_blocks.empty()) throw data::JsonError("there are no blocks");
  } catch (const std::exception& error) {
    engine::logError(std::string("error Load Json MapData: ") + error.what());
    _blocks.clear();
  }
  return !_blocks.empty();
}

Block* BoardRules::GetBlockByType(int32_t type) {
  const auto first = std::ranges::find(_blocks, type, &Block::GetBlockType);
  return first == _blocks.end() ? nullptr : &*first;
}

std::vector<Block*> BoardRules::blocksWhere(const std::function<bool(const Block&)>& test) {
  std::vector<Block*> found;
  for (Block& block : _blocks)
    if (test(block)) found.push_back(&block);
  return found;
}

Block* BoardRules::drawFrom(const std::vector<Block*>& blocks) {
  return blocks.empty() ? nullptr : blocks.at(draw(static_cast<int32_t>(blocks.size())));
}
