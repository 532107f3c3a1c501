/*
 * Makes, ages and draws short-lived particles, each kept as a birth time, a place, a velocity, a
 * size and a turn. lateUpdate moves the system's clock on, gives birth to what fell due since the
 * last frame and drops what has outlived its lifetime. draw then computes where a particle is from
 * its age alone, so nothing is moved from frame to frame. Birth times only mean something against
 * time_, so whoever resets that clock has to shift them too.
 */
#include "engine/particles.h"

#include "engine/element.h"
#include "engine/object.h"
#include "engine/world.h"

namespace engine {

namespace {

const ComponentClass<ParticleSystem> registered{"ParticleSystem"};
const ElementKind kind{"particles", [](Element& e) { e.need<ParticleSystem>(); }};

constexpr int mostParticles = 1000, mostOfAllSystems = 50'000;

// The texture of effects whose material has none.
const TexturePtr& softDot() {
  static const TexturePtr dot = [] {
    constexpr int size = 32;
    Picture picture{size, size, std::vector<uint32_t>(size * size)};
    for (int y = 0; y < size; ++y)
      for (int x = 0; x < size; ++x) {
        const float distance = std::hypot(x + 0.5f - size / 2, y + 0.5f - size / 2) / (size / 2);
        const float light = clamp01(1 - distance);
        picture.pixels[y * size + x] = 0xffffff | uint32_t(light * light * (3 - 2 * light) * 255) << 24;
      }
    return Texture::make(std::move(picture));
  }();
  return dot;
}

}  // namespace

DrawOrder ParticleSystem::order() const {
  DrawOrder order = Renderer::order();
  if (order.queue == DrawOrder::usualQueue && particleQueue) order.queue = particleQueue(object());
  return order;
}

float ParticleSystem::chance() {
  // Unsigned overflow wraps, as this generator needs. The upper 24 bits fit a float exactly, so
  // the result stays below 1.
  seed_ = seed_ * 1664525 + 1013904223;
  return float(seed_ >> 8) / float(1 << 24);
}

void ParticleSystem::play() {
  for (const auto& one : object().allInChildren<ParticleSystem>()) one->begin();
}

void ParticleSystem::begin() {
  if (playing_) return;
  // Has to come before the clock is reset, so that ages stay the same: born at 2.5 with the clock
  // at 3 becomes -0.5 with the clock at 0.
  for (Particle& particle : particles_) particle.born -= time_;  // particles of the last run live on
  playing_ = true;
  time_ = emitted_ = owed_ = 0;
  bursts_ = 0;
}

void ParticleSystem::stop() {
  for (const auto& one : object().allInChildren<ParticleSystem>(true)) one->playing_ = false;
}

void ParticleSystem::clear() {
  for (const auto& one : object().allInChildren<ParticleSystem>(true)) one->particles_.clear();
}

bool ParticleSystem::willEmit() const {
  if (!playing_ || !emits) return false;
  return (rate > 0 && (loop || time_ < startDelay + duration)) || (burst > 0 && (loop || bursts_ == 0));
}

bool ParticleSystem::alive() const { return !particles_.empty() || willEmit(); }

void ParticleSystem::enabled() {
  if (playOnEnable) begin();
}

void ParticleSystem::disabled() {
  // Without this, begin would return early on the next enabling and the effect would not start
  // anew.
  playing_ = false;
  particles_.clear();
}

void ParticleSystem::emit(double time) {
  // The second count is shared by all systems, so a full one elsewhere can keep this one from
  // making particles.
  if (std::ssize(particles_) >= mostParticles || Particle::Counted::all >= mostOfAllSystems) return;
  Vec3 place;
  if (from == From::box) place = {chance() - 0.5f, chance() - 0.5f, chance() - 0.5f};
  if (from == From::circle || from == From::ring) {
    const float turn = chance() * 360 * radiansPerDegree;
    // The root spreads them evenly over the area: a quarter of them get a chance below 0.25 and
    // land within half the radius, which is a quarter of the circle.
    const float reach = from == From::ring ? 0.5f : std::sqrt(chance()) / 2;
    place = {std::cos(turn) * reach, std::sin(turn) * reach};
  }
  place = place * shapeScale + shapePosition;
  const float direction = (angle + (chance() - 0.5f) * angleSpread) * radiansPerDegree;
  Vec3 way = Vec3(std::cos(direction), std::sin(direction)) * (speed * (1 - chance() * speedSpread));
  float scale = 1;
  // These particles are put into world space at birth, with the object's scale in their size, so
  // that later moves of the object leave them where they are.
  if (staysBehind) {
    const Matrix& world = object().toWorld();
    place = world.point(place);
    way = world.direction(way);
    scale = world.right.length();
  }
  particles_.push_back({time, place, way, size * sizeMultiplier * scale * (1 - chance() * sizeSpread),
                        chance() * 360 * (spin == 0 ? 0 : 1), spin * (chance() * 2 - 1)});
}

void ParticleSystem::lateUpdate() {
  if (!playing_ && particles_.empty()) return;
  time_ += World::current().time.frame;
  // In a long frame each particle is made at its own time, so that the effect looks and ends as with short
  // frames.
  if (playing_ && emits) {
    // The least length keeps the burst loop below moving on when a looping effect has a duration
    // of zero.
    const double round = std::max(duration, 0.05f);
    const int atOnce = std::min(burst, mostParticles);
    const double delay = std::max(startDelay, 0.f);
    // bursts_ remembers what was made in earlier frames. With a delay of 0.5 and a duration of 2,
    // a looping effect bursts at 0.5, 2.5 and 4.5.
    for (double due = delay + bursts_ * round; due <= time_ && (loop || bursts_ == 0); due += round) {
      ++bursts_;
      for (int i = 0; i < atOnce; ++i) emit(due);
    }
    const double until = loop ? time_ : std::min<double>(time_, delay + duration);
    // What was born more than a lifetime before `until` would be gone already, so a long frame
    // skips it.
    const double since = std::max<double>({emitted_, delay, until - lifetime});
    if (until > since && rate > 0) {
      owed_ = std::min<double>(owed_ + (until - since) * rate, mostParticles);
      // Counts back from `until`, the oldest first. With a rate of 4 from 0 to 0.875, 3.5 are
      // owed: births at 0.25, 0.5 and 0.75, and the half left over falls due at 1.
      for (; owed_ >= 1; --owed_) emit(until - (owed_ - 1) / rate);
    }
    emitted_ = until;
  }
  // Comes after the emission, so that the frame that passes the end still makes the last
  // particles.
  if (!loop && playing_ && time_ >= startDelay + duration) playing_ = false;
  std::erase_if(particles_, [this](const Particle& one) { return time_ - one.born >= lifetime; });
}

void ParticleSystem::draw(Canvas& canvas) {
  // A lifetime of zero must not reach the division by it below.
  if (particles_.empty() || lifetime <= 0) return;
  const Appearance look = this->look(softDot());
  // Particles that stay behind are in world space already, so they get the identity. Its scale is
  // 1, and their size isn't scaled twice.
  const Matrix place = staysBehind ? Matrix() : object().toWorld();
  const Vec3 pull = staysBehind ? object().toWorld().direction(this->pull) : this->pull;
  const float scale = place.right.length();
  const Rotation eye = canvas.camera().object().worldRotation();
  Shape shape;
  for (const Particle& particle : particles_) {
    const float age = float(time_ - particle.born), part = clamp01(age / lifetime);
    const float half = particle.size * scale * lerp(1, endSize, part) / 2;
    const float turn = (particle.turn + particle.spin * age) * radiansPerDegree;
    const float cosine = std::cos(turn) * half, sine = std::sin(turn) * half;
    // The camera's rotation turns the quad towards the viewer, and the particle's own turn acts
    // within that plane. The place follows from the age in one step, so the frame rate doesn't
    // change the path.
    const Matrix facing{eye * Vec3(cosine, sine),
                        eye * Vec3(-sine, cosine),
                        {},
                        place.point(particle.place + particle.way * age + pull * (age * age / 2))};
    shape.quad(facing, {-1, -1, 2, 2}, {0, 0, 1, 1}, startColor * lerp(Color(), endColor, part) * look.tint);
  }
  canvas.shape(look.paint, shape);
}

void ParticleSystem::fields(FieldVisitor& f) {
  Renderer::fields(f);
  f("startDelay", startDelay);
  f("duration", duration);
  f("loop", loop);
  f("lifetime", lifetime);
  f("emits", emits);
  f("rate", rate);
  f("burst", burst);
  f("playOnEnable", playOnEnable);
  f("from", from);
  f("shapePosition", shapePosition);
  f("shapeScale", shapeScale);
  f("speed", speed);
  f("speedSpread", speedSpread);
  f("angle", angle);
  f("angleSpread", angleSpread);
  f("pull", pull);
  f("sizeMultiplier", sizeMultiplier);
  f("size", size);
  f("sizeSpread", sizeSpread);
  f("endSize", endSize);
  f("spin", spin);
  f("startColor", startColor);
  f("endColor", endColor);
  f("staysBehind", staysBehind);
}

}  // namespace engine
