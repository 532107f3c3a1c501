#include "engine/tween.h"

#include <numbers>

#include "engine/random.h"
#include "engine/world.h"

namespace engine {

namespace {

Vec3 placeOf(const Object& object, Space space) {
  return space == Space::world ? object.worldPosition() : object.position();
}
void setPlace(Object& object, Space space, Vec3 place) {
  if (space == Space::world)
    object.setWorldPosition(place);
  else
    object.setPosition(place);
}

// A smooth line through all points, run at an even speed.
class Spline {
 public:
  explicit Spline(std::vector<Vec3> points) : points_(std::move(points)), lengths_{0} {
    Vec3 last = points_.front();
    for (size_t i = 1; i <= (points_.size() - 1) * resolution; ++i) {
      const Vec3 next = between(static_cast<float>(i) / resolution);
      lengths_.push_back(lengths_.back() + (next - last).length());
      last = next;
    }
  }
  float length() const { return lengths_.back(); }
  Vec3 at(float part) const {
    const float way = part * length();
    const size_t next = std::clamp<size_t>(
        std::upper_bound(lengths_.begin(), lengths_.end(), way) - lengths_.begin(), 1, lengths_.size() - 1);
    const float span = lengths_[next] - lengths_[next - 1];
    return between((next - 1 + (span > 0 ? (way - lengths_[next - 1]) / span : 0)) / resolution);
  }

 private:
  static constexpr size_t resolution = 10;
  Vec3 between(float place) const {
    const int last = static_cast<int>(points_.size()) - 1,
              from = std::clamp(static_cast<int>(place), 0, last - 1);
    const float t = place - from;
    const Vec3 b = points_[from], c = points_[from + 1];
    const Vec3 a = from > 0 ? points_[from - 1] : b + b - c;
    const Vec3 d = from + 2 <= last ? points_[from + 2] : c + c - b;
    return (b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * (t * t) +
            (b * 3 - a - c * 3 + d) * (t * t * t)) *
           0.5f;
  }

  std::vector<Vec3> points_;
  std::vector<float> lengths_;
};

}  // namespace

// `way` gets the place from which the object starts, and returns the place for each part of the way.
Tween Tween::along(Object& object, Space space, float duration,
                   std::function<std::function<Vec3(float)>(Vec3, float&)> way) {
  return Tween(duration, [object = Ref<Object>(object), space, way]() -> Motion {
    if (!object) return {};
    Motion motion;
    const auto place = way(placeOf(*object, space), motion.distance);
    motion.show = [object, space, place](float part) {
      if (object) setPlace(*object, space, place(part));
      return object.alive();
    };
    return motion;
  });
}

Tween Tween::move(Object& object, Vec3 to, float duration, Space space) {
  return along(object, space, duration, [to](Vec3 from, float& distance) {
    distance = (to - from).length();
    return [from, to](float part) { return lerp(from, to, part); };
  });
}

Tween Tween::path(Object& object, std::vector<Vec3> points, float duration, Space space) {
  return along(object, space, duration, [points](Vec3 from, float& distance) {
    std::vector<Vec3> all{from};
    all.insert(all.end(), points.begin(), points.end());
    if (all.size() == 1) all.push_back(from);
    const auto line = std::make_shared<Spline>(all);
    distance = line->length();
    const Vec3 whole = all.back() - from;
    return [line, whole](float part) {
      const float rounds = part > 1 ? std::floor(part) : 0;
      return line->at(part - rounds) + whole * rounds;
    };
  });
}

Tween Tween::jump(Object& object, Vec3 to, float height, int jumps, float duration, Space space) {
  return along(object, space, duration,
               [=](Vec3 from, float& distance) {
                 distance = (to - from).length();
                 return [=](float part) {
                   const float swing = part * std::max(jumps, 1), in = swing - std::floor(swing);
                   return lerp(from, to, part) + Vec3(0, 4 * height * in * (1 - in));
                 };
               })
      .ease(Ease::linear);
}

Tween Tween::punch(Object& object, Vec3 by, float duration, int vibrato) {
  return along(object, Space::local, duration,
               [=](Vec3 from, float&) {
                 const float swings = std::max(1.f, std::round(vibrato * duration));
                 return [=](float part) {
                   if (part >= 1) return from;
                   const float angle = part * swings * std::numbers::pi_v<float>;
                   return from + by * (std::sin(angle) * (1 - part));
                 };
               })
      .ease(Ease::linear);
}

Tween Tween::shake(Object& object, Vec3 strength, float duration, int vibrato, float randomness) {
  return along(object, Space::local, duration,
               [=](Vec3 from, float&) {
                 const int swings = std::max(2, static_cast<int>(vibrato * duration));
                 std::vector<Vec3> offsets{Vec3()};
                 float angle = random::range(0.f, 360.f);
                 for (int i = 1; i < swings; ++i) {
                   angle += 180 + random::range(-randomness, randomness);
                   const Vec3 side = Rotation::axis({0, 0, 1}, angle) * Vec3(1, 0, 0);
                   offsets.push_back(Vec3(side.x, side.y, random::range(-1.f, 1.f)) * strength *
                                     (1 - static_cast<float>(i) / swings));
                 }
                 offsets.emplace_back();
                 return [=](float part) {
                   const float place = std::clamp(part, 0.f, 1.f) * swings;
                   const int before = std::min(static_cast<int>(place), swings - 1);
                   return from + lerp(offsets[before], offsets[before + 1], place - before);
                 };
               })
      .ease(Ease::linear);
}

Tween Tween::turn(Object& object, Vec3 degrees, float duration, Space space) {
  return Tween(duration, [object = Ref<Object>(object), degrees, space]() -> Motion {
    if (!object) return {};
    const Rotation from = space == Space::world ? object->worldRotation() : object->rotation();
    const Rotation to = Rotation::euler(degrees);
    const float cosine = std::abs(from.x * to.x + from.y * to.y + from.z * to.z + from.w * to.w);
    return {[object, space, from, to](float part) {
              if (!object) return false;
              const Rotation now = slerp(from, to, part);
              if (space == Space::world)
                object->setWorldRotation(now);
              else
                object->setRotation(now);
              return true;
            },
            2 * std::acos(std::min(cosine, 1.f)) / radiansPerDegree};
  });
}

Tween Tween::scale(Object& object, Vec3 to, float duration) {
  return Tween(duration, [object = Ref<Object>(object), to]() -> Motion {
    if (!object) return {};
    const Vec3 from = object->scale();
    return {[object, from, to](float part) {
              if (object) object->setScale(lerp(from, to, part));
              return object.alive();
            },
            (to - from).length()};
  });
}

Tween Tween::value(float from, float to, float duration, std::function<void(float)> set) {
  return Tween(duration, [=]() -> Motion {
    return {[=](float part) {
              set(lerp(from, to, part));
              return true;
            },
            std::abs(to - from)};
  });
}

Tween& Tween::ease(Ease ease) {
  ease_ = [ease](float part) { return eased(ease, part); };
  return *this;
}
Tween& Tween::ease(Curve curve) {
  ease_ = [curve = std::move(curve)](float part) { return curve.at(part); };
  return *this;
}
Tween& Tween::speedBased() {
  speedBased_ = true;
  return *this;
}
Tween& Tween::cycles(int count, Cycle kind) {
  cycles_ = count;
  cycle_ = kind;
  return *this;
}
Tween& Tween::until(Cancellation source) {
  source_ = std::move(source);
  return *this;
}

RoutineHandle Tween::start() const { return startFree(run(), "tween"); }

Routine Tween::run() const {
  return [](Tween self) -> Routine {
    const Time& clock = World::current().time;
    const double began = clock.now;
    const Motion motion = self.begin_();
    if (!motion.show) co_return;
    const double length = std::max(0.f, self.speedBased_ ? motion.distance / self.duration_ : self.duration_);
    while (true) {
      if (self.source_ && self.source_->cancelled()) throw Cancelled();
      // Without a length, a motion whose rounds are counted is over at once.
      double rounds = self.cycles_ < 0 ? 1 : self.cycles_;
      if (length > 0) rounds = (clock.now - began) / length;
      const bool over = self.cycles_ >= 0 && rounds >= self.cycles_;
      const int round = over ? std::max(self.cycles_ - 1, 0) : static_cast<int>(rounds);
      float part = over ? 1 : static_cast<float>(rounds - round);
      if (self.cycle_ == Cycle::backAndForth && round % 2 != 0) part = 1 - part;
      part = self.ease_(part);
      if (self.cycle_ == Cycle::incremental) part += static_cast<float>(round);
      if (!motion.show(part) || over) co_return;
      co_await at(Phase::animation);
    }
  }(*this);
}

}  // namespace engine
