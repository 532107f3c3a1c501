#include "core/build_setting.h"

#include "core/program_state.h"

namespace BuildSetting {
const ProgramState forgotten{[] {
  _isShowLog = _isQA = false;
  _isVersion = _useResources = true;
  WebConnectType = ConnectType::RELEASE;
}};

std::string versionText() { return std::to_string(MajorVersion) + '.' + std::to_string(MinorVersion); }

}  // namespace BuildSetting
