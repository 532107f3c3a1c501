// What only one screen can do in its lessons. It stands beside that screen:
//
//   const SceneActs acts{SCENE_DICE, act, received};
#pragma once

#include "tutorial/lessons/tutorial_phase.h"
#include "ui/scene_message_ex.h"

struct P_GC_USE_TUTORIAL;

struct SceneActs {
  // Performs a phase of its own. A std::exception from it is logged; the phase ends as it says all the same.
  using Act = void (*)(const TutorialPhase& phase);
  // Called with the answer to "CG_USE_TUTORIAL" when a phase of `tutorial` has waited for it.
  using Received = void (*)(const P_GC_USE_TUTORIAL& reply, std::string_view tutorial);

  SceneActs(int32_t scene, Act act, Received received = nullptr);
  static const SceneActs* of(int32_t scene);  // null for most

  Act act;
  Received received;
};

// The screen that the present scene shows; null when it is of another class.
template <class Screen>
Screen* lessonScreen() {
  const auto* scene = SceneMessageEx::current();
  return scene ? dynamic_cast<Screen*>(scene->_CurrentRoot.get()) : nullptr;
}
