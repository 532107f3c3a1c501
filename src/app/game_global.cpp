#include "app/game_global.h"

namespace {

std::unique_ptr<GameGlobal>& instance() {
  static std::unique_ptr<GameGlobal> instance;
  return instance;
}

}  // namespace

GameGlobal& GameGlobal::Instance() {
  if (!instance()) instance().reset(new GameGlobal);
  return *instance();
}

void GameGlobal::DoReset() { instance().reset(); }
