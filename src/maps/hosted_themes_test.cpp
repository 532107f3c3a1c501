// The stand-in server knows no theme's rules, but lets the themes' maps be played by the plain rules.
#include "app/game_global.h"
#include "data/records/rows_map.h"
#include "maps/shared/theme_button.h"
#include "match/core/ingame_main.h"
#include "match/core/turn_dice.h"
#include "match/entry/match_making.h"
#include "match/local/chance_player.h"
#include "testing/playing.h"

namespace {

struct HostedThemes : Playing, testing::WithParamInterface<int32_t> {};

TEST_P(HostedThemes, AreShownWholeAndPlayed) {
  NetworkProcess::Send_CG_AUTO_MATCH(Define::PLAY_TYPE::PLAY_TYPE_AI_2, GetParam());
  engine::Ref<ingame_main> main;
  waitUntil([&] { return (main = world().findComponent<ingame_main>()) && main->_isLoadEnd; }, 30);
  ASSERT_EQ(global().RoomInfo.mapID, GetParam());
  waitUntil([&] { return mayStillRoll(*main); }, 60);
  if (const auto button = world().findComponent<ThemeButton>())
    EXPECT_FALSE(button->isOn()) << "the server would refuse its use";
  main->object().add<ChancePlayer>().Init(*main, 3);
  const int32_t rounds = main->MapLogicInfo().battleTotalCycle;
  waitUntil([&] { return main->_remainedCycle == rounds - 2; }, 120);
}
INSTANTIATE_TEST_SUITE_P(Some, HostedThemes, testing::Values(127, 141, 144, 155, 156, 158, 161));

}  // namespace
