/*
 * Moves the scenery of a climb. Scroll glides an object towards a target that gathers up all
 * steps, Map keeps four tiles around the view by carrying those left behind to the far side, and
 * CameraKick pushes the camera away and lets it drift back. Each is told of a step once and then
 * needs update() with the seconds of every frame. Map hands half of each step to a Scroll of its
 * own.
 */
#include "modes/minigames/stairs/background.h"

#include "modes/minigames/stairs/board_pieces.h"
#include "ui/find.h"

namespace stairs {

using engine::Vec3;

namespace {

void shift(const engine::Ref<engine::Object>& tile, Vec3 by) {
  if (tile) tile->setPosition(tile->position() + by);
}

}  // namespace

// --- scrolling

void Scroll::Reset(engine::Ref<engine::Object> moved) {
  moved_ = std::move(moved);
  from_ = target_ = {};
  // Counts as finished, so update() leaves the object alone until the next move.
  passed_ = MAX_INPUT_TIME;
  if (moved_) moved_->setPosition({});
}

// The object goes against the step. A glide starts from where the object is now, but the target
// counts whole steps: two quick steps of 1 end at -2, even if the first was cut short.
void Scroll::move(Vec3 by, bool isSmooth) {
  if (!moved_) return;
  from_ = moved_->position();
  target_ -= by;
  passed_ = isSmooth ? 0 : MAX_INPUT_TIME;
  if (!isSmooth) moved_->setPosition(target_);
}

void Scroll::update(float seconds) {
  if (!moved_ || passed_ >= MAX_INPUT_TIME) return;
  passed_ += seconds;
  moved_->setPosition(engine::lerp(from_, target_, smooth(passed_ / MAX_INPUT_TIME)));
}

// --- the tiles

void Map::Initialize(engine::Object& maps) {
  maps_ = maps;
  goLeftUp_ = util::Find(maps, "map1");
  goRightUp_ = util::Find(maps, "map2");
  goLeftDown_ = util::Find(maps, "map3");
  goRightDown_ = util::Find(maps, "map4");
  const float z = goLeftUp_ ? goLeftUp_->position().z : 0;
  const auto place = [z](const auto& tile, float x, float y) {
    if (tile) tile->setPosition({x * MAP_SIZE_X / 2, y * MAP_SIZE_Y, z});
  };
  // The centres lie at x -2.99 and 2.99, and at y 0 and 11.94.
  place(goLeftUp_, -1, 0);
  place(goRightUp_, 1, 0);
  place(goLeftDown_, -1, 1);
  place(goRightDown_, 1, 1);
  basePosition_ = {};
  Reset();
}

void Map::MoveCharacter(Vec3 step, bool isSmooth) {
  const Vec3 half = step * 0.5f;
  basePosition_ += half;
  scroll_.move(half, isSmooth);
  // Each border is handled once in a call, so half a step must stay shorter than a tile. An x of
  // 3.1 is past 2.99: the columns change and x becomes -2.88.
  if (basePosition_.y > MAP_SIZE_Y) {
    UP();
    basePosition_.y -= MAP_SIZE_Y;
  }
  if (basePosition_.x > MAP_SIZE_X / 2) {
    Right();
    basePosition_.x -= MAP_SIZE_X;
  }
  if (basePosition_.x < -MAP_SIZE_X / 2) {
    Left();
    basePosition_.x += MAP_SIZE_X;
  }
}

// After the swap the tiles to move are the ones that were lowest: from y 0 they go to 23.88, right
// above those at 11.94.
void Map::UP() {
  std::swap(goLeftUp_, goLeftDown_);
  std::swap(goRightUp_, goRightDown_);
  for (const auto& tile : {goLeftDown_, goRightDown_}) shift(tile, {0, 2 * MAP_SIZE_Y, 0});
}

void Map::swapColumns() {
  std::swap(goLeftUp_, goRightUp_);
  std::swap(goLeftDown_, goRightDown_);
}

// The old right column becomes the left one: from x 2.99 it goes to -8.97, next to the one at
// -2.99.
void Map::Left() {
  swapColumns();
  for (const auto& tile : {goLeftUp_, goLeftDown_}) shift(tile, {-2 * MAP_SIZE_X, 0, 0});
}

void Map::Right() {
  swapColumns();
  for (const auto& tile : {goRightUp_, goRightDown_}) shift(tile, {2 * MAP_SIZE_X, 0, 0});
}

// --- the camera

void CameraKick::start(engine::Object& camera, DIRECTION way) {
  constexpr Vec3 reach{81.24f, 55.2f, 0};
  camera_ = camera;
  // Noted at the first kick only. A later kick may start while the camera is still away, and its
  // place of rest must not wander.
  if (!cameraPosition_) cameraPosition_ = camera.position();
  from_ = camera.position();
  target_ = *cameraPosition_ - Vec3{way == DIRECTION::RIGHT ? reach.x : -reach.x, reach.y, 0};
  passed_ = 0;
}

void CameraKick::update(float seconds) {
  if (!camera_ || isAtRest()) return;
  passed_ += seconds;
  if (passed_ <= kickTime)
    return camera_->setPosition(engine::lerp(from_, target_, smooth(passed_ / kickTime)));
  if (isAtRest()) return camera_->setPosition(*cameraPosition_);
  // In the first frame of the return the camera was last drawn short of the target, so the way
  // back is measured from the target itself.
  const Vec3 now = passed_ - seconds <= kickTime ? target_ : camera_->position();
  const float left = wayLeft((passed_ - kickTime) / returnTime, seconds);
  camera_->setPosition(engine::lerp(*cameraPosition_, now, left));
}

}  // namespace stairs
