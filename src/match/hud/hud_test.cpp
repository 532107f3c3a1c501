// What the players' panels show of a match on this device.
#include <gtest/gtest.h>

#include "app/game_global.h"
#include "engine/random.h"
#include "engine/world.h"
#include "match/core/ingame_main.h"
#include "match/hud/ingame_hud.h"
#include "match/hud/match_hud.h"
#include "match/hud/money_control.h"
#include "match/local/dummy_server.h"

namespace {

using SCENE = GameGlobal::SCENE;

struct MatchHudTest : testing::Test {
  MatchHudTest() {
    engine::random::seed(1);
    GameGlobal::DoReset();
    GameGlobal::Instance().localMatch.emplace();
    GameGlobal::Instance().ChangeScene(SCENE::SCENE_GAME, false, false, true);
    pass(4);
    main = world.findComponent<ingame_main>();
  }
  ~MatchHudTest() override { GameGlobal::DoReset(); }
  void pass(double seconds) {
    for (double t = 0; t < seconds; t += 0.05) world.frame(0.05);
  }
  std::string shown(int64_t player, std::string_view path) const {
    const auto found = main->object().get<MatchHud>()->Of(player)->object().find(path);
    return found ? found->get<widget::Label>()->text() : "missing";
  }

  engine::World world;
  engine::Ref<ingame_main> main;
};

TEST_F(MatchHudTest, ShowsMoneyOnceItHasArrived) {
  Player &first = main->ExpectPlayer(1), &second = main->ExpectPlayer(2);
  EXPECT_EQ(shown(1, "main/txt_name"), first.NickName());
  EXPECT_EQ(shown(1, "main/txt_money"), UIIngameHud::moneyText(10'000'000));
  EXPECT_EQ(shown(2, "main/ranking/rank_ani/txt_rankingNum"), "1");

  const engine::Pending paid = first.PayToll(second, first.PlayMoney, second.PlayMoney, 4'000'000, 0);
  const engine::Pending again = second.MoveMoney(first, second.PlayMoney, first.PlayMoney, 1'000'000);
  EXPECT_FALSE(paid.done());
  pass(10);
  EXPECT_TRUE(paid.done());
  EXPECT_TRUE(again.done());
  EXPECT_EQ(shown(1, "main/txt_money"), UIIngameHud::moneyText(7'000'000));
  EXPECT_EQ(shown(2, "main/txt_money"), UIIngameHud::moneyText(13'000'000));
  EXPECT_EQ(shown(1, "main/ranking/rank_ani/txt_rankingNum"), "2");
  const auto underWay = world.find("INGAME_UI_ROOT/Anchor/Panel/HUD_Money/effect_MoneyInfo");
  EXPECT_FALSE(underWay && underWay->active());
}

TEST_F(MatchHudTest, LightsThePanelOfWhoHasTheTurn) {
  const auto lit = [&](int64_t player) {
    return main->object().get<MatchHud>()->Of(player)->object().find("main/UserInfo_line")->active();
  };
  const int64_t now = main->_currentTurnUserId, other = 3 - now;
  EXPECT_TRUE(lit(now) && !lit(other));
  main->ExpectPlayer(now).LostTurn();
  main->ExpectPlayer(other).GetTurn();
  EXPECT_TRUE(lit(other) && !lit(now));
}

TEST(Money, MakesPilesBesideTheStartMoney) {
  GameGlobal::Instance().RoomInfo.roomGameStart = 1000;
  const std::pair<int64_t, int> cases[] = {{-5, 0}, {9, 0}, {10, 1}, {599, 5}, {600, 6}, {5000, 6}};
  for (const auto& [money, level] : cases) EXPECT_EQ(money_control::GetMoneyLevel(money), level) << money;
  GameGlobal::DoReset();
}

}  // namespace
