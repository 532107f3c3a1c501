// Switches that a build is made with.
#pragma once

#include <cstdint>

#include "core/named_constants.h"

namespace BuildSetting {

// Whose servers a build talks to.
// clang-format off
struct ConnectType {
  NAMED_CONSTANTS(
    LOCAL, TEST_DEV, AWS_TEST, EDITOR_DIRECT_QA_TRUNK, EDITOR_DIRECT_QA_TRUNK_LOCAL, EDITOR_DIRECT_QA_BRANCH,
    EDITOR_DIRECT_QA_BRANCH_LOCAL, EDITOR_DIRECT_QA_BRANCH2, REVIEW, AI, RELEASE)
};
// clang-format on
inline ConnectType::Type WebConnectType = ConnectType::RELEASE;
inline constexpr bool isPhonePlayer = true;  // as the platform reports it, also on a desktop

inline bool _isVersion = true;     // the version server tells the services' addresses
inline bool _useResources = true;  // all assets are in the built-in store; off once the whole client starts
inline constexpr bool _useStreamingBundle = true;
inline constexpr bool _isChina = false;
inline constexpr uint64_t MajorVersion = 10, MinorVersion = 0, RevisionNum = 348325, BuildNum = 64;

inline bool _isShowLog = false;  // of the player who is looked after
inline bool _isQA = false;

}  // namespace BuildSetting
