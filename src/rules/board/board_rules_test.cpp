// What only four players, teams or the crossings show, on a board of its own:
//   0 start, 1 2 cities of one colour, 3 4 resorts, 5 6 cities of another, 7 a gift, 8 a tornado, 9 a free
//   city
#include "rules/board/board_rules.h"

#include <gmock/gmock.h>

#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "net/messages/match_talk.h"
#include "net/messages/match_turn.h"
#include "testing/log_watch.h"

namespace {

using Waiting = BoardRules::Waiting;

std::string boardFile() {
  using enum Block::Type;
  const std::vector types{BT_START, BT_DEAL, BT_DEAL,         BT_RESORT,  BT_RESORT,
                          BT_DEAL,  BT_DEAL, BT_DONATE_BLOCK, BT_TORNADO, BT_GET_BLOCK};
  std::string blocks;
  const auto member = [&](const char* name, int value) {
    blocks += '"' + std::string(name) + "\":\"" + std::to_string(value) + "\",";
  };
  for (int id = 0; id < 10; ++id) {
    blocks += id == 0 ? "{" : ",{";
    member("id", id);
    member("type", types[id]);
    member("next", (id + 1) % 10);
    member("prev", (id + 9) % 10);
    if (types[id] == BT_DEAL) member("group", id < 3 ? 1 : 2);
    blocks += R"("name":"b","tolls":["0","100","200","300"]})";
  }
  return R"({"BLOCKS":[)" + blocks + "]}";
}

struct TwoTeams : testing::Test, BoardRules {  // 1 and 2 against 3 and 4
  TwoTeams() {
    map.battleTotalCycle = 25;
    LoadMap(boardFile());
    std::vector<Seat> four;
    for (const int64_t id : {1, 2, 3, 4}) four.push_back({.id = id, .money = 1000});
    sitDown(four, {.map = &map, .inTeams = true});
    giveFirstTurn();
  }
  // Lets the player walk to the block from the one before. Where they throw two dice, the second shows 10,
  // which leads once round the board.
  void arrive(int64_t player, int32_t block) {
    while (CurrentPlayerID() != player || waiting() != Waiting::roll) {
      skipTurn();
      NextTurn();
    }
    infoOf(player)._currentBlockId = block - 1;
    diceNum1 = 1;
    diceNum2 = block > 7 ? 0 : 10;
    diceNum3 = 0;
    ThrowDice();
  }
  int64_t money(int64_t player) const { return infoOf(player)._playMoney; }

  int64_t bettingFee(const Block&, int32_t) const override { return 1; }
  int32_t tollDiscountOf(int64_t) const override { return tollDiscount; }
  void tell(std::shared_ptr<PACKET_GAME_BASE> message) override {
    said.push_back(message->type);
    if (message->type == P_GC_SHOW_STRINGKEY_POPUP::ID)
      rule = message->as<P_GC_SHOW_STRINGKEY_POPUP>()._descIndex.str();
    if (message->type == P_GC_GIVE_TURN::ID) turns.push_back(message->as<P_GC_GIVE_TURN>().toId);
    if (message->type == P_GC_GAME_END::ID)
      for (const auto& result : message->as<P_GC_GAME_END>().playResultInfoList)
        if (result._isWin) winners.push_back(result._playerId);
  }
  int32_t draw(int32_t count) override { return count - 1; }

  MAP_LOGIC_INFO map;
  int32_t tollDiscount = 0;
  std::vector<int64_t> turns, winners;
  std::vector<int32_t> said;
  std::string rule;
};

TEST_F(TwoTeams, TakeTurnsAndSkipWhoIsOut) {
  GiveUp(2);
  for (int i = 0; i < 3; ++i) {
    skipTurn();
    NextTurn();
  }
  EXPECT_THAT(turns, testing::ElementsAre(1, 3, 4, 1));
  EXPECT_EQ(GameCycle(), 24);
  GiveUp(1);
  EXPECT_THAT(winners, testing::ElementsAre(3, 4));
}

TEST_F(TwoTeams, HearWhatDecidesAfterTheLastRound) {
  infoOf(1)._playMoney = 2500;  // the richest player, but not on the richest team
  infoOf(3)._playMoney = infoOf(4)._playMoney = 2000;
  while (!IsOver()) {
    skipTurn();
    NextTurn();
  }
  EXPECT_THAT(winners, testing::ElementsAre(3, 4));
  said.erase(said.begin(), said.end() - 3);
  EXPECT_THAT(said, testing::ElementsAre(int(P_GC_TURN_OVER::ID), int(P_GC_SHOW_STRINGKEY_POPUP::ID),
                                         int(P_GC_GAME_END::ID)));
  EXPECT_EQ(rule, "match_rounds_over_team");
}

TEST_F(TwoTeams, ABossWithoutAnEndToItsMoneyIsNotTheRichest) {
  for (const int64_t boss : {3, 4}) {
    infoOf(boss)._isInfinityMoney = true;
    infoOf(boss)._playMoney = 2500;
  }
  while (!IsOver()) {
    skipTurn();
    NextTurn();
  }
  EXPECT_THAT(winners, testing::ElementsAre(1, 2));
  EXPECT_EQ(rule, "match_rounds_over_raid");
}

TEST_F(TwoTeams, ABossWinsWhenNobodyElseIsLeft) {
  for (const int64_t boss : {3, 4}) {
    infoOf(boss)._isInfinityMoney = true;
    infoOf(boss)._playMoney = 0;
  }
  GiveUp(1);
  GiveUp(2);
  EXPECT_THAT(winners, testing::ElementsAre(3, 4));
}

TEST_F(TwoTeams, BetOnlyWhileSomebodyCanStillPayTheToll) {
  infoOf(2)._veyMoney = infoOf(4)._veyMoney = 1;
  arrive(2, 1);
  arrive(4, 5);
  while (GameCycle() > 1) {
    skipTurn();
    NextTurn();
  }
  arrive(2, 1);
  EXPECT_EQ(waiting(), Waiting::betting);
  arrive(4, 5);
  EXPECT_EQ(waiting(), Waiting::nextTurn);
}

TEST_F(TwoTeams, DoubleTheTollAgainWithASecondBet) {
  DataManager::get().LoadData();
  infoOf(2)._veyMoney = 2;
  arrive(2, 1);
  for (const double factor : {2, 4}) {
    arrive(2, 1);
    BettingResultProcess(BUFF_TYPE::BFT_BETTING_TYPE_1, 1);
    EXPECT_EQ(Board()[1].GetMultiplyValue(), factor);
  }
}

TEST_F(TwoTeams, ShareColoursAndResortsAndPayEachOtherNothing) {
  arrive(1, 3);
  arrive(2, 4);
  arrive(2, 3);
  EXPECT_EQ(money(2), 1000);
  EXPECT_EQ(Board()[3].GetGrade(), 2);
  arrive(1, 1);
  arrive(2, 2);
  arrive(3, 1);
  EXPECT_EQ(money(3), 800);  // twice the toll
  tollDiscount = 10;
  arrive(4, 1);
  EXPECT_EQ(money(4), 820);
  arrive(1, 5);
  arrive(2, 6);
  EXPECT_THAT(winners, testing::ElementsAre(1, 2));
}

TEST_F(TwoTeams, CrossingsGiveToOpponentsAndBlowToTheirCities) {
  arrive(1, 1);
  arrive(2, 6);
  infoOf(3)._playMoney = 5000;
  arrive(1, 7);
  CrossBlockProcess(true);
  EXPECT_EQ(Board()[1].GetOwner(), 4);
  arrive(1, 8);
  CrossBlockProcess(true);
  EXPECT_EQ(infoOf(1)._currentBlockId, 1);
  arrive(3, 9);
  CrossBlockProcess(true);
  EXPECT_EQ(Board()[5].GetOwner(), 3);
}

TEST_F(TwoTeams, ABlockWhoseOwnerHasLeftIsNotTakenOver) {
  arrive(3, 1);
  infoOf(1)._buyoutCount = 1;
  arrive(1, 1);
  ASSERT_EQ(waiting(), Waiting::buyout);
  GiveUp(3);
  BuyoutResultProcess(true, 1);
  EXPECT_EQ(Board()[1].GetOwner(), -1);
  EXPECT_EQ(infoOf(1)._buyoutCount, 1);
  EXPECT_EQ(waiting(), Waiting::nextTurn);
}

TEST_F(TwoTeams, WhoPaysWithTheirLastMoneyPlaysOn) {
  arrive(1, 1);
  infoOf(3)._playMoney = 100;
  infoOf(4)._playMoney = 99;
  arrive(3, 1);
  EXPECT_EQ(money(3), 0);
  EXPECT_EQ(waiting(), Waiting::nextTurn);
  arrive(4, 1);
  EXPECT_FALSE(infoOf(3)._isBankrup);
  EXPECT_TRUE(infoOf(4)._isBankrup);
  arrive(3, 4);
  EXPECT_EQ(Board()[4].GetOwner(), 3);
}

TEST_F(TwoTeams, ABrokenBoardDoesNotLoad) {
  expectError("error Load Json MapData");
  std::string noNext = boardFile();
  noNext.replace(noNext.find(R"("next":"1")"), 10, R"("next":"-1")");
  for (const std::string& file : {boardFile().substr(0, 200), noNext, std::string(R"({"BLOCKS":[]})")}) {
    EXPECT_FALSE(LoadMap(file)) << file;
    EXPECT_THAT(Board(), testing::IsEmpty());
  }
}

}  // namespace
