/*
 * Plays messages against a test match and checks what they leave on the blocks: when a buff lands,
 * which of its values survive a change, how long a message holds up the next one, and who pays for
 * a bet. One group plays messages written as text, the other fills in the structs and receives
 * them.
 */
#include "match/core/causes.h"
#include "match/core/recording_server.h"
#include "match/core/test_handlers.h"
#include "match/core/test_model.h"
#include "net/messages/match_buffs.h"

namespace {

using BlockBuffHandlers = Handlers;
using BlockBuffMessages = MatchModel;
using enum BUFF_TYPE::Type;

TEST_F(BlockBuffHandlers, SomeBuffsWaitForThePieceOfWhoCausedThem) {
  open();
  struct Case {
    std::string message;
    int32_t buffType, at;  // where the piece has to come; -1: nowhere
  };
  const std::string add = "ADD_BUFF_TO_BLOCK", modify = "MODIFY_BUFF_FROM_BLOCK";
  for (const auto& [message, buffType, at] :
       {Case{add + " causeType=1086", 4, 2}, Case{add + " causeType=1536", 4, 2},
        Case{add + " causeType=4017", 4, 0}, Case{add + " causeType=900028", 4, -1},
        Case{modify + " causeType=-1", 21, 2}, Case{modify + " causeType=-1", 566, 2},
        Case{modify + " causeType=900043", 566, -1}}) {
    // Without this, the 5 of the case before could pass for the result of this one.
    block(2).GetBuffControl()._attachedBuffInfoList.clear();
    // ModifyBuff does nothing without a buff of the type, so one with another value has to be
    // there first.
    if (message.starts_with(modify)) put(2, buffType, 1, 1);
    play(message +
         " blockID=2 triggerPlayerID=1 buffValue=5 turnCount=-1 buffType=" + std::to_string(buffType));
    if (at != -1) {
      // The arrival of another player's piece must not release the buff; only that of player 1,
      // who caused it, does.
      block(at).CastBlockAction(2);
      EXPECT_NE(valueOf(2, buffType), 5) << message;
      block(at).CastBlockAction(1);
    }
    EXPECT_EQ(valueOf(2, buffType), 5) << message;
  }
}

TEST_F(BlockBuffHandlers, ABetThatAHouseCardLowersIsLoweredAlsoWhenItsLastOneNeverComes) {
  open();
  put(2, BFT_BETTING_TYPE_1, 1, 4);
  const std::string card =
      "MODIFY_BUFF_FROM_BLOCK blockID=2 buffType=1 triggerPlayerID=1 causeType=248 buffValue=";
  // A value of 1 is only collected. No higher one follows, so the bet gets from 4 to 1 through the
  // timeout.
  play(card + "1");
  EXPECT_EQ(valueOf(2, BFT_BETTING_TYPE_1), 1);
  // A value above 1 is not collected but put on the block by its own handler.
  play(card + "2");
  EXPECT_EQ(valueOf(2, BFT_BETTING_TYPE_1), 2);
}

TEST_F(BlockBuffHandlers, AChangedBuffKeepsWhatTheMessageDoesNotTell) {
  open();
  play(
      "ADD_BUFF_TO_BLOCK blockID=2 buffType=610 buffValue=1 turnCount=3 targetPlayerID=2 causeID=7 "
      "activeCount=4 causeType=-1\n"
      "MODIFY_BUFF_FROM_BLOCK blockID=2 buffType=610 buffValue=5 turnCount=3 causeType=-1");
  // The second message names no target, cause ID or active count, so these must come from the buff
  // that it replaces.
  const BUFF_INFO& buff = *block(2).GetBuffControl().GetBuffByType(610);
  EXPECT_EQ(buff.value, 5);
  EXPECT_EQ(buff.targetPlayerId, 2);
  EXPECT_EQ(buff.causeID, 7);
  EXPECT_EQ(buff.activeCount, 4);
}

TEST_F(BlockBuffHandlers, SomeMessagesHoldTheNextOneBack) {
  open();
  const std::string buff = "ADD_BUFF_TO_BLOCK blockID=2 buffType=4 ";
  // The seconds are the first wait of 0.08 plus the wait of the cause, such as 0.08 + 1.5 for
  // about 1.6. The check accepts up to 0.26 seconds more, so the five messages that come at once
  // would fail if each waited 0.08, which makes 0.4.
  for (const auto& [message, seconds] :
       {std::pair{buff + "causeType=129 additionalData=1", 1.1},
        {buff + "causeType=129 additionalData=2", 0.6},
        {buff + "causeType=2020", 1.6},
        {buff + "causeType=900028\n" + buff + "causeType=900028\n" + buff + "causeType=900028\n" + buff +
             "causeType=900028\n" + buff + "causeType=900028",
         0.0},
        {"MOVE_MONEY_SIMULTANEOUSLY fromIdList=1,-1,-1 toIdList=2,-1,-1 amountList=5,0,0", 3.0}})
    EXPECT_NEAR(timeOf(message), seconds + 0.1, 0.16) << message;
}

TEST_F(BlockBuffMessages, BetsArePaidByWhoPutsThemOnTheBlock) {
  RecordingServer::takeOver(main).bettingFee = 10'000'000;  // for every step
  const int64_t fee = main.GetBettingFee(block(1), 1);
  struct Case {
    int32_t buffType, causeType;
    int64_t paid;
    bool isRaised = false;  // a small bet stands there already
  };
  // Raising costs the large fee less the small one, which is 0 here. The resort bet does count as
  // a bet, but its fee comes from the map and is 0 in this match. The candy is a bet only with a
  // bet's cause.
  for (const Case& c : {Case{BUFF_TYPE::BFT_BETTING_TYPE_1, cause::freeBet, 0},
                        {BUFF_TYPE::BFT_BETTING_TYPE_1, cause::betForNothing, 0},
                        {BUFF_TYPE::BFT_BETTING_TYPE_2, -1, fee},
                        {BUFF_TYPE::BFT_BETTING_TYPE_2, -1, 0, true},  // both cost the same here
                        {BUFF_TYPE::BFT_BETTING_TYPE_1, -1, fee},
                        {BUFF_TYPE::BFT_BETTING_RESORT, -1, 0},
                        {BUFF_TYPE::BFT_SUGAR_HIGH_CANDY, -1, 0},
                        {BUFF_TYPE::BFT_SUGAR_HIGH_CANDY, cause::candyBet, fee}}) {
    BUFF_INFO small;
    small.buffType = BUFF_TYPE::BFT_BETTING_TYPE_1;
    if (c.isRaised) block(1).GetBuffControl().AddBuff(small);
    player(1).VeyMoney = 10 * fee;
    P_GC_ADD_BUFF_TO_BLOCK add;
    add.blockID = 1;
    add.buffType = c.buffType;
    add.causeType = c.causeType;
    add.triggerPlayerID = 1;
    receive(add);
    playAll();
    EXPECT_EQ(10 * fee - player(1).VeyMoney, c.paid) << "buff " << c.buffType << " cause " << c.causeType;
    // A small bet left here would make the next large one count as raised.
    block(1).GetBuffControl()._attachedBuffInfoList.clear();
  }
}

}  // namespace
