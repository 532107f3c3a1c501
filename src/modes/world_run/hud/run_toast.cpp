#include "modes/world_run/hud/run_toast.h"

#include "engine/text_parts.h"
#include "engine/tween.h"
#include "text/text_of.h"
#include "ui/parts/label_layout.h"
#include "ui/template_class.h"
#include "widgets/grid.h"

namespace {
const TemplateClass<UIRunToast> registered{"UIRunToast", "RUN_TOAST"};
}

engine::Routine UIRunToast::Show(std::string message, std::string title, float seconds) {
  constexpr float growTime = 0.2f;
  object().setScale({0.01f, 0.01f, 1});  // the frame could not be fitted to texts without a size
  const bool hasTitle = !engine::trimmed(title).empty();
  titlelabelLabel_->object().setActive(hasTitle);
  if (hasTitle) titlelabelLabel_->setText(text::of(title));
  desclabelLabel_->setText(text::of(message));
  if (const auto table = object().inChildren<widget::Table>(true)) table->reposition();
  if (const auto frame = object().inChildren<GUIWidgetResizer>(true)) frame->Refresh();
  co_await engine::Tween::scale(object(), {1, 1, 1}, growTime);
  co_await engine::seconds(seconds);
  co_await engine::Tween::scale(object(), {}, growTime);
}
