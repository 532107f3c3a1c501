#include "ui/row_setup.h"

#include "app/player_status.h"
#include "ui/find.h"
#include "widgets/label.h"
#include "widgets/texture.h"

namespace util {

void showNothing(widget::Label& label) { label.setText(""); }
void showNothing(widget::Texture& texture) { texture.setTexture(nullptr); }

void SetActiveNew(const engine::Object& obj, bool show, int32_t count) {
  const auto mark = Find(obj, "new");
  if (!mark) return;
  mark->setActive(show && !IsAppleReview());
  if (count == -1) return;
  if (const auto label = GetComponent<widget::Label>(*mark, "label", true))
    label->setText(std::to_string(count));
}

}  // namespace util
