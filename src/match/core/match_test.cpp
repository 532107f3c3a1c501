// The match's model as the server's messages change it, on a small board without a window.
#include <gmock/gmock.h>

#include "app/game_global.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/records/rows_skillcard.h"
#include "data/records/skill_type.h"
#include "data/records/user_equip.h"
#include "engine/world.h"
#include "match/core/causes.h"
#include "match/core/held_cards.h"
#include "match/core/ingame_main.h"
#include "match/core/match_rules.h"
#include "match/core/recording_server.h"
#include "net/messages/match_board.h"
#include "net/messages/match_buffs.h"
#include "net/messages/match_money.h"
#include "net/messages/match_talk.h"
#include "net/messages/match_turn.h"
#include "testing/log_watch.h"

namespace {

using Block = BoardBlock;
using testing::ElementsAre;

// A ring of eight blocks with a branch of two that leaves block 2 and comes back to block 5:
//   0 start, 1 to 3 cities of one colour, 4 resort, 5 city, 6 prison, 7 tax; 8 and 9 the branch
struct MatchModel : testing::Test {
  MatchModel() {
    GameGlobal::DoReset();
    global().currentScene = GameGlobal::SCENE::SCENE_GAME;
    ROOM_INFO room;
    room.playType = Define::PLAY_TYPE::PLAY_TYPE_FREE_INDIVIDUAL_2;
    room.maxUserCount = 2;
    global().SetRoomInfo(room);

    main.LoadMapRows();
    using enum Block::Type;
    std::vector<BlockPlan> plan;
    for (const Block::Type type : {BT_START, BT_DEAL, BT_DEAL, BT_DEAL, BT_RESORT, BT_DEAL, BT_PRISON, BT_TAX,
                                   BT_GOOD_CROSS, BT_LOTTO}) {
      const auto id = static_cast<int32_t>(plan.size());
      plan.push_back({.type = type, .next = (id + 1) % 8, .prev = (id + 7) % 8});
      if (type == BT_DEAL || type == BT_RESORT) plan.back().tolls = {1000, 2000, 4000};
      if (type == BT_DEAL) plan.back().group = id < 4 ? 1 : 2;
    }
    plan[2].by = 8;
    plan[8].next = 9, plan[8].prev = 2;
    plan[9].next = 5, plan[9].prev = 8;
    main.CreateBlocks(plan);

    for (int64_t id : {1, 2}) {
      GameUser& user = *global().Users[id - 1];
      user._userInfo->accountSeq = id;
      user._playInfo._slotIndex = static_cast<int32_t>(id - 1);
      user._playInfo._playMoney = 100;
      user._playInfo._veyMoney = 1000;
      main.JoinUser(global().Users[id - 1]);
    }
    main.CurrentMyPlayerID = 1;
    main.StartPlaying();
  }
  ~MatchModel() override { GameGlobal::DoReset(); }

  template <class Message>
  void receive(Message message, int64_t playerID = 1) {
    message.type = Message::ID;
    message.playerID = playerID;
    main.Receiver(std::unique_ptr<PACKET_BASE>(new Message(message)));
  }
  void playAll() {
    for (int i = 0; i < 100 && !main.isIdle(); ++i) world.frame(0.02);
    EXPECT_TRUE(main.isIdle());
  }
  Block& block(int32_t id) { return main.ExpectBlock(id); }
  Player& player(int64_t id) { return main.ExpectPlayer(id); }

  engine::World world;
  ingame_main& main = engine::Object::create("MainMessage").add<ingame_main>();
};

// --- messages

TEST_F(MatchModel, PlaysMessagesOneAfterAnotherAndGoesOnAfterAnError) {
  expectError("P_GC_GET_BLOCK");
  engine::Completion walked;
  std::vector<std::string> shown;
  player(1)
      .msgMoveForward.listen([&](Player&, int32_t, int32_t) -> engine::Pending { return walked; })
      .untilDestroyed(main);
  main.after<P_GC_MOVE_FORWARD>(main, [&](const P_GC_MOVE_FORWARD&) { shown.push_back("walk"); });
  main.after<P_GC_GET_BLOCK>(main,
                             [&](const P_GC_GET_BLOCK& p) { shown.push_back(std::to_string(p.blockID)); });

  P_GC_MOVE_FORWARD move;
  move.step = move.fakeStep = 3;
  receive(move);
  P_GC_GET_BLOCK nowhere, city;
  nowhere.blockID = 99;
  city.blockID = 3;
  city.grade = 1;
  receive(nowhere);
  receive(city);
  receive(P_GC_EMOTICON());  // is only for those who listen

  for (int i = 0; i < 10; ++i) world.frame(0.02);
  EXPECT_THAT(shown, ElementsAre());
  EXPECT_TRUE(main.HasPacket(P_GC_GET_BLOCK::ID, 1));
  EXPECT_FALSE(main.HasPacket(P_GC_EMOTICON::ID));
  walked.complete();
  playAll();
  EXPECT_THAT(shown, ElementsAre("walk", "3"));
  EXPECT_EQ(block(3).Owner(), 1);
}

TEST_F(MatchModel, WhoLeavesIsGoneAtOnceAndTheOthersSeeItInTime) {
  P_GC_EXIT_PLAY exit;
  exit.userId = 2;
  receive(exit);
  playAll();
  EXPECT_TRUE(player(2).IsExitPlayer);
  EXPECT_FALSE(global().Users.empty());

  exit.userId = 1;
  exit.playResult._exp = 30;
  receive(exit);
  EXPECT_EQ(global().OwnerInfo.exp, 30);
  EXPECT_TRUE(global().Users.empty());
  EXPECT_EQ(global()._nextScene, GameGlobal::SCENE::SCENE_LOBBY);
}

TEST_F(MatchModel, SomeMoneyWaitsUntilAPieceComesOverTheBlock) {
  player(1).OverwriteCurrentBlock(2);
  P_GC_MOVE_MONEY steal;
  steal.fromId = 1, steal.toId = 2;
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

TEST_F(MatchModel, AMatchWithoutABoardLeadsBackToTheLobby) {
  expectError("there is no board");
  global().RoomInfo.mapID = 99;
  main.LoadGamePlayData();
  EXPECT_FALSE(main._isLoadEnd);
  EXPECT_EQ(global()._nextScene, GameGlobal::SCENE::SCENE_LOBBY);
}

// --- money

TEST_F(MatchModel, ReserveCoversWhatTheMoneyCannot) {
  std::vector<int64_t> told;
  const auto listening = player(1).msgUpdateMoney.listen(
      [&](const Player&, int64_t money, int64_t vey, bool) { told = {money, vey}; });
  player(1).PayToll(player(2), 100, 100, 400, 0);
  EXPECT_EQ(player(1).PlayMoney, 0);
  EXPECT_EQ(player(1).VeyMoney, 700);
  EXPECT_THAT(told, ElementsAre(-400, -300));
  EXPECT_EQ(player(2).PlayMoney, 500);

  player(1).GetMoneyFromVey(0, 200);  // a loan
  EXPECT_EQ(player(1).PlayMoney, 200);
  EXPECT_EQ(player(1).VeyMoney, 500);
  global().RoomInfo.playType = Define::PLAY_TYPE::PLAY_TYPE_AI_2;  // costs nothing there
  player(1).GetMoneyFromVey(0, 200);
  EXPECT_EQ(player(1).VeyMoney, 500);
}

// --- blocks

TEST_F(MatchModel, BlocksGrowToTheirHighestGradeAndAreFreeWithoutALivingOwner) {
  int built = 0;
  const auto listening = block(1).msgUpgradeBuilding.listen([&](const Block&, int64_t) { ++built; });
  block(1).SetOwnerAndGrade(1, 1, false, -1);
  EXPECT_EQ(block(1).MaxGrade(), 3);
  block(1).SetGrade(5, true);
  block(1).SetGrade(5, true);
  EXPECT_EQ(block(1).Grade(), 3);
  EXPECT_EQ(built, 1);
  EXPECT_EQ(main.GetBlockCurrentToll(&block(1)), 4000);
  EXPECT_EQ(block(1).GetToll(9), 4000);
  EXPECT_TRUE(block(1).IsEnemyBlock(2));
  EXPECT_FALSE(block(1).IsEnemyBlock(1));

  player(1).Bankruptcy = true;
  EXPECT_TRUE(block(1).IsEmpty());
  EXPECT_FALSE(block(1).IsEnemyBlock(2));
  EXPECT_EQ(main.GetOwnedBlockCount(1, ingame_main::OWNED::CITIES, false), 0);
}

TEST_F(MatchModel, BuffsCountDownWithTheTurnsOfWhoCausedThem) {
  blockBuff_control& buffs = block(1).GetBuffControl();
  const auto types = [&] {
    std::vector<int32_t> all;
    for (const BUFF_INFO& buff : buffs._attachedBuffInfoList) all.push_back(buff.buffType);
    return all;
  };
  for (const auto& [type, trigger, turns] : {std::tuple{4, 1, 1}, {9, 2, 1}, {7, 1, -1}}) {
    BUFF_INFO buff;
    buff.buffType = type;
    buff.triggerPlayerId = trigger;
    buff.remainTurnCount = turns;
    buffs.AddBuff(buff);
  }
  main.CalcBuffTurnCount(1, 1);
  EXPECT_THAT(types(), ElementsAre(4, 9, 7));
  main.CalcBuffTurnCount(2, 1);
  EXPECT_THAT(types(), ElementsAre(9, 7));
  main.CalcBuffTurnCount(1, 2);
  EXPECT_THAT(types(), ElementsAre(7));
}

// --- ways

TEST_F(MatchModel, WaysFollowTheBranchAtTheirFirstStepOnly) {
  struct Case {
    int32_t from, steps;
    bool forward;
    int32_t cause, to;
  };
  constexpr int32_t pushed = cause::buff(BUFF_TYPE::BFT_PUSH_MAN), rescued = cause::rescue;
  main._currentTurnUserId = 1;
  for (const auto& [from, steps, forward, cause, to] :
       {Case{0, 3, true, -1, 3}, Case{2, 1, true, -1, 8}, Case{2, 3, true, -1, 5},
        Case{2, 1, true, rescued, 3}, Case{2, 1, true, pushed, 8}, Case{1, 3, false, -1, 6},
        Case{6, 0, true, -1, 6}}) {
    player(1).OverwriteCurrentBlock(from);
    EXPECT_EQ(main.GetDestinationBlockID(player(1), steps, forward, cause), to) << from << '+' << steps;
  }
  player(2).OverwriteCurrentBlock(2);
  EXPECT_EQ(main.GetDestinationBlockID(player(2), 1, true, pushed), 3);  // pushed by somebody else

  EXPECT_EQ(main.GetBlockDist(6, 2, true), 4);
  EXPECT_EQ(main.GetBlockDist(6, 2, false), 4);
  EXPECT_EQ(main.GetBlockDist(6, 8, true), -1);  // the ring does not lead there
}

TEST_F(MatchModel, SkillsReachWhoStandsOnTheNextBlocks) {
  player(2).OverwriteCurrentBlock(3);
  std::vector<int64_t> found;
  using Side = ingame_main::ESelectUser;
  EXPECT_EQ(main.GetTargetListForwardOrBack(2, true, found, Side::All), 0);
  EXPECT_EQ(main.GetTargetListForwardOrBack(3, true, found, Side::Team), 0);
  EXPECT_EQ(main.GetTargetListForwardOrBack(3, true, found, Side::Enemy), 1);
  player(2).Bankruptcy = true;
  EXPECT_EQ(main.GetTargetListForwardOrBack(3, true, found, Side::Enemy), 1);
  EXPECT_THAT(found, ElementsAre(2));
}

TEST_F(MatchModel, APredatorKnowsItsWayOffABranch) {
  const_cast<ITEM_SKILLCARD&>(*HeldCard{4}.row()).type = SKILL_TYPE::ST_VETERAN_PREDATOR;
  player(1).EquipInfo().skillList.skillList[0].iteminfo_skill_ID = 4;
  auto& cards = handOf(main, 1).cards;
  cards = {std::make_shared<HeldCard>(HeldCard{.skillId = 4})};
  for (const auto& [mine, other] : {std::pair(9, 6), std::pair(6, 9)}) {  // by way of block 5
    player(1).OverwriteCurrentBlock(mine), player(2).OverwriteCurrentBlock(other);
    aimVeteranPredators(main, player(1));
    EXPECT_EQ(cards[0]->parameter.dynamicInfo->targetValue, 2) << mine;
  }
}

TEST_F(MatchModel, AFreeBlockHasItsNewOwnerWhileThatIsStillAnnounced) {
  struct Listener : engine::Component {};
  auto& listener = engine::Object::create("listener").add<Listener>();
  int64_t announced = -1;
  int taken = 0;
  main.at<OwnerChanges>(listener,
                        [&](const OwnerChanges& change) { announced = block(change.blockId).Owner(); });
  block(4).msgGetResort.listen(listener, [&](Block&, int64_t) { ++taken; });
  block(5).msgGetBuilding.listen(listener, [&](Block&, int64_t, bool, int32_t) { ++taken; });
  for (const int32_t id : {4, 5}) {
    P_GC_CHANGE_BLOCK_OWNER change;
    change.blockID = id;
    change.newOwnerID = 2;
    change.grade = 1;
    change.causeType = -1;
    announced = -1;
    receive(change);
    playAll();
    EXPECT_EQ(announced, 2) << "block " << id;
  }
  EXPECT_EQ(taken, 2);
}

TEST_F(MatchModel, SharedStatusesCarryNumbersUnlessTheyCannotBeRead) {
  const auto& values = player(1).PlayInfo()._itemAdditionalValue;
  for (const auto& [status, crystals, button] : {std::tuple{"ENERGY_CRYSTALS_5000000000", 5'000'000'000, 0},
                                                 {"GT_BIG_RED_BUTTON_7", 5'000'000'000, 7},
                                                 {"GT_BIG_RED_BUTTON_7x", 5'000'000'000, 7},
                                                 {"ENERGY_CRYSTALS_", 5'000'000'000, 7}}) {
    P_GC_SHARED_STATUS message;
    message.status = status;
    receive(message);
    playAll();
    EXPECT_EQ(values._gt_energy_crystals_value, crystals) << status;
    EXPECT_EQ(values._gt_big_red_button_value, button) << status;
  }
}

TEST_F(MatchModel, BetsArePaidByWhoPutsThemOnTheBlock) {
  RecordingServer::takeOver(main).bettingFee = 10'000'000;  // for every step
  const int64_t fee = main.GetBettingFee(block(1), 1);
  struct Case {
    int32_t buffType, causeType;
    int64_t paid;
  };
  for (const Case& c : {Case{BUFF_TYPE::BFT_BETTING_TYPE_1, cause::freeBet, 0},
                        {BUFF_TYPE::BFT_BETTING_TYPE_1, cause::betForNothing, 0},
                        {BUFF_TYPE::BFT_BETTING_TYPE_2, -1, fee},
                        {BUFF_TYPE::BFT_BETTING_TYPE_1, -1, fee},
                        {BUFF_TYPE::BFT_BETTING_RESORT, -1, 0},
                        {BUFF_TYPE::BFT_SUGAR_HIGH_CANDY, -1, 0},
                        {BUFF_TYPE::BFT_SUGAR_HIGH_CANDY, cause::candyBet, fee}}) {
    player(1).VeyMoney = 10 * fee;
    P_GC_ADD_BUFF_TO_BLOCK add;
    add.blockID = 1;
    add.buffType = c.buffType;
    add.causeType = c.causeType;
    add.triggerPlayerID = 1;
    receive(add);
    playAll();
    EXPECT_EQ(10 * fee - player(1).VeyMoney, c.paid) << "buff " << c.buffType << " cause " << c.causeType;
    block(1).GetBuffControl().RemoveBuff(c.buffType);
  }
}

}  // namespace
