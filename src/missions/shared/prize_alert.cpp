#include "missions/shared/prize_alert.h"

#include "items/info/reward_alerts.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

engine::Pending announcePrize(const std::string& title, const REWARD_ITEM_INFO& prize, bool celebrates) {
  const engine::Completion seen;
  const auto popup = PopupManager::ShowPopupEx({.popupType = PopupType::COMPLETE_REWARD_INFO,
                                                .arg = RewardAlertArg{prize},
                                                .okAction = [seen] { seen.complete(); }});
  if (!popup) return {};
  const auto alert = popup->get<POPUP_complete_popup_reward_alert>();
  alert->SetTileText(title);
  if (celebrates) alert->ShowRPSRewardEffect();
  return seen;
}
