// Why an owned item can't be changed, sold or used up now.
#pragma once

#include "rules/item_locks.h"
#include "rules/refusal.h"

namespace ExtensionDefine {

// It is on an expedition.
template <class Item>
Refusal whyAway(const Item& item) {
  return item.expeditionLock ? Refusal::toast("s_error_expedition_lock") : Refusal();
}

// A tournament or a guild raid holds it.
template <class Item>
Refusal whyBanned(const Item& item) {
  if (IsBanLock(item)) return Refusal::toast("s_error_ban_lock");
  return IsRaidBan(item) ? Refusal::toast("preset_alert_02") : Refusal();
}

// Any of these.
template <class Item>
Refusal whyHeld(const Item& item) {
  const Refusal away = whyAway(item);
  return away ? away : whyBanned(item);
}

// The same, or the player has locked it.
inline Refusal whyNotGivenAway(const USER_ITEM_GOODS& goods) {
  return goods.locked ? Refusal::toast("Item_Lock04") : whyHeld(goods);
}

}  // namespace ExtensionDefine
