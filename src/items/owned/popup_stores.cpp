#include "items/owned/popup_stores.h"

#include "data/tables/ui_define.h"
#include "items/owned/inventory.h"
#include "items/owned/mailbox.h"
#include "net/game/after_login.h"
#include "net/messages/login.h"
#include "net/messages/offers.h"
#include "net/messages/play_boxes.h"

// In its last seconds the servers would refuse it already: a request takes time, and their clock may be ahead. With a
// mail that ends the connection.
bool hasRunOut(int64_t limitTime) {
  constexpr int64_t onTheWay = 3;
  return limitTime != -1 && limitTime < now() + onTheWay;
}

bool runsOutSoon(int64_t limitTime, int64_t at) {
  return limitTime != -1 && limitTime - at < UIDefine::MAIL_ALERT_TIME;
}

bool PopupStores::AddPopupStoreInfo(const USER_POPUPSTORE_INFO& popupInfo) {
  if (popupInfo.popupstoreID < 1 || GetPopupStoreInfo(popupInfo.popupstoreID)) return false;
  _lstPopupStore.push_back(popupInfo);
  std::ranges::sort(_lstPopupStore, std::greater(), &USER_POPUPSTORE_INFO::popupstoreID);
  return true;
}

bool PopupStores::DelPopupStoreInfo(int32_t id) {
  return std::erase_if(_lstPopupStore, [id](const auto& store) { return store.popupstoreID == id; }) > 0;
}

const USER_POPUPSTORE_INFO* PopupStores::GetPopupStoreInfo(int32_t id) const {
  const auto found = std::ranges::find(_lstPopupStore, id, &USER_POPUPSTORE_INFO::popupstoreID);
  return found == _lstPopupStore.end() ? nullptr : &*found;
}

const USER_POPUPSTORE_INFO* PopupStores::GetPopupInfoAtIndex(int32_t index) const {
  return index >= 0 && index < GetPopupStoreCount() ? &_lstPopupStore[index] : nullptr;
}

void PopupStores::RefreshPopupStore() {
  std::erase_if(_lstPopupStore, [](const USER_POPUPSTORE_INFO& store) { return hasRunOut(store.limittime); });
}

int64_t TimeBox::GetTimeBoxRemainTime() const {
  if (!_userEquipTimeBox) return 0;
  int64_t least = std::numeric_limits<int64_t>::max();
  for (const TIMEBOX_OPENSLOT_INFO& slot : _userEquipTimeBox->timeBoxOpenSlot)
    if (slot.itemInfoID > 0) least = std::min(least, std::max<int64_t>(slot.openTime, 0) - now());
  return least;
}

static net::Sent askForPage(int32_t lastID) {
  PopupStores& stores = popupStores();
  stores.askedFrom = lastID;
  stores.isReadWhole |= lastID == 0;
  return net::send(P_CG_USER_POPUPSTORE_LIST{.lastID = lastID});
}

net::Sent NetworkProcess::Send_CG_USER_POPUPSTORE_LIST() {
  popupStores().isReadWhole = false;
  return askForPage(popupStores().GetPopupStoreLastID());
}

net::Sent NetworkProcess::Send_CG_USER_SMART_POPUPSTORE_LIST() {
  return net::send(P_CG_USER_SMART_POPUPSTORE_INFO());
}

namespace {

const net::OnMessage page{[](const P_GC_USER_POPUPSTORE_LIST& told) {
  PopupStores& stores = popupStores();
  int32_t last = 0;
  for (const USER_POPUPSTORE_INFO& store : told.popupstoreInfos) {
    stores.AddPopupStoreInfo(store);
    last = std::max(last, store.popupstoreID);
  }
  if (stores.GetPopupStoreCount() >= told.count || (last <= stores.askedFrom && stores.isReadWhole))
    mailbox().changed();  // its popup lists the offers, too
  else
    askForPage(last > stores.askedFrom ? last : 0);
}};

const net::AfterLogin held{net::LoginStep::timeBox, [](const P_GC_LOGIN_USER_INFO& login) {
                             timeBox()._userEquipTimeBox = login.userEquipTimeBox;
                           }};
const net::OnMessage used{[](const P_GC_USE_TIMEBOX& reply) {
  timeBox()._userEquipTimeBox = reply.userEquipTimeBox;
  inventory().UpdateOtherItem(reply.userItemOther);
}};
const net::OnMessage hastened{
    [](const P_GC_USE_GIFTPOINT_TIMEBOX& reply) { timeBox()._userEquipTimeBox = reply.userEquipTimeBox; }};

}  // namespace
