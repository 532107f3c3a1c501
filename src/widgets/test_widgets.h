// A small screen for the tests of widgets: 128 x 72 pixels, one pixel a unit.
#pragma once

#include <gmock/gmock.h>

#include "engine/world.h"
#include "widgets/panel.h"
#include "widgets/root.h"

namespace widget {

struct WidgetTest : testing::Test {
  engine::World world;
  engine::Object& root = engine::Object::create("root");
  engine::Camera* camera;
  Panel* panel;

  WidgetTest() {
    engine::Screen::resize(128, 72);
    root.add<Root>().setHeights(72, 72);
    panel = &root.add<Panel>();
    engine::Object& eye = engine::Object::create("Camera", &root);
    camera = &eye.add<engine::Camera>();
    camera->size = 1;
    eye.setWorldPosition({0, 0, -10});
  }

  template <class T>
  T& add(std::string_view name, engine::Object* parent = nullptr, engine::Vec3 place = {}) {
    engine::Object& object = engine::Object::create(name, parent == nullptr ? &root : parent);
    object.setPosition(place);
    return object.add<T>();
  }
  // The colour at a place in units from the centre, as 0xRRGGBB.
  static uint32_t pixel(const engine::Picture& picture, int x, int y) {
    const uint32_t p = picture.pixels[(35 - y) * picture.width + x + 64];
    return (p & 255) << 16 | (p & 0xFF00) | (p >> 16 & 255);
  }
  static engine::TexturePtr picture(int width, int height, std::vector<uint32_t> rgb) {
    for (uint32_t& p : rgb) p = 0xFF000000 | (p & 255) << 16 | (p & 0xFF00) | p >> 16;
    return engine::Texture::make({width, height, std::move(rgb)});
  }
};

}  // namespace widget
