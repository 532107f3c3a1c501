#include "app/version_state.h"

#include "app/game_global.h"
#include "core/build_setting.h"
#include "core/mlog.h"
#include "data/records/converted.h"
#include "engine/numbers.h"
#include "engine/text_parts.h"

namespace {

// Reads the numbers between commas, and leaves out whatever is not a number.
template <class Number>
std::vector<Number> numbersOf(std::string_view text) {
  std::vector<Number> numbers;
  for (const std::string_view part : engine::splitAt(text, ","))
    if (const auto number = engine::toNumber<Number>(part)) numbers.push_back(*number);
  return numbers;
}

}  // namespace

void VersionState::MakeTutorialPassList() {
  if (!patch_TutorialPass.empty()) patch_TutorialPassList = numbersOf<int32_t>(patch_TutorialPass);
}

void VersionState::SetShowLog() {
  if (_show_log.empty()) return;
  const int64_t account = global().account_Seq;
  if (std::ranges::count(numbersOf<int64_t>(_show_log), account) == 0) return loggedAccount.forget();
  BuildSetting::_isShowLog = true;
  MLog::SetLogEnable(true);
  loggedAccount.set(std::to_string(account));
}

VersionState::ExpectedDB VersionState::GetExpectedDB(bool isVersionServerQA) const {
  if (!BuildSetting::_isVersion) return ExpectedDB::DEV;
  if (isVersionServerQA) return isLive ? ExpectedDB::QA_BRANCH : ExpectedDB::QA_TRANK;
  return isLive ? ExpectedDB::LIVE : ExpectedDB::REVIEW;
}
