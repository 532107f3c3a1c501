// The way into the game on a phone, whose player is signed in with an account of its store. A desktop has only guests.
#include "net/messages/errors.h"
#include "net/messages/login.h"
#include "platform/desktop/back_end.h"
#include "platform/sdk/auth.h"
#include "testing/whole_start.h"

namespace {

struct PhoneAccounts : Playing {
  PhoneAccounts() { startsAsAWhole = true; }

  static constexpr auto own = "own", other = "other", guest = "guest";
  std::string token = own;  // kept on the phone; empty after a logout
  bool failsOnce = false;   // the next time that the player signs in

  void SetUp() override {
    Playing::SetUp();
    install();
  }
  void startAgain() {
    restart();
    install();
    awaitTitle();
  }
  void awaitTitle() {
    waitUntil([this] { return canTap("Play"); }, 40);
  }
  std::string tokenInTheLobby() {
    waitUntil([this] { return scene() == SCENE_LOBBY; }, 40);
    return token;
  }

 private:
  void install() {
    using namespace desktop;
    using Tessly::Auth::AuthType;
    isSignedIn_ = false;
    const auto signIn = [this](AuthType type) {
      if (type != AuthType::GUEST && std::exchange(failsOnce, false))
        return failure(-500, "Something went wrong");
      if (type != AuthType::AUTO_LOGIN) token = type == AuthType::GUEST ? guest : other;
      isSignedIn_ = true;
      return success();
    };
    replace("AuthPlugin.HasAccessToken", [this](const Call&) { return returns(!token.empty()); });
    replace("AuthPlugin.GetAccessToken", [this](const Call&) { return returns(token); });
    replace("AuthPlugin.GetRefreshToken", returns(std::string("refresh")));
    replace("AuthPlugin.IsLoggedIn", [this](const Call&) { return returns(isSignedIn_); });
    replace("AuthPlugin.IsGuestUser", [this](const Call&) { return returns(token == guest); });
    replace("AuthPlugin.Logout", [this](const Call&) {
      token.clear();
      isSignedIn_ = false;
      return success();
    });
    replace("AuthPlugin.LoginWithType",
            [signIn](const Call& call) { return signIn(AuthType(call.integer(0))); });
    replace("AuthPlugin.LoginByUI", [signIn](const Call&) { return signIn(AuthType::FACEBOOK); });
    replace("UserPlugin.GetTesslyLocalUser", [this](const Call&) {
      if (!isSignedIn_) return Reply();
      return returns(
          std::string(R"({"user_info":{"userkey":11,"country_code":"US","join_type":0,"join_date":1,)"
                      R"("quit_date":0,"blocked_date":0}})"));
    });
  }
  bool isSignedIn_ = false;
};

TEST_F(PhoneAccounts, AFailedSignInLeadsToNoOtherAccountUnasked) {
  downloadAndPlay(*this);
  EXPECT_EQ(tokenInTheLobby(), own);
  startAgain();
  EXPECT_FALSE(sees("OtherLogin"));
  failsOnce = true;
  tap("Play");
  waitFor("could not be signed in");
  tap("OK");
  pass(0.5);
  picture("title_failed_sign_in");
  tap("OtherLogin");
  waitFor("@login_leave_account");
  pass(0.5);
  picture("title_leave_account");
  tap("btn_cancel");
  tap("Play");
  EXPECT_EQ(tokenInTheLobby(), own);

  startAgain();
  failsOnce = true;
  tap("Play");
  waitFor("could not be signed in");
  tap("OK");
  tap("OtherLogin");
  waitFor("@login_leave_account");
  tap("btn_ok");
  EXPECT_EQ(tokenInTheLobby(), other);
}

TEST_F(PhoneAccounts, WhoIsPlayedElsewhereStaysSignedIn) {
  servers().refuse<P_CG_LOGIN>(PACKET_ERROR_CODE::ERROR_ALREADY_LOGIN);
  downloadAndPlay(*this);
  waitFor("@s2223");
  servers().restore();
  tap("OK");
  awaitTitle();
  EXPECT_TRUE(sees("OtherLogin"));
  tap("Play");
  EXPECT_EQ(tokenInTheLobby(), own);
}

// For a phone without an account, the store's is asked for first.
TEST_F(PhoneAccounts, WithoutATokenAGuestTakesOverAndStays) {
  token.clear();
  failsOnce = true;
  downloadAndPlay(*this);
  EXPECT_EQ(tokenInTheLobby(), guest);
  startAgain();
  tap("Play");
  EXPECT_EQ(tokenInTheLobby(), guest);
}

}  // namespace
