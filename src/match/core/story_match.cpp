#include "match/core/story_match.h"

#include "app/flow_hooks.h"
#include "core/game_state.h"

static const auto connected = flowHooks.isStoryPlaying = [] { return gameState<StoryMatch>().isPlaying; };
