// Which screen is shown, which comes next, and the way back.
//
// Login, user creation, the lobby, the match and the world run are scenes of the engine. Every other screen
// is a controller (ui/scene_message_ex.h) on the object "MainMessage" of the lobby's scene. Between the
// lobby and a match lies the bridge scene with the loading screen.
#pragma once

#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "app/scene_controller.h"

class SceneFlow {
 public:
  struct SCENE {
    // clang-format off
    enum Type : int32_t {
      SCENE_NONE, SCENE_LOGIN, SCENE_CHARCREATE, SCENE_LOBBY, SCENE_CHARACTER, SCENE_DICE, SCENE_SKILL,
      SCENE_CHANNEL, SCENE_GUILD_CREATE, SCENE_ROOM, SCENE_SHOP, SCENE_GAME, SCENE_COMPLETE, SCENE_GOODS,
      SCENE_GOODS_old, SCENE_COLLECT, SCENE_TOURNAMENT_LOBBY = 18, SCENE_TOURNAMENT_MATCH,
      SCENE_TOURNAMENT_ROOM, SCENE_TOURNAMENT_REWARD, SCENE_MINIGAME, SCENE_GUILD_AGIT, SCENE_STORYMODE,
      SCENE_MYCARD_PACK, SCENE_STORYMODE_SUB, SCENE_LEAGUE_TOURNAMENT_LOBBY, SCENE_LEAGUE_TOURNAMENT_MATCH,
      SCENE_LEAGUE_TOURNAMENT_ROOM, SCENE_LEAGUE_TOURNAMENT_REWARD, SCENE_LEAGUE_TOURNAMENT_FINAL_MATCH,
      SCENE_INTERLEAGUE, SCENE_NATIONAL_WAR_READY, SCENE_NATIONAL_WAR, SCENE_MINIGAME_TAPTAP,
      SCENE_MINIGAME_PENALTY, SCENE_PLAY_BOX_RESULT, SCENE_EXPEDITION, SCENE_RESEARCH, SCENE_CHALLENGE,
      SCENE_DUELIST_PASS, SCENE_RUN, SCENE_FINAL_TOURNAMENT_READY, SCENE_FINAL_TOURNAMENT_ROOM,
      SCENE_FINAL_TOURNAMENT_MATCH, SCENE_FINAL_TOURNAMENT_RESULT, SCENE_MASTERY, SCENE_TEAM_TAG_READY,
      SCENE_TEAM_TAG_MATCH_OBSERVE, SCENE_TEAM_TAG_MATCH, SCENE_TEAM_TAG_RESULT, SCENE_BOX_GACHA_PRODUCTION,
      SCENE_PET, SCENE_MATCHUP_ARENA, SCENE_MAP_TUNING, SCENE_NUM
    };
    // clang-format on
  };
  static std::string_view GetSceneName(int32_t scene);  // of the engine's scene; not of the world run's
  static std::string_view GetSceneMessageName(int32_t scene);  // of its controller; empty without one

  // Waits for open popups, unless it is immediate. Does nothing when that scene is shown or on its way,
  // unless it is forced.
  void ChangeScene(int32_t scene, bool fromPrevScene = false, bool isImmediateChange = false,
                   bool forceChange = false);
  void ChangeScene(std::string_view loadLevel);  // loads one of the engine's scenes at once
  template <class Other>
    requires(std::is_enum_v<Other> && !std::same_as<Other, SCENE::Type>)
  void ChangeScene(Other, auto...) = delete;  // another enumeration's constant is no scene
  void PrevScene();                           // goes one step back, or to the lobby when there is none
  int32_t GetPrevScene() const { return prevScene_.empty() ? int32_t(SCENE::SCENE_NONE) : prevScene_.back(); }
  void ClearPrevScene() { prevScene_.clear(); }
  void HideLoadingPopup();  // the match is ready to be seen

  int32_t currentScene = SCENE::SCENE_NONE;  // what is shown; the next one only once the change is made
  bool isIn(auto... scenes) const { return (... || (currentScene == scenes)); }
  bool isInMatch() const { return currentScene == SCENE::SCENE_GAME; }
  int32_t _nextScene = SCENE::SCENE_NONE;  // the target of the change that is under way
  // Whether a match is shown, or will be after the change that is under way.
  bool isBoundForMatch() const { return isInMatch() || _nextScene == SCENE::SCENE_GAME; }
  int32_t ReconnectScene = SCENE::SCENE_NONE;
  engine::Ref<SceneController> currentSceneMsg;
  double _RealTimeSinceStartUpAtChangeScene = 0;  // seconds
  // What the game server sends after a login has arrived. Nothing is missing before the first one.
  bool _lobbyPacketReceiveFinished = true;

  // --- the match
  bool isContinueGame = false;  // the player returns to one that still runs
  struct Role {
    bool learns = false, watches = false, watchesTeam = false;  // one of them at most
  };
  void takeRole(Role role) { role_ = role; }  // it ends with the match; without one the player plays
  const bool& isIngameTutorial = role_.learns;
  const bool& isObserverMode = role_.watches;         // through the relay
  const bool& isTeamTagObserver = role_.watchesTeam;  // their own team

  void LeaveBridge();  // called by the bridge scene once it is loaded; goes on to the target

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
  std::vector<int32_t> prevScene_;  // the way back, newest last
  engine::Ref<engine::Object> ingameLoading_;
  std::vector<engine::RoutineHandle> changes_;
};
