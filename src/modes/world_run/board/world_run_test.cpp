/*
 * Plays the world run against a server whose state the tests can reach directly, and compares the
 * client's run and board with it. A typical test enters a stage, puts known cards into the hand,
 * uses one and lets time pass until the board is idle again. The server's info, the client's own
 * run and the objects on the board each hold their own state, so a test that arranges something by
 * hand has to change every one it relies on. Other tests send single messages to the client, to
 * reach cases that a turn would not bring about by itself.
 */
#include "servers/world_run.h"

#include "app/game_global.h"
#include "app/schedules.h"
#include "core/build_setting.h"
#include "data/tables/data_manager.h"
#include "engine/world.h"
#include "modes/world_run/board/block_run.h"
#include "modes/world_run/board/character_run_ctrl.h"
#include "modes/world_run/board/run_controller.h"
#include "modes/world_run/board/run_mission_item.h"
#include "modes/world_run/board/run_offline.h"
#include "modes/world_run/board/world_map_run_ctrl.h"
#include "modes/world_run/shared/world_run_manager.h"
#include "net/game/dispatch.h"
#include "net/messages/message_registry.h"
#include "servers/wild_messages.h"
#include "testing/random_player.h"
#include "text/format.h"
#include "ui/popup_manager.h"

namespace {

using EState = RunController::EState;
using BLOCK = BLOCK_RUN_INFO::BLOCK;
using CARD = CARD_RUN_INFO::CARD;
using Direction = WORLD_RUN_DIRECTION;
using Mission = MISSION_RUN_INFO::Mission;

struct WorldRunBoard : RandomPlayer {
  servers::WorldRun& server() { return player().state<servers::WorldRun>(); }
  RunController& board() { return *RunController::current(); }

  // The server's stage begins first, because the client's run is filled from its info and the
  // scene then shows that run. The wait is needed since board() and many tests dereference the
  // controller and its character.
  void enter(int32_t stage = 1) {
    server().beginStage(stage);
    ownRun().Initialize(server().info);
    global().ChangeScene(GameGlobal::SCENE::SCENE_RUN);
    waitUntil([] { return RunController::current() && RunController::current()->_characterRunCtrl; });
    pass(6);  // all that comes into view
  }
  // The hand has two shapes: five slots on the server, where 0 is an empty one, and a list on the
  // client that holds just the cards. Two cards given here leave three slots at 0 and a list of
  // two. More cards than slots would be written past the array.
  void give(std::initializer_list<int32_t> cards) {
    server().info.cardRunDatas = {};
    std::ranges::copy(cards, server().info.cardRunDatas.begin());
    ownRun().cardRunDatas.clear();
    for (const int32_t card : cards) ownRun().cardRunDatas.push_back({card});
  }
  void use(int32_t card, int32_t target = -1) {
    // Set before sending: play waits for Idle, and with the board still idle that wait would end
    // before the card had any effect.
    board().eState = EState::ExecutingPacket;
    NetworkProcess::Send_P_CG_WORLD_RUN_USE_CARD({card}, target);
  }
  void play(int32_t card, int32_t target = -1) {
    use(card, target);
    waitUntil([&] { return board().eState == EState::Idle; });
  }
  // Sends a message to the client without touching the server's info, so the two may differ
  // afterwards. The time that passes lets the client play out its reaction.
  template <class Message>
  void told(const Message& message, double seconds) {
    player().send(message);
    pass(seconds);
  }
};

TEST_F(WorldRunBoard, ADrawnCardIsPlayedAndTheCharacterWalks) {
  enter();
  picture("run_start");
  const int32_t power = ownRun().powerCount;
  NetworkProcess::Send_P_CG_WORLD_RUN_GET_CARD();
  waitUntil([&] { return ownRun().cardRunDatas.size() == 1; });
  EXPECT_EQ(ownRun().powerCount, power - 1);

  // Two cards of the same number, so that the check below also shows that using one doesn't take
  // both out of the hand.
  give({CARD::CARD_MOVE_2, CARD::CARD_MOVE_2});
  use(CARD::CARD_MOVE_2);
  pass(0.65);
  picture("run_walks");
  waitUntil([&] { return board().eState == EState::Idle; });
  EXPECT_EQ(ownRun().cardRunDatas.size(), 1u);
  EXPECT_EQ(ownRun().currentcharacterBlockIndex, 2);
  EXPECT_EQ(board()._characterRunCtrl->CurrentBlockID(), 2);
  EXPECT_EQ(ownRun().turn, 1);
}

// Whatever lies on a block, the client ends where the server has the character.
TEST_F(WorldRunBoard, PlaysEveryBlock) {
  enter(3);
  int32_t shown = 0;
  for (const BLOCK_RUN_INFO& block : tables().BlockRunInfos) {
    // Beginning the stage again undoes what the previous block did to power, cards and position.
    server().beginStage(3);
    // An entry above 0 takes the place of the map's own block, so each row of the table can be
    // tried at index 2, where a move of 2 from the start ends.
    server().info.halfHalfBlocks[2] = block.ID;
    ownRun().Initialize(server().info);
    board()._worldMapRunCtrl->ReCreate(*ownRun().GetMapInfo());
    // Initialize resets only the data; the character on the board still stands where the last
    // round left it.
    board().Teleport(0);
    give({CARD::CARD_MOVE_2, CARD::CARD_MOVE_1});
    use(CARD::CARD_MOVE_2);
    pass(1.75);
    // Item blocks are played and compared like the others, only without a picture.
    if (block.kind != BLOCK_RUN_INFO::Kind::Item) {
      picture("run_block_" + std::to_string(block.ID));
      ++shown;
    }
    waitUntil([&] { return board().eState == EState::Idle; });
    // Compared with the server and not with 2, since a block may send the character on.
    EXPECT_EQ(ownRun().currentcharacterBlockIndex, server().info.CurrentcharacterBlockIndex) << block.ID;
    EXPECT_EQ(board()._characterRunCtrl->CurrentBlockID(), ownRun().currentcharacterBlockIndex) << block.ID;
    EXPECT_EQ(ownRun().powerCount, server().info.powerCount) << block.ID;
    EXPECT_EQ(std::ssize(ownRun().cardRunDatas), 5 - std::ranges::count(server().info.cardRunDatas, 0))
        << block.ID;
  }
  // An empty table would let the loop pass without checking anything.
  EXPECT_GT(shown, 10);
}

TEST_F(WorldRunBoard, PowerCountsOnceItHasArrived) {
  enter(3);
  // Both sides get the block, and ReCreate then makes the board show it; otherwise server and
  // client would disagree about what lies at index 2.
  server().info.halfHalfBlocks[2] = ownRun().halfHalfBlocks[2] = BLOCK::BLOCK_POWER;
  board()._worldMapRunCtrl->ReCreate(*ownRun().GetMapInfo());
  give({CARD::CARD_MOVE_2});
  use(CARD::CARD_MOVE_2);
  // Long enough for the turn to be under way, yet the label must still show the old count.
  pass(1);
  EXPECT_EQ(textOf("lb_count"), "10/10");
  waitUntil([&] { return board().eState == EState::Idle; });
  EXPECT_EQ(textOf("lb_count"), "11/10");
}

// As when a block turns into one that gives power.
TEST_F(WorldRunBoard, PowerThatNoBlockHasAnnouncedCountsAtTheEndOfTheTurn) {
  enter();
  // Puts the client into the middle of a turn without any card having been used, so the new power
  // has to wait for the turn's end.
  board().eState = EState::ExecutingPacket;
  P_GC_REFRESH_WORLD_RUN_POWER power;
  power.powerCount = 12;
  told(power, 0.5);
  EXPECT_EQ(textOf("lb_count"), "10/10");
  told(P_GC_WORLD_RUN_TURN_END(), 0.5);
  EXPECT_EQ(textOf("lb_count"), "12/10");
}

// Through the stages with whatever cards come.
TEST_F(WorldRunBoard, AfterManyTurnsTheClientStillHasWhatTheServerHas) {
  enter();
  bool isCleared = false;
  board().events.missionCleared.listen(board(), [&] { isCleared = true; });
  for (int turn = 0; turn < 40; ++turn) {
    // Refilled on both sides, so that forty turns can't run out of power and the comparison below
    // still holds.
    server().info.powerCount = ownRun().powerCount = 10;
    // A first slot of 0 is taken for an empty hand, so a card is drawn before the turn.
    if (server().info.cardRunDatas.front() == 0) {
      board().eState = EState::CreatingCard;
      NetworkProcess::Send_P_CG_WORLD_RUN_GET_CARD();
      waitUntil([&] { return board().eState == EState::Idle; });
    }
    const int32_t card = server().info.cardRunDatas.front(),
                  before = server().info.CurrentcharacterBlockIndex;
    SCOPED_TRACE(
        text::format("turn {0}, stage {1}, card {2} from {3}", turn, ownRun().stage.get(), card, before));
    // The target is sent with whatever card comes, needed or not. It lies three blocks ahead on
    // the ring: from 22 it is (22 + 3) % 24 = 1.
    use(card, (before + 3) % USER_WORLD_RUN_INFO_RX::blockCount);
    // A turn that clears the mission need not come back to Idle before the next stage starts, so
    // the event ends the wait as well.
    waitUntil([&] { return board().eState == EState::Idle || isCleared; }, 60);
    // Reads the flag and lowers it in one step, so that the next turn doesn't count the same clear
    // again.
    if (std::exchange(isCleared, false)) {
      pass(2);
      board().start(board().NextStage());
      pass(8);
      EXPECT_TRUE(board().eState == EState::Idle);
    }
    const USER_WORLD_RUN_INFO& there = server().info;
    // These are ASSERTs because a difference would carry over into the turns that follow; the
    // first one ends the test.
    ASSERT_EQ(ownRun().stage, there.stage);
    ASSERT_EQ(ownRun().currentcharacterBlockIndex, there.CurrentcharacterBlockIndex);
    ASSERT_EQ(board()._characterRunCtrl->CurrentBlockID(), there.CurrentcharacterBlockIndex);
    ASSERT_EQ(ownRun().powerCount, there.powerCount);
    ASSERT_EQ(ownRun().missionPoint, there.missionPoint);
    ASSERT_EQ(ownRun().missionEradicateDevilCount, there.missionEradicateDevilCount);
    ASSERT_EQ(ownRun().missionMoveCharacterCount, there.missionMoveCharacterCount);
    // The server marks unused places with -1 and the client lists only used ones: with 22 entries
    // at -1 the list must hold 24 - 22 = 2.
    ASSERT_EQ(std::ssize(ownRun().blockIndexes), 24 - std::ranges::count(there.blockIndexes, -1));
    ASSERT_EQ(std::ssize(ownRun().cardRunDatas), 5 - std::ranges::count(there.cardRunDatas, 0));
  }
}

TEST_F(WorldRunBoard, TestersSeeHowTheRunStands) {
  // Comes before enter, so that the flag already holds when the scene is built.
  BuildSetting::_isQA = true;
  enter();
  EXPECT_THAT(textOf("RUN_QA_LOG/AnchorTopLeft/lines"),
              testing::HasSubstr("mapID : 1\nmissionID : 1\nturn : 0"));
  picture("run_qa");
}

TEST_F(WorldRunBoard, TheLobbyLeadsThereAsLongAsTheSeasonLasts) {
  tap("btn_menu");
  EXPECT_TRUE(sees("btn_worldrun"));
  // An end at 1 lies in the past. The menu is still open, so the button has to vanish without the
  // menu being opened anew.
  schedules().worldRunSchedule.rewardEndTime = 1;
  pass(0.5);
  EXPECT_FALSE(sees("btn_worldrun"));
}

TEST_F(WorldRunBoard, AStageIsPlayedFromTheLobby) {
  tap("btn_menu");
  tap("btn_worldrun");
  tap("btn_start");
  waitUntil([] { return RunController::current() && RunController::current()->_characterRunCtrl; });
  pass(8);
  // The limit keeps a stage that is never cleared from looping forever; drawing a card uses up one
  // of the thirty rounds too.
  for (int turn = 0; turn < 30 && !shows("Cleared!"); ++turn) {
    waitUntil([&] { return board().eState == EState::Idle; });
    pass(1);
    if (ownRun().cardRunDatas.empty()) {
      tap("RUN_BTN_GETCARD/touch");
      pass(2);
      continue;
    }
    tap("img_box");
    tap("UseCardBtn");
    pass(1);
    // Some cards ask for a block first. The one three steps ahead is chosen by touching the pixel
    // at which the main camera shows it.
    if (board().eState == EState::BlockPicking) {
      const int32_t ahead = RunController::GetIndexByMoveCount(3);
      const engine::Vec3 place = board().GetBlockRunByIndex(ahead)->object().worldPosition();
      const engine::Vec3 pixel = board().MainCamera()->worldToScreen(place);
      tapAt({pixel.x, pixel.y});
    }
    waitUntil([&] { return board().eState == EState::Idle || shows("Cleared!"); }, 60);
    if (turn == 1) picture("stage_played");
  }
  pass(1.5);
  picture("stage_cleared");
  pass(2);
  tapAt({640, 360});
  pass(8);
  picture("stage_next");
  EXPECT_TRUE(shows("Floor 2"));
  EXPECT_EQ(server().info.stage, 2);
}

TEST_F(WorldRunBoard, AClearedMissionLeadsToTheNextStage) {
  enter();
  bool isCleared = false;
  board().events.missionCleared.listen(board(), [&] { isCleared = true; });
  // The position is set on the server, in the client's run and on the board. Four steps from 22
  // lead over 23, 0 and 1 to 2, so the start is passed once, which clears the first stage's
  // mission.
  server().info.CurrentcharacterBlockIndex = 22;
  ownRun().currentcharacterBlockIndex = 22;
  board().Teleport(22);
  give({CARD::CARD_MOVE_4});
  use(CARD::CARD_MOVE_4);
  waitUntil([&] { return ownRun().missionPassStart == 1; });
  waitUntil([&] { return isCleared; });
  EXPECT_EQ(ownRun().stage, 2);
  board().start(board().NextStage());
  pass(0.5);
  picture("run_between");
  pass(7);
  picture("run_stage_2");
  EXPECT_EQ(board()._worldMapRunCtrl->_mapRunInfo->ID, 2);
  EXPECT_EQ(board()._characterRunCtrl->CurrentBlockID(), 0);
  // The second stage has something to collect on block 1, so the item must be visible again on the
  // reused block.
  EXPECT_TRUE(board().GetBlockRunByIndex(1)->_runMissionItem->object().active());
}

// The messages are made by hand, so that one of them can reset another stage's mission.
TEST_F(WorldRunBoard, AMissionThatIsResetBeginsAnew) {
  enter(2);
  const int32_t point = 1;
  P_GC_WORLD_RUN_GET_ITEM item;
  item.blockIndex = point;
  item.WorldRunEnumBlock = BLOCK::BLOCK_POINT_10;
  told(item, 2);
  // What has been collected disappears from its block.
  EXPECT_FALSE(board().GetBlockRunByIndex(point)->_runMissionItem->object().active());
  P_GC_REFRESH_CLEAR_MISSION progress;
  progress.missionPoint = 10;
  told(progress, 0.5);
  EXPECT_EQ(ownRun().missionPoint, 10);
  EXPECT_TRUE(board().eState == EState::Clear);

  P_GC_WORLD_RUN_RESET_MISSION reset;
  // A reset that names another kind of mission must leave the ten points alone; only the matching
  // one below clears them and brings the item back.
  reset.missionType = Mission::Key;  // of another stage
  told(reset, 0.5);
  EXPECT_EQ(ownRun().missionPoint, 10);
  reset.missionType = Mission::Point;
  told(reset, 1);
  EXPECT_EQ(ownRun().missionPoint, 0);
  EXPECT_TRUE(ownRun().blockIndexes.empty());
  EXPECT_TRUE(board().GetBlockRunByIndex(point)->_runMissionItem->object().active());
}

TEST_F(WorldRunBoard, AnImpIsCaughtAndTheNextOneComesOut) {
  enter(5);
  give({CARD::CARD_TELEPORT_ALL});
  // Remembered before the card is played, because the run names another block once this imp is
  // caught.
  const int32_t first = ownRun().missionEradicateDevilBlockIndex;
  play(CARD::CARD_TELEPORT_ALL, first);
  pass(3);
  EXPECT_EQ(ownRun().missionEradicateDevilCount, 1);
  EXPECT_EQ(ownRun().missionEradicateDevilBlockIndex, server().info.missionEradicateDevilBlockIndex);
  const auto next = board().GetBlockRunByIndex(ownRun().missionEradicateDevilBlockIndex)->_runMissionItem;
  EXPECT_TRUE(next->object().findDeep("eff_devil")->activeInHierarchy());
  picture("run_imp");

  const auto block = board().GetBlockRunByIndex(first);
  const auto again = block->_runMissionItem;
  // Plays the appearance again on the block whose imp has been caught. The effect's parent has to
  // end at full size, whatever scale the catch left it with.
  block->start(again->PlayStartByEradicateDevil(block, first));
  pass(2);
  EXPECT_EQ(again->object().findDeep("eff_devil")->parent()->scale(), engine::Vec3(1, 1, 1));
}

TEST_F(WorldRunBoard, WhoSkipsANumberIsToldWhichComesFirst) {
  enter(4);
  // Eight steps from the start end on a block whose number isn't the first, so the hint appears
  // and nothing is collected.
  give({CARD::CARD_MOVE_8});
  use(CARD::CARD_MOVE_8);
  waitFor("Collect number 1 first.");
  picture("run_number");
  waitUntil([&] { return board().eState == EState::Idle; });
  EXPECT_TRUE(ownRun().blockIndexes.empty());
}

TEST_F(WorldRunBoard, CardsThatWarpLeadToTheirBlock) {
  enter(3);
  struct Case {
    int32_t card, target, to;
  };
  // The cases are one journey and depend on their order: from 0 to 4, three further to 7, forward
  // to 13 and back to 11. The last two cards find their block themselves, hence the target of -1.
  for (const Case& c : {Case{CARD::CARD_TELEPORT_ALL, 4, 4},
                        {CARD::CARD_TELEPORT_SIDE_3, 7, 7},
                        {CARD::CARD_FIND_FORWARD_NEAREST_ITEM_BLOCK, -1, 13},
                        {CARD::CARD_FIND_BACK_NEAREST_HELP_BOCK, -1, 11}}) {
    give({c.card});
    play(c.card, c.target);
    EXPECT_EQ(board()._characterRunCtrl->CurrentBlockID(), c.to) << c.card;
  }
  EXPECT_EQ(ownRun().GetKeyCount(), 2);
}

// A refusal gives the run back to the player, and nothing is spent.
TEST_F(WorldRunBoard, ARefusedCardStaysInTheHand) {
  enter();
  give({CARD::CARD_MOVE_2});
  servers().refuse<P_CG_WORLD_RUN_USE_CARD>(PACKET_ERROR_CODE::ERROR_WORLD_RUN);
  // play returns only when the board is idle again, so getting past this line already shows that
  // the refusal ends the turn.
  play(CARD::CARD_MOVE_2);
  EXPECT_EQ(ownRun().cardRunDatas.size(), 1u);
  EXPECT_EQ(ownRun().currentcharacterBlockIndex, 0);
}

TEST_F(WorldRunBoard, TheCharacterStandsWhereTheServerHasIt) {
  enter();
  P_GC_WORLD_RUN_MOVE move;
  // One step from block 0 would end on 1, but the message says 5. The client reports the
  // contradiction and goes by the server's index.
  move.distance = 1;
  move.characterCurrentIndex = 5;
  expectError("a walk of 1 does not end on block 5");
  told(move, 3);
  EXPECT_EQ(board()._characterRunCtrl->CurrentBlockID(), 5);

  P_GC_WORLD_RUN_TELEPORT nowhere;
  // The blocks count from 0 to 23, so 24 is the first index that doesn't exist. The run has to
  // keep its last position.
  nowhere.targetBlockIndex = 24;
  expectError("the ring has no block 24");
  told(nowhere, 0.5);
  EXPECT_EQ(ownRun().currentcharacterBlockIndex, 5);

  P_GC_WORLD_RUN_HALFHALF_BLOCK turned;
  turned.blockIndex = 5;
  // The character stands on block 5, and it must stay visible although the block's new row doesn't
  // exist.
  turned.changedBlockId = 9;
  expectError("no block of the world run is a 9");
  told(turned, 0.5);
  EXPECT_TRUE(board()._characterRunCtrl->object().activeInHierarchy());
}

TEST_F(WorldRunBoard, ALostConnectionLeavesTheRunAsTheServerHasIt) {
  enter();
  give({CARD::CARD_MOVE_2, CARD::CARD_MOVE_5});
  use(CARD::CARD_MOVE_2);
  // The connection is cut after the server has moved the character but while the client may still
  // be playing the walk.
  waitUntil([this] { return server().info.CurrentcharacterBlockIndex == 2; });
  pass(0.4);
  servers().cut();
  servers().restore();
  waitFor("The connection was lost", 20);
  tap("OK");
  restart();
  EXPECT_EQ(ownRun().currentcharacterBlockIndex, 2);
  // The used card is gone after the restart, as the server had already taken it.
  EXPECT_EQ(ownRun().cardRunDatas, std::vector<CARD_RUN_DATA>{{CARD::CARD_MOVE_5}});
}

TEST_F(WorldRunBoard, NothingBreaksAtRandom) {
  enter();
  playAtRandom(1, 150);
}

TEST_F(WorldRunBoard, TellsWhichBlockIsTouched) {
  enter();
  int32_t touched = -1;
  board().hud.hasLiftedCard = [] { return false; };
  board().events.blockTouched.listen(board(),
                                     [&](const engine::Ref<BlockRun>& block) { touched = block->_index; });
  const auto touch = [&](int32_t index) {
    const engine::Vec3 place = board().GetBlockRunByIndex(index)->object().worldPosition();
    const engine::Vec3 pixel = board().MainCamera()->worldToScreen(place);
    tapAt({pixel.x, pixel.y});
    // Hands back the index and resets it, so a touch that raises no event yields -1 instead of the
    // previous block.
    return std::exchange(touched, -1);
  };
  EXPECT_EQ(touch(6), 6);
  picture("run_board_block_info");
  EXPECT_EQ(touch(18), -1);  // closes what is told of the other
  EXPECT_EQ(touch(18), 18);
  // Closes what the last touch opened. Otherwise the -1 below could come from the open panel and
  // not from the board's state.
  touch(18);
  board().eState = EState::ExecutingPacket;
  EXPECT_EQ(touch(6), -1);
  board().eState = EState::Idle;
}

TEST_F(WorldRunBoard, WildMessagesLeaveTheRunStanding) {
  allowError("");
  enter();
  const int64_t accounts[] = {player().id};
  servers::Chance chance(1);
  for (int i = 0; i < 300; ++i) {
    // Each number between the two IDs has to belong to a known message, since the kind found for
    // it is dereferenced unchecked.
    const auto id =
        static_cast<int32_t>(chance.between(P_GC_WORLD_RUN_GET_CARD::ID, P_GC_WORLD_RUN_HALFHALF_BLOCK::ID));
    const auto bytes = servers::wildMessage(*findMessageKind(id), chance.next(), accounts);
    if (!bytes.empty()) net::receive(net::Line::game, id, bytes);
    pass(1);
  }
  waitUntil([&] { return !board().isFlag; });
  // However the messages left the board, the end of a turn has to bring it back to Idle.
  told(P_GC_WORLD_RUN_TURN_END(), 600);
  EXPECT_TRUE(board().eState == EState::Idle);
}

TEST_F(WorldRunBoard, TheSeasonEndsDuringARun) {
  enter();
  schedules().worldRunSchedule.runEndTime = 1;
  const char* const end = "This season's run is over.";
  waitFor(end);
  picture("run_over");
  // Another popup covers the notice, which has to return once that one is closed; confirming it
  // then leads to the lobby.
  PopupManager::ShowPopupEx({.message = "Something else"});
  pass(1);
  EXPECT_FALSE(shows(end));
  tap("btn_ok");
  waitFor(end);
  tap("btn_ok");
  waitUntil([&] { return scene() == SCENE_LOBBY; });
}

TEST(RunDB, KeepsARunForEachAccount) {
  RunDB runs;
  RunAccountDB& first = runs.Load(7);
  EXPECT_FALSE(first.worldRunData);
  // Loading another account must not move the first one's record, or references handed out earlier
  // would dangle.
  runs.Load(8);
  EXPECT_EQ(&runs.Load(7), &first);
}

}  // namespace
