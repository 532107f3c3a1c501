/*
 * Keeps one settings object, made on first use from the device and the store front. The service
 * addresses are filled in later, by SettingURL.
 */
#include "platform/sdk/info_settings.h"

#include "core/deployment.h"
#include "core/program_state.h"
#include "data/tables/store_front.h"
#include "platform/sdk/common.h"

namespace Brevant {

namespace {

std::optional<TesslyInfoSettings> instance;
// Gives ProgramState the way to drop the object; references from an earlier Instance() do not
// survive that.
const ProgramState forgotten{[] { instance.reset(); }};

}  // namespace

std::string TesslyInfoSettings::ClientSecretKey() { return deployment().text("client_secret"); }

TesslyInfoSettings& TesslyInfoSettings::Instance() {
  if (!instance)
    instance = TesslyInfoSettings{{Tessly::Common::GetDeviceId(), StoreFront::Instance().deviceMCC,
                                   Tessly::Common::GetTesslyLanguage()}};
  return *instance;
}

void TesslyInfoSettings::ServerInfo::SettingURL(const Tessly::Json& root) {
  game_cdn = root["game_cdn"].text();
  game_server = root["game_server"].text();
  bill = root["bill"].text();
  sys = root["sys"].text();
  account = root["account"].text();
  content = root["content"].text();
  push = root["push"].text();
  // Set whatever the answer held, so it says that this ran, not that each address is present.
  isSetting = true;
}

}  // namespace Brevant
