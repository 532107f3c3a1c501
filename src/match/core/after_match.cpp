/*
 * Holds a piece of news back until no change of scene is pending and the match has left the world,
 * then tells it one frame later, if the connection still stands.
 */
#include "match/core/after_match.h"

#include "app/game_global.h"
#include "engine/world.h"
#include "match/core/ingame_main.h"
#include "net/game/wire.h"

namespace {

engine::Routine tellOnceOut(std::function<void()> tell) {
  co_await engine::until([] {
    return global()._nextScene == GameGlobal::SCENE::SCENE_NONE &&
           !engine::World::current().findComponent<ingame_main>();
  });
  co_await engine::nextFrame();
  if (net::isConnected()) tell();
}

}  // namespace

void tellAfterMatch(std::function<void()> tell) {
  engine::startFree(tellOnceOut(std::move(tell)), "tellAfterMatch");
}
