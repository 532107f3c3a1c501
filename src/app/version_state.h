// What the version server said about this build.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/saved.h"

struct VERSION_SERVER_TYPE {
  enum Type : int32_t { NoUseVersionServer, LIVE, REVIEW, QA };
};

inline const DeviceSaved<std::string> loggedAccount{"SHOWLOG_ACCOUNTSEQ"};  // see SetShowLog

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

  // Tutorials that count as passed: their numbers, separated by commas.
  std::string patch_TutorialPass;
  std::vector<int32_t> patch_TutorialPassList;
  void MakeTutorialPassList();

  // Accounts that should log more, separated by commas. If this one is among them, its log is switched on,
  // also for later starts.
  std::string _show_log;
  void SetShowLog();

  enum class ExpectedDB { DEV, QA_TRANK, QA_BRANCH, REVIEW, LIVE };
  ExpectedDB GetExpectedDB(bool isVersionServerQA) const;
};
