#include "widgets/last_click.h"

#include "engine/draw.h"
#include "engine/input.h"
#include "engine/world.h"
#include "widgets/event_camera.h"
#include "widgets/panel.h"
#include "widgets/scroll_view.h"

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

// What a finger finds at a place. The next row of a list is the same to it, and so is the next card of a ring. Only
// a list's buttons are told apart by their frame, as those of its rows may be built alike.
struct Find {
  Ref<Panel> panel;
  Ref<ScrollView> list;
  std::string kind, path;
  Find(const Ref<Object>& object = {}) {
    if (!object) return;
    panel = object->inParents<Panel>(), list = object->inParents<ScrollView>();
    kind = withoutNumber(object->name()), path = object->path();
    if (list && object->parent()) kind = withoutNumber(object->parent()->name()) + '/' + kind;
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

// Taps at one place that follow each other without a pause, also those that nothing hears.
struct Taps {
  Vec2 place;
  double time = -std::numeric_limits<double>::infinity(), pauseEnds = time;
  bool goOn = false, areOver = false;
};

constexpr double pause = 0.35;  // nobody answers sooner what has just come, but brisk players soon after

Click last;
Taps taps, backKey;
const Reset reset{[] { last = {}, taps = backKey = {}; }};

bool isSamePlace(Vec2 one, Vec2 other) {
  constexpr float spread = 0.05f;  // of the screen's width
  return (one - other).length() < Screen::width() * spread;
}

// Whether a tap there is one of them: the one that begins now, or one that would.
bool goOnAt(Vec2 pixels) {
  if (taps.time == realTime()) return taps.goOn;
  return isSamePlace(pixels, taps.place) && realTime() < taps.pauseEnds;
}

void watchBackKey() {
  if (!Input::get().pressed(Key::escape)) return;
  backKey.areOver = backKey.areOver && realTime() < backKey.pauseEnds;
  backKey.pauseEnds = realTime() + pause;
}

void watchTaps() {
  for (const Touch& touch : Input::get().touches()) {
    if (touch.phase != TouchPhase::began) continue;
    taps.goOn = goOnAt(touch.position);
    taps.areOver = taps.areOver && taps.goOn;
    taps.place = touch.position, taps.time = realTime();
    taps.pauseEnds = taps.time + pause;
  }
}

bool hasListMoved() { return last.now.list && last.now.list == last.clicked.list; }

}  // namespace

void endTaps(double seconds) {
  taps.areOver = backKey.areOver = true;
  taps.pauseEnds = std::max(taps.pauseEnds, realTime() + seconds);
}

void endHurriedTaps() {
  const bool wereInVain = taps.time > last.time;
  endTaps(wereInVain ? 0.4 : 0);
}

bool isBackKeyMeant() { return !backKey.areOver; }

void noteClick(Vec2 pixels, const Ref<Object>& object) { last = {pixels, object, object, realTime()}; }

void watchLastClick() {
  constexpr double seconds = 10;  // a server may have to answer before something opens
  watchTaps();
  watchBackKey();
  if (realTime() - last.time > seconds && !taps.goOn) return;
  Find now(hitTest(last.place).object);
  if (now == last.now) return;
  // Each step of an animation has a cover of its own, and all of them together have come with the first.
  if (last.now == last.clicked || now.path != last.now.path) last.changedAt = realTime();
  last.now = std::move(now);
}

bool hasJustCome(Vec2 pixels) {
  constexpr double seconds = 0.4;
  const bool goOn = goOnAt(pixels);
  if (taps.areOver && goOn) return true;
  return last.now != last.clicked && isSamePlace(pixels, last.place) &&
         (realTime() - last.changedAt < seconds || (goOn && hasListMoved()));
}

}  // namespace widget
