#include "commerce/jackpot/scratch_coat.h"

#include <algorithm>
#include <cmath>

#include "engine/world.h"
#include "ui/kit.h"

namespace {

const TemplateClass<ScratchCoat> registered{"ScratchCoat", "scratch_coat"};

float distanceToWay(engine::Vec2 point, engine::Vec2 from, engine::Vec2 to) {
  const engine::Vec2 way = to - from, off = point - from;
  const float square = way.x * way.x + way.y * way.y;
  const float part = square > 0 ? std::clamp((off.x * way.x + off.y * way.y) / square, 0.f, 1.f) : 0;
  const engine::Vec2 rest = off - way * part;
  return std::hypot(rest.x, rest.y);
}

}  // namespace

void ScratchCoat::Reset() {
  if (flakes_.empty())
    for (size_t i = 0; i < object().childCount(); ++i)
      flakes_.push_back({object().child(i), object().child(i).position()});
  for (Flake& flake : flakes_) {
    flake.falling = -1;
    flake.object->setActive(true);
    flake.object->setPosition(flake.home);
    flake.object->setScale({1, 1, 1});
  }
  gone_ = 0;
  last_.reset();
}

bool ScratchCoat::Scratch(engine::Vec2 point) {
  const engine::Vec2 from = last_.value_or(point);
  const size_t before = gone_;
  for (Flake& flake : flakes_) {
    if (flake.falling >= 0 || distanceToWay({flake.home.x, flake.home.y}, from, point) > reach) continue;
    flake.falling = 0;
    ++gone_;
  }
  last_ = point;
  return gone_ > before;
}

void ScratchCoat::update() {
  constexpr float gravity = 900, sideways = 46;
  for (size_t i = 0; i < flakes_.size(); ++i) {
    Flake& flake = flakes_[i];
    if (flake.falling < 0 || !flake.object->active()) continue;
    flake.falling += engine::World::current().time.frame;
    const float time = flake.falling, size = 0.5f * std::max(0.f, 1 - time / fallTime);
    const float drift = (float(i * 7 % 5) - 2) * sideways;  // each flake drifts its own way
    flake.object->setPosition({flake.home.x + drift * time, flake.home.y - gravity * time * time / 2, 0});
    flake.object->setScale({size, size, 1});
    if (time >= fallTime) flake.object->setActive(false);
  }
}
