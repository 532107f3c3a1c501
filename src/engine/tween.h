// Motion by code: from where a thing stands at the start to where it shall be.
//
//   co_await Tween::move(object, {0, 1, 0}, 0.3f).ease(Ease::outBack);
//   Tween::turn(object, {0, 0, 90}, 2).cycles(-1, Cycle::incremental).until(gone).start();
//
// It ends by itself when its object is destroyed.
#pragma once

#include "engine/curve.h"
#include "engine/ease.h"
#include "engine/object.h"
#include "engine/task.h"

namespace engine {

enum class Space { local, world };
enum class Cycle { restart, backAndForth, incremental };
constexpr const char* valueNames(Cycle) { return "restart backAndForth incremental"; }

class Tween {
 public:
  static Tween move(Object& object, Vec3 to, float duration, Space space = Space::local);
  // The shortest way round.
  static Tween turn(Object& object, Vec3 degrees, float duration, Space space = Space::local);
  static Tween scale(Object& object, Vec3 to, float duration);
  static Tween path(Object& object, std::vector<Vec3> points, float duration, Space space = Space::local);
  static Tween jump(Object& object, Vec3 to, float height, int jumps, float duration,
                    Space space = Space::local);
  // Swings around its place and comes to rest there. `vibrato`: swings a second.
  static Tween punch(Object& object, Vec3 by, float duration, int vibrato = 10);
  // `randomness`: how far each swing leaves the line of the one before, in degrees.
  static Tween shake(Object& object, Vec3 strength, float duration, int vibrato = 10, float randomness = 90);
  static Tween value(float from, float to, float duration, std::function<void(float)> set);

  Tween& ease(Ease ease);
  Tween& ease(Curve curve);  // over 0 to 1
  Tween& speedBased();       // the duration is a speed: units or degrees a second
  Tween& cycles(int count, Cycle kind = Cycle::restart);  // -1: without end
  Tween& until(Cancellation source);                      // stops where it stands, and cancels who awaits it

  RoutineHandle start() const;
  Routine run() const;
  friend auto operator co_await(const Tween& tween) { return tween.run().operator co_await(); }

 private:
  // How a tween that has begun shows itself. `show` returns false when its object is gone. A part above 1
  // continues the motion.
  struct Motion {
    std::function<bool(float part)> show;
    float distance = 1;
  };
  Tween(float duration, std::function<Motion()> begin) : duration_(duration), begin_(std::move(begin)) {}
  static Tween along(Object& object, Space space, float duration,
                     std::function<std::function<Vec3(float)>(Vec3 from, float& distance)> way);

  float duration_;
  std::function<Motion()> begin_;
  std::function<float(float)> ease_ = [](float part) { return eased(Ease::outQuad, part); };
  bool speedBased_ = false;
  int cycles_ = 1;
  Cycle cycle_ = Cycle::restart;
  std::optional<Cancellation> source_;
};

}  // namespace engine
