#include "ui/rows.h"

#include "engine/log.h"
#include "widgets/listener.h"
#include "widgets/make.h"

using engine::Object;
using engine::Ref;

namespace {

bool isTemplate(std::string_view row) { return row.starts_with("Prefab/") || row.starts_with("prefab/"); }

std::string beside(std::string_view path, std::string_view name) {
  return std::string(path.substr(0, path.rfind('/') + 1)) + std::string(name);
}

// A grid that the template leaves in the middle of its list begins at the list's start, centred across it.
void placeAtStart(widget::Grid& grid, const widget::ScrollView& view) {
  grid.itemsPerLine = std::max(grid.itemsPerLine, 1);
  if (grid.object().position() != engine::Vec3()) return;
  const engine::Vec2 size = view.panel()->clipSize();
  const float across = static_cast<float>(grid.itemsPerLine - 1) / 2;
  grid.object().setPosition(view.movement == widget::ScrollView::Movement::vertical
                                ? engine::Vec3(-across * grid.cellWidth, (size.y - grid.cellHeight) / 2)
                                : engine::Vec3((grid.cellWidth - size.x) / 2, across * grid.cellHeight));
}

// A list that is still gliding would leave that place again.
void jumpTo(UIGridReuse& rows, int line, UIGridReuse::LINE_PIVOT where) {
  rows.ScrollView()->momentum = {};
  rows.ScrollView()->stopSpring();
  rows.MoveToLineImmediately(line, where);
}

}  // namespace

RowsBase::RowsBase(engine::Component* owner, std::string_view list, std::string_view row,
                   std::string_view emptyMark)
    : owner_(owner),
      list_(owner, list),
      empty_(owner, emptyMark.empty() ? beside(list, "empty") : std::string(emptyMark), emptyMark.empty()),
      ownRow_(owner, isTemplate(row) ? "." : row, isTemplate(row)),
      row_(row) {}

UIGridReuse* RowsBase::grid() {
  if (grid_) return grid_.get();
  const Ref<widget::Grid> cells = list_ ? list_->object().inChildren<widget::Grid>(true) : nullptr;
  Ref<Object> sample;
  // Below the list, whose content keeps its size, also while a window fits its height to it.
  if (cells) sample = isTemplate(row_) ? widget::addTemplate(list_->object(), row_) : Ref<Object>(ownRow_);
  if (!sample) {
    engine::logErrorOnce(owner_->object().path() + " has no list with the row " + row_);
    return nullptr;
  }
  sample->setActive(false);
  sample->setLayer(cells->object().layer(), true);
  placeAtStart(*cells, *list_);

  grid_ = cells->object().getOrAdd<UIGridReuse>();
  grid_->RowTemplate = sample;
  grid_->Initialize([this, owner = Ref<engine::Component>(owner_)](int index, Object& row) {
    if (!owner || index >= std::ssize(order_)) return;
    adopt(row);
    fill(index, row);
  });
  return grid_.get();
}

void RowsBase::adopt(Object& row) {
  auto& click = widget::Listener::of(row).click;
  if (!click.empty()) return;
  const auto tapped = [this](Object& row) {
    const int index = row.get<UIGridReuseItem>()->Index;
    if (index >= 0 && index < std::ssize(order_)) tap(index);
  };
  click.add(tapped, owner_);
}

void RowsBase::show(bool fromStart) {
  if (empty_) empty_->setActive(order_.empty());
  UIGridReuse* const rows = grid();
  if (rows == nullptr) return;
  if (fromStart) jumpTo(*rows, 0, UIGridReuse::TOP);
  rows->Refresh(static_cast<int>(order_.size()));
}

void RowsBase::refresh() { show(false); }

void RowsBase::scrollTo(size_t index, UIGridReuse::LINE_PIVOT where, bool gliding) {
  UIGridReuse* const rows = grid();
  if (rows == nullptr) return;
  const int line = static_cast<int>(index) / rows->object().get<widget::Grid>()->itemsPerLine;
  if (gliding) return rows->MoveToLine(line, where);
  jumpTo(*rows, line, where);
  rows->Refresh();
}
