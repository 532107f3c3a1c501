// The game's constants on the maker's platform, and the addresses of the platform's services.
#pragma once

#include "platform/sdk/json.h"

namespace Brevant {

// clang-format off
enum class TESSLY_WEB_API_PLATFORM_MARKET : int32_t {
  ALL = 0, GOOGLE_PLAY_STORE = 1, APPLE_STORE = 2, NSTORE = 4, ONESTORE = 5, LGUPLUS = 6, MARKET_360 = 11,
  BAIDU = 12, XIAOMI = 13, UC = 14, WANDOUJIA = 15, HUAWEI = 17, LENOVO = 18, MYCARD = 21,
  FACEBOOK_CANVAS = 22, FACEBOOK_ARCADE = 23, ALIPAY = 25, AMAZON = 27, WEBGL = 29, FACEBOOK_CLOUD = 39,
  ETC = 90
};
// clang-format on

// Lives for the whole run.
struct TesslyInfoSettings {
  static constexpr int32_t gameCode = 67, GameCode = gameCode;
  static constexpr int32_t TesslyWebApiPlatformMarket = 1, TESSLY_CLIENT_SDK_MARKET = 1;
  static constexpr int32_t TesslyTrackerMarket = 1, TesslyTrackerGameID = 2;
  static std::string ClientSecretKey();  // the deployment's "client_secret"
  static TesslyInfoSettings& Instance();

  struct AccountInfo {
    std::string udid, mcc, lan;
  };
  struct ServerInfo {
    void SettingURL(const Tessly::Json& root);

    std::string game_cdn, game_server, bill, sys, account, content, push;
    bool isSetting = false;
  };

  AccountInfo Account;  // as it was at the first use
  ServerInfo Server = {};
};

// False after a developer's login, which goes past the platform: it has no notices, pushes or promotions.
inline bool knowsServices() { return TesslyInfoSettings::Instance().Server.isSetting; }

}  // namespace Brevant
