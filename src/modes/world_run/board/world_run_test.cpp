#include "app/game_global.h"
#include "core/time_manager.h"
#include "data/tables/data_manager.h"
#include "modes/world_run/board/block_run.h"
#include "modes/world_run/board/character_run_ctrl.h"
#include "modes/world_run/board/run_controller.h"
#include "modes/world_run/board/run_mission_item.h"
#include "modes/world_run/board/world_map_run_ctrl.h"
#include "modes/world_run/shared/world_run_manager.h"
#include "servers/world_run.h"
#include "testing/playing.h"
#include "ui/gui_manager.h"

namespace {

using EState = RunController::EState;
using servers::WorldRunSeason;
using CARD = CARD_RUN_INFO::CARD;

struct WorldRunBoard : Playing {
  servers::WorldRun& server() { return player().state<servers::WorldRun>(); }
  USER_WORLD_RUN_INFO_RX& state() { return worldRun().userWorldRunInfo; }
  RunController& board() { return *RunController::current(); }

  void enter(int32_t stage = 1) {
    server().beginStage(stage);
    state().Initialize(server().info);
    GameGlobal::Instance().ChangeScene(GameGlobal::SCENE::SCENE_RUN);
    waitUntil([] { return RunController::current() && RunController::current()->_characterRunCtrl; });
    if (!board().hud.center) GUIManager::Instance()->object().setActive(false);
    pass(6);  // all that comes into view
  }
  void give(std::initializer_list<int32_t> cards) {
    server().info.cardRunDatas = {};
    std::ranges::copy(cards, server().info.cardRunDatas.begin());
    state().cardRunDatas.clear();
    for (const int32_t card : cards) state().cardRunDatas.push_back({card});
  }
  void use(int32_t card, int32_t target = -1) {
    board().eState = EState::ExcutingPacket;
    NetworkProcess::Send_P_CG_WORLD_RUN_USE_CARD({card}, target);
    waitUntil([&] { return board().eState != EState::ExcutingPacket; });
  }
};

TEST_F(WorldRunBoard, ADrawnCardIsPlayedAndTheCharacterWalks) {
  enter();
  picture("run_start");
  const int32_t power = state().powerCount;
  NetworkProcess::Send_P_CG_WORLD_RUN_GET_CARD();
  waitUntil([&] { return state().cardRunDatas.size() == 1; });
  EXPECT_EQ(state().powerCount, power - 1);

  give({CARD::CARD_MOVE_2});
  use(CARD::CARD_MOVE_2);
  EXPECT_TRUE(state().cardRunDatas.empty());
  EXPECT_EQ(state().currentcharacterBlockIndex, 2);
  EXPECT_EQ(board()._characterRunCtrl->CurerntBlockID(), 2);
  EXPECT_EQ(state().turn, 1);
  picture("run_walked");
}

}  // namespace
