#include "match/effects/player_marks.h"

#include "data/records/effect_types.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_map.h"
#include "match/buffs/block_attacher.h"
#include "match/script/test_script.h"

namespace {

using MarksOfPlayers = ScriptedMatch;

TEST_F(MarksOfPlayers, ASleepwalkerMarksTheOwnedCitiesUntilTheyWake) {
  begin("room seats=2\nblock 1 owner=2 grade=1\nblock 3 owner=2");
  const auto sleeps = [&](int32_t id) {
    return BlockBuffEffectAttacher::on(stage(), id).GetBuffEffectObject(BUFF_TYPE::BFT_SLEEP_WALKING).alive();
  };
  play("ADD_BUFF_TO_CHAR targetPlayerID=2 triggerPlayerID=1 buffType=286 turnCount=2 causeType=1001");
  EXPECT_TRUE(sleeps(1));
  EXPECT_FALSE(sleeps(2) || sleeps(3));  // nobody's city, and a resort
  player(2).SetBuff({}, -1);
  pass(0.1);
  EXPECT_FALSE(sleeps(1));
}

TEST_F(MarksOfPlayers, ATrickstarsNumbersShowAsThePieceComesByAndGoWithTheTurn) {
  begin("room seats=2\nblock 15 type=29\nGIVE_TURN toId=1 remainedCycle=9\nwait 1");
  main().object().get<PlayerMarks>()->SetTrickStarTargets(1, {5, 8, 17});
  EXPECT_FALSE(shown("eff_number_order_1") || shown("eff_number_order_2"));
  play("MOVE_FORWARD playerID=1 step=15 fakeStep=15 causeType=-1");
  EXPECT_TRUE(shown("eff_lostcity_burf_start")) << "the block that hands buffs out";
  EXPECT_TRUE(shown("eff_number_order_1") && shown("eff_number_order_2"));
  EXPECT_FALSE(shown("eff_number_order_3")) << "the piece has not come that far";
  pass(3);
  picture("marks");
  play("GIVE_TURN playerID=1 toId=2 remainedCycle=9");
  EXPECT_FALSE(shown("eff_number_order_1") || shown("eff_number_order_2"));
}

TEST_F(MarksOfPlayers, ASpecialAbilityIsToldOnThePanelAndThenSeenOnThePiece) {
  begin("room seats=2");
  ITEM_GOODS goods;
  goods.type = 2001;
  goods.name = "lostcity_map_ability_name_1";
  goods.shortDesc = "lostcity_map_ability_desc_1";
  stage().start(main().object().get<PlayerMarks>()->ShowCharSpecialAbility(1, &goods));
  pass(1.2);
  for (const auto& [part, key] : {std::pair{"Name", goods.name.view()}, {"Desc", goods.shortDesc.view()}}) {
    const auto line = shown("CharacterSpecialAbilityAlert", part);
    ASSERT_TRUE(line) << part;
    EXPECT_EQ(line->get<widget::Label>()->text(), strings().GetString(key));
  }
  EXPECT_FALSE(shown("eff_char_ability_takeover_fail"));
  pass(1);
  EXPECT_FALSE(shown("CharacterSpecialAbilityAlert"));
  EXPECT_TRUE(shown("eff_char_ability_takeover_fail"));
}

}  // namespace
