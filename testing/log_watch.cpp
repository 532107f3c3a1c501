#include "testing/log_watch.h"

#include <gtest/gtest.h>

#include <deque>

#include "engine/log.h"
#include "engine/log_output.h"

namespace {

constexpr size_t linesKept = 25, framesShown = 6;

struct Expected {
  std::string part;
  std::source_location where;
  bool needed;
};

struct Watch {
  int listener = 0;
  std::vector<engine::LogEntry> errors;  // each text once
  std::vector<Expected> expected;
  std::deque<std::string> lastLines;
} watch;

bool isError(const engine::LogEntry& entry) {
  return entry.kind >= engine::LogKind::error || entry.text.starts_with("Binding Not Find") ||
         entry.text.starts_with("not handled packet");
}

void hear(const engine::LogEntry& entry) {
  if (watch.lastLines.size() == linesKept) watch.lastLines.pop_front();
  watch.lastLines.push_back(entry.text);
  if (isError(entry) && std::ranges::count(watch.errors, entry.text, &engine::LogEntry::text) == 0)
    watch.errors.push_back(entry);
}

bool fits(const engine::LogEntry& error, const Expected& expected) {
  return error.text.find(expected.part) != std::string::npos;
}

bool isUnexpected(const engine::LogEntry& error) {
  return std::ranges::none_of(watch.expected, [&](const Expected& one) { return fits(error, one); });
}

std::string_view innermost(std::string_view trace) {
  size_t end = 0;
  for (size_t frame = 0; frame < framesShown && end < trace.size(); ++frame)
    end = std::min(trace.find('\n', end), trace.size() - 1) + 1;
  return trace.substr(0, end);
}

}  // namespace

void expectError(std::string_view part, std::source_location where) {
  watch.expected.push_back({std::string(part), where, true});
}

void allowError(std::string_view part) { watch.expected.push_back({std::string(part), {}, false}); }

std::vector<std::string> takeErrors() {
  engine::deliverLog();
  std::vector<std::string> taken;
  for (const engine::LogEntry& error : watch.errors)
    if (isUnexpected(error)) taken.push_back(error.text);
  std::erase_if(watch.errors, isUnexpected);
  return taken;
}

void beginLogWatch() {
  engine::setLogOutput(std::getenv("PAVLEK_LOG") != nullptr ? stderr : nullptr);
  engine::forgetWhatWasLoggedOnce();
  watch = {};
  watch.listener = engine::addLogListener(hear);
}

void endLogWatch() {
  engine::deliverLog();
  engine::removeLogListener(watch.listener);
  const testing::TestInfo& test = *testing::UnitTest::GetInstance()->current_test_info();
  for (const engine::LogEntry& error : watch.errors)
    if (isUnexpected(error))
      ADD_FAILURE_AT(test.file(), test.line()) << "Unexpected in the log: " << error.text << '\n'
                                               << innermost(error.trace);
  for (const Expected& one : watch.expected)
    if (one.needed && !test.result()->Skipped() &&
        std::ranges::none_of(watch.errors, [&](const auto& error) { return fits(error, one); }))
      ADD_FAILURE_AT(one.where.file_name(), int(one.where.line()))
          << "No error was logged with: " << one.part;
  if (!test.result()->Failed() || watch.lastLines.empty()) return;
  std::puts("The end of its log:");
  for (const std::string& line : watch.lastLines) std::printf("  | %s\n", line.c_str());
}
