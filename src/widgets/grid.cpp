#include "widgets/grid.h"

#include "widgets/measure.h"

namespace widget {

using namespace engine;

namespace {
const ComponentClass<Grid> grid{"Grid"};
const ComponentClass<Table> table{"Table"};
}  // namespace

void Layout::fields(FieldVisitor& f) {
  f("sorting", sorting);
  f("alignment", alignment);
  f("repositionsAtStart", repositionsAtStart);
}

void Layout::started() {
  if (repositionsAtStart) reposition();
}

void Layout::update() {
  if (flagged_) reposition();
}

std::vector<Ref<Object>> Layout::children() const {
  std::vector<Ref<Object>> all;
  for (size_t i = 0; i < object().childCount(); ++i)
    if (object().child(i).active()) all.emplace_back(object().child(i));
  // Equal ones keep their order in the tree.
  const auto sort = [&](auto comesFirst) {
    std::vector<std::pair<Ref<Object>, size_t>> numbered;
    for (const Ref<Object>& child : all) numbered.emplace_back(child, numbered.size());
    std::sort(numbered.begin(), numbered.end(), [&](const auto& a, const auto& b) {
      if (comesFirst(*a.first, *b.first)) return true;
      return a.second < b.second && !comesFirst(*b.first, *a.first);
    });
    for (size_t i = 0; i < all.size(); ++i) all[i] = numbered[i].first;
  };
  if (sorting == Sorting::byName) sort([](const Object& a, const Object& b) { return a.name() < b.name(); });
  if (sorting == Sorting::byComparison && comesFirst) sort(comesFirst);
  return all;
}

void Layout::reposition() {
  flagged_ = false;
  place(children());
  repositioned();
}

Vec2 Layout::shift(Vec2 size) const {
  const Vec2 point = pivotOffset(alignment);
  return {-size.x * point.x, size.y * (1 - point.y)};
}

void Grid::fields(FieldVisitor& f) {
  Layout::fields(f);
  f("arrangement", arrangement);
  f("cellWidth", cellWidth);
  f("cellHeight", cellHeight);
  f("itemsPerLine", itemsPerLine);
}

void Grid::place(const std::vector<Ref<Object>>& children) {
  const int count = children.size(), all = std::max(1, count);
  const int perLine = itemsPerLine > 0 ? std::min(itemsPerLine, all) : all;
  const int longest = std::min(perLine, count), lines = (count + perLine - 1) / perLine;
  const bool rows = arrangement == Arrangement::horizontal;
  // Cells hang from their centres: the whole reaches from the first one's to the last one's.
  const Vec2 moved = shift({cellWidth * std::max(0, (rows ? longest : lines) - 1),
                            cellHeight * std::max(0, (rows ? lines : longest) - 1)});
  for (int i = 0; i < count; ++i) {
    const int column = rows ? i % perLine : i / perLine, row = rows ? i / perLine : i % perLine;
    children[i]->setPosition(
        {cellWidth * column + moved.x, -cellHeight * row + moved.y, children[i]->position().z});
  }
}

void Table::fields(FieldVisitor& f) {
  Layout::fields(f);
  f("columns", columns);
  f("spacing", spacing);
  f("mostWidth", mostWidth);
}

void Table::place(const std::vector<Ref<Object>>& children) {
  const int count = children.size(), all = std::max(1, count);
  const int perRow = columns > 0 ? std::min(columns, all) : all;
  std::vector<float> widths(std::min(perRow, count)), heights((count + perRow - 1) / perRow);
  std::vector<Bounds> contents;
  for (const auto& child : children) contents.push_back(bounds(*child, &object()));
  // What has a row to itself, beside empty cells only, reaches over them and doesn't widen its column.
  const auto hasRow = [&](int i) {
    if (i % perRow != 0 || count <= perRow || perRow == 1) return false;
    const auto next = contents.begin() + i + 1, end = contents.begin() + std::min(i + perRow, count);
    return std::all_of(next, end, [](const Bounds& cell) { return cell.empty; });
  };
  float widest = 0;
  for (int i = 0; i < count; ++i) {
    const Vec3 size = contents[i].size();
    float& width = hasRow(i) ? widest : widths[i % perRow];
    width = std::max(width, size.x);
    heights[i / perRow] = std::max(heights[i / perRow], size.y);
  }
  const auto whole = [](const std::vector<float>& sizes, float spacing) {
    float sum = sizes.empty() ? 0 : -spacing;
    for (float size : sizes) sum += size + spacing;
    return sum;
  };
  const float width = std::max(widest, whole(widths, spacing.x));
  if (mostWidth > 0) {
    const float scale = std::min(1.0F, mostWidth / std::max(width, 1.0F));
    object().setScale({scale, scale, 1});
  }
  const Vec2 start = shift({width, whole(heights, spacing.y)});
  Vec2 corner = start;
  for (int i = 0; i < count; ++i) {
    const Bounds& content = contents[i];
    const Vec3 place = children[i]->position();
    const Vec3 upperLeft = content.empty ? place : Vec3(content.min.x, content.max.y);
    children[i]->setPosition({place.x + corner.x - upperLeft.x, place.y + corner.y - upperLeft.y, place.z});
    corner.x += widths[i % perRow] + spacing.x;
    if (i % perRow == perRow - 1) corner = {start.x, corner.y - heights[i / perRow] - spacing.y};
  }
}

}  // namespace widget
