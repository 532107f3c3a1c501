// Somebody who touches and presses anything, in one match on this device after another.
#include <gmock/gmock.h>

#include "app/game_global.h"
#include "engine/draw.h"
#include "engine/input.h"
#include "engine/log.h"
#include "engine/random.h"
#include "engine/world.h"
#include "match/local/local_match.h"
#include "widgets/button.h"

namespace {

using engine::Input;
using engine::TouchPhase;

// One act is a key press or a touch from began to ended or cancelled. Frames of a tenth of a
// second run after the press or the release, so that the game can react before the next act.
class Anybody {
 public:
  explicit Anybody(engine::World& world) : world_(world) {}

  void act() {
    // This one draw settles the act: below 0.02 escape, below 0.1 space, below 0.12 a touch that
    // moves and is cancelled, below 0.2 one that moves and ends, and from there on a tap that ends
    // where it began.
    const float mood = engine::random::range(0.f, 1.f);
    if (mood < 0.1f) {
      Input::get().press(mood < 0.02f ? engine::Key::escape : engine::Key::space);
      return pass(3);
    }
    const engine::Vec2 from = somewhere(), to = mood < 0.2f ? somewhere() : from;
    Input::get().touch(0, from, TouchPhase::began);
    pass(engine::random::range(1, 7));
    Input::get().touch(0, to, TouchPhase::moved);
    Input::get().touch(0, to, mood < 0.12f ? TouchPhase::cancelled : TouchPhase::ended);
    pass(engine::random::range(1, 12));
  }

 private:
  void pass(int frames) {
    while (frames-- > 0) {
      world_.frame(0.1);
      Input::get().endFrame();
    }
  }
  // Mostly a button, and seldom one that leaves the match or the game.
  engine::Vec2 somewhere() const {
    std::vector<engine::Object*> buttons;
    for (const auto& root : world_.roots())
      root->forEach([&](engine::Object& part) {
        if (!part.activeInHierarchy() || !part.get<widget::Button>()) return;
        const bool leaves =
            part.name() == "btn_exit" || part.name() == "btn_quit" || part.name() == "btn_end";
        if (!leaves || engine::random::range(0, 30) == 0) buttons.push_back(&part);
      });
    // One time in five the touch lands anywhere on the screen, as it does when no button is
    // active.
    if (buttons.empty() || engine::random::range(0, 5) == 0)
      return {engine::random::range(0.f, 1280.f), engine::random::range(0.f, 720.f)};
    const engine::Object& one = *buttons[engine::random::range(0, static_cast<int>(buttons.size()))];
    const auto camera = engine::Camera::ofLayer(one.layer());
    return camera ? engine::Vec2(camera->worldToScreen(one.worldPosition())) : engine::Vec2();
  }

  engine::World& world_;
};

TEST(Match, StandsAnyTouch) {
  std::vector<std::string> errors;
  const int listener = engine::addLogListener([&](const engine::LogEntry& entry) {
    if (entry.kind != engine::LogKind::log) errors.push_back(entry.text);
  });
  // With a fixed seed the draws repeat from run to run, so a failure can be looked at again.
  engine::random::seed(1);
  {
    // The world is torn down at the end of this block, while the listener still collects, so
    // errors from the tear-down count as well.
    engine::World world;
    Anybody anybody(world);
    for (int i = 0; i < 250 && !world.quitting(); ++i) {
      if (!global().isInMatch() && global()._nextScene != SCENE::SCENE_GAME) beginLocalMatch();
      anybody.act();
    }
  }
  engine::removeLogListener(listener);
  EXPECT_THAT(errors, testing::ElementsAre());
}

}  // namespace
