#pragma once

#include "testing/playing.h"
#include "widgets/make.h"
#include "widgets/panel.h"
#include "widgets/texture.h"

struct ItemSheet : Playing {
  // A place on an empty sheet over the lobby.
  engine::Object& place(float x = 0, float y = 0) {
    if (!sheet) {
      if (sees("COMMON_HUD")) the("COMMON_HUD").setActive(false);
      const auto below = the("Anchor").inParents<widget::Panel>();
      sheet = widget::addChild(below->object(), "sheet");
      sheet->add<widget::Panel>().setDepth(below->depth() + 9);
      widget::addSprite(*sheet, "common", "white").setSize(1280, 720);
    }
    engine::Object& made = widget::addChild(*sheet, "place");
    made.setPosition({x, y, 0});
    return made;
  }
  static int shownBelow(const engine::Object& object) {
    return int(object.allInChildren<widget::Texture>().size());
  }
  engine::Ref<engine::Object> sheet;
};
