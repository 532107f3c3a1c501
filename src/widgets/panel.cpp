#include "widgets/panel.h"

#include "widgets/root.h"
#include "widgets/ui.h"

namespace widget {

using engine::Matrix;
using engine::Object;
using engine::Rect;
using engine::Ref;
using engine::Vec2;
using engine::Vec3;

namespace {
const engine::ComponentClass<Panel> registered{"Panel"};

constexpr Rect everywhere{-1e9f, -1e9f, 2e9f, 2e9f};

Rect common(Rect a, Rect b) {
  const float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
  return {x, y, std::max(std::min(a.right(), b.right()) - x, 0.f),
          std::max(std::min(a.top(), b.top()) - y, 0.f)};
}

// The upright box around a rectangle that may be turned.
Rect inWorld(const Matrix& world, Rect rect) {
  const Vec3 center = world.point(Vec3(rect.center()));
  const float x = (std::abs(world.right.x) * rect.width + std::abs(world.up.x) * rect.height) / 2;
  const float y = (std::abs(world.right.y) * rect.width + std::abs(world.up.y) * rect.height) / 2;
  return {center.x - x, center.y - y, 2 * x, 2 * y};
}

// Letters start on a whole pixel and are as many pixels large as their pictures: else they would be blurred.
void putOnPixels(std::span<engine::Vertex> quads, float pixel) {
  // An odd number of pixels has one in the middle of the screen, where an even number has an edge.
  const float shiftX = engine::Screen::width() % 2 == 0 ? 0 : 0.5f;
  const float shiftY = engine::Screen::height() % 2 == 0 ? 0 : 0.5f;
  const auto whole = [&](float at, float shift) { return (std::round(at / pixel + shift) - shift) * pixel; };
  for (size_t quad = 0; quad < quads.size(); quad += 4) {
    Vec3 &low = quads[quad].position, &high = quads[quad + 2].position;
    const Vec3 size = high - low;
    low.x = whole(low.x, shiftX);
    low.y = whole(low.y, shiftY);
    high.x = low.x + std::round(size.x / pixel) * pixel;
    high.y = low.y + std::round(size.y / pixel) * pixel;
    quads[quad + 1].position = {low.x, high.y, low.z};
    quads[quad + 3].position = {high.x, low.y, low.z};
  }
}

std::span<const int> quadIndices(size_t vertices) {
  static std::vector<int> indices;
  for (size_t corner = indices.size() / 6 * 4; corner < vertices; corner += 4)
    for (const int next : {0, 1, 2, 0, 2, 3}) indices.push_back(static_cast<int>(corner) + next);
  return {indices.data(), vertices / 4 * 6};
}
}  // namespace

Panel::~Panel() = default;

void Panel::setDepth(int depth) {
  depth_ = depth;
  if (depth_ == sortedDepth_ || !activeAndEnabled()) return;
  Ui& ui = Ui::get();
  ui.panelsStale_ = ui.orderStale_ = ui.pictureStale_ = true;
}

void Panel::setAlpha(float alpha) {
  alpha_ = alpha;
  if (alpha_ != sortedAlpha_ && activeAndEnabled()) Ui::get().alphaChanged(object());
}

float Panel::finalAlpha() const {
  const Ref<Object> above = object().parent();
  const Ref<Panel> outer = parentPanel();
  float alpha = alpha_ * (outer ? outer->finalAlpha() : 1);
  for (const Object* at = above.get(); at != nullptr; at = at->parent().get()) {
    for (const auto& component : at->components())
      if (const Widget* widget = engine::componentAs<Widget>(*component);
          widget != nullptr && widget->isEnabled())
        alpha *= widget->alpha();
    if (outer && at == &outer->object()) break;
  }
  return alpha;
}

Ref<Panel> Panel::parentPanel() const {
  const Ref<Object> above = object().parent();
  return above ? above->inParents<Panel>() : Ref<Panel>();
}

bool Panel::shown() const {
  if (!activeAndEnabled()) return false;
  const Ref<Panel> outer = parentPanel();
  return !outer || outer->shown();
}

void Panel::setClipping(Clipping clipping) {
  if (clipping == clipping_) return;
  clipping_ = clipping;
  touchAll();
}

void Panel::setClipRegion(Vec2 center, Vec2 size) {
  if (center == clipCenter_ && size == clipSize_) return;
  clipCenter_ = center;
  clipSize_ = size;
  touchAll();
}

void Panel::setClipOffset(Vec2 offset) {
  if (offset == clipOffset_) return;
  clipOffset_ = offset;
  touchAll();
}

Rect Panel::clipRect() const {
  const Vec2 corner = clipCenter_ + clipOffset_ - clipSize_ * 0.5f;
  return {corner.x, corner.y, clipSize_.x, clipSize_.y};
}

Vec2 Panel::viewSize() const {
  if (clipping_ == Clipping::soft) return clipSize_;
  const Ref<Root> root = Root::of(object());
  return root ? root->size() : clipSize_;
}

bool Panel::clipped() const {
  for (const Panel* panel = this; panel != nullptr; panel = panel->parentPanel().get())
    if (panel->clipping_ == Clipping::soft) return true;
  return false;
}

Rect Panel::worldClip() const {
  const Ref<Panel> outer = parentPanel();
  const Rect above = outer ? outer->worldClip() : everywhere;
  return clipping_ == Clipping::none ? above : common(above, inWorld(object().toWorld(), clipRect()));
}

std::vector<Widget*> Panel::widgets() const {
  Ui::get().sort();
  std::vector<Widget*> all = widgets_;
  std::erase(all, nullptr);
  return all;
}

void Panel::touch(size_t place) {
  chunks_[place / chunkSize].stale = true;
  chunksStale_ = true;
  Ui::get().pictureStale_ = true;
}

void Panel::touchAll() {
  if (!activeAndEnabled()) return;
  Ui& ui = Ui::get();
  ui.pictureStale_ = true;
  for (Panel* panel : ui.panels_) {
    if (!panel->object().isChildOf(object())) continue;
    panel->chunksStale_ = true;
    for (Chunk& chunk : panel->chunks_) chunk.stale = true;
  }
}

void Panel::regather() {
  gatherStale_ = true;
  Ui& ui = Ui::get();
  ui.orderStale_ = ui.pictureStale_ = true;
}

void Panel::release() {
  for (Widget* widget : widgets_)
    if (widget != nullptr && widget->home_ == this) widget->home_ = nullptr;
}

void Panel::collect(Object& object, float alpha) {
  float below = alpha;
  for (const auto& component : object.components()) {
    Widget* widget = engine::componentAs<Widget>(*component);
    if (widget == nullptr || !widget->activeAndEnabled()) continue;
    below *= widget->color_.a;
    widget->sortedAlpha_ = widget->color_.a;
    if (widget->outerAlpha_ != alpha) {
      widget->outerAlpha_ = alpha;
      widget->home_ = nullptr;  // tells `gather` to draw it anew
    }
    widgets_.push_back(widget);
  }
  for (size_t i = 0; i < object.childCount(); ++i) {
    Object& child = object.child(i);
    if (child.activeInHierarchy() && !child.get<Panel>()) collect(child, below);
  }
}

void Panel::gather() {
  gatherStale_ = false;
  sortedAlpha_ = alpha_;
  std::vector<Widget*> before;
  before.swap(widgets_);
  widgets_.reserve(before.size());
  if (shown()) collect(object(), finalAlpha());
  for (size_t place = 0; place < widgets_.size(); ++place) widgets_[place]->place_ = static_cast<int>(place);
  std::sort(widgets_.begin(), widgets_.end(), [](const Widget* a, const Widget* b) {
    return a->depth_ != b->depth_ ? a->depth_ < b->depth_ : a->place_ < b->place_;
  });

  chunks_.resize((widgets_.size() + chunkSize - 1) / chunkSize);
  chunksStale_ = true;
  if (!before.empty() && before.size() > widgets_.size() && !chunks_.empty()) chunks_.back().stale = true;
  for (size_t place = 0; place < widgets_.size(); ++place) {
    Widget& widget = *widgets_[place];
    const bool same = place < before.size() && before[place] == &widget && widget.home_ == this;
    if (!same) chunks_[place / chunkSize].stale = true;
  }
  for (Widget* widget : before)
    if (widget != nullptr && widget->home_ == this) widget->home_ = nullptr;
  for (size_t place = 0; place < widgets_.size(); ++place) {
    Widget& widget = *widgets_[place];
    widget.home_ = this;
    widget.place_ = static_cast<int>(place);
    widget.sortedDepth_ = widget.depth_;
    if (widget.stale_ || widget.resized_) Ui::get().list(widget);
  }
}

void Panel::build() {
  chunksStale_ = false;
  queueCount_ = 0;
  for (size_t i = 0; i < chunks_.size(); ++i) {
    if (chunks_[i].stale) build(chunks_[i], i * chunkSize, std::min((i + 1) * chunkSize, widgets_.size()));
    queueCount_ += static_cast<int>(chunks_[i].used);
  }
}

void Panel::build(Chunk& chunk, size_t from, size_t to) {
  chunk.stale = false;
  for (Batch& batch : chunk.batches) batch.vertices.clear();
  chunk.used = 0;
  const bool clips = clipped();
  const Rect clip = clips ? worldClip() : everywhere;
  const float pixel = 2.f / std::max(engine::Screen::height(), 1);
  for (size_t place = from; place < to; ++place) {
    const Widget* widget = widgets_[place];
    if (widget == nullptr || widget->geometry_.corners.empty()) continue;
    const Matrix& world = widget->object().toWorld();
    const float alpha = widget->outerAlpha_ * widget->color_.a;
    if (alpha <= 0.001f) continue;
    const Geometry& geometry = widget->geometry_;
    if (clips) {
      const Rect box = inWorld(world, widget->rect());
      // Letters may reach a little over their widget's edge.
      const float reach = geometry.pixels > 0 ? box.height : 0;
      if (box.x > clip.right() || box.right() < clip.x || box.y - reach > clip.top() ||
          box.top() + reach < clip.y)
        continue;
    }
    const bool sharp = geometry.pixels > 0 && world.right.y == 0 && world.up.x == 0 &&
                       std::abs(world.right.x / pixel - geometry.pixels) < 0.001f * geometry.pixels;
    size_t corner = 0;
    for (const Geometry::Run& run : geometry.runs) {
      if (chunk.used == 0 || !samePaint(chunk.batches[chunk.used - 1].paint, run.paint)) {
        if (chunk.used == chunk.batches.size()) chunk.batches.emplace_back();
        chunk.batches[chunk.used++].paint = run.paint;
      }
      std::vector<engine::Vertex>& out = chunk.batches[chunk.used - 1].vertices;
      const size_t first = out.size();
      out.resize(first + run.end - corner);
      for (engine::Vertex* vertex = out.data() + first; corner < run.end; ++corner, ++vertex) {
        const Corner& from = geometry.corners[corner];
        vertex->position = world.right * from.place.x + world.up * from.place.y + world.origin;
        vertex->uv = from.uv;
        vertex->color = from.color.withAlpha(from.color.a * alpha);
      }
      if (sharp) putOnPixels(std::span(out).subspan(first), pixel);
    }
  }
}

engine::DrawOrder Panel::order() const { return {firstQueue_, object().worldPosition().z, depth_}; }

void Panel::draw(engine::Canvas& canvas) {
  const bool clips = clipped();
  if (clips) canvas.pushClip(worldClip());
  for (const Chunk& chunk : chunks_)
    for (size_t i = 0; i < chunk.used; ++i)
      canvas.triangles(chunk.batches[i].paint, chunk.batches[i].vertices,
                       quadIndices(chunk.batches[i].vertices.size()));
  if (clips) canvas.popClip();
}

void Panel::fields(engine::FieldVisitor& f) {
  f("depth", depth_);
  f("alpha", alpha_);
  f("clipping", clipping_);
  f("clipCenter", clipCenter_);
  f("clipSize", clipSize_);
  f("clipOffset", clipOffset_);
}

void Panel::fieldsChanged() {
  if (!activeAndEnabled()) return;
  setDepth(depth_);
  setAlpha(alpha_);
  touchAll();
}

void Panel::created() { rehung(); }

void Panel::destroyed() {
  if (const Ref<Panel> outer = parentPanel()) outer->regather();
}

void Panel::enabled() {
  Ui& ui = Ui::get();
  ui.panels_.push_back(this);
  ui.panelsStale_ = true;
  ui.alphaChanged(object());  // panels below it show again
}

void Panel::disabled() {
  Ui& ui = Ui::get();
  release();
  widgets_.clear();
  chunks_.clear();
  ui.alphaChanged(object());
  std::erase(ui.panels_, this);
  ui.panelsStale_ = true;
}

void Panel::moved() {
  if (activeAndEnabled() && clipping_ == Clipping::soft) touchAll();
}

void Panel::rehung() {
  Ui& ui = Ui::get();
  ui.panelsStale_ = true;
  regather();
  if (const Ref<Panel> outer = parentPanel()) outer->regather();
}

}  // namespace widget
