// What the messages do to the model of a match that nobody shows. The board: resorts on 3, 9 and 15, the
// prison on 6, the tax on 18, cities between them.
#include "core/game_state.h"
#include "data/records/jackpot_data.h"
#include "data/records/rows_map.h"
#include "items/owned/inventory.h"
#include "match/core/causes.h"
#include "match/core/gold_cow.h"
#include "match/core/match_pots.h"
#include "match/core/match_rules.h"
#include "match/script/test_script.h"
#include "platform/sdk/auth.h"
#include "session/disconnect.h"
#include "testing/log_watch.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using enum BUFF_TYPE::Type;

// Opens a match without views and feeds it single messages or direct calls. The helpers below set
// up buffs and read them back without going through the message handlers.
struct Handlers : ScriptedMatch {
  void open(const std::string& head = "", const std::string& room = "") {
    begin("room views=0 " + room + "\n" + head);
    // Takes away the requests that the opening itself has caused, so that a test finds just its
    // own.
    requests();
  }
  // What is given as `more` replaces the fakeStep part, so a test that passes it sets that value
  // itself; otherwise fakeStep equals step.
  void walk(int64_t id, int32_t steps, const std::string& more = "") {
    play("MOVE_FORWARD playerID=" + std::to_string(id) + " step=" + std::to_string(steps) + " causeType=-1 " +
         (more.empty() ? "fakeStep=" + std::to_string(steps) : more));
  }
  void carry(int64_t id, int32_t buffType, double value = 0) {
    BUFF_INFO buff;
    buff.buffType = buffType;
    buff.value = value;
    player(id).SetBuff(buff, -1);
  }
  // Attaches the buff at once, past the handlers that may let a buff wait for a piece. `trigger`
  // is the player who counts as its cause.
  void put(int32_t blockId, int32_t buffType, int64_t trigger, double value) {
    BUFF_INFO buff;
    buff.buffType = buffType;
    buff.triggerPlayerId = trigger;
    buff.value = value;
    buff.remainTurnCount = -1;
    block(blockId).GetBuffControl().AddBuff(buff);
  }
  // Gives -1 when the block has no such buff, so an expected -1 below means that the buff is gone.
  double valueOf(int32_t blockId, int32_t buffType) const {
    const BUFF_INFO* buff = block(blockId).GetBuffControl().GetBuffByType(buffType);
    return buff ? buff->value : -1;
  }
  // Measures in the match's own clock, by what it has advanced while the steps were played.
  double timeOf(const std::string& steps) {
    const float before = main().ElapsedTimeSinceGameStart;
    play(steps);
    return main().ElapsedTimeSinceGameStart - before;
  }
};

// --- the start block

TEST_F(Handlers, CitiesGrowAtTheStartAsFarAsBuffsLetThem) {
  open("block 1 owner=1 grade=1\nblock 2 owner=1 grade=2\nblock 4 owner=1 grade=1\nblock 3 owner=1 grade=1");
  put(2, BFT_FIX_BLOCK_GRADE, 2, 1);  // an opponent's buff holds the grade, even below what stands there
  put(4, BFT_FIX_BLOCK_GRADE, 1, 1);  // a buff of the owner does not
  // Each call puts the piece back to 23, lets it pass the start and returns the grades of blocks
  // 1, 2, 4 and 3, in this order; the resort comes last.
  const auto passStart = [&] {
    player(1).OverwriteCurrentBlock(23);
    play("PASS_START playerID=1 blockId=0 increaseGrade=1");
    walk(1, 2);
    return std::vector{block(1).Grade(), block(2).Grade(), block(4).Grade(), block(3).Grade()};
  };
  carry(1, BFT_LIMIT_UPGRADE_BLOCK);
  // The limiting buff stops all growth, and block 2 also stays at 2 instead of being pulled to its
  // fixed grade of 1.
  EXPECT_THAT(passStart(), ElementsAre(1, 2, 1, 1));
  carry(1, BFT_WANTED_UNTIL_PASS_START);
  // With the limit replaced, cities 1 and 4 rise from 1 to 2. Block 2 falls from 2 to the 1 that
  // the opponent's buff fixes, and the resort on 3 does not grow here.
  EXPECT_THAT(passStart(), ElementsAre(2, 1, 2, 1));
  EXPECT_EQ(player(1).GetBuffInfo().buffType, BFT_NONE);
  carry(1, BFT_MOVE_TO_BLOCK_PASS_START);
  passStart();
  EXPECT_EQ(player(1).GetBuffInfo().buffType, BFT_NONE);
  EXPECT_EQ(player(1).PlayInfo()._countOfPassStartBlock, 3);
}

// --- walks

TEST_F(Handlers, WhatWaitsOnABlockHappensWhereThePieceReallyGoes) {
  open();
  std::vector<int32_t> met;
  // The actions sit on blocks 2, 4 and 8 and note when player 1 sets them off, whether in passing
  // or on arrival.
  for (const int32_t id : {2, 4, 8}) block(id).AddBlockAction(1, [&met, id] { met.push_back(id); });
  // Three real steps end on 3 and meet only block 2, though a fakeStep of 5 would have reached 4.
  // Five more end on 8 and meet 4 and 8, though fakeStep is 0.
  walk(1, 3, "fakeStep=5");
  EXPECT_THAT(met, ElementsAre(2));
  walk(1, 5, "fakeStep=0");
  EXPECT_THAT(met, ElementsAre(2, 4, 8));
}

TEST_F(Handlers, ABlessingRaisesTheCitiesThatArePassedButNotTheLast) {
  open("block 1 owner=2 grade=1\nblock 3 owner=2 grade=1\nblock 4 owner=1 grade=1");
  carry(1, BFT_MOVE_THE_BLESSING, 1);
  walk(1, 4);
  // The walk passes 1, 2 and 3 and ends on 4. The opponent's city on 1 rises to 2, the free block
  // 2 stays at 0, the resort on 3 stays at 1, and so does the last block.
  EXPECT_THAT((std::vector{block(1).Grade(), block(2).Grade(), block(3).Grade(), block(4).Grade()}),
              ElementsAre(2, 0, 1, 1));
}

TEST_F(Handlers, DoublesCountUntilTheTurnGoesOnOrACrossingIsReached) {
  open("block 4 type=6");
  const std::string aDouble = "THROW_DICE playerID=1 dice1=2 dice2=2\n";
  // A turn given back to the same player keeps the count, so the second double makes it 2.
  play("GIVE_TURN playerID=1 toId=1\n" + aDouble + "GIVE_TURN playerID=1 toId=1\n" + aDouble);
  EXPECT_EQ(main().DiceDoubleCount, 2);
  walk(1, 4);
  // The count falls back to -1 on block 4, the crossing. The double thrown after that is forgotten
  // when the turn goes to player 2.
  EXPECT_EQ(main().DiceDoubleCount, -1);
  play(aDouble + "GIVE_TURN playerID=1 toId=2");
  EXPECT_EQ(main().DiceDoubleCount, -1);
}

TEST_F(Handlers, ThePrisonCountsTheTurnsThatAreSatOut) {
  open("seat 2 _prisonRemainedCount=1");
  std::vector<PrisonNews> news;
  player(2).msgOnPrison.listen(main(), [&](const Player&, PrisonNews one) { news.push_back(one); });
  const std::string turn = "GIVE_TURN playerID=1 toId=2\n";
  const auto tell = [](int32_t turns) {
    return "ON_PRISON playerID=2 remainedCount=" + std::to_string(turns) + "\n";
  };
  // Seat 2 begins with one turn left: hearing 1 again means staying in, and 0 after a turn means
  // it has been sat out.
  play(tell(1) + turn + tell(0));
  // A new 2 locks the piece up. After one turn it stays in, and after the second the 0 finds the
  // time served.
  play(tell(2) + turn + tell(2) + turn + tell(0));
  // Of three turns only one has passed when the 0 comes, so this is an early release.
  play(tell(3) + turn + tell(0));
  using enum PrisonNews;
  EXPECT_THAT(news, ElementsAre(staysIn, hasSatItOut, lockedUp, staysIn, hasSatItOut, lockedUp, letOutEarly));
}

// --- owners

TEST_F(Handlers, AChangeOfOwnerByItsCauseAndGrade) {
  open();
  struct Case {
    const char* change;
    int64_t owner;
    int32_t grade;
    bool isGhost = false;
  };
  // Each case starts from owner 1 and grade 2. Those that expect 1 and 2 again are changes that
  // must be ignored, such as a new owner with grade 0. Losing the owner with grade 0 empties the
  // block, while with grade 2 it leaves a ghost. The ghost has to stay the last case, because the
  // message after the loop takes it over.
  for (const Case& c : {Case{"newOwnerID=2 grade=1 causeType=-1", 2, 1},
                        {"newOwnerID=2 grade=3 causeType=300059", 2, 3},
                        {"newOwnerID=2 grade=1 causeType=30004", 2, 1},
                        {"newOwnerID=2 grade=1 causeType=5002", 1, 2},
                        {"newOwnerID=2 grade=0 causeType=-1", 1, 2},
                        {"newOwnerID=1 grade=1 causeType=25", 1, 2},
                        {"newOwnerID=-1 grade=0 causeType=-1", -1, 0},
                        {"newOwnerID=-1 grade=2 causeType=-1", -1, 2, true}}) {
    block(1).SetOwnerAndGrade(1, 2, false, -1);
    play(std::string("CHANGE_BLOCK_OWNER playerID=2 blockID=1 ") + c.change);
    EXPECT_EQ(block(1).Owner(), c.owner) << c.change;
    EXPECT_EQ(block(1).Grade(), c.grade) << c.change;
    EXPECT_EQ(block(1).IsGhost, c.isGhost) << c.change;
  }
  play("CHANGE_BLOCK_OWNER playerID=2 blockID=1 newOwnerID=2 grade=2 causeType=-1");
  // The block had no owner just before, so the new one has got it from empty, and it is no ghost
  // any more.
  EXPECT_TRUE(block(1).IsEnemyBlock(1)) << "the ghost is somebody's again";
  EXPECT_TRUE(block(1).IsGetFromEmpty);
}

TEST_F(Handlers, WhereFreeBlocksKeepTheirGradeItAlsoFalls) {
  open("map mapAbilityID=42\nblock 1 owner=1 grade=3");
  play("CHANGE_BLOCK_OWNER playerID=2 blockID=1 newOwnerID=-1 grade=3 causeType=-1");
  // The block is free by now but has kept its 3, and a message about the grade alone still lowers
  // it.
  play("CHANGE_BLOCK_GRADE playerID=2 blockID=1 grade=2 causeType=-1");
  EXPECT_EQ(block(1).Owner(), -1);
  EXPECT_EQ(block(1).Grade(), 2);
}

TEST_F(Handlers, AnImprintsChangeOfOwnerWaitsForItsAlertAndHoldsNothingUp) {
  open();
  // The listener hands out this completion as its alert, so the test decides when the alert ends.
  const engine::Completion alertOver;
  main().at<ImprintTakesBlock>(main(),
                               [&](const ImprintTakesBlock&) -> engine::Pending { return alertOver; });
  play("CHANGE_BLOCK_OWNER playerID=1 blockID=1 newOwnerID=1 grade=1 causeType=30004");
  // Playing the message has returned while the alert is still open, so the change waits without
  // blocking the messages.
  EXPECT_EQ(block(1).Owner(), -1);
  alertOver.complete();
  // The waiting change goes on in a frame after the completion, not inside complete().
  frame();
  EXPECT_EQ(block(1).Owner(), 1);
}

TEST_F(Handlers, AnImprintTakesItsBlockAlsoWhenItsAlertNeverEnds) {
  open();
  const engine::Completion never;
  main().at<ImprintTakesBlock>(main(), [&](const ImprintTakesBlock&) -> engine::Pending { return never; });
  play("CHANGE_BLOCK_OWNER playerID=1 blockID=1 newOwnerID=1 grade=1 causeType=30004");
  // The alert is given up somewhere between 9 and 11 seconds; the two waits enclose that limit.
  pass(9);
  EXPECT_EQ(block(1).Owner(), -1);
  pass(2);
  EXPECT_EQ(block(1).Owner(), 1);
}

TEST_F(Handlers, ATakenResortLeavesTheOthersAtTheirNumber) {
  open("block 3 owner=1 grade=3\nblock 9 owner=1 grade=3\nblock 15 owner=1 grade=3");
  play("CHANGE_BLOCK_OWNER playerID=2 blockID=9 newOwnerID=2 grade=1 causeType=-1");
  // A resort's grade is the number of resorts its owner has. With 9 gone, player 1 keeps two, so 3
  // and 15 fall from 3 to 2.
  EXPECT_THAT((std::vector{block(3).Grade(), block(9).Grade(), block(15).Grade()}), ElementsAre(2, 1, 2));
}

TEST_F(Handlers, ThePartnerOfABankruptKeepsTheResortsButNotTheCow) {
  open(
      "seat 1 _playMoney=0\nblock 3 owner=1 grade=3\nblock 9 owner=2 grade=3\nblock 15 owner=2 grade=3\n"
      "block 1 owner=2 grade=1\nblock 2 owner=3 grade=1",
      "seats=4 teams=1");
  // The cow, its buff on block 1 and the wall caused by player 1 on block 2 are all set up to
  // vanish with the bankruptcy.
  giveGoldCow(main(), 1);
  put(1, BFT_GOLD_COW, 2, 2);
  put(2, BFT_WALL, 1, 1);
  main().PreRankpointLadder = 12;
  play("BANKRUPT playerID=1 exp=7 ladderpoint=30");
  // Seats 1 and 2 are partners, so their three resorts had counted together. The bankrupt's block
  // 3 becomes a ghost, and the two that player 2 keeps go down to 2.
  EXPECT_THAT((std::vector{block(9).Grade(), block(15).Grade()}), ElementsAre(2, 2));
  EXPECT_TRUE(block(3).IsGhost);
  EXPECT_EQ(block(3).Owner(), -1);
  EXPECT_EQ(main().state<GoldCow>().GoldCowPlayerID, -1);
  EXPECT_EQ(valueOf(1, BFT_GOLD_COW), -1);
  EXPECT_EQ(valueOf(2, BFT_WALL), -1);
  EXPECT_EQ(main().GainExp, 7);
  // The 30 points of the message are booked as a negative number, in full even with
  // PreRankpointLadder at 12.
  EXPECT_EQ(main().LoseRankpointLadder, -30);
}

// --- buffs on blocks

TEST_F(Handlers, SomeBuffsWaitForThePieceOfWhoCausedThem) {
  open();
  struct Case {
    std::string message;
    int32_t buffType, at;  // where the piece has to come; -1: nowhere
  };
  const std::string add = "ADD_BUFF_TO_BLOCK", modify = "MODIFY_BUFF_FROM_BLOCK";
  // The same message waits or acts at once depending on its cause, and for changes also on the
  // type of buff. The awaited block is mostly the buff's own, 2; cause 4017 waits at 0 instead.
  for (const auto& [message, buffType, at] :
       {Case{add + " causeType=1086", 4, 2}, Case{add + " causeType=1536", 4, 2},
        Case{add + " causeType=4017", 4, 0}, Case{add + " causeType=900028", 4, -1},
        Case{modify + " causeType=-1", 21, 2}, Case{modify + " causeType=-1", 566, 2},
        Case{modify + " causeType=900043", 566, -1}}) {
    // Without this the value 5 from the case before would satisfy the next one.
    block(2).GetBuffControl()._attachedBuffInfoList.clear();
    // A change needs a buff that is already there; its value of 1 differs from the 5 that the
    // message brings.
    if (message.starts_with(modify)) put(2, buffType, 1, 1);
    play(message +
         " blockID=2 triggerPlayerID=1 buffValue=5 turnCount=-1 buffType=" + std::to_string(buffType));
    // Player 2 comes to the block first and must set nothing off; only the piece of player 1, who
    // caused the buff, does.
    if (at != -1) {
      block(at).CastBlockAction(2);
      EXPECT_NE(valueOf(2, buffType), 5) << message;
      block(at).CastBlockAction(1);
    }
    EXPECT_EQ(valueOf(2, buffType), 5) << message;
  }
}

TEST_F(Handlers, ABetThatAHouseCardLowersIsLoweredAlsoWhenItsLastOneNeverComes) {
  open();
  put(2, BFT_BETTING_TYPE_1, 1, 4);
  const std::string card =
      "MODIFY_BUFF_FROM_BLOCK blockID=2 buffType=1 triggerPlayerID=1 causeType=248 buffValue=";
  // Each message takes effect by itself and its value is the new one, not a difference: 4 becomes
  // 1, and the second card makes it 2.
  play(card + "1");
  EXPECT_EQ(valueOf(2, BFT_BETTING_TYPE_1), 1);
  play(card + "2");
  EXPECT_EQ(valueOf(2, BFT_BETTING_TYPE_1), 2);
}

TEST_F(Handlers, SomeMessagesHoldTheNextOneBack) {
  open();
  // The pairs give a message and the seconds it holds back the next. Playing one takes about 0.1
  // even without a hold, as the case with 0.0 shows, so that much is added to each.
  const std::string buff = "ADD_BUFF_TO_BLOCK blockID=2 buffType=4 ";
  for (const auto& [message, seconds] :
       {std::pair{buff + "causeType=129 additionalData=1", 1.1},
        {buff + "causeType=129 additionalData=2", 0.6},
        {buff + "causeType=2020", 1.6},
        {buff + "causeType=900028", 0.0},
        {"MOVE_MONEY_SIMULTANEOUSLY fromIdList=1,-1,-1 toIdList=2,-1,-1 amountList=5,0,0", 3.0}})
    EXPECT_NEAR(timeOf(message), seconds + 0.1, 0.16) << message;
}

// --- money

TEST_F(Handlers, ABountyIsPaidInARaidOnly) {
  open("seat 1 _playMoney=100 _veyMoney=0");
  play("GET_REWARD playerID=1 toBeforeMoney=100 amount=50 causeType=10076");
  // Both kinds of money are added up, so a bounty paid in either of them would show.
  EXPECT_EQ(player(1).PlayMoney + player(1).VeyMoney, 100);
}

TEST_F(Handlers, TheMoneyBoxAndTheStakesAreKept) {
  open();
  play(
      "PAY_TAX playerID=1 buildingCount=1 fromBeforeMoney=1000 curAmount=300\nEFFECT_SCRIPT _effectType=48 "
      "addValues[0]=70\n"
      "EFFECT_SCRIPT _effectType=48 addValues[0]=-5");
  player(2).SendMoneyToMoneyBox_MAT_4TH(1000, -101);
  // The tax brings 300 and the call for the money box another 50. Of the stakes only the 70 is
  // kept, as the negative -5 changes nothing.
  EXPECT_EQ(main().state<MatchPots>().ChargedTax, 350);
  EXPECT_EQ(main().state<MatchPots>().TotalBettingMoney.get(), 70);
  player(2).GetReward(899, 350, false);
  // The reward of 350 takes all that the box held.
  EXPECT_EQ(main().state<MatchPots>().ChargedTax, 0);
}

TEST_F(Handlers, LentGoodsWaitOneTurnLessWhenTheirHoldersTurnComes) {
  open("", "seats=2 playType=" + std::to_string(Define::PLAY_TYPE::PLAY_TYPE_GUILD_RAID_INDIVIDUAL));
  GuildRaidSupportGoods& lent = player(2).SupportGoods();
  lent.goods.iteminfo_ID = 1;
  lent.curGoodsRemainTurnByImprint = 2;
  // Only a turn that comes to player 2, the holder, counts down: 2, 1, 0. A further one leaves it
  // at 0.
  for (const auto& [to, left] : {std::pair{1, 2}, {2, 1}, {1, 1}, {2, 0}, {1, 0}, {2, 0}}) {
    // With two seats, 3 - to is the other player, who hands the turn over.
    play("GIVE_TURN remainedCycle=9 playerID=" + std::to_string(3 - to) + " toId=" + std::to_string(to));
    EXPECT_EQ(lent.curGoodsRemainTurnByImprint, left);
  }
}

TEST(LentGoods, RememberTheirLastCountAndStayUnlimited) {
  GuildRaidSupportGoods lent;
  // One object goes through all three steps, so their order matters. Setting -1 after 3 remembers
  // the 3; once the count is -1, setting 5 changes neither the count nor what is remembered.
  for (const auto [set, now, before] : {std::array{3, 3, 0}, {-1, -1, 3}, {5, -1, 3}}) {
    lent.SetCurGoodsActiveCount(set);
    EXPECT_EQ(std::pair(lent.CurGoodsActiveCount(), lent.PrevGoodsActiveCount()), std::pair(now, before));
  }
}

TEST_F(Handlers, WhatTheBossOfARaidPaysCountsForTheGuild) {
  open("seat 1 _veyMoney=0\nseat 2 _isGuildRaidBoss=1",
       "playType=" + std::to_string(Define::PLAY_TYPE::PLAY_TYPE_GUILD_RAID_INDIVIDUAL));
  play(
      "PAY_TOLL playerID=2 toId=1 fromBeforeMoney=100 amount=30\n"
      "PAY_TOLL playerID=1 toId=2 fromBeforeMoney=100 amount=1\n"
      "MOVE_MONEY fromId=2 toId=1 fromBeforeMoney=100 amount=20 causeType=-1\n"
      "GET_REWARD playerID=1 amount=5 causeType=10076");
  // The boss's toll of 30, the 20 moved from the boss and the reward of 5 make 55; the toll of 1
  // that the boss receives is left out.
  EXPECT_EQ(main()._guildRaidAchieveCurrency.get(), 55);
  EXPECT_EQ(player(1).VeyMoney, 5);
}

TEST_F(Handlers, TheEndBooksWhatTheMatchHasBrought) {
  open();
  // The viewer's result is second in the list, so it has to be found by the player's id: exp must
  // be 40, not the 9 of player 2.
  play(
      "GAME_END roomInitPlaySuccess=1 playResultInfoList[0]._playerId=2 playResultInfoList[0]._exp=9 "
      "playResultInfoList[1]._playerId=1 playResultInfoList[1]._exp=40 "
      "playResultInfoList[1]._useSecondDiceBoostBonusCount=2 playResultInfoList[1]._jackpotAccumedVey=777");
  EXPECT_EQ(global().OwnerInfo.exp, 40);
  EXPECT_EQ(global().EquipInfo.boostBonusTotalCount, 1);
  EXPECT_EQ(gameState<JACKPOT_DATA>().AccumedVey(), 777);
}

TEST_F(Handlers, TheEndTellsHowManyMatchesGoodsOnTrialHaveLeft) {
  open();
  USER_ITEM_GOODS goods;
  goods.iteminfo_ID = 1, goods.trialtime = 5;
  // The sequence number is the loop's counter, so goods 71 and 72 are put in, both with a trial of
  // 5.
  for (goods.seq = 71; goods.seq <= 72; ++goods.seq) inventory().AddOrUpdateGoods(goods, false);
  ASSERT_TRUE(inventory().GetGoods(71));
  // Goods 73 are not in the inventory and have to be passed over. The count 0 is written to 71,
  // while -1 leaves the 5 of 72 alone.
  play(
      "GAME_END roomInitPlaySuccess=1 playResultInfoList[0]._playerId=1 "
      "playResultInfoList[0]._goodsSeqs=71,72,73 playResultInfoList[0]._goodsUseCount=0,-1,2");
  EXPECT_EQ(inventory().GetGoods(71)->_userItemGoods.trialtime, 0);
  EXPECT_EQ(inventory().GetGoods(72)->_userItemGoods.trialtime, 5);
}

// --- what the server hears

TEST_F(Handlers, TheEndOfAutoPlayIsAskedForAgainUntilTheConnectionIsGivenUp) {
  open();
  play("GIVE_TURN toId=1 remainedCycle=20\nAUTO_PLAY playerID=1 on=1");
  main().OnAutoPlay(false);
  // Drops the request that switching off has just sent, so the next list can hold only the
  // repeated one.
  requests();
  int givenUp = 0;
  main().at<AutoPlayStopIgnored>(main(), [&](const AutoPlayStopIgnored&) { ++givenUp; });
  // Auto play has not been reported as over when the turn goes on, so the request is sent again
  // with the round of this message, 19.
  play("GIVE_TURN playerID=1 toId=2 remainedCycle=19");
  EXPECT_THAT(requests(), ElementsAre(testing::AllOf(HasSubstr("AUTO_PLAY"), HasSubstr("gameCycle=19"))));
  send("GIVE_TURN playerID=2 toId=1 remainedCycle=18");
  pass(1.5);
  // When the next turn finds the second request unanswered too, the moment comes once and no third
  // request follows.
  EXPECT_EQ(givenUp, 1);
  EXPECT_THAT(requests(), IsEmpty());
  bool comesBack = false;
  Tessly::Auth::Login(Tessly::Auth::AuthType::GUEST, [](const Tessly::Result&) {});
  // Listens only from here on, so a reconnection counts if it starts within the 0.7 seconds that
  // follow.
  const auto listening = connection().reconnecting.listen([&] { comesBack = true; });
  pass(0.7);
  EXPECT_TRUE(comesBack) << "nobody is left in a match without a connection";
}

TEST_F(Handlers, WhoWatchesFinishesNoTurn) {
  open("", "me=watcher");
  play("TURN_END playerID=1");
  // A player would answer the end of a turn with a request; the watcher must stay silent.
  EXPECT_THAT(requests(), IsEmpty());
}

TEST_F(Handlers, WhatFitsNothingChangesNothing) {
  open();
  for (const auto& [message, told] : {std::pair{"CHANGE_BLOCK_OWNER blockID=-1 newOwnerID=1 grade=1", "-1"},
                                      {"CHANGE_BLOCK_OWNER blockID=1 newOwnerID=77 grade=1", "77"},
                                      {"GET_BLOCK playerID=78 blockID=1 grade=1", "78"},
                                      {"ADD_BUFF_TO_BLOCK blockID=99", "99"},
                                      {"MOVE_TO_BLOCK playerID=1 blockID=98", "98"},
                                      {"MOVE_FORWARD playerID=1 step=2000000000", "2000000000"},
                                      {"BANKRUPT playerID=79", "79"}}) {
    // Said before the message is played, for the error that it logs; the text looked for is the
    // number that fits nothing.
    expectError(told);
    play(message);
  }
  // The model is checked after all the messages together, so none of them may have left a trace.
  EXPECT_EQ(block(1).Owner(), -1);
  EXPECT_EQ(player(1).CurrentBlockId(), 0);
  EXPECT_EQ(main()._curDirectionPlayCount, 0);
}

}  // namespace
