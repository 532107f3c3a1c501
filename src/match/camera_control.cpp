/*
 * Fits the main camera to the board and then moves it in one of two ways: update() follows a
 * target frame by frame while `_traceTarget` is set, and ProcessZoom() goes to a given place as a
 * routine. Both write the same position and size, so a zoom needs the following switched off.
 * Init() comes first, as it finds the camera and stores the place to which ZoomOut() and
 * destroyed() return.
 */
#include "match/camera_control.h"

#include "core/screen_ratio.h"
#include "data/records/rows_map.h"
#include "engine/assets.h"
#include "engine/clip.h"
#include "engine/world.h"
#include "ui/awaited_motions.h"
#include "widgets/measure.h"

using engine::Vec3;

namespace {

constexpr engine::Vec2 mapSize{6.4f, 4.8f};  // from the middle of the board to its edges

const engine::ComponentClass<camera_control> registered{"camera_control"};

}  // namespace

void camera_control::Init() {
  const auto eye = engine::World::current().find("Main Camera");
  cam_ = eye ? eye->get<engine::Camera>() : nullptr;
  if (!cam_) return;
  camOriginPos_ = eye->position();
  // SetCameraSize() leaves the scale alone for a usual map, so each match has to start from 1.
  mapScale_ = 1;
  fitScreen();
}

// The camera outlasts its control when a match is shown anew.
void camera_control::destroyed() {
  if (cam_) cam_->object().setPosition(camOriginPos_);
}

// The board's whole width is seen.
void camera_control::fitScreen() {
  fittedAspect_ = screenRatio();
  // Half the height of the view: 1280 by 720 gives 6.4 / 1.78 = 3.6. Beyond layoutRatio it shrinks
  // no further, and a wider screen sees more at the sides.
  camOriginSize_ = mapScale_ * mapSize.x / std::min(fittedAspect_, layoutRatio);
  cam_->size = camOriginSize_;
  traceSpeed_ = 0.7f * camOriginSize_ / mapScale_;
}

void camera_control::SetCameraSize(const MAP_LOGIC_INFO& mapLogicInfo) {
  if (!cam_) return;
  if (mapLogicInfo.cameraSizeOption == wide) mapScale_ = 1.15f;
  if (mapLogicInfo.cameraSizeOption == widest) mapScale_ = 1.3f;
  fitScreen();
}

engine::Routine camera_control::DelayTrace(float time) {
  co_await engine::seconds(time);
  _traceTarget = true;
}

void camera_control::update() {
  if (!cam_) return;
  if (fittedAspect_ != screenRatio()) fitScreen();
  if (!_traceTarget) return;
  // Comes nearer step by step and stops exactly at the target size; a target larger than the
  // present size is taken at once.
  if (_targetSize != 0 && cam_->size != _targetSize)
    cam_->size = std::max(_targetSize, cam_->size - engine::World::current().time.frame * traceSpeed_);
  if (_targetObj) cam_->object().setPosition(insideBoard(_targetObj->worldPosition(), cam_->size));
}

engine::Routine camera_control::ProcessZoom(Vec3 targetPos, float targetSize, float time) {
  if (!cam_) co_return;
  const Vec3 place = cam_->object().position();
  const float size = cam_->size;
  const auto& clock = engine::World::current().time;
  // The first step is already one frame along. The exact end is set after the loop, so a time of 0
  // jumps there. The camera is checked again after each wait.
  for (float passed = clock.frame; passed < time && cam_; passed += clock.frame) {
    cam_->object().setPosition(place + (targetPos - place) * (passed / time));
    cam_->size = size + (targetSize - size) * (passed / time);
    co_await engine::nextFrame();
  }
  if (!cam_) co_return;
  cam_->object().setPosition(targetPos);
  cam_->size = targetSize;
}

engine::Routine camera_control::ZoomOut(float time) {
  co_await ProcessZoom(camOriginPos_, camOriginSize_, time);
}

engine::Pending camera_control::PlayAnim(std::string_view animName) {
  return cam_ ? util::WaitAnimation(cam_->object(), animName) : engine::Pending();
}

void camera_control::AddAnim(std::string_view aniPath, std::string_view aniName) {
  const auto player = cam_ ? cam_->object().get<engine::ClipPlayer>() : nullptr;
  if (const auto clip = engine::assets::clip(aniPath); player && clip) player->add(clip, aniName);
}

// The nearest place from which nothing beyond the board is seen. A view that is wider than the board, as on
// wide screens, stays in the middle.
Vec3 camera_control::insideBoard(Vec3 place, float size) const {
  // At size 2.7 on a 16:9 screen half the view is 4.8 wide, which leaves 6.4 - 4.8 = 1.6 to each
  // side.
  const auto within = [](float at, float halfOfView, float edge) {
    const float room = std::max(edge - halfOfView, 0.f);
    return std::clamp(at, -room, room);
  };
  return {within(place.x, screenRatio() * size, mapSize.x), within(place.y, size, mapSize.y),
          cam_->object().position().z};
}

float scaleOnBoard(const engine::Object& place, const engine::Object& mark) {
  constexpr float drawn = 100;
  const Vec3 spot = place.worldPosition();
  const float seen =
      widget::seenFrom(spot + Vec3(1, 0, 0), place, mark).x - widget::seenFrom(spot, place, mark).x;
  // The parent's scale also acts on the mark, so it is divided out; a parent scaled to 0 gives 0
  // instead of a division by zero.
  const float unit = mark.parent() ? mark.parent()->worldScale().x : 1;
  return unit == 0 ? 0 : seen / (unit * drawn);
}
