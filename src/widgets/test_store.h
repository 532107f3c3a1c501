// A store for tests. Its atlas "money" has a framed plate, and digits of a bitmap font whose "A" is a unit sign;
// "money_kr" has another "A" for Korean.
#pragma once

#include <filesystem>
#include <fstream>
#include <random>

#include "engine/assets.h"
#include "engine/atlas.h"
#include "widgets/test_widgets.h"

namespace widget {

struct StoreTest : WidgetTest {
  const std::string before = engine::assets::folder();
  const std::filesystem::path folder =
      std::filesystem::temp_directory_path() / ("widgets" + std::to_string(std::random_device()()));

  StoreTest() {
    engine::Picture sheet{40, 10, std::vector<uint32_t>(400, 0xFF0000FF)};
    for (int i = 0; i < 400; ++i)
      if (i % 40 >= 30) sheet.pixels[i] = 0xFF00FF00;
    engine::Atlas atlas;
    const auto add = [&](std::string name, engine::Rect area, float border) {
      atlas.sprites[name] = {name, nullptr, area, {border, border, border, border}, {}, 100};
    };
    add("plate", {0, 0, 20, 10}, 2);
    add("0", {20, 0, 10, 10}, 0);
    add("A", {30, 0, 5, 10}, 0);
    std::filesystem::create_directories(folder / "Atlas");
    const auto png = sheet.encodePng();
    const auto write = [&](const std::string& name) {
      std::ofstream(folder / "Atlas" / (name + ".png"), std::ios::binary)
          .write(reinterpret_cast<const char*>(png.data()), static_cast<std::streamsize>(png.size()));
      std::ofstream(folder / "Atlas" / (name + ".xml")) << atlas.write();
    };
    write("money");
    atlas.sprites = {{"A", atlas.sprites["0"]}};
    write("money_kr");
    engine::assets::setFolder(folder.string());
  }
  ~StoreTest() override {
    engine::assets::setFolder(before);
    std::filesystem::remove_all(folder);
  }
};

}  // namespace widget
