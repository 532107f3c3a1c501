#include "widgets/scroll_view.h"

#include "engine/draw.h"
#include "engine/world.h"
#include "widgets/spring.h"

namespace widget {

using namespace engine;

namespace {
const ComponentClass<ScrollView> scrollView{"ScrollView"};
const ComponentClass<DragScroll> dragScroll{"DragScroll"};
const ComponentClass<CenterOnChild> centerOnChild{"CenterOnChild"};

constexpr float slowing = 4;          // momentum falls to an e-th in a fourth of a second
constexpr float speedMemory = 0.05f;  // seconds; older movements of the finger hardly count
constexpr float slowest = 15;         // units a second; below that it stands
constexpr float wheelSpeed = 500;     // units a second for each step
constexpr float tolerance = 0.1f;     // units
}  // namespace

void ScrollView::fields(FieldVisitor& f) {
  f("movement", movement);
  f("horizontalBar", bars_[0]);
  f("verticalBar", bars_[1]);
}

void ScrollView::created() {
  for (const bool vertical : {false, true}) setBar(vertical, bars_[vertical]);
}

void ScrollView::disabled() {
  touch_.reset();
  dragged_ = settling_ = false;
  momentum = {};
}

// --- place and bounds

Rect ScrollView::area() const {
  const Ref<Panel> panel = this->panel();
  if (!panel) return {};
  Rect area = panel->clipRect();
  if (panel->clipping() == Clipping::none) {
    const Vec2 size = panel->viewSize(), center = area.center();
    return {center.x - size.x / 2, center.y - size.y / 2, size.x, size.y};
  }
  return area;
}

Vec2 ScrollView::allowed(Vec2 amount) const {
  return {moves(false) ? amount.x : 0, moves(true) ? amount.y : 0};
}

Vec2 ScrollView::excess(const Bounds& content) const {
  if (content.empty) return {};
  const Rect area = this->area();
  // `start` and `end`: how far the content's edges lie within the area's.
  const auto along = [](float start, float end) {
    if (start >= 0 || start + end >= 0) return start;
    return end > 0 ? -end : 0.f;
  };
  return allowed({along(content.min.x - area.x, area.right() - content.max.x),
                  -along(area.top() - content.max.y, content.min.y - area.y)});
}

void ScrollView::moveBy(Vec2 amount) { scrollPanel(object(), amount); }

void ScrollView::resetPosition() {
  stopSpring();
  momentum = {};
  settling_ = false;
  const Bounds content = extent();
  if (content.empty) return;
  const Rect area = this->area();
  moveBy(allowed({area.x - content.min.x, area.top() - content.max.y}));
  updateScrollBars();
}

bool ScrollView::restrictWithinBounds(bool instantly, bool horizontally, bool vertically) {
  Vec2 back = excess(extent()) * -1;
  if (!horizontally) back.x = 0;
  if (!vertically) back.y = 0;
  if (back.length() < tolerance) return false;
  if (instantly) {
    stopSpring();
    moveBy(back);
    updateScrollBars();
  } else {
    PanelSpring::begin(object(), object().position() + back);
  }
  return true;
}

void ScrollView::stopSpring() {
  if (const Ref<PanelSpring> spring = object().get<PanelSpring>()) spring->setEnabled(false);
}

// --- bars

void ScrollView::setBar(bool vertical, Ref<ProgressBar> bar) {
  if (bars_[vertical]) bars_[vertical]->changed.remove(barHandlers_[vertical]);
  bars_[vertical] = bar;
  if (!bar) return;
  barHandlers_[vertical] = bar->changed.add(
      [this] {
        if (!updatingBars_) followBars();
      },
      this);
}

void ScrollView::updateScrollBars(bool tell) {
  if (updatingBars_ || (!bars_[0] && !bars_[1])) return;
  const Bounds content = extent();
  if (content.empty) return;
  const Rect area = this->area();
  updatingBars_ = true;
  const auto show = [&](const Ref<ProgressBar>& bar, float before, float behind, float seen) {
    if (!bar) return;
    before = std::max(0.f, before);
    behind = std::max(0.f, behind);
    if (auto* scrollBar = dynamic_cast<ScrollBar*>(bar.get()))
      scrollBar->setSize(seen / std::max(1.f, seen + before + behind));
    if (bar) bar->setValue(before + behind > tolerance ? before / (before + behind) : 0, tell);
  };
  show(bars_[0], area.x - content.min.x, content.max.x - area.right(), area.width);
  show(bars_[1], content.max.y - area.top(), area.y - content.min.y, area.height);
  updatingBars_ = false;
}

void ScrollView::followBars() {
  const Bounds content = extent();
  if (content.empty) return;
  const Rect area = this->area();
  const Vec3 size = content.size();
  Vec2 amount;
  if (bars_[0] && bars_[0]->value() >= 0)
    amount.x = area.x - std::max(0.f, size.x - area.width) * bars_[0]->value() - content.min.x;
  if (bars_[1] && bars_[1]->value() >= 0)
    amount.y = area.top() + std::max(0.f, size.y - area.height) * bars_[1]->value() - content.max.y;
  stopSpring();
  moveBy(allowed(amount));
}

// --- touches

Vec2 ScrollView::toUnits(Vec2 pixels) const {
  const Ref<Camera> camera = Camera::ofLayer(object().layer());
  if (!camera) return pixels;
  const Vec3 way = camera->screenToWorld(pixels) - camera->screenToWorld(Vec2());
  return Vec2(object().parent() ? object().parent()->toWorld().inverse().direction(way) : way);
}

void ScrollView::press(bool down) {
  const TouchPtr& touch = Events::get().touch();
  if (touch_ != nullptr && touch_ != touch && !touch_->over) return;  // a second finger changes nothing
  if (!down) return letGo();
  touch_ = touch;
  momentum = {};
  stopSpring();
}

void ScrollView::drag(Vec2 pixels) {
  const TouchPtr& touch = Events::get().touch();
  if (!activeAndEnabled() || (touch_ != nullptr && !touch_->over && touch_ != touch)) return;
  touch_ = touch;
  if (touch->click == ClickRule::always) touch->click = ClickRule::belowThreshold;
  const Bounds content = extent();
  const Rect area = this->area();
  Vec2 amount = allowed(toUnits(pixels));
  if (content.size().x <= area.width) amount.x = 0;
  if (content.size().y <= area.height) amount.y = 0;
  const Vec2 out = excess(content);
  if (std::abs(out.x) > tolerance) amount.x /= 2;
  if (std::abs(out.y) > tolerance) amount.y /= 2;
  if (!std::exchange(dragged_, true)) stopSpring();
  draggedNow_ += amount;
  moveBy(amount);
  updateScrollBars();
}

void ScrollView::letGo() {
  touch_.reset();
  settling_ = true;
  if (std::exchange(dragged_, false)) dragFinished();
}

void ScrollView::wheel(float steps) {
  pan(movement == Movement::horizontal ? Vec2(steps, 0) : Vec2(0, -steps));
}

void ScrollView::pan(Vec2 steps) {
  if (!activeAndEnabled()) return;
  stopSpring();
  momentum += allowed(steps * wheelSpeed);
  settling_ = true;
}

void ScrollView::lateUpdate() {
  const float seconds = World::current().time.frame;
  if (touch_ != nullptr && touch_->over) letGo();
  const Vec2 moved = std::exchange(draggedNow_, {});
  if (touch_ != nullptr && seconds > 0) {
    momentum = lerp(momentum, moved * (1 / seconds), 1 - std::exp(-seconds / speedMemory));
    return;
  }
  if (!settling_) return;
  if (const Ref<PanelSpring> spring = object().get<PanelSpring>(); spring && spring->isEnabled()) {
    settling_ = false;
    momentum = {};
    return;
  }
  moveBy(momentum * seconds);
  updateScrollBars();
  momentum = momentum * std::exp(-slowing * seconds);
  if (momentum.length() > slowest && excess(extent()).length() < tolerance) return;
  momentum = {};
  settling_ = false;
  restrictWithinBounds(false);
}

// --- what passes touches on

Ref<ScrollView> DragScroll::target() const { return view ? view : object().inParents<ScrollView>(); }

void DragScroll::onPress(bool down) {
  if (down) pressed_ = target();
  if (pressed_) pressed_->press(down);
  if (!down) pressed_ = {};
}
void DragScroll::onDrag(Vec2 pixels) {
  if (const Ref<ScrollView> to = target()) to->drag(pixels);
}
void DragScroll::onScroll(float steps) {
  if (const Ref<ScrollView> to = target()) to->wheel(steps);
}
void DragScroll::onPan(Vec2 steps) {
  if (const Ref<ScrollView> to = target()) to->pan(steps);
}
void DragScroll::disabled() {
  if (pressed_) onPress(false);
}

// --- centring

void CenterOnChild::enabled() {
  view_ = object().inParents<ScrollView>();
  if (view_) handler_ = view_->dragFinished.add([this] { recenter(); }, this);
}
void CenterOnChild::disabled() {
  if (view_) view_->dragFinished.remove(handler_);
}

void CenterOnChild::recenter() {
  if (!view_ || !view_->panel()) return;
  const Matrix toPanel = view_->object().toWorld().inverse();
  // Where the momentum would bring it.
  const Vec2 middle = view_->panel()->clipRect().center() - view_->momentum * (1 / slowing);
  Ref<Object> nearest;
  float best = 0;
  for (size_t i = 0; i < object().childCount(); ++i) {
    Object& child = object().child(i);
    if (!child.active()) continue;
    const float distance = (Vec2(toPanel.point(child.worldPosition())) - middle).length();
    if (nearest && distance >= best) continue;
    nearest = child;
    best = distance;
  }
  if (nearest) centerOn(*nearest);
}

void CenterOnChild::centerOn(Object& child) {
  if (!view_) view_ = object().inParents<ScrollView>();
  if (!view_ || !view_->panel()) return;
  view_->momentum = {};
  const Vec2 place(view_->object().toWorld().inverse().point(child.worldPosition()));
  Vec2 way = view_->panel()->clipRect().center() - place;
  if (!view_->moves(false)) way.x = 0;
  if (!view_->moves(true)) way.y = 0;
  PanelSpring& spring = PanelSpring::begin(view_->object(), view_->object().position() + way, strength);
  spring.finished.set([this] { finished(); }, this);
  centered(child);
}

}  // namespace widget
