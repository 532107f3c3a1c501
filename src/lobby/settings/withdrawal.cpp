// The server has closed the account: nothing of it stays on this device.
#include "app/settings_of_account.h"
#include "net/game/wire.h"
#include "net/messages/login.h"
#include "platform/front/tessly_controller.h"
#include "session/disconnect.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"

namespace {

// At once, as the server may end the connection and the player may leave without reading the good-bye.
void forgetAccount() {
  const auto sayGoodbye = [] { NetworkProcess::ShowDismissal(text::of("s1976")); };
  NetworkProcess::DoDisconnect();
  forgetAllSettings();
  TesslyController::instance().Logout(sayGoodbye, sayGoodbye);
}

const net::OnMessage withdrawn{[](const P_GC_ACCOUNT_WITHDRAWAL& reply) {
  if (reply.success)
    forgetAccount();
  else  // a guest who is forgotten without need could never come back
    PopupManager::ShowPopupEx({.message = text::of("ERROR_SERVER")});
}};

}  // namespace
