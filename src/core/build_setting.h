// Switches that are set when the game is built.
#pragma once

#include <cstdint>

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

inline bool _isVersion = true;     // the version server tells the services' addresses
inline bool _useResources = true;  // all assets are built in; turned off once the whole client runs
inline constexpr bool _useStreamingBundle = true;
inline constexpr bool _isChina = false;
inline constexpr uint64_t MajorVersion = 10, MinorVersion = 0, RevisionNum = 348325, BuildNum = 64;

inline bool _isShowLog = false;  // the version server asks for this player's log
inline bool _isQA = false;

}  // namespace BuildSetting
