// The board that the local rules server plays on.
#include <boost/json/parse.hpp>

#include "data/records/json_node.h"
#include "engine/assets.h"
#include "engine/log.h"
#include "match/local/dummy_server.h"

namespace {

// Every value of the file is a text of digits.
int32_t number(data::JsonNode block, std::string_view key) {
  // A missing key ends the loading by an exception that LoadMap() catches, whereas the overload
  // below is for keys that a block may lack.
  if (!block[key].exists()) throw data::JsonError(std::string(key) + " is missing");
  return block[key].toInt();
}

int32_t number(data::JsonNode block, std::string_view key, int32_t otherwise) {
  return block[key].exists() ? block[key].toInt() : otherwise;
}

Block readBlock(data::JsonNode from, int32_t id) {
  // The id has to equal the place in the list, because LoadMap() uses the ids of the neighbours as
  // indices.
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
    // Checked before the copy, which would otherwise write past the four prices.
    if (values.size() != prices.size()) throw data::JsonError("a block has four tolls");
    std::ranges::transform(values, prices.begin(), &data::JsonNode::toLong);
    block.SetPrices(prices);
  }
  return block;
}

}  // namespace

bool dummy_server::LoadMap() {
  _blocks.clear();
  _monopolies.clear();
  try {
    const auto file = engine::assets::bytes("Map_Data/world_map", "json");
    if (!file) throw data::JsonError("no such file");
    const boost::json::value parsed =
        boost::json::parse(std::string_view(reinterpret_cast<const char*>(file->data()), file->size()));
    for (const data::JsonNode from : data::JsonNode(parsed)["BLOCKS"].elements()) {
      // The size is taken before the block is added, so the first one has to have the id 0, the
      // next one 1.
      const Block& block = _blocks.emplace_back(readBlock(from, static_cast<int32_t>(_blocks.size())));
      if (block.GetBlockType() == Block::BT_PRISON) from.read("prisonBreakCharge", _prisonBreakCharge);
      // Blocks of one group share an entry, which starts at -1.
      if (block.GetBlockType() == Block::BT_DEAL) _monopolies[block.GetGroup()] = -1;
    }
    // Linking needs a second pass, since a block can point to one further on: the first block's
    // predecessor may be the last. An id outside the board makes at() throw.
    for (Block& block : _blocks) {
      block._next = &_blocks.at(block._nextId);
      block._prev = &_blocks.at(block._prevId);
      if (block._byId != -1) block._by = &_blocks.at(block._byId);
    }
  } catch (const std::exception& error) {
    engine::logError(std::string("error Load Json MapData: ") + error.what());
    // A half-read board is dropped, so the result is either a fully linked board or false.
    _blocks.clear();
  }
  return !_blocks.empty();
}

// Gives the first block of the type in board order, or null if there is none.
Block* dummy_server::GetBlockByType(int32_t type) {
  const auto first = std::ranges::find(_blocks, type, &Block::GetBlockType);
  return first == _blocks.end() ? nullptr : &*first;
}

// The pointers lead into _blocks and hold only until the board is loaded again.
std::vector<Block*> dummy_server::blocksWhere(const std::function<bool(const Block&)>& test) {
  std::vector<Block*> found;
  for (Block& block : _blocks)
    if (test(block)) found.push_back(&block);
  return found;
}
