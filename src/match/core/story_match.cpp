#include "match/core/story_match.h"

#include "app/scene_flow.h"
#include "core/game_state.h"
#include "match/core/ingame_main.h"

static const engine::Fill plays{SceneFlow::isStoryPlaying, [] { return gameState<StoryMatch>().isPlaying; }};

int32_t GetAiUserEquipID(int64_t accountSeq) {
  const auto& known = gameState<StoryMatch>()._mapAiUserSeq;
  const auto found = known.find(accountSeq);
  return found == known.end() ? -1 : found->second;
}

void tellStory(const ingame_main& main, int32_t conditionType, std::vector<int64_t> values) {
  if (gameState<StoryMatch>().isPlaying) main.moment(StoryIncident{conditionType, std::move(values)});
}

int64_t storyActor(const ingame_main& main, int64_t playerID) {
  return main.IsLocalPlayer(playerID) ? 0 : GetAiUserEquipID(playerID);
}
