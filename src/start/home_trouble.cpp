#include "start/home_trouble.h"

#include "app/device_checks.h"
#include "core/mlog.h"
#include "core/trouble_log.h"
#include "engine/files.h"
#include "text/text_of.h"

std::optional<Trouble> homeTrouble(int64_t bytes, const std::string& problem) {
  constexpr int64_t megabyte = 1 << 20;
  const int64_t needed = std::max(bytes, megabyte);
  const std::error_code reason = engine::files::homeRefuses(needed);
  const std::string home = engine::files::shownPath(engine::files::persistentData());
  if (!reason && problem.empty()) return {};
  if (problem.empty()) logTrouble(home + ": " + reason.message());

  const auto is = [&](std::errc condition) { return reason == condition; };
  std::string message;
  if (is(std::errc::no_space_on_device) || reason.value() == EDQUOT)
    message = text::of("home_full", (needed + megabyte - 1) / megabyte, home);
  else if (is(std::errc::permission_denied) || is(std::errc::operation_not_permitted) ||
           is(std::errc::read_only_file_system))
    message = text::of("home_closed", home);
  else
    message = text::of("home_broken", problem.empty() ? home + ": " + reason.message() : problem);
  return Trouble{text::of("home_title"), message};
}
