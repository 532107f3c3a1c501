#include "app/version_text.h"

#include "app/game_global.h"
#include "core/build_setting.h"
#include "text/format.h"

std::string util::versionText(int32_t bundleVersion) {
  return text::format("Ver {0}.{1}.{2}.{3}.B{4}", BuildSetting::MajorVersion, BuildSetting::MinorVersion,
                      bundleVersion, BuildSetting::RevisionNum, global().patch_bytes_version);
}

std::string util::withVersionServer(const std::string& version) {
  constexpr const char* servers[] = {"NoUseVersionServer", "LIVE", "REVIEW", "QA"};
  const int32_t type = global()._versionServerType;
  return type == VERSION_SERVER_TYPE::REVIEW ? version : text::format("[{0}] {1}", servers[type], version);
}
