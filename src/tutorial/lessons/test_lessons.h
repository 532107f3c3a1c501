// For tests: asks a scene for what only its screen can do, as a lesson's phase would.
#pragma once

#include "app/scene_kind.h"
#include "tutorial/lessons/scene_acts.h"

inline void actInLesson(SceneKind scene, std::vector<std::string> args) {
  TutorialPhase phase;
  phase.type = TUTORIAL_PHASE_TYPE::CUSTOM;
  phase._argList.assign(args.begin(), args.end());
  SceneActs::of(scene)->act(phase);
}
