#include "match/buffs/imprint_alerts.h"

#include "engine/assets.h"
#include "match/buffs/test_buffs.h"
#include "match/core/match_holds.h"

namespace {

TEST_F(Buffs, AnImprintTakesItsBlockAfterItsAlert) {
  begin(
      "room seats=2\nseat 1 goodsList.goodsList[0].iteminfo_ID=1\nseat 2 goodsList.goodsList[0].imprintID=1\n"
      "block 1 owner=2 grade=1\n"
      "CHANGE_BLOCK_OWNER blockID=1 newOwnerID=1 grade=1 causeType=30004\n"
      "RUN_IMPRINT playerID=1 targetPlayerId=1 imprintId=1 abilityType=30004\n"
      "RUN_GOODS playerID=1 targetPlayerID=1 goodsID=1 activeDefeceGoodsId=-1 imprintId=1\nwait 1.5\n"
      "IMPRINT_LEVEL_CONTROL _targetPlayerId=1,2,-1,-1 _controlLevelGoods=5,5 _controlLevelSkill=5,5\nwait "
      "0.6");
  picture("imprint");
  EXPECT_TRUE(shown("IMPRINT_ALERT_HUD", "back/grade_1"));
  EXPECT_TRUE(shown("INGAME_UI_TURN_IMPRINT_CONTROL", "goods") &&
              !shown("INGAME_UI_TURN_IMPRINT_CONTROL", "skill"));
  EXPECT_EQ(block(1).Owner(), 2);
  EXPECT_TRUE(passUntil([&] { return block(1).Owner() == 1; }, 6));
  EXPECT_FALSE(player(1).IsImprintDeferredChangeBlock);
}

TEST_F(Buffs, ARareImprintIsToldInTheMiddleWhileTheMatchWaits) {
  begin(
      "room seats=2\nseat 1 goodsList.goodsList[0].iteminfo_ID=1\n"
      "seat 2 goodsList.goodsList[0].imprintID=1");
  prepareRareImprint(stage(), 2, 51);
  for (const auto& alert :
       main().object().get<MatchStage>()->_uiPopupPanel->allInChildren<IMPRINT_ALERT_CENTER>(true))
    alert->_canPlayByRare = 1;
  play(
      "RUN_IMPRINT playerID=2 targetPlayerId=1 imprintId=2 imprintLevel=51 abilityType=6 "
      "abilityValue=-3\n"
      "RUN_GOODS playerID=1 targetPlayerID=1 goodsID=1 activeDefeceGoodsId=-1 imprintId=2 "
      "imprintLevel=51\nwait 0.6");
  picture("rare_imprint");
  EXPECT_TRUE(shown("IMPRINT_ALERT_CENTER", "level_2") && main().notes<MatchHolds>().IsPausedByImprintCenter);
  pass(2);
  EXPECT_FALSE(shown("IMPRINT_ALERT_CENTER") || main().notes<MatchHolds>().IsPausedByImprintCenter);
  ASSERT_EQ(player(1).imprintMinusDiceControlValues.size(), 1u);
  EXPECT_EQ(player(1).imprintMinusDiceControlValues[0].triggerPlayerId, 2);
}

TEST_F(Buffs, AStatusBubbleClosesTwoSecondsAfterTheFirstTap) {
  begin();
  engine::assets::instantiate("Prefab/INGAME_ALERT_ITEM_STATUS_BUBBLE", stage()._uiPopupPanel.get())
      ->get<ingame_alert_item_status_bubble>()
      ->Init();
  pass(0.1);
  EXPECT_FALSE(shown("alert_desc"));
  tap("bottom_hud");
  pass(1.5);
  tap("bottom_hud");
  EXPECT_TRUE(shown("alert_desc"));
  pass(0.6);
  EXPECT_FALSE(shown("alert_desc"));
}

TEST_F(Buffs, ButtonsMakeWayForTheAlertOfHeldImprints) {
  begin("room seats=4\nseat 1 goodsList.goodsList[0].iteminfo_ID=1 goodsList.goodsList[0].imprintID=1");
  play("IMPRINT_LEVEL_CONTROL _targetPlayerId=1,-1,-1,-1 _controlLevelGoods[0]=5");
  EXPECT_FALSE(shown("CharacterSkill_btn_point"));
  EXPECT_TRUE(passUntil([&] { return shown("CharacterSkill_btn_point").alive(); }, 5));
}

}  // namespace
