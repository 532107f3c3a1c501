/*
 * Loads, shows and confirms ads through the native plugin and turns its JSON answers into records.
 * A loaded ad carries the plugin's identifier for it, and showing it or confirming its reward
 * sends that identifier back. The ad objects hold copied text and no native resource.
 */
#include "platform/sdk/iaa.h"

#include "platform/sdk/plugin.h"

namespace Tessly::IAA {

using namespace PrivateTessly;

namespace {
constexpr Plugin plugin{"IAAPlugin"};
}

AdNetworkAdapterStatus::AdNetworkAdapterStatus(const Json& data)
    : InitializationSuccess(data["initialization_success"].toBool()) {
  // Logged before the network is checked, so a record that is then refused can still be found in
  // the log.
  TLog::Verbose("AdNetworkAdapterStatus : " + data.write());
  // Takes the name or the number: "MAX" and "41" both give MAX, because the constants count up
  // from 40.
  const auto type = data["ad_network_type"].constant<IAA::AdNetworkType>();
  if (!type) throw data::JsonError("no ad network: " + data["ad_network_type"].text());
  AdNetworkType = *type;
}

// RawData is the record written anew, not the received text: a count of 3 stands in it as "3". It
// must be filled before the body logs it.
RewardItem::RewardItem(const Json& data)
    : ItemID(data["item_id"].text()), Count(data["count"].toInt()), RawData(data.write()) {
  TLog::Verbose("RewardItem : " + RawData);
}

// The kind serves only the log line, as the derived types share this constructor.
Ad::Ad(std::string_view kind, const Json& data)
    : IAAType(data["iaa_type"].text()),
      LogID(data["log_id"].text()),
      TesslyAdUnitID(data["tessly_ad_unit_id"].text()),
      AdNetworkAdUnitID(data["ad_network_ad_unit_id"].text()),
      IsGDPRDelay(data["is_gdpr_delay"].toBool()),
      uniqId_(data["uniq_id"].text()),
      rawData_(data.write()) {
  TLog::Verbose(std::string(kind) + " : " + rawData_);
}

// The callback receives an optional and must be ready for an answer without an item. Showing does
// not confirm the reward; the caller does that with RewardDone after granting it.
void TesslyRewardedAd::Show(Text placement, Callback<const std::optional<RewardItem>&> callback) const {
  plugin.ask("ShowRewardedAd", readingRecord(callback), uniqId_, placement);
}

void TesslyRewardedAd::RewardDone() const { plugin.call("RewardDone", uniqId_); }

void TesslyInterstitialAd::Show(Text placement, Callback<> callback) const {
  plugin.ask("ShowInterstitialAd", plain(callback), uniqId_, placement);
}

void Init(Callback<const std::vector<AdNetworkAdapterStatus>&> callback) {
  // The reader is built once and kept in the delegate. The raw answer is logged first, so it is on
  // record even if reading it fails.
  plugin.ask("Init", [read = readingList(callback, "ad_network_adapter_statuses")](const BaseResult& answer) {
    TLog::Verbose("IAA Init Callback - " + answer.RawResult);
    read(answer);
  });
}

void SetVolume(float volume) { plugin.call("SetVolume", volume); }
void SetUserInfo(Text userKey, Text characterID) { plugin.call("SetUserInfo", userKey, characterID); }

void LoadRewardedAd(Text tesslyUnitID, Callback<const std::optional<TesslyRewardedAd>&> callback) {
  plugin.ask("LoadRewardedAd", readingRecord(callback), tesslyUnitID);
}

void LoadInterstitialAd(Text tesslyUnitID, Callback<const std::optional<TesslyInterstitialAd>&> callback) {
  plugin.ask("LoadInterstitialAd", readingRecord(callback), tesslyUnitID);
}

void LoadImmersiveAd(Text tesslyUnitID, int32_t aspectRatioWidth, int32_t aspectRatioHeight, bool clickable,
                     Callback<const TesslyImmersiveAd&> callback) {
  // Calls back before returning, without reading the other arguments. The ad is an empty
  // temporary, so the callback must not keep a reference to it.
  if (callback) callback(TesslyPrivateUtils::BuildNotSupportErrorMessage(), TesslyImmersiveAd());
}

void LogAdSkipEvent(AdSkipEventType adSkipEventType, Text placement) {
  plugin.call("LogAdSkipEvent", adSkipEventType, placement);
}

void RemoveAllAds() { plugin.call("RemoveAllAds"); }
bool IsPrivacyOptionsRequirement() { return plugin.flag("IsPrivacyOptionsRequirement"); }
// Without a native side the answer is true and the plugin is not asked; the order of the two tests
// ensures this.
bool CanRequestAds() { return !bridge::hasNativeSide() || plugin.flag("CanRequestAds"); }
void ShowPrivacyOptionsForm(Callback<> callback) { plugin.ask("ShowPrivacyOptionsForm", plain(callback)); }
void ShowMediationDebugger(AdNetworkType adNetworkType) {
  plugin.call("ShowMediationDebugger", adNetworkType);
}

}  // namespace Tessly::IAA
