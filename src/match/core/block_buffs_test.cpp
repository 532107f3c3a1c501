/*
 * Checks through the match's turn count that buffs on a block end in the turns of those who caused
 * them.
 */
#include "match/core/block_buffs.h"

#include "match/core/test_model.h"

namespace {

using testing::ElementsAre;
using BlockBuffs = MatchModel;

TEST_F(BlockBuffs, BuffsCountDownWithTheTurnsOfWhoCausedThem) {
  blockBuff_control& buffs = block(1).GetBuffControl();
  const auto types = [&] {
    std::vector<int32_t> all;
    for (const BUFF_INFO& buff : buffs._attachedBuffInfoList) all.push_back(buff.buffType);
    return all;
  };
  for (const auto& [type, trigger, turns] : {std::tuple{4, 1, 1}, {9, 2, 1}, {7, 1, -1}}) {
    BUFF_INFO buff;
    buff.buffType = type;
    buff.triggerPlayerId = trigger;
    buff.remainTurnCount = turns;
    buffs.AddBuff(buff);
  }
  // Player 1's buff outlasts this call and is gone after the next one, for player 2, whose own
  // buff goes one call later. The buff with -1 stays.
  main.CalcBuffTurnCount(1, 1);
  EXPECT_THAT(types(), ElementsAre(4, 9, 7));
  main.CalcBuffTurnCount(2, 1);
  EXPECT_THAT(types(), ElementsAre(9, 7));
  main.CalcBuffTurnCount(1, 2);
  EXPECT_THAT(types(), ElementsAre(7));
}

}  // namespace
