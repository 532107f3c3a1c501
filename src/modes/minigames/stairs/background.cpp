#include "modes/minigames/stairs/background.h"

#include <cmath>

#include "ui/find.h"

namespace stairs {

using engine::Vec3;

namespace {

float smooth(float part) {
  part = engine::clamp01(part);
  return part * part * (3 - 2 * part);
}

void shift(const engine::Ref<engine::Object>& tile, Vec3 by) {
  if (tile) tile->setPosition(tile->position() + by);
}

}  // namespace

// --- scrolling

void Scroll::Reset(engine::Ref<engine::Object> moved) {
  moved_ = std::move(moved);
  from_ = target_ = {}, passed_ = MAX_INPUT_TIME;
  if (moved_) moved_->setPosition({});
}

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
  _goLeftUp = util::Find(maps, "map1"), _goRightUp = util::Find(maps, "map2");
  _goLeftDown = util::Find(maps, "map3"), _goRightDown = util::Find(maps, "map4");
  const float z = _goLeftUp ? _goLeftUp->position().z : 0;
  const auto place = [z](const auto& tile, float x, float y) {
    if (tile) tile->setPosition({x * MAP_SIZE_X / 2, y * MAP_SIZE_Y, z});
  };
  place(_goLeftUp, -1, 0), place(_goRightUp, 1, 0), place(_goLeftDown, -1, 1), place(_goRightDown, 1, 1);
  _basePosition = {};
  Reset();
}

void Map::MoveCharacter(Vec3 step, bool isSmooth) {
  const Vec3 half = step * 0.5f;
  _basePosition += half;
  scroll_.move(half, isSmooth);
  if (_basePosition.y > MAP_SIZE_Y) UP(), _basePosition.y -= MAP_SIZE_Y;
  if (_basePosition.x > MAP_SIZE_X / 2) Right(), _basePosition.x -= MAP_SIZE_X;
  if (_basePosition.x < -MAP_SIZE_X / 2) Left(), _basePosition.x += MAP_SIZE_X;
}

void Map::UP() {
  std::swap(_goLeftUp, _goLeftDown), std::swap(_goRightUp, _goRightDown);
  for (const auto& tile : {_goLeftDown, _goRightDown}) shift(tile, {0, 2 * MAP_SIZE_Y, 0});
}

void Map::swapColumns() { std::swap(_goLeftUp, _goRightUp), std::swap(_goLeftDown, _goRightDown); }

void Map::Left() {
  swapColumns();
  for (const auto& tile : {_goLeftUp, _goLeftDown}) shift(tile, {-2 * MAP_SIZE_X, 0, 0});
}

void Map::Right() {
  swapColumns();
  for (const auto& tile : {_goRightUp, _goRightDown}) shift(tile, {2 * MAP_SIZE_X, 0, 0});
}

// --- the camera

void CameraKick::start(engine::Object& camera, DIRECTION way) {
  constexpr Vec3 reach{81.24f, 55.2f, 0};
  camera_ = camera;
  if (!_cameraPosition) _cameraPosition = camera.position();
  from_ = camera.position();
  target_ = *_cameraPosition - Vec3{way == DIRECTION::RIGHT ? reach.x : -reach.x, reach.y, 0};
  passed_ = 0;
}

void CameraKick::update(float seconds) {
  if (!camera_ || isAtRest()) return;
  passed_ += seconds;
  if (passed_ <= kickTime)
    return camera_->setPosition(engine::lerp(from_, target_, smooth(passed_ / kickTime)));
  if (isAtRest()) return camera_->setPosition(*_cameraPosition);
  // Nearer by a growing part with each sixtieth of a second, however long the frames are.
  const Vec3 now = passed_ - seconds <= kickTime ? target_ : camera_->position();
  const float left = std::pow(1 - smooth((passed_ - kickTime) / returnTime), seconds * 60);
  camera_->setPosition(engine::lerp(*_cameraPosition, now, left));
}

}  // namespace stairs
