// For the tests of this folder: the UI alone on a screen of 1280 x 720, with touches through the real hit test.
#pragma once

#include <gtest/gtest.h>

#include "app/game_global.h"
#include "core/game_state.h"
#include "engine/input.h"
#include "engine/world.h"
#include "ui/gui_manager.h"

struct UiTest : testing::Test {
  UiTest() { engine::Screen::resize(1280, 720); }
  static GameGlobal& game() { return global(); }

  void pass(double seconds) {
    for (double t = 0; t < seconds; t += 0.05) {
      world.frame(0.05);
      engine::Input::get().endFrame();
    }
  }
  void touch(engine::Vec2 fromCentre, engine::TouchPhase phase) {
    engine::Input::get().touch(0, fromCentre + engine::Vec2{640, 360}, phase);
    pass(0.1);
  }
  void tapAt(engine::Vec2 place) {
    touch(place, engine::TouchPhase::began);
    touch(place, engine::TouchPhase::ended);
  }
  void tap(const engine::Object& object) {
    constexpr float pixelsPerUnit = 360;  // the UI root is 2 world units high
    tapAt({object.worldPosition().x * pixelsPerUnit, object.worldPosition().y * pixelsPerUnit});
  }
  void tap(std::string_view pathEnd) {
    const auto object = shown(pathEnd);
    ASSERT_TRUE(object) << pathEnd;
    tap(*object);
  }
  void drag(engine::Vec2 from, engine::Vec2 to) {
    touch(from, engine::TouchPhase::began);
    for (const float part : {0.3f, 0.6f, 1.f, 1.f})
      touch(from + (to - from) * part, engine::TouchPhase::moved);
    touch(to, engine::TouchPhase::ended);
  }
  void back() {
    engine::Input::get().press(engine::Key::escape);
    pass(0.5);
  }
  // The uppermost object that is seen and whose path ends so.
  static engine::Ref<engine::Object> shown(std::string_view pathEnd) {
    engine::Ref<engine::Object> found;
    GUIManager::Instance()->object().forEach([&](engine::Object& object) {
      if (object.activeInHierarchy() && object.path().ends_with('/' + std::string(pathEnd))) found = object;
    });
    return found;
  }

  engine::World world;
};
