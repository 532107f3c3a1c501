// What the scene flow knows of the scenes: their controllers, and what is special about single ones.
#pragma once

#include <cstdint>
#include <functional>

#include "engine/object.h"

// Screens derive theirs from SceneMessageEx (ui/scene_message_ex.h).
class SceneController : public engine::Component {
 public:
  virtual void ReleaseRoot() = 0;  // the scene is left: first its screen,
  virtual void Release() = 0;      // then the controller
  virtual bool IsPlayingTutorial() const { return false; }
};

struct SceneRules {
  std::string_view controller = {};  // its class, where that is not the one that the scene flow names
  // Where the way back leads in place of this scene; empty: to the scene itself.
  std::function<int32_t()> backTo = {};
  bool madeAnew = false;    // its screen is not kept for the next visit
  bool startsOver = false;  // no screen from before it is kept
  bool looksAlike = false;  // as the others with this mark: between them the old screen stays for a frame

  static const SceneRules& of(int32_t scene);
};

// Beside the scene's controller:
//   const SceneRegistration rules{SCENE::SCENE_ROOM, {.madeAnew = true}};
struct SceneRegistration {
  SceneRegistration(int32_t scene, SceneRules rules);
};

// What the flow needs of the UI, which stands above it.
struct SceneFlowNeeds {
  int (*openPopups)() = nullptr;
  // Shows the loading screen, or makes it when there is none, and answers it.
  engine::Ref<engine::Object> (*showLoadingScreen)(engine::Ref<engine::Object> shown) = nullptr;

  static SceneFlowNeeds& get();
};
