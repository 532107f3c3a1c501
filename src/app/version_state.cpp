#include "app/version_state.h"

#include "app/game_global.h"
#include "core/build_setting.h"
#include "core/mlog.h"
#include "engine/numbers.h"
#include "engine/settings.h"

namespace {

// What is no number is left out.
template <class Number>
std::vector<Number> numbersOf(std::string_view text) {
  std::vector<Number> numbers;
  for (size_t at = 0; at <= text.size();) {
    const size_t comma = std::min(text.find(',', at), text.size());
    if (const auto number = engine::toNumber<Number>(text.substr(at, comma - at))) numbers.push_back(*number);
    at = comma + 1;
  }
  return numbers;
}

}  // namespace

void VersionState::MakeTutorialPassList() {
  if (!patch_TutorialPass.empty()) patch_TutorialPassList = numbersOf<int32_t>(patch_TutorialPass);
}

void VersionState::SetShowLog() {
  if (_show_log.empty()) return;
  constexpr auto key = "SHOWLOG_ACCOUNTSEQ";
  const int64_t account = global().account_Seq;
  if (std::ranges::count(numbersOf<int64_t>(_show_log), account) == 0) return engine::settings::remove(key);
  BuildSetting::_isShowLog = true;
  MLog::SetLogEnable(true);
  engine::settings::setText(key, std::to_string(account));
}

VersionState::ExpectedDB VersionState::GetExpectedDB(bool isVersionServerQA) const {
  if (!BuildSetting::_isVersion) return ExpectedDB::DEV;
  if (isVersionServerQA) return isLive ? ExpectedDB::QA_BRANCH : ExpectedDB::QA_TRANK;
  return isLive ? ExpectedDB::LIVE : ExpectedDB::REVIEW;
}
