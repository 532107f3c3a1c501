// For tests and the fuzz target: the client, logged in at the stand-in servers and in its lobby.
#pragma once

#include "app/game_global.h"
#include "core/game_state.h"
#include "data/tables/data_manager.h"
#include "engine/main_thread.h"
#include "engine/world.h"
#include "match/core/ingame_main.h"
#include "net/messages/friends.h"
#include "net/web/web_define_url.h"
#include "servers/servers.h"
#include "session/disconnect.h"
#include "start/login/login.h"
#include "text/string_manager.h"

struct OnlineClient {
  explicit OnlineClient(servers::Options options = {}) : servers(options) {
    StringManager::Instance().LoadData("en");
    WebDefineURL::UseServicesAt(servers.address());
    global.ownRecords().account_Seq = me.id;
    global.ownRecords().ip = servers::Servers::host;
    global.ownRecords().port = servers.port(servers::Service::game);
    loginState().checkSum = me.checkSum;
    NetworkProcess::ConnectGameServer();
    for (int tries = 0; tries < 5000 && loginState().stage != LoginState::Stage::done; ++tries) {
      world.frame(0);
      servers.wait(0.001);
    }
    passUntil([this] { return global.currentScene == GameGlobal::SCENE::SCENE_LOBBY; });
    // The last request of the lobby's start.
    passUntil([this] { return !servers.heard<P_CG_USER_RECOMMEND_INFO>().empty(); });
    pass(2);
  }
  ~OnlineClient() { NetworkProcess::DoDisconnect(); }

  void serve(double seconds) {
    bool isBusy = servers.step(seconds);
    while (isBusy) isBusy = servers.step();
  }
  // Web requests take real time, in which the game's stands still.
  void frame(double seconds = 0.1) {
    world.frame(seconds);
    serve(seconds);
    while (engine::isBusyElsewhere(servers.heldBack())) {
      servers.wait(0.0005);
      world.frame(0);
    }
  }
  void pass(double seconds) {
    for (; seconds > 0; seconds -= 0.1) frame();
  }
  // Throws when it does not come true in so many seconds of the game.
  void passUntil(const std::function<bool()>& condition, double seconds = 60) {
    for (; !condition(); seconds -= 0.1) {
      if (seconds <= 0) throw std::runtime_error("waited in vain");
      frame();
    }
  }
  engine::Ref<ingame_main> main() const { return world.findComponent<ingame_main>(); }

  GameGlobal& global = startAnew();
  engine::World world;
  servers::Servers servers;
  servers::Player& me = signInWithTables();

 private:
  static GameGlobal& startAnew() {
    GameGlobal::DoReset();
    dropGameState();
    return GameGlobal::Instance();
  }
  servers::Player& signInWithTables() {
    DataManager::get().LoadData();
    return servers.signIn("me");
  }
};
