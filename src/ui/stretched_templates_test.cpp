// Templates whose parts take the height that the screen has, all at once.
#include <gtest/gtest.h>

#include "engine/assets.h"
#include "engine/clip.h"
#include "widgets/image.h"
#include "widgets/stretch.h"
#include "widgets/test_screen.h"

namespace {

using engine::Object;
using engine::Rect;
using engine::Ref;
using widget::Widget;

struct StretchedTemplates : testing::Test, widget::TestScreen {
  static std::vector<std::string> paths() {
    std::vector<std::string> all = engine::assets::list("Prefab", "xml");
    std::erase_if(all, [](const std::string& path) {
      const std::vector<uint8_t> bytes = engine::assets::bytes(path, "xml").value();
      const std::string text(bytes.begin(), bytes.end());
      constexpr const char* signs[] = {"FillsScreen", "FitsContent", "frames/screen", "_screen\"",
                                       "card_list\""};
      return std::ranges::none_of(signs, [&](const char* sign) { return text.find(sign) != text.npos; });
    });
    return all;
  }
  static void resize(int height) { engine::Screen::resize(1280, height); }
  Ref<Object> open(const std::string& path) {
    const Ref<Object> made = engine::assets::instantiate(path, &anchor);
    for (const auto& clips : made->allInChildren<engine::ClipPlayer>(true)) clips->setEnabled(false);
    frame(3);
    return made;
  }
  static std::map<std::string, Ref<Widget>> widgetsOf(const Object& top) {
    std::map<std::string, Ref<Widget>> all;
    for (const auto& widget : top.allInChildren<Widget>(true)) all[widget->object().path()] = widget;
    return all;
  }
};

TEST_F(StretchedTemplates, LookTheSameInAWindowThatWasResized) {
  const auto places = [](const Object& top) {
    std::map<std::string, std::string> all;
    for (const auto& [path, widget] : widgetsOf(top))
      all[path] = std::to_string(std::lround(widget->object().position().y)) + ", " +
                  std::to_string(widget->height()) + " high";
    return all;
  };
  for (const std::string& path : paths()) {
    resize(720);
    frame();
    const Ref<Object> old = open(path);
    for (const int height : {960, 600, 720}) {
      resize(height);
      frame(3);
    }
    auto resized = places(*old);
    old->destroyNow();
    const Ref<Object> fresh = open(path);
    for (const auto& [part, place] : places(*fresh)) EXPECT_EQ(resized[part], place) << part;
    fresh->destroyNow();
  }
}

TEST_F(StretchedTemplates, KeepWhatLiesOnAFrameThere) {
  const auto bottom = [](const Ref<Widget>& widget) { return widget->worldCorners()[0]; };
  const auto top = [](const Ref<Widget>& widget) { return widget->worldCorners()[2]; };
  // The lowest picture beside the part that holds all of it.
  const auto frameOf = [&](const Ref<Widget>& part) {
    Ref<widget::Image> best;
    const Object& around = *part->object().parent();
    for (size_t i = 0; i < around.childCount(); ++i) {
      const auto one = around.child(i).get<widget::Image>();
      if (one && one.get() != part.get() && bottom(one).y <= bottom(part).y && top(one).y >= top(part).y &&
          bottom(one).x <= bottom(part).x && top(one).x >= top(part).x &&
          (!best || one->height() < best->height()))
        best = one;
    }
    return best;
  };
  // Guides point beyond their frames, and some parts have a place of their own for each height.
  const auto isArranged = [](const Ref<Widget>& part) {
    return part->object().name() == "arrow" || part->object().inParents<widget::FitsHeight>();
  };
  for (const std::string& path : paths()) {
    resize(576);
    frame();
    const Ref<Object> low = open(path);
    std::map<std::string, std::string> frames;
    for (const auto& [name, part] : widgetsOf(*low))
      if (const auto frame = isArranged(part) ? nullptr : frameOf(part))
        frames[name] = frame->object().path();
    low->destroyNow();

    resize(960);
    frame();
    const Ref<Object> high = open(path);
    auto widgets = widgetsOf(*high);
    for (const auto& [part, frame] : frames) {
      const float middle = (bottom(widgets[part]).y + top(widgets[part]).y) / 2;
      EXPECT_TRUE(middle > bottom(widgets[frame]).y && middle < top(widgets[frame]).y) << part;
    }
    high->destroyNow();
  }
}

}  // namespace
