#include "start/login/login_requests.h"

#include "app/game_global.h"
#include "core/mlog.h"
#include "data/records/rows_character.h"
#include "data/tables/data_manager.h"
#include "net/game/network_manager.h"
#include "net/messages/login.h"
#include "platform/sdk/info_settings.h"
#include "start/login/login.h"
#include "text/format.h"

net::Sent NetworkProcess::Send_CG_LOGIN(const LoginDevice& device) {
  P_CG_LOGIN request;
  request.accountSeq = global().account_Seq;
  request.checkSum = loginState().checkSum;
  request.IAPType = Brevant::TesslyInfoSettings::TESSLY_CLIENT_SDK_MARKET;
  if (device.profileImage.size() < request.picURL.bytes.size())
    request.picURL = device.profileImage;
  else
    MLog::LogCritical(text::format("Too long pic url length:{0}, accout_seq:{1}",
                                   int64_t(device.profileImage.size()), request.accountSeq));
  request.env = device.environment();
  request.gameCode = Brevant::TesslyInfoSettings::gameCode;
  request.birthday = device.authType;  // the server reads the way of signing in from this field
  NetworkManager::Instance().expectMessages(true);
  return net::send(request);
}

net::Sent NetworkProcess::Send_CG_CREATE_USER(std::string_view name, int32_t selectChar, int32_t sex) {
  MLog::Log(text::format("Send_CG_CREATE_USER : {0} : {1} : {2}", name, selectChar, sex));
  P_CG_CREATE_USER request;
  const CREATE_SCENE_CHRACTER_INFO* character = tables().GetCreateSceneCharacter(selectChar);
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

net::Sent NetworkProcess::Send_CG_UPDATE_USER_MCC(int32_t mcc) {
  return net::send(P_CG_UPDATE_USER_MCC{.mcc = mcc});
}
