#include "platform/sdk/result.h"

#include "data/records/converted.h"
#include "engine/flag_text.h"

namespace Tessly {

Result::Result(bool isSuccess, const Json& error) : Success(isSuccess) {
  const bool isOfTheWebApi = error["errorCode"].exists();
  const Json code = error[isOfTheWebApi ? "errorCode" : "error_code"];
  if (!code.exists()) return;
  // A code that is no number stays absent: 0 would pass for one.
  if (const auto number = data::integer(code.text()); number && std::in_range<int32_t>(*number))
    ErrorCode = static_cast<int32_t>(*number);
  ErrorMessage = error[isOfTheWebApi ? "errorType" : "error_message"].text();
}

std::string Result::ToString() const {
  return std::string("[Tessly.Result : Success") + engine::flagText(Success) +
         ", errorCode=" + (ErrorCode ? std::to_string(*ErrorCode) : "") + ", getErrorMessage=" + ErrorMessage;
}

}  // namespace Tessly
