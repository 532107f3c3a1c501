// For tests: parts as templates carry them, read from XML and copied, as the game does.
#pragma once

#include <gmock/gmock.h>

#include "engine/template.h"
#include "widgets/label.h"
#include "widgets/make.h"
#include "widgets/test_screen.h"

struct PartsScreen : testing::Test, widget::TestScreen {
  using Object = engine::Object;

  engine::Ref<Object> top;

  // Loads other elements in place of the last ones.
  void load(const std::string& elements) {
    if (top) top->destroyNow();
    Object& holder = Object::create("holder");
    holder.setActive(false);
    Object& prototype = Object::create("top", &holder);
    engine::TemplateReader reader([&](std::string_view) { return "<object>" + elements + "</object>"; });
    reader.read(prototype, "parts");
    EXPECT_THAT(reader.problems(), testing::IsEmpty());
    top = prototype.instantiate(&anchor);
    top->setName("top");
    holder.destroyNow();
  }
  Object& at(std::string_view path) const { return *top->find(path); }
  template <class T>
  T& the(std::string_view path = {}) const {
    return *(path.empty() ? *top : at(path)).template get<T>();
  }
  void showAgain() {
    top->setActive(false);
    top->setActive(true);
  }
  void swipe(engine::Vec2 from, engine::Vec2 way) {
    down(from);
    move(from + way * 0.5f);
    move(from + way);
    frame(3);
    up(from + way);
    frame(10);
  }

  // A label alone, made by code.
  widget::Label& label(int width, int height) {
    widget::Label& made = widget::addChild(anchor, "label").add<widget::Label>();
    made.setSize(width, height);
    return made;
  }
};
