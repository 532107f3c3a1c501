/*
 * Gathers what the platform and the log library know of the device, and turns it into the wire
 * record sent to the game server. current() takes the snapshot, and environment() fits it into
 * fields of fixed size.
 */
#include "platform/front/login_device.h"

#include "app/game_global.h"
#include "core/build_setting.h"
#include "core/resource_manager.h"
#include "net/messages/login.h"
#include "platform/front/analytics.h"
#include "platform/front/tessly_controller.h"
#include "platform/log/brevant_common_log.h"
#include "platform/sdk/info_settings.h"

namespace {

// N comes from the field, so each text is cut to the size of its own field.
template <int N>
void fill(data::Text<N>& field, std::string_view text) {
  field = data::Text<N>::cut(text);
}

// Gives back a view of the argument, which must therefore outlive the result.
std::string_view orNull(std::string_view text) { return text.empty() ? "null" : text; }

}  // namespace

LoginDevice LoginDevice::current() {
  // May be missing; the empty id then goes out as the word "null" through environment().
  const AttributionController* attribution = AttributionController::instance();
  return {
      .profileImage = TesslyController::GetProfileImage(),
      .mcc = TesslyController::instance().GetMCC(),
      .trackerId = attribution ? attribution->installId() : "",
      .advertisingId = BrevantCommonLog::GetDeviceADID(),
      .model = BrevantCommonLog::GetDeviceModel(),
      .osVersion = BrevantCommonLog::GetDeviceOsVersion(),
      .udid = BrevantCommonLog::GetDeviceUDID(),
      .authType = int32_t(Tessly::Auth::GetCurrentAuthType().value_or(Tessly::Auth::AuthType::AUTO_LOGIN))};
}

DEVICE_ENVIRONMENT LoginDevice::environment() const {
  DEVICE_ENVIRONMENT env;
  env.platform = env.os = env.deviceName = 1;
  env.marketID = Brevant::TesslyInfoSettings::TesslyTrackerMarket;
  env.langType = ResourceManager::LangType();
  // Country code, system version and udid go out empty when unknown; only the texts passed through
  // orNull() get the word instead.
  fill(env.mcc, mcc);
  fill(env.build_version, BuildSetting::versionText());
  fill(env.tesslyTrackerID, orNull(trackerId));
  fill(env.tesslyTrackerADID, orNull(advertisingId));
  fill(env.deviceModel, orNull(model));
  fill(env.os_version, osVersion);
  fill(env.udid, udid);
  return env;
}

net::Sent NetworkProcess::Send_CG_LOG_OTHER_LOGIN() {
  P_CG_LOG_OTHER_LOGIN request;
  request.accountSeq = global().account_Seq;
  request.env = LoginDevice::current().environment();
  // environment() has filled these three, if only with "null", so they are emptied afterwards.
  request.env.tesslyTrackerID = {};
  request.env.tesslyTrackerADID = {};
  request.env.deviceModel = {};
  return net::sendNow(request);
}
