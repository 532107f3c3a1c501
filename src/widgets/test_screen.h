// For tests: a screen of 1280 x 720 units and pixels, with a UI camera, a panel and a finger.
#pragma once

#include "engine/draw.h"
#include "engine/input.h"
#include "engine/world.h"
#include "widgets/collider.h"
#include "widgets/event_camera.h"
#include "widgets/events.h"
#include "widgets/panel.h"
#include "widgets/root.h"

namespace widget {

struct TestScreen {
  engine::World world;
  engine::Object& root = engine::Object::create("UIRoot");
  engine::Object& anchor = engine::Object::create("Anchor", &root);

  TestScreen() {
    engine::Screen::resize(1280, 720);
    root.add<Root>();
    engine::Object& eye = engine::Object::create("Camera", &root);
    eye.add<engine::Camera>().size = 1;
    eye.add<EventCamera>();
    anchor.add<Panel>();
  }

  // A widget with a collider; its place counts from the middle of the parent.
  engine::Object& box(std::string_view name, engine::Rect place, int depth = 0,
                      engine::Object* parent = nullptr) {
    engine::Object& made = engine::Object::create(name, parent == nullptr ? &anchor : parent);
    made.setPosition({place.x, place.y});
    Widget& widget = made.add<Widget>();
    widget.setSize(int(place.width), int(place.height));
    widget.setDepth(depth);
    made.add<Collider>();
    widget.fitCollider();
    return made;
  }

  // Frames of a tenth of a second. Places count from the middle of the screen.
  void frame(int count = 1) {
    while (count-- > 0) {
      world.frame(0.1);
      engine::Input::get().endFrame();
    }
  }
  void touch(engine::Vec2 place, engine::TouchPhase phase, int id = 0) {
    engine::Input::get().touch(id, place + engine::Vec2{640, 360}, phase);
    frame();
  }
  void down(engine::Vec2 place) { touch(place, engine::TouchPhase::began); }
  void move(engine::Vec2 place) { touch(place, engine::TouchPhase::moved); }
  void up(engine::Vec2 place) { touch(place, engine::TouchPhase::ended); }
  void tap(engine::Vec2 place) {
    down(place);
    up(place);
  }
};

}  // namespace widget
