#include "match/core/player.h"

#include "match/core/test_model.h"

namespace {

using testing::ElementsAre;
using PlayerTest = MatchModel;

TEST_F(PlayerTest, ReserveCoversWhatTheMoneyCannot) {
  std::vector<int64_t> told;
  const auto listening = player(1).msgUpdateMoney.listen(
      [&](const Player&, int64_t money, int64_t vey, bool) { told = {money, vey}; });
  player(1).PayToll(player(2), 100, 100, 400, 0);
  EXPECT_EQ(player(1).PlayMoney, 0);
  EXPECT_EQ(player(1).VeyMoney, 700);
  EXPECT_THAT(told, ElementsAre(-400, -300));
  EXPECT_EQ(player(2).PlayMoney, 500);

  player(1).GetMoneyFromVey(0, 200);  // a loan
  EXPECT_EQ(player(1).PlayMoney, 200);
  EXPECT_EQ(player(1).VeyMoney, 500);
  global().RoomInfo.playType = Define::PLAY_TYPE::PLAY_TYPE_AI_2;  // costs nothing there
  player(1).GetMoneyFromVey(0, 200);
  EXPECT_EQ(player(1).VeyMoney, 500);
}

}  // namespace
