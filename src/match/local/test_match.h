// For tests of what is seen of a match: one on this device, loaded and waiting for its players.
#pragma once

#include <gtest/gtest.h>

#include "data/records/rows_map.h"
#include "engine/random.h"
#include "engine/world.h"
#include "match/board/match_stage.h"
#include "match/local/local_match.h"

struct DrawnMatch : testing::Test {
  DrawnMatch() {
    engine::random::seed(5);
    beginLocalMatch();
    while (!match() || !match()->_isLoadEnd) world.frame(0.05);
    stage = match()->object().get<MatchStage>();
    rules = match()->MapLogicInfo();
    rules.playerTurnLimiTime = 60;  // some look on for longer than a turn
    match()->_mapLogicInfo = &rules;
  }

  void pass(double seconds) {
    for (; seconds > 0; seconds -= 0.05) world.frame(0.05);
  }
  template <class Message>
  void receive(Message message, int64_t playerID) {
    message.playerID = playerID;
    match()->Receiver(MessagePtr(new Message(std::move(message))));
  }
  engine::Ref<ingame_main> match() const { return world.findComponent<ingame_main>(); }

  MAP_LOGIC_INFO rules;
  engine::World world;
  engine::Ref<MatchStage> stage;
};
