// Moves a pet's figure outside of the match: in its house, and on its walk through the lobby. It stands on the
// figure's root, which is made of PET_DATA::ingamePrefab.
//
//   engine::Ref<LobbyPet> pet = LobbyPet::make(*row, place);
//   pet->OnCompleted = [=](PetState state) { if (state != PetState::Idle) pet->ChangeState(PetState::Idle); };
//   pet->ChangeState(PetState::Good);
#pragma once

#include <functional>

#include "engine/object.h"

struct PET_DATA;

enum class PetState : int32_t { None, Idle, Walk, Run, Good, Touch, Reward, OutOfArea, RewardComplete };
// clang-format off
enum class PetDirection : int32_t {
  None, Left, Right, Top, Bottom, LeftTop, RightTop, LeftBottom, RightBottom,
  IdleToLeftTop, IdleToRightTop, IdleToLeftBottom, IdleToRightBottom
};
// clang-format on

class LobbyPet : public engine::Component {
 public:
  // None, with an error in the log, when the kind has no figure.
  static engine::Ref<LobbyPet> make(const PET_DATA& kind, engine::Object& place);

  void ChangeState(PetState state, PetDirection direction = PetDirection::None);
  PetState state() const { return _state; }

  std::function<void(PetState)> OnCompleted;  // what the state does has been done once

  void lateUpdate() override;

 private:
  void PlayAnimation(PetState state, bool loop);
  float duration() const;
  engine::Routine OnEmpty();

  PetState _state = PetState::None;
  std::string _currentAnimationName;
  int _queue = 0;
};
