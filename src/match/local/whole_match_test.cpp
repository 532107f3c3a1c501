// Matches on this device from their beginning to their end.
#include <gmock/gmock.h>

#include "app/game_global.h"
#include "data/records/rows_map.h"
#include "engine/draw.h"
#include "engine/input.h"
#include "engine/log.h"
#include "engine/random.h"
#include "engine/world.h"
#include "match/core/ingame_main.h"
#include "match/local/chance_player.h"
#include "match/local/dummy_server.h"
#include "match/local/local_match.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/popups/result_popup.h"
#include "widgets/button.h"

namespace {

// Two people with one finger, from the first throw until they have left the match.
TEST(Match, IsPlayedByTouchAlone) {
  engine::World world;
  engine::random::seed(1);
  beginLocalMatch();
  for (double t = 0; t < 4; t += 0.05) world.frame(0.05);
  const auto main = world.findComponent<ingame_main>();
  const auto frame = [&](int count) {
    while (count-- > 0) {
      world.frame(0.1);
      engine::Input::get().endFrame();
    }
  };
  const auto tap = [&](const engine::Object& place) {
    const engine::Vec2 point(engine::Camera::ofLayer(place.layer())->worldToScreen(place.worldPosition()));
    engine::Input::get().touch(0, point, engine::TouchPhase::began);
    frame(3);
    engine::Input::get().touch(0, point, engine::TouchPhase::ended);
    frame(2);
  };
  const auto shown = [](engine::Object& below, std::string_view name) {
    std::vector<engine::Object*> found;
    below.forEach([&](engine::Object& part) {
      const bool fits = name.empty() ? part.get<widget::Button>().alive() : part.name() == name;
      if (fits && part.activeInHierarchy()) found.push_back(&part);
    });
    return found;
  };
  const auto server = world.findComponent<dummy_server>();
  const ingame_popup_manager& popups = ingame_popup_manager::of(*main);
  const auto screen = world.find("MatchUIRoot");
  ASSERT_TRUE(screen);
  int throws = 0;
  for (int i = 0; i < 20000 && !world.findComponent<popup_result>(); ++i) {
    frame(5);
    const auto popup = popups.CurPopupObject();
    if (popup && popup->IsShow()) {
      const auto buttons = shown(popup->object(), "");
      ASSERT_FALSE(buttons.empty());
      tap(*buttons[engine::random::range(0, static_cast<int>(buttons.size()))]);
    } else if (main->isIdle() && server->waiting() == dummy_server::Waiting::roll) {
      const auto roll = shown(*screen, "btn_roll");
      ASSERT_EQ(roll.size(), 1) << "after " << throws << " throws";
      tap(*roll[0]);
      ++throws;
    }
  }
  ASSERT_TRUE(world.findComponent<popup_result>()) << "after " << throws << " throws";
  frame(10);
  tap(*shown(*screen, "frame_win").at(0));
  frame(20);
  EXPECT_EQ(global().currentScene, SCENE::SCENE_LOBBY);
}

// In the middle of a walk, of a count of money or of a question.
TEST(Match, EndsCleanlyWhenTheWindowIsClosed) {
  std::vector<std::string> errors;
  const int listener = engine::addLogListener([&](const engine::LogEntry& entry) {
    if (entry.kind != engine::LogKind::log) errors.push_back(entry.text);
  });
  for (const int frames : {5, 90, 260, 400, 555}) {
    engine::random::seed(frames);
    GameGlobal::DoReset();
    engine::World world;
    beginLocalMatch();
    for (int i = 0; i < frames; ++i) {
      world.frame(0.1);
      const auto main = world.findComponent<ingame_main>();
      if (main && !main->object().get<ChancePlayer>()) main->object().add<ChancePlayer>().Init(*main, frames);
    }
  }
  engine::removeLogListener(listener);
  EXPECT_THAT(errors, testing::ElementsAre());
}

struct WholeMatches : testing::Test {
  void enter() {
    beginLocalMatch();
    frames(60);
  }
  void frames(int count, double seconds = 1.0 / 30) {
    for (int i = 0; i < count; ++i) world.frame(seconds);
  }
  engine::Ref<ingame_main> match() const { return world.findComponent<ingame_main>(); }
  engine::Ref<dummy_server> server() const { return world.findComponent<dummy_server>(); }

  engine::World world;
};

TEST_F(WholeMatches, ArePlayedToTheirEndAndTheNextOneIsNew) {
  for (int round = 0; round < 2; ++round) {
    enter();
    ASSERT_TRUE(match());
    EXPECT_FALSE(server()->IsOver());
    match()->object().add<ChancePlayer>().Init(*match(), round);
    for (int i = 0; i < 5000 && !server()->IsOver(); ++i) world.frame(0.5);
    EXPECT_TRUE(server()->IsOver());
  }
}

TEST_F(WholeMatches, GoOnWithoutWhoDoesNotRoll) {
  enter();
  const auto mover = server()->CurrentPlayerID();
  const float limit = static_cast<float>(match()->MapLogicInfo().playerTurnLimiTime);
  frames(10, limit / 10);
  EXPECT_EQ(match()->ExpectPlayer(mover).CurrentBlockId(), 0);
  frames(10, 1);
  EXPECT_NE(match()->ExpectPlayer(mover).CurrentBlockId(), 0);
}

}  // namespace
