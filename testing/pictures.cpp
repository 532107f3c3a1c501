/*
 * Draws the screen on request, writes it as a PNG file and gathers pictures into sheets with
 * captions. take() keeps a copy of what it writes, scaled to a tile, in `tiles`, and writeSheets()
 * lays these out later. writeDifferences() fills the same list with before, after and difference
 * in threes and lays it out itself, so it counts on finding the list empty. writeComparison() uses
 * no tiles: it fills a sheet of its own row by row with pictures of one height and varying width.
 */
#include "testing/pictures.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <map>

#include "engine/decode_picture.h"
#include "engine/draw.h"
#include "engine/files.h"
#include "engine/stand_in.h"

namespace pictures {

namespace {

using engine::Picture;

constexpr int rows = 3;
constexpr int tileWidth = 800, tileHeight = 450, captionHeight = 36, gap = 8;
constexpr uint32_t paper = 0xff303030;

struct Tile {
  std::string name;
  Picture picture;
};
std::vector<Tile> tiles;

// Null when the variable is not set. take() checks that first; write() and writeDifferences()
// build paths from it and need it set.
const char* folder() { return std::getenv("PAVLEK_PICTURES"); }

void write(std::string_view name, const Picture& picture) {
  const std::string file = std::string(folder()) + '/' + std::string(name) + ".png";
  std::string problem;
  if (!engine::files::write(file, picture.encodePng(), &problem)) throw std::runtime_error(problem);
  std::printf("picture: %s\n", file.c_str());
}

// Copies row by row without clipping, so the part must fit into the sheet at that place. The
// callers' measures see to it.
void paste(Picture& sheet, const Picture& part, int left, int top) {
  for (int y = 0; y < part.height; ++y)
    std::copy_n(&part.pixels[size_t(y) * part.width], part.width,
                &sheet.pixels[size_t(top + y) * sheet.width + left]);
}

// The smaller ratio wins, so the whole picture fits and keeps its shape: 1024 x 768 is scaled by
// min(0.781, 0.586) to 600 x 450. A picture smaller than a tile is enlarged.
Tile tileOf(std::string name, const Picture& picture) {
  const float scale = std::min(float(tileWidth) / picture.width, float(tileHeight) / picture.height);
  return {std::move(name), picture.resized(int(picture.width * scale), int(picture.height * scale))};
}

Picture sheetOf(std::span<const Tile> some, int columns) {
  constexpr int across = tileWidth + gap, down = captionHeight + tileHeight + gap;
  const int count = static_cast<int>(some.size());
  // A last row that is not full still counts: 5 tiles in 2 columns need (5 + 1) / 2 = 3 rows,
  // which gives 2 * 808 + 8 = 1624 by 3 * 494 + 8 = 1490 pixels.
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

void writeSheets(int columns) {
  // With 3 columns a sheet takes 9 tiles, so the three pictures of one difference stay in one row.
  // 14 tiles in 2 columns give sheets of 6, 6 and 2; no tiles give no sheet.
  const size_t perSheet = size_t(columns) * rows;
  for (size_t first = 0; first < tiles.size(); first += perSheet)
    write("sheet_" + std::to_string(first / perSheet + 1),
          sheetOf(std::span(tiles).subspan(first, std::min(perSheet, tiles.size() - first)), columns));
}

// The new picture in grey, with a mark wherever it differs.
Picture difference(const Picture& before, const Picture& after) {
  constexpr int markSize = 8;  // so that a single pixel is seen on a sheet
  constexpr uint32_t mark = 0xffb400ff;
  Picture shown = after;
  // Takes the upper six bits of the second lowest byte for all three colours, which leaves a dark
  // grey of at most 0x3f, against which the marks stand out. 0xff80c040 has 0xc0 there, a quarter
  // of which is 0x30, and becomes 0xff303030.
  for (uint32_t& pixel : shown.pixels) pixel = 0xff000000 | (pixel >> 10 & 0x3f) * 0x010101;
  for (int y = 0; y < after.height; ++y)
    for (int x = 0; x < after.width; ++x) {
      const size_t at = size_t(y) * after.width + x;
      // What lies outside the old picture counts as different. The comparison reads `after` and
      // not `shown`, so marks already made don't disturb it.
      const bool isSame = x < before.width && y < before.height &&
                          before.pixels[size_t(y) * before.width + x] == after.pixels[at];
      if (isSame) continue;
      // Marks lie on a fixed grid: a difference at 13, 21 fills the square from 8, 16 to 15, 23.
      // At the right and lower edge they are cut off.
      const int left = x / markSize * markSize, top = y / markSize * markSize;
      for (int row = top; row < std::min(top + markSize, after.height); ++row)
        std::fill_n(&shown.pixels[size_t(row) * after.width + left], std::min(markSize, after.width - left),
                    mark);
    }
  return shown;
}

// Those in the folders below this one: the name of each, and that of its folder.
std::set<std::pair<std::string, std::string>> picturesBelow(const std::string& folder) {
  namespace fs = std::filesystem;
  // The name comes first in the pair, so the set's order brings the variants of one picture
  // together.
  std::set<std::pair<std::string, std::string>> found;
  for (const auto& variant : fs::directory_iterator(folder)) {
    if (!variant.is_directory()) continue;
    for (const auto& file : fs::directory_iterator(variant)) {
      const std::string name = file.path().stem().string();
      // Sheets that an earlier run has left in a variant's folder are no pictures to compare.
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

  // Counts over the whole run, so the same name taken in two tests gives NAME and NAME_2, unless
  // the name includes the test.
  static std::map<std::string, int, std::less<>> taken;
  std::string name(wanted);
  const bool isCompared = std::getenv("PAVLEK_PICTURES_BY_TEST") != nullptr;
  if (isCompared) {
    const testing::TestInfo& test = *testing::UnitTest::GetInstance()->current_test_info();
    std::string place = test.test_suite_name() + std::string(".") + test.name();
    // Parameterized tests have slashes in their names, which would make further folders:
    // At/Midnight.Changes/lobby_0 becomes At_Midnight.Changes_lobby_0.
    std::ranges::replace(place, '/', '_');
    name = place + '/' + name;
  }
  const int copy = ++taken[name];
  if (copy > 1) name += "_" + std::to_string(copy);
  write(name, screen);
  if (!isCompared) tiles.push_back(tileOf(name, screen));
}

void writeSheets() { writeSheets(2); }

void writeDifferences() {
  namespace fs = std::filesystem;
  const fs::path before = fs::path(folder()) / "before", after = fs::path(folder()) / "after";
  std::set<fs::path> names;
  for (const fs::path& side : {before, after})
    for (const auto& file : fs::recursive_directory_iterator(side))
      if (file.path().extension() == ".png") names.insert(file.path().lexically_relative(side));
  for (const fs::path& name : names) {
    const auto old = engine::files::read(before / name), fresh = engine::files::read(after / name);
    // Compares the bytes of the files, which spares decoding those that are alike. Files that
    // differ only in their encoding are still listed, but without marks.
    if (old == fresh) continue;
    const auto decoded = [](const auto& file) {
      return file ? engine::decodePicture(*file, engine::gamePictures) : engine::standInPicture("none");
    };
    const Picture was = decoded(old), is = decoded(fresh);
    const std::string caption = name.stem();
    tiles.push_back(tileOf(caption + " before", was));
    tiles.push_back(tileOf(caption + " after", is));
    tiles.push_back(tileOf(caption + " differs", difference(was, is)));
    std::printf("differs: %s\n", name.c_str());
  }
  std::printf("%zu of %zu pictures differ\n", tiles.size() / 3, names.size());
  writeSheets(3);
}

void writeComparison(const std::string& folder) {
  // Three of 1280 x 720 in a row, or one of each shape.
  constexpr int height = 216, widest = 1184, captionHeight = 18;
  // One row takes 18 + 216 + 8 = 242 pixels, so four rows and the upper gap make 976.
  constexpr int rowHeight = captionHeight + height + gap, highest = 4 * rowHeight + gap;

  Picture sheet;
  int left = gap, top = gap, count = 0;
  // Cuts off the rows that were not used, then empties the sheet, by which the loop knows that the
  // next picture needs a new one.
  const auto finish = [&] {
    const std::string file = folder + "/sheet_" + std::to_string(++count) + ".png";
    engine::files::write(file, sheet.part(0, 0, widest, top + rowHeight).encodePng());
    std::printf("picture: %s\n", file.c_str());
    sheet = {};
    left = top = gap;
  };
  for (const auto& [name, variant] : picturesBelow(folder)) {
    const auto file = engine::files::read(folder + '/' + variant + '/' + name + ".png");
    const Picture whole = file ? engine::decodePicture(*file, engine::gamePictures) : Picture();
    // Must come before the scaling, which divides by the height.
    if (whole.empty()) throw std::runtime_error("can't read " + name);
    // 1280 x 720 becomes 384 x 216, and three of these with their gaps fill 8 + 3 * 392 = 1184. A
    // very wide picture is squeezed to 1168, or it would fit into no row.
    const Picture tile =
        whole.resized(std::min(whole.width * height / whole.height, widest - 2 * gap), height);
    if (left + tile.width > widest) {
      // Asks whether another row fits below this one. At a top of 492 the next one ends at 976 and
      // fits; at 734 the sheet is full.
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
