// The start-up steps that put offers before the player.
#include "app/all_mall.h"
#include "app/game_global.h"
#include "app/journey.h"
#include "app/lobby_state.h"
#include "app/player_status.h"
#include "commerce/adverts/spot_ads.h"
#include "commerce/billing/billing_requests.h"
#include "commerce/offers/popup_store_helper.h"
#include "commerce/offers/smart_popup_store.h"
#include "commerce/packages/packages.h"
#include "commerce/packages/timed_offers.h"
#include "commerce/shared/mall_rules.h"
#include "core/program_state.h"
#include "core/saved.h"
#include "data/records/jackpot_data.h"
#include "data/records/rows_shop.h"
#include "data/tables/data_manager.h"
#include "data/tables/store_products.h"
#include "items/owned/popup_stores.h"
#include "lobby/hub/hub_rules.h"
#include "lobby/lobby_scene_message.h"
#include "lobby/start_up/popup_chain.h"
#include "net/game/handler_order.h"
#include "net/messages/offers.h"
#include "rules/alert_marks.h"
#include "ui/kit.h"
#include "ui/news.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

using Shown = engine::Task<bool>;
using Lobby = LobbySceneMessage;

// What was bought may take the mark off its button.
const net::OnMessage bought{[](const P_GC_UPDATE_IAP_INFO&) { marksChanged()(); }, net::afterOthers};

// Kept by the seq of a mall entry; 0 means that the entry has not been announced yet.
const Saved<int32_t> wasAnnounced{"{}_BANNER_MALL_POPUP"};

bool isNewBannerOffer(const MALL_INFO& entry) {
  if (entry.mallType != Define::MALL_TYPE::MALL_TYPE_BANNER || !AllMall::IsInTime(entry)) return false;
  // An entry with a negative product ID skips the package checks. Any other must lie in one of the
  // two tabs and have a known package that passes the price check; a package missing from the
  // table rules it out.
  if (entry.productID >= 0) {
    const IAP_PACKAGE_INFO* package = tables().iapPackageMap.find(entry.productID);
    const bool isInATab =
        entry.mallIndex == BannerMallArg::TIME_LIMIT || entry.mallIndex == BannerMallArg::NO_LIMIT;
    if (!isInATab || !package || !util::CheckSubDollarPricing(*package)) return false;
  }
  return !util::isSoldOut(entry) && wasAnnounced.of(entry.seq) == 0;
}

Shown BannerMallPopupAsync(Lobby&) {
  startUpNotes()._isAlertPopup = false;
  // The walk does not stop at the first find: all new entries are marked, so one popup announces
  // them together and the next visit does not repeat it for the rest.
  for (const MALL_INFO& entry : allMall()._lstMallInfo) {
    if (!isNewBannerOffer(entry)) continue;
    wasAnnounced.of(entry.seq).set(1);
    startUpNotes()._isAlertPopup = true;
  }
  // The level is tested after the marks are saved. Below it no popup opens, but the alert note
  // stays set and the entries no longer count as new.
  if (!startUpNotes()._isAlertPopup || global().GetMyLevel() < levelForNews) co_return false;
  co_return offer({.popupType = PopupType::BANNER_MALL});
}

// Holds the account rather than a yes or no, so another account that logs in during the same run
// still gets its offers.
int64_t urgentOffersShownTo = 0;  // an account sees them once in a run of the game
const ProgramState forgotten{[] { urgentOffersShownTo = 0; }};

Shown EmergencyPopupStoreAsync(Lobby&) {
  constexpr int32_t firstWeek = Define::USER_STAMP_TYPE::NEWBIE_1WEEK;
  if (!hub::mayGetUrgentOffers()) co_return false;
  const auto offers = global().userStampInfo.type == firstWeek ? GetUrgencyNewbiePopupStoreList()
                                                               : GetUrgencyPopupStoreList(true);
  const int64_t account = global().OwnerInfo.accountSeq;
  // The empty list is tested first, so having nothing to offer does not use up the account's turn.
  // For account 7 the first exchange gives back another number and goes on, the second gives 7 and
  // stops; account 9 then starts afresh.
  if (offers.empty() || std::exchange(urgentOffersShownTo, account) == account) co_return false;
  co_return offer({.popupType = PopupType::URGENCY_POPUP_STORE, .arg = offers});
}

Shown MailPackageAlertAsync(Lobby& lobby) {
  // The alert is shown on the lobby itself, so the step answers false even when there are
  // packages.
  if (lobby._guiLobby && popupStores().GetPopupStoreCount() > 0) lobby._guiLobby->ShowPackageAlert();
  co_return false;
}

// What was done during the match counts towards the spot offers, of which one may open.
Shown SpotPopupAsync(Lobby& lobby) {
  // During the tutorial the counts are left in place for a later run.
  if (lobbyState()._dicCheckIngameSpotAds.empty() || lobby.IsPlayingTutorial()) co_return false;
  bool reached = false;
  // The map is emptied before the walk, so each count is used once and anything added meanwhile
  // goes into the new map. The check stands left of the || and so runs for each entry, even after
  // one offer has been reached; each call is told whether that has happened.
  for (const auto& [state, value] : std::exchange(lobbyState()._dicCheckIngameSpotAds, {}))
    reached = spotAds().CheckSpotAds(state, value, reached) || reached;
  // Asks whether the popup really stands open, since reaching an offer alone does not prove it.
  co_return PopupManager::GetPopupRoot(PopupType::SPOT_POPUP) != nullptr;  // mostly it is only counted
}

Shown PopupStoreAsync(Lobby&) {
  // The order matters: the store helper opens the popup as part of the test, so it must not be
  // called when coming from login or during Apple's review.
  co_return journey().leftScene != GameGlobal::SCENE::SCENE_LOGIN && !util::IsAppleReview() &&
      IapPopupStoreHelper::ShowPopupStore(IAP_POPUP_STORE_APPEAR_CONDITION::ENTER_SCENE);
}

Shown GuideMissionPopupStoreAsync(Lobby&) {
  // Taking the ID leaves 0, so one pending store is shown once.
  const int32_t storeID = std::exchange(pendingOffer()._popupStoreID, 0);
  if (storeID > 0) IapPopupStoreHelper::ShowPopupStoreGuide(storeID, false, false);
  co_return storeID > 0;
}

Shown StoreAsync(Lobby&) { co_return IapPopupStoreHelper::ShowPopup(IapPopupStoreHelper::ENTER_SCENE); }

Shown TrialGoodsSmartStorePopupAsync(Lobby&) {
  // Relies on what TrialGoodsUnequipAsync noted, so that step has to run earlier in the same
  // visit.
  if (startUpNotes()._trialInfo.isUnEquip)
    smartPopupStore().ShowTrialGoods(startUpNotes()._trialInfo.itemId, false);
  co_return startUpNotes()._trialInfo.isUnEquip;
}

Shown JackpotWinnerAlert(Lobby&) {
  JACKPOT_DATA& jackpot = UserJackpotData();
  const auto* winner =
      data::firstWhere(jackpot.SeasonWinners(), [](const auto& one) { return one.rank == 1; });
  // The flag is cleared only past this point. Auto match, or a list without a first rank,
  // therefore leaves the news for a later visit, and winner is known to be set when it is read
  // below.
  if (global().IsAutoMatch() || !jackpot.IsShowWinnerPopup || !winner) co_return false;
  jackpot.IsShowWinnerPopup = false;
  tellNews({.popupType = PopupType::JACKPOT_ALERT, .arg = *winner});
  co_return false;
}

// The trial goods store must keep a place in StartUpOrder behind the step that takes the goods
// off.
const StartUpStep steps[] = {{StartUpOrder::POPUP_STORE, PopupStoreAsync},
                             {StartUpOrder::GUIDE_MISSION_POPUP_STORE, GuideMissionPopupStoreAsync},
                             {StartUpOrder::STORE, StoreAsync},
                             {StartUpOrder::TRIAL_GOODS_SMART_STORE_POPUP, TrialGoodsSmartStorePopupAsync},
                             {StartUpOrder::JACKPOT_WINNER, JackpotWinnerAlert},
                             {StartUpOrder::BANNER_MALL_POPUP, BannerMallPopupAsync},
                             {StartUpOrder::EMERGENCY_POPUP_STORE, EmergencyPopupStoreAsync},
                             {StartUpOrder::MAIL_PACKAGE_ALERT, MailPackageAlertAsync},
                             {StartUpOrder::SPOT_POPUP, SpotPopupAsync}};

}  // namespace
