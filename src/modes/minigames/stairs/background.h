// What moves when somebody climbs: the blocks, and behind them, half as far, a sky of four tiles.
#pragma once

#include "engine/object.h"
#include "modes/minigames/stairs/stairs_track.h"

namespace stairs {

// Brings an object to its new place within MAX_INPUT_TIME. Quick steps add up.
class Scroll {
 public:
  void Reset(engine::Ref<engine::Object> moved);
  void move(engine::Vec3 by, bool isSmooth);
  void update(float seconds);
  engine::Vec3 target() const { return target_; }

 private:
  engine::Ref<engine::Object> moved_;
  engine::Vec3 from_, target_;
  float passed_ = MAX_INPUT_TIME;
};

class Map {
 public:
  static constexpr float MAP_SIZE_X = 5.98f, MAP_SIZE_Y = 11.94f;

  void Initialize(engine::Object& maps);  // with "map1" to "map4"
  void MoveCharacter(engine::Vec3 step, bool isSmooth);
  void update(float seconds) { scroll_.update(seconds); }
  void Reset() { scroll_.Reset(maps_); }

 private:
  void UP();
  void Left();
  void Right();
  void swapColumns();

  engine::Ref<engine::Object> maps_, goLeftUp_, goRightUp_, goLeftDown_, goRightDown_;  // "up": the lower row
  engine::Vec3 basePosition_;  // of the climbers among the tiles
  Scroll scroll_;
};

// Each step pushes the camera away; it comes back slowly.
class CameraKick {
 public:
  void start(engine::Object& camera, DIRECTION way);
  void update(float seconds);
  bool isAtRest() const { return passed_ >= kickTime + returnTime; }

 private:
  static constexpr float kickTime = 0.08f, returnTime = 1.2f;
  engine::Ref<engine::Object> camera_;
  std::optional<engine::Vec3> cameraPosition_;  // at rest
  engine::Vec3 from_, target_;
  float passed_ = kickTime + returnTime;
};

}  // namespace stairs
