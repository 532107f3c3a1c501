/*
 * Reads the files below src once, at the first call, and hands out the same map after that.
 */
#include "testing/game_sources.h"

#include <filesystem>

#include "engine/files.h"

const std::map<std::string, std::string>& gameSources() {
  static const auto all = [] {
    std::map<std::string, std::string> all;
    for (const auto& entry : std::filesystem::recursive_directory_iterator("src")) {
      const std::string path = entry.path().string();
      // Leaves out names like shop_test.cpp and test_shop.cpp, and folders that begin with test_.
      if (!entry.is_regular_file() || path.find("_test.") != path.npos || path.find("/test_") != path.npos)
        continue;
      const auto bytes = engine::files::read(path).value();
      all.emplace(path, std::string(bytes.begin(), bytes.end()));
    }
    return all;
  }();
  return all;
}
