// What a call of the platform's SDK came to.
#pragma once

#include <functional>
#include <optional>
#include <string>

#include "platform/sdk/json.h"

namespace Tessly {

struct Result {
  Result() = default;
  Result(bool success, std::optional<int32_t> errorCode, std::string errorMessage)
      : Success(success), ErrorCode(errorCode), ErrorMessage(std::move(errorMessage)) {}
  Result(bool isSuccess, const Json& error);
  std::string ToString() const;

  bool Success = false;
  std::optional<int32_t> ErrorCode;  // a success may have one too
  std::string ErrorMessage;
};

// May be empty. It runs in a later frame, but before the call returns where no native side is asked.
template <class... Values>
using Callback = std::function<void(const Result&, Values...)>;

}  // namespace Tessly

// clang-format off
namespace PrivateTessly::TesslyErrorCode {
inline constexpr int32_t
    BILLING_NOT_CONNECT_MARKET = 15, WEBVIEW_NOT_CONNECT_VIEW_KIT = 16, NOT_RESTORE_PAY = -109,
    DUPLICATED_EMAIL = -113, CLIENT_ERROR_BASE = -500, CLIENT_ERROR_USER_CANCELED = -501,
    MAINTENANCE_ERROR_CODE = -517, REQUEST_MAINTENANCE_INFO_ERROR_CODE = -518,
    REQUEST_USERINFO_AFTER_LOGIN_ERROR_CODE = -519, RECOMMEND_NOT_SIMILAR_ITEM_ID = -525,
    RECOMMEND_NOT_CHARACTER_INFO = -526, RECOMMEND_EMPTY_SCOPE = -527, NOT_SUPPORTED = -699,
    MAINTENANCE_NOT_INFO = -700, BILLING_ERROR_BASE = -3000, IABHELPER_ERROR_BASE = -3500,
    IABHELPER_BAD_RESPONSE = -3502, BILLING_ERROR_INITIALIZE_NOT_USERKEY = -3600,
    BILLING_ERROR_NOT_FIND_PRODUCT_ID = -3603, STEAM_INIT = -3800, STEAM_ALREADY_BUY_ITEM = -3801,
    STEAM_ARCHEVEMENT_NOT_EXIST = -3802, STEAM_ARCHEVEMENT_INPUT_ERROR = -3803, STEAM_COMMON_ERROR = -3804,
    DEFAULT = -5000, NOT_AD_UNIT_ID = -5001, NOT_USER_KEY = -5002, NOT_GAME_USER_INFO = -5003,
    FAIL_LOAD_AD = -5004, ALREADY_SHOW_AD = -5005, FAIL_REWARD = -5006, NOT_FOUND_AD_NETWORK_TYPE = -5007,
    NOT_FOUND_TESSLY_IAA_CORE = -5008, NOT_FOUND_TESSLY_IAA_MOBILE_ADS = -5009, NOT_FOUND_MOBILE_ADS = -5010,
    FAIL_OVERTIME_LOAD_AD = -5011, NOT_INIT = -5012, SHOWING_AD = -5013, DUPLICATGE_API = -5017,
    ALREADY_LOAD_AD = -5018, AD_DELETED = -5019, MEDIA_PLAYER_LOAD_FAIL = -5103,
    NOT_FOUND_TESSLY_IAA_ADAPTER = -5104, MOBILE_ADS_GDPR_SHOW_FAIL = -5105, WINDOW_AD_SHOW_FAIL = -5201,
    NOT_FOUND_PLAYER_WON = -5202, PLAYER_WON_FAIL = -5202;
}
// clang-format on
