// What the version server said about this build.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

struct VERSION_SERVER_TYPE {
  enum Type : int32_t { NoUseVersionServer, LIVE, REVIEW, QA };
};

struct VersionState {
  int32_t _versionServerType = VERSION_SERVER_TYPE::NoUseVersionServer;
  int32_t patch_State = 0;
  int32_t patch_version = 1;
  int32_t patch_bytes_version = 0;
  int32_t patch_additional_version = 0;
  int32_t patch_FullMinVersion = 0;
  std::string patch_download_android_url;  // where a new client is to be had
  bool isLive = true;
  bool patch_review_hide = true;

  // Tutorials that count as passed; by their numbers, divided by commas.
  std::string patch_TutorialPass;
  std::vector<int32_t> patch_TutorialPassList;
  void MakeTutorialPassList();

  // Accounts whose log is wanted, divided by commas. Switches it on for this one, also at the next start.
  std::string _show_log;
  void SetShowLog();

  enum class ExpectedDB { DEV, QA_TRANK, QA_BRANCH, REVIEW, LIVE };
  ExpectedDB GetExpectedDB(bool isVersionServerQA) const;
};
