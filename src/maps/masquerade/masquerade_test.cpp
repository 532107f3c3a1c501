#include "maps/masquerade/masquerade_model.h"
#include "match/script/test_script.h"
#include "text/string_manager.h"

namespace {

using MaskedBall = ScriptedMatch;

TEST_F(MaskedBall, APickThatFitsNothingLeavesTheCardsAndTheNextCanBeMade) {
  StringManager::Instance().LoadData("kr", true);
  begin(
      "room seats=2 mapID=139\nSTART_MASQUERADE playerID=1 conditionIds=1,2,3,4 abilityIds=119,120,121,122 "
      "secondPlayerID=2 thirdPlayerID=1 fourthPlayerID=2\n"
      "STATE_MASQUERADE playerID=2 turn=2 selectedConditionId=2 selectedAbilityId=119");
  expectError("player 1 has no mask 2");
  play(
      "STATE_MASQUERADE playerID=1 turn=3 abilityinfoIndex=2 selectedConditionId=1\n"
      "SELECT_MASQUERADE playerID=1 turn=77 canSelectCondition=1 waitTime=now+9000\nwait 1.2");
  picture("korean");
  EXPECT_FALSE(main().state<MasqueradeModel>().offers[MasqueradeModel::condition].cards[0].isSelected);
  EXPECT_TRUE(shown("condition_list_group", "card_1/card/img_arrow"));
  EXPECT_FALSE(shown("effect_list_group", "card_2/card/img_arrow"));
}

}  // namespace
