#include "devtools/practice_command.h"

#include <random>

#include "app/game_global.h"
#include "match/core/ingame_main.h"
#include "match/entry/match_making.h"
#include "net/messages/matching.h"
#include "session/disconnect.h"
#include "start/login/login.h"
#include "text/string_manager.h"
#include "ui/popup_manager.h"
#include "ui/replies.h"
#include "ui/wait_lock.h"

engine::Task<bool> devtools::beLoggedIn(int64_t key) {
  if (net::isConnected()) co_return true;
  LoginRequest request{.userKey = key, .accessToken = std::to_string(key), .isGuest = true};
  co_return (co_await logIn(std::move(request))).outcome == LoginResult::inLobby;
}

namespace {

// A key of its own, so that several clients can share one server.
int64_t guestKey() { return std::random_device()() + int64_t(1); }

engine::Routine logInOnceInLobby() {
  co_await engine::until([] { return global().isInMatch(); });
  co_await engine::until([] { return engine::World::current().sceneName() == "scene_lobby"; });
  if (co_await devtools::beLoggedIn(guestKey()))
    global().ChangeScene(SceneFlow::SCENE::SCENE_LOBBY, true, false, true);
}

engine::Routine practice(bool playsAuto) {
  std::optional<WaitLock> lock(std::in_place);
  const bool isIn = co_await devtools::beLoggedIn(guestKey());
  const bool isFormed = isIn && co_await reply<P_GC_AUTO_MATCH>(askForPracticeMatch());
  lock.reset();
  // A failed login may have shown a popup of its own, or have begun to leave the scene.
  const bool isTold =
      connection()._showDisconnectPopup || global()._nextScene != SceneFlow::SCENE::SCENE_NONE;
  if (!isIn && !isTold) PopupManager::ShowPopupEx({.message = strings().GetString("practice_no_server")});
  if (!isFormed || !playsAuto) co_return;

  engine::Ref<ingame_main> main;
  co_await engine::until([&main] {
    main = engine::World::current().findComponent<ingame_main>();
    return (main && main->_isLoadEnd) || global().Users.empty();
  });
  if (main) main->OnAutoPlay(true);
}

}  // namespace

void devtools::logInAfterMatch() { engine::startFree(logInOnceInLobby(), "logInAfterMatch"); }

void devtools::beginPracticeMatch(bool playsAuto) { engine::startFree(practice(playsAuto), "practice"); }
