// For tests with `startsAsAWhole`: the way into the lobby, as a player takes it.
//
//   start();
//   downloadAndPlay(*this);
//   reachTheLobby(*this);
#pragma once

#include "testing/playing.h"

// Starts the download, and taps "Play" at its end.
inline void downloadAndPlay(Playing& game) {
  for (const char* button : {"Download", "Play"}) {
    game.waitUntil([&] { return game.canTap(button); }, 30);
    game.tap(button);
  }
}

// Waits for the lobby, also after a lost connection, and closes what opens there by itself.
inline void reachTheLobby(Playing& game) {
  const auto isThere = [&] {
    return game.scene() == Playing::SCENE_LOBBY && game.player().isOnline() && sight::takesTouches();
  };
  game.waitUntil(isThere, 40);
  game.pass(4);
  while (game.popups() > 0) game.back();
}
