#include "match/local/match_lesson.h"

#include "core/game_state.h"
#include "engine/world.h"
#include "match/core/story_match.h"
#include "rules/content_rules.h"

engine::Ref<MatchLesson> MatchLesson::running() {
  return engine::World::exists() ? engine::World::current().findComponent<MatchLesson>() : nullptr;
}

bool isCharacterOffered() { return !util::IsShowIngameAd() && !gameState<StoryMatch>().isReplayIngame; }

bool isCharacterLent() { return util::IsShowIngameAd() && !gameState<StoryMatch>().isReplayIngame; }
