#include "engine/log.h"

#include <dlfcn.h>
#include <execinfo.h>
#include <unistd.h>

#include <atomic>
#include <cstdio>
#include <map>
#include <mutex>
#include <set>
#include <thread>
#include <vector>

#include "engine/demangle.h"
#include "engine/log_output.h"

namespace engine {

namespace {

// Empty for a function without a name. Finding one takes milliseconds, so each is kept.
const std::string& functionAt(void* address) {
  static std::mutex& mutex = *new std::mutex;
  static auto& known = *new std::map<void*, std::string>;
  std::lock_guard lock(mutex);
  const auto [entry, isNew] = known.try_emplace(address);
  Dl_info symbol{};
  if (!isNew || dladdr(address, &symbol) == 0 || symbol.dli_sname == nullptr) return entry->second;
  entry->second = demangled(symbol.dli_sname);
  return entry->second;
}

}  // namespace

std::string stackTrace() {
  void* frames[32];
  const int count = backtrace(frames, 32);
  std::string trace;
  for (int i = 0; i < count; ++i) {
    std::string text = functionAt(frames[i]);
    if (text.empty()) continue;
    // Leaves out the functions that log, because they say nothing about the cause.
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
  return trace;
}

namespace {

struct State {
  std::mutex mutex;
  std::vector<LogEntry> fromOtherThreads;
  std::set<std::string, std::less<>> said;
  std::vector<std::pair<int, LogListener>> listeners;
  int nextId = 1;
  std::FILE* output = stderr;
  size_t written = 0;                   // bytes of the file
  std::vector<std::string> firstLines;  // what was said before there was a file for it
  std::atomic<int> errors = 0;          // of this frame
  std::thread::id main = std::this_thread::get_id();
};
State& state() {
  static State& all = *new State;  // threads may log while the program ends
  return all;
}

bool isFile(std::FILE* output) { return output != nullptr && output != stderr; }

// Servers and players cause many of the lines, and must not fill the disk with them.
void keepShort(std::FILE* file, size_t more) {
  constexpr size_t mostBytes = 20 << 20;
  state().written += more;
  if (state().written <= mostBytes) return;
  std::rewind(file);
  if (ftruncate(fileno(file), 0) == 0) std::fputs("The log had become too long and begins anew.\n", file);
  state().written = more;
}

void writeLine(std::string line) {
  constexpr size_t mostFirstLines = 100;  // they would grow for ever if no file is ever set
  constexpr size_t longest = 100'000;
  if (line.size() > longest) line.replace(longest, line.npos, "...");
  line += '\n';
  std::lock_guard lock(state().mutex);
  std::FILE* const output = state().output;
  if (isFile(output)) keepShort(output, line.size());
  if (output != nullptr) std::fputs(line.c_str(), output);
  if (!isFile(output) && state().firstLines.size() < mostFirstLines)
    state().firstLines.push_back(std::move(line));
}

void tell(const LogEntry& entry) {
  const auto listeners = state().listeners;  // a listener may add or remove listeners
  for (const auto& [id, listener] : listeners) listener(entry);
}

void write(LogKind kind, std::string_view text) {
  static const char* const prefixes[] = {"", "warning: ", "error: ", "exception: "};
  LogEntry entry{std::string(text), {}, kind};
  if (kind >= LogKind::error) entry.trace = stackTrace();
  writeLine(prefixes[static_cast<int>(kind)] + entry.text);
  if (std::this_thread::get_id() == state().main) return tell(entry);
  std::lock_guard lock(state().mutex);
  state().fromOtherThreads.push_back(std::move(entry));
}

// A list from a server can be wrong in each of its entries, and finding out where an error comes from takes longer than
// reading an entry.
constexpr int mostErrors = 1000;  // in a frame

// Notes a text that is logged only once. False when it was noted before. Some texts name what a server sends, so
// there may be any number of them.
bool addToSaid(std::string_view text) {
  constexpr size_t most = 1000;
  std::lock_guard lock(state().mutex);
  if (state().said.size() >= most) state().said.clear();
  return state().said.emplace(text).second;
}

}  // namespace

void setLogOutput(std::FILE* file) {
  std::lock_guard lock(state().mutex);
  state().output = file;
  state().written = 0;
  if (!isFile(file)) return;
  for (const std::string& line : state().firstLines) std::fputs(line.c_str(), file);
  state().firstLines.clear();
}

void forgetWhatWasLoggedOnce() {
  std::lock_guard lock(state().mutex);
  state().said.clear();
}

void log(std::string_view text) { write(LogKind::log, text); }
void logWarning(std::string_view text) { write(LogKind::warning, text); }
void logError(std::string_view text) {
  const int errors = ++state().errors;
  if (errors <= mostErrors) write(LogKind::error, text);
  if (errors == mostErrors + 1) logWarning("more errors of this frame are left out");
}
void logException(std::string_view text) { write(LogKind::exception, text); }

void logErrorOnce(std::string_view text) {
  if (addToSaid(text)) logError(text);
}

int addLogListener(LogListener listener) {
  state().listeners.emplace_back(state().nextId, std::move(listener));
  return state().nextId++;
}

void removeLogListener(int id) {
  std::erase_if(state().listeners, [id](const auto& entry) { return entry.first == id; });
}

void deliverLog() {
  state().errors = 0;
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

}  // namespace engine
