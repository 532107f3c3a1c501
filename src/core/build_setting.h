// What this build is, and a few switches that are set while it starts.
#pragma once

#include <cstdint>
#include <string>

#include "core/named_constants.h"

namespace BuildSetting {

// Which servers a build talks to.
// clang-format off
struct ConnectType {
  NAMED_CONSTANTS(
    LOCAL, TEST_DEV, AWS_TEST, EDITOR_DIRECT_QA_TRUNK, EDITOR_DIRECT_QA_TRUNK_LOCAL, EDITOR_DIRECT_QA_BRANCH,
    EDITOR_DIRECT_QA_BRANCH_LOCAL, EDITOR_DIRECT_QA_BRANCH2, REVIEW, AI, RELEASE)
};
// clang-format on
inline ConnectType::Type WebConnectType = ConnectType::RELEASE;
inline constexpr bool isPhonePlayer = true;  // the value that the platform reports, on a desktop, too

inline bool _isVersion = true;  // the version server tells the services' addresses
// All assets are built in, as for tests and tools. The whole client turns this off, because it downloads them.
inline bool _useResources = true;
inline constexpr bool _useStreamingBundle = true;
inline constexpr bool _isChina = false;
inline constexpr uint64_t MajorVersion = 10, MinorVersion = 0, RevisionNum = 348325, BuildNum = 64;
std::string versionText();  // "10.0"

// The game writes its own log (core/mlog.h): the version server has asked for this account's, or somebody has
// drawn the stroke for it on the title.
inline bool _isShowLog = false;
inline bool _isQA = false;  // the testers' edition, by a stored switch

}  // namespace BuildSetting
