#include "data/records/skill_type.h"
#include "data/tables/test_rows.h"
#include "match/cards/test_hand.h"
#include "match/core/test_model.h"

namespace {

using HeldCards = HandOfCards;
using CardsOnASmallBoard = MatchModel;

TEST_F(HeldCards, SomeCardsNameAnOpponentOrASum) {
  rowOf(4).type = rowOf(9).type = SKILL_TYPE::ST_VETERAN_PREDATOR;
  rowOf(9).scriptListWhenUseSkill = parseScripts("sel(enemy,char,furthest)");
  rowOf(24).scriptListWhenUseSkill = parseScripts("chargeshot(3)");
  sitDown(
      "room seats=4 teams=1\nseat 2 _currentBlockId=1\nseat 3 _currentBlockId=7\nseat 4 _currentBlockId=22\n"
      "block 1 owner=3\nblock 2 owner=3 grade=2");
  myTurn();
  const auto live = [&](size_t place) { return *card(place).card().parameter.dynamicInfo; };
  EXPECT_EQ(std::pair(live(0).targetPlayerId, live(0).targetValue), std::pair(int64_t{4}, 2));
  EXPECT_EQ(std::pair(live(1).targetPlayerId, live(1).targetValue), std::pair(int64_t{3}, 7));
  play("UPDATE_PLAY_INFO_RECENT_ARRIVE_CITYS playerID=1 arriveCitys=1,2,-1,1,1");
  EXPECT_EQ(live(2).chargeShotValue,
            main().GetBlockCurrentToll(&block(1)) + main().GetBlockCurrentToll(&block(2)));
}

TEST_F(CardsOnASmallBoard, APredatorKnowsItsWayOffABranch) {
  edit(*HeldCard{4}.row()).type = SKILL_TYPE::ST_VETERAN_PREDATOR;
  player(1).EquipInfo().skillList.skillList[0].iteminfo_skill_ID = 4;
  auto& cards = handOf(main, 1).cards;
  cards = {std::make_shared<HeldCard>(HeldCard{.skillId = 4})};
  for (const auto& [mine, other] : {std::pair(9, 6), std::pair(6, 9)}) {  // by way of block 5
    player(1).OverwriteCurrentBlock(mine);
    player(2).OverwriteCurrentBlock(other);
    aimVeteranPredators(main, player(1));
    EXPECT_EQ(cards[0]->parameter.dynamicInfo->targetValue, 2) << mine;
  }
}

}  // namespace
