#include "engine/log.h"

#include <cxxabi.h>
#include <execinfo.h>

#include <cstdio>
#include <cstdlib>
#include <mutex>
#include <set>
#include <thread>
#include <vector>

namespace engine {

std::string stackTrace() {
  void* frames[32];
  const int count = backtrace(frames, 32);
  char** symbols = backtrace_symbols(frames, count);
  std::string trace;
  for (int i = 0; symbols != nullptr && i < count; ++i) {
    std::string_view line = symbols[i];
    const size_t open = line.find('('), plus = line.find('+', open);
    if (open == line.npos || plus == line.npos || plus == open + 1) continue;
    const std::string mangled(line.substr(open + 1, plus - open - 1));
    int status = 0;
    char* name = abi::__cxa_demangle(mangled.c_str(), nullptr, nullptr, &status);
    std::string text = name != nullptr ? name : mangled;
    std::free(name);
    // Where a line is logged says nothing about its cause.
    if (text.starts_with("engine::stackTrace") || text.starts_with("engine::log") ||
        text.starts_with("MLog::")) {
      trace.clear();
      continue;
    }
    if (trace.empty() && text.starts_with("bool engine::guarded")) continue;
    const size_t arguments = text.find('(');
    trace += arguments == text.npos ? text + " ()" : text.insert(arguments, " ");
    trace += '\n';
  }
  std::free(symbols);
  return trace;
}

namespace {

struct State {
  std::mutex mutex;
  std::vector<LogEntry> fromOtherThreads;
  std::set<std::string, std::less<>> said;
  std::vector<std::pair<int, LogListener>> listeners;
  int nextId = 1;
  std::thread::id main = std::this_thread::get_id();
};
State& state() {
  static State& all = *new State;  // threads may log while the program ends
  return all;
}

void tell(const LogEntry& entry) {
  const auto listeners = state().listeners;  // a listener may add or remove listeners
  for (const auto& [id, listener] : listeners) listener(entry);
}

void write(LogKind kind, std::string_view text) {
  static const char* const prefixes[] = {"", "warning: ", "error: ", "exception: "};
  LogEntry entry{std::string(text), {}, kind};
  if (kind >= LogKind::error) entry.trace = stackTrace();
  const std::string line = prefixes[static_cast<int>(kind)] + entry.text + '\n';
  std::fputs(line.c_str(), stderr);
  if (std::this_thread::get_id() == state().main) return tell(entry);
  std::lock_guard lock(state().mutex);
  state().fromOtherThreads.push_back(std::move(entry));
}

}  // namespace

void log(std::string_view text) { write(LogKind::log, text); }
void logWarning(std::string_view text) { write(LogKind::warning, text); }
void logError(std::string_view text) { write(LogKind::error, text); }
void logException(std::string_view text) { write(LogKind::exception, text); }

void logErrorOnce(std::string_view text) {
  {
    std::lock_guard lock(state().mutex);
    if (!state().said.emplace(text).second) return;
  }
  logError(text);
}

int addLogListener(LogListener listener) {
  state().listeners.emplace_back(state().nextId, std::move(listener));
  return state().nextId++;
}

void removeLogListener(int id) {
  std::erase_if(state().listeners, [id](const auto& entry) { return entry.first == id; });
}

void deliverLog() {
  std::vector<LogEntry> entries;
  {
    std::lock_guard lock(state().mutex);
    entries.swap(state().fromOtherThreads);
  }
  for (const auto& entry : entries) tell(entry);
}

void logCaught(const char* where) {
  try {
    throw;
  } catch (const std::exception& error) {
    logException(std::string(where) + ": " + error.what());
  } catch (...) {
    logException(std::string(where) + ": unknown exception");
  }
}

void notBuilt(const char* what) { logErrorOnce(std::string("not built yet: ") + what); }

}  // namespace engine
