// Which screen is shown, which comes next, and the way back.
#pragma once

#include <cstdint>
#include <vector>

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

  int32_t currentScene = SCENE::SCENE_NONE;  // what is shown; the next one only once the change is made
  int32_t _nextScene = SCENE::SCENE_NONE;    // where a change under way leads
  bool isIngameTutorial = false;
  bool isContinueGame = false;     // back into a running match
  bool isObserverMode = false;     // watching through the relay
  bool isTeamTagObserver = false;  // watching one's own team

 protected:
  std::vector<int32_t> _prevScene;  // the way back, newest last
};
