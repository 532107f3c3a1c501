#include "ui/panel_depths.h"

#include "engine/renderer.h"
#include "widgets/panel.h"

namespace util {

using engine::Object;
using engine::Ref;
using widget::Panel;

void RedepthPanel(Object& target, int plusDepth) {
  const Ref<Panel> panel = target.get<Panel>();
  const Ref<Panel> around = target.parent() ? target.parent()->inParents<Panel>() : nullptr;
  if (panel && around) panel->setDepth(around->depth() + plusDepth);
}

void NormalizePanelDepths(Object& gameObject) {
  const Ref<Panel> base = gameObject.inParents<Panel>();
  if (!base) return;
  auto panels = gameObject.allInChildren<Panel>();
  std::ranges::stable_sort(panels, {}, [](const Ref<Panel>& one) { return one->depth(); });
  int depth = base->depth();
  for (const Ref<Panel>& panel : panels)
    if (panel != base) panel->setDepth(++depth);
}

void drawOverPanel(Object& model) {
  const Ref<Panel> panel = model.inParents<Panel>();
  if (!panel) return;
  for (const auto& part : model.allInChildren<engine::Renderer>(true))
    part->material().queue = panel->firstQueue() + panel->queueCount();
}

}  // namespace util
