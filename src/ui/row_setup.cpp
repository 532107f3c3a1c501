#include "ui/row_setup.h"

#include "app/player_status.h"
#include "ui/pavlek_localize.h"
#include "widgets/grid.h"
#include "widgets/panel.h"
#include "widgets/progress_bar.h"
#include "widgets/scroll_view.h"
#include "widgets/sprite.h"
#include "widgets/texture.h"

namespace util {

void showNothing(widget::Label& label) { label.setText(""); }
void showNothing(PavlekLocalize& label) { label.SetText(""); }
void showNothing(widget::Texture& texture) { texture.setTexture(nullptr); }
void showNothing(widget::Sprite& sprite) { sprite.setName(""); }

void SetActiveNew(const engine::Object& obj, bool show, int32_t count) {
  const auto mark = Find(obj, "new");
  if (!mark) return;
  mark->setActive(show && !IsAppleReview());
  if (count == -1) return;
  if (const auto label = GetComponent<widget::Label>(*mark, "label", true))
    label->setText(std::to_string(count));
}

void MoveScroll(widget::ScrollView& view, float value) {
  const bool vertical = view.movement == widget::ScrollView::Movement::vertical;
  if (!view.bar(vertical)) {
    auto& unseen = view.object().add<widget::ProgressBar>();
    unseen.setValue(widget::ProgressBar::unset, false);
    view.setBar(vertical, unseen);
  }
  view.bar(vertical)->setValue(value);
  view.followBars();
}

void MoveGrid(widget::Grid& grid, int index) {
  const auto view = grid.object().inParents<widget::ScrollView>();
  if (!view) return;
  view->resetPosition();
  const bool vertical = view->movement == widget::ScrollView::Movement::vertical;
  const engine::Vec2 size = view->panel()->clipSize();
  const float cells = static_cast<float>(std::min<int64_t>(index, std::ssize(grid.children())));
  const float beyond = vertical ? cells * grid.cellHeight - size.y : cells * grid.cellWidth - size.x;
  // Rows run downwards, so later ones come into view when the content moves up.
  if (beyond > 0) view->moveBy(vertical ? engine::Vec2(0, beyond) : engine::Vec2(-beyond, 0));
}

}  // namespace util
