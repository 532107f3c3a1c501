/*
 * Puts buffs on a real block of a drawn match and reads the marker back from the digit objects
 * that are switched on. Time has to pass after each change, because the marker is hidden only once
 * its clip has ended.
 */
#include "match/board/toll_markers.h"

#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "match/core/causes.h"
#include "match/local/test_match.h"

namespace {

struct TollMarkers : DrawnMatch {};

TEST_F(TollMarkers, AMultipliedTollIsWrittenOverItsBlock) {
  BoardBlock& block = *match()->GetBlock(BoardBlock::BT_DEAL);
  const auto marker = stage->GetBlockMultiplyTollAlert(block.Id());
  ASSERT_TRUE(marker);
  // Reads the places from the thousands down to the decimal, so the active digits join up to the
  // text a player sees.
  const auto written = [&] {
    std::string text;
    for (const char* place : {"number_position", "number_position_0", "number_position_1",
                              "number_position_2", "number_dot", "number_position_3"}) {
      const auto found = marker->object().findDeep(place);
      if (std::string_view(place) == "number_dot" && found->active()) text += '.';
      for (int digit = 0; digit < 10; ++digit)
        if (const auto one = found->find("number_" + std::to_string(digit)); one && one->active())
          text += std::to_string(digit);
    }
    return text;
  };
  BUFF_INFO buff;
  buff.buffType = BUFF_TYPE::BFT_MULTIPLY_BLOCK_TOLL;
  buff.isImmortal = true;
  buff.remainTurnCount = -1;
  // The values cover a decimal, a whole number, a half rounded to even, a decimal without room,
  // and a factor of 1 that the immortal buff still shows.
  for (const auto& [value, text] :
       {std::pair{2.5, "2.5"}, {2.0, "2"}, {12.25, "12.2"}, {120.5, "120"}, {1.0, "1"}}) {
    buff.value = value;
    // The first value adds the buff and later ones modify it, so the number changes while it is
    // up.
    if (block.GetBuffControl().GetBuffByType(buff.buffType))
      block.GetBuffControl().ModifyBuff(buff);
    else
      block.GetBuffControl().AddBuff(buff);
    pass(0.6);
    EXPECT_TRUE(marker->object().active());
    EXPECT_EQ(written(), text);
  }
  block.GetBuffControl().RemoveBuff(buff.buffType);
  pass(0.6);
  EXPECT_FALSE(marker->object().active());
  // The copy keeps the value 1.0, so the factor gives no reason for a number and the cause alone
  // decides.
  BUFF_INFO limited = buff;
  limited.isImmortal = false;
  for (const auto& [causeType, isTold] : {std::pair{cause::none, false}, {cause::winterTollUp, true}}) {
    limited.causeType = causeType;
    block.GetBuffControl().AddBuff(limited);
    pass(0.6);
    EXPECT_EQ(marker->object().active(), isTold) << causeType;
    block.GetBuffControl().RemoveBuff(limited.buffType);
    pass(0.6);
  }

  // With an owner the factor itself counts: 2 percent rounds to 1 and stays hidden, while 20
  // percent gives 1.2.
  block.SetOwnerAndGrade(1, 1, false, -1);
  buff.buffType = BUFF_TYPE::BFT_INCREASE_TOLL_BY_MOON;
  for (const auto& [percent, isTold] : {std::pair{2, false}, {20, true}}) {
    buff.value = percent;
    block.GetBuffControl().AddBuff(buff);
    pass(0.6);
    EXPECT_EQ(marker->object().active(), isTold) << percent;
    block.GetBuffControl().RemoveBuff(buff.buffType);
  }
}

}  // namespace
