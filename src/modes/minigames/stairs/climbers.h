// The three characters who climb, one after the other. They stay where they are on the screen; the stairs
// move.
#pragma once

#include "modes/minigames/stairs/board_pieces.h"
#include "ui/bound.h"

struct ITEM_CHARACTER;

namespace stairs {

class Climbers {
 public:
  static constexpr int32_t count = 3;
  enum class ANIMATION { IDLE, SPEND_FINAL, LOSE, WARP_CLOSE };

  explicit Climbers(engine::Component& screen);

  engine::Routine CreateCharacters();
  void Reset();                 // to where the template has them
  void bringOn(int32_t index);  // those after this one wait beside the screen
  void PlayAnimation(int32_t index, ANIMATION type);
  void walk(int32_t index);
  void mirror(int32_t index) const;
  void standOn(const MinigameBlock& block) const;
  void show(int32_t index, bool on) const { goPivotSDPosition_[index]->setActive(on); }

 private:
  struct Pose {
    engine::Vec3 position, scale;
  };
  void MakeCharacter(int32_t index, const ITEM_CHARACTER& row);
  Ref<engine::ClipPlayer> playerOf(int32_t index) const;
  engine::Routine MoveAnimation(int32_t index);

  Ref<engine::Component> screen_;
  BoundList<Object> goPivotSDPosition_, mains_, goPivotSDRotation_;
  std::vector<std::pair<Ref<Object>, Pose>> poses_;
  std::array<bool, count> is3DCharacter_{};
  engine::RoutineHandle walk_;
};

}  // namespace stairs
