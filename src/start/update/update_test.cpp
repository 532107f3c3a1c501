#include <sys/resource.h>

#include <boost/json/parse.hpp>
#include <filesystem>

#include "app/game_global.h"
#include "app/patch_version.h"
#include "core/file_util_ex.h"
#include "core/player_options.h"
#include "core/resource_manager.h"
#include "core/sound_manager.h"
#include "data/settings/global_so.h"
#include "devtools/practice_command.h"
#include "engine/assets.h"
#include "engine/files.h"
#include "engine/settings.h"
#include "engine/video_player.h"
#include "net/web/web_define_url.h"
#include "platform/desktop/back_end.h"
#include "platform/sdk/common.h"
#include "platform/sdk/json.h"
#include "servers/content_server.h"
#include "start/launch.h"
#include "start/update/patcher.h"
#include "testing/playing.h"
#include "widgets/font.h"
#include "widgets/progress_bar.h"
#include "widgets/texture.h"

namespace {

using engine::Zip;
using servers::WebReply;
using servers::WebRequest;

const std::string list = "android/patch_result.assetbundle";

std::string zipOf(std::vector<Zip::File> files) { return Zip::pack(files); }

struct StartUp : Playing {
  StartUp() {
    startsAsAWhole = true;
    content().live()["patch_version"] = 1;
    content().live()["bytes_version"] = 1;
  }
  servers::ContentServer& content() { return servers().state<servers::ContentServer>(); }
  size_t fetched(const std::string& path) { return servers().heard("/patch/live/" + path).size(); }
  void reachTitle() {
    waitUntil([&] { return world().sceneName() == "scene_login"; }, 20);
  }
  void install() {
    tap("Download");
    reachTitle();
  }
  bool isUnpacked(const char* name) { return FileUtilEx::Read("data/" + util::AESEncrypt(name)).has_value(); }

  // Version 2: one more bundle, and one more data file.
  void publish(const std::string& dataFile = "news.bytes",
               const std::string& bundle = zipOf({{"assets/resources/News_en/today.txt", "rain"}})) {
    content().replaced["android/news"] = bundle;
    const auto old = Zip::open(*content().file(list));
    std::string entries = *old->read(old->entries()[0]);
    entries.insert(1, Tessly::writePlainJson({{"bundleName", "news"},
                                              {"crc", engine::crc32Of(bundle)},
                                              {"size", bundle.size()},
                                              {"hash", std::string(32, 'a')},
                                              {"includeFiles", boost::json::array{"News_en/today.txt"}}}) +
                          ',');
    content().replaced[list] = zipOf({{"list", entries}});
    std::vector<Zip::File> files{{dataFile, "new"}};
    const auto archive = Zip::open(*content().file("Data.zip"));
    for (const auto& entry : archive->entries()) files.push_back({entry.name, *archive->read(entry)});
    content().replaced["Data.zip"] = Zip::pack(files);
    content().live()["patch_version"] = content().live()["bytes_version"] = 2;
  }

  // From a server that can also send only a file's end.
  void serve(const std::string& path, const std::string& body) {
    servers().replace("/patch/live/" + path, [body](const WebRequest& request) {
      const auto range = request.headers.find("range");
      if (range == request.headers.end()) return WebReply{.body = body};
      const size_t size = std::stoul(range->second.substr(std::string("bytes=-").size()));
      return WebReply{.status = 206, .body = body.substr(body.size() - std::min(size, body.size()))};
    });
  }

  // Version 2: other contents for a file in a bundle.
  void change(const std::string& bundle, std::string_view file, std::string_view from, std::string_view to) {
    std::vector<Zip::File> files;
    const auto old = Zip::open(*content().file("android/" + bundle));
    for (const auto& entry : old->entries()) {
      std::string& bytes = files.emplace_back(entry.name, *old->read(entry)).bytes;
      if (entry.name.ends_with(file)) bytes.replace(bytes.find(from), from.size(), to);
    }
    const std::string changed = content().replaced["android/" + bundle] = Zip::pack(files);
    const auto zip = Zip::open(*content().file(list));
    boost::json::array entries = boost::json::parse(*zip->read(zip->entries()[0])).as_array();
    for (boost::json::value& entry : entries)
      if (entry.at("bundleName").as_string() == bundle) {
        entry.as_object()["size"] = changed.size();
        entry.as_object()["hash"] = std::string(32, 'b');
      }
    content().replaced[list] = zipOf({{"list", Tessly::writePlainJson(entries)}});
    content().live()["patch_version"] = 2;
  }
};

TEST_F(StartUp, TheFirstAsksAndDownloadsTheSecondDoesNot) {
  pass(1);
  picture("1_logo");
  pass(1.7);
  picture("2_video_logo");
  waitFor("There is new game data");
  pass(1);
  picture("3_question");
  EXPECT_EQ(fetched("android/1/atlas"), 0u);
  servers().delay("/patch/live/android/1/sound", 8);
  tap("Download");
  pass(2);
  picture("4_download");
  EXPECT_TRUE(shows("Downloading... 9"));
  reachTitle();
  pass(3);
  picture("5_title");
  EXPECT_EQ(fetched("android/1/font_ttf"), 0u) << "it came with the program";

  const size_t archives = fetched("bytes/Data_1.zip");
  restart();
  reachTitle();
  EXPECT_EQ(fetched("android/1/atlas"), 1u);
  EXPECT_EQ(fetched("bytes/Data_1.zip"), archives + 1);
  EXPECT_TRUE(servers().heard("/patch/live/bytes/Data_1.zip").back().headers.contains("range"));
}

TEST_F(StartUp, WhileLostBundlesAreFetchedTheTextSaysWhatTheBarShows) {
  install();
  std::filesystem::remove_all(engine::files::persistentData() + "/Bundles");
  servers().delay("/patch/live/android/1/sound", 8);
  restart();
  waitFor("Loading... ");
  pass(1);
  EXPECT_EQ(patcher().DownloadState, DOWNLOAD_STATE::LOADING);
  const float bar = world().find("bar")->get<widget::ProgressBar>()->value();
  EXPECT_TRUE(shows("Loading... " + std::to_string(static_cast<int>(bar * 100)) + '%'));
}

TEST_F(StartUp, ANewVersionFetchesOnlyWhatChanged) {
  install();
  publish("../../escaped.bytes");
  FileUtilEx::Write("half", "Data_1.data.part");
  restart();
  install();
  EXPECT_EQ(fetched("android/2/news"), 1u);
  EXPECT_EQ(fetched("android/2/atlas"), 0u);
  EXPECT_TRUE(engine::assets::bytes("News_local/today", "txt"));
  EXPECT_TRUE(isUnpacked("escaped.bytes"));
  EXPECT_FALSE(FileUtilEx::Read("Data_1.data") || FileUtilEx::Read("Data_1.data.part"));
}

TEST_F(StartUp, BundlesThatNoListNamesAnyMoreLeaveTheDisk) {
  const auto isOnDisk = [](const char* name) {
    return std::filesystem::exists(engine::files::persistentData() + "/Bundles/" + name);
  };
  FileUtilEx::Write("old", "Bundles/gone/" + std::string(32, 'c'));
  install();
  EXPECT_TRUE(isOnDisk("atlas"));
  EXPECT_FALSE(isOnDisk("gone"));
}

TEST_F(StartUp, AListWithMoreBundlesThanADiskShouldHoldIsRefused) {
  waitFor("There is new game data");
  patcher().mostBytes = 1000;
  tap("Download");
  waitFor("The data on the server is damaged");
  const std::filesystem::directory_iterator left(engine::files::persistentData() + "/Bundles");
  EXPECT_LT(std::distance(left, {}), 9);
  patcher().mostBytes = 1 << 30;
  patcher().mostFiles = 10;
  tap("Try again");
  tap("Download");
  waitFor("The data on the server is damaged");
  patcher().mostFiles = 100'000;
  tap("Try again");
  install();
}

TEST_F(StartUp, ABundleThatIsFarTooLongIsLeftOutUntilThereIsAnother) {
  install();
  publish();
  const std::string whole = content().replaced["android/news"];
  content().replaced["android/news"] = std::string(1 << 20, 'x');
  restart();
  waitFor("There is new game data");
  patcher().mostOfSmallBundle = 100'000;
  install();
  restart();
  patcher().mostOfSmallBundle = 100'000;
  reachTitle();
  EXPECT_EQ(fetched("android/2/news"), 2u) << "the second time only to see whether it is another one";
  content().replaced["android/news"] = whole;
  change("news", "/today.txt", "rain", "sun");
  restart();
  reachTitle();
  EXPECT_TRUE(engine::assets::bytes("News_local/today", "txt"));
}

TEST_F(StartUp, ABundleThatWasDamagedOnTheDiskIsFetchedAgain) {
  install();
  const std::string folder = "Bundles/atlas/", file = folder + FileUtilEx::List(folder).front();
  std::string bytes = *FileUtilEx::Read(file);
  ++bytes[bytes.size() / 2];
  FileUtilEx::Write(bytes, file);
  restart();
  reachTitle();
  EXPECT_EQ(fetched("android/1/atlas"), 2u);
}

TEST_F(StartUp, MoreBundlesThanFilesThatMayBeOpenAtFirst) {
  const auto zip = Zip::open(*content().file(list));
  boost::json::array entries = boost::json::parse(*zip->read(zip->entries()[0])).as_array();
  constexpr int many = 200;
  for (int i = 0; i < many; ++i) {
    const std::string name = "small" + std::to_string(i);
    content().replaced["android/" + name] = zipOf({{"assets/resources/Small/today.txt", "rain"}});
    entries.push_back(boost::json::object{{"bundleName", name}, {"hash", name}});
  }
  content().replaced[list] = zipOf({{"list", Tessly::writePlainJson(entries)}});
  rlimit files{};
  getrlimit(RLIMIT_NOFILE, &files);
  files.rlim_cur = many;
  setrlimit(RLIMIT_NOFILE, &files);
  restart();
  install();
}

TEST_F(StartUp, ADataFileThatIsInTwoFoldersIsNotUnpackedAtEveryStart) {
  std::vector<Zip::File> files{{"old/twice.bytes", "long"}, {"new/twice.bytes", "new"}};
  const auto archive = Zip::open(*content().file("Data.zip"));
  for (const auto& entry : archive->entries()) files.push_back({entry.name, *archive->read(entry)});
  content().replaced["Data.zip"] = Zip::pack(files);
  install();
  FileUtilEx::Write("", "data/mark");
  restart();
  reachTitle();
  EXPECT_TRUE(FileUtilEx::Read("data/mark"));
}

TEST_F(StartUp, OddEntriesInTheServersArchiveAreLeftOut) {
  std::vector<Zip::File> files{{"packed_as_sound.bytes", "odd"}, {std::string(200, 'n') + ".txt", "long"}};
  const auto archive = Zip::open(*content().file("Data.zip"));
  for (const auto& entry : archive->entries()) files.push_back({entry.name, *archive->read(entry)});
  std::string& changed = content().replaced["Data.zip"] = Zip::pack(files);
  constexpr char wavPack = 97;
  changed[8] = changed[changed.find("PK\1\2") + 10] = wavPack;
  install();
  EXPECT_TRUE(isUnpacked("globaldata.bytes"));
}

TEST_F(StartUp, CutAndCorruptedFilesLeaveTheOldDataAndARetryFinishes) {
  install();
  publish();
  restart();
  const struct {
    std::string path, file, errorWhenCut, errorWhenCorrupted;
  } steps[] = {{"android/2/patch_result.assetbundle", list, "10005", "10004"},
               {"android/2/news", "android/news", "10006", "10006"},
               {"bytes/Data_2.zip", "Data.zip", "10027", "10027"}};
  for (const auto& step : steps)
    for (const bool isCut : {true, false}) {
      WebReply reply{.body = *content().file(step.file)};
      if (isCut)
        reply.cutAfter = 60;
      else
        reply.body.replace(reply.body.size() / 3, 100, 100, 'U');
      servers().restore();
      servers().replace("/patch/live/" + step.path, [reply](const WebRequest&) { return reply; });
      if (sees("Try again")) tap("Try again");
      waitUntil([&] { return sees("Download") || sees("Try again"); });
      if (sees("Download")) tap("Download");
      waitFor(isCut ? step.errorWhenCut : step.errorWhenCorrupted);
      EXPECT_TRUE(isUnpacked("globaldata.bytes") && !isUnpacked("news.bytes")) << step.path;
    }
  picture("6_failed");
  servers().restore();
  tap("Try again");
  reachTitle();
  EXPECT_TRUE(isUnpacked("news.bytes"));
}

TEST_F(StartUp, ALineThatBreaksAgainAndAgainStillBringsALargeFile) {
  const std::string sound = *content().file("android/sound");
  std::vector<float> shown;
  servers().replace("/patch/live/android/1/sound", [&](const WebRequest& request) {
    shown.push_back(patcher().GetPatchAchieveRate());
    const auto range = request.headers.find("range");
    const size_t start =
        range == request.headers.end() ? 0 : std::stoul(range->second.substr(std::string("bytes=").size()));
    return WebReply{.status = start > 0 ? 206 : 200,
                    .body = sound.substr(start),
                    .headers = {{"ETag", "\"1\""}},
                    .cutAfter = sound.size() / 12};
  });
  install();
  EXPECT_EQ(fetched("android/1/sound"), 13u);
  EXPECT_LT(shown[11], shown[12]);  // when all others have come, the bar still moves
}

TEST_F(StartUp, ALineThatIsGoneForAWhileIsToldAndWaitedFor) {
  const std::string sound = *content().file("android/sound");
  const double back = engine::realTime() + 25;
  servers().replace("/patch/live/android/1/sound", [&](const WebRequest&) {
    WebReply reply{.body = sound};
    if (engine::realTime() < back) reply.cutAfter = 0;
    return reply;
  });
  tap("Download");
  waitUntil([&] { return shows("@update_silence"); }, 22);
  reachTitle();
}

TEST_F(StartUp, ANetworkThatWantsItsGuestsToSignInCostsNothingThatHasCome) {
  const std::string sound = *content().file("android/sound");
  bool isSignedIn = false;
  servers().replace("/patch/live/android/1/sound", [&](const WebRequest& request) {
    const auto range = request.headers.find("range");
    const std::map<std::string, std::string> tag{{"ETag", "\"1\""}};
    if (range == request.headers.end())
      return WebReply{.body = sound, .headers = tag, .cutAfter = sound.size() / 2};
    if (!isSignedIn) return WebReply{.body = "<html>Your room number?</html>"};
    const size_t start = std::stoul(range->second.substr(std::string("bytes=").size()));
    return WebReply{.status = 206, .body = sound.substr(start), .headers = tag};
  });
  tap("Download");
  waitFor("@update_sign_in");
  picture("sign_in");
  isSignedIn = true;
  tap("Try again");
  install();
  const auto asked = servers().heard("/patch/live/android/1/sound");
  EXPECT_EQ(
      std::ranges::count_if(asked, [](const WebRequest& one) { return !one.headers.contains("range"); }), 1);
}

TEST_F(StartUp, OnlyANetworksOwnPageAsksToSignIn) {
  const struct {
    int status;
    const char* trouble;
  } cases[] = {{200, "@update_sign_in"},
               {511, "@update_sign_in"},
               {404, "@update_server_data"},
               {502, "@update_network"},
               {503, "@update_network"}};
  for (const std::string path : {list, std::string("android/sound")})
    for (const auto& [status, trouble] : cases) {
      SCOPED_TRACE(path + ' ' + std::to_string(status));
      servers().restore();
      servers().replace("/patch/live/android/1/" + path.substr(path.find('/') + 1), [status](const auto&) {
        return WebReply{.status = status, .body = "<html>Hello</html>"};
      });
      restart();
      waitUntil([&] { return canTap("Download") || canTap("@update_retry"); }, 60);
      if (canTap("Download")) tap("Download");
      waitFor(trouble, 60);
    }
}

TEST_F(StartUp, KilledAtEveryStepTheNextStartGoesOn) {
  using enum DOWNLOAD_STATE;
  install();
  publish();
  servers().delay("/patch/live/android/2/news", 1);
  servers().delay("/patch/live/bytes/Data_2.zip", 1);
  for (const auto [state, version] :
       {std::pair{DOWNLOAD, 1}, {CHECK_FILE, 2}, {INSTALL_FILE, 2}, {DATA_LOADING, 2}}) {
    restart();
    if (state == DOWNLOAD || state == CHECK_FILE) tap("Download");
    waitUntil([&] {
      // Time stands still while its pictures are decoded, and a short step would pass unseen.
      if (const auto movie = world().findComponent<engine::VideoPlayer>()) movie->stop();
      return patcher().DownloadState == state && StoredSettingKeys::SAVED_PATCH_VERSION == version;
    });
    EXPECT_TRUE(isUnpacked("globaldata.bytes"));
    EXPECT_EQ(isUnpacked("news.bytes"), state == DATA_LOADING);
    engine::settings::reload();  // what was not saved is lost
  }
  FileUtilEx::Write("", "data/" + util::AESEncrypt("globaldata.bytes"));  // as after a loss of power
  restart();
  reachTitle();
  EXPECT_FALSE(ResourceManager::LoadByte("Data/globaldata")->empty());
}

TEST_F(StartUp, WhatTheServersDataLacksIsTold) {
  const auto whole = Zip::open(*content().file("Data.zip"));
  const auto publishWithout = [&](std::string_view part, int32_t version) {
    std::vector<Zip::File> files;
    for (const auto& entry : whole->entries())
      if (entry.name.find(part) == std::string::npos) files.push_back({entry.name, *whole->read(entry)});
    content().replaced["Data.zip"] = Zip::pack(files);
    content().live()["bytes_version"] = version;
  };
  for (const char* part : {"null", "no texts"}) allowError(part);
  publishWithout("PingLatency", 1);
  tap("Download");
  waitFor("The server lacks some");
  picture("update_lack");
  tap("OK");
  reachTitle();
  restart();
  reachTitle();  // which is said once
  Patcher::forgetOtherServersVersions("https://elsewhere.example");
  restart();
  waitFor("The server lacks some");  // of each server
  tap("OK");
  reachTitle();
  publishWithout("String_", 2);
  restart();
  waitFor("The data on the server is damaged");
  picture("update_no_texts");
  publishWithout("nothing", 2);
  tap("Try again");
  reachTitle();
  publishWithout("guild_raid_boss_preset", 3);  // which only the stand-in servers read
  restart();
  reachTitle();
}

TEST_F(StartUp, ASoftRestartLeavesNothingBehind) {
  struct Memory {
    int kept = 0;
  };
  install();
  std::vector<size_t> objects;
  for (int round = 0; round < 2; ++round) {
    pass(1);
    gameState<Memory>().kept = 1;
    engine::Object::create("left").keepAcrossScenes();
    global().ChangeScene("scene_clear");
    waitUntil([&] { return world().sceneName() == "scene_splash"; });
    EXPECT_EQ(gameState<Memory>().kept, 0);
    EXPECT_FALSE(world().find("left") || ResourceManager::Has("Sprite/title_logo"));
    reachTitle();
    pass(1);
    objects.push_back(world().roots().size());
  }
  EXPECT_EQ(objects[0], objects[1]);
}

TEST_F(StartUp, AnUpdateReachesSettingsAndFontsThatAreInUse) {
  install();
  const auto count = [] { return util::LoadSo<GlobalSo>().eventBuff_skill_trsd_count; };
  const auto coin = [] { return widget::Font::named("digits_money").letter("C").advance; };
  const int before = count();
  const float width = coin();
  change("scriptableobject", "/GlobalSo.xml", "IgnoreChange",
         "eventBuff_skill_trsd_count=\"7\" IgnoreChange");
  change("atlas", "/digits_money.xml", "1,199,90,96", "1,199,60,96");
  EXPECT_NE(before, 7);
  expectError("table EventBuff_skill_trsd");  // whose rows are still as long as before
  global().ChangeScene("scene_clear");
  install();
  EXPECT_EQ(count(), 7);
  EXPECT_LT(coin(), width);
}

TEST_F(StartUp, MaintenanceLetsOnlyThosePassWhomTheServerNames) {
  content().live()["state"] = 1;
  content().live()["patch_string"] = "Back at noon.";
  waitFor("Back at noon.");
  picture("7_maintenance");
  tap("OK");
  EXPECT_TRUE(world().quitting());
  servers().replace("/CheckByPassIP", [](const WebRequest&) { return WebReply{.body = "1\n"}; });
  content().live()["patch_string"] = nullptr;
  restart();
  waitFor("@update_maintenance");
  tap("OK");
  waitFor("There is new game data");
}

TEST_F(StartUp, ASilentVersionServerIsExplainedByTheNoticeOfTheMaintenance) {
  options::lobbyMusic.set(0);
  servers().replace("/version/aos", [](const WebRequest&) { return WebReply{.status = 503}; });
  servers().replace("/urgent-notice/info", [](const WebRequest&) {
    const boost::json::object notice{{"idx", 1}, {"content", R"({"EN":"We are back at noon.","KO":"정오"})"}};
    return servers::json({{"status", 1}, {"result", {{"info", notice}}}});
  });
  waitFor("We are back at noon.");
  picture("7_notice");
  EXPECT_FALSE(shows("EN"));
  EXPECT_TRUE(SoundManager::MuteBGM()) << "who wants no music hears none here either";
  tap("OK");
}

// Twenty taps on the title's version lead there, and only the title leads back.
TEST_F(StartUp, ATestersServerThatIsClosedToPlayersLocksNobodyOut) {
  install();
  WebDefineURL::SetIsVersionServerQA(true);
  restart();
  reachTitle();
  EXPECT_TRUE(WebDefineURL::IsVersionServerQA());
  boost::json::object shut = content().reply;
  shut["live"].as_object()["state"] = 1;
  for (const WebReply& reply : {WebReply{.status = 404}, WebReply{.body = Tessly::writePlainJson(shut)}}) {
    WebDefineURL::SetIsVersionServerQA(true);
    servers().replace("/qa/pavlek/version", [reply](const WebRequest&) { return reply; });
    restart();
    waitUntil([&] { return canTap("Try again") || canTap("OK"); }, 60);
    if (reply.status == 404)
      tap("Try again");
    else {
      tap("OK");
      restart();
    }
    reachTitle();
    EXPECT_FALSE(WebDefineURL::IsVersionServerQA());
  }
}

TEST_F(StartUp, TheVersionServerNamesTutorialsThatCountAsPassed) {
  content().live()["tutorial_pass"] = "2,5";
  waitFor("There is new game data");
  EXPECT_EQ(global().patch_TutorialPassList, (std::vector{2, 5}));
}

TEST_F(StartUp, AnUnreadableVersionIsAFailedRequestAndAnOldBuildGoesToTheStore) {
  content().live().erase("bytes_version");
  waitFor("10008");
  EXPECT_EQ(servers().heard("/version/aos").size(), 6u);
  content().reply["client_version"] = "10.1";
  content().reply["download_android_url"] = "https://store.example/pavlek";
  tap("Try again");
  tap("To the store");
  EXPECT_EQ(desktop::heard("System.openURL").size(), 1u);
  EXPECT_TRUE(shows("A new version"));
}

TEST_F(StartUp, ASlipInTheVersionsReplyKeepsNobodyOutWhoHasPlayedBefore) {
  install();
  const boost::json::object good = content().reply;
  const struct {
    const char* name;
    boost::json::value value;
  } slips[] = {{"patch_version", "1,0"}, {"bytes_version", nullptr}, {"login_url", ""}};
  for (const auto& [name, value] : slips) content().live()[name] = value;
  content().reply["bundle_url"] = nullptr;
  restart();
  reachTitle();
  tap("Play");
  waitUntil([&] { return scene() == SCENE_LOBBY; }, 20);

  for (const boost::json::value& version : {boost::json::value(10.0), boost::json::value("10,0")}) {
    content().reply = good;
    content().reply["client_version"] = version;
    restart();
    reachTitle();
  }
}

TEST_F(StartUp, LeadsIntoTheLobbyAndAnIdlePlayerOutAgain) {
  install();
  tap("Play");
  waitUntil([&] { return scene() == SCENE_LOBBY; });
  pass(1);
  picture("8_lobby");
  world().frame(300);
  pass(1);
  EXPECT_FALSE(shows("You were away")) << "five minutes are no absence";
  world().frame(100'000);
  waitFor("You were away");
  tap("OK");
  reachTitle();
}

TEST_F(StartUp, AnAddressMayEndWithASlashOrWithout) {
  content().live()["login_url"] = servers().address() + "/login/ ";
  content().reply["bundle_url"] = ' ' + servers().address() + "/patch/live";
  install();
  tap("Play");
  waitUntil([&] { return scene() == SCENE_LOBBY; });
}

TEST_F(StartUp, AServerThatFallsSilentIsGivenUp) {
  servers().delay("/patch/live/android/1/patch_result.assetbundle", 1000);
  waitFor("10005", 170);
  servers().restore();
  tap("Try again");
  waitFor("There is new game data");
}

TEST_F(StartUp, AnotherLanguageComesWithItsTexts) {
  install();
  publish();
  ResourceManager::SetLangType(ResourceManager::LANGUAGE_TYPE::LT_KOREAN);
  StoredSettingKeys::CHANGE_LOCAL.set(true);
  servers().delay("/patch/live/android/2/news", 2);
  global().ChangeScene("scene_clear");
  waitFor("새 게임 데이터");
  picture("korean_question");
  tap("Wifi/btn_ok");
  waitFor("언어 다운로드 중");
  reachTitle();
  pass(2);
  picture("korean_title");
  EXPECT_FALSE(StoredSettingKeys::CHANGE_LOCAL.exists());

  // A language that nobody has translated into.
  storedLanguage.set("zh-Hant");
  restart();
  reachTitle();
  pass(2);
  EXPECT_TRUE(shows("Play"));
  EXPECT_EQ(storedLanguage.get(), "en");
}

TEST_F(StartUp, TheDevicesLanguageCountsWhereThereAreTextsInIt) {
  install();
  for (const auto& [ofDevice, begun] : {std::pair("ja", "en"), {"ko", "kr"}}) {
    Tessly::Common::SetTesslyLanguage(ofDevice);
    storedLanguage.forget();
    CheckLanguage();
    EXPECT_EQ(storedLanguage.get(), begun) << ofDevice;
  }
}

TEST_F(StartUp, AnAdditionalPackIsMeasuredAndComesUnaskedOnceAgreedTo) {
  install();
  publish();
  content().live()["patch_version"] = content().live()["bytes_version"] = 1;
  content().live()["additional_version"] = 2;
  const std::string longer = content().replaced[list];
  content().replaced.erase(list);
  servers().replace("/patch/live/android/2/patch_result.assetbundle",
                    [longer](const WebRequest&) { return WebReply{.body = longer}; });
  restart();
  reachTitle();
  EXPECT_TRUE(util::CanAdditionalVersion());
  EXPECT_EQ(patcher()._updateSize, std::ssize(content().replaced["android/news"]));

  StoredSettingKeys::REQUEST_ADDITIONAL_VERSION.set(2);
  restart();
  reachTitle();
  EXPECT_EQ(fetched("android/2/news"), 1u);
  EXPECT_FALSE(util::CanAdditionalVersion());
  EXPECT_EQ(patcher()._updateSize, 0);
}

TEST_F(StartUp, APackThatIsGoneFromTheServerKeepsNobodyOut) {
  constexpr int32_t gone = 7;
  content().live()["additional_version"] = gone;
  servers().replace("/patch/live/android/7/*", [](const WebRequest&) { return WebReply{.status = 404}; });
  StoredSettingKeys::REQUEST_ADDITIONAL_VERSION.set(gone);
  install();
  EXPECT_EQ(fetched("android/1/atlas"), 1u);
  content().live()["additional_version"] = 2;
  StoredSettingKeys::SAVED_PATCH_VERSION.set(gone);
  StoredSettingKeys::SAVED_ADDITIONAL_VERSION.set(gone);
  restart();
  reachTitle();
}

TEST_F(StartUp, ASpoiltPackKeepsNobodyOut) {
  install();
  publish();
  content().live()["patch_version"] = content().live()["bytes_version"] = 1;
  content().live()["additional_version"] = 2;
  const std::string longer = content().replaced[list];
  content().replaced.clear();
  const std::string packsList = "/patch/live/android/2/patch_result.assetbundle",
                    news = "/patch/live/android/2/news";
  const WebReply page{.body = "<html>Not here</html>"}, gone{.status = 404}, away{.status = 503};
  for (const auto& [path, reply] :
       {std::pair{packsList, page}, {news, page}, {news, gone}, {packsList, away}, {news, away}}) {
    servers().replace(packsList, [longer](const WebRequest&) { return WebReply{.body = longer}; });
    servers().replace(path, [reply](const WebRequest&) { return reply; });
    StoredSettingKeys::REQUEST_ADDITIONAL_VERSION.set(2);
    restart();
    waitUntil([&] { return canTap("Download") || world().sceneName() == "scene_login"; }, 20);
    if (canTap("Download")) tap("Download");
    reachTitle();
    EXPECT_EQ(util::GetSavedPatchVersion(), 1);
  }
  // One that was only away comes by itself once its server is back.
  servers().replace(news, [](const WebRequest&) { return WebReply{.body = zipOf({{"rain", "rain"}})}; });
  restart();
  reachTitle();
  EXPECT_EQ(util::GetSavedPatchVersion(), 2);
}

TEST_F(StartUp, AnArchiveThatWasPutRightUnderItsOldNumberIsFetchedAgain) {
  install();
  publish();
  content().live()["patch_version"] = content().live()["bytes_version"] = 1;
  const std::string archive = *content().file("Data.zip");
  std::string damaged = archive;
  damaged.replace(damaged.size() / 3, 100, 100, 'U');
  for (const bool isDamaged : {true, false}) {
    serve("bytes/Data_1.zip", isDamaged ? damaged : archive);
    restart();
    reachTitle();
    EXPECT_NE(isUnpacked("news.bytes"), isDamaged);
  }
  const size_t asked = fetched("bytes/Data_1.zip");
  restart();
  reachTitle();
  EXPECT_EQ(fetched("bytes/Data_1.zip"), asked + 1) << "only its end is looked at";
}

TEST_F(StartUp, ABundleThatCameAfterItsListReplacesTheOldOne) {
  publish();
  const std::string whole = content().replaced["android/news"];
  serve("android/2/news", zipOf({{"assets/resources/News_local/yesterday.txt", "rain"}}));
  install();
  serve("android/2/news", whole);
  restart();
  reachTitle();
  EXPECT_TRUE(engine::assets::bytes("News_local/today", "txt"));
  const size_t asked = fetched("android/2/news");
  restart();
  reachTitle();
  EXPECT_EQ(fetched("android/2/news"), asked);
}

TEST_F(StartUp, WhatTheServerGotWrongOnceIsPutRightAtTheNextStart) {
  const auto bundleWith = [](char letter) {  // the pictures make it too long to be looked at whole
    const std::string name = "assets/resources/News_en/";
    return zipOf({{name + "today.txt", {letter}}, {name + "today.png", std::string(200'000, letter)}});
  };
  const auto today = [] {
    const auto bytes = engine::assets::bytes("News_local/today", "txt");
    return bytes ? std::string(bytes->begin(), bytes->end()) : "";
  };
  allowFlaw("News_local");  // while it is missing
  const std::string right = bundleWith('r');
  publish("news.bytes", right);
  const std::string news = engine::files::persistentData() + "/Bundles/news";
  const struct {
    std::string bundle;
    bool sendsEnds;
  } wrong[] = {{zipOf({}), true},
               {zipOf({}), false},
               {std::string(4 << 20, 'x'), true},
               {bundleWith('w'), true},
               {bundleWith('w'), false}};
  const auto answerWith = [&](const std::string& bundle, bool sendsEnds) {
    servers().restore();
    content().replaced["android/news"] = bundle;
    if (sendsEnds) serve("android/2/news", bundle);
  };
  for (const auto& [bundle, sendsEnds] : wrong) {
    SCOPED_TRACE(testing::Message() << bundle.size() << " bytes, ends: " << sendsEnds);
    std::filesystem::remove_all(news);
    answerWith(bundle, sendsEnds);
    restart();
    patcher().mostOfSmallBundle = 1 << 20;
    if (&bundle == &wrong[0].bundle) {
      waitFor("There is new game data");
      tap("Download");
    }
    reachTitle();
    EXPECT_NE(today(), "r");

    answerWith(right, sendsEnds);
    restart();
    reachTitle();
    if (!sendsEnds && bundle.size() == right.size()) {  // which only tells the length
      EXPECT_EQ(today(), "w");
      for (const auto& file : std::filesystem::directory_iterator(news))
        last_write_time(file, file.last_write_time() - std::chrono::days(8));
      restart();
      reachTitle();
    }
    EXPECT_EQ(today(), "r");
    const size_t asked = fetched("android/2/news");
    restart();
    reachTitle();
    EXPECT_EQ(fetched("android/2/news"), asked);
  }
}

TEST_F(StartUp, ABundleOfManyFilesIsReplacedToo) {
  const auto serveNews = [this](const std::string& text) {
    std::vector<Zip::File> files{{"assets/resources/News_en/today.txt", text}};
    for (int i = 0; i < 100; ++i) files.push_back({std::to_string(i) + std::string(12'000, 'x'), ""});
    serve("android/2/news", Zip::pack(files));
  };
  publish();
  serveNews("rain");
  install();
  serveNews("sun");
  restart();
  reachTitle();
  EXPECT_EQ(engine::assets::bytes("News_local/today", "txt")->size(), 3u);
}

TEST_F(StartUp, ABuildWithoutTheTitleCanBePutRightWithTheListAsItIs) {
  const std::string whole = *content().file("android/prefab");
  std::string spoilt = whole;
  for (size_t at = 0; (at = spoilt.find("LOGIN_UI_ROOT", at)) != spoilt.npos;) spoilt[at] = 'X';
  serve("android/1/prefab", spoilt);
  tap("Download");
  waitFor("The data on the server is damaged");
  serve("android/1/prefab", whole);
  tap("Try again");
  reachTitle();
}

TEST_F(StartUp, ArchivesThatAreWronglySaidToBePackedOnceMoreAreTakenAsTheyAre) {
  servers().replace("/patch/live/*", [](const WebRequest& request) {
    WebReply reply = servers::WebAnswer::all().at("/patch/*")(request);
    reply.headers["Content-Encoding"] = "gzip";
    return reply;
  });
  install();
  restart();
  reachTitle();
  EXPECT_TRUE(isUnpacked("globaldata.bytes"));
}

TEST_F(StartUp, AServerWhoseRepliesCanNotBeUnpackedIsAskedOnceMoreAndThenNamed) {
  servers().replace("/patch/live/*", [](const WebRequest&) {
    return WebReply{.body = "plain", .headers = {{"Transfer-Encoding", "gzip"}}, .cutAfter = 5};
  });
  waitFor("Try again");
}

TEST_F(StartUp, AListWithoutTheScreensIsTold) {
  content().replaced[list] = zipOf({{"list", "[]"}});
  waitFor("The data on the server is damaged");
  content().replaced.clear();
  tap("Try again");
  reachTitle();
}

TEST_F(StartUp, AMatchIsPlayedFromTheBundlesAndMeasuresThePackAgain) {
  install();
  tap("Play");
  waitUntil([&] { return scene() == SCENE_LOBBY; });
  const size_t measured = fetched("android/0/patch_result.assetbundle");
  devtools::beginPracticeMatch(true);
  waitUntil([&] { return world().sceneName() == "scene_ingame"; });
  pass(8);
  picture("match_from_bundles");
  EXPECT_EQ(fetched("android/0/patch_result.assetbundle"), measured + 1);
}

TEST_F(StartUp, ABuildUnderReviewAsksBeforeItInstallsAndUsesTheReviewsFolder) {
  content().reply["review"] = content().live();
  content().reply["download_360_url"] = "10.0";
  servers().replace("/patch/qa_trunk/bytes/Data_1.zip", [this](const WebRequest& request) {
    return request.method == "HEAD" ? WebReply{.status = 405} : WebReply{.body = *content().file("Data.zip")};
  });
  waitFor("has to install");
  picture("review_install");
  tap("OK");
  install();
  EXPECT_EQ(servers().heard("/patch/qa_trunk/android/1/atlas").size(), 1u);

  content().reply["review"].as_object()["state"] = 2;
  restart();
  waitFor("[LIVE] Ver 10.0.1.");
}

TEST_F(StartUp, TheSeasonsTitlePictureIsFetchedOnceFromEachServer) {
  content().reply["title_image"] = "winter.png";
  servers().replace("/patch/title/winter.png", [](const WebRequest&) {
    const auto png = engine::Picture{16, 9, std::vector<uint32_t>(16 * 9, ~0u)}.encodePng();
    return WebReply{.body = {png.begin(), png.end()}};
  });
  waitFor("There is new game data");
  restart();
  waitFor("There is new game data");
  EXPECT_EQ(the("Background").get<widget::Texture>()->texture()->width(), 16);
  EXPECT_EQ(servers().heard("/patch/title/winter.png").size(), 1u);
  Patcher::forgetOtherServersVersions("https://elsewhere.example");
  restart();
  waitFor("There is new game data");
  EXPECT_EQ(servers().heard("/patch/title/winter.png").size(), 2u) << "another server's is another picture";
}

TEST_F(StartUp, FitsAWideScreenAndLeavesNoEmptyFrame) {
  engine::Screen::resize(1600, 720);
  servers().delay("/patch/live/android/1/sound", 5);
  patcher()._showAdditionalPackPatch = true;
  tap("Download");
  pass(2.5);
  picture("wide_download");
  EXPECT_TRUE(shows("Downloading extras"));
  const engine::Object& background = the("Background");
  const engine::Vec2 size(background.get<widget::Texture>()->width(),
                          background.get<widget::Texture>()->height());
  EXPECT_GE(size.x * background.scale().x, 1280);
  EXPECT_GE(size.y * background.scale().y, 576);
  world().find("Questions")->find("ReInstall")->setActive(true);
  pass(0.2);
  picture("wide_reinstall");
  tap("To the store");
  EXPECT_FALSE(shows("Damaged files"));
  waitUntil([&] { return shows("Ready!") && !sees("Plane"); });
  EXPECT_FALSE(sees("Center"));
  picture("wide_ready");
  reachTitle();
  pass(2);
  picture("wide_title");
}

TEST_F(StartUp, AnotherServersListOfBundlesIsInstalled) {
  const auto zip = Zip::open(*content().file(list));
  boost::json::array entries = boost::json::parse(*zip->read(zip->entries()[0])).as_array(), odd;
  for (boost::json::value& entry : entries) {
    boost::json::object& one = entry.as_object();
    one["crc"] = "4c1f-sha";
    one["size"] = 17;
    one["hash"] = "sha256:" + std::string(one["hash"].as_string());
  }
  odd = entries;
  odd.insert(odd.begin(), {nullptr, boost::json::object{{"bundleName", "../../escaped"}}, 7});
  odd.push_back(entries[0]);
  content().replaced[list] = zipOf({{"list", Tessly::writePlainJson(odd)}});
  install();
  tap("Play");
  waitUntil([&] { return scene() == SCENE_LOBBY; });
  restart();
  reachTitle();
  EXPECT_EQ(fetched("android/1/atlas"), 1u);
}

}  // namespace
