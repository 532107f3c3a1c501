// What only one screen can do in its lessons. It stands beside that screen:
//
//   const SceneActs acts{SCENE_DICE, act, received};
#pragma once

#include "app/scene_kind.h"
#include "tutorial/lessons/tutorial_phase.h"

struct P_GC_USE_TUTORIAL;

struct SceneActs {
  // Performs a phase of its own. A std::exception from it is logged; the phase ends as it says all the same.
  using Act = void (*)(const TutorialPhase& phase);
  // Called with the answer to "CG_USE_TUTORIAL" when a phase of `tutorial` has waited for it.
  using Received = void (*)(const P_GC_USE_TUTORIAL& reply, std::string_view tutorial);

  // Called when a lesson is skipped or broken off: removes what it has put into the inventory without the server.
  using Skipped = void (*)(std::string_view tutorial);

  SceneActs(SceneKind scene, Act act, Received received = nullptr, Skipped skipped = nullptr);
  static const SceneActs* of(SceneKind scene);         // null for most
  static void tellSkipped(std::string_view tutorial);  // to all of them

  Act act;
  Received received;
  Skipped skipped;
};
