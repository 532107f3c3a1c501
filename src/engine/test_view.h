// An object before a camera, on a small screen.
#pragma once

#include <gtest/gtest.h>

#include "engine/draw.h"
#include "engine/world.h"

namespace engine {

struct ViewTest : testing::Test {
  World world;
  Object& object = Object::create("thing");
  ViewTest() {
    Screen::resize(64, 36);
    Object::create("camera").add<Camera>().object().setPosition({0, 0, -10});
  }
  static uint32_t middle() {  // the pixel there
    const Picture picture = Screen::draw();
    return picture.pixels[picture.height / 2 * picture.width + picture.width / 2];
  }
};

}  // namespace engine
