// Switches that a build is made with.
#pragma once

#include <cstdint>

namespace BuildSetting {

inline constexpr bool _isVersion = true;     // the version server tells the services' addresses
inline constexpr bool _useResources = true;  // assets come from the built-in store, not from bundles
inline constexpr bool _useStreamingBundle = true;
inline constexpr bool _isChina = false;
inline constexpr uint64_t MajorVersion = 10, MinorVersion = 0, RevisionNum = 348325, BuildNum = 64;

inline bool _isShowLog = false;  // of the player who is looked after
inline bool _isUseDebugConsole = false;
inline bool _isQA = false;

}  // namespace BuildSetting
