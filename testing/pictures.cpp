#include "testing/pictures.h"

#include <filesystem>
#include <map>

#include "engine/decode_picture.h"
#include "engine/draw.h"
#include "engine/files.h"
#include "engine/stand_in.h"

namespace pictures {

namespace {

using engine::Picture;

constexpr int columns = 2, rows = 3;
constexpr int tileWidth = 800, tileHeight = 450, captionHeight = 36, gap = 8;
constexpr uint32_t paper = 0xff303030;

struct Tile {
  std::string name;
  Picture picture;
};
std::vector<Tile> tiles;

const char* folder() { return std::getenv("PAVLEK_PICTURES"); }

void write(std::string_view name, const Picture& picture) {
  const std::string file = std::string(folder()) + '/' + std::string(name) + ".png";
  std::string problem;
  if (!engine::files::write(file, picture.encodePng(), &problem)) throw std::runtime_error(problem);
  std::printf("picture: %s\n", file.c_str());
}

void paste(Picture& sheet, const Picture& part, int left, int top) {
  for (int y = 0; y < part.height; ++y)
    std::copy_n(&part.pixels[size_t(y) * part.width], part.width,
                &sheet.pixels[size_t(top + y) * sheet.width + left]);
}

Picture sheetOf(std::span<const Tile> some) {
  constexpr int across = tileWidth + gap, down = captionHeight + tileHeight + gap;
  const int count = static_cast<int>(some.size());
  Picture sheet{std::min(count, columns) * across + gap, (count + columns - 1) / columns * down + gap, {}};
  sheet.pixels.assign(size_t(sheet.width) * sheet.height, paper);
  for (int i = 0; i < count; ++i) {
    const int left = gap + i % columns * across, top = gap + i / columns * down;
    const Picture caption = engine::standInPicture(some[i].name, tileWidth / 2, captionHeight / 2);
    paste(sheet, caption.resized(tileWidth, captionHeight), left, top);
    paste(sheet, some[i].picture, left, top + captionHeight);
  }
  return sheet;
}

// Those in the folders below this one: the name of each, and that of its folder.
std::set<std::pair<std::string, std::string>> picturesBelow(const std::string& folder) {
  namespace fs = std::filesystem;
  std::set<std::pair<std::string, std::string>> found;
  for (const auto& variant : fs::directory_iterator(folder)) {
    if (!variant.is_directory()) continue;
    for (const auto& file : fs::directory_iterator(variant)) {
      const std::string name = file.path().stem().string();
      if (file.path().extension() == ".png" && !name.starts_with("sheet_"))
        found.emplace(name, variant.path().filename().string());
    }
  }
  return found;
}

}  // namespace

void take(std::string_view wanted) {
  if (folder() == nullptr) return;
  const Picture screen = engine::Screen::draw();
  if (std::getenv("PAVLEK_EVENING") != nullptr)
    return write(wanted, screen);  // tools/evening makes the sheets

  static std::map<std::string, int, std::less<>> taken;
  std::string name(wanted);
  const int copy = ++taken[name];
  if (copy > 1) name += "_" + std::to_string(copy);
  write(name, screen);
  const float scale = std::min(float(tileWidth) / screen.width, float(tileHeight) / screen.height);
  tiles.push_back({name, screen.resized(int(screen.width * scale), int(screen.height * scale))});
}

void writeSheets() {
  constexpr size_t perSheet = columns * rows;
  for (size_t first = 0; first < tiles.size(); first += perSheet)
    write("sheet_" + std::to_string(first / perSheet + 1),
          sheetOf(std::span(tiles).subspan(first, std::min(perSheet, tiles.size() - first))));
}

void writeComparison(const std::string& folder) {
  // Three of 1280 x 720 in a row, or one of each shape.
  constexpr int height = 216, widest = 1184, captionHeight = 18;
  constexpr int rowHeight = captionHeight + height + gap, highest = 4 * rowHeight + gap;

  Picture sheet;
  int left = gap, top = gap, count = 0;
  const auto finish = [&] {
    const std::string file = folder + "/sheet_" + std::to_string(++count) + ".png";
    engine::files::write(file, sheet.part(0, 0, widest, top + rowHeight).encodePng());
    std::printf("picture: %s\n", file.c_str());
    sheet = {}, left = top = gap;
  };
  for (const auto& [name, variant] : picturesBelow(folder)) {
    const auto file = engine::files::read(folder + '/' + variant + '/' + name + ".png");
    const Picture whole = file ? engine::decodePicture(*file, engine::gamePictures) : Picture();
    if (whole.empty()) throw std::runtime_error("can't read " + name);
    const Picture tile =
        whole.resized(std::min(whole.width * height / whole.height, widest - 2 * gap), height);
    if (left + tile.width > widest) {
      if (top + 2 * rowHeight > highest) {
        finish();
      } else {
        left = gap;
        top += rowHeight;
      }
    }
    if (sheet.empty()) {
      sheet = {widest, highest, {}};
      sheet.pixels.assign(size_t(sheet.width) * sheet.height, paper);
    }
    paste(sheet, engine::standInPicture(name + ' ' + variant, tile.width, captionHeight), left, top);
    paste(sheet, tile, left, top + captionHeight);
    left += tile.width + gap;
  }
  if (!sheet.empty()) finish();
}

}  // namespace pictures
