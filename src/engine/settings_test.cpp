#include "engine/settings.h"

#include <gmock/gmock.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "engine/files.h"
#include "engine/random.h"

namespace engine {
namespace {

struct SettingsTest : testing::Test {
  const std::string before = files::persistentData();
  const std::string folder =
      (std::filesystem::temp_directory_path() / ("settings_test_" + std::to_string(getpid()))).string();
  SettingsTest() {
    files::setPersistentData(folder);
    settings::reload();
  }
  ~SettingsTest() override {
    files::setPersistentData(before);
    settings::reload();
    std::filesystem::remove_all(folder);
  }
};

TEST_F(SettingsTest, AllKindsOutlastARestart) {
  const std::string odd("line\nbreak = %41 \0\xff\xfe ", 21);
  settings::setInt("count", -5);
  settings::setFloat("part", 0.1f);
  settings::setText(odd, odd);
  settings::setText("empty", "");
  settings::setInt("gone", 1);
  settings::remove("gone");
  ASSERT_TRUE(settings::save());
  settings::setInt("count", 7);
  settings::reload();
  EXPECT_EQ(settings::getInt("count"), -5);
  EXPECT_EQ(settings::getFloat("part"), 0.1f);
  EXPECT_EQ(settings::getText(odd), odd);
  EXPECT_TRUE(settings::has("empty"));
  EXPECT_FALSE(settings::has("gone"));
  EXPECT_EQ(settings::getInt("part", 3), 3) << "of another kind";
}

TEST_F(SettingsTest, OnlyTheOwnerCanReadThem) {
  using std::filesystem::perms;
  settings::setText("token", "secret");
  ASSERT_TRUE(settings::save());
  EXPECT_EQ(std::filesystem::status(folder + "/settings").permissions(),
            perms::owner_read | perms::owner_write);
}

TEST_F(SettingsTest, ADamagedLineCostsOnlyItself) {
  std::filesystem::create_directories(folder);
  std::ofstream(folder + "/settings") << "i good 1\ni bad 1x\n\nrubbish\nt half %4\nt last end";
  EXPECT_EQ(settings::getInt("good"), 1);
  EXPECT_FALSE(settings::has("bad"));
  EXPECT_FALSE(settings::has("half"));
  EXPECT_EQ(settings::getText("last"), "end");
}

TEST_F(SettingsTest, AFileThatCannotBeWrittenLeavesTheOldOne) {
  const std::string path = folder + "/file";
  const std::vector<uint8_t> old{1, 2}, next{3};
  ASSERT_TRUE(files::write(path, old));
  std::filesystem::create_directory(path + ".new");
  std::string problem;
  EXPECT_FALSE(files::write(path, next, &problem));
  EXPECT_FALSE(problem.empty());
  EXPECT_EQ(files::read(path), old);
}

TEST_F(SettingsTest, TheHomeIsAFolderThatOnlyTheGameUses) {
  namespace fs = std::filesystem;
  const auto touch = [](const std::string& file, const char* text = "") { std::ofstream(file) << text; };
  EXPECT_EQ(files::homeIn(folder + "/new/"), folder + "/new");
  fs::create_directories(folder + "/data");
  EXPECT_EQ(files::homeIn(folder), folder + "/pavlek") << "somebody else's";
  fs::create_directory(folder + "/pavlek");
  touch(folder + "/pavlek/README");
  EXPECT_EQ(files::homeIn(folder), folder + "/pavlek/pavlek");
  touch(folder + "/settings", "colour = blue");
  EXPECT_NE(files::homeIn(folder), folder);
  touch(folder + "/settings", "i BGM_INDEX 1\n");
  EXPECT_EQ(files::homeIn(folder), folder) << "of a player who has no mark there yet";
}

TEST(Random, RangesIncludeWhatTheyShould) {
  random::seed(7);
  std::set<int> met;
  for (int i = 0; i < 1000; ++i) met.insert(random::range(-1, 2));
  EXPECT_THAT(met, testing::ElementsAre(-1, 0, 1));
  EXPECT_EQ(random::range(5, 5), 5);
  EXPECT_EQ(random::range(5, 1), 5);
  random::seed(7);
  const int first = random::range(0, 1000000);
  random::seed(7);
  EXPECT_EQ(random::range(0, 1000000), first);
  for (int i = 0; i < 1000; ++i) {
    const float value = random::range(2.f, 3.f);
    EXPECT_TRUE(value >= 2 && value <= 3) << value;
  }
}

}  // namespace
}  // namespace engine
