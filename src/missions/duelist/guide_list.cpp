/*
 * Places the guide's missions in pairs, the second of each shifted right and down, and scrolls and
 * fills the gauge to match. The list replaces the base grid's arithmetic for positions, visible
 * lines and scrolling. The gauge is given world positions and turns them into a width.
 */
#include "missions/duelist/guide_list.h"

#include "widgets/grid.h"
#include "widgets/panel.h"

using List = UIDuelistGuideMissionList;

namespace {
const engine::ComponentClass<List> list{"UIDuelistGuideMissionList"};
const engine::ComponentClass<UIDuelistGuideProgressBar> gauge{"UIDuelistGuideProgressBar"};
}  // namespace

void List::Initialize(ItemActive fill, bool isDelayInstantiate) {
  auto& grid = object().getOrAdd<widget::Grid>();
  // GetItemPos() and GetMoveAmount() pair missions by index % 2 and index / 2, so a line needs
  // room for two.
  grid.itemsPerLine = std::max(grid.itemsPerLine, 2);
  UIGridReuse::Initialize(std::move(fill), isDelayInstantiate);
}

int List::EndLineIndex() const {
  return std::min(MaxLineIndex(), startLineIndex_ + MaxLinesInClippingRange());
}

void List::CalcStartLineIndex() { startLineIndex_ = std::max(0, std::min(DiffLine() - 1, MaxLineIndex())); }

// With two to a line, mission 3 stands in column 1, row 1: x = cellWidth + 150, y = -85 -
// cellHeight.
engine::Vec3 List::GetItemPos(int index) const {
  const int column = index / MaxPerLine(), row = index % MaxPerLine();
  const engine::Vec2 shift = index % 2 == 0 ? engine::Vec2{} : Offset;
  return {grid_->cellWidth * float(column) + shift.x, -shift.y - grid_->cellHeight * float(row), 0};
}

float List::GetMoveAmount(int index, LINE_PIVOT pivot) const {
  const int line = IgnoreClipRegion ? index / 2 : std::min(index / 2, MaxLineIndex());
  const float beside = ClippingLength() - CellLength();
  float amount = CellLength() * Scale() * float(line);
  if (pivot == BOTTOM) amount -= beside;
  if (pivot == CENTER) amount += -0.5f * beside + (index % 2 == 1 && line < MaxLineIndex() ? Offset.x : 0);
  if (IgnoreClipRegion) return amount;
  // Counts missions, not lines, so that the last ones can come to the middle, too.
  const float most = CellLength() * float(TotalListCount) - ClippingLength();
  // Two missions in cells of 300 under a window of 900 give -300. The inner max raises that to 0,
  // as clamp needs its bounds in order.
  return std::clamp(amount, 0.f, std::max(0.f, most));
}

void UIDuelistGuideProgressBar::Initialize(int max) {
  ground_->setSize(max, ground_->height());
  const engine::Vec3 place = clear_->position();
  clear_->setPosition({float(max), place.y, place.z});
}

void UIDuelistGuideProgressBar::setVisible(bool on) {
  thumb_->setActive(on);
  clear_->setActive(on);
  ground_->object().setActive(on);
  fill_->object().setActive(on);
}

void UIDuelistGuideProgressBar::UpdatePosition(engine::Vec3 worldPosition) {
  const engine::Vec3 now = thumb_->worldPosition();
  thumb_->setWorldPosition({worldPosition.x, now.y, now.z});
  // Read after the thumb has moved, since its new local x is the width to fill.
  fill_->setSize(std::clamp(int(std::nearbyint(thumb_->position().x)), 0, ground_->width()), fill_->height());
}
