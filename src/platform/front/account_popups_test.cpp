#include "engine/settings.h"
#include "net/messages/login.h"
#include "platform/desktop/back_end.h"
#include "platform/front/player_helpers.h"
#include "testing/playing.h"

namespace {

using Front = Playing;

TEST_F(Front, TheGuideToAnotherAccountTurnsRoundAndTellsOfAFailedLogout) {
  util::ShowOtherAccountPopup();
  pass(0.5);
  picture("other_account");
  tap("btn_prev");
  EXPECT_TRUE(shows("are waiting there"));
  desktop::replace("AuthPlugin.Logout", desktop::failure(-1));
  tap("btn_ok");
  EXPECT_EQ(servers().heard<P_CG_LOG_OTHER_LOGIN>().size(), 1u);
  EXPECT_TRUE(shows("could not be logged out"));
  EXPECT_FALSE(engine::settings::has("ORDER_ACCOUNT"));
}

}  // namespace
