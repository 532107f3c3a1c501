#include "match/pieces/buff_effect_control.h"
#include "match/script/test_effects.h"

namespace {

TEST_F(MessageEffects, EveryCauseStartsWhatItsTableSaysOnWhomItConcerns) {
  begin("room seats=2\nseat 1 _currentBlockId=4\nseat 2 _currentBlockId=10");
  const std::map<CauseEffect::On, engine::Ref<buffEffect_control>> places{
      {CauseEffect::from, stage().GetCharEffect(1)},
      {CauseEffect::to, stage().GetCharEffect(2)},
      {CauseEffect::block, stage().GetBlockEffect(7)},
      {CauseEffect::start, stage().GetBlockEffect(4)},
      {CauseEffect::board, stage()._particleEffectRoot->get<buffEffect_control>()}};
  for (const CauseRow& row : shownCauses()) {
    const engine::Pending over =
        stage().start(showEffects(stage(), row.effects, {.from = 1, .to = 2, .block = 7, .start = 4}));
    EXPECT_TRUE(passUntil([&] { return over.done(); }, 15));
    for (const CauseEffect& shown : row.effects) {
      if (shown.effect == swellingBuff) continue;
      SCOPED_TRACE(std::to_string(row.cause) + ' ' + shown.effect);
      const engine::Object& place = places.at(shown.on)->object();
      engine::Ref<engine::Object> started;
      for (size_t i = 0; i < place.childCount(); ++i)
        if (place.child(i).name() == shown.effect) started = place.child(i);
      ASSERT_TRUE(started);
      started->destroyNow();  // the next row with this effect makes it anew
    }
  }
}

TEST(CauseTables, HaveOneRowForEachCause) {
  const auto expectOneEach = [](const auto& table) {
    std::set<int32_t> causes;
    for (const auto& row : table) EXPECT_TRUE(causes.insert(row.cause).second) << row.cause;
  };
  for (const auto table : {moneyCauses(), transferCauses(), gradeCauses(), dealCauses()})
    expectOneEach(table);
  expectOneEach(ownerCauses());
}

TEST_F(MessageEffects, ChangesShowTheirCause) {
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
