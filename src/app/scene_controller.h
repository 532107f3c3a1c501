// What is known of a scene, said once beside its controller:
//
//   struct ResearchSceneMessage : SceneMessageEx {};
//   const Scene<ResearchSceneMessage> scene{SCENE::SCENE_RESEARCH, "GUIresearch",
//                                           "Prefab/GUI/Research/RESEARCH_UI_ROOT", {.tutorials = true}};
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
  // --- what its controller does at each visit
  bool asksTime = false;  // of the server, for what the screen counts down
  bool ownMusic = false;  // in place of the lobby's
  bool entry = false;     // finishes the shortcut that has led here; without one a store may make its offer
  // It plays tutorials: those that the server keeps track of, or those of this device.
  bool tutorials = false, localTutorials = false;

  // --- how it is entered and left
  // The scene that "back" opens in place of this one. Empty: this one.
  std::function<SceneKind()> backTo = {};
  bool madeAnew = false;    // the screen is built again at each visit
  bool startsOver = false;  // entering it drops the kept screens of all other scenes
  // Between two scenes with this mark the old screen stays for a frame, to avoid a flicker.
  bool looksAlike = false;

  static const SceneRules& of(SceneKind scene);
};

struct SceneInfo {
  SceneKind scene;
  const engine::ComponentType& controller;
  std::string_view screenClass, templatePath;
  SceneRules rules;

  static const SceneInfo* of(SceneKind scene);  // null without a controller
  static const SceneInfo& of(const SceneController& controller);
};
void registerScene(SceneInfo scene);

template <class Controller>
struct Scene {
  Scene(SceneKind scene, std::string_view screenClass, std::string_view templatePath, SceneRules rules = {}) {
    engine::ComponentType& type = engine::componentType<Controller>();
    engine::registerComponent(type);
    registerScene({scene, type, screenClass, templatePath, std::move(rules)});
  }
};
