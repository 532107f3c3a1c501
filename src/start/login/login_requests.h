// What the client says to the game server during a login.
#pragma once

#include "platform/front/login_device.h"

namespace NetworkProcess {

net::Sent Send_CG_LOGIN(const LoginDevice& device = LoginDevice::current());
// `selectChar` is a row of the creation screen's characters; refused when there is none.
net::Sent Send_CG_CREATE_USER(std::string_view name, int32_t selectChar, int32_t sex);
net::Sent Send_CG_UPDATE_USER_MCC(int32_t mcc);

}  // namespace NetworkProcess
