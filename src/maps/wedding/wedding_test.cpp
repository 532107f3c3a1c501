/*
 * Plays scripted messages into a match without views and checks the wedding's model: where the
 * guide marks lie, when an announced take happens, and how the count runs down over throws and
 * missed turns.
 */
#include "maps/wedding/wedding_model.h"
#include "match/script/test_script.h"
#include "text/format.h"

namespace {

using Wedding = ScriptedMatch;

TEST_F(Wedding, TheGuideShowsWhereTheBouquetChangesHands) {
  begin("room seats=4 teams=1 mapID=148 views=0");
  for (const auto& [playerID, block] : {std::pair(2, 20), {3, 4}, {4, 5}})
    play(text::format("MOVE_FORWARD playerID={0} step={1} fakeStep={1} causeType=-1", playerID, block));
  constexpr int32_t good = 211, bad = 221;
  struct Case {
    int32_t ability;
    int64_t holder;
    std::vector<int32_t> blocks;
  };
  WeddingModel& model = main().state<WeddingModel>();
  // Players 3 and 4 are the opponents: from block 4 come 5, 6 and 7, and from block 5 come 6, 7
  // and 8, with doubles dropped. The last four are empty, because a good bouquet on the viewer's
  // own side is no prize, and a bad one can be passed on only by the viewer who holds it.
  for (const Case& c : {Case{bad, 1, {5, 6, 7, 8}},
                        {good, 3, {5, 6, 7}},
                        {good, 1, {}},
                        {good, 2, {}},
                        {bad, 2, {}},
                        {bad, 3, {}}}) {
    model.bouquet.setAbility(c.ability);
    model.bouquet.AttachToPlayer(c.holder);
    EXPECT_EQ(model.guideBlocks(main()), c.blocks) << c.ability << " with " << c.holder;
  }
}

TEST_F(Wedding, TheBouquetIsTakenWhenThePieceComesByOrNeverWill) {
  begin("room seats=2 mapID=148 views=0");
  const Bouquet& bouquet = main().state<WeddingModel>().bouquet;
  play(
      "SPWAN_BOUQUET abilityId=211 blockId=2 activeCount=3\n"
      "MOVE_TO_BOUQUET playerID=2 targetPlayerId=2 activeCount=12");
  EXPECT_EQ(bouquet.OwnerBlockId, 2);
  // The walk of four steps passes block 2, which puts the announced 12 in place of 3; the throw
  // then takes one off.
  play("MOVE_FORWARD playerID=2 step=4 fakeStep=4 causeType=-1\nTHROW_DICE playerID=1 dice1=1 throwDiceId=1");
  EXPECT_EQ(bouquet.OwnerPlayerId, 2);
  EXPECT_EQ(bouquet.ActiveCount, 11);
  play("EFFECT_SCRIPT playerID=2 _effectType=30 addValues[0]=211");
  EXPECT_FALSE(bouquet.IsAttach());

  play(
      "SPWAN_BOUQUET abilityId=211 blockId=8 activeCount=3\n"
      "MOVE_TO_BOUQUET playerID=1 targetPlayerId=1 activeCount=7");
  main().StopPlaying();  // the connection is lost
  EXPECT_EQ(bouquet.OwnerPlayerId, 1);
}

TEST_F(Wedding, TheBouquetsCountGoesOnWhileNobodyIsToldOfIt) {
  begin("room seats=3 mapID=148 views=0\nGIVE_TURN toId=2 remainedCycle=20 diceNum=2");
  Bouquet& bouquet = main().state<WeddingModel>().bouquet;
  bouquet.AttachToPlayer(2);
  bouquet.ActiveCount = 12;
  // Turns told in order miss nothing, so the count stays.
  play("GIVE_TURN playerID=2 toId=3 remainedCycle=20 diceNum=2");
  EXPECT_EQ(bouquet.ActiveCount, 12);
  play("snapshot remainedCycle=18\nGIVE_TURN playerID=1 toId=2 remainedCycle=18 diceNum=2");
  EXPECT_EQ(bouquet.ActiveCount, 8) << "after three throws in round 19, and one in round 18";
}

}  // namespace
