#include "widgets/last_click.h"

#include "engine/draw.h"
#include "engine/world.h"
#include "widgets/event_camera.h"
#include "widgets/panel.h"

namespace widget {

using namespace engine;

namespace {

std::string withoutNumber(std::string name) {
  std::erase_if(name, [](char one) { return one >= '0' && one <= '9'; });
  return name;
}

// Whether they are two of a row of panels, such as card_1 and card_2. Windows that follow each other are not.
bool areNeighbours(const Ref<Panel>& one, const Ref<Panel>& other) {
  if (!one || !other || one->object().parent() != other->object().parent()) return false;
  const std::string &name = one->object().name(), &otherName = other->object().name();
  return name != otherName && withoutNumber(name) == withoutNumber(otherName);
}

// What a finger finds at a place. The next row of a list is the same to it, and so is the next card of a ring.
struct Find {
  Ref<Panel> panel;
  std::string kind, path;
  Find(const Ref<Object>& object = {}) {
    if (!object) return;
    panel = object->inParents<Panel>(), kind = withoutNumber(object->name()), path = object->path();
  }
  bool operator==(const Find& other) const {
    return kind == other.kind && (panel == other.panel || areNeighbours(panel, other.panel));
  }
};

struct Click {
  Vec2 place;
  Find clicked, now;
  double time = -std::numeric_limits<double>::infinity(), changedAt = time;
};
Click last;
const Reset reset{[] { last = {}; }};

}  // namespace

void noteClick(Vec2 pixels, const Ref<Object>& object) { last = {pixels, object, object, realTime()}; }

void watchLastClick() {
  constexpr double seconds = 10;  // a server may have to answer before something opens
  if (realTime() - last.time > seconds) return;
  Find now(hitTest(last.place).object);
  if (now == last.now) return;
  // Each step of an animation has a cover of its own, and all of them together have come with the first.
  if (last.now == last.clicked || now.path != last.now.path) last.changedAt = realTime();
  last.now = std::move(now);
}

bool hasJustCome(Vec2 pixels) {
  constexpr double seconds = 0.4;
  constexpr float spread = 0.05f;  // of the screen's width
  return last.now != last.clicked && realTime() - last.changedAt < seconds &&
         (pixels - last.place).length() < Screen::width() * spread;
}

}  // namespace widget
