#include "modes/expedition/expedition_manager.h"

#include "app/timed_records.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/tables/data_manager.h"
#include "items/owned/inventory.h"
#include "modes/expedition/expedition_items.h"
#include "net/game/after_login.h"
#include "net/game/handler_order.h"
#include "net/game/numbered_pages.h"
#include "net/messages/expedition.h"
#include "net/messages/skill_cards.h"
#include "platform/front/local_push.h"
#include "rules/alert_marks.h"
#include "text/text_of.h"
#include "ui/news.h"
#include "ui/popup_manager.h"

namespace {

using net::LoginStep;
using Login = const P_GC_LOGIN_USER_INFO&;
using State = Define::EXPEDITION_STATE_TYPE;

int64_t shopEnd() {
  const auto* window = expedition().shopWindow();
  return window ? int64_t(window->endDate) : 0;
}
const TimedRecord shopPeriod{
    {.ask = NetworkProcess::Send_CG_EXPEDITION_INFO, .end = shopEnd, .login = LoginStep::expeditionInfo}};
const net::AfterLogin steps[] = {
    {LoginStep::expeditionShopBuyList,
     [](Login) { NetworkProcess::Send_CG_REFRESH_EXPEDITION_SHOP_BUY_LIST(0); }},
    {LoginStep::clearExpeditionShop, [](Login) { expedition()._userExpeditionShopList.clear(); }}};

// --- what the server tells

template <class Message>
void take(const Message& told) {
  expedition().setUsrExpeditionInfo(told.info);
}
const net::OnMessage records[] = {
    net::OnMessage{take<P_GC_EXPEDITION_INFO>}, net::OnMessage{take<P_GC_EXPEDITION_DISPATCH>},
    net::OnMessage{take<P_GC_EXPEDITION_COMPLETE>}, net::OnMessage{take<P_GC_EXPEDITION_REWARD>}};

const net::OnMessage opponents{
    [](const P_GC_EXPEDITION_VS_INFO& reply) { expedition()._vsInfo = reply.vsInfo; }};

const net::OnMessage equipped{[](const P_GC_EXPEDITION_EQUIP& reply) {
  expedition().equip(reply.info);
  PopupManager::ShowToastID("s_expedition_equip_success");
}};

void keepPurchase(const USER_EXPEDITION_SHOP_INFO& product) {
  auto& bought = expedition()._userExpeditionShopList;
  const auto held = std::ranges::find(bought, product.productID, &USER_EXPEDITION_SHOP_INFO::productID);
  if (held == bought.end())
    bought.push_back(product);
  else
    held->buyCount = product.buyCount;
}

const net::OnMessage purchases{[](const P_GC_REFRESH_EXPEDITION_SHOP_BUY_LIST& page) {
  std::ranges::for_each(page.productList, keepPurchase);
  if (net::turnPage(page)) NetworkProcess::Send_CG_REFRESH_EXPEDITION_SHOP_BUY_LIST(page.reqPageNum + 1);
}};

const net::OnMessage paid{[](const P_GC_BUY_EXPEDITION_SHOP& reply) {
  inventory().UpdateOtherItem(reply.other);
  keepPurchase(reply.info);  // the next one may cost more
  NetworkProcess::Send_CG_REFRESH_EXPEDITION_SHOP_BUY_LIST(0);
  tellNews({.message = text::of("s_expedition_buy_success")});
}};

// The login's last answer. All items have come by now, so it is known whether a loadout could set out.
void lookForLoadouts(const P_GC_SKILLMIX_FEVER_INFO&) {
  LocalPushController::SetPushOnCanGoButWaitExpedition();
  marksChanged()();
}
const net::OnMessage itemsCame{lookForLoadouts, net::afterOthers};

// --- the lobby's mark

const MarkSource awaitsThePlayer{Mark::miniGame, [] {
                                   const EExpeditionState state = expedition().GetState();
                                   return state == EExpeditionState::CanGoButWait ||
                                          state == EExpeditionState::Complete;
                                 }};

void setLocked(const USER_EXPEDITION_EQUIP_INFO& loadout, bool isLocked) {
  if (const auto character = inventory().GetCharacter(loadout.characterSeq, false))
    character->userItemCharacter.expeditionLock = isLocked;
  if (const auto dice = inventory().GetDiceBySeq(loadout.diceSeq)) dice->expeditionLock = isLocked;
  for (const int64_t seq : loadout.skillcardSeq)
    if (const auto card = inventory().GetSkillCard(seq)) card->_userItemSkill.expeditionLock = isLocked;
  for (const int64_t seq : loadout.goodsSeq)
    if (const auto piece = inventory().GetGoods(seq)) piece->_userItemGoods.expeditionLock = isLocked;
}

}  // namespace

void ExpeditionManager::setUsrExpeditionInfo(const USER_EXPEDITION_INFO& info) {
  // In each period of the shop everything can be bought again. The present one may be told late, so its purchases are
  // asked for.
  if (userExpeditionInfo_ && userExpeditionInfo_->currentShopID != info.currentShopID) {
    _userExpeditionShopList.clear();
    NetworkProcess::Send_CG_REFRESH_EXPEDITION_SHOP_BUY_LIST(0);
  }
  userExpeditionInfo_ = info;
  reminderFacts().expeditionEndTime = info.endTime;
  LocalPushController::SetPushOnExpedition();
  reminderFacts().expeditionCanGoButWaits = [] {
    return expedition().GetState() == EExpeditionState::CanGoButWait;
  };
  LocalPushController::SetPushOnCanGoButWaitExpedition();
  marksChanged()();
}

void ExpeditionManager::equip(const USER_EXPEDITION_EQUIP_INFO& loadout) {
  if (!userExpeditionInfo_) userExpeditionInfo_.emplace();
  setLocked(userExpeditionInfo_->equipInfo, false);
  setLocked(loadout, true);  // last: an item may stand in both
  userExpeditionInfo_->equipInfo = loadout;
}

int32_t ExpeditionManager::state() const {
  return userExpeditionInfo_ ? std::max<int32_t>(userExpeditionInfo_->currentState, State::IDLE)
                             : State::IDLE;
}

const EXPEDITION_INFO_DATA* ExpeditionManager::step() const {
  return tables()._expeditionInfoDataMap.find(round());
}

const EXPEDITION_SHOP_RESET_INFO* ExpeditionManager::shopWindow() const {
  return userExpeditionInfo_ ? tables()._expeditionShopResetInfoMap.find(userExpeditionInfo_->currentShopID)
                             : nullptr;
}

EExpeditionState ExpeditionManager::GetState() const {
  if (endTime() <= 0) return IsEquip() ? EExpeditionState::CanGoButWait : EExpeditionState::Wait;
  return endTime() < now() ? EExpeditionState::Complete : EExpeditionState::Ing;
}

// Counts all places for equipment, also those that no expedition opens.
bool ExpeditionManager::IsEquip() const {
  using enum Define::ITEM_TYPE::Type;
  const USER_EXPEDITION_EQUIP_INFO loadout;
  return userExpeditionInfo_ && expeditions::hasFree(ITEM_TYPE_CHARACTER, 1) &&
         expeditions::hasFree(ITEM_TYPE_DICE, 1) &&
         expeditions::hasFree(ITEM_TYPE_GOODS, loadout.goodsSeq.size()) &&
         expeditions::hasFree(ITEM_TYPE_SKILLCARD, loadout.skillcardSeq.size());
}

std::vector<int64_t> ExpeditionManager::coins() {
  std::vector<int64_t> held;
  for (const EXPEDITION_INFO_DATA& step : tables()._expeditionInfoDataMap)
    held.push_back(inventory().GetOtherItemCount(step.rewardItemType, step.rewardItemId));
  return held;
}

int32_t ExpeditionManager::bought(int32_t productID) const {
  const auto found =
      std::ranges::find(_userExpeditionShopList, productID, &USER_EXPEDITION_SHOP_INFO::productID);
  return found == _userExpeditionShopList.end() ? 0 : found->buyCount;
}

// --- requests

namespace NetworkProcess {

net::Sent Send_CG_EXPEDITION_INFO() { return net::send(P_CG_EXPEDITION_INFO()); }
net::Sent Send_CG_EXPEDITION_VS_INFO() { return net::send(P_CG_EXPEDITION_VS_INFO()); }
net::Sent Send_CG_EXPEDITION_DISPATCH() { return net::send(P_CG_EXPEDITION_DISPATCH()); }
net::Sent Send_CG_EXPEDITION_REDUCE() { return net::send(P_CG_EXPEDITION_REDUCE()); }
net::Sent Send_CG_EXPEDITION_COMPLETE() { return net::send(P_CG_EXPEDITION_COMPLETE()); }
net::Sent Send_CG_EXPEDITION_REWARD() { return net::send(P_CG_EXPEDITION_REWARD()); }

net::Sent Send_CG_EXPEDITION_EQUIP(const USER_EXPEDITION_EQUIP_INFO& loadout) {
  return net::send(P_CG_EXPEDITION_EQUIP{.info = loadout});
}

net::Sent Send_CG_BUY_EXPEDITION_SHOP(int32_t productID) {
  return net::send(P_CG_BUY_EXPEDITION_SHOP{.productID = productID});
}

net::Sent Send_CG_REFRESH_EXPEDITION_SHOP_BUY_LIST(int32_t pageNum) {
  return net::send(P_CG_REFRESH_EXPEDITION_SHOP_BUY_LIST{.reqPageNum = pageNum});
}

}  // namespace NetworkProcess
