// The server closes the account: nothing of it stays in use on this device.
#include "lobby/settings/withdrawal.h"

#include "app/settings_of_account.h"
#include "core/game_state.h"
#include "core/mlog.h"
#include "net/game/wire.h"
#include "net/messages/login.h"
#include "platform/front/tessly_controller.h"
#include "session/account_requests.h"
#include "session/disconnect.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"

namespace {

struct Withdrawal {
  net::Sent asked;
};

// At once, as the server may end the connection and the player may leave without reading the good-bye.
void forgetAccount() {
  const auto sayGoodbye = [] { NetworkProcess::ShowDismissal(text::of("s1976")); };
  NetworkProcess::DoDisconnect();
  forgetSettingsOfAccount();
  TesslyController::instance().Logout(sayGoodbye, sayGoodbye);
}

const net::OnMessage withdrawn{[](const P_GC_ACCOUNT_WITHDRAWAL& reply) {
  const net::Sent asked = std::exchange(gameState<Withdrawal>().asked, {});
  if (!asked || asked.state()->stage == net::Sent::Stage::failed)
    return MLog::LogWarning("The account is said to be closed, which the player has not asked for");
  if (reply.success)
    forgetAccount();
  else  // a guest who is forgotten without need could never come back
    PopupManager::ShowPopupEx({.message = text::of("ERROR_SERVER")});
}};

}  // namespace

void closeAccount() { gameState<Withdrawal>().asked = NetworkProcess::Send_CG_ACCOUNT_WITHDRAWAL(); }
