// Exceptions and critical lines of the log become files, and go to the report service at the next login.
#pragma once

#include "engine/component.h"
#include "engine/log.h"

class ExceptionManager : public engine::Component {
 public:
  using SendFinishCb = std::function<void()>;
  static constexpr size_t _maxSendNum = 30, mostFiles = 100;

  static ExceptionManager& Instance();  // nothing is recorded before its first use; outlasts a soft restart

  std::string Seq = "_Seq", Nick = "_Nick";
  bool ClearLogAfterSend = true;  // deletes what was delivered, and its repetitions
  bool AppendDebugLog = true;

  void SendLog(SendFinishCb sendFinishCb = {}, std::string forceURL = {});
  void HandleLog(const engine::LogEntry& entry);
  void WriteCriticalLog(const std::string& log, const std::string& stackTrace);
  void WriteLogFile(const std::string& log, const std::string& stackTrace, std::string kind);
  static void ClearLog();

  void created() override;
  void destroyed() override;

 private:
  engine::Routine DoSendLog(SendFinishCb sendFinishCb, std::string forceURL);

  int listener_ = 0;
  bool isWork_ = false;
};
