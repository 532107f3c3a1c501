#include "match/core/player.h"

#include "app/test_room.h"
#include "data/records/effect_types.h"
#include "data/records/match_player.h"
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
  EXPECT_THAT(told, ElementsAre(-100, -300));
  EXPECT_EQ(player(2).PlayMoney, 500);

  player(1).GetMoneyFromVey(0, 200);  // a loan
  EXPECT_EQ(player(1).PlayMoney, 200);
  EXPECT_EQ(player(1).VeyMoney, 500);
  testRoom().playType = Define::PLAY_TYPE::PLAY_TYPE_AI_2;  // costs nothing there
  player(1).GetMoneyFromVey(0, 200);
  EXPECT_EQ(player(1).VeyMoney, 500);
}

TEST_F(PlayerTest, ABuffThatASnapshotTellsHasAllItsValues) {
  USER_PLAY_INFO told = player(1).PlayInfo();
  told._buffInfo.front() = {._buffType = BUFF_TYPE::BFT_TRICKSTAR,
                            ._buffValue = 3,
                            ._causeType = -1,
                            ._additionalData = 4,
                            ._additionalData2 = 5};
  player(1).SetPlayerInfo(told);
  const BUFF_INFO& buff = player(1).GetBuffInfo();
  EXPECT_THAT((std::vector{buff.value, buff.additionalData, buff.additionalData2}), ElementsAre(3, 4, 5));
}

TEST_F(PlayerTest, AnEnchantmentIsForgottenWithItsAbility) {
  USER_PLAY_INFO told = player(1).PlayInfo();
  player(1).AbilityBuffType = told._abilityBuffType = 6;
  player(1).AbilityBuffEnchantID = 3;
  player(1).SetPlayerInfo(told);
  EXPECT_EQ(player(1).AbilityBuffEnchantID, 3);
  told._abilityBuffType = 9;  // another one has come while the player was away
  player(1).SetPlayerInfo(told);
  EXPECT_EQ(player(1).AbilityBuffEnchantID, -1);
}

}  // namespace
