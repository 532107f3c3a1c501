#include "start/login/login_requests.h"

#include "app/game_global.h"
#include "core/build_setting.h"
#include "core/mlog.h"
#include "core/resource_manager.h"
#include "data/tables/data_manager.h"
#include "engine/device.h"
#include "net/game/network_manager.h"
#include "net/messages/login.h"
#include "start/login/login.h"
#include "text/format.h"

namespace {

constexpr int32_t TESSLY_CLIENT_SDK_MARKET = 1, TesslyTrackerMarket = 1, gameCode = 67;

// As much as fits, and no half letter.
template <int N>
void fill(data::Text<N>& field, std::string_view text) {
  size_t length = std::min<size_t>(text.size(), N);
  while (length > 0 && length < text.size() && (text[length] & 0xC0) == 0x80) --length;
  field = text.substr(0, length);
}

std::string_view orNull(std::string_view text) { return text.empty() ? "null" : text; }

DEVICE_ENVIRONMENT environment(const LoginDevice& device) {
  DEVICE_ENVIRONMENT env;
  env.platform = env.os = env.deviceName = 1;
  env.marketID = TesslyTrackerMarket;
  env.langType = ResourceManager::LangType();
  fill(env.mcc, device.mcc);
  fill(env.build_version,
       std::to_string(BuildSetting::MajorVersion) + "." + std::to_string(BuildSetting::MinorVersion));
  fill(env.tesslyTrackerID, orNull(device.trackerId));
  fill(env.tesslyTrackerADID, orNull(device.advertisingId));
  fill(env.deviceModel, orNull(device.model));
  fill(env.os_version, device.osVersion);
  fill(env.udid, device.udid);
  return env;
}

}  // namespace

LoginDevice LoginDevice::current() {
  engine::notBuilt("TesslyController.GetProfileImage, _DeviceMCC, GetCurrentAuthType, GetDeviceADID");
  LoginDevice device;
  device.model = engine::device::model();
  device.osVersion = engine::device::operatingSystem();
  device.udid = engine::device::id();
  return device;
}

net::Sent NetworkProcess::Send_CG_LOGIN(const LoginDevice& device) {
  P_CG_LOGIN request;
  request.accountSeq = GameGlobal::Instance().account_Seq;
  request.checkSum = loginState().checkSum;
  request.IAPType = TESSLY_CLIENT_SDK_MARKET;
  if (device.profileImage.size() < request.picURL.bytes.size())
    request.picURL = device.profileImage;
  else
    MLog::LogCritical(text::format("Too long pic url length:{0}, accout_seq:{1}",
                                   int64_t(device.profileImage.size()), request.accountSeq));
  request.env = environment(device);
  request.gameCode = gameCode;
  request.birthday = device.authType;  // where the server reads it
  NetworkManager::Instance().expectMessages(true);
  return net::send(request);
}

net::Sent NetworkProcess::Send_CG_CREATE_USER(std::string_view name, int32_t selectChar, int32_t sex) {
  MLog::Log(text::format("Send_CG_CREATE_USER : {0} : {1} : {2}", name, selectChar, sex));
  P_CG_CREATE_USER request;
  const CREATE_SCENE_CHRACTER_INFO* character = DataManager::get().GetCreateSceneCharacter(selectChar);
  if (!character || name.size() > request.nickName.bytes.size()) {
    engine::logError(text::format("no user can be made of character {0} and this name", selectChar));
    return {};
  }
  request.nickName = name;
  request.sex = sex;
  request.itemInfoID_Char = character->itemInfoID_Char;
  request.checkSum = loginState().checkSum;
  NetworkManager::Instance().expectMessages(true);
  return net::send(request);
}
