#include "match/script/test_script.h"

namespace {

using Abilities = ScriptedMatch;

TEST_F(Abilities, ACharactersAbilityHasAllThatRaisesIt) {
  constexpr int32_t diceControl = 6, unknown = 9;
  begin(R"(room views=0
           seat 1 character.grade=1 character.exp=0
           seat 2 character.iteminfo_char_ID=1 character.exp=99999 _itemAdditionalValue._abilityStackRate=50 _abilityBuffType=6 _abilityBuffValue=7 guildEmblemLevel=2 guildEmblemID=0,1,1)");
  EXPECT_EQ(main().GetCharAbilityValue(1, diceControl, true, true, true), 28);  // 46 % of 60 at level 1
  EXPECT_EQ(main().GetCharAbilityValue(2, diceControl, false, true, true), 60 + 30 + 3);  // one emblem counts
  EXPECT_EQ(main().GetCharAbilityValue(2, diceControl, true, true, true), 60 + 30 + 3 + 7);
  player(2).AbilityBuffType = unknown;
  EXPECT_EQ(main().GetCharAbilityValue(2, unknown, true, true, true), 0);
  player(1).AbilityBuffType = diceControl;
  for (const auto& [buff, value] : {std::pair{-500, 1}, {5000, 1000}, {-28, 0}}) {
    player(1).AbilityBuffValue = buff;
    EXPECT_EQ(main().GetCharAbilityValue(1, diceControl, true, true, true), value);
  }
  EXPECT_EQ(main().GetCharAbilityValue(7, diceControl, true, true, true), 0);
}

}  // namespace
