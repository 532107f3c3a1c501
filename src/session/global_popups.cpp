#include "session/global_popups.h"

#include "app/game_global.h"
#include "net/game/handler_order.h"
#include "net/game/wire.h"
#include "net/messages/mastery.h"
#include "ui/news.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

void warnOfShutdown(std::string key) {
  if (global().isInMatch()) return;
  PopupManager::ShowPopupEx(
      {.popupType = PopupType::SHUTDOWN_TOAST, .arg = std::move(key), .isLock = false, .alwaysOnTop = true});
}

const net::OnMessage abilityDrawn{[](const P_GC_MASTERY_ABILITY_GACHA& drawn) {
                                    ShowPopup_MASTERY_POPUP_ABILITY_CHANGE_RANDOM(drawn.info, {});
                                  },
                                  net::afterOthers};

}  // namespace

void AlertChinaGameRemainTime30() { warnOfShutdown("SHUTDOWN_ERROR_1"); }
void AlertChinaGameRemainTime5() { warnOfShutdown("SHUTDOWN_ERROR_2"); }

void ShowPopup_MASTERY_POPUP_ABILITY_CHANGE_RANDOM(const USER_MASTERY_INFO& info,
                                                   std::function<void()> onComplete) {
  showResult({.popupType = PopupType::MASTERY_POPUP_ABILITY_CHANGE_RANDOM,
              .arg = DrawnAbility{info, std::move(onComplete)}});
}
