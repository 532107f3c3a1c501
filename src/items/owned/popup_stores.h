// What is held for a while only: the offers that the server has opened for the player, and the time box.
#pragma once

#include "core/game_state.h"
#include "core/time_manager.h"
#include "data/records/mall_records.h"
#include "net/game/wire.h"

// --- the time of a mail or an offer; one of -1 has no end
bool hasRunOut(int64_t limitTime);
bool runsOutSoon(int64_t limitTime, int64_t at = now());  // or has run out

struct PopupStores {
  bool AddPopupStoreInfo(const USER_POPUPSTORE_INFO& popupInfo);
  bool DelPopupStoreInfo(int32_t id);
  const USER_POPUPSTORE_INFO* GetPopupStoreInfo(int32_t id) const;
  const USER_POPUPSTORE_INFO* GetPopupInfoAtIndex(int32_t index) const;
  int32_t GetPopupStoreCount() const { return int32_t(_lstPopupStore.size()); }
  int32_t GetPopupStoreLastID() const { return _lstPopupStore.empty() ? 0 : _lstPopupStore[0].popupstoreID; }
  void RefreshPopupStore();  // removes the offers that have run out

  std::vector<USER_POPUPSTORE_INFO> _lstPopupStore;  // the highest id first

  // Pages are asked for from the highest known id on. An offer that opens later may have a lower id, so when
  // the count shows that some are missing, the list is read from its beginning.
  int32_t askedFrom = 0;
  bool isReadWhole = false;
};
inline PopupStores& popupStores() { return gameState<PopupStores>(); }

struct TimeBox {
  // Seconds until the next box opens; 0 or less when one can be opened. The largest number when all slots are
  // empty, and 0 before the server has told of them.
  int64_t GetTimeBoxRemainTime() const;

  std::optional<USER_EQUIP_TIMEBOX> _userEquipTimeBox;
};
inline TimeBox& timeBox() { return gameState<TimeBox>(); }

namespace NetworkProcess {
net::Sent Send_CG_USER_POPUPSTORE_LIST();        // asks for the offers after those already held
net::Sent Send_CG_USER_SMART_POPUPSTORE_LIST();  // when an offer was last seen, and how many were bought
}  // namespace NetworkProcess
