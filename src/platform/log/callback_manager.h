// The log SDK's own channel for answers. Each id is answered once.
#pragma once

#include <functional>
#include <map>
#include <string>

namespace Brevant::CommonLog {

struct BaseResult {
  explicit BaseResult(std::string_view result);
  bool IsSuccess() const { return Status == 1; }

  int32_t Status;
  std::string CallbackId, Name, RawResult;
};

using BrevantCommonLogDelegate = std::function<void(const BaseResult&)>;

class CallbackManager {
 public:
  static constexpr const char* PLUGIN_NAME = "BrevantCommonLogPluginObject";
  static CallbackManager& Instance();  // a restart makes a new one

  std::string addDelegate(BrevantCommonLogDelegate callback);  // empty for an empty one
  void onComplete(std::string_view message);

 private:
  std::map<std::string, BrevantCommonLogDelegate> brevantCommonLogDelegates_;
  int32_t lastAsyncId_ = 0;
};

}  // namespace Brevant::CommonLog
