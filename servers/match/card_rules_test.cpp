#include "servers/match/card_rules.h"

#include <gmock/gmock.h>

#include <numeric>

#include "data/records/pet_records.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "net/messages/match_cards.h"
#include "servers/match/computer_player.h"

namespace servers {
namespace {

using testing::ElementsAre;
enum Card : int32_t {
  gift = 1,
  walk,
  backstep,
  push,
  paint,
  storm,
  shield,
  steadyHand,
  marketDay,
  magpie = 14
};

// 1 against 2, on the first map: cities 1, 2, 4 and 5 are of one colour.
struct PlayingCards : testing::Test, CardRules {
  void begin(const std::vector<int32_t>& deck) {
    DataManager::get().LoadData();
    const auto board = engine::assets::bytes("Map_Data/world_map", "json");
    LoadMap(std::string(board->begin(), board->end()));
    sitDown(
        {{.id = 1, .vey = 1'000'000'000, .money = purse}, {.id = 2, .vey = 1'000'000'000, .money = purse}},
        {.map = tables().GetMapLogicInfo(1)});
    USER_EQUIP_ITEM_SKILL_LIST equipped;
    for (size_t slot = 0; slot < deck.size(); ++slot)
      equipped.skillList.at(slot).iteminfo_skill_ID = deck[slot];
    deal(1, equipped), deal(2, equipped);
    giveFirstTurn();
  }
  void own(int64_t owner, int32_t blockId) {
    blockAt(blockId).SetOwner(owner);
    blockAt(blockId).SetGrade(1);
  }
  bool use(int64_t sender, int32_t index, int32_t card, Aim aim = {}) {
    P_CG_USE_SKILLCARD request;
    request.skillIndex = index;
    request.skillID = card;
    request.targetBlockID = aim.blockId;
    request.targetPlayerID = aim.playerId;
    return useCard(sender, request);
  }
  void passTurns(int count) {
    for (int turn = 0; turn < count; ++turn) {
      skipTurn();
      NextTurn();
    }
  }
  std::vector<int32_t> hand(int64_t id) const {
    std::vector<int32_t> ids;
    for (const auto& card : handOf(id)) ids.push_back(card.iteminfo_skill_ID);
    return ids;
  }
  int64_t bettingFee(const Block&, int32_t) const override { return INT64_MAX / 100; }
  void tell(std::unique_ptr<PACKET_GAME_BASE> message) override {
    if (message->type == P_GC_USE_SKILLCARD::ID) results.push_back(message->as<P_GC_USE_SKILLCARD>().result);
    if (message->type == P_GC_SKILL_STATE::ID) states = message->as<P_GC_SKILL_STATE>().useRestriction;
  }
  int32_t draw(int32_t count) override {
    return static_cast<int32_t>((chance = chance * 48271 % 2147483647) % count);
  }

  static constexpr int64_t purse = 10'000'000;
  int64_t chance = 1;
  std::vector<int32_t> results;
  std::array<int32_t, 4> states{};
};

TEST_F(PlayingCards, AUseIsCheckedForTurnSlotCardAndTargetAndAlwaysAnswered) {
  begin({paint, gift, storm});
  EXPECT_THAT(states, ElementsAre(nothingToAimAt, SUT_ENABLE_USE, nothingToAimAt, SUT_MY_TURN));
  own(1, 1), own(2, 2);
  use(2, 1, gift), use(1, 7, gift), use(1, -1, gift), use(1, 0, gift);
  use(1, 0, paint, {.blockId = 2}), use(1, 0, paint, {.blockId = 99}), use(1, 0, paint);
  EXPECT_THAT(results, testing::AllOf(testing::SizeIs(7), testing::Each(2)));

  EXPECT_TRUE(use(1, 0, paint, {.blockId = 1}));
  EXPECT_EQ(Board()[1].GetGrade(), 2);
  EXPECT_THAT(hand(1), ElementsAre(gift, storm));
  EXPECT_EQ(states[0], SUT_ALEADY_USE_SKILL);
  EXPECT_FALSE(use(1, 0, gift));
  EXPECT_EQ(waiting(), Waiting::roll);
}

TEST_F(PlayingCards, WhatWouldChangeNothingCostsNoCard) {
  begin({paint});
  own(1, 1), own(1, 2);
  blockAt(2).SetGrade(Board()[2].highestGrade());
  EXPECT_FALSE(use(1, 0, paint, {.blockId = 2}));
  EXPECT_THAT(hand(1), ElementsAre(paint));
  EXPECT_TRUE(use(1, 0, paint, {.blockId = 1}));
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

TEST_F(PlayingCards, BuffsChangeTollsForTheirTurns) {
  begin({marketDay, shield});
  own(1, 4), own(1, 5), own(2, 2);
  const int64_t plain = Board()[4].CurrentToll();
  use(1, 0, marketDay, {.blockId = 1});
  EXPECT_EQ(Board()[5].CurrentToll(), plain * 13 / 10);
  EXPECT_EQ(Board()[2].CurrentToll(), plain);
  passTurns(1);
  use(2, 1, shield);
  diceNum1 = 1, diceNum2 = 3;
  ThrowDice();
  EXPECT_EQ(infoOf(2)._playMoney, purse - plain * 13 / 20);
  passTurns(2);
  EXPECT_GT(Board()[5].CurrentToll(), plain);
  EXPECT_EQ(tollDiscountOf(2), 50);
  passTurns(1);
  EXPECT_EQ(Board()[5].CurrentToll(), plain);
  EXPECT_EQ(tollDiscountOf(2), 0);
}

TEST_F(PlayingCards, TheftLeavesSomething) {
  begin({magpie});
  infoOf(2)._playMoney = 100;
  use(1, 0, magpie, {.playerId = 2});
  EXPECT_EQ(infoOf(2)._playMoney, 50);
  EXPECT_EQ(infoOf(1)._playMoney, purse + 50);
}

TEST_F(PlayingCards, TheComputerSpendsOnlyWhatItMay) {
  begin({magpie});
  decideAsComputer(*this, {.autoBuyout = true, .autoLoan = true});
  EXPECT_EQ(infoOf(2)._playMoney, purse);
  EXPECT_NE(waiting(), Waiting::roll) << "it has thrown all the same";

  begin({magpie});
  decideAsComputer(*this);
  EXPECT_LT(infoOf(2)._playMoney, purse);
}

struct EverySampleDeck : PlayingCards, testing::WithParamInterface<int32_t> {};
INSTANTIATE_TEST_SUITE_P(PlayingCards, EverySampleDeck, testing::Range(1, 42, 6));

TEST_P(EverySampleDeck, IsPlayedByTheComputerWithoutARefusal) {
  std::vector<int32_t> deck(6);
  std::iota(deck.begin(), deck.end(), GetParam());
  begin(deck);
  for (const int32_t card : deck) EXPECT_TRUE(CardScript::of(card)) << card;
  for (int step = 0; step < 2000 && !IsOver(); ++step) {
    if (waiting() == Waiting::nextTurn)
      NextTurn();
    else
      decideAsComputer(*this);
  }
  EXPECT_TRUE(IsOver());
  EXPECT_THAT(results, testing::AllOf(testing::SizeIs(testing::Gt(2)), testing::Each(0)));
}

}  // namespace
}  // namespace servers
