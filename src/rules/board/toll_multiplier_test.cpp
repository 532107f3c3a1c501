#include "rules/board/toll_multiplier.h"

#include <gtest/gtest.h>

#include "data/records/effect_types.h"
#include "data/records/rows_map.h"

namespace {

TEST(TollMultiplier, WhatTheBuffsMakeOfAToll) {
  struct Buff {
    int32_t type;
    double value;
    int32_t additional = 0;
  };
  struct Case {
    std::vector<Buff> buffs;
    double expected;
  };
  using T = BUFF_TYPE;
  for (const Case& one : std::vector<Case>{
           {{}, 1},
           {{{T::BFT_INCREASE_BLOCK_TOLL, 50}, {T::BFT_COLOR_MONOPOLY, 2}}, 3},
           {{{T::BFT_COLOR_MONOPOLY, 2}, {T::BFT_LM_COLOR_MONOPOLY, 3}}, 3},
           {{{T::BFT_MULTIPLY_BLOCK_TOLL, 2000}}, 999},
           {{{T::BFT_MULTIPLY_BLOCK_TOLL, 2000}, {T::BFT_INCREASE_TOLL_UNLIMIT, 1, 1500}}, 1500},
           {{{T::BFT_MULTIPLY_BLOCK_TOLL, 50}, {T::BFT_GR4_TOLL_100_LIMIT, 3, 100}}, 100},
           {{{T::BFT_MECHANIC_PANDA, 1}}, 0},
           {{{T::BFT_MECHANIC_PANDA, 1}, {T::BFT_LM_DEFENSE_BLOCK_TOLL_TARGET, 1}}, 1},
           {{{T::BFT_MULTIPLY_BLOCK_TOLL, 4}, {T::BFT_BLOCK_TOLL_MULTIPLY_DECREASE, 25}}, 1}}) {
    std::vector<BUFF_INFO> buffs;
    std::string types;
    for (const Buff& buff : one.buffs) {
      buffs.emplace_back();
      buffs.back().buffType = buff.type;
      buffs.back().value = buff.value;
      buffs.back().additionalData = buff.additional;
      types += std::to_string(buff.type) + ' ';
    }
    EXPECT_DOUBLE_EQ(tollMultiplier(buffs), one.expected) << "buffs of the types " << types;
  }
}

}  // namespace
