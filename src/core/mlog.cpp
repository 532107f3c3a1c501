#include "core/mlog.h"

#include <cstdio>
#include <deque>

#include "core/plain_text.h"
#include "core/program_state.h"
#include "core/trouble_log.h"
#include "engine/log.h"
#include "engine/world.h"

namespace {

constexpr size_t remembered = 40;

struct State {
  bool enabled = false;
  size_t maxLength = 0;
  std::vector<std::string> filters;
  std::deque<std::string> last;
  MLog::CbWriteCriticalLog report;
};
State& state() {
  static State one;
  return one;
}
const ProgramState forgotten{[] { state() = {}; }};

std::string_view firstLetters(std::string_view text, size_t count) {
  size_t letters = 0;
  for (size_t i = 0; i < text.size(); ++i) {
    const bool beginsLetter = (text[i] & 0xC0) != 0x80;
    if (!beginsLetter) continue;
    if (letters == count) return text.substr(0, i);
    ++letters;
  }
  return text;
}

// "[frame:seconds] message"; empty when the filters reject it.
std::string makeLine(std::string_view message) {
  State& all = state();
  const auto contained = [&](const std::string& filter) { return message.find(filter) != message.npos; };
  if (!all.filters.empty() && std::ranges::none_of(all.filters, contained)) return {};
  constexpr size_t mostBytes = 100'000;  // a reply may be far longer
  message = data::firstBytes(message, mostBytes);
  if (all.maxLength > 0) message = firstLetters(message, all.maxLength);

  const engine::Time time = engine::World::exists() ? engine::World::current().time : engine::Time();
  char seconds[32];
  std::snprintf(seconds, sizeof seconds, "%.3f", time.real);
  const char* shown = *seconds == '0' ? seconds + 1 : seconds;  // leaves out the zero: ".250"
  std::string line = "[" + std::to_string(time.count) + ":" + shown + "] ";
  line += message;

  if (all.last.size() == remembered) all.last.pop_front();
  return all.last.emplace_back(std::move(line));
}

void write(void (*log)(std::string_view), std::string_view message, const engine::Object* context) {
  std::string line = makeLine(message);
  if (line.empty() || !state().enabled) return;
  if (context != nullptr) line += " (" + context->path() + ")";
  log(line);
}

}  // namespace

void MLog::Log(std::string_view message, const engine::Object* context) {
  write(engine::log, message, context);
}
void MLog::LogWarning(std::string_view message) { write(engine::logWarning, message, nullptr); }
void MLog::LogError(std::string_view message, const engine::Object* context) {
  write(engine::logError, message, context);
}

void MLog::LogCritical(std::string_view message) {
  const std::string line = makeLine(message);
  if (line.empty()) return;
  if (state().report) state().report(line, engine::stackTrace());
  if (state().enabled) engine::logError(line);
}

void logTrouble(std::string_view message) {
  const std::string line = makeLine(message);
  engine::logWarning(line.empty() ? message : line);
}

std::vector<std::string> MLog::LastLines() { return {state().last.begin(), state().last.end()}; }
bool MLog::LogEnable() { return state().enabled; }

void MLog::SetLogEnable(bool on) {
  if (std::exchange(state().enabled, on) || !on) return;
  const auto missed = state().last;
  for (const std::string& line : missed) Log(line);
}

void MLog::SetMaxLineLength(size_t length) { state().maxLength = length; }
void MLog::SetFilters(std::vector<std::string> filters) { state().filters = std::move(filters); }
void MLog::OnCriticalLog(CbWriteCriticalLog report) { state().report = std::move(report); }
