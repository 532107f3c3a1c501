// A test player in front of the event guide's games.
#pragma once

#include "data/records/define.h"
#include "servers/mailbox.h"
#include "testing/playing.h"
#include "ui/popup_info.h"
#include "ui/popup_types.h"

struct EventGames : Playing {
  void openGame(int32_t kind) { open({.popupType = PopupType::USER_GUIDE_POPUP, .arg = kind}), pass(0.5); }
  size_t mails() { return player().state<servers::Mailbox>().mails.size(); }
};
