#include "match/camera_control.h"

#include "data/records/rows_map.h"
#include "engine/assets.h"
#include "engine/clip.h"
#include "engine/world.h"
#include "ui/awaited_motions.h"

using engine::Vec3;

namespace {

constexpr engine::Vec2 mapSize{6.4f, 4.8f};  // from the middle of the board to its edges

const engine::ComponentClass<camera_control> registered{"camera_control"};

float aspect() { return float(engine::Screen::width()) / float(std::max(1, engine::Screen::height())); }

}  // namespace

void camera_control::Init() {
  const auto eye = engine::World::current().find("Main Camera");
  _cam = eye ? eye->get<engine::Camera>() : nullptr;
  if (!_cam) return;
  _camOriginPos = eye->position();
  _mapScale = 1;
  fitScreen();
}

// The camera outlasts its control when a match is shown anew.
void camera_control::destroyed() {
  if (_cam) _cam->object().setPosition(_camOriginPos);
}

// The board's whole width is seen.
void camera_control::fitScreen() {
  _fittedAspect = aspect();
  _camOriginSize = _mapScale * mapSize.x / std::min(_fittedAspect, 16 / 9.0f);
  _cam->size = _camOriginSize;
  _traceSpeed = 0.7f * _camOriginSize / _mapScale;
}

void camera_control::SetCameraSize(const MAP_LOGIC_INFO& mapLogicInfo) {
  if (!_cam) return;
  if (mapLogicInfo.cameraSizeOption == 1) _mapScale = 1.15f;
  if (mapLogicInfo.cameraSizeOption == 2) _mapScale = 1.3f;
  fitScreen();
}

engine::Routine camera_control::DelayTrace(float time) {
  co_await engine::seconds(time);
  _traceTarget = true;
}

void camera_control::update() {
  if (!_cam) return;
  if (_fittedAspect != aspect()) fitScreen();
  if (!_traceTarget) return;
  if (_targetSize != 0 && _cam->size != _targetSize)
    _cam->size = std::max(_targetSize, _cam->size - engine::World::current().time.frame * _traceSpeed);
  if (_targetObj) _cam->object().setPosition(insideBoard(_targetObj->worldPosition(), _cam->size));
}

engine::Routine camera_control::ProcessZoom(Vec3 targetPos, float targetSize, float time) {
  if (!_cam) co_return;
  const Vec3 place = _cam->object().position();
  const float size = _cam->size;
  const auto& clock = engine::World::current().time;
  for (float passed = clock.frame; passed < time && _cam; passed += clock.frame) {
    _cam->object().setPosition(place + (targetPos - place) * (passed / time));
    _cam->size = size + (targetSize - size) * (passed / time);
    co_await engine::nextFrame();
  }
  if (!_cam) co_return;
  _cam->object().setPosition(targetPos);
  _cam->size = targetSize;
}

engine::Routine camera_control::ZoomIn(float targetSize, float time) {
  if (_targetObj)
    co_await ProcessZoom(insideBoard(_targetObj->worldPosition(), targetSize), targetSize, time);
}

engine::Routine camera_control::ZoomOut(float time) {
  co_await ProcessZoom(_camOriginPos, _camOriginSize, time);
}

engine::Pending camera_control::PlayAnim(std::string_view animName) {
  return _cam ? util::WaitAnimation(_cam->object(), animName) : engine::Pending();
}

void camera_control::AddAnim(std::string_view aniPath, std::string_view aniName) {
  const auto player = _cam ? _cam->object().get<engine::ClipPlayer>() : nullptr;
  if (const auto clip = engine::assets::clip(aniPath); player && clip) player->add(clip, aniName);
}

Vec3 camera_control::insideBoard(Vec3 place, float size) const {
  const auto within = [](float at, float half, float edge) {
    if (at + half > edge) return edge - half;
    return at - half < -edge ? half - edge : at;
  };
  return {within(place.x, aspect() * size, mapSize.x), within(place.y, size, mapSize.y),
          _cam->object().position().z};
}
