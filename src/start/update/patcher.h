// Brings bundles and data files up to the version that the server names, and loads them. A file replaces an
// older one only when it is whole, so a download may end anywhere: the next one goes on from there.
#pragma once

#include <atomic>

#include "core/bundles.h"
#include "core/game_state.h"
#include "engine/component.h"
#include "engine/transfer.h"
#include "start/home_trouble.h"
#include "start/update/patch_list.h"

// clang-format off
enum class DOWNLOAD_STATE {
  NONE, CHECK_FILE, INSTALL_FILE, INSTALL_LANGUAGE_PACK, DOWNLOAD, DOWNLOAD_LANGUAGE_PACK, DOWNLOAD_ADDITIONAL,
  LOADING, DATA_LOADING, FINISH, FAILED
};
// clang-format on

// Given up when nothing has come for that long, and when the routine that waits for it ends.
engine::Task<engine::Transfer> fetch(engine::Request request, float patience = 15, float* progress = nullptr);
double secondsOfSilence();  // since a server that somebody waits for was last heard
Trouble lineTrouble();      // what keeps the last one from answering, as far as the player can mend it

// Functions that return false have set the last error. If the connection is not to blame, they have also set
// `trouble`.
class Patcher {
 public:
  static constexpr int MAX_DOWNLOAD_COROUTINE_COUNT = 7;

  DOWNLOAD_STATE DownloadState = DOWNLOAD_STATE::NONE;
  int64_t _updateSize = 0;                // bytes; after the download those of the additional pack
  bool _showWifi_UpdatePatch = false;     // there is an update to announce
  bool _showAdditionalPackPatch = false;  // the update is called an additional pack while it is loaded
  std::optional<Trouble> trouble;
  std::optional<Trouble> lack;  // tables are missing, but the player may go on without them
  // The next attempt does without the additional pack, or asks whether a bundle was put right.
  bool isWorthAnotherTry = false;
  // Of all bundles together: a wrong list may name any number. The names of their files are kept in memory.
  int64_t mostBytes = int64_t{8} << 30, mostFiles = 1'000'000;
  size_t mostOfSmallBundle = 256 << 20;  // which may be larger than its list says
  float GetPatchAchieveRate() const;

  // --- the bundles that came with the program
  bool CheckInstallFileList();  // false without a list. That is no trouble: all comes from the server then
  int32_t GetInstallVersion() const;
  int64_t GetInstallSize() const;
  engine::Task<bool> InstallToCacheAsync();

  // --- the content server's
  engine::Task<bool> CheckPatchList();
  engine::Task<bool> DownloadAndCacheAsync(engine::Ref<engine::Component> host);  // ends with `host`
  engine::Routine SetAdditionalBundleFileSize();

  // Stored versions and the title's picture count only for the server that gave them.
  static void forgetOtherServersVersions(std::string address);

 private:
  engine::Task<bool> downloadAll(engine::Ref<engine::Component> host);
  engine::Routine Download();
  engine::Task<bool> DownloadBytesAsync();
  engine::Task<bool> UnZipDataFiles(std::string archive);
  bool mayBeWrong(const engine::Zip& bundle, uint32_t crc, const PatchResult& entry) const;
  size_t mostBytesOf(const PatchResult& entry) const;
  void begin(DOWNLOAD_STATE state, size_t steps);
  void tellMissingTables();
  bool givesUpPack(bool isSpoilt);
  bool fail(int32_t code, std::string_view message = {});

  PatchResults patchResultList_;  // the downloaders' queue
  std::set<std::string> listed_;  // all bundles that the server has, in small letters
  int64_t loadedBytes_ = 0, loadedFiles_ = 0;
  bool isSpoilt_ = false;       // the server has not got what its list names
  bool isAway_ = false;         // or doesn't answer
  bool isPackAway_ = false;     // so that this start does without it
  bool doubtsBundles_ = false;  // since something that all need was missing
  // Whether the list tells the sizes and the check sums of its files as they are. Some have other numbers there.
  bool tellsSizes_ = false, tellsSums_ = false;
  int missedLists_ = 0;
  std::map<std::string, float> underway_;  // how much has come of each file that isn't whole yet
  std::optional<Trouble> lackOfRoom_;      // by the sizes in the list
  DownloadRecord record_;
  bool showLanguagePackPatch_ = false;
  struct Progress {
    std::atomic<size_t> total = 0, done = 0;
  };
  std::shared_ptr<Progress> progress_ = std::make_shared<Progress>();  // other threads count, too
};
inline Patcher& patcher() { return gameState<Patcher>(); }
