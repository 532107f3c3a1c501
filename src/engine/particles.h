// Sparks, smoke, confetti. Whoever waits for an effect computes its life from these numbers, and the
// particles keep to them: the last one is gone after delay + lifetime, and the duration on top when `emits`
// and `rate` make new ones all along.
#pragma once

#include "engine/hook.h"
#include "engine/renderer.h"

namespace engine {

class ParticleSystem final : public Renderer {
 public:
  float startDelay = 0;
  float duration = 1;  // of the emission; a looping one begins anew
  bool loop = false;
  float lifetime = 1;  // of each particle
  bool emits = true;
  float rate = 10;  // new ones in a second
  int burst = 0;    // at once at the beginning
  bool playOnEnable = true;

  enum class From { point, box, circle, ring };
  From from = From::point;
  Vec3 shapePosition, shapeScale{1, 1, 1};  // a circle's scale is its diameter

  float speed = 1, speedSpread = 0;     // units a second; the spread is the part that chance may take away
  float angle = 90, angleSpread = 360;  // where to, in degrees from the right, counter-clockwise
  Vec3 pull;                            // speeds it up steadily
  float sizeMultiplier = 1;             // at the start
  float size = 0.2f, sizeSpread = 0, endSize = 1;  // units; the end's as a part of the start's
  float spin = 0;                                  // degrees a second, to either side
  Color startColor, endColor{1, 1, 1, 0};          // the end's multiplies the start's
  bool staysBehind = false;                        // when its object moves on: trails

  void play();   // with those below; goes on where it is, or begins
  void stop();   // makes no new particles
  void clear();  // removes the particles that are there; new ones may follow
  bool playing() const { return playing_; }
  bool alive() const;  // some are there or will come
  size_t count() const { return particles_.size(); }

  DrawOrder order() const override;
  void draw(Canvas& canvas) override;
  void lateUpdate() override;
  void enabled() override;
  void disabled() override;
  void fields(FieldVisitor& f) override;

 private:
  struct Particle {
    double born;
    Vec3 place, way;
    float size, turn, spin;
    struct Counted {
      static inline int all = 0;  // of all systems
      Counted() { ++all; }
      Counted(const Counted&) { ++all; }
      Counted& operator=(const Counted&) = default;
      ~Counted() { --all; }
    } counted = {};
  };
  void begin();
  bool willEmit() const;
  void emit(double time);
  float chance();  // 0 to 1; doesn't use the game's own generator, whose numbers have to stay predictable

  std::vector<Particle> particles_;
  double time_ = 0;     // seconds since the beginning
  double emitted_ = 0;  // the time up to which particles were made
  double owed_ = 0;     // the part of the next particle that is due already
  int bursts_ = 0;
  bool playing_ = false;
  uint32_t seed_ = 1;
};

// Tells the queue of particles that have none of their own, from the object that they stand on.
inline Hook<int(const Object& particles)> particleQueue;

constexpr const char* valueNames(ParticleSystem::From) { return "point box circle ring"; }

}  // namespace engine
