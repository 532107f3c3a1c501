// The ad service's record of whether the player has to be asked about personal data, and what he answered.
#pragma once

#include "platform/sdk/result.h"

namespace ConsentInformation {

enum class Status { Unknown, NotRequired, Required, Obtained };

struct Request {
  bool isUnderAge = false;
  bool pretendsEEA = false;  // for testers, on these devices:
  std::string testDevices;   // their ids, with commas between
};

Status ConsentStatus();
bool IsConsentFormAvailable();
bool CanRequestAds();
void Update(const Request& request, Tessly::Callback<> callback);

}  // namespace ConsentInformation

namespace ConsentForm {
void LoadAndShowConsentFormIfRequired(Tessly::Callback<> dismissed);
void ShowPrivacyOptionsForm(Tessly::Callback<> dismissed);
}  // namespace ConsentForm
