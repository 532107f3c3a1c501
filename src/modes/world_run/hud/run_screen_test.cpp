// The world run, played by touching its screen.
#include "app/game_global.h"
#include "app/schedules.h"
#include "core/time_manager.h"
#include "data/tables/data_manager.h"
#include "modes/world_run/board/block_run.h"
#include "modes/world_run/board/run_controller.h"
#include "modes/world_run/hud/run_card.h"
#include "modes/world_run/shared/world_run_manager.h"
#include "net/messages/adverts.h"
#include "net/messages/errors.h"
#include "servers/world_run.h"
#include "session/ads_manager.h"
#include "testing/quick_taps.h"
#include "testing/random_player.h"
#include "ui/scene_message_ex.h"

namespace {

using CARD = CARD_RUN_INFO::CARD;
using EState = RunController::EState;

struct WorldRunScreen : RandomPlayer {
  servers::WorldRun& server() { return player().state<servers::WorldRun>(); }
  RunController& run() { return *RunController::current(); }
  bool isIdle() { return run().eState == EState::Idle; }
  size_t cardsShown() {
    return run().hud.center->inParents<UIRootEx>()->object().allInChildren<UIRunCard>().size();
  }

  void enter(std::initializer_list<int32_t> cards = {}, int32_t stage = 1, int32_t block = 0) {
    server().beginStage(stage);
    server().info.CurrentcharacterBlockIndex = block;
    server().info.cardRunDatas = {};
    std::ranges::copy(cards, server().info.cardRunDatas.begin());
    ownRun().Initialize(server().info);
    global().ChangeScene(GameGlobal::SCENE::SCENE_RUN);
    waitUntil([] { return RunController::current() && RunController::current()->_characterRunCtrl; });
    pass(8);  // all that comes into view
  }
};

TEST_F(WorldRunScreen, TheLobbyLeadsIntoARun) {
  tap("btn_menu");
  tap("btn_worldrun");
  pass(1);
  picture("from_the_lobby");
  DataManager::get().LocalTutorialStates.erase("tutorial_worldrun");
  tap("btn_start");
  waitUntil([] { return SceneMessageEx::current() && SceneMessageEx::current()->IsPlayingTutorial(); });
  pass(2);
  picture("run_lesson");
  tapAt({640, 360});
  pass(0.5);
  tapAt({640, 360});
  waitFor("Once around");
  pass(0.5);
  picture("run_mission");
  pass(4);
  EXPECT_FALSE(shows("Once around"));
  EXPECT_TRUE(canTap("RUN_BTN_GETCARD/touch"));
}

TEST_F(WorldRunScreen, ACrowTakesACard) {
  enter({CARD::CARD_MOVE_2, CARD::CARD_MOVE_5, CARD::CARD_MOVE_2}, 1, 18);
  picture("run_three_cards");
  tap("img_box");
  tap("UseCardBtn");  // to the crow
  waitUntil([&] { return ownRun().cardRunDatas.size() == 1; });
  pass(1);
  picture("run_card_taken");
  waitUntil([&] { return isIdle(); });
  pass(1);
  EXPECT_EQ(ownRun().currentcharacterBlockIndex, 20);
  EXPECT_EQ(cardsShown(), 1u);
  picture("run_after_crow");
}

TEST_F(WorldRunScreen, AnAngelBringsACard) {
  enter({CARD::CARD_MOVE_2}, 1, 20);
  tap("img_box");
  tap("UseCardBtn");
  waitUntil([&] { return ownRun().cardRunDatas.empty(); });
  waitUntil([&] { return ownRun().cardRunDatas.size() == 1; });
  pass(0.6);
  picture("run_angel");
  waitUntil([&] { return isIdle(); });
  pass(1);
  picture("run_angel_over");
  EXPECT_TRUE(canTap("img_box"));
}

TEST_F(WorldRunScreen, TheHatTurnsCardsIntoPower) {
  enter({CARD::CARD_MOVE_1, CARD::CARD_MOVE_5, CARD::CARD_MOVE_4}, 5, 15);
  server().info.powerCount = 4;
  ownRun().powerCount = 4;
  tap({"img_box", "1 step"});
  tap("UseCardBtn");
  waitUntil([&] { return ownRun().currentcharacterBlockIndex == 16; });
  pass(1.6);
  picture("run_hat_block");
  waitUntil([&] { return ownRun().cardRunDatas.empty(); });
  pass(0.3);
  picture("run_hat_power");
  waitUntil([&] { return isIdle(); });
  EXPECT_GT(ownRun().powerCount, 4);
  EXPECT_EQ(textOf("RUN_BTN_GETCARD/lb_count"), std::to_string(ownRun().powerCount) + "/10");
  EXPECT_FALSE(sees("img_box"));
}

TEST_F(WorldRunScreen, ADrawnCardIsPlayed) {
  enter();
  picture("run_begins");
  tap("RUN_BTN_GETCARD/touch");
  waitUntil([&] { return isIdle() && ownRun().cardRunDatas.size() == 1; });
  EXPECT_TRUE(shows(std::to_string(ownRun().powerCount) + "/10"));
  tap("img_box");
  picture("run_card_lifted");
  tap("UseCardBtn");
  waitUntil([&] { return bool(sees("text_number")); });
  pass(0.15);
  picture("run_card_steps");
  waitUntil([&] { return isIdle(); });
  EXPECT_TRUE(ownRun().cardRunDatas.empty());
  EXPECT_EQ(ownRun().turn, 1);
  EXPECT_FALSE(sees("img_box"));
}

TEST_F(WorldRunScreen, TheBalloonAsksWhereTo) {
  enter({CARD::CARD_MOVE_1, CARD::CARD_TELEPORT_SIDE_3});
  picture("run_hand");
  tap({"img_box", "Balloon"});
  tap("UseCardBtn");
  waitUntil([&] { return run().eState == EState::BlockPicking; });
  pass(0.5);
  picture("run_where_to");
  EXPECT_TRUE(run().GetBlockRunByIndex(21)->CanSelect && !run().GetBlockRunByIndex(4)->CanSelect);
  tap("RUN_SKILL_CANCEL");
  waitUntil([&] { return isIdle(); });
  EXPECT_EQ(ownRun().cardRunDatas.size(), 2u);
  EXPECT_FALSE(run().GetBlockRunByIndex(21)->CanSelect);

  pass(1);
  tap({"img_box", "Balloon"});
  tap("UseCardBtn");
  waitUntil([&] { return run().eState == EState::BlockPicking; });
  const engine::Vec3 spot =
      run().MainCamera()->worldToScreen(run().GetBlockRunByIndex(2)->object().worldPosition());
  tap("btn_back");
  tapAt({spot.x, spot.y});  // beside the question
  EXPECT_EQ(run().eState, EState::BlockPicking);
  if (popups() > 0) tap("btn_cancel");
  pass(0.5);
  tapAt({spot.x, spot.y});
  waitUntil([&] { return isIdle(); });
  EXPECT_EQ(ownRun().currentcharacterBlockIndex, 2);
  EXPECT_EQ(ownRun().cardRunDatas.size(), 1u);
}

TEST_F(WorldRunScreen, FurtherTapsOnTheMagicDoorsButtonChooseNoBlock) {
  enter({CARD::CARD_TELEPORT_ALL});
  tap("img_box");
  pass(0.5);
  const engine::Vec2 place = sight::middleOf(the("UseCardBtn")) - engine::Vec2(60, 20);
  ASSERT_FALSE(run().BlocksAt(place).empty());
  tapHurriedly(*this, place, 2);
  EXPECT_EQ(run().eState, EState::BlockPicking);
  pass(0.5);
  tapAt(place);
  EXPECT_NE(run().eState, EState::BlockPicking);
}

TEST_F(WorldRunScreen, ACardWithoutAnAimSaysSo) {
  enter({CARD::CARD_FIND_FORWARD_NEAREST_ITEM_BLOCK, CARD::CARD_MOVE_1});
  tap({"img_box", "Treasure scent"});
  pass(0.5);
  picture("run_no_item");
  EXPECT_TRUE(shows("No item lies ahead of you."));
  EXPECT_FALSE(sees("UseCardBtn"));
  tap({"img_box", "1 step"});
  pass(0.5);
  picture("run_other_card");
  EXPECT_TRUE(canTap("UseCardBtn"));
}

TEST_F(WorldRunScreen, ARefusedCardComesBack) {
  enter({CARD::CARD_MOVE_1});
  servers().refuse<P_CG_WORLD_RUN_USE_CARD>(PACKET_ERROR_CODE::ERROR_WORLD_RUN);
  tap("img_box");
  tap("UseCardBtn");
  waitUntil([&] { return isIdle(); });
  pass(1);
  picture("run_refused");
  servers().restore();
  tap("img_box");
  tap("UseCardBtn");
  waitUntil([&] { return isIdle() && ownRun().cardRunDatas.empty(); });
}

TEST_F(WorldRunScreen, ACardThatAnotherRefusalGaveBackGoesOnceItIsUsed) {
  enter({CARD::CARD_MOVE_1});
  servers().delay<P_CG_WORLD_RUN_USE_CARD>(2);
  tap("img_box");
  tap("UseCardBtn");
  pass(0.5);
  P_GC_ERROR other;
  other.errorCode = PACKET_ERROR_CODE::ERROR_USE_FREE_CHARGE;
  player().send(other);
  pass(0.5);
  EXPECT_TRUE(sees("img_box"));
  waitUntil([&] { return isIdle() && ownRun().cardRunDatas.empty(); });
  pass(1);
  EXPECT_FALSE(sees("img_box"));
}

TEST_F(WorldRunScreen, ATouchTellsWhatABlockDoes) {
  enter();
  const engine::Vec3 spot =
      run().MainCamera()->worldToScreen(run().GetBlockRunByIndex(8)->object().worldPosition());
  tapAt({spot.x, spot.y});
  pass(0.5);
  picture("run_block_info");
  EXPECT_TRUE(sees("RUN_POPUP_BLOCK_INFO"));
  EXPECT_TRUE(shows("Nothing happens here.") && shows("Gold")) << "an empty block, with the floor's gift";
  tap("btn_cancel_color");
  pass(0.5);
  EXPECT_FALSE(sees("RUN_POPUP_BLOCK_INFO"));
  tapAt({spot.x, spot.y});
  pass(0.5);
  swipe({spot.x, spot.y}, {spot.x, spot.y}, 0);  // closes it
  tapAt({spot.x, spot.y});
  pass(0.5);
  EXPECT_TRUE(canTap("btn_cancel_color")) << "a block was touched while the panel closed";
}

TEST_F(WorldRunScreen, ATouchOfTheBoardPutsTheCardBack) {
  enter({CARD::CARD_MOVE_1});
  tap("img_box");
  pass(0.5);
  ASSERT_TRUE(sees("UseCardBtn"));
  const engine::Vec3 spot =
      run().MainCamera()->worldToScreen(run().GetBlockRunByIndex(8)->object().worldPosition());
  tapAt({spot.x, spot.y});
  pass(0.5);
  EXPECT_FALSE(sees("UseCardBtn") || sees("RUN_POPUP_BLOCK_INFO"));
}

TEST_F(WorldRunScreen, AFloorIsClearedAndTheNextOneBegins) {
  enter({CARD::CARD_MOVE_2}, 1, 23);
  worldRun().preRank = 20;
  tap("img_box");
  tap("UseCardBtn");
  waitFor("Cleared!");
  pass(1.5);
  picture("run_cleared");
  EXPECT_EQ(ownRun().stage, 2);
  EXPECT_TRUE(sees("stage/up")) << "the rank is better than before";
  tap("UI/black");
  waitFor("Floor 2");
  pass(3);
  picture("run_next_floor");
  EXPECT_TRUE(isIdle());
}

TEST_F(WorldRunScreen, WhatIsCollectedFliesToItsCounter) {
  enter({CARD::CARD_MOVE_1}, 2);
  tap("img_box");
  tap("UseCardBtn");
  waitUntil([&] { return !ownRun().blockIndexes.empty(); });
  pass(0.4);
  picture("run_points");
  EXPECT_TRUE(sees("run_get_mission_ui"));
  waitFor("20/150");
  waitUntil([&] { return isIdle(); });
}

TEST_F(WorldRunScreen, TheFloorsGiftIsNamed) {
  enter({CARD::CARD_MOVE_1}, 1, 7);
  tap("img_box");
  tap("UseCardBtn");
  waitFor("Gold");
  pass(0.3);
  picture("run_gift");
  waitUntil([&] { return isIdle() && !shows("Gold"); });
}

TEST_F(WorldRunScreen, TheGiftOfTheBlockThatClearsAFloorIsSeenFirst) {
  enter({CARD::CARD_MOVE_1}, 1, 7);
  tap("img_box");
  tap("UseCardBtn");
  waitFor("Gold");
  player().send(P_GC_WORLD_RUN_CLEAR_MISSION{.worldRunData = server().info});
  waitFor("Cleared!");
  EXPECT_FALSE(shows("Gold"));
}

TEST_F(WorldRunScreen, MovesInARowAreCounted) {
  enter({CARD::CARD_MOVE_1}, 6);
  EXPECT_TRUE(sees("RUN_HELP"));
  tap("img_box");
  tap("UseCardBtn");
  waitUntil([&] { return ownRun().missionMoveCharacterCount == 2; });  // the block leads on
  pass(0.4);
  picture("run_moves");
  EXPECT_EQ(textOf("eff_move_title/text_nuber_nomal"), "2");
  waitUntil([&] { return isIdle(); });
  pass(1);
  picture("run_moved");
}

TEST_F(WorldRunScreen, WithoutPowerAnAdvertHelps) {
  AdsManager::Initialize();
  waitUntil(AdsManager::IsLoaded);
  enter();
  server().info.powerCount = 0;
  ownRun().powerCount = 0;
  ownRun().powerChargeTime = server().info.powerChargeTime = now();
  tap("RUN_BTN_GETCARD/touch");
  tap("btn_ad_Plus");
  tap("Watch");
  pass(2);
  EXPECT_EQ(textOf("RUN_BTN_GETCARD/lb_count"), "3/10");
}

TEST_F(WorldRunScreen, AdvertsAreAskedForAgainWhenTheirTimeIsOver) {
  global().ownRecords()._ads.SetUserAdvertisingInfo(
      {.type = ADVERTISING_TYPE::AD_WORLD_RUN_POWER, .resetTime = now() + 60});
  enter();
  const size_t before = servers().heard<P_CG_ADVERTISING_LIST>().size();
  pass(30);
  EXPECT_EQ(servers().heard<P_CG_ADVERTISING_LIST>().size(), before);
  pass(30);
  EXPECT_EQ(servers().heard<P_CG_ADVERTISING_LIST>().size(), before + 1);
}

TEST_F(WorldRunScreen, TheWayOutAsksFirst) {
  enter({CARD::CARD_MOVE_1});
  tap("btn_back");
  picture("run_exit");
  tap("btn_ok");
  waitUntil([&] { return scene() == GameGlobal::SCENE::SCENE_LOBBY; });
  enter({CARD::CARD_MOVE_1});
  back();
  tap("btn_ok");
  waitUntil([&] { return scene() == GameGlobal::SCENE::SCENE_LOBBY; });
}

TEST_F(WorldRunScreen, WhoComesBackHasOneHandAndPlaysOn) {
  enter({CARD::CARD_MOVE_1});
  back();
  tap("btn_ok");
  waitUntil([&] { return scene() == GameGlobal::SCENE::SCENE_LOBBY; });
  enter({CARD::CARD_MOVE_2});
  EXPECT_EQ(cardsShown(), 1u);
  tap("img_box");
  tap("UseCardBtn");
  waitUntil([&] { return isIdle() && ownRun().currentcharacterBlockIndex == 2; });
  EXPECT_EQ(ownRun().turn, 1);
}

TEST_F(WorldRunScreen, BackLeadsWhoWasCalledAwayToTheLobby) {
  enter({CARD::CARD_MOVE_2});
  tap("img_box");
  tap("UseCardBtn");
  global().ChangeScene(GameGlobal::SCENE::SCENE_SHOP);  // before the turn is over
  waitUntil([&] { return scene() == GameGlobal::SCENE::SCENE_SHOP; });
  pass(1);
  global().PrevScene();
  waitUntil([&] { return scene() == GameGlobal::SCENE::SCENE_LOBBY; });
}

TEST_F(WorldRunScreen, AConnectionLostInATurnLocksNothing) {
  enter({CARD::CARD_MOVE_1});
  servers().delay<P_CG_WORLD_RUN_USE_CARD>(servers::Servers::forever);
  tap("img_box");
  tap("UseCardBtn");
  pass(1.5);
  servers().cut();
  waitFor("The connection was lost", 20);
  picture("run_lost");
  servers().restore();
  tap("OK");
  waitUntil([&] { return scene() == GameGlobal::SCENE::SCENE_LOBBY; });
  pass(2);
  tap("btn_menu");
  pass(1);
}

TEST_F(WorldRunScreen, ASeasonThatIsOverPaysFirst) {
  server().beginStage(8);
  ownRun().Initialize(server().info);
  servers().state<servers::WorldRunSeason>().begin(servers::WorldRunSeason::reward);
  NetworkProcess::Send_P_CG_REFRESH_WORLD_RUN_SCHEDULE();
  pass(1);
  tap("btn_menu");
  tap("btn_worldrun");
  waitFor("Your season");
  pass(0.5);
  picture("season_paid");
  tap("RUN_POPUP_REWARD_RESULT/btn_close");
  waitFor("The season is over");
  pass(0.5);
  picture("season_over");
  EXPECT_TRUE(ownRun().rewarded);
  tap("btn_close");
  tap("btn_worldrun");
  waitFor("The season is over");  // paid once
}

TEST_F(WorldRunScreen, TheNextSeasonIsKnownToWhoWaitsInTheLobby) {
  auto& season = servers().state<servers::WorldRunSeason>();
  season.begin(servers::WorldRunSeason::over);
  NetworkProcess::Send_P_CG_REFRESH_WORLD_RUN_SCHEDULE();
  pass(2);
  season.begin(servers::WorldRunSeason::run);
  ++season.times.season;
  pass(70);
  EXPECT_EQ(schedules().worldRunSchedule.season, season.times.season);
}

TEST_F(WorldRunScreen, ASeasonIsPaidWhereverThePlayerIs) {
  server().beginStage(8);
  ownRun().Initialize(server().info);
  go(SCENE_SHOP);
  servers().state<servers::WorldRunSeason>().begin(servers::WorldRunSeason::reward);
  NetworkProcess::Send_P_CG_REFRESH_WORLD_RUN_SCHEDULE();
  waitFor("Your season", 65);
  EXPECT_TRUE(ownRun().rewarded);
}

TEST_F(WorldRunScreen, ItsResultIsToldUntilItWasRead) {
  server().beginStage(8);
  ownRun().Initialize(server().info);
  servers().state<servers::WorldRunSeason>().begin(servers::WorldRunSeason::reward);
  NetworkProcess::Send_P_CG_REFRESH_WORLD_RUN_SCHEDULE();
  waitFor("Your season", 65);
  restart();
  waitFor("Your season");
  tap("RUN_POPUP_REWARD_RESULT/btn_close");
  restart();
  pass(5);
  EXPECT_FALSE(shows("Your season"));
}

TEST_F(WorldRunScreen, ARefusedRewardStillShowsTheSeason) {
  server().beginStage(8);
  ownRun().Initialize(server().info);
  servers().state<servers::WorldRunSeason>().begin(servers::WorldRunSeason::reward);
  NetworkProcess::Send_P_CG_REFRESH_WORLD_RUN_SCHEDULE();
  pass(1);
  servers().refuse<P_CG_WORLD_RUN_REWARD>(PACKET_ERROR_CODE::ERROR_WORLD_RUN_REWARD);
  tap("btn_menu");
  tap("btn_worldrun");
  waitFor("could not be collected");
  waitFor("The season is over");
  pass(0.5);
  picture("season_refused");
}

TEST_F(WorldRunScreen, ARewardThatHangsStillShowsTheSeasonAndIsPaidLater) {
  server().beginStage(8);
  ownRun().Initialize(server().info);
  servers().state<servers::WorldRunSeason>().begin(servers::WorldRunSeason::reward);
  NetworkProcess::Send_P_CG_REFRESH_WORLD_RUN_SCHEDULE();
  pass(1);
  servers().delay<P_CG_WORLD_RUN_REWARD>(servers::Servers::forever);
  tap("btn_menu");
  tap("btn_worldrun");
  waitFor("The season is over", 40);
  servers().restore();
  pass(10);
  tap("btn_close");
  tap("btn_worldrun");
  waitFor("Your season");
}

struct KoreanWorldRun : WorldRunScreen {
  KoreanWorldRun() { language = "kr"; }
};

TEST_F(KoreanWorldRun, IsPlayedAtRandom) {
  enter({CARD::CARD_MOVE_1, CARD::CARD_TELEPORT_ALL, CARD::CARD_FIND_FORWARD_NEAREST_ITEM_BLOCK}, 6);
  picture("run_korean");
  playAtRandom(3, 150);
}

}  // namespace
