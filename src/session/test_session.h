// For tests: a player in the lobby, connected to a server that does only what it is told.
#pragma once

#include "app/game_global.h"
#include "net/game/test_wire.h"
#include "net/messages/errors.h"
#include "net/messages/login.h"
#include "platform/sdk/auth.h"
#include "text/string_manager.h"
#include "ui/message_dialogs.h"
#include "ui/yes_no_dialog.h"
#include "widgets/label.h"

struct SessionTest : WireTest {
  SessionTest() {
    StringManager::Instance().LoadData("en", true);
    global().currentScene = GameGlobal::SCENE::SCENE_LOBBY;
    global().ownRecords().account_Seq = 7;
    Tessly::Auth::Login(Tessly::Auth::AuthType::GUEST, [](const Tessly::Result&) {});
    global().ownRecords().ip = "127.0.0.1";
    global().ownRecords().port = server.port;
    greeted();
  }

  void greeted() {
    connect();
    serverSends(P_GC_SERVER_TIME());
  }
  void refuse(int32_t code, int32_t value = 0, bool isLock = false) {
    P_GC_ERROR error;
    error.errorCode = code;
    error.errorValue = value;
    error.isLock = isLock;
    serverSends(error);
  }

  std::string shown() {
    std::string texts;
    for (const auto& root : world.roots())
      for (const auto& label : root->allInChildren<widget::Label>()) texts += label->text() + "\n";
    return texts;
  }
  bool showsOverlay() { return world.find("COMMON_POPUP_WAITING_LOCK_PACKET").alive(); }
  void pressOk() { world.findComponent<POPUP_common_popup_resize_ok>()->OnButton_btn_ok(); }
  POPUP_common_popup_resize_yes_no& question() {
    return *world.findComponent<POPUP_common_popup_resize_yes_no>();
  }
  bool restarts() {
    world.frame(0);
    return world.sceneName() == "scene_clear";
  }
};
