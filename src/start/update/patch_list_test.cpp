#include "start/update/patch_list.h"

#include "core/resource_manager.h"
#include "engine/zip.h"
#include "platform/sdk/json.h"

TEST(PatchLists, TakeThePlayersLanguageAndOnlyPlainNames) {
  const auto read = [](std::vector<std::string> names) {
    boost::json::array entries;
    for (const auto& name : names)
      entries.push_back(
          boost::json::object{{"bundleName", name}, {"hash", std::string(32, 'F')}, {"size", ""}});
    const std::vector<engine::Zip::File> files{{"list", Tessly::writePlainJson(entries)}};
    std::string taken;
    const auto list = readPatchList(engine::Zip::pack(files));
    for (const PatchResult& entry : list.value_or(PatchResults{{.bundleName = "none"}}))
      taken += entry.bundleName + ' ';
    return taken;
  };
  ResourceManager::SetLangType(ResourceManager::LANGUAGE_TYPE::LT_TAIWAN);
  EXPECT_EQ(read({"sound_local_jp", "sound_local_ct", "ui_local_ct", "ui_local_kr", "font_local_kr"}),
            "sound_local_jp ui_local_ct font_local_kr ");
  EXPECT_EQ(read({"atlas", "", "..", "a/b", "a\\b", "ATLAS", "map"}), "atlas map ");
  EXPECT_EQ(read({"a/b", ""}), "none ") << "nothing in it is of use";

  int lines = 0;
  const int listener = engine::addLogListener([&](const engine::LogEntry&) { ++lines; });
  std::vector<std::string> names(60'000);
  names.front() = "atlas";
  EXPECT_EQ(read(names), "atlas ");
  engine::removeLogListener(listener);
  EXPECT_EQ(lines, 2) << "one for the end that is cut off, one for the entries without a name";
}
