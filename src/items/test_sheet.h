// For tests: a sheet over the lobby on which icons and rows are laid out.
#pragma once

#include "testing/playing.h"
#include "widgets/make.h"
#include "widgets/panel.h"
#include "widgets/texture.h"

struct ItemSheet : Playing {
  // A new place on the sheet.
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
  // How many textures can be seen: an icon's picture, its stars.
  static int shownBelow(const engine::Object& object) {
    return int(object.allInChildren<widget::Texture>().size());
  }
  engine::Ref<engine::Object> sheet;
};
