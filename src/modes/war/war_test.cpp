#include "app/game_global.h"
#include "app/war_restrictions.h"
#include "modes/war/war_rewards.h"
#include "net/messages/match_turn.h"
#include "net/messages/matching.h"
#include "servers/match/hosted_match.h"
#include "servers/national_war.h"
#include "testing/playing.h"
#include "ui/popup_info.h"

namespace {

struct War : Playing {
  servers::NationalWar& season() { return servers().state<servers::NationalWar>(); }
  const InterleagueManager& known() { return InterleagueManager::instance(); }
  void enter(int32_t state) { season().enter(state), pass(1); }

  void startMatch() {
    tap("btn_national_war_start"), tap("btn_06"), pass(0.5), picture("war_match_setting");
    tap("btn_start");
    waitUntil([this] { return scene() == SCENE_GAME && !servers().heard<P_CG_READY_OK>().empty(); }, 60);
  }
  // The other one, or the player, gives up.
  void endMatch(bool isWon) {
    const auto match = servers::HostedMatch::of(player());
    for (const auto& seat : match->seats())
      if ((seat.id == player().id) != isWon) return match->GiveUp(seat.id);
  }
};

TEST_F(War, IsPreparedWithRestrictionsAndThenFought) {
  pass(1), picture("war_lobby_ready");
  EXPECT_TRUE(shows("The war is near"));
  tap("National_war/Root"), pass(1.5), picture("war_ready");
  EXPECT_EQ(scene(), SCENE_NATIONAL_WAR_READY);
  tap("btn_Resrict"), picture("war_restrictions");
  tap("No shields"), tap("Short turns"), tap("exite_option"), picture("war_restrictions_chosen");
  EXPECT_EQ(textOf("extra_points/lb_count"), "+5");
  tap("Apply"), pass(0.5), picture("war_restricted");
  EXPECT_EQ(season().fighter(player()).restricts.restrict_3, 6);

  enter(war_state::start);
  waitUntil([this] { return scene() == SCENE_LOBBY; });
  pass(1), picture("war_lobby_running");
  const int32_t before = season().wins[war_group::A];
  startMatch(), pass(8), picture("war_match");
  endMatch(true);
  EXPECT_EQ(season().wins[war_group::A], before + 1 + 5);
  pass(6), picture("war_match_won");
  waitFor("Tap to close", 40), pass(1), picture("war_match_result"), back();
  waitUntil([this] { return scene() == SCENE_LOBBY; }, 40);
  pass(3), picture("war_lobby_after_win");
  tap("National_war/Root"), pass(1.5), picture("war_scores");
  EXPECT_EQ(textOf("war_result/top/count/lb_count"), std::to_string(before + 6) + " wins");
  EXPECT_EQ(textOf("my_rank/lb_score"), "6 wins");
}

TEST_F(War, AnnouncesAndPaysItsResultOnce) {
  auto& own = season().fighter(player());
  own.win = 40, own.lose = 1;  // the best of all
  enter(war_state::start);
  tap("National_war/Root"), pass(1);
  tap("btn_reward_view"), pass(0.3), picture("war_rewards_wins");
  EXPECT_TRUE(shows("20 wins or more"));
  tap("tab_rank"), pass(0.3), picture("war_rewards_rank");
  back(), tap("btn_guide"), pass(0.3), picture("war_guide"), back();
  enter(war_state::open);
  waitUntil([this] { return scene() == SCENE_LOBBY; });
  pass(1.5), picture("war_decided");
  tap("National_war/Root"), pass(3), picture("war_result");
  EXPECT_TRUE(shows("40 wins"));
  tap("btn_close"), pass(4), picture("war_over");
  EXPECT_EQ(popups(), 0);
  EXPECT_EQ(scene(), SCENE_NATIONAL_WAR);
}

TEST_F(War, ShowsTheCardsOfTheSide) {
  tap("National_war/Root"), pass(1);
  tap("All cards"), pass(0.3), picture("war_cards");
  back(), tap("Change"), pass(0.3), picture("war_card_change"), back();
  tap("Anchor/decription/map"), pass(0.3), picture("war_map");
  back(), tap("btn_Resrict"), tap("icon_info"), pass(0.3), picture("war_restrict_guide");
}

TEST_F(War, ABattleOfTwoAgainstTwoIsToldInPoints) {
  season().mode = war_mode::FACTION_BATTLE;
  enter(war_state::ready);
  picture("war_battle_lobby"), tap("National_war/Root"), pass(1.5), picture("war_battle_ready");
  EXPECT_FALSE(sees("btn_Resrict"));
  enter(war_state::start), pass(1);
  tap("National_war/Root"), pass(1), picture("war_battle_scores");
  EXPECT_TRUE(shows("1187 points"));
  tap("btn_guide"), pass(0.3), picture("war_battle_guide"), back(), back(), pass(1);
  startMatch(), pass(8), picture("war_battle_match");
}

TEST_F(War, ARefusedChoiceOfRestrictionsStaysOpen) {
  tap("National_war/Root"), pass(1), tap("btn_Resrict"), tap("No thieves");
  servers().replace("/middleware/war/war_restrict", [](const auto&) { return servers::failure(1); });
  tap("Apply"), pass(0.5), picture("war_refused");
  EXPECT_EQ(known()._warUserRestrictInfo.restrict_2, 0);
  servers().restore();
  while (!canTap("Apply")) back();
  tap("Apply"), pass(0.5);
  EXPECT_EQ(known()._warUserRestrictInfo.restrict_2, 5);
  EXPECT_FALSE(sees("btn_Resrict/Label"));
}

}  // namespace
