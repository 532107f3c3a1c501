// What the tests of purchases for money share.
#pragma once

#include "commerce/shared/test_mails.h"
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

// For tests whose player is signed in at the platform before each login, because the login already asks the
// store for its products.
struct PlatformUser : Playing {
  PlatformUser() { isPlaying = true; }
  ~PlatformUser() override { isPlaying = false; }

 private:
  inline static bool isPlaying = false;
  inline static const servers::OnLogin signsIn{[](servers::Player& player) {
    if (isPlaying) signInAtPlatform(player);
  }};
};

// For tests whose player signs in at the platform in the lobby. Counts what the purchases bring.
struct StoreCustomer : MailCount {
  void prepare() override { signInAtPlatform(player()); }
  void pay() {
    tap("Take it");
    waitFor("Your purchase has arrived");
    tap("OK");
    pass(0.5);
  }
};
