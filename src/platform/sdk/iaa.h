// The platform's own advertising. A rewarded ad is loaded, shown, and confirmed once its reward is granted.
#pragma once

#include "platform/sdk/result.h"

namespace Tessly::IAA {

// MAX is 41 and PLAYERWON 42; a constant put between them would shift the later numbers.
TESSLY_ENUM(AdNetworkType, MOBILE_ADS = 40, MAX, PLAYERWON)
enum class AdSkipEventType : int32_t { AD_SKIP_BY_ITEM = 1 };

using Text = const std::string&;

struct AdNetworkAdapterStatus {
  explicit AdNetworkAdapterStatus(const Json& data);  // throws data::JsonError for an unknown network

  // The type is qualified because the member has the same name and hides it inside the struct.
  IAA::AdNetworkType AdNetworkType;
  bool InitializationSuccess;
};

struct RewardItem {
  explicit RewardItem(const Json& data);

  std::string ItemID;
  int32_t Count;
  std::string RawData;
};

// The constructors are protected, so an ad is made only as one of the kinds below. Those add no
// fields, only the calls their kind allows.
struct Ad {
  std::string IAAType, LogID, TesslyAdUnitID, AdNetworkAdUnitID;
  bool IsGDPRDelay = false;

 protected:
  Ad() = default;
  Ad(std::string_view kind, const Json& data);
  // uniqId_ names this ad to the plugin and must stay as received, or Show and RewardDone would
  // refer to another ad.
  std::string uniqId_, rawData_;
};

struct TesslyRewardedAd : Ad {
  explicit TesslyRewardedAd(const Json& data) : Ad("TesslyRewardedAd", data) {}
  void Show(Text placement, Callback<const std::optional<RewardItem>&> callback) const;
  void RewardDone() const;
};

struct TesslyInterstitialAd : Ad {
  explicit TesslyInterstitialAd(const Json& data) : Ad("TesslyInterstitialAd", data) {}
  void Show(Text placement, Callback<> callback) const;
};

struct TesslyImmersiveAd : Ad {
  // Written out so that the struct is no aggregate; otherwise TesslyImmersiveAd{} would need the
  // protected base constructor from outside.
  TesslyImmersiveAd() {}
};

void Init(Callback<const std::vector<AdNetworkAdapterStatus>&> callback);
void SetVolume(float volume);
void SetUserInfo(Text userKey, Text characterID);

// The callback's reference is to an optional; copy the ad out of it to show it later.
void LoadRewardedAd(Text tesslyUnitID, Callback<const std::optional<TesslyRewardedAd>&> callback);
void LoadInterstitialAd(Text tesslyUnitID, Callback<const std::optional<TesslyInterstitialAd>&> callback);
// Not supported on any platform.
void LoadImmersiveAd(Text tesslyUnitID, int32_t aspectRatioWidth, int32_t aspectRatioHeight, bool clickable,
                     Callback<const TesslyImmersiveAd&> callback);
void LogAdSkipEvent(AdSkipEventType adSkipEventType, Text placement);
void RemoveAllAds();

bool IsPrivacyOptionsRequirement();
// Also true where there is no native side.
bool CanRequestAds();
void ShowPrivacyOptionsForm(Callback<> callback);
void ShowMediationDebugger(AdNetworkType adNetworkType);

}  // namespace Tessly::IAA
