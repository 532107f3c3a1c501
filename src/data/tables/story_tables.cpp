/*
 * Answers what the story mode needs: stages by main and sub phase, the phases within a stage, the
 * lines said during play, and the main story's missions. The tutorial's stage is built in code and
 * put before the stages from the table while these are read. A missing stage or phase is logged
 * and gives null. For spoken lines, the caller passes in what happened and how often each line was
 * said; nothing of that is kept here.
 */
#include "data/tables/story_tables.h"

#include "data/records/rows_attendance.h"
#include "data/records/rows_story.h"
#include "data/tables/data_manager.h"
#include "data/tables/story_phases.h"
#include "data/tables/table_reading.h"
#include "engine/log.h"

using data::allWhere;
using data::firstWhere;

namespace {

STORYMODE_INFO tutorialStage() {
  STORYMODE_INFO stage;
  stage.subPhase = 1;
  stage.title = "story_title00";
  stage.image = "Sprite/story/main_story_01";
  stage.loadingTip = "Prefab/GUI/StoryMode/LOADING_STORY_22";
  stage.loadingTipStrPrefix = "loading_main_1_000";
  // One real quest; the pairs of -1 fill the other two places.
  stage.questItemInfo = {{{STORYMODE_QUEST_TYPE::BANKRUPT, 1}, {-1, -1}, {-1, -1}}};
  // The rewards come from the tutorial's own table. Without that row the stage is still made, with
  // the rewards it has by default.
  if (const TUTORIAL_INFO* tutorial = tables().GetTutorial(0))
    stage.rewardItemInfo = tutorial->rewardItemInfo;
  return stage;
}

}  // namespace

StoryTables::StoryTables()
    : _storymodeInfoMap([](const STORYMODE_INFO& row) { return std::pair(row.mainPhase, row.subPhase); }),
      _storymodePhaseMap("Storymode_Phase_{0}"),
      _storymodeEquipInfoMap(data::by<&STORYMODE_EQUIP_INFO::id>) {
  _storymodeInfoMap.afterReading([](std::vector<STORYMODE_INFO>& rows) {
    // Without a file the map stays empty and has no tutorial stage either. A file that is there
    // but has no rows still gets one.
    if (rows.empty() && !data::hasTableFile(STORYMODE_INFO::table.name())) return;
    std::erase_if(rows, [](const STORYMODE_INFO& row) { return row.id == -1; });
    // Comes after the erasing, so the test for id -1 does not touch this stage, which is given no
    // id.
    rows.insert(rows.begin(), tutorialStage());
  });
}

StoryTables::~StoryTables() = default;

const STORYMODE_INFO* StoryTables::GetStoryModeInfo(int32_t mainPhase, int32_t subPhase) const {
  const STORYMODE_INFO* stage = _storymodeInfoMap.find({mainPhase, subPhase});
  if (!stage)
    engine::logError("GetStoryModeInfo failed. key:" + STORYMODE_KEY{mainPhase, subPhase}.ToString());
  return stage;
}

std::vector<const STORYMODE_INFO*> StoryTables::GetStoryModeInfoList(int32_t mainPhase) const {
  return allWhere(_storymodeInfoMap, [&](const STORYMODE_INFO& row) { return row.mainPhase == mainPhase; });
}

int32_t StoryTables::GetLastStoryMainPhase() const {
  // An empty map gives 0, the same number as storyTutorial.
  int32_t last = 0;
  for (const STORYMODE_INFO& stage : _storymodeInfoMap) last = std::max(last, stage.mainPhase);
  return last;
}

const STORYMODE_PHASE_INFO* StoryTables::GetStoryModePhase(int32_t mainPhase, int32_t subPhase,
                                                           int32_t phaseIndex) const {
  const STORYMODE_KEY key{mainPhase, subPhase};
  const auto phases = _storymodePhaseMap.find(storyPhasesKey(mainPhase, subPhase));
  // `phaseIndex` counts from 0. A stage without phases has size 0, so each index fails here.
  if (phaseIndex >= 0 && phaseIndex < std::ssize(phases)) return &phases[phaseIndex];
  // The index is added only when the stage has phases, which tells a wrong index from an unknown
  // stage.
  engine::logError("GetStoryModePhase failed. storymodeKey:" + key.ToString() +
                   (phases.empty() ? "" : ", phaseIndex:" + std::to_string(phaseIndex)));
  return nullptr;
}

namespace {

// Compares a line's scriptValue, one number or two as in "5;2", with up to two values of the
// event. The type decides how they are paired.
bool isConditionMet(const STORY_INGAME_SCRIPT& line, std::span<const int64_t> values) {
  using Type = STORY_INGAME_SCRIPT_TYPE;
  const std::string_view text = line.scriptValue;
  const size_t middle = text.find(';');
  const auto first = data::integer(text.substr(0, middle));
  // Without a ';' there is no second number, and `first` is read from the whole text.
  const auto second = middle == text.npos ? std::nullopt : data::integer(text.substr(middle + 1));
  // Values that the caller leaves out count as 0.
  const int64_t a = values.empty() ? 0 : values[0];
  const int64_t b = values.size() < 2 ? 0 : values[1];
  switch (line.conditionType) {
    case Type::GIVE_TURN:
    case Type::GIVE_TURN_PAUSE:
      // Here the first value is the player and the second is compared with the text's only number:
      // "3" for player 1 fits the values 1 and 3.
      return line.playerID == a && !second && first == b;
    case Type::LOSE_VEY:
    case Type::BUFF_BLOCK:
      // The second number is a minimum: "5;2" fits 5 and 3 but not 5 and 1.
      return first == a && second && b >= *second;
    case Type::OWN_BLOCK:
    case Type::USE_SKILL:
    case Type::ARRIVE_BLOCK:
      // Both must be equal: "5;2" fits only 5 and 2. If the second number is missing, the
      // comparison is false.
      return first == a && second == b;
    default:
      // One number only, so "5;2" does not fit even when the first value is 5.
      return !second && first == a;
  }
}

}  // namespace

const STORY_INGAME_SCRIPT* StoryTables::GetStoryIngameScriptList(
    int32_t ingameScriptID, const std::map<int32_t, int32_t>& checkRepeatCountMap, int32_t conditionType,
    std::span<const int64_t> conditionValues) const {
  return firstWhere(_mapStoryIngameScript.find(ingameScriptID), [&](const STORY_INGAME_SCRIPT& line) {
    const auto said = checkRepeatCountMap.find(line.id);
    // With a repeatCount of 2 the line is used up once the map says 2. A line that is not in the
    // map is never used up, whatever its repeatCount. The caller has to raise the count after
    // using a line.
    const bool isUsedUp = said != checkRepeatCountMap.end() && line.repeatCount <= said->second;
    return line.conditionType == conditionType && !isUsedUp && isConditionMet(line, conditionValues);
  });
}

const STORY_INGAME_SCRIPT* StoryTables::GetStoryIngameScript(int32_t ingameScriptID, int32_t id) const {
  return firstWhere(_mapStoryIngameScript.find(ingameScriptID),
                    [&](const STORY_INGAME_SCRIPT& line) { return line.id == id; });
}

const MISSION_MAIN_STORY_INFO* StoryTables::GetMissionMainStoryInfo(int32_t index) const {
  // `index` is the position in the list, whereas the function below compares the rows' own index
  // field.
  return _mainStoryList.at(index);
}

std::vector<const MISSION_MAIN_STORY_INFO*> StoryTables::GetMissionMainStoryInfoList(int64_t maxIndex) const {
  // Has to come before the filter, which would look for rows with an index of -1 or less. An empty
  // list goes on to the filter and gives an empty result.
  if (maxIndex == -1 && !_mainStoryList.empty()) return {_mainStoryList.at(0)};
  return allWhere(_mainStoryList, [&](const MISSION_MAIN_STORY_INFO& row) { return row.index <= maxIndex; });
}
