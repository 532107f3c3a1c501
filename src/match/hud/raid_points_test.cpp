#include "app/test_room.h"
#include "match/hud/start_money.h"
#include "match/hud/test_hud.h"

namespace {

TEST_F(MatchHudTest, CountsThePointsOfARaid) {
  testRoom().playType = Define::PLAY_TYPE::PLAY_TYPE_GUILD_RAID_INDIVIDUAL;
  StartMoney& money = *main->object().get<StartMoney>();
  money.start(money.Play());
  const auto figure =
      world.find("MatchUIRoot/INGAME_UI_ROOT/AnchorTop/bg_turn_new/game_money_new/Table/txt_num");
  const auto points = figure->get<widget::Label>();
  EXPECT_EQ(points->text(), "0");
  main->AddGuildRaidCurrency(2'500'000);
  pass(0.3);
  EXPECT_EQ(points->text(), "1");
  pass(1.5);
  EXPECT_EQ(points->text(), "3");
}

TEST_F(MatchHudTest, KeepsTheMostPointsThatARaidCanCount) {
  main->AddGuildRaidCurrency(250'000'000);
  main->AddGuildRaidCurrency(std::numeric_limits<int64_t>::max());
  EXPECT_EQ(main->_guildRaidAchieveCurrency.get(), std::numeric_limits<int64_t>::max());
}

}  // namespace
