/*
 * Finds places for signs that would cover each other. A `BoardSign` measures itself in each frame
 * and either just takes its room or asks `settle` for a shift, which it then applies. `settle`
 * weighs the possible places in `nearestFree` against the stands of those that go first, and notes
 * the result as a stand for the others to heed. A stand lasts until its sign is hidden.
 */
#include "match/board/sign_room.h"

#include <cmath>

#include "engine/world.h"
#include "widgets/measure.h"
#include "widgets/root.h"

using engine::Vec3;

namespace {

const engine::ComponentClass<SignRoom> roomClass{"SignRoom"};
const engine::ComponentClass<BoardSign> signClass{"BoardSign"};

// The length that two spans have in common, negative when they are apart. Spans of half 20 around
// 0 and 5 share 35. The other two terms cap it where one span lies within the other.
float shared(float aMiddle, float aHalf, float bMiddle, float bHalf) {
  return std::min({aHalf + bHalf - std::abs(aMiddle - bMiddle), 2 * aHalf, 2 * bHalf});
}

// The area that both cover.
float hidden(const SignBox& a, const SignBox& b) {
  const float across = shared(a.middle.x, a.half.x, b.middle.x, b.half.x);
  if (across <= 0) return 0;
  return across * std::max(shared(a.middle.y, a.half.y, b.middle.y, b.half.y), 0.0f);
}

float outside(const SignBox& sign, Vec3 edge) {
  // The whole area of the sign less what the screen covers, the screen being a box around zero.
  return 4 * sign.half.x * sign.half.y - hidden(sign, {{}, edge});
}

struct Range {
  float low, high;
  float nearest(float shift) const { return std::clamp(shift, low, high); }
};

// How far a sign may move without leaving the screen, unless it stands outside anyway.
Range rangeOnScreen(float middle, float half, Range reach, float edge) {
  // With an edge of 100, a sign of half 20 at 90 gets -170 to -10: it has to move at least 10 to
  // the left.
  const float low = half - edge - middle, high = edge - half - middle;
  // No shift within reach brings it onto the screen, or it is wider than the screen. Then the
  // reach alone limits it.
  if (low > reach.high || high < reach.low || low > high) return reach;
  return {std::max(low, reach.low), std::min(high, reach.high)};
}

}  // namespace

void stretchTail(engine::Object& tail, Vec3 root) {
  const Vec3 way = root - tail.position();
  // No turn when the root is straight above the tip; a root to the right gives -90 degrees.
  tail.setAngles({0, 0, std::atan2(-way.x, way.y) / engine::radiansPerDegree});
  tail.get<widget::Widget>()->setHeight(static_cast<int>(way.length()));
}

void SignRoom::lateUpdate() {
  std::erase_if(stands_, [](const Stand& one) { return !one.sign || !one.sign->activeInHierarchy(); });
}

Vec3 SignRoom::edge() const { return Vec3(widget::Root::of(object())->size() * 0.5f); }

bool SignRoom::isOnScreen(Vec3 place) const {
  return std::abs(place.x) < edge().x && std::abs(place.y) < edge().y;
}

Vec3 SignRoom::intoScreen(const SignBox& sign) const {
  const Vec3 free = edge() - sign.half;
  return {std::clamp(sign.middle.x, -free.x, free.x), std::clamp(sign.middle.y, -free.y, free.y), 0};
}

size_t SignRoom::indexOf(const engine::Object& sign, SignRank rank) const {
  // The rank is part of the key, since one sign may hold a stand in each of several ranks.
  const auto isIt = [&](const Stand& one) { return one.sign.get() == &sign && one.rank == rank; };
  return std::ranges::find_if(stands_, isIt) - stands_.begin();
}

size_t SignRoom::standOf(const engine::Object& sign, SignRank rank) {
  const size_t own = indexOf(sign, rank);
  // `indexOf` answers the size of the list for an unknown sign, which is just the index that it
  // gets here.
  if (own == stands_.size())
    stands_.push_back({.sign = engine::Ref<const engine::Object>(&sign), .rank = rank});
  return own;
}

void SignRoom::take(const engine::Object& sign, SignRank rank, const SignBox& box) {
  stands_[standOf(sign, rank)].box = box;
}

Vec3 SignRoom::settle(const engine::Object& sign, SignRank rank, const SignBox& wanted, Vec3 reach) {
  const size_t own = standOf(sign, rank);
  const Vec3 shift = nearestFree(own, rank, wanted, reach).shift;
  Stand& stand = stands_[own];
  // Has to be read before the box is written: a stand that was just added still has no size.
  const bool isNew = stand.box.half == Vec3();
  // The box jumps to the goal at once while `shift` glides there, so others plan with the final
  // place. A new sign appears there without gliding.
  stand.box = {wanted.middle + shift, wanted.half};
  constexpr float haste = 12;
  const float part = isNew ? 1 : std::min(haste * engine::World::current().time.frame, 1.0f);
  stand.shift = stand.shift + (shift - stand.shift) * part;
  return stand.shift;
}

float SignRoom::costOf(const engine::Object& sign, SignRank rank, const SignBox& wanted, Vec3 reach) const {
  // Looks the sign up without adding it, so asking leaves no stand behind. An unknown sign comes
  // after all its equals.
  return nearestFree(indexOf(sign, rank), rank, wanted, reach).cost;
}

SignRoom::Place SignRoom::nearestFree(size_t own, SignRank rank, const SignBox& wanted, Vec3 reach) const {
  constexpr float gap = 1;
  const Vec3 half = wanted.half + Vec3{gap, gap, 0};
  std::vector<const Stand*> others;
  // Everything that the sign could touch within its reach. Stands outside it can't matter and are
  // left out.
  const SignBox around{wanted.middle, half + Vec3{reach.x, std::max(reach.y, reach.z), 0}};
  for (size_t i = 0; i < stands_.size(); ++i) {
    const Stand& one = stands_[i];
    const bool goesFirst = one.rank < rank || (one.rank == rank && i < own);
    if (goesFirst && one.sign && one.sign->activeInHierarchy() && hidden(one.box, around) > 0)
      others.push_back(&one);
  }
  const Vec3 edge = this->edge();
  const Range x = rangeOnScreen(wanted.middle.x, wanted.half.x, {-reach.x, reach.x}, edge.x);
  // `reach.z` is the way down and `reach.y` the way up.
  const Range y = rangeOnScreen(wanted.middle.y, wanted.half.y, {-reach.z, reach.y}, edge.y);
  // The best place touches what is in the way, or is as far off as it may be.
  std::vector<float> across{x.nearest(0), x.low, x.high}, up{y.nearest(0), y.low, y.high};
  for (const Stand* other : others)
    for (const float side : {-1.0f, 1.0f}) {
      // The shifts at which the two just touch, on either side. For a sign of half 20 at 5 and
      // another of half 20 at 0 these are -46 and 36, with the gap of 1 included.
      const Vec3 touching = other->box.middle - wanted.middle + (other->box.half + half) * side;
      across.push_back(x.nearest(touching.x));
      up.push_back(y.nearest(touching.y));
    }
  constexpr float fullOfText = 3, lost = 5;
  // Half a face can still be told, half a number can't.
  const auto isText = [](SignRank rank) {
    return rank == SignRank::panel || rank == SignRank::speech || rank == SignRank::danger;
  };
  Place best{{}, std::numeric_limits<float>::max()};
  // This is asked for every sign in each frame, and most places are too far off to be looked at closely.
  for (const float aside : across) {
    // The way alone already costs as much as the best place found, so no height can make this one
    // better.
    if (farAway * std::abs(aside) >= best.cost) continue;
    for (const float above : up) {
      float cost = farAway * std::hypot(aside, above);
      if (cost >= best.cost) continue;
      const Vec3 shift{aside, above, 0};
      const SignBox box{wanted.middle + shift, half};
      // Being off the screen costs 5 for each square unit, more than hiding text at 3, and a unit
      // of the way costs 8. The gap is not counted here, so a sign may touch the edge.
      cost += lost * outside({box.middle, wanted.half}, edge);
      for (const Stand* other : others)
        if (cost < best.cost) cost += hidden(box, other->box) * (isText(other->rank) ? fullOfText : 1);
      // Among equals the first one found stays, and the search begins with the place nearest to
      // the wanted one.
      if (cost < best.cost) best = {shift, cost};
    }
  }
  return best;
}

void BoardSign::fields(engine::FieldVisitor& f) {
  f("rank", rank_);
  f("reach", reach_);
  f("tail", tail_);
}

void BoardSign::created() { usual_ = object().position(); }

void BoardSign::lateUpdate() {
  if (!room_) room_ = object().inParents<SignRoom>();
  if (!room_) return;
  const widget::Bounds seen = widget::bounds(object(), &room_->object());
  if (seen.empty) return;
  if (reach_ == Vec3()) {
    // What only flies past is not made way for.
    const bool isAtRest = std::exchange(lastSeen_, seen.center()) == seen.center();
    if (isAtRest) room_->take(object(), rank_, {seen.center(), seen.extents()});
    return;
  }
  const float unit = object().parent()->worldScale().x / room_->object().worldScale().x;
  // The bounds already include the shift of earlier frames. It is taken out, in the room's units,
  // or the sign would take its moved place for the wanted one and drift.
  const Vec3 shift = (object().position() - usual_) * unit;
  const Vec3 moved = room_->settle(object(), rank_, {seen.center() - shift, seen.extents()}, reach_);
  object().setPosition(usual_ + moved * (1 / unit));
  // The tail's tip stays where it is, and only its length and angle follow the sign.
  if (tail_) stretchTail(*tail_, object().position());
}
