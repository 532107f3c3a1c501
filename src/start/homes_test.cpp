// The game on homes as players have them: damaged, full, closed, or used by another start.
#include <fcntl.h>
#include <sys/file.h>
#include <sys/mount.h>
#include <sys/stat.h>
#include <unistd.h>

#include <boost/json/parse.hpp>
#include <boost/json/serialize.hpp>
#include <filesystem>

#include "app/game_global.h"
#include "core/deployment.h"
#include "engine/files.h"
#include "engine/log.h"
#include "engine/log_output.h"
#include "engine/settings.h"
#include "engine/zip.h"
#include "platform/desktop/back_end.h"
#include "platform/sdk/auth.h"
#include "servers/content_server.h"
#include "start/launch.h"
#include "testing/playing.h"

namespace {

namespace fs = std::filesystem;

struct Homes : Playing {
  Homes() {
    startsAsAWhole = true;
    auto& content = servers().state<servers::ContentServer>();
    content.live()["patch_version"] = content.live()["bytes_version"] = 1;
  }
  static fs::path home() { return engine::files::persistentData(); }

  // What a player does who wants to play. False where a message says why that is not possible.
  bool reachLobby() {
    const auto isAsked = [&] { return canTap("Download") || canTap("Try again") || canTap("Play"); };
    waitUntil(isAsked, 30);
    if (canTap("Download")) {
      tap("Download");
      waitUntil(isAsked, 30);
    }
    if (canTap("Try again")) return false;
    tap("Play");
    waitUntil([&] { return scene() == SCENE_LOBBY || popups() > 0; });
    return scene() == SCENE_LOBBY;
  }
};

TEST_F(Homes, TheLogBeginsWithWhatWasSaidBeforeIt) {
  logToHome();  // takes what earlier tests have said
  engine::setLogOutput(nullptr);
  engine::logWarning("a stored setting can't be read");
  logToHome();
  engine::logWarning("said later");
  engine::setLogOutput(nullptr);
  const auto log = engine::files::read(home() / "log.txt").value();
  EXPECT_THAT(std::string(log.begin(), log.end()),
              testing::EndsWith("warning: a stored setting can't be read\nwarning: said later\n"));
}

using Damage = void (*)(const fs::path&);
const std::pair<const char*, Damage> damages[] = {
    {"changed",
     [](const fs::path& file) {
       auto bytes = engine::files::read(file).value();
       if (!bytes.empty()) bytes[bytes.size() / 2] ^= 0x55;
       engine::files::write(file, bytes);
     }},
    {"cut", [](const fs::path& file) { fs::resize_file(file, fs::file_size(file) / 2); }},
    {"empty", [](const fs::path& file) { fs::resize_file(file, 0); }},
    {"gone", [](const fs::path& file) { fs::remove(file); }},
    {"a folder",
     [](const fs::path& file) {
       fs::remove(file);
       fs::create_directory(file);
     }},
    {"a pipe",
     [](const fs::path& file) {
       fs::remove(file);
       ::mkfifo(file.c_str(), 0600);
     }},
    {"endless", [](const fs::path& file) { fs::resize_file(file, 1ull << 40); }}};

// Damages one file of each folder, or with PAVLEK_DAMAGE=all each file. A third of the damages has to do, as
// each takes a start.
TEST_F(Homes, ADamagedOneHealsAndKeepsItsPlayer) {
  for (const char* part : {"settings", "cannot be", "set aside"}) allowError(part);
  // The stand-ins read the same tables, also while the client has none.
  allowError("LoadByte: Data/");
  allowFlaw("Nobody has made Data/");
  ASSERT_TRUE(reachLobby());
  const std::string token = Tessly::Auth::GetAccessToken();
  engine::settings::save();
  const bool takesAll = std::getenv("PAVLEK_DAMAGE") != nullptr;
  const fs::path whole = home().string() + "_whole";
  fs::copy(home(), whole, fs::copy_options::recursive);
  std::set<fs::path> files, folders;  // in the same order on each disk
  for (const auto& file : fs::recursive_directory_iterator(whole))
    if (file.is_regular_file()) files.insert(file.path().lexically_relative(whole));
  if (!takesAll)
    std::erase_if(files, [&](const fs::path& name) {
      return name.has_parent_path() && !folders.insert(*name.begin()).second;
    });
  int round = 1;  // an endless archive is among them
  for (const fs::path& file : files)
    for (const auto& [name, damage] : damages) {
      if (++round % 3 != 0) continue;
      SCOPED_TRACE(file.string() + " is " + name);
      fs::remove_all(home());
      fs::copy(whole, home(), fs::copy_options::recursive);
      damage(home() / file);
      restart();
      if (!reachLobby())
        EXPECT_TRUE(shows("Cannot save") && std::string_view(name) == "a folder");
      else
        EXPECT_EQ(Tessly::Auth::GetAccessToken(), token);
    }
  fs::remove_all(whole);
}

TEST_F(Homes, TheSecondStartWaitsForTheFirst) {
  engine::files::setPersistentData(home());  // gives up the claim of this start
  const int first = ::open(home().c_str(), O_RDONLY | O_DIRECTORY);
  ASSERT_EQ(::flock(first, LOCK_EX | LOCK_NB), 0);
  restart();
  waitFor("already running");
  picture("home_taken");
  engine::settings::setInt("ours", 1);
  EXPECT_FALSE(engine::settings::save());
  ::close(first);
  EXPECT_TRUE(reachLobby());
}

// They mount disks of their own, which takes a namespace that goes with the process (src/CMakeLists.txt).
struct DISABLED_Disks : Homes {
  ~DISABLED_Disks() override {
    while (::umount2(home().c_str(), MNT_DETACH) == 0) {
    }
  }
  static void mountHome(unsigned long flags, const char* size) {
    if (::mount("home", home().c_str(), "tmpfs", flags, size) != 0) throw std::runtime_error("no mount");
  }
  static void fill() {
    const std::vector<uint8_t> rest(fs::space(home()).available);
    ASSERT_TRUE(engine::files::write(home() / "rest", rest));
  }
};

TEST_F(DISABLED_Disks, AFullOneIsNamedAndTheDownloadGoesOnOnceThereIsRoom) {
  mountHome(0, "size=12m");
  EXPECT_FALSE(reachLobby());
  EXPECT_TRUE(shows("The disk is full"));
  picture("disk_full");
  mountHome(MS_REMOUNT, "size=500m");
  tap("Try again");
  EXPECT_TRUE(reachLobby());

  fill();
  allowError("settings not saved");
  restart();
  EXPECT_TRUE(reachLobby()) << "nothing new has to be kept";
  fs::remove_all(home() / "accounts");
  fs::remove_all(home() / "accounts_copy");
  fs::remove(home() / "rest");
  fill();
  restart();
  EXPECT_FALSE(reachLobby());
  EXPECT_TRUE(shows("The disk is full"));
  picture("no_room_for_the_account");
}

TEST_F(DISABLED_Disks, AListWithFarTooLargeSizesFillsNone) {
  auto& replaced = servers().state<servers::ContentServer>().replaced;
  const std::string path = "android/patch_result.assetbundle";
  const auto zip = engine::Zip::open(*servers().state<servers::ContentServer>().file(path));
  boost::json::array entries = boost::json::parse(*zip->read(zip->entries()[0])).as_array();
  for (boost::json::value& entry : entries) entry.as_object()["size"] = 900 << 20;
  replaced[path] =
      engine::Zip::pack(std::vector<engine::Zip::File>{{"list", boost::json::serialize(entries)}});
  mountHome(0, "size=500m");
  EXPECT_TRUE(reachLobby());
}

TEST_F(DISABLED_Disks, AClosedOneIsPlayedFromOrNamed) {
  allowError("settings not saved");
  mountHome(0, "size=500m");
  ASSERT_TRUE(reachLobby());
  mountHome(MS_REMOUNT | MS_RDONLY, "size=500m");
  restart();
  EXPECT_TRUE(reachLobby());
  mountHome(MS_RDONLY, "size=1m");  // over it
  restart();
  EXPECT_FALSE(reachLobby());
  EXPECT_TRUE(shows("isn't allowed to write"));
  picture("home_closed");
}

}  // namespace
