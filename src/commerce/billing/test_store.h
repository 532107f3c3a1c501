// What the tests of purchases for money share.
#pragma once

#include "platform/desktop/back_end.h"
#include "platform/sdk/info_settings.h"
#include "servers/servers.h"

// The test player logs in past the platform. This adds the platform's user, without whom the store sells
// nothing.
inline void signInAtPlatform(const servers::Player& player) {
  Brevant::TesslyInfoSettings::Instance().Server.bill = player.servers.address();
  desktop::replace("UserPlugin.GetTesslyLocalUser",
                   desktop::returns(std::string(
                       R"({"user_info":{"userkey":1,"join_date":1,"quit_date":0,"blocked_date":0}})")));
}
