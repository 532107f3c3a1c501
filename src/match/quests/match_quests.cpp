#include "match/quests/match_quests.h"

#include "data/records/define.h"
#include "match/core/ingame_main.h"
#include "match/core/match_rules.h"
#include "net/messages/match_story.h"
#include "text/text_of.h"

using engine::Routine;

void ProcessIngameQuest(const ingame_main& main, const USER_INGAME_QUEST_INFO& userIngameQuest) {
  const bool isFirst = !std::exchange(main.notes<IngameQuest>()._userIngameQuest, userIngameQuest);
  main.moment(IngameQuestChanged{isFirst});
}

void takeAnnouncedQuest(const ingame_main& main) {
  if (const auto quest = std::exchange(main.notes<IngameQuest>().announced, std::nullopt))
    ProcessIngameQuest(main, *quest);
}

void RefreshStoryMode(const ingame_main& main, const STORYMODE_INFO* storyInfo,
                      std::vector<STORYMODE_QUEST_ITEM_INFO> lstQuestItemInfo, bool showBubble) {
  if (!storyInfo) return;
  StoryQuests& story = main.notes<StoryQuests>();
  story.stage = *storyInfo;
  story.progress = std::move(lstQuestItemInfo);
  main.moment(StoryQuestsChanged{showBubble});
}

bool isReachedBeforeEnd(const STORYMODE_QUEST_ITEM_INFO& goal, int64_t count) {
  return goal.id != STORYMODE_QUEST_TYPE::SKILL_USE_N_TIMES_LESS && count >= goal.value;
}

std::string withCount(const std::string& goal, int64_t count, int64_t wanted) {
  return text::format("{0} ({1}/{2})", goal, count, wanted);
}

std::string GetQuestString(int32_t questId, int64_t completeVal, int64_t curVal) {
  if (questId == -1) return {};
  const std::string goal = text::of("story_quest_" + std::to_string(questId), completeVal);
  return curVal == -1 ? goal : withCount(goal, std::min(curVal, completeVal), completeVal);
}

namespace {

Routine Deferred_GC_UPDATE_USER_INGAME_QUEST(ingame_main& main, P_GC_UPDATE_USER_INGAME_QUEST p) {
  using Log = Define::MISSION_LOG_TYPE;
  if (main.IsWatcher()) co_return;
  const int32_t type = p.ingameUserQuest.complete_type;
  // The server counts a round before the piece has walked it.
  const bool isDueAtStart =
      main.notes<IngameQuest>()._userIngameQuest &&
      (type == Log::MLT_INGAME_FIRST_PASS_START || type == Log::MLT_INGAME_PASS_START_COUNT);
  main.notes<IngameQuest>().announced = p.ingameUserQuest;
  if (const BoardBlock* start = isDueAtStart ? startBlockOf(main, p.playerID) : nullptr)
    start->AddBlockAction(p.playerID, [&main] { takeAnnouncedQuest(main); });
  else
    takeAnnouncedQuest(main);
}
const MatchHandler ingameQuest{Deferred_GC_UPDATE_USER_INGAME_QUEST};

}  // namespace
