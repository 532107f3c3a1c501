// What clips call by name, and panels that fade when they are told to.
#pragma once

#include "engine/clip.h"

// --- sounds; an empty name plays nothing

struct play_sound : engine::Component {
  void Play(std::string name);
  void PlayInExclude(std::string name);  // plays a sound that comes with the program
};

// --- clips

class RandomAnimationSelector : public engine::Component {
 public:
  std::string _randomAnimationList;  // names of clips of its object, with "|" between them

  // Plays a clip after those that play now. The index counts the clips that exist; -1: any of them.
  void PlayRandomAnimation(int elementIndex);
  void fields(engine::FieldVisitor& f) override { f("_randomAnimationList", _randomAnimationList); }
};

// Lets a clip start one of another object.
struct SubAnimationPlayer : engine::Component {
  engine::Ref<engine::ClipPlayer> objAnimation;

  void PlayObjectAnimation(std::string animationName);
  void fields(engine::FieldVisitor& f) override { f("objAnimation", objAnimation); }
};

// --- fading

class UIFadeController : public engine::Component {
 public:
  enum class EMessages { None, IngameUIRootAnchorCenter };
  enum class EFades { None, FadeIn, FadeOut };
  enum class ETypes { None, Panel };

  EMessages EMessage = EMessages::None;  // which it answers
  ETypes EType = ETypes::Panel;
  float Duration = 0.2f;

  void FadeIn() { fadeTo(1); }
  void FadeOut() { fadeTo(0); }

  void created() override;
  void fields(engine::FieldVisitor& f) override {
    f("EMessage", EMessage);
    f("EType", EType);
    f("Duration", Duration);
  }

 private:
  void fadeTo(float alpha);

  engine::RoutineHandle fading_;
};
constexpr const char* valueNames(UIFadeController::EMessages) { return "None IngameUIRootAnchorCenter"; }
constexpr const char* valueNames(UIFadeController::ETypes) { return "None Panel"; }

// Goes out on the common broker.
struct MessageFade {
  UIFadeController::EMessages EMessage;
  UIFadeController::EFades EFade;
};
