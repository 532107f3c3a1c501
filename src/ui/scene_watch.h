// What goes on wherever the player is, except in a match. It begins anew with each visit of a scene:
//
//   const SceneWatch watch{[](SceneMessageEx& scene) { scene.start(...); }};
#pragma once

class SceneMessageEx;

struct SceneWatch {
  explicit SceneWatch(void (*begin)(SceneMessageEx& scene));
  static void beginAll(SceneMessageEx& scene);  // called when the scene's screen is there
};
