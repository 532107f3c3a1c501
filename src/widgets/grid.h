// Objects that place their children in lines: cells of one size in a grid, of their content's size in a
// table.
#pragma once

#include "widgets/widget.h"

namespace widget {

class Layout : public engine::Component {
 public:
  enum class Sorting { none, byName, byComparison };
  Sorting sorting = Sorting::none;
  std::function<bool(const engine::Object&, const engine::Object&)> comesFirst;  // for byComparison
  Pivot alignment = Pivot::topLeft;  // which point of the whole stands at the object's place
  bool repositionsAtStart = true;

  // Inactive children are left out, and what follows moves up.
  void reposition();
  void repositionNextFrame() { flagged_ = true; }
  Handlers<> repositioned;

  // The children that are laid out, in their order.
  std::vector<engine::Ref<engine::Object>> children() const;

  void fields(engine::FieldVisitor& f) override;
  void started() override;
  void update() override;

 protected:
  virtual void place(const std::vector<engine::Ref<engine::Object>>& children) = 0;
  // How far everything has to move when the whole has that size and its upper left corner stands at 0.
  engine::Vec2 shift(engine::Vec2 size) const;

 private:
  bool flagged_ = false;
};
constexpr const char* valueNames(Layout::Sorting) { return "none byName byComparison"; }

// Cells run right and down from the object's place.
class Grid final : public Layout {
 public:
  enum class Arrangement { horizontal, vertical };  // a line is a row or a column
  Arrangement arrangement = Arrangement::horizontal;
  float cellWidth = 200, cellHeight = 200;
  int itemsPerLine = 0;  // 0: all in one

  void fields(engine::FieldVisitor& f) override;

 private:
  void place(const std::vector<engine::Ref<engine::Object>>& children) override;
};
constexpr const char* valueNames(Grid::Arrangement) { return "horizontal vertical"; }

// A column is as wide, and a row as high, as its largest content. Tables nest.
class Table final : public Layout {
 public:
  int columns = 0;       // 0: all in one row
  engine::Vec2 spacing;  // between cells
  float mostWidth = 0;   // a wider whole is shown smaller; 0: none is too wide

  void fields(engine::FieldVisitor& f) override;

 private:
  void place(const std::vector<engine::Ref<engine::Object>>& children) override;
};

}  // namespace widget
