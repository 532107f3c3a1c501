// A board is written once, in "content/boards/<name>.csv", and becomes both the file that the rules read
// ("Map_Data/<name>.json") and the template that is shown. The first line names the template and the folders
// of the parts that it is put together from, the nearest first. Then comes the ring, block by block:
//
//   template,Map_Block/map_01,board
//   kind,name,text,group,toll,charge     group: a city's colour; toll: its row in block_tolls;
//   start,START,block_start,,,           charge: what it costs to leave a prison
//   city,city_1,name_city_1,1,1,
//
// The ring is a diamond: a quarter of the blocks on each side, the first one in front. A kind is a type of
// block in small letters. A block looks as "<parts>/<kind>" says, a city as "<parts>/city_<group>", and one
// without a part of its own as "<parts>/special" with the sign of its type.
//
// A board may begin as another one, and have more than a ring:
//
//   template,Map_Block/navy,board/navy board
//   like,world_map
//   colors,#3b4f80,#3fa9f5               of the blocks' sides, and of special blocks that are not good or bad
//   kind,for,at,marker                   any of the columns; name and text go by the kind unless given
//   good_cross,4                         in the place of the ring's block 4
//   branch,4,8                           what follows leaves block 4 and leads to block 8
//   lotto,,4 1                           at: steps from the start towards the left, and towards the right
//   camp,,4 2,block_camp _campId=1       marker: one more component, and its fields
//   road                                 what follows is a loop of its own, of which the rules know nothing
#include <boost/algorithm/string.hpp>
#include <boost/json/serialize.hpp>
#include <sstream>

#include "content/csv.h"
#include "content/output.h"
#include "engine/numbers.h"

namespace content {

namespace {

// The diamond, in units: as large as the panels at the edges of the screen allow.
constexpr float halfWidth = 4.92f, halfHeight = 2.733f, middle = -0.1f;
constexpr const char *blockScale = "0.911", *roadScale = "0.7";

std::vector<std::string> words(const std::string& text) {
  std::istringstream in(text);
  return {std::istream_iterator<std::string>(in), {}};
}

// The names of the kinds, in the order of BoardBlock::Type.
const std::vector<std::string> kinds = words(
    "none start city resort prison mini_battle good_cross bad_cross tax reward get_acquiring get_block lotto "
    "go_tax donate_block tornado gold_cow go_start gun_salute pandora_box get_skill level_up roulette "
    "region_buff robbery select_teleport blizzard move_random random buff_block move_own_block charm tarot "
    "go_tarot secret_block reserve_move_block black_hole change_black_or_reserve enemy_black_hole buff_slot "
    "go_special_block concert spa colorful paper sugar_high cow_king cow_king_move aqua_crash sign "
    "get_block_by_count winter good_game bad_game altar move_to_altar pharaoh_curse sf start_odd central "
    "camp canon_odd canon musical magic_circle surf circus circus_odd portal magic_girl_move_city "
    "magic_girl_steal_city pirate_knife cauldron masquerade defense_steal_city_cleaning bad_gift reward_vey "
    "masquerade_ex guild_raid_4 magic_stick cracking cracking_2 fairy_tale_good fairy_tale_bad fairy_tale "
    "fairy_tale_2 scales_equity mat mat_tower mat_shoe mat_spring_key yellow_dragon flower_shop banquet_hall "
    "toy_box western_armory western_mark star_wars_get_city camp_fire camp_change_cook diving_board "
    "rest_area");

struct Block {
  std::string where, kind, name, text, group, toll, charge, marker;
  int type = 0;
  float left = 0, right = 0;  // steps from the start
  size_t next = 0, prev = 0;
  std::optional<size_t> by = {};  // the first block of a branch that leaves here

  bool isAny(const std::string& list) const { return std::ranges::count(words(list), kind) != 0; }
};

struct Board {
  std::string path, sideColor, specialColor = "#9b7bf0";
  std::vector<std::string> parts;
  std::vector<Block> blocks;  // the ring, then its branches
  std::vector<Block> road;
  size_t ring = 0;  // how many blocks the ring has
};

using Tolls = std::map<std::string, std::vector<std::string>>;

// --- reading

class BoardFile {
 public:
  BoardFile(const Output& output, const fs::path& file, bool mayBeLikeAnother = true) {
    const std::string name = output.shortName(file);
    const auto lines = parseCsv(readText(file), name);
    if (lines.size() < 2 || lines[0].cells[0] != "template" || lines[0].cells.size() < 3)
      throw Problem(name + ":1: the first line is template,PATH,PARTS");
    for (const CsvLine& line : std::span(lines).subspan(1)) {
      where_ = name + ':' + std::to_string(line.number) + ": ";
      cells_ = line.cells;
      cells_.resize(std::max<size_t>(cells_.size(), 3));
      const std::string& word = cells_[0];
      if (word == "like") {
        if (!mayBeLikeAnother || !board.blocks.empty())
          throw Problem(where_ + "a board can only begin as one that is written out");
        board = BoardFile(output, file.parent_path() / (cells_[1] + ".csv"), false).board;
      } else if (word == "colors") {
        board.sideColor = cells_[1];
        board.specialColor = cells_[2];
      } else if (word == "kind") {
        columns_ = line.cells;
      } else if (word == "branch" || word == "road") {
        beginWay(word == "road");
      } else {
        add();
      }
    }
    endWay();
    board.path = lines[0].cells[1];
    board.parts = words(lines[0].cells[2]);
  }

  Board board;

 private:
  enum class Way { ring, branch, road };

  std::string cell(std::string_view column, const std::string& otherwise = "") const {
    const size_t index = std::ranges::find(columns_, column) - columns_.begin();
    const bool isGiven = index < std::min(columns_.size(), cells_.size()) && !cells_[index].empty();
    return isGiven ? cells_[index] : otherwise;
  }

  size_t blockId(const std::string& text) const {
    const auto id = engine::toNumber<size_t>(text);
    if (!id || *id >= board.blocks.size()) throw Problem(where_ + "there is no block \"" + text + '"');
    return *id;
  }

  bool isTaken(const std::string& name) const {
    return std::ranges::count(board.blocks, name, &Block::name) ||
           std::ranges::count(board.road, name, &Block::name);
  }

  void add() {
    Block block{where_,        cells_[0],    cell("name"),   cell("text", "block_" + cells_[0]),
                cell("group"), cell("toll"), cell("charge"), cell("marker")};
    block.type = static_cast<int>(std::ranges::find(kinds, block.kind) - kinds.begin());
    if (block.type == std::ssize(kinds))
      throw Problem(where_ + "there is no kind of block \"" + block.kind + '"');
    if (isTaken(block.name)) throw Problem(where_ + "two blocks are called \"" + block.name + '"');
    if (block.name.empty()) {
      const std::string plain = boost::to_upper_copy(block.kind);
      block.name = plain;
      for (int count = 2; isTaken(block.name); ++count) block.name = plain + '_' + std::to_string(count);
    }
    if (way_ != Way::ring && !(std::istringstream(cell("at")) >> block.left >> block.right))
      throw Problem(where_ + "a block beside the ring needs its place");
    if (way_ == Way::ring && !cell("for").empty())
      board.blocks[blockId(cell("for"))] = block;
    else
      (way_ == Way::road ? board.road : board.blocks).push_back(block);
  }

  // Blocks are numbered as the match numbers them, so branches come in the order in which they leave.
  void beginWay(bool isRoad) {
    endWay();
    way_ = isRoad ? Way::road : Way::branch;
    if (isRoad) return;
    const size_t before = std::exchange(from_, blockId(cells_[1]));
    if (from_ <= before || from_ >= board.ring)
      throw Problem(where_ + "branches leave the ring after its start, one after the other");
    to_ = blockId(cells_[2]);
    first_ = board.blocks.size();
  }

  void endWay() {
    if (way_ == Way::road) return closeLoop(board.road);
    auto& blocks = board.blocks;
    if (way_ == Way::ring) {
      closeLoop(blocks);
      return layOutRing();
    }
    if (first_ == blocks.size()) throw Problem(where_ + "a branch has no blocks");
    for (size_t i = first_; i < blocks.size(); ++i) {
      blocks[i].prev = i - 1;
      blocks[i].next = i + 1;
    }
    blocks[from_].by = first_;
    blocks[first_].prev = from_;
    blocks.back().next = to_;
  }

  static void closeLoop(std::vector<Block>& loop) {
    for (size_t i = 0; i < loop.size(); ++i) {
      loop[i].next = (i + 1) % loop.size();
      loop[i].prev = (i + loop.size() - 1) % loop.size();
    }
  }

  void layOutRing() {
    board.ring = board.blocks.size();
    if (board.ring == 0 || board.ring % 4 != 0)
      throw Problem(where_ + "the four sides need the same count of blocks");
    const size_t side = board.ring / 4;
    for (size_t i = 0; i < board.ring; ++i) {
      const size_t along = i % side;
      const size_t places[][2] = {{along, 0}, {side, along}, {side - along, side}, {0, side - along}};
      board.blocks[i].left = static_cast<float>(places[i / side][0]);
      board.blocks[i].right = static_cast<float>(places[i / side][1]);
    }
  }

  std::string where_;
  std::vector<std::string> columns_, cells_;
  Way way_ = Way::ring;
  size_t from_ = 0, to_ = 0, first_ = 0;  // of the branch that is being read
};

Tolls readTolls(const Output& output) {
  const fs::path file = output.source / "tables/block_tolls.csv";
  const auto lines = parseCsv(readText(file), output.shortName(file));
  const auto& columns = lines.front().cells;
  const auto column = [&](const std::string& name) {
    const auto found = std::find(columns.begin(), columns.end(), name);
    if (found == columns.end()) throw Problem(output.shortName(file) + ":1: no column \"" + name + '"');
    return found - columns.begin();
  };
  Tolls tolls;
  for (size_t i = 1; i < lines.size(); ++i)
    for (const char* grade : {"tolls[0]", "tolls[1]", "tolls[2]"})
      tolls[lines[i].cells.at(column("id"))].push_back(lines[i].cells.at(column(grade)));
  return tolls;
}

// --- for the rules

std::string jsonBoard(const std::vector<Block>& blocks, const Tolls& tolls) {
  boost::json::array all;
  for (size_t i = 0; i < blocks.size(); ++i) {
    const Block& block = blocks[i];
    boost::json::object one{{"id", std::to_string(i)},
                            {"type", std::to_string(block.type)},
                            {"name", block.name},
                            {"next", std::to_string(block.next)},
                            {"prev", std::to_string(block.prev)}};
    // No throw of the dice leads into a cannon's branch or onto the mats.
    if (block.by && !block.isAny("canon canon_odd") && !blocks[*block.by].isAny("mat mat_tower"))
      one["by"] = std::to_string(*block.by);
    if (!block.group.empty()) one["group"] = block.group;
    if (!block.charge.empty()) one["prisonBreakCharge"] = block.charge;
    if (!block.toll.empty()) {
      const auto found = tolls.find(block.toll);
      if (found == tolls.end()) throw Problem(block.where + "block_tolls has no row " + block.toll);
      // The first one is never charged; then come grades 1 to 3.
      boost::json::array values{boost::json::string(found->second[0])};
      for (const std::string& toll : found->second) values.emplace_back(boost::json::string(toll));
      one["tolls"] = std::move(values);
    }
    all.push_back(std::move(one));
  }
  return boost::json::serialize(boost::json::object{{"BLOCKS", std::move(all)}});
}

// --- for the eye

using Attributes = std::vector<std::pair<std::string, std::string>>;

std::string element(const std::string& kind, const Attributes& attributes, const char* end = "/>") {
  std::string text = '<' + kind;
  for (const auto& [name, value] : attributes) text += ' ' + name + "=\"" + value + '"';
  return text + end + '\n';
}

std::string placeOf(const Block& block, size_t ring) {
  const auto side = static_cast<float>(ring / 4);
  const float x = (block.right - block.left) / side * halfWidth;
  const float y = middle - halfHeight + (block.right + block.left) / side * halfHeight;
  char text[96];
  std::snprintf(text, sizeof text, "%.4g,%.4g,%.4g", x, y, 30 * y);  // lower ones are in front
  return text;
}

std::string partOf(const Output& output, const Board& board, const Block& block) {
  const std::string own = block.kind + (block.group.empty() ? "" : "_" + block.group);
  for (const std::string& name : {own, std::string("special")})
    for (const std::string& folder : board.parts)
      if (fs::exists(output.source / "ui/match" / folder / (name + ".xml"))) return folder + '/' + name;
  throw Problem(block.where + "no part shows a \"" + own + '"');
}

// What tells one special block from another.
std::string signOf(const Board& board, const Block& block) {
  const bool isGood = block.isAny(
      "good_cross get_acquiring get_block lotto go_start gun_salute robbery go_tarot go_special_block "
      "get_block_by_count good_game reward_vey");
  const bool isBad =
      block.isAny("bad_cross go_tax donate_block tornado pandora_box bad_game pharaoh_curse bad_gift");
  Attributes ground{{"path", "block_ani/block_good"}};
  if (isGood || isBad)
    ground.emplace_back("sprite", isGood ? "board/blocks_good" : "board/blocks_bad");
  else
    ground.emplace_back("color", board.specialColor);
  return element("picture", ground) +
         element("picture", {{"path", "block_ani/tile00_d_01_03"},
                             {"sprite", "Sprite/block_sign/tile00_" + std::to_string(block.type)}});
}

std::string markersOf(const Block& block, const std::vector<Block>& among, bool isRoad) {
  Attributes link{{"class", isRoad ? "FairyBlockLink" : "block_link"},
                  {"blockName", block.text},
                  {"blockType", std::to_string(block.type)},
                  {"prevBlock", among[block.prev].name},
                  {"nextBlock", among[block.next].name}};
  if (block.by) link.emplace_back("byBlock", among[*block.by].name);
  if (block.toll.empty()) link.emplace_back("popupSpriteName", block.kind);
  if (isRoad) link.emplace_back("AbilityGO", block.name + "/block_ani/ability");
  if (isRoad && &block == &among.front()) link.emplace_back("IsStart", "1");
  std::string text = element("component", link);
  if (block.kind == "city")
    text += element("component", {{"class", "block_deal"}, {"_tollID", block.toll}, {"_group", block.group}});
  if (block.kind == "resort")
    text += element("component", {{"class", "block_resort"}, {"_tollID", block.toll}});
  if (block.marker.empty()) return text;
  Attributes marker;
  for (const std::string& word : words("class=" + block.marker))
    marker.emplace_back(word.substr(0, word.find('=')), word.substr(word.find('=') + 1));
  return text + element("component", marker);
}

std::string templateBoard(const Output& output, const Board& board) {
  std::string text = "<object>\n";
  for (const auto* way : {&board.blocks, &board.road})
    for (const Block& block : *way) {
      const bool isRoad = way == &board.road;
      text += element("include",
                      {{"path", block.name},
                       {"file", partOf(output, board, block)},
                       {"at", placeOf(block, board.ring)},
                       {"scale", isRoad ? roadScale : blockScale}},
                      ">");
      text += markersOf(block, *way, isRoad);
      if (!board.sideColor.empty())
        text += element("picture", {{"path", "block_ani/sides"},
                                    {"at", "0,0,-0.1"},
                                    {"sprite", "board/block_sides"},
                                    {"color", board.sideColor}});
      if (!isRoad && !block.isAny("start city resort prison tax reward")) text += signOf(board, block);
      text += "</include>\n";
    }
  return text + "</object>\n";
}

}  // namespace

std::map<std::string, std::string> makeBoards(Output& output) {
  std::map<std::string, std::string> templates;
  for (const fs::path& file : output.sources("boards", ".csv")) {
    const Board board = BoardFile(output, file).board;
    templates[board.path] = templateBoard(output, board);
    // The rules that come with the game cannot decide a mini battle.
    if (std::ranges::count(board.blocks, "mini_battle", &Block::kind)) continue;
    output.makeAsWritten("Map_Data/" + file.stem().string() + ".json",
                         jsonBoard(board.blocks, readTolls(output)));
  }
  return templates;
}

}  // namespace content
