// The server has closed the account: nothing of it stays on this device.
#include "core/stored_setting_keys.h"
#include "net/game/wire.h"
#include "net/messages/login.h"
#include "platform/front/tessly_controller.h"
#include "session/disconnect.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"

namespace {

void forgetAccount() {
  StoredSettingKeys::DeleteAllForWithdrawal();
  TesslyController::instance().Logout({}, [] { NetworkProcess::DisconnectInLobby(false); });
}

const net::Store withdrawn{[](const P_GC_ACCOUNT_WITHDRAWAL& reply) {
  if (reply.success)
    PopupManager::ShowPopupEx({.message = text::of("s1976"), .okAction = forgetAccount});
  else
    PopupManager::ShowPopupEx({.message = text::of("ERROR_SERVER")});
}};

}  // namespace
