#include "widgets/widget.h"

#include "engine/log.h"
#include "widgets/collider.h"
#include "widgets/ui.h"

namespace widget {

using engine::Rect;
using engine::Ref;
using engine::Vec2;
using engine::Vec3;

namespace {
const engine::ComponentClass<Widget> registered{"Widget"};

// What all widgets draw together. A small template can have thousands of them with thousands of tiles each.
constexpr size_t mostCorners = 4'000'000;
size_t allCorners = 0;
}  // namespace

Vec2 pivotOffset(Pivot pivot) {
  const int place = static_cast<int>(pivot);
  return {place % 3 * 0.5f, 1 - place / 3 * 0.5f};
}

bool samePaint(const engine::Paint& a, const engine::Paint& b) {
  return a.texture == b.texture && a.blend == b.blend && a.look == b.look;
}

void Geometry::quad(const engine::Paint& paint, const std::array<Corner, 4>& quad) {
  corners.insert(corners.end(), quad.begin(), quad.end());
  if (runs.empty() || !samePaint(runs.back().paint, paint)) runs.push_back({paint, 0});
  runs.back().end = corners.size();
}

void Geometry::quad(const engine::Paint& paint, Rect place, Rect uv, engine::Color color) {
  quad(paint, {Corner{{place.x, place.y}, {uv.x, uv.top()}, color},
               Corner{{place.x, place.top()}, {uv.x, uv.y}, color},
               Corner{{place.right(), place.top()}, {uv.right(), uv.y}, color},
               Corner{{place.right(), place.y}, {uv.right(), uv.top()}, color}});
}

Widget::~Widget() { allCorners -= geometry_.corners.size(); }

const Widget& Widget::settled() const {
  if (unsettled_ && !settling_) {
    Widget& self = const_cast<Widget&>(*this);
    self.unsettled_ = false;
    self.settling_ = true;
    engine::guarded("laying out a widget", [&] { self.settle(); });
    self.settling_ = false;
  }
  return *this;
}

void Widget::setSize(int width, int height) {
  width = std::max(width, 0);
  height = std::max(height, 0);
  if (width == width_ && height == height_) return;
  takeSize(width, height);
  needsSettling();
}

void Widget::takeSize(int width, int height) {
  if (width == width_ && height == height_) return;
  width_ = width;
  height_ = height;
  resized_ = true;
  markChanged();
}

void Widget::setRect(Rect rect) {
  setSize(static_cast<int>(std::lround(rect.width)), static_cast<int>(std::lround(rect.height)));
  const Vec2 place = Vec2(rect.x, rect.y) + pivotOffset(pivot_) * Vec2(rect.width, rect.height);
  object().setPosition({place.x, place.y, object().position().z});
}

void Widget::setPivot(Pivot pivot) {
  if (pivot == pivot_) return;
  const Vec2 way = (pivotOffset(pivot) - pivotOffset(pivot_)) * Vec2(width(), height());
  pivot_ = pivot;
  object().setPosition(object().position() + object().rotation() * (object().scale() * Vec3(way)));
  needsSettling();
}

Rect Widget::rect() const {
  const Vec2 size(width(), height()), corner = pivotOffset(pivot_) * size * -1;
  return {corner.x, corner.y, size.x, size.y};
}

std::array<Vec3, 4> Widget::worldCorners() const {
  const Rect own = rect();
  const engine::Matrix& world = object().toWorld();
  return {world.point({own.x, own.y}), world.point({own.x, own.top()}), world.point({own.right(), own.top()}),
          world.point({own.right(), own.y})};
}

void Widget::setDepth(int depth) {
  depth_ = depth;
  if (home_ != nullptr && depth_ != sortedDepth_) home_->regather();
}

void Widget::setColor(engine::Color color) {
  const bool faded = color.a != color_.a;
  const bool tinted = color.withAlpha(1) != color_.withAlpha(1);
  color_ = color;
  if (tinted) markChanged();
  if (!faded || home_ == nullptr) return;
  home_->touch(place_);
  if (object().childCount() == 0) return;
  home_->regather();
  Ui::get().alphaChanged(object());
}

Ref<Panel> Widget::panel() const { return object().inParents<Panel>(); }

uint64_t Widget::drawRank() const {
  if (Ui* ui = Ui::existing()) ui->sort();
  return home_ == nullptr ? 0 : static_cast<uint64_t>(home_->rank_) << 32 | (place_ + 1);
}

bool Widget::visible() const {
  if (drawRank() == 0 || outerAlpha_ * color_.a <= 0.001f) return false;
  const Rect clip = home_->worldClip();
  const auto corners = worldCorners();
  const auto [left, right] = std::minmax({corners[0].x, corners[1].x, corners[2].x, corners[3].x});
  const auto [bottom, top] = std::minmax({corners[0].y, corners[1].y, corners[2].y, corners[3].y});
  return right >= clip.x && left <= clip.right() && top >= clip.y && bottom <= clip.top();
}

void Widget::setColliderFollows(bool on) {
  colliderFollows_ = on;
  if (on) fitCollider();
}

void Widget::fitCollider() {
  const Ref<Collider> collider = object().get<Collider>();
  if (!collider) return;
  const Rect own = rect();
  collider->center = Vec3(own.center());
  collider->size = {own.width, own.height, 0};
}

void Widget::markChanged() {
  stale_ = true;
  if (home_ != nullptr) Ui::get().list(*this);
}

void Widget::bringUpToDate() {
  listed_ = false;
  if (home_ == nullptr) return;  // it is drawn anew when it is shown again
  const Ref<Widget> self(this);
  settled();
  if (resized_) {
    resized_ = false;
    if (colliderFollows_) fitCollider();
    dimensionsChanged(*this);
    if (!self) return;
  }
  if (!stale_) return;
  stale_ = false;
  allCorners -= geometry_.corners.size();
  geometry_.clear();
  engine::guarded("filling a widget", [&] { fill(geometry_); });
  if (allCorners + geometry_.corners.size() > mostCorners) {
    engine::logErrorOnce("too much is drawn, and the rest is left out");
    geometry_ = {};
  }
  allCorners += geometry_.corners.size();
  if (home_ != nullptr) home_->touch(place_);
  postFill(*this);
}

void Widget::fields(engine::FieldVisitor& f) {
  f("width", width_);
  f("height", height_);
  f("depth", depth_);
  f("pivot", pivot_);
  f("color", color_);
  f("alpha", color_.a);
  f("colliderFollows", colliderFollows_);
}

void Widget::fieldsChanged() {
  resized_ = true;
  needsSettling();
  if (home_ == nullptr) return;
  if (depth_ != sortedDepth_) home_->regather();
  if (color_.a != sortedAlpha_ && object().childCount() > 0) {
    home_->regather();
    Ui::get().alphaChanged(object());
  }
}

void Widget::enabled() {
  if (color_.a != 1 && object().childCount() > 0) Ui::get().alphaChanged(object());
  if (const Ref<Panel> panel = this->panel()) {
    panel->regather();
  } else {
    Ui& ui = Ui::get();
    ui.homeless_.emplace_back(this);
    ui.orderStale_ = ui.pictureStale_ = true;
  }
}

void Widget::disabled() {
  if (home_ == nullptr) return;
  home_->widgets_[place_] = nullptr;
  home_->touch(place_);
  if (color_.a != 1 && object().childCount() > 0) {
    home_->regather();
    Ui::get().alphaChanged(object());
  }
  home_ = nullptr;
}

void Widget::moved() {
  if (home_ != nullptr) home_->touch(place_);
}

void Widget::rehung() {
  if (!activeAndEnabled()) return;
  Widget::disabled();
  Widget::enabled();
}

}  // namespace widget
