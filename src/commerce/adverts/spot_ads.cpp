#include "commerce/adverts/spot_ads.h"

#include "app/game_global.h"
#include "app/holdings.h"
#include "app/lobby_state.h"
#include "core/time_manager.h"
#include "data/records/rows_ads.h"
#include "data/tables/data_manager.h"
#include "items/owned/mailbox.h"
#include "net/game/numbered_pages.h"
#include "session/ads_manager.h"
#include "ui/news.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/ui_events.h"

namespace {

using Spot = SpotAdsCtrl;

// What is paid with these replies is counted after the action itself, whose result is shown first.
constexpr std::array repliesToActions{Packet_GC::GC_BUY_GACHA_MALL_CHARACTER,
                                      Packet_GC::GC_BUY_GACHA_MALL_GOODS,
                                      Packet_GC::GC_BUY_GACHA_MALL_IMPRINT,
                                      Packet_GC::GC_BUY_GACHA_MALL_SKILLCARD,
                                      Packet_GC::GC_BUY_RECOMMEND_MALL,
                                      Packet_GC::GC_BUY_VEY_MALL,
                                      Packet_GC::GC_ENCHANT_CHARACTER,
                                      Packet_GC::GC_ENCHANT_GOODS,
                                      Packet_GC::GC_MIX_SKILLCARD,
                                      Packet_GC::GC_PET_BUY_RECOMMEND_MALL,
                                      Packet_GC::GC_SMELT_CHARACTER,
                                      Packet_GC::GC_TRANSCEND_CHARACTER,
                                      Packet_GC::GC_TRANSCEND_GOODS,
                                      Packet_GC::GC_USE_MY_CARD_PACK,
                                      Packet_GC::GC_USE_SKILLCARD_EDITION_ITEM};

// The replies to these actions change the wallet.
constexpr std::array actionsThatPay{
    Spot::CHAR_ENCHANT, Spot::GOODS_ENCHANT, Spot::GOODS_TRSD,  Spot::SKILLCARD_TRSD, Spot::BUY_RECOMMEND,
    Spot::GACHA_SHOP,   Spot::MY_CARD_PACK,  Spot::BUY_RIZODUV, Spot::CHAR_TRSD,      Spot::SKILL_MIX};

const SPOT_ADS_MISSION* rowOf(int32_t id) {
  return data::firstWhere(tables()._listSpotAdsMissions,
                          [id](const SPOT_ADS_MISSION& row) { return row._id == id; });
}

const net::OnMessage listed{[](const P_GC_AD_MISSION_LIST& page) {
  if (page.reqPageNum == 0) spotAds().Init(page);
  spotAds().UpdateList(page.list);
  if (net::turnPage(page))
    NetworkProcess::Send_CG_AD_MISSION_LIST(page.reqPageNum + 1);
  else
    lobbyState().IS_WAIT_SPOT_ADS = false;
}};
const net::OnMessage counted{[](const P_GC_AD_MISSION_VIEW& reply) { spotAds().UpdateList(reply.info); }};
const net::OnMessage opened{[](const P_GC_AD_MISSION_OPEN& reply) { spotAds().UpdateList(reply.info); }};
const net::OnMessage taken{[](const P_GC_AD_MISSION_BUY& reply) {
  spotAds().UpdateCoolTime(reply.coolTime);
  spotAds().UpdateList(reply.info);
  NetworkProcess::Send_CG_USER_MAIL_LIST();
}};

const engine::Subscription wallet =
    engine::Broker::common().received<EVENT_BASE_HUD_UPDATE>().listen([](const EVENT_BASE_HUD_UPDATE& told) {
      if (std::ranges::count(repliesToActions, told.messageId) > 0)
        spotAds().IncreaseWalletAdsCount();
      else if (told.messageId != 0)
        spotAds().CheckWalletAds();
    });

}  // namespace

// --- counting

const USER_AD_MISSION_INFO* Spot::progressOf(int32_t id) const {
  const auto found = std::ranges::find(listUserAdMission_, id, &USER_AD_MISSION_INFO::id);
  return found == listUserAdMission_.end() ? nullptr : &*found;
}

// Reports the player's action for each mission of this kind, until one is reached. Returns that mission.
const SPOT_ADS_MISSION* Spot::report(int32_t eState, int64_t checkValue) const {
  for (const int32_t id : missions_) {
    const SPOT_ADS_MISSION* row = rowOf(id);
    const USER_AD_MISSION_INFO* progress = progressOf(id);
    if (!row || row->_type != eState || (progress && progress->openCount > 0)) continue;
    net::send(P_CG_AD_MISSION_VIEW{.id = id, .value = checkValue});
    if (checkValue + (progress ? progress->viewCount : 0) >= row->_value) return row;
  }
  return nullptr;
}

bool Spot::CheckSpotAds(int32_t eState, int64_t checkValue, bool isOnlyCount) {
  if (missions_.empty() || !userAdInfo_ || now() < userAdInfo_->cooltime) return false;
  const bool paysToo = takeWalletChange(eState);
  const SPOT_ADS_MISSION* reached = report(eState, checkValue);
  if (reached && !isOnlyCount && AdsManager::IsLoaded() &&
      !PopupManager::GetPopupRoot(PopupType::SPOT_POPUP)) {
    showResult({.popupType = PopupType::SPOT_POPUP, .arg = *reached});
    net::send(P_CG_AD_MISSION_OPEN{.id = reached->_id});
  }
  if (paysToo) CheckWalletAds();
  return reached != nullptr;
}

bool Spot::takeWalletChange(int32_t eState) {
  if (checkWalletCount_ < 1 || std::ranges::count(actionsThatPay, eState) == 0) return false;
  --checkWalletCount_;
  return true;
}

void Spot::CheckWalletAds() { CheckSpotAds(holdings().PrevWalletInfo, global().WalletInfo); }

void Spot::CheckSpotAds(const WALLET_INFO& oldWalletInfo, const WALLET_INFO& getWallet) {
  constexpr std::pair<int64_t WALLET_INFO::*, EState> purses[] = {
      {&WALLET_INFO::cash_p_value, USE_CASH},
      {&WALLET_INFO::cash_value, USE_CASH},
      {&WALLET_INFO::gold_value, USE_GOLD},
      {&WALLET_INFO::topaz_vlaue, USE_TOPAZ},
      {&WALLET_INFO::mileage_value, USE_LUCKY_POINT}};
  for (const auto& [purse, state] : purses) {
    const int64_t spent = oldWalletInfo.*purse - getWallet.*purse;
    if (spent <= 0) continue;
    if (global().isInMatch())
      lobbyState()._dicCheckIngameSpotAds[state] += spent;  // the lobby counts it after the match
    else
      CheckSpotAds(state, spent);
  }
}

// --- what the server tells

void Spot::Init(const P_GC_AD_MISSION_LIST& firstPage) {
  userAdInfo_ = firstPage.info;
  listUserAdMission_.clear();
  missions_.clear();
  if (const SPOT_ADS_PRESET* preset = tables().GetSpotAdsPreset(firstPage.info.presetid))
    for (const SPOT_ADS_MISSION* row : tables().GetSpotAdsMissions(preset)) missions_.push_back(row->_id);
}

void Spot::UpdateList(std::span<const USER_AD_MISSION_INFO> page) {
  for (const USER_AD_MISSION_INFO& info : page)
    if (info.id > 0) UpdateList(info);
}

void Spot::UpdateList(const USER_AD_MISSION_INFO& updateInfo) {
  const auto held = std::ranges::find(listUserAdMission_, updateInfo.id, &USER_AD_MISSION_INFO::id);
  if (held == listUserAdMission_.end())
    listUserAdMission_.push_back(updateInfo);
  else
    *held = updateInfo;
}

void Spot::UpdateCoolTime(int64_t updateTime) {
  if (userAdInfo_) userAdInfo_->cooltime = updateTime;
}

int64_t Spot::ResetTime() const {
  return userAdInfo_ ? userAdInfo_->resettime : std::numeric_limits<int64_t>::min();
}

// --- requests

net::Sent NetworkProcess::Send_CG_AD_MISSION_LIST(int32_t reqPageNum) {
  return net::send(P_CG_AD_MISSION_LIST{.reqPageNum = reqPageNum});
}

net::Sent NetworkProcess::Send_CG_AD_MISSION_BUY(int32_t id, int32_t watching) {
  return net::send(P_CG_AD_MISSION_BUY{.id = id, .watching = watching});
}
