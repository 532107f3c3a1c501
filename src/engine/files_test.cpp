/*
 * Runs the file functions on real files below one temporary folder, which is deleted after each
 * test. homeIn makes the folder it settles on, so the steps within a test build on what the
 * earlier calls left behind, and their order matters. Where a file has to belong to somebody else,
 * the test gives it to user 4002, which takes root, and is skipped otherwise.
 */
#include "engine/files.h"

#include <gmock/gmock.h>
#include <sys/stat.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "engine/file_bytes.h"

namespace engine {
namespace {

struct FilesTest : testing::Test {
  const std::string folder =
      (std::filesystem::temp_directory_path() / ("files_test_" + std::to_string(getpid()))).string();
  // remove_all deletes a link itself and not what it leads to, which the link to "/" in the last
  // test relies on.
  ~FilesTest() override { std::filesystem::remove_all(folder); }
};

TEST_F(FilesTest, AFileThatCannotBeWrittenLeavesTheOldOne) {
  const std::string path = folder + "/file";
  const std::vector<uint8_t> old{1, 2}, next{3};
  ASSERT_TRUE(files::write(path, old));
  // A folder under the unfinished file's name can't be unlinked, so create() fails before the old
  // file is touched. Unlike missing rights, this stops root as well.
  std::filesystem::create_directory(path + ".new");
  std::string problem;
  EXPECT_FALSE(files::write(path, next, &problem));
  EXPECT_FALSE(problem.empty());
  EXPECT_EQ(files::read(path), old);
}

TEST_F(FilesTest, LinksAndPipesLeadNowhere) {
  namespace fs = std::filesystem;
  const std::string outside = folder + "/outside", path = folder + "/home/file";
  const std::vector<uint8_t> precious{1, 2}, next{3};
  ASSERT_TRUE(files::write(outside, precious));
  fs::create_directory(folder + "/home");
  for (const bool isPipe : {false, true}) {
    // The name that write() uses before the rename. Opened as it stands, the link would lead the
    // bytes into `outside`, and the pipe would wait for a reader. The rename frees the name for
    // the second round.
    const std::string unfinished = path + ".new";
    if (isPipe)
      ASSERT_EQ(::mkfifo(unfinished.c_str(), 0600), 0);
    else
      fs::create_symlink(outside, unfinished);
    EXPECT_TRUE(files::write(path, next));
    EXPECT_EQ(files::read(path), next);
    EXPECT_EQ(files::read(outside), precious);
  }
  ASSERT_EQ(::mkfifo((folder + "/pipe").c_str(), 0600), 0);
  EXPECT_THROW(FileBytes::map(folder + "/pipe"), std::runtime_error);
}

TEST_F(FilesTest, OnlyThePlayerLooksIntoTheHome) {
  // The home is shared by the whole process, so it is put back at the end, which also closes the
  // folder that claimHome has locked.
  const std::string before = files::persistentData();
  files::setPersistentData(folder + "/above/home");
  const auto rights = [] { return std::filesystem::status(files::persistentData()).permissions(); };
  EXPECT_EQ(rights(), std::filesystem::perms::owner_all);
  std::filesystem::permissions(files::persistentData(),
                               std::filesystem::perms::all);  // as older versions made it
  EXPECT_TRUE(files::claimHome());
  EXPECT_EQ(rights(), std::filesystem::perms::owner_all);
  files::setPersistentData(before);
}

TEST_F(FilesTest, AMappedFileMayGetShorter) {
  const std::string path = folder + "/file";
  ASSERT_TRUE(files::write(path, std::vector<uint8_t>(100'000, 1)));
  const FileBytes mapped = FileBytes::map(path);
  std::filesystem::resize_file(path, 10);
  EXPECT_EQ(mapped.data()[0], 1);
  // This byte lies on a page wholly beyond the new end of 10 bytes. Reading it raises SIGBUS, and
  // fillLostPage puts a page of zeros there; the first page is still the file's.
  EXPECT_EQ(mapped.data()[99'999], 0);
}

TEST_F(FilesTest, TheHomeIsAFolderThatOnlyTheGameUses) {
  namespace fs = std::filesystem;
  const auto touch = [](const std::string& file, const char* text = "") { std::ofstream(file) << text; };
  EXPECT_EQ(files::homeIn(folder + "/new/"), folder + "/new");
  fs::create_directories(folder + "/data");
  EXPECT_EQ(files::homeIn(folder), folder + "/pavlek") << "somebody else's";
  fs::create_directory(folder + "/pavlek");
  // homeIn leaves no mark, so a single foreign file is enough to make this folder somebody else's,
  // and the search goes one level deeper.
  touch(folder + "/pavlek/README");
  EXPECT_EQ(files::homeIn(folder), folder + "/pavlek/pavlek");
  touch(folder + "/settings", "colour = blue");
  EXPECT_NE(files::homeIn(folder), folder);
  fs::create_directory(folder + "/accounts");
  touch(folder + "/accounts/8201.json", "{}");
  EXPECT_NE(files::homeIn(folder), folder);
  touch(folder + "/accounts/8201.json", R"({"access_token":"1"})");
  EXPECT_EQ(files::homeIn(folder), folder) << "a copy was put back";
  fs::remove_all(folder + "/accounts");
  touch(folder + "/settings", "i BGM_INDEX 1\n");
  EXPECT_EQ(files::homeIn(folder), folder) << "of a player who has no mark there yet";
}

TEST_F(FilesTest, OtherProgramsFilesWithTheNamesOfTheGamesMakeNoHome) {
  // Each case starts from a fresh folder. Bundles keeps it from counting as empty, which a lone
  // deployment.json would not.
  const auto homeWith = [&](const char* name, const char* text) {
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder + "/Bundles");
    std::ofstream(folder + name) << text;
    return files::homeIn(folder);
  };
  // "i am no game's" starts like a setting but has three spaces instead of two and ends in no
  // digit. Only the first line counts, so the rubbish below the real setting does no harm.
  const std::tuple<const char*, const char*, const char*> cases[] = {
      {"/deployment.json", R"({"kind":"Deployment"})", R"({"game_cdn":"game.example"})"},
      {"/download_patch_info.json", "[]", R"([{"bundleName":"atlas"}])"},
      {"/settings", "i am no game's", "i BGM_INDEX 1\nrubbish"}};
  for (const auto& [name, others, own] : cases) {
    EXPECT_EQ(homeWith(name, others), folder + "/pavlek") << name;
    EXPECT_EQ(homeWith(name, own), folder);
  }
  std::filesystem::remove_all(folder + "/Bundles");
  std::filesystem::remove(folder + "/settings");
  std::ofstream(folder + "/deployment.json") << R"({"country":"DE"})";
  EXPECT_EQ(files::homeIn(folder), folder) << "which the player has prepared";
}

// PAVLEK_HOME=/tmp
TEST_F(FilesTest, AFolderForEverybodyLeadsToOneOfThePlayersOwn) {
  namespace fs = std::filesystem;
  fs::create_directory(folder);
  ::chmod(folder.c_str(), 01777);
  EXPECT_EQ(files::homeIn(folder), folder + "/pavlek") << "also an empty one";
  EXPECT_EQ(files::homeIn(folder), folder + "/pavlek");
  std::ofstream(folder + "/.pavlek") << "";
  EXPECT_EQ(files::homeIn(folder), folder) << "where the player's accounts are, by an older version";
  // A mark counts only if root or the player owns it, so the same file stops working once it is
  // given away.
  if (::chown((folder + "/.pavlek").c_str(), 4002, 4002) != 0) GTEST_SKIP() << "needs root";
  EXPECT_EQ(files::homeIn(folder), folder + "/pavlek") << "a mark that somebody else has made";
  ASSERT_EQ(::chown((folder + "/pavlek").c_str(), 4002, 4002), 0);
  EXPECT_THROW(files::homeIn(folder), std::invalid_argument);
}

TEST_F(FilesTest, AFolderOfAnotherUserIsNoHome) {
  std::filesystem::create_directory(folder);
  if (::chown(folder.c_str(), 4002, 4002) != 0) GTEST_SKIP() << "only root can give a folder away";
  EXPECT_THROW(files::homeIn(folder), std::invalid_argument);
  // The link belongs to user 4002, but its target to root. homeIn has to drop the slash at the
  // end, or lstat would follow the link and find root as the owner.
  ASSERT_EQ(::symlink("/", (folder + "/link").c_str()), 0);
  ASSERT_EQ(::lchown((folder + "/link").c_str(), 4002, 4002), 0);
  EXPECT_THROW(files::homeIn(folder + "/link/"), std::invalid_argument);
}

}  // namespace
}  // namespace engine
