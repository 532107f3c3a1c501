// Whether the match is a stage of the story, which sets this. Reached by `gameState<StoryMatch>()`.
#pragma once

#include <cstdint>
#include <map>
#include <vector>

class ingame_main;

struct StoryMatch {
  bool isPlaying = false;
  bool isTutorial = false;  // one of the stages that teach the game
  bool hasGoals() const { return isPlaying && !isTutorial; }
  bool isResultReceived = false;
  bool isReplayIngame = false;               // the match that teaches the game, once more from the settings
  std::map<int64_t, int32_t> _mapAiUserSeq;  // by account: as which STORYMODE_EQUIP_INFO the computer plays
};

int32_t GetAiUserEquipID(int64_t accountSeq);  // -1 for a person

// A moment: something happened that somebody in the story may have a line for.
struct StoryIncident {
  int32_t conditionType;  // STORY_INGAME_SCRIPT_TYPE
  std::vector<int64_t> values;
};
// Nothing outside of the story.
void tellStory(const ingame_main& main, int32_t conditionType, std::vector<int64_t> values);
int64_t storyActor(const ingame_main& main, int64_t playerID);  // 0: the player at this device
