// For tests with `logsIn = false` that also come back after a restart: in by the title's button.
#pragma once

#include "app/game_global.h"
#include "core/deployment.h"
#include "net/game/network_manager.h"
#include "net/web/web_define_url.h"
#include "platform/front/tessly_controller.h"
#include "testing/playing.h"

inline void goToTheTitle(Playing& game) {
  deployment().game_cdn = game.servers().address();
  WebDefineURL::UseServicesAt(game.servers().address());
  TesslyController::instance().InitTessly();
  game.waitUntil([] { return !TesslyController::instance().globalServerConnecting; });
  game.go(Playing::SCENE_LOGIN);
}

inline void signIn(Playing& game) {
  goToTheTitle(game);
  game.tap("@login_play");
}

inline void signInToTheLobby(Playing& game) {
  signIn(game);
  game.waitUntil(
      [&] { return game.scene() == Playing::SCENE_LOBBY && net::isConnected() && !global().IsLockPacket(); },
      60);
}
