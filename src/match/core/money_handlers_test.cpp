#include "match/core/causes.h"
#include "match/core/match_pots.h"
#include "match/core/test_handlers.h"
#include "match/core/test_model.h"
#include "net/messages/match_board.h"
#include "net/messages/match_money.h"

namespace {

using MoneyHandlers = Handlers;
using MoneyMessages = MatchModel;

TEST_F(MoneyHandlers, ABountyIsNotPaidOutsideOfARaid) {
  open("seat 1 _playMoney=100 _veyMoney=0");
  play("GET_REWARD playerID=1 toBeforeMoney=100 amount=50 causeType=10076");
  EXPECT_EQ(player(1).PlayMoney + player(1).VeyMoney, 100);
}

TEST_F(MoneyHandlers, TheMoneyBoxAndTheStakesAreKept) {
  open();
  play(
      "PAY_TAX playerID=1 buildingCount=1 fromBeforeMoney=1000 curAmount=300\nEFFECT_SCRIPT _effectType=48 "
      "addValues[0]=70\n"
      "EFFECT_SCRIPT _effectType=48 addValues[0]=-5");
  player(2).SendMoneyToMoneyBox_MAT_4TH(1000, -101);
  EXPECT_EQ(main().state<MatchPots>().ChargedTax, 350);
  EXPECT_EQ(main().state<MatchPots>().TotalBettingMoney.get(), 70);
  player(2).GetReward(899, 350, false);
  EXPECT_EQ(main().state<MatchPots>().ChargedTax, 0);
}

TEST_F(MoneyHandlers, WhatTheBossOfARaidPaysCountsForTheGuild) {
  open("seat 1 _veyMoney=0\nseat 2 _isGuildRaidBoss=1",
       "playType=" + std::to_string(Define::PLAY_TYPE::PLAY_TYPE_GUILD_RAID_INDIVIDUAL));
  play(
      "PAY_TOLL playerID=2 toId=1 fromBeforeMoney=100 amount=30\n"
      "PAY_TOLL playerID=1 toId=2 fromBeforeMoney=100 amount=1\n"
      "MOVE_MONEY fromId=2 toId=1 fromBeforeMoney=100 amount=20 causeType=-1\n"
      "GET_REWARD playerID=1 amount=5 causeType=10076\nGET_REWARD playerID=2 amount=9 causeType=10076");
  EXPECT_EQ(main()._guildRaidAchieveCurrency.get(), 55);
  EXPECT_EQ(player(1).VeyMoney, 5);
}

TEST_F(MoneyMessages, SomeMoneyWaitsUntilAPieceComesOverTheBlock) {
  player(1).OverwriteCurrentBlock(2);
  P_GC_MOVE_MONEY steal;
  steal.fromId = 1;
  steal.toId = 2;
  steal.fromBeforeMoney = steal.toBeforeMoney = 100;
  steal.amount = 40;
  steal.causeType = cause::buff(BUFF_TYPE::BFT_GET_MONEY_FROM_PASSED_CHAR);
  receive(steal);
  playAll();
  EXPECT_EQ(player(2).PlayMoney, 100);

  P_GC_MOVE_FORWARD move;
  move.step = move.fakeStep = 3;
  receive(move, 2);
  playAll();
  EXPECT_EQ(player(2).PlayMoney, 140);
  EXPECT_EQ(player(1).PlayMoney, 60);
}

}  // namespace
