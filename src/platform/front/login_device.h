// The device and its user, as the game server is told of them.
#pragma once

#include "net/game/wire.h"

struct DEVICE_ENVIRONMENT;

struct LoginDevice {
  std::string profileImage;  // an address
  std::string mcc;           // mobile country code
  std::string trackerId, advertisingId, model, osVersion, udid;
  int32_t authType = 0;  // 0 also when the platform has none

  static LoginDevice current();
  DEVICE_ENVIRONMENT environment() const;  // texts that are too long are cut
};

namespace NetworkProcess {
net::Sent Send_CG_LOG_OTHER_LOGIN();  // the player leaves for another account
}
