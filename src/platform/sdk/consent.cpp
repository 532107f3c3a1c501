/*
 * Forwards the consent calls to the native ConsentPlugin, reading its state at once and passing
 * each callback on with the request it belongs to.
 */
#include "platform/sdk/consent.h"

#include "platform/sdk/plugin.h"

using namespace PrivateTessly;

namespace {
constexpr Plugin plugin{"ConsentPlugin"};
}

// The native number is cast as it is, so the order of Status has to match the native side's: 2
// reads as Required.
ConsentInformation::Status ConsentInformation::ConsentStatus() {
  return static_cast<Status>(bridge::integer(plugin.call("ConsentStatus")));
}
bool ConsentInformation::IsConsentFormAvailable() { return plugin.flag("IsConsentFormAvailable"); }
bool ConsentInformation::CanRequestAds() { return plugin.flag("CanRequestAds"); }

void ConsentInformation::Update(const Request& request, Tessly::Callback<> callback) {
  plugin.ask("Update", plain(std::move(callback)), request.isUnderAge, request.pretendsEEA,
             request.testDevices);
}

void ConsentForm::LoadAndShowConsentFormIfRequired(Tessly::Callback<> dismissed) {
  plugin.ask("LoadAndShowConsentFormIfRequired", plain(std::move(dismissed)));
}

void ConsentForm::ShowPrivacyOptionsForm(Tessly::Callback<> dismissed) {
  plugin.ask("ShowPrivacyOptionsForm", plain(std::move(dismissed)));
}
