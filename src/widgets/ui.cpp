#include "widgets/ui.h"

#include "engine/particles.h"
#include "engine/world.h"
#include "widgets/root.h"

namespace widget {

using engine::Object;
using engine::Ref;

namespace {
Ui* current = nullptr;

const bool prepares = [] {
  engine::beforeDrawing([] {
    if (current != nullptr) current->refresh();
  });
  return true;
}();

// Particles fly over what their panel draws, and below the next panel.
const engine::Fill queue{engine::particleQueue, [](const Object& particles) {
                           const Ref<Panel> panel = particles.inParents<Panel>();
                           return panel ? panel->firstQueue() + panel->queueCount()
                                        : engine::DrawOrder().queue;
                         }};
}  // namespace

Ui& Ui::get() {
  if (current == nullptr) {
    const auto made = std::make_shared<Ui>();
    current = made.get();
    engine::World::current().on(engine::Phase::lateUpdate, [made] { made->refresh(); });
  }
  return *current;
}

Ui* Ui::existing() { return current; }

Ui::~Ui() {
  if (current == this) current = nullptr;
}

void Ui::list(Widget& widget) {
  pictureStale_ = true;
  if (widget.listed_) return;
  widget.listed_ = true;
  stale_.emplace_back(widget);
}

void Ui::alphaChanged(const Object& top) {
  faded_.insert(top.id());
  orderStale_ = pictureStale_ = true;
}

void Ui::houseHomeless() {
  for (const Ref<Widget>& widget : std::exchange(homeless_, {})) {
    if (!widget || !widget->activeAndEnabled() || widget->panel()) continue;
    Object* top = &widget->object();
    while (!top->get<Root>() && top->parent()) top = top->parent().get();
    top->add<Panel>();
  }
}

void Ui::sortPanels() {
  panelsStale_ = false;
  for (Panel* panel : panels_) {
    const Ref<Object> above = panel->object().parent();
    panel->outer_ = above ? above->inParents<Panel>().get() : nullptr;
  }
  std::sort(panels_.begin(), panels_.end(), [](const Panel* a, const Panel* b) {
    return a->depth_ != b->depth_ ? a->depth_ < b->depth_ : a->object().treeIndex() < b->object().treeIndex();
  });
  int rank = 0;
  for (Panel* panel : panels_) {
    panel->rank_ = ++rank;
    panel->sortedDepth_ = panel->depth_;
  }
}

void Ui::sort() {
  if (!orderStale_) return;
  orderStale_ = false;
  houseHomeless();
  if (panelsStale_) sortPanels();
  const auto faded = std::exchange(faded_, {});
  const auto isFaded = [&](const Panel& panel) {
    for (const Object* at = &panel.object(); at != nullptr; at = at->parent().get())
      if (faded.contains(at->id())) return true;
    return false;
  };
  for (Panel* panel : panels_)
    if (panel->gatherStale_ || (!faded.empty() && isFaded(*panel))) panel->gather();
}

void Ui::refresh() {
  if (!pictureStale_ || refreshing_) return;
  refreshing_ = true;
  // A handler may change what was just laid out. What does not come to rest goes on in the next frame.
  for (int round = 0; round < 8; ++round) {
    sort();
    if (stale_.empty()) break;
    for (const Ref<Widget>& widget : std::exchange(stale_, {}))
      if (widget) widget->bringUpToDate();
  }
  sort();
  pictureStale_ = !stale_.empty();
  int queue = engine::DrawOrder::usualQueue;
  for (Panel* panel : panels_) {
    if (panel->chunksStale_) panel->build();
    panel->firstQueue_ = queue;
    queue += std::max(panel->queueCount_, 1) + 1;  // the last queue of each panel is for its particles
  }
  refreshing_ = false;
}

}  // namespace widget
