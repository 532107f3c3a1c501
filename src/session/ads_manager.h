// Adverts that pay (docs/purchases.md). The input is held from the tap to the reward; a caller frees nothing.
//
//   if (AdsManager::CanAds(AD_CASH))
//     AdsManager::ShowAds(*this, AdsManager::claim(AD_CASH, [this](auto&) { ... }));
#pragma once

#include "engine/component.h"
#include "engine/task.h"
#include "net/messages/adverts.h"
#include "ui/replies.h"

struct ADS_INFO;

namespace AdsManager {

void ShowToast();  // that the advert has failed

// What is to be claimed for an advert. After one that the player has left early, no callback runs.
struct AdsPacket {
  // Sends the request, and leaves in `deliver` what is to be done with its reply; nothing after a refusal.
  std::function<engine::Routine(std::function<void()>& deliver)> SendPacket;
  std::function<void()> onError = ShowToast;
  std::string errorMessage = "ad_retry_alert_desc";  // while no advert is loaded
  bool isPreSendPacket = false;                      // claimed first, and also without an advert
};

template <class Reply, class Request>
engine::Routine sendClaim(Request request, std::function<void(const Reply&)> onSuccess,
                          std::function<void()>& deliver) {
  if (const auto answer = co_await reply<Reply>(net::send(request))) deliver = [=] { onSuccess(*answer); };
}

// Also for missions' rewards and spot offers, with their own messages.
template <class Reply, class Request>
AdsPacket job(Request request, std::function<void(const Reply&)> onSuccess) {
  return {[=](std::function<void()>& deliver) { return sendClaim<Reply>(request, onSuccess, deliver); }};
}
AdsPacket claim(int32_t advertisingType, std::function<void(const P_GC_USE_ADVERTISING&)> onSuccess,
                int32_t value = 0);

void Initialize();                     // at each login; until it has ended there are no adverts
bool CanAds(int32_t advertisingType);  // AD_BEGIN: any

// Why an advert that was watched is not free yet, and the first second in which it is.
struct Pause {
  bool isRepeat = false;  // between two; else all of the day were watched
  int64_t end = 0;
  std::string_view notice() const { return isRepeat ? "cool_ad_time" : "reset_ad_time"; }
};
std::optional<Pause> pauseOf(const ADS_INFO* advert, const USER_ADVERTISING_INFO* own);
bool IsLoaded();
bool IsOpen();
void ShowAds(engine::Component& asker, AdsPacket job);  // its callbacks run only while the asker lives

// Asks for the player's counts again; `then` runs after the last page, if the asker still lives.
void Send_CG_ADVERTISING_LIST();
void Send_CG_ADVERTISING_LIST(engine::Component& asker, std::function<void()> then);

}  // namespace AdsManager
