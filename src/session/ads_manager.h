// Adverts that pay (docs/purchases.md). While a reward is claimed the input is held; callers need no lock.
//
//   if (AdsManager::canWatch(AD_CASH)) AdsManager::watch(*this, AD_CASH, [this](const auto&) { Refresh(); });
//
// Its button is an AdvertButton.
#pragma once

#include <array>

#include "data/records/user_advertising.h"
#include "engine/component.h"
#include "engine/task.h"
#include "net/messages/adverts.h"
#include "platform/front/analytics.h"
#include "rules/advert_views.h"
#include "ui/replies.h"

namespace AdsManager {

void ShowToast();  // says that the advert has failed

// What is claimed for an advert. When the player leaves the advert before the claim, no callback runs.
struct AdsPacket {
  // Sends the request, and leaves in `deliver` what is to be done with its reply; nothing after a refusal.
  std::function<engine::Routine(std::function<void()>& deliver)> SendPacket;
  std::function<void()> onError = ShowToast;
  std::string errorMessage = "ad_retry_alert_desc";  // shown while no advert is loaded
  bool isPreSendPacket = false;             // the reward is claimed before the advert, and also without one
  RUVPluginHelper::Parameter subject = {};  // what analytics report for the tap and for the view
};

template <class Reply, class Request>
engine::Routine sendClaim(Request request, std::function<void(const Reply&)> onSuccess,
                          std::function<void()>& deliver) {
  if (const auto answer = co_await reply<Reply>(net::send(request))) deliver = [=] { onSuccess(*answer); };
}

// Claims a reward with another message, for missions and spot offers.
template <class Reply, class Request>
AdsPacket job(Request request, std::function<void(const Reply&)> onSuccess) {
  return {[=](std::function<void()>& deliver) { return sendClaim<Reply>(request, onSuccess, deliver); }};
}
// `value`: which of its kind's rewards, where there are several.
using Claimed = std::function<void(const P_GC_USE_ADVERTISING&)>;
AdsPacket claim(int32_t advertisingType, Claimed onSuccess, int32_t value = 0);

void Initialize();                               // at each login; until it has ended there are no adverts
bool CanAds(int32_t advertisingType);            // AD_BEGIN: any
bool canWatch(int32_t advertisingType);          // the same, and the player need not wait for the next
bool isMissionReached(int32_t advertisingType);  // the reward of a mission for watching can be claimed
// How often the player has watched adverts of a kind, and when the next may come. Null if the servers have told
// nothing of it, as before the first one and on a later day.
const USER_ADVERTISING_INFO* counterOf(int32_t advertisingType);

// The advert for diamonds that is open for the player, of AD_CASH or AD_CASH_LEVEL; null for none. Those of
// AD_CASH_LEVEL need a level, and the last one that the player has reached counts.
const ADS_INFO* diamondAdvert(int32_t advertisingType);
inline constexpr std::array diamondAdverts{ADVERTISING_TYPE::AD_CASH, ADVERTISING_TYPE::AD_CASH_LEVEL};
// Those among the shop's materials.
inline constexpr std::array materialAdverts{ADVERTISING_TYPE::AD_TYPE_GACHAMALL,
                                            ADVERTISING_TYPE::AD_GACHAMALL_2};

bool IsLoaded();
bool IsOpen();

// While somebody waits for the player's counts (the second Send_CG_ADVERTISING_LIST below), it only tells the
// player to try again. Callbacks run only while the asker lives.
void ShowAds(engine::Component& asker, AdsPacket job);
void watch(engine::Component& asker, int32_t advertisingType, Claimed onSuccess, int32_t value = 0);
void tellMailedReward();  // and asks for the mails, among which the reward is now

// Asks for the player's counts again; `then` runs after the last page, if the asker still lives.
void Send_CG_ADVERTISING_LIST();
void Send_CG_ADVERTISING_LIST(engine::Component& asker, std::function<void()> then);

}  // namespace AdsManager
