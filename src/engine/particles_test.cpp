/*
 * Runs particle systems in a small world, frame by frame, and checks them by count and by whether
 * they are alive. The cases cover the length of an effect, the limits on numbers, looping and
 * restarting, and the fall of particles under a scaled object. The last one draws into a canvas
 * that only keeps the lowest point it is given.
 */
#include "engine/particles.h"

#include <gtest/gtest.h>

#include "engine/object.h"
#include "engine/world.h"

namespace engine {
namespace {

TEST(Particles, LiveAsLongAsTheirNumbersSay) {
  World world;
  struct Case {
    float delay, duration, lifetime, rate;
    int burst;
    bool emits;
    double life;  // of the whole effect
  };
  // With a rate the life is delay + duration + lifetime, 0.5 + 2 + 1 = 3.5; with a burst alone the
  // duration doesn't count, 0.5 + 1 = 1.5. Without `emits` the effect is never alive.
  const Case cases[] = {{0.5f, 2, 1, 10, 0, true, 3.5},
                        {0.5f, 2, 1, 0, 5, true, 1.5},
                        {0, 1, 0.5f, 100, 3, true, 1.5},
                        {0.5f, 2, 1, 10, 5, false, 0}};
  for (const double frame : {0.03, 0.4}) {
    for (const Case& one : cases) {
      Object& effect = Object::create("effect");
      auto& particles = effect.add<ParticleSystem>();
      particles.startDelay = one.delay;
      particles.duration = one.duration;
      particles.lifetime = one.lifetime;
      particles.rate = one.rate;
      particles.burst = one.burst;
      particles.emits = one.emits;
      double lived = 0;
      while (particles.alive() && lived < 100) {
        world.frame(frame);
        lived += frame;
      }
      // Time is counted in whole frames, and at a rate of 10 the last birth may come up to 0.1
      // seconds before the end.
      EXPECT_NEAR(lived, one.life, frame + 0.11) << one.delay << ' ' << one.rate << ' ' << frame;
      effect.destroyNow();
    }
  }
}

TEST(Particles, AreNeverTooMany) {
  World world;
  // Extreme numbers have to end in a bounded count, and in loops that finish.
  for (const auto& [rate, burst, delay] :
       {std::tuple(1e30f, 0, 0.f), {0.f, INT_MAX, 0.f}, {10.f, 1, -1e30f}}) {
    auto& particles = Object::create("effect").add<ParticleSystem>();
    particles.loop = true;
    particles.rate = rate;
    particles.burst = burst;
    particles.startDelay = delay;
    world.frame(0.1);
    world.frame(0.1);
    EXPECT_GT(particles.count(), 0u);
    EXPECT_LE(particles.count(), 1000u);
  }
  size_t all = 0;
  // Asks for 60 times 1000 particles, more than all systems together may have. Their long lifetime
  // keeps the earlier ones counted.
  for (int i = 0; i < 60; ++i) {
    auto& particles = Object::create("effect").add<ParticleSystem>();
    particles.burst = 1000;
    particles.lifetime = 100;
    world.frame(0.1);
    all += particles.count();
  }
  EXPECT_GT(all, 40'000u);
  EXPECT_LE(all, 50'000u);
}

TEST(Particles, ThatLoopGoOnUntilTheyAreStopped) {
  World world;
  Object& object = Object::create("effect");
  auto& particles = object.add<ParticleSystem>();
  particles.loop = true;
  particles.duration = 0.5f;
  particles.lifetime = 0.3f;
  particles.rate = 0;
  particles.burst = 4;
  // At 1.05 seconds there were bursts at 0, 0.5 and 1, and only the last is younger than 0.3. The
  // frame after it reaches 1.35, before the burst at 1.5.
  for (int i = 0; i < 105; ++i) world.frame(0.01);
  EXPECT_EQ(particles.count(), 4u);
  world.frame(0.3);
  EXPECT_EQ(particles.count(), 0u);
  EXPECT_TRUE(particles.alive());
  particles.stop();
  EXPECT_FALSE(particles.alive());
  object.setActive(false);
  object.setActive(true);
  world.frame(0.01);
  EXPECT_EQ(particles.count(), 4u) << "activation plays it anew";
}

struct LowestPoint : Canvas {
  explicit LowestPoint(const Camera& eye) : eye(eye) {}
  const Camera& camera() const override { return eye; }
  void triangles(const Paint&, std::span<const Vertex> vertices, std::span<const int>) override {
    for (const Vertex& one : vertices) y = std::min(y, one.position.y);
  }
  void pushClip(Rect) override {}
  void popClip() override {}
  const Camera& eye;
  float y = 0;
};

TEST(Particles, FallAsFarAsTheirObjectIsLarge) {
  World world;
  const Camera& eye = Object::create("eye").add<Camera>();
  for (const bool staysBehind : {false, true}) {
    Object& small = Object::create("small");
    small.setScale({0.01f, 0.01f, 0.01f});
    auto& particles = small.add<ParticleSystem>();
    particles.staysBehind = staysBehind;
    particles.lifetime = 2;
    // Without speed and size the corners of the quad fall together, so the lowest point shows the
    // pull alone.
    particles.speed = particles.size = 0;
    particles.rate = 0;
    particles.burst = 1;
    particles.pull = {0, -100};
    for (int i = 0; i < 11; ++i) world.frame(0.1);
    LowestPoint lowest(eye);
    particles.draw(lowest);
    // At an age of 1.1 seconds the fall is 0.01 * 100 * 1.21 / 2 = 0.605, at one second 0.5; the
    // tolerance takes in both.
    EXPECT_NEAR(lowest.y, -0.5, 0.12) << staysBehind;
  }
}

}  // namespace
}  // namespace engine
