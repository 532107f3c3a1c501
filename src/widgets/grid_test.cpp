#include "widgets/grid.h"

#include <gmock/gmock.h>

#include "widgets/test_screen.h"

namespace widget {
namespace {

using namespace engine;

struct GridTest : testing::Test, TestScreen {
  // The names at their places, inactive ones left out.
  static std::string places(const Object& parent) {
    std::string text;
    for (size_t i = 0; i < parent.childCount(); ++i) {
      const Object& child = parent.child(i);
      if (!child.active()) continue;
      const Vec3 at = child.position();
      text += child.name() + ' ' + std::to_string(std::lround(at.x)) + ',' +
              std::to_string(std::lround(at.y)) + "  ";
    }
    return text;
  }
  void fill(Object& parent, std::string_view names) {
    for (const char name : names)
      box(std::string(1, name), {0, 0, name == 'w' ? 60.f : 20.f, name == 'h' ? 50.f : 10.f}, 0, &parent);
  }
};

TEST_F(GridTest, GridsCloseTheGapsOfInactiveChildren) {
  struct Case {
    Grid::Arrangement arrangement;
    int perLine;
    Layout::Sorting sorting;
    Pivot alignment;
    const char* places;
  };
  const auto across = Grid::Arrangement::horizontal, down = Grid::Arrangement::vertical;
  const auto none = Layout::Sorting::none, byName = Layout::Sorting::byName;
  const Case cases[] = {
      {across, 0, none, Pivot::topLeft, "d 0,0  b 100,0  a 200,0  "},
      {across, 2, none, Pivot::topLeft, "d 0,0  b 100,0  a 0,-50  "},
      {down, 2, none, Pivot::topLeft, "d 0,0  b 0,-50  a 100,0  "},
      {across, 2, byName, Pivot::topLeft, "d 0,-50  b 100,0  a 0,0  "},
      {across, 0, none, Pivot::center, "d -100,0  b 0,0  a 100,0  "},
      {across, 1, none, Pivot::bottomRight, "d 0,100  b 0,50  a 0,0  "},
  };
  for (const bool shown : {true, false})
    for (const Case& one : cases) {
      Object& parent = Object::create("grid", &anchor);
      parent.setActive(shown);
      Grid& grid = parent.add<Grid>();
      grid.arrangement = one.arrangement;
      grid.itemsPerLine = one.perLine;
      grid.sorting = one.sorting;
      grid.alignment = one.alignment;
      grid.cellWidth = 100;
      grid.cellHeight = 50;
      fill(parent, "dcba");
      parent.find("c")->setActive(false);
      grid.reposition();
      EXPECT_EQ(places(parent), one.places);
    }
}

TEST_F(GridTest, TablesFollowTheirContent) {
  for (const bool shown : {true, false}) {
    Object& outer = Object::create("table", &anchor);
    outer.setActive(shown);
    Table& table = outer.add<Table>();
    table.columns = 2;
    table.spacing = {5, 5};
    fill(outer, "wxyh");
    Object& inner = Object::create("i", &outer);
    Table& nested = inner.add<Table>();
    nested.columns = 1;
    fill(inner, "ab");
    nested.reposition();
    EXPECT_EQ(places(inner), "a 10,-5  b 10,-15  ");
    table.reposition();
    EXPECT_EQ(places(outer), "w 30,-5  x 75,-5  y 10,-20  h 75,-40  i 0,-70  ");
  }
}

TEST_F(GridTest, WhatHasARowToItselfWidensNoColumn) {
  Object& parent = Object::create("table", &anchor);
  Table& table = parent.add<Table>();
  table.columns = 2;
  fill(parent, "w");
  Object::create("-", &parent);
  fill(parent, "ab");
  table.reposition();
  EXPECT_EQ(places(parent), "w 30,-5  - 20,0  a 10,-15  b 30,-15  ");
}

TEST_F(GridTest, ATableThatIsTooWideIsShownSmaller) {
  Object& parent = Object::create("table", &anchor);
  Table& table = parent.add<Table>();
  table.mostWidth = 40;
  fill(parent, "ww");
  table.reposition();
  EXPECT_FLOAT_EQ(parent.scale().x, 40.F / 120);
  parent.child(1).setActive(false);
  table.mostWidth = 90;
  table.reposition();
  EXPECT_EQ(parent.scale().x, 1);
}

TEST_F(GridTest, RepositionsInTheNextFrameWhenFlagged) {
  Object& parent = Object::create("grid", &anchor);
  Grid& grid = parent.add<Grid>();
  frame();
  fill(parent, "ab");
  int told = 0;
  grid.repositioned.set([&] { ++told; });
  frame();
  EXPECT_EQ(told, 0);
  grid.repositionNextFrame();
  frame(2);
  EXPECT_EQ(told, 1);
  EXPECT_EQ(places(parent), "a 0,0  b 200,0  ");
}

}  // namespace
}  // namespace widget
