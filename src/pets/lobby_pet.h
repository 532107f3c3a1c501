// Moves a pet's figure outside of the match: in its house, and on its walk through the lobby. It stands on
// the figure's root, which is made of PET_DATA::ingamePrefab.
//
//   engine::Ref<LobbyPet> pet = LobbyPet::make(*row, place);
//   pet->OnCompleted = [=](PetState state) {
//     if (state != PetState::Idle) pet->ChangeState(PetState::Idle);
//   };
//   pet->ChangeState(PetState::Good);
#pragma once

#include <functional>
#include <map>

#include "engine/object.h"

struct PET_DATA;

enum class PetState : int32_t { None, Idle, Walk, Run, Good, Touch, Reward, OutOfArea, RewardComplete };
// clang-format off
enum class PetDirection : int32_t {
  None, Left, Right, Top, Bottom, LeftTop, RightTop, LeftBottom, RightBottom,
  IdleToLeftTop, IdleToRightTop, IdleToLeftBottom, IdleToRightBottom
};
// clang-format on

// How an animal walks. A template gives this to the figure's part "lobby".
struct LobbyPetGait : engine::Component {
  struct Tempo {  // the speed of its clips; durations don't depend on it
    float idle = 1, walk = 1, run = 1, happy = 1, touch = 1;
    void fields(engine::FieldVisitor& f);
  };
  float walk = 40, run = 110;     // units a second
  float slope = 22;               // of its diagonal ways, in degrees
  float rest = 0.5f, way = 1.2f;  // how many seconds longer than its clip it stands, and goes on
  float entrance = 2.4f;          // the same, while it brings its present
  Tempo tempo;
  void fields(engine::FieldVisitor& f) override;
};

class LobbyPet : public engine::Component {
 public:
  // None, with an error in the log, when the kind has no figure.
  static engine::Ref<LobbyPet> make(const PET_DATA& kind, engine::Object& place);

  void ChangeState(PetState state, PetDirection direction = PetDirection::None);
  PetState state() const { return state_; }

  std::function<void(PetState)> OnCompleted;  // called when the state's movement has been done once
  std::function<void(PetState)> OnTouch;
  std::function<void()> OnDailyReward;  // a tap on the present that it brings

  // --- in the space of its place; `front` is the side that it looks to
  float front() const;
  float top() const;
  float bottom() const { return object().position().y; }

  void lateUpdate() override;

 private:
  void hearTouches();
  engine::Vec2 size() const;
  void ShowReward(bool isShown) const;
  void PlayAnimation(PetState state, bool loop);
  float clipLength() const;
  float duration() const;  // of the movement that it does now
  const LobbyPetGait& gait() const;
  engine::Routine OnEmpty();
  engine::Routine UpdateMove(PetDirection direction);
  engine::Routine OnOutOfArea(PetDirection direction);

  PetState state_ = PetState::None;
  std::string currentAnimationName_;
};

// The figures of the pets that a panel has shown, one for each kind. After any other movement they idle.
class PetFigures {
 public:
  engine::Ref<LobbyPet> of(const PET_DATA& kind, engine::Object& place);  // made when it is first asked for
  engine::Ref<LobbyPet> find(int32_t kind) const;                         // none: it was never made
  void hideAllBut(int32_t kind);                                          // 0 hides all

 private:
  std::map<int32_t, engine::Ref<LobbyPet>> byKind_;
};
