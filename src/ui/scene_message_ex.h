// The controller of a scene: brings its screen and takes the messages that arrive while it is shown. Its `Scene`
// stands beside it (app/scene_controller.h). Lobby scenes are controllers side by side on the object "MainMessage",
// of which one is switched on.
#pragma once

#include <deque>

#include "app/scene_controller.h"
#include "engine/hook.h"
#include "ui/ui_root_ex.h"

class SceneMessageEx;

// Plays the tutorials of one scene. It stands beside that scene's controller.
class TutorialDirector : public engine::Component {
 public:
  virtual bool play(SceneMessageEx& scene, std::string_view phaseList) = 0;  // false: it has no such list
  virtual std::string_view playing() const = 0;                              // empty between tutorials
  virtual void ToggleTutorialQuit() = 0;
  virtual void BreakTutorial() = 0;
  virtual void Release() = 0;
};

class SceneMessageEx : public SceneController {
 public:
  static SceneMessageEx* current();  // null in the match and between scenes

  // Runs whenever the controller is switched on: shows its screen, and does what else its `Scene` says.
  virtual void Initialize();
  void Release() override;
  void ReleaseRoot() override;
  engine::Ref<UIRootEx> _CurrentRoot;

  void enabled() override { Initialize(); }

  // The offer that may open by itself at the entry of a scene. The stores know it.
  static inline engine::Hook<void()> offerAtEntry;

  // --- tutorials. False: the player knows it already, or this scene has no such tutorial.
  virtual bool ProcessTutorial(std::string_view tutorialName);
  virtual bool ProcessTutorialLocal(std::string_view tutorialName);
  static bool IsTutorialCompleted(std::string_view tutorialName);  // an unknown one counts as that
  bool IsPlayingTutorial() const override { return !GetPlayingTutorialName().empty(); }
  std::string_view GetPlayingTutorialName() const;
  void ToggleTutorialQuit();
  void BreakTutorial();

 protected:
  // --- what a scene does as it begins: some things at once, the others one a frame
  enum class PhaseType { Init, Else };
  void ClearAction();
  void AddAction(PhaseType type, std::function<void()> action);
  void PlayActionInit();
  void PlayActionPhase();

  // Finishes the shortcut that has led here; without one a store may make its offer.
  static void Entry();

  bool startTutorial(std::string_view tutorialName);       // the server keeps track of this tutorial
  bool startLocalTutorial(std::string_view tutorialName);  // only this device keeps track of this tutorial

 private:
  engine::Routine blockFirstFrames();
  engine::Routine Co_PlayPhase();
  static bool isDoneOnDevice(std::string_view tutorialName);
  bool play(std::string_view tutorialName);

  engine::Ref<TutorialDirector> directionTutorial_;
  std::deque<std::function<void()>> queueInitAction_, queueElseAction_;
};
