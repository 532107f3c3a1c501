#include "app/game_global.h"
#include "app/war_restrictions.h"
#include "modes/war/war_rewards.h"
#include "net/messages/national_war.h"
#include "servers/match/hosted_match.h"
#include "servers/national_war.h"
#include "testing/playing.h"
#include "ui/popup_info.h"

namespace {

struct War : Playing {
  servers::NationalWar& season() { return servers().state<servers::NationalWar>(); }
  const InterleagueManager& known() { return InterleagueManager::instance(); }
  void enter(int32_t state) { season().enter(state), pass(1); }
};

TEST_F(War, IsPreparedWithRestrictionsAndThenFought) {
  pass(1), picture("war_lobby_ready");
  EXPECT_TRUE(shows("The war is near"));
  tap("National_war/Root"), pass(1.5), picture("war_ready");
  EXPECT_EQ(scene(), SCENE_NATIONAL_WAR_READY);
  tap("btn_Resrict"), picture("war_restrictions");
  tap("No shields"), tap("Short turns"), tap("exite_option");
  picture("war_restrictions_chosen");
  EXPECT_EQ(textOf("extra_points/lb_count"), "+5");
  tap("Apply"), pass(0.5), picture("war_restricted");
  EXPECT_EQ(season().fighter(player()).restricts.restrict_3, 6);

  enter(war_state::start);
  EXPECT_EQ(scene(), SCENE_LOBBY);
  pass(1), picture("war_lobby_running");
}

}  // namespace
