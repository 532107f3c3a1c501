#include "app/game_global.h"
#include "engine/input.h"
#include "match/local/test_match.h"

namespace {

struct MatchBackKeyTest : DrawnMatch {};

TEST_F(MatchBackKeyTest, ClosesChoicesUnlessTheMatchLoadsOrIsWatchedByItsTeam) {
  pass(1);
  int closed = 0;
  const auto listening = match()->OnIngamePopupClose.listen([&closed](int32_t) { ++closed; });
  const auto isServed = [&] {
    const int before = closed;
    engine::Input::get().press(engine::Key::escape);
    world.frame(0);
    engine::Input::get().endFrame();
    const bool isClosed = closed > before;
    pass(0.3);
    return isClosed;
  };
  match()->_isLoadEnd = false;
  EXPECT_FALSE(isServed());
  match()->_isLoadEnd = true;
  global().takeRole({.watchesTeam = true});
  EXPECT_FALSE(isServed());
  global().takeRole({});
  EXPECT_TRUE(isServed());
}

}  // namespace
