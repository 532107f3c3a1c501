#include "match/buffs/test_buffs.h"
#include "match/pieces/buff_effect_control.h"

namespace {

using enum BUFF_TYPE::Type;
using testing::ElementsAre;
using text::format;

TEST_F(Buffs, ABuffThatIsTakenAwayAtOnceLeavesNoNumber) {
  begin("room seats=2\nblock 7 owner=2 grade=1");
  const auto number = [this] { return stage().GetRegion(7)->findDeep("INGAME_EFFECT_MULTIPLE_PRICE"); };
  play(add(7, BFT_INCREASE_BLOCK_TOLL, 300060));
  pass(4);
  EXPECT_TRUE(number()->active());
  play(remove(7, BFT_INCREASE_BLOCK_TOLL));
  pass(2);
  EXPECT_FALSE(number()->active());
  play(add(7, BFT_INCREASE_BLOCK_TOLL, 300060) + remove(7, BFT_INCREASE_BLOCK_TOLL));
  pass(4);
  EXPECT_FALSE(number()->active());
}

TEST_F(Buffs, BubblesIceAndSwordsGoInTheirOwnWays) {
  begin(add(2, BFT_AQUA_BUBBLE) + "wait 1");
  send("REMOVE_BUFF_FROM_BLOCK blockID=2 buffType=551 targetBlock=22");
  std::vector<int32_t> splashed;
  passUntil([&] {
    for (const auto& one : main()._blocks)
      if (stage().GetBlockEffect(one->Id())->CurBuffEffect() && !std::ranges::count(splashed, one->Id()))
        splashed.push_back(one->Id());
    return script->isDone();
  });
  EXPECT_THAT(splashed, ElementsAre(2, 1, 0, 23, 22));
  EXPECT_FALSE(shown("BUBBLE"));

  play(add(4, BFT_ICE) + add(5, BFT_PIRATE_KNIFE) +
       "anew\nREMOVE_BUFF_FROM_BLOCK blockID=4 buffType=573 causeType=930573");
  EXPECT_TRUE(shown("eff_skill_Frost"));
  play(remove(4, BFT_ICE));
  EXPECT_TRUE(shown("eff_skill_Frost_Post") && !shown("eff_skill_Frost"));
  EXPECT_THAT(marked(BFT_PIRATE_KNIFE, "eff_roulette_sword3"), ElementsAre(5));
  play(remove(5, BFT_PIRATE_KNIFE));
  EXPECT_FALSE(shown("eff_roulette_sword3"));
}

TEST_F(Buffs, TheBubbleAndTheIceOfWhoIsOutGoWithTheirCities) {
  begin("room seats=4\nblock 4 owner=2 grade=2\nblock 5 owner=2 grade=2\n" + add(4, BFT_AQUA_BUBBLE) +
        add(5, BFT_ICE) + "wait 1\nanew");
  ASSERT_TRUE(shown("BUBBLE") && shown("eff_skill_Frost") && shown("INGAME_ALERT_TURNCOUNT_BUBBLE"));
  play("BANKRUPT playerID=2\nwait 4");
  EXPECT_FALSE(shown("BUBBLE") || shown("eff_skill_Frost") || shown("INGAME_ALERT_TURNCOUNT_BUBBLE"));
}

TEST_F(Buffs, AFactorThatNeedsNoBuffIsAlsoShownAnew) {
  begin(
      "seat 2 blockEnhanceInfo[0].blockId=4 blockEnhanceInfo[0].level=5 "
      "blockEnhanceInfo[0].blockAbilityId=3\n"
      "GET_BLOCK playerID=2 blockID=4 grade=2\nwait 3");
  ASSERT_TRUE(shown("INGAME_EFFECT_MULTIPLE_PRICE"));
  play("anew");
  EXPECT_TRUE(shown("INGAME_EFFECT_MULTIPLE_PRICE"));
}

TEST_F(Buffs, TheBetsOfAHouseCardLandOnceAndAreNeverLost) {
  begin("block 1 owner=2 grade=1\nblock 2 owner=2 grade=1\nblock 4 owner=2 grade=1");
  const auto bet = [](int32_t id, int value) {
    return format(
        "ADD_BUFF_TO_BLOCK blockID={0} buffType=1 causeType=248 buffValue={1} triggerPlayerID=2 "
        "turnCount=-1\n",
        id, value);
  };
  const auto count = [&](int32_t id) { return block(id).GetBuffControl()._attachedBuffInfoList.size(); };
  send(bet(1, 1) + bet(2, 1));
  pass(1);
  EXPECT_EQ(count(1) + count(2), 0u);
  send(bet(4, 3));
  pass(0.2);
  EXPECT_TRUE(shown("eff_skill_StealNumbers_01"));
  settle();
  EXPECT_THAT((std::vector{count(1), count(2), count(4)}), ElementsAre(1, 1, 1));
  play(bet(1, 1));  // a bet that no others follow lands too
  EXPECT_EQ(count(1), 2u);
}

TEST_F(Buffs, ABlizzardIsThereUntilItEndsAlsoAfterComingBack) {
  begin("block 1 owner=2 grade=1\nADD_BUFF_TO_CHAR playerID=2 targetPlayerID=2 buffType=92");
  ASSERT_TRUE(shown("eff_icecity_blizzardice"));
  play("snapshot");
  EXPECT_TRUE(shown("eff_icecity_blizzardice"));
  play("REMOVE_BUFF_FROM_CHAR playerID=2 targetPlayerID=2 buffType=92 buffSlotNum=1");
  EXPECT_FALSE(shown("eff_icecity_blizzardice"));
  play("anew");
  EXPECT_FALSE(shown("eff_icecity_blizzardice"));
}

TEST_F(Buffs, ANumberThatAMapPutsOnAFreeCityStaysAsLongAsItsBuff) {
  begin("room seats=2");
  const auto isShown = [this] {
    pass(3);
    return stage().GetRegion(7)->findDeep("INGAME_EFFECT_MULTIPLE_PRICE")->active();
  };
  play(add(7, BFT_INCREASE_TOLL_MAX_SIGN, -1, 5));
  EXPECT_TRUE(isShown());
  play("GIVE_TURN playerID=1 toId=2 remainedCycle=20 diceNum=2");
  EXPECT_TRUE(isShown());
  play("anew");
  EXPECT_TRUE(isShown());
  play(remove(7, BFT_INCREASE_TOLL_MAX_SIGN));
  EXPECT_FALSE(isShown());
}

}  // namespace
