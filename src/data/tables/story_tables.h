// The story mode: its stages, what happens in them, what is said, and whom one plays against.
#pragma once

#include "data/tables/table.h"

struct MISSION_MAIN_STORY_INFO;
struct STORYMODE_EQUIP_INFO;
struct STORYMODE_INFO;
struct STORYMODE_PHASE_INFO;
struct STORY_INGAME_SCRIPT;
struct STORY_MODE_SCRIPT;
struct STORY_SCRIPT_FILE;

class StoryTables {
 public:
  const STORYMODE_INFO* GetStoryModeInfo(int32_t mainPhase, int32_t subPhase) const;
  std::vector<const STORYMODE_INFO*> GetStoryModeInfoList(int32_t mainPhase) const;
  int32_t GetLastStoryMainPhase() const;
  const STORYMODE_PHASE_INFO* GetStoryModePhase(int32_t mainPhase, int32_t subPhase,
                                                int32_t phaseIndex) const;

  // What is said when something of `conditionType` happens, unless it was said often enough: the map counts
  // that by the lines' ids. The values are those that the line's scriptValue is compared with.
  const STORY_INGAME_SCRIPT* GetStoryIngameScriptList(int32_t ingameScriptID,
                                                      const std::map<int32_t, int32_t>& checkRepeatCountMap,
                                                      int32_t conditionType,
                                                      std::span<const int64_t> conditionValues) const;
  const STORY_INGAME_SCRIPT* GetStoryIngameScript(int32_t ingameScriptID, int32_t id) const;

  const MISSION_MAIN_STORY_INFO* GetMissionMainStoryInfo(int32_t index) const;
  // Up to `maxIndex`; -1 gives the first one only.
  std::vector<const MISSION_MAIN_STORY_INFO*> GetMissionMainStoryInfoList(int64_t maxIndex) const;

  data::TableMap<STORYMODE_INFO, std::pair<int32_t, int32_t>> _storymodeInfoMap;  // by main and sub phase
  data::TableFamily<STORYMODE_PHASE_INFO, std::string> _storymodePhaseMap;
  data::TableFamily<STORY_INGAME_SCRIPT> _mapStoryIngameScript;  // by ingameScriptID
  data::TableMap<STORYMODE_EQUIP_INFO> _storymodeEquipInfoMap;
  data::TableList<MISSION_MAIN_STORY_INFO> _mainStoryList;
  data::TableList<STORY_SCRIPT_FILE> _storyScriptList;
  data::TableFamily<STORY_MODE_SCRIPT, std::string> _storyModeScriptMap;  // by a name of that list

 protected:
  StoryTables();
  ~StoryTables();
};
