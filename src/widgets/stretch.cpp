#include "widgets/stretch.h"

#include "engine/clip.h"
#include "widgets/button.h"
#include "widgets/grid.h"
#include "widgets/label.h"
#include "widgets/measure.h"
#include "widgets/panel.h"
#include "widgets/root.h"

namespace widget {

using engine::Object;
using engine::Ref;
using engine::Vec2;

namespace {
const engine::ComponentClass<FillsScreen> fillsScreen{"FillsScreen"};
const engine::ComponentClass<FitsHeight> fitsHeight{"FitsHeight"};
const engine::ComponentClass<FitsContent> fitsContent{"FitsContent"};
const engine::ComponentClass<Rigid> rigid{"Rigid"};
constexpr int lowestScreen = 576;

void move(Object& object, float up) { object.setPosition(object.position() + engine::Vec3(0, up)); }
bool isList(const Ref<Panel>& panel) { return panel && panel->clipping() != Clipping::none; }

// Whether the widget grows with its part. Frames, their touch areas and texts do.
bool grows(const Widget& widget, int lowestFrame) {
  if (dynamic_cast<const Label*>(&widget) != nullptr) return true;
  const auto* image = dynamic_cast<const Image*>(&widget);
  return widget.height() >= lowestFrame && (image == nullptr || image->drawType() != DrawType::simple);
}
}  // namespace

void Stretch::change(Object& object, float up, float higher) {
  // Rows stay in the slots that their grid gives them.
  if (const Ref<Object> parent = object.parent(); parent && parent->get<Layout>()) up = 0;
  changes_.push_back({object, up, higher});
  move(object, up);
  if (higher == 0) return;
  if (const Ref<Panel> panel = object.get<Panel>(); isList(panel))
    panel->setClipRegion(panel->clipCenter() - Vec2(0, higher / 2), panel->clipSize() + Vec2(0, higher));
  else if (const Ref<Widget> widget = object.get<Widget>())
    widget->setSize(widget->width(), widget->height() + static_cast<int>(higher));
}

void Stretch::apply(Object& part, float line, float by, int lowestFrame) {
  for (const Change& done : std::exchange(changes_, {}))
    if (done.object) change(*done.object, -done.up, -done.higher);
  changes_.clear();  // taking the last changes back must not be noted as a change
  if (by != 0) stretch(part, line, by, lowestFrame);
}

void Stretch::stretch(Object& part, float line, float by, int lowestFrame) {
  for (size_t i = 0; i < part.childCount(); ++i) {
    Object& child = part.child(i);
    if (child.get<Anchor>()) continue;
    if (const Ref<Rigid> rigid = child.get<Rigid>()) {
      change(child, -by * rigid->sinks);
      continue;
    }
    const float own = child.position().y, scale = child.scale().y, inner = std::round(by / scale);
    const Ref<Panel> panel = child.get<Panel>();
    const Ref<Widget> widget = child.get<Widget>();
    float low = own, high = own;
    if (isList(panel)) {
      low += panel->clipRect().y * scale;
      high += panel->clipRect().top() * scale;
    } else if (const Bounds box = bounds(child, &part, true); !box.empty) {
      low = box.min.y;
      high = box.max.y;
    }
    if (low >= line) continue;
    // A tab stays in its row; only the page that hangs on it grows.
    const bool isTab = widget && child.get<Button>() && own + widget->rect().y * scale >= line;
    if (high <= line) {
      change(child, -by);
    } else if (isList(panel)) {
      change(child, 0, inner);
    } else if (widget && !isTab && (child.get<Button>() || !grows(*widget, lowestFrame))) {
      change(child, -by / 2);
    } else {
      float lift = 0;  // lifts what stands on the part, so that it stays where it is
      if (widget && !isTab) {
        lift = inner * (1 - pivotOffset(widget->pivot()).y);
        change(child, -lift * scale, inner);
        for (size_t below = 0; below < child.childCount(); ++below) change(child.child(below), lift);
      }
      stretch(child, (line - own) / scale + lift, inner, lowestFrame);
    }
  }
}

void FillsScreen::update() {
  constexpr int lowestFrame = 260;
  const Ref<Root> root = Root::of(object());
  const int higher = root ? std::max(root->activeHeight() - lowestScreen, 0) : 0;
  if (higher == higher_) return;
  stretch_.apply(object(), line, static_cast<float>(std::min(higher, most)), lowestFrame);
  const Ref<Object> above = object().parent();
  if (!above || !above->inParents<FillsScreen>()) move(object(), static_cast<float>(higher - higher_) / 2);
  higher_ = higher;
}

void FitsHeight::update() {
  const Ref<Root> root = Root::of(object());
  const int height = root ? root->activeHeight() : lowestScreen;
  const Ref<engine::ClipPlayer> clips = object().get<engine::ClipPlayer>();
  if (height == height_ || !clips) return;
  clips->sample("fit_height", static_cast<float>(height));
  height_ = height;
}

void FitsContent::lateUpdate() {
  if (!content) return;
  const Ref<Label> label = content->get<Label>();
  if (room == 0) {
    const Ref<Panel> panel = content->get<Panel>();
    room = label ? static_cast<float>(label->height()) : panel ? panel->clipSize().y : 0;
  }
  float needed = room;
  if (content->activeInHierarchy())
    needed = label ? label->printedSize(label->text()).y : bounds(*content).size().y;
  const float taken = std::round(std::clamp(needed, std::min(static_cast<float>(least), room), room) - room);
  if (taken == taken_) return;
  if (staysCentred) move(object(), (taken - taken_) / 2);
  taken_ = taken;
  stretch_.apply(object(), 0, 0);
  const Bounds filled = bounds(*content, &object(), true);
  stretch_.apply(object(), label ? filled.center().y : filled.min.y - 1, taken);
}

}  // namespace widget
