// A board is written once, in "content/boards/<name>.csv", and becomes both the file that the rules read
// ("Map_Data/<name>.json") and the template that is shown. The first line names the template and the parts it
// is put together from; then comes the ring, block by block:
//
//   template,Map_Block/map_01,board
//   kind,name,text,group,toll,charge     group: a city's colour; toll: its row in block_tolls; charge: a
//   prison's start,START,block_start,,, city,city_1,name_city_1,1,1,
//
// The ring is a diamond: a quarter of the blocks on each side, the first one in front. A block looks as
// "<parts>/<kind>" says, a city as "<parts>/city_<group>".
#include <boost/json/serialize.hpp>

#include "content/csv.h"
#include "content/output.h"

namespace content {

namespace {

// The diamond, in units: as large as the panels at the edges of the screen allow.
constexpr float halfWidth = 4.92f, halfHeight = 2.733f, middle = -0.1f;
constexpr const char* blockScale = "0.911";

struct Block {
  std::string where, kind, name, text, group, toll, charge;
  int type = 0;
};

// Numbers of ingame_main::Block::Type.
const std::map<std::string, int> types{{"start", 1},  {"city", 2}, {"resort", 3},
                                       {"prison", 4}, {"tax", 8},  {"reward", 9}};

std::string number(float value) {
  char text[32];
  std::snprintf(text, sizeof text, "%.4g", value);
  return text;
}

std::string jsonBoard(const std::vector<Block>& blocks,
                      const std::map<std::string, std::vector<std::string>>& tolls) {
  boost::json::array all;
  for (size_t i = 0; i < blocks.size(); ++i) {
    const Block& block = blocks[i];
    boost::json::object one{{"id", std::to_string(i)},
                            {"type", std::to_string(block.type)},
                            {"name", block.name},
                            {"next", std::to_string((i + 1) % blocks.size())},
                            {"prev", std::to_string((i + blocks.size() - 1) % blocks.size())}};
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

std::string templateBoard(const std::vector<Block>& blocks, const std::string& parts) {
  std::string text = "<object>\n";
  const size_t side = blocks.size() / 4;
  for (size_t i = 0; i < blocks.size(); ++i) {
    const Block& block = blocks[i];
    const float along = static_cast<float>(i % side) / static_cast<float>(side);
    constexpr float corners[][2] = {
        {0, -halfHeight}, {-halfWidth, 0}, {0, halfHeight}, {halfWidth, 0}, {0, -halfHeight}};
    const auto& from = corners[i / side];
    const auto& to = corners[i / side + 1];
    const float x = from[0] + (to[0] - from[0]) * along, y = middle + from[1] + (to[1] - from[1]) * along;
    const std::string place = number(x) + ',' + number(y) + ',' + number(30 * y);  // lower ones are in front
    const auto& next = blocks[(i + 1) % blocks.size()].name;
    const auto& prev = blocks[(i + blocks.size() - 1) % blocks.size()].name;
    text += "  <include path=\"" + block.name + "\" file=\"" + parts + '/' + block.kind +
            (block.group.empty() ? "" : "_" + block.group) + "\" at=\"" + place + "\" scale=\"" + blockScale +
            "\">\n" + "    <component class=\"block_link\" blockName=\"" + block.text + "\" blockType=\"" +
            std::to_string(block.type) + "\" prevBlock=\"" + prev + "\" nextBlock=\"" + next +
            (block.toll.empty() ? "\" popupSpriteName=\"" + block.kind : "") + "\"/>\n";
    if (block.kind == "city")
      text += "    <component class=\"block_deal\" _tollID=\"" + block.toll + "\" _group=\"" + block.group +
              "\"/>\n";
    if (block.kind == "resort")
      text += "    <component class=\"block_resort\" _tollID=\"" + block.toll + "\"/>\n";
    text += "  </include>\n";
  }
  return text + "</object>\n";
}

std::map<std::string, std::vector<std::string>> readTolls(const Output& output) {
  const fs::path file = output.source / "tables/block_tolls.csv";
  const auto lines = parseCsv(readText(file), output.shortName(file));
  const auto& columns = lines.front().cells;
  const auto column = [&](const std::string& name) {
    const auto found = std::find(columns.begin(), columns.end(), name);
    if (found == columns.end()) throw Problem(output.shortName(file) + ":1: no column \"" + name + '"');
    return found - columns.begin();
  };
  std::map<std::string, std::vector<std::string>> tolls;
  for (size_t i = 1; i < lines.size(); ++i)
    for (const char* grade : {"tolls[0]", "tolls[1]", "tolls[2]"})
      tolls[lines[i].cells.at(column("id"))].push_back(lines[i].cells.at(column(grade)));
  return tolls;
}

}  // namespace

std::map<std::string, std::string> makeBoards(Output& output) {
  std::map<std::string, std::string> templates;
  for (const fs::path& file : output.sources("boards", ".csv")) {
    const std::string name = output.shortName(file), text = readText(file);
    const auto lines = parseCsv(text, name);
    if (lines.size() < 3 || lines[0].cells[0] != "template" || lines[0].cells.size() < 3)
      throw Problem(name + ":1: the first line is template,PATH,PARTS");
    std::vector<Block> blocks;
    for (size_t i = 2; i < lines.size(); ++i) {
      const std::string where = name + ':' + std::to_string(lines[i].number) + ": ";
      std::vector<std::string> cells = lines[i].cells;
      cells.resize(6);
      const auto type = types.find(cells[0]);
      if (type == types.end()) throw Problem(where + "there is no kind of block \"" + cells[0] + '"');
      for (const Block& other : blocks)
        if (other.name == cells[1]) throw Problem(where + "two blocks are called \"" + cells[1] + '"');
      blocks.push_back({where, cells[0], cells[1], cells[2], cells[3], cells[4], cells[5], type->second});
    }
    if (blocks.size() % 4 != 0) throw Problem(name + ":1: the four sides need the same count of blocks");
    const auto tolls = readTolls(output);
    templates[lines[0].cells[1]] = templateBoard(blocks, lines[0].cells[2]);
    const std::string rules = "Map_Data/" + file.stem().string() + ".json", made = jsonBoard(blocks, tolls);
    output.make({rules}, made, [&] { output.write(rules, made); });
  }
  return templates;
}

}  // namespace content
