// The log that everything writes to. Any thread may write; listeners are called on the main thread.
#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace engine {

enum class LogKind { log, warning, error, exception };

struct LogEntry {
  std::string text;
  std::string trace;  // innermost frame first, each line "Name (arguments)"
  LogKind kind = LogKind::log;
};

void log(std::string_view text);
void logWarning(std::string_view text);
void logError(std::string_view text);
void logException(std::string_view text);

// Says it once for each text, however often the cause recurs.
void logErrorOnce(std::string_view text);

using LogListener = std::function<void(const LogEntry&)>;
int addLogListener(LogListener listener);
void removeLogListener(int id);
// Hands entries of other threads to the listeners; called once a frame.
void deliverLog();

// Calls `action`; an exception that leaves it is logged with `where` and goes no further.
// Returns whether all went well.
template <class Action>
bool guarded(const char* where, Action&& action);

void logCaught(const char* where);  // for use inside a catch block

// Where the caller stands: "Name (arguments)" a line, innermost first.
std::string stackTrace();

template <class Action>
bool guarded(const char* where, Action&& action) {
  try {
    action();
    return true;
  } catch (...) {
    logCaught(where);
    return false;
  }
}

}  // namespace engine
