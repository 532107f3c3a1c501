#include "servers/match/card_rules.h"

#include "data/records/pet_records.h"
#include "net/messages/match_snapshot.h"
#include "servers/match/test_cards.h"

namespace servers {
namespace {

using testing::ElementsAre;

TEST_F(PlayingCards, AUseIsCheckedForTurnSlotCardAndTargetAndAlwaysAnswered) {
  begin({paint, gift, storm});
  EXPECT_THAT(states, ElementsAre(nothingToAimAt, SUT_ENABLE_USE, nothingToAimAt, SUT_MY_TURN));
  own(1, 1);
  own(2, 2);
  use(2, 1, gift);
  use(1, 7, gift);
  use(1, -1, gift);
  use(1, 0, gift);
  use(1, 0, paint, {.blockId = 2});
  use(1, 0, paint, {.blockId = 99});
  use(1, 0, paint);
  EXPECT_THAT(results,
              testing::AllOf(testing::SizeIs(7), testing::Each(P_GC_USE_SKILLCARD::Result::RC_ERROR)));

  EXPECT_TRUE(use(1, 0, paint, {.blockId = 1}));
  EXPECT_EQ(Board()[1].GetGrade(), 2);
  EXPECT_THAT(hand(1), ElementsAre(gift, storm));
  EXPECT_EQ(states[0], SUT_ALEADY_USE_SKILL);
  EXPECT_FALSE(use(1, 0, gift));
  EXPECT_EQ(waiting(), Waiting::roll);
}

TEST_F(PlayingCards, WhatWouldChangeNothingCostsNoCard) {
  begin({paint});
  own(1, 1);
  own(1, 2);
  blockAt(2).SetGrade(Board()[2].highestGrade());
  EXPECT_FALSE(use(1, 0, paint, {.blockId = 2}));
  EXPECT_THAT(hand(1), ElementsAre(paint));
  EXPECT_TRUE(use(1, 0, paint, {.blockId = 1}));
}

TEST_F(PlayingCards, AGoldenRainTransformsInTheLastRoundsAndPaysMore) {
  begin({goldRain, goldRain});
  EXPECT_TRUE(use(1, 0, goldRain));
  const int64_t before = infoOf(1)._playMoney;
  EXPECT_EQ(before, 2 * purse);
  while (GameCycle() > roundsOfTransformation || CurrentPlayerID() != 1) passTurns(1);
  EXPECT_TRUE(use(1, 0, goldRain));
  EXPECT_EQ(infoOf(1)._playMoney, before + purse * 3 / 2);
}

TEST_F(PlayingCards, APetSpeaksOnceInATurnUntilItIsTired) {
  begin({gift});
  USER_PET_INFO pet;
  pet.stamina = 22;
  pet.onTriggerAbilityIds = {1, 2, 3};
  EXPECT_EQ(speak(2, pet, 1), 0) << "it is not their turn";
  EXPECT_EQ(speak(1, pet, 1), 10);
  EXPECT_EQ(waiting(), Waiting::roll);
  EXPECT_EQ(speak(1, pet, 2), 0);
  passTurns(2);
  EXPECT_EQ(speak(1, pet, 2), 12) << "all that it has left";
  EXPECT_EQ(infoOf(2)._currentBlockId, 23);
  passTurns(2);
  EXPECT_EQ(speak(1, pet, 0), 0);
}

TEST_F(PlayingCards, APetThatCantHelpStaysSilent) {
  constexpr int32_t moveOn = 1, lessToll = 2;
  begin({raincoat});
  USER_PET_INFO pet;
  pet.stamina = 100;
  pet.onTriggerAbilityIds = {moveOn, lessToll};
  infoOf(1)._prisonRemainedCount = 2;
  EXPECT_EQ(speak(1, pet, 0), 0);
  EXPECT_TRUE(use(1, 0, raincoat));
  EXPECT_EQ(speak(1, pet, 1), 0) << "the card protects better";
  EXPECT_EQ(waiting(), Waiting::roll);
}

TEST_F(PlayingCards, AFourthCardWaitsForADiscard) {
  begin({gift, walk, push, paint});
  passTurns(2 * (roundsBetweenDraws - 1));
  ASSERT_EQ(waiting(), Waiting::discard);
  EXPECT_FALSE(use(1, 0, gift));
  EXPECT_FALSE(discard(2, 0));
  EXPECT_TRUE(discard(1, 1));
  EXPECT_THAT(hand(1), ElementsAre(gift, push, paint));
  EXPECT_EQ(waiting(), Waiting::roll);
}

TEST_F(PlayingCards, AMoveTakesTheThrowsPlaceAndAPushDoesNot) {
  begin({push, steadyHand});
  use(1, 0, push, {.playerId = 2});
  EXPECT_EQ(infoOf(2)._currentBlockId, 22);
  EXPECT_EQ(Board()[22].GetOwner(), -1);
  EXPECT_EQ(waiting(), Waiting::roll);
  passTurns(2);
  EXPECT_FALSE(use(1, 0, steadyHand, {.blockId = 4}));
  EXPECT_TRUE(use(1, 0, steadyHand, {.blockId = 2}));
  EXPECT_EQ(Board()[2].GetOwner(), 1);
  EXPECT_EQ(waiting(), Waiting::nextTurn);
}

TEST_F(PlayingCards, GoingAheadCountsLapsAndJumpingDoesNot) {
  begin({steadyHand, portal, steadyHand});
  own(1, 1);
  const auto goes = [&](int32_t card, int32_t from, int32_t to) {
    infoOf(1)._currentBlockId = from;
    const int32_t before = Board()[1].GetGrade();
    EXPECT_TRUE(use(1, 0, card, {.blockId = to}));
    EXPECT_EQ(infoOf(1)._currentBlockId, to);
    passTurns(2);
    return Board()[1].GetGrade() - before;
  };
  EXPECT_EQ(goes(steadyHand, 22, 0), 1) << "onto the start";
  EXPECT_EQ(goes(portal, 22, 0), 0);
  EXPECT_EQ(goes(steadyHand, 22, 1), 1) << "past it";
}

TEST_F(PlayingCards, BuffsChangeTollsForTheirTurns) {
  begin({marketDay, shield});
  own(1, 4);
  own(1, 5);
  own(2, 2);
  const int64_t plain = Board()[4].CurrentToll();
  use(1, 0, marketDay, {.blockId = 1});
  EXPECT_EQ(Board()[5].CurrentToll(), plain * 120 / 100);
  EXPECT_EQ(Board()[2].CurrentToll(), plain);
  passTurns(1);
  use(2, 1, shield);
  diceNum1 = 1;
  diceNum2 = 3;
  ThrowDice();
  EXPECT_EQ(infoOf(2)._playMoney, purse - plain * 120 / 200);
  passTurns(2);
  EXPECT_GT(Board()[5].CurrentToll(), plain);
  EXPECT_EQ(tollDiscountOf(2), 50);
  passTurns(1);
  EXPECT_EQ(Board()[5].CurrentToll(), plain);
  EXPECT_EQ(tollDiscountOf(2), 0);
}

TEST_F(PlayingCards, SomeGrowWithEachRoundInTheHand) {
  begin({marketDay, marketDay});
  own(1, 4);
  const int64_t plain = Board()[4].CurrentToll();
  passTurns(2);
  EXPECT_EQ(snapshotFor(1).mySkillStartTurnEnchance[0], GameCycle() + 1);
  use(1, 0, marketDay, {.blockId = 4});
  EXPECT_EQ(Board()[4].CurrentToll(), plain * 140 / 100);
  passTurns(8);
  use(1, 0, marketDay, {.blockId = 4});
  EXPECT_EQ(Board()[4].CurrentToll(), plain * 160 / 100) << "at most three times as strong";
}

TEST_F(PlayingCards, ACityKeepsItsBuffWithANewOwnerAndLosesItWithout) {
  begin({marketDay});
  own(1, 4);
  own(1, 5);
  const int64_t plain = Board()[4].CurrentToll();
  use(1, 0, marketDay, {.blockId = 1});
  passTurns(1);
  takeOver(4);
  EXPECT_GT(Board()[4].CurrentToll(), plain) << "as players see it";
  blockAt(4).Abandon();
  blockAt(4).SetOwner(1);
  blockAt(4).SetGrade(1);
  EXPECT_EQ(Board()[4].CurrentToll(), plain);
}

TEST_F(PlayingCards, TheftLeavesSomething) {
  begin({magpie});
  infoOf(2)._playMoney = 100;
  use(1, 0, magpie, {.playerId = 2});
  EXPECT_EQ(infoOf(2)._playMoney, 50);
  EXPECT_EQ(infoOf(1)._playMoney, purse + 50);
}

TEST_F(PlayingCards, TheftLeavesABossItsMoneyWithoutAnEnd) {
  begin({magpie});
  infoOf(2)._isInfinityMoney = true;
  use(1, 0, magpie, {.playerId = 2});
  EXPECT_EQ(infoOf(2)._playMoney, purse);
  EXPECT_GT(infoOf(1)._playMoney, purse);
}

}  // namespace
}  // namespace servers
