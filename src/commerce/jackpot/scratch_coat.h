// The silver coat over the numbers of a ticket. A finger takes it off where it passes, and the flakes fall.
#pragma once

#include "items/icons/item_parts.h"

class ScratchCoat : public engine::Component {
 public:
  void Reset();
  // Scratches along the way from the last point of the same stroke to `point`, in the coat's own units.
  // Returns whether anything came off.
  bool Scratch(engine::Vec2 point);
  void LiftFinger() { last_.reset(); }
  float PartScratched() const { return flakes_.empty() ? 0 : float(gone_) / float(flakes_.size()); }

  void update() override;

 private:
  struct Flake {
    engine::Ref<engine::Object> object;
    engine::Vec3 home;
    float falling = -1;  // seconds since it came off; below 0 it still sticks
  };
  static constexpr float reach = 34, fallTime = 0.45f;

  std::vector<Flake> flakes_;
  std::optional<engine::Vec2> last_;
  size_t gone_ = 0;
};
