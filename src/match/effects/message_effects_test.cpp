// What is seen of the server's messages on the board.
#include "engine/assets.h"
#include "match/camera_control.h"
#include "match/core/causes.h"
#include "match/pieces/buff_effect_control.h"
#include "match/pieces/ingame_character.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/script/test_script.h"

namespace {

struct MessageEffects : ScriptedMatch {
  MessageEffects() { engine::assets::recordMissing(true); }
  ~MessageEffects() override { engine::assets::recordMissing(false); }

  // Whether its template has been asked for, drawn or not.
  bool wasStarted(std::string_view effect) const {
    bool isMade = false;
    for (const auto& root : world.roots()) isMade = isMade || root->findDeep(effect);
    const auto isIt = [&](const std::string& path) { return path.find(effect) != path.npos; };
    return isMade || std::ranges::any_of(engine::assets::missing(), isIt);
  }
};

TEST_F(MessageEffects, ABuffsLastingEffectComesBackWhenTheMatchIsShownAnew) {
  engine::assets::recordMissing(false);
  begin("ADD_BUFF_TO_CHAR targetPlayerID=2 triggerPlayerID=1 buffType=57 causeType=1001\nwait 2");
  engine::assets::recordMissing(true);
  play("anew\nwait 1");
  EXPECT_TRUE(wasStarted("eff_skill_Slow"));
}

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

TEST_F(MessageEffects, NobodyIsPushedInTheirOwnTurn) {
  begin("GIVE_TURN toId=1 remainedCycle=9\nMOVE_FORWARD playerID=1 step=1 fakeStep=1 causeType=1071");
  EXPECT_FALSE(wasStarted("eff_skill_PushOfRozivar_2"));
  play("MOVE_FORWARD playerID=2 step=1 fakeStep=1 causeType=1071");
  EXPECT_TRUE(wasStarted("eff_skill_PushOfRozivar_2"));
}

TEST_F(MessageEffects, TheCameraFollowsAgainAfterAPieceWasPutOverTheStart) {
  begin("GIVE_TURN toId=1 remainedCycle=9");
  play("PASS_START playerID=1 blockId=0\nMOVE_TO_BLOCK playerID=1 blockID=0 causeType=-1");
  play("GIVE_TURN playerID=1 toId=1 remainedCycle=8");
  EXPECT_TRUE(stage().followsWalkOf(1));
}

TEST_F(MessageEffects, AWalkThatLeadsNowhereLocksNothing) {
  begin("GIVE_TURN toId=1 remainedCycle=9");
  expectError("no piece walks");
  play("MOVE_FORWARD playerID=1 step=2000000000\nwait 2");
  EXPECT_FALSE(stage()._cameraControl->_traceTarget);
  EXPECT_TRUE(ingame_popup_manager::of(main())._bEnablePopupBlockInfo);
}

TEST_F(MessageEffects, WhoNeverSaysThatTheyHaveChosenFallsSilentWithTheirTurn) {
  begin("GIVE_TURN playerID=1 toId=2 remainedCycle=9");
  for (const auto& [question, alert] :
       {std::pair{"SELECT_REGION playerID=2", "INGAME_STATUS_ALERT_SKILL_WAITING"},
        {"SELECT_BLOCK playerID=2 _causeId=980000", "INGAME_STATUS_ALERT_SKILL_TARGET_CITY"}}) {
    play(std::string(question) + "\nwait 3");
    EXPECT_TRUE(shown(alert)) << question;
    play("GIVE_TURN playerID=2 toId=1 remainedCycle=9\nwait 1");
    EXPECT_FALSE(shown(alert)) << question;
  }
}

TEST_F(MessageEffects, AnAmbushIsSeenWhenThePieceComesBy) {
  begin("seat 1 _currentBlockId=2\nMOVE_MONEY fromId=1 toId=2 amount=5 fromBeforeMoney=9 causeType=1038");
  EXPECT_FALSE(wasStarted("eff_skill_Ambush_2"));
  play("MOVE_FORWARD playerID=2 step=3 fakeStep=7 causeType=-1");
  EXPECT_TRUE(wasStarted("eff_skill_Ambush_2"));
  EXPECT_EQ(player(1).PlayMoney, 4);
  EXPECT_EQ(stage().GetIngameCharacter(2)->CurrentBlock, 3);
}

TEST_F(MessageEffects, TheSmokeOfAnInterceptionClearsWhateverBecomesOfTheBlock) {
  begin("room seats=4\nblock 2 owner=2 grade=2");
  main().CurTurnPhase = ingame_main::TURN_PHASE::DICE_PHASE;
  for (const int32_t id : {2, 4}) {  // somebody's, and a free one
    const auto smokes = [&] { return stage().GetBlockEffect(id)->IsShown(0, "eff_skill_Intercept_1"); };
    send("CHANGE_BLOCK_OWNER playerID=1 newOwnerID=1 grade=1 causeType=35 blockID=" + std::to_string(id));
    EXPECT_TRUE(passUntil(smokes, 1));
    if (id == 2) {
      EXPECT_TRUE(passUntil([&] { return bool(shown("deed")); }, 3));
      pass(0.3);
      picture("interception");
    }
    settle();
    EXPECT_FALSE(smokes()) << id;
  }
}

TEST_F(MessageEffects, OfTwoNewOwnersTheLaterOneKeepsTheBlock) {
  begin("room seats=3\nblock 4 owner=1 grade=2");
  constexpr int32_t awaited = SKILL_TYPE::ST_COLOR_FINALE, beside = cause::buff(BUFF_TYPE::BFT_INSPIRATION);
  for (const int32_t next : {awaited, beside}) {
    send("CHANGE_BLOCK_OWNER playerID=2 blockID=4 newOwnerID=2 grade=2 causeType=26"), pass(0.1);
    play("CHANGE_BLOCK_OWNER playerID=3 blockID=4 newOwnerID=3 grade=3 causeType=" + std::to_string(next));
    pass(8);
    EXPECT_EQ(block(4).Owner(), 3) << next;
    EXPECT_EQ(block(4).Grade(), 3) << next;
    play("CHANGE_BLOCK_OWNER playerID=1 blockID=4 newOwnerID=1 grade=1 causeType=26"), pass(0.5);
    play("GET_BLOCK playerID=1 blockID=4 grade=2"), pass(8);
    EXPECT_EQ(block(4).Grade(), 2) << "built on at once after " << next;
  }
}

TEST_F(MessageEffects, ABubbleAboutToBurstIsToldToWhoHasTheTurn) {
  begin("ADD_BUFF_TO_BLOCK blockID=8 buffType=551 triggerPlayerID=2 turnCount=2 causeType=-1\nwait 1");
  const auto tells = [&](const std::string& turn) {
    send(turn);
    pass(2);
    const bool isTold = !main().isIdle();
    if (isTold) picture("bubble_notice");
    settle();
    return isTold;
  };
  EXPECT_FALSE(tells("GIVE_TURN playerID=1 toId=2"));
  EXPECT_TRUE(tells("GIVE_TURN playerID=2 toId=1"));
}

TEST_F(MessageEffects, TheMoneyWaitsForTheBombAndTheCarWhichLeaveNothingBehind) {
  begin(
      "block 2 owner=2 grade=1\nblock 8 owner=2 grade=1\nseat 1 _currentBlockId=2 _playMoney=9\n"
      "ADD_BUFF_TO_BLOCK blockID=8 buffType=586 triggerPlayerID=2 turnCount=3 causeType=-1");
  for (const auto& [message, effect, part, left] :
       {std::tuple{"MOVE_MONEY fromId=1 toId=2 amount=1 fromBeforeMoney=9 causeType=1594 causeValue=2",
                   "eff_applebomb", "bomb", 8},
        {"PAY_TOLL playerID=1 currentBlockID=2 toId=2 amount=1 fromBeforeMoney=8 causeType=1586",
         "eff_skill_signal_car", "start", 7}}) {
    send(message);
    pass(0.5);
    picture(effect);
    EXPECT_TRUE(shown(effect, part)) << effect;
    EXPECT_EQ(player(1).PlayMoney, left + 1) << effect;
    play("wait 1");
    EXPECT_EQ(player(1).PlayMoney, left) << effect;
    EXPECT_FALSE(shown(effect, part)) << effect;
  }
  EXPECT_FALSE(shown("eff_skill_signal_car", "arrive"));
  EXPECT_TRUE(shown("eff_skill_signal", "start/body/icon"));
}

TEST_F(MessageEffects, AnExitWaitsUntilTheBankruptHasTheWayOutButNotBeyondTheEnd) {
  begin("room seats=4\nseat 1 _playMoney=0");
  send("BANKRUPT playerID=1\nEXIT_PLAY userId=3");
  pass(0.15);
  EXPECT_TRUE(player(1).Bankruptcy);
  EXPECT_FALSE(player(3).IsExitPlayer);
  send("GAME_END roomInitPlaySuccess=1 playResultInfoList[0]._playerId=1");
  settle();
  EXPECT_TRUE(player(3).IsExitPlayer);
}

TEST_F(MessageEffects, WhoseEndOfAutoPlayIsIgnoredIsToldOfTheNewConnection) {
  begin("GIVE_TURN toId=1 remainedCycle=20\nAUTO_PLAY playerID=1 on=1\nwait 1");
  main().OnAutoPlay(false);
  EXPECT_FALSE(shown("alert_reconnect"));
  send("GIVE_TURN playerID=1 toId=2 remainedCycle=18");
  pass(1);
  EXPECT_TRUE(shown("alert_reconnect"));
  picture("auto_play_ignored");
}

TEST_F(MessageEffects, ARaidsTaxIsDueWithoutBuildingsAndHidesItsRate) {
  allowError("map_ability_101");
  begin(
      "map mapAbilityID=101\nseat 1 _currentBlockId=18\n"
      "PAY_TAX playerID=1 originalAmount=400000 curAmount=300000 discountValue=25 "
      "fromBeforeMoney=900000\nwait 1");
  picture("raid_tax");
  EXPECT_EQ(player(1).PlayMoney, 600000);
  EXPECT_TRUE(shown("INGAME_ALERT_TAX_RAID", "question_mark"));
  EXPECT_TRUE(shown("INGAME_ALERT_TAX_RAID", "TAX_DISCOUNT"));
  EXPECT_FALSE(shown("INGAME_ALERT_TAX_RAID", "text_money_tax"));
}

}  // namespace
