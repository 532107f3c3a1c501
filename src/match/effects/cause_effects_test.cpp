#include "match/effects/cause_effects.h"

#include "match/script/test_effects.h"

namespace {

TEST_F(MessageEffects, EachCauseHasItsEffect) {
  begin("block 2 owner=2 grade=1\nGIVE_TURN toId=1 remainedCycle=9");
  main().CurTurnPhase = ingame_main::TURN_PHASE::DICE_PHASE;
  const std::string money = "MOVE_MONEY fromId=1 toId=2 amount=1 fromBeforeMoney=9 toBeforeMoney=9 ";
  for (const auto& [message, effect] :
       {std::pair{money + "causeType=57 causeValue=1", "Eff_skill_OldLotteryTicket2"},
        {money + "causeType=57", "Eff_skill_OldLotteryTicket1"},
        {money + "causeType=1594 causeValue=2", "eff_applebomb"},
        {money + "causeType=1020006 causeValue=1", "eff_skill_BetWinnigMove4"},
        {money + "causeType=1058", "eff_skill_XmarsMoney_2"},
        {"MOVE_MONEY_SIMULTANEOUSLY fromIdList=1,-1,-1 toIdList=2,-1,-1 causeType=1051",
         "Eff_skill_FraudDeal2"},
        {"MOVE_FORWARD playerID=2 step=1 fakeStep=1 causeType=1054", "eff_skill_Push_r_down"},
        {"CHANGE_BLOCK_OWNER blockID=2 newOwnerID=2 grade=1 causeType=164", "eff_skill_BloodSucking_2"},
        {"CHANGE_BLOCK_OWNER blockID=2 newOwnerID=2 grade=1 causeType=35", "eff_skill_Intercept_2"},
        {"CHANGE_BLOCK_OWNER blockID=2 newOwnerID=1 grade=1 causeType=5002", "eff_goods_BlockShield"},
        {"CHANGE_BLOCK_GRADE blockID=2 grade=2 causeType=2014", "INGAME_ALERT_ITEM_STATUS_CITY_1UP"},
        {"CHANGE_BUYOUT_COUNT playerID=1 buyoutCount=2 causeType=2018", "INGAME_ALERT_ITEM_STATUS_2TAKEOVER"},
        {"ADD_BUFF_TO_BLOCK blockID=2 buffType=1 buffValue=2 causeType=248", "eff_skill_StealNumbers_02"},
        {"ADD_BUFF_TO_BLOCK blockID=4 buffType=8 causeType=-1", "block_loop_ani"},
        {"ADD_BUFF_TO_CHAR playerID=2 targetPlayerID=2 buffType=92", "eff_icecity_blizzardice"},
        {R"(SHARED_STATUS playerID=2 currentBlockID=1 status="BFT_INSPIRATION_PASS_[2]")",
         "eff_inspiration_upgrade"},
        {"SHARED_STATUS playerID=2 status=CAUSETYPE_254", "eff_skill_Capture2_Fail"},
        {"GIVE_TURN playerID=2 toId=1 activeMicroDiceCtrl=3", "INGAME_ALERT_MICRO_CONTROL"}}) {
    EXPECT_FALSE(wasStarted(effect)) << effect;
    play(message);
    EXPECT_TRUE(wasStarted(effect)) << message;
  }
}

}  // namespace
