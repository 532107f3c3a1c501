#include "ui/membership_renewal.h"

#include "engine/event.h"
#include "ui/popup_manager.h"
#include "ui/ui_events.h"

void util::closeWhenMembershipRenews(engine::Component& window, std::function<void()> close, bool isTold) {
  engine::Broker::common().listen<EVENT_MEMBERSHIP_REFRESH>(
      window, [close = std::move(close), isTold](const EVENT_MEMBERSHIP_REFRESH& news) {
        if (!news.isRefresh) return;
        if (isTold) PopupManager::ShowToastID("membership_reset_alert_desc");
        close();
      });
}
