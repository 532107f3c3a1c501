// How the screens name this build and its data.
#pragma once

#include <cstdint>
#include <string>

namespace util {

// "Ver 10.0.3.1.B7": the build with the version of its bundles before its revision, then that of its tables.
std::string versionText(int32_t bundleVersion);
// "[LIVE] Ver 10.0": with the kind of version server before it. A build under review doesn't show that.
std::string withVersionServer(const std::string& version);

}  // namespace util
