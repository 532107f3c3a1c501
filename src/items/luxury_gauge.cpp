/*
 * Measures luxury points against the most that a wallet may hold, for the text and the bar of the
 * gauges.
 */
#include "items/luxury_gauge.h"

#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"
#include "text/format.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {
int64_t most() { return setting(GLOBAL_DATA::MAX_WALLET_MILEAGE_POINT); }
}  // namespace

std::string luxury::pointsText(int64_t points) {
  return text::format("[ec416d]{0:N0}[-] / {1:N0}", points, most());
}

float luxury::partOfMost(double points) {
  // Points beyond the most fill the bar; a most of 0 leaves it empty instead of dividing by it.
  return most() > 0 ? std::clamp(float(points / double(most())), 0.f, 1.f) : 0;
}

void luxury::openShop() {
  if (!PopupManager::GetPopupRoot(PopupType::LUXURY_SHOP))
    PopupManager::ShowPopupEx({.popupType = PopupType::LUXURY_SHOP});
}
