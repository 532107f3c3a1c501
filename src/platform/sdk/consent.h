// The ad service's record of whether the player has to be asked about personal data, and what they answered.
#pragma once

#include "platform/sdk/result.h"

namespace ConsentInformation {

enum class Status { Unknown, NotRequired, Required, Obtained };

struct Request {
  bool isUnderAge = false;
  bool pretendsEEA = false;  // for testers: acts as in the EEA on the devices below
  std::string testDevices;   // their ids, separated by commas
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
