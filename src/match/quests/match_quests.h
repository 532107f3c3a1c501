// The goals of a match: the one that the players of a room race for, and those of a stage of the story. Both
// are reached by `main.notes<>()`.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "data/records/match_extras.h"
#include "data/records/rows_story.h"

class ingame_main;

struct IngameQuest {
  std::optional<USER_INGAME_QUEST_INFO> _userIngameQuest;  // none in a match without one
  std::optional<USER_INGAME_QUEST_INFO> announced;         // until the piece has come over its start
};
void takeAnnouncedQuest(const ingame_main& main);
struct IngameQuestChanged {  // a moment
  bool isFirst;
};
void ProcessIngameQuest(const ingame_main& main, const USER_INGAME_QUEST_INFO& userIngameQuest);

struct StoryQuests {
  std::optional<STORYMODE_INFO> stage;
  std::vector<STORYMODE_QUEST_ITEM_INFO> progress;  // in the order of the stage's goals; empty: none yet
  // For the stage's result.
  bool _isRetry = false;                 // the stage has been completed before
  bool _isChangeTutorialCharAd = false;  // the first round of the tutorial has lent another character
};
struct StoryQuestsChanged {  // a moment
  bool showBubble;
};
// With `showBubble` the goals are shown for a while, unless the player has them open anyway.
void RefreshStoryMode(const ingame_main& main, const STORYMODE_INFO* storyInfo,
                      std::vector<STORYMODE_QUEST_ITEM_INFO> lstQuestItemInfo, bool showBubble);
constexpr uint32_t reachedGoalColor = 0xFED841FF;
// Whether it is reached while the match goes on. That few cards were used shows only at the end.
bool isReachedBeforeEnd(const STORYMODE_QUEST_ITEM_INFO& goal, int64_t count);
std::string withCount(const std::string& goal, int64_t count, int64_t wanted);  // "Pass the start (1/3)"
// A goal of the story in words; with `curVal` -1 without its count.
std::string GetQuestString(int32_t questId, int64_t completeVal, int64_t curVal);
