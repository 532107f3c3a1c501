// What the scene flow knows of the scenes: their controllers, and what is special about single ones.
#pragma once

#include <cstdint>
#include <functional>

#include "app/scene_kind.h"
#include "engine/object.h"

// Screens derive theirs from SceneMessageEx (ui/scene_message_ex.h).
class SceneController : public engine::Component {
 public:
  virtual void ReleaseRoot() = 0;  // called first when the scene is left; removes its screen
  virtual void Release() = 0;      // called next, for the controller itself
  virtual bool IsPlayingTutorial() const { return false; }
};

struct SceneRules {
  std::string_view controller = {};  // the controller's class, if it differs from the name in the scene flow
  // The scene that "back" opens in place of this one. Empty: this one.
  std::function<SceneKind()> backTo = {};
  bool madeAnew = false;    // the screen is built again at each visit
  bool startsOver = false;  // entering it drops the kept screens of all other scenes
  // Between two scenes with this mark the old screen stays for a frame, to avoid a flicker.
  bool looksAlike = false;

  static const SceneRules& of(SceneKind scene);
};

// To be written beside the scene's controller:
//   const SceneRegistration rules{SCENE::SCENE_ROOM, {.madeAnew = true}};
struct SceneRegistration {
  SceneRegistration(SceneKind scene, SceneRules rules);
};

// Functions that the flow needs from the UI, which stands on a higher floor.
struct SceneFlowNeeds {
  int (*openPopups)() = nullptr;
  // Shows the loading screen, making it first when `shown` is empty, and returns it.
  engine::Ref<engine::Object> (*showLoadingScreen)(engine::Ref<engine::Object> shown) = nullptr;

  static SceneFlowNeeds& get();
};
