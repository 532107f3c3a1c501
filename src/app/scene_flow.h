// Which screen is shown, which comes next, and the way back.
//
// Login, user creation, the lobby, the match and the world run are scenes of the engine. Every other screen
// is a controller (ui/scene_message_ex.h) on the object "MainMessage" of the lobby's scene. Between the
// lobby and a match lies the bridge scene with the loading screen.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "app/scene_controller.h"
#include "app/scene_kind.h"
#include "engine/hook.h"

class SceneFlow {
 public:
  using SCENE = ::SCENE;

  static std::string_view GetSceneName(SceneKind scene);  // of the engine's scene; not of the world run's
  static std::string_view GetSceneMessageName(SceneKind scene);  // of its controller; empty without one

  // Waits for open popups, unless it is immediate. Does nothing when that scene is shown or on its way,
  // unless it is forced.
  void ChangeScene(SceneKind scene, bool fromPrevScene = false, bool isImmediateChange = false,
                   bool forceChange = false);
  void ChangeScene(std::string_view loadLevel);  // loads one of the engine's scenes at once
  void PrevScene();                              // goes one step back, or to the lobby when there is none
  SceneKind GetPrevScene() const { return prevScene_.empty() ? SCENE::SCENE_NONE : prevScene_.back(); }
  void ClearPrevScene() { prevScene_.clear(); }
  void HideLoadingPopup();  // the match is ready to be seen

  SceneKind currentScene = SCENE::SCENE_NONE;  // what is shown; the next one only once the change is made
  bool isIn(auto... scenes) const { return (... || (currentScene == scenes)); }
  bool isInMatch() const { return currentScene == SCENE::SCENE_GAME; }
  SceneKind _nextScene = SCENE::SCENE_NONE;  // the target of the change that is under way
  // Whether a match is shown, or will be after the change that is under way.
  bool isBoundForMatch() const { return isInMatch() || _nextScene == SCENE::SCENE_GAME; }
  SceneKind ReconnectScene = SCENE::SCENE_NONE;
  engine::Ref<SceneController> currentSceneMsg;
  double _RealTimeSinceStartUpAtChangeScene = 0;  // seconds
  // What the game server sends after a login has arrived. Nothing is missing before the first one.
  bool _lobbyPacketReceiveFinished = true;

  // --- the match
  struct Role {
    bool learns = false, watches = false, watchesTeam = false;  // one of them at most
  };
  void takeRole(Role role) { role_ = role; }  // it ends with the match; without one the player plays
  const bool& isIngameTutorial = role_.learns;
  const bool& isObserverMode = role_.watches;         // through the relay
  const bool& isTeamTagObserver = role_.watchesTeam;  // their own team

  void LeaveBridge();  // called by the bridge scene once it is loaded; goes on to the target

  // --- done by higher floors
  // True: the scene must not open now, and the player was told why.
  static inline engine::Hook<bool(SceneKind scene)> refusesScene;
  static inline engine::Hook<void()> tellMissingScene;
  static inline engine::Hook<int()> openPopups;  // that a change waits for
  static inline engine::Hook<void()> closePopups;
  // Shows the loading screen, making it first when `shown` is empty, and returns it.
  static inline engine::Hook<engine::Ref<engine::Object>(engine::Ref<engine::Object> shown)>
      showLoadingScreen;
  // Tells the player that loading has failed, and leads to a new login.
  static inline engine::Hook<void(int32_t errorCode)> giveUpLoading;
  static inline engine::Hook<bool()> isStoryPlaying;

  SceneFlow() = default;
  SceneFlow(const SceneFlow&) = delete;
  SceneFlow& operator=(const SceneFlow&) = delete;
  ~SceneFlow();  // ends the changes that are under way

 private:
  void run(engine::Routine change, std::string_view name);
  engine::Routine CoIngameLoading(std::string sceneName);
  engine::Routine CoLoadLevel(std::string sceneName, bool immediately);
  engine::Routine CoLoadBridgeScene();
  engine::Routine CoEnableSceneMessage(std::string sceneMessageName, bool immediately);
  void releaseController();
  void arrive();

  Role role_;
  std::vector<SceneKind> prevScene_;  // the way back, newest last
  engine::Ref<engine::Object> ingameLoading_;
  std::vector<engine::RoutineHandle> changes_;
};
