// The test player in the lobby, who waits until all that a visit begins with has been asked for.
#pragma once

#include "app/game_global.h"
#include "net/messages/friends.h"
#include "testing/playing.h"

struct LobbyVisits : Playing {
  LobbyVisits() { startsByItself = false; }

  template <class Request>
  size_t asked() {
    return servers().heard<Request>().size();
  }
  // This request is among the last of a visit.
  void waitForStart(size_t visits = 1) {
    waitUntil([&] { return asked<P_CG_USER_RECOMMEND_INFO>() == visits; }, 40);
  }
  void visitAgain() {
    const size_t visits = asked<P_CG_USER_RECOMMEND_INFO>();
    global().ChangeScene(SCENE_LOBBY, false, true, true);
    waitForStart(visits + 1);
    pass(1);
  }
  void tell(const PACKET_BASE& message) {
    player().send(message);
    pass(0.5);
  }
};
