// The game's own log lines. They reach the engine's log only while SetLogEnable is on; the last ones before
// that are remembered and follow then. Critical ones are reported while it is off, too.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/object.h"

class MLog {
 public:
  static void Log(std::string_view message, const engine::Object* context = nullptr);
  static void LogWarning(std::string_view message);
  static void LogError(std::string_view message, const engine::Object* context = nullptr);
  static void LogCritical(std::string_view message);

  static std::vector<std::string> LastLines();
  static bool LogEnable();
  static void SetLogEnable(bool on);
  static void SetMaxLineLength(size_t length);  // of each message; 0: without limit
  // Only messages that contain one of these texts are logged or reported. Without filters, all are.
  static void SetFilters(std::vector<std::string> filters);

  using CbWriteCriticalLog = std::function<void(const std::string& line, const std::string& trace)>;
  static void OnCriticalLog(CbWriteCriticalLog report);
};
