// For tests of the match's model on a small board, without a window and without a script.
#pragma once

#include <gmock/gmock.h>

#include "app/game_global.h"
#include "data/records/rows_map.h"
#include "engine/world.h"
#include "match/core/ingame_main.h"

// A ring of eight blocks with a branch of two that leaves block 2 and comes back to block 5:
//   0 start, 1 to 3 cities of one colour, 4 resort, 5 city, 6 prison, 7 tax; 8 and 9 the branch
struct MatchModel : testing::Test {
  MatchModel() {
    global().currentScene = GameGlobal::SCENE::SCENE_GAME;
    ROOM_INFO room;
    room.playType = Define::PLAY_TYPE::PLAY_TYPE_FREE_INDIVIDUAL_2;
    room.maxUserCount = 2;
    global().SetRoomInfo(room);

    main.LoadMapRows();
    using enum BoardBlock::Type;
    std::vector<BlockPlan> plan;
    for (const BoardBlock::Type type : {BT_START, BT_DEAL, BT_DEAL, BT_DEAL, BT_RESORT, BT_DEAL, BT_PRISON,
                                        BT_TAX, BT_GOOD_CROSS, BT_LOTTO}) {
      const auto id = static_cast<int32_t>(plan.size());
      plan.push_back({.type = type, .next = (id + 1) % 8, .prev = (id + 7) % 8});
      if (type == BT_DEAL || type == BT_RESORT) plan.back().tolls = {1000, 2000, 4000};
      if (type == BT_DEAL) plan.back().group = id < 4 ? 1 : 2;
    }
    plan[2].by = 8;
    plan[8].next = 9;
    plan[8].prev = 2;
    plan[9].next = 5;
    plan[9].prev = 8;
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

  template <class Message>
  void receive(Message message, int64_t playerID = 1) {
    message.type = Message::ID;
    message.playerID = playerID;
    main.Receiver(MessagePtr(new Message(message)));
  }
  void playAll() {
    for (int i = 0; i < 100 && !main.isIdle(); ++i) world.frame(0.02);
    EXPECT_TRUE(main.isIdle());
  }
  BoardBlock& block(int32_t id) { return main.ExpectBlock(id); }
  Player& player(int64_t id) { return main.ExpectPlayer(id); }

  engine::World world;
  ingame_main& main = engine::Object::create("MainMessage").add<ingame_main>();
};
