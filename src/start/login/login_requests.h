// What the client says to the game server before there is a player.
#pragma once

#include "net/game/wire.h"

// The device and its user, as the platform knows them.
struct LoginDevice {
  std::string profileImage;  // an address
  std::string mcc;           // mobile country code
  std::string trackerId, advertisingId, model, osVersion, udid;
  int32_t authType = 0;  // 0 also when the platform has none

  static LoginDevice current();
};

namespace NetworkProcess {

net::Sent Send_CG_LOGIN(const LoginDevice& device = LoginDevice::current());
// `selectChar` is a row of the creation screen's characters; refused when there is none.
net::Sent Send_CG_CREATE_USER(std::string_view name, int32_t selectChar, int32_t sex);

}  // namespace NetworkProcess
