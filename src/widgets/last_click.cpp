#include "widgets/last_click.h"

#include "engine/draw.h"
#include "engine/input.h"
#include "engine/world.h"
#include "widgets/event_camera.h"
#include "widgets/label.h"

namespace widget {

using namespace engine;

namespace {

constexpr double never = -std::numeric_limits<double>::infinity();
constexpr double timeToRead = 0.4, pause = 0.35;  // brisk players tap every 0.45 s
constexpr double timeToReadAll = 1;               // what a button that goes on would take away
const ComponentClass<GoesOn> registered{"GoesOn"};

// What a finger finds at a place.
struct Find {
  uint64_t object = 0;
  bool isRead = false;  // cards' backs and areas that skip something have no words
  Find() = default;
  explicit Find(const Hit& hit)
      : object(hit.object ? hit.object->id() : 0), isRead(!hit.onWidget || hit.object->inChildren<Label>()) {}
  bool isLike(const Find& other) const { return object == other.object || (!isRead && !other.isRead); }
};

struct Click {
  Vec2 place;
  Find clicked, now;
  double time = never, changedAt = never;
};

// Taps at one place that follow each other without a pause, also those that nothing hears.
struct Taps {
  Vec2 place;
  double time = never, pauseEnds = never;
  bool goOn = false, areOver = false, endedTyping = false;
  Ref<Object> under;  // what lies there
  double underSince = never;
  void end(double seconds) {
    areOver = true;
    pauseEnds = std::max(pauseEnds, realTime() + seconds);
  }
};

Click last;
Taps taps, backKey;
double answeredAt = never;
const Reset reset{[] {
  last = {};
  taps = backKey = {};
  answeredAt = never;
}};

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
    taps.endedTyping = false;
    taps.areOver = taps.areOver && taps.goOn;
    taps.place = touch.position;
    taps.time = realTime();
    taps.pauseEnds = taps.time + pause;
  }
  if (realTime() >= taps.pauseEnds) return;
  if (const Ref<Object> under = hitTest(taps.place).object; under != taps.under) {
    taps.under = under;
    taps.underSince = realTime();
  }
}

}  // namespace

bool isUnread(Vec2 pixels) {
  const bool isHurried = goOnAt(pixels);
  if (isHurried && taps.under && taps.under->get<GoesOn>() && realTime() - taps.underSince >= timeToReadAll)
    return false;
  if (taps.areOver && isHurried) return true;
  if (last.now.isLike(last.clicked) || !isSamePlace(pixels, last.place)) return false;
  return realTime() - last.changedAt < timeToRead || (isHurried && last.now.isRead);
}

void endTaps(double seconds) {
  taps.end(seconds);
  backKey.end(0);
}

void endHurriedTaps() {
  answeredAt = realTime();
  const bool wereInVain = taps.time > last.time && isSamePlace(taps.place, last.place);
  taps.end(wereInVain ? timeToRead : 0);
}

bool hasAnswerCome() { return answeredAt == realTime(); }

bool isBackKeyMeant() { return !backKey.areOver; }

void noteEndOfTyping() { taps.endedTyping = true; }
bool endedTyping() { return taps.endedTyping; }

void noteClick(Vec2 pixels, const Hit& clicked) { last = {pixels, Find(clicked), Find(clicked), realTime()}; }

void watchLastClick() {
  constexpr double seconds = 10;  // a server may have to answer before something opens
  watchTaps();
  watchBackKey();
  if (realTime() - last.time > seconds && !taps.goOn) return;
  const Find now(hitTest(last.place));
  if (now.object == last.now.object) return;
  // Each step of an animation has an area of its own that skips it, and all of them have come with the first.
  if (last.now.isLike(last.clicked) || !now.isLike(last.now)) last.changedAt = realTime();
  last.now = now;
}

}  // namespace widget
