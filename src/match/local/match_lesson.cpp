#include "match/local/match_lesson.h"

#include "engine/world.h"

engine::Ref<MatchLesson> MatchLesson::running() {
  return engine::World::exists() ? engine::World::current().findComponent<MatchLesson>() : nullptr;
}
