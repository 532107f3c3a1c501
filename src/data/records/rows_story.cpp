/*
 * Lists the story rows for the registry, writes a stage key as text and turns the name or number
 * of a phase into its constant.
 */
#include "data/records/rows_story.h"

#include "data/records/row_registry.h"

TABLE_ROWS(STORYMODE_INFO, STORYMODE_EQUIP_INFO, STORY_MODE_SCRIPT, STORYMODE_PHASE_INFO, STORY_SCRIPT_FILE,
           STORY_INGAME_SCRIPT, MISSION_MAIN_STORY_INFO)

std::string STORYMODE_KEY::ToString() const {
  return "mainPhase:" + std::to_string(mainPhase) + ", subPhase:" + std::to_string(subPhase);
}

int32_t storyPhase(std::string_view name) {
  using Phase = STORYMODE_PHASE_TYPE;
  // The range is checked before the cast. A number outside it goes on to the lookup by name.
  if (const auto number = data::integer(name); number && *number >= 0 && *number <= Phase::GAME_EXIT)
    return static_cast<int32_t>(*number);
  if (const auto phase = constantsOf(Phase::TITLE).value(name)) return *phase;
  throw std::invalid_argument("\"" + std::string(name) + "\" is no story phase");
}
