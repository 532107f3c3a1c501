// Which address each web service has. Nothing is kept: ask each time.
#pragma once

#include <string>
#include <vector>

#include "core/build_setting.h"

// What the version server told; `gameState<PatchAddresses>()`. Empty before.
struct PatchAddresses {
  std::string patch_LoginUrl, patch_FriendUrl, patch_GuildUrl, patch_ReportUrl, patch_MissionUrl,
      patch_BillingUrl, patch_PromotionUrl, patch_MiscUrl, patch_MiddleWareUrl;
  std::string patch_BundleUrl;                // ends with a slash, unlike the others
  bool isReview = false;                      // this build is sent to the review servers
  std::vector<std::string> otherLogins = {};  // tried in turn where nobody answers at patch_LoginUrl
};

namespace WebDefineURL {

using ConnectType = BuildSetting::ConnectType;
enum class ConnectPort { Login, Friend, Guild, Report, Mission, Billing, Promotion, Misc, MiddleWare };

// --- hosts of the builds that are not for release; empty for an unknown type
std::string URL_ServerList(int connectType);
std::string URL_MiddleWareServerList(int connectType);
std::string GameServerList(int connectType);
std::string GetURLAddress(ConnectPort port);

std::string LoginServerURL();
std::string FriendServerURL();
std::string GuildServerURL();
std::string MissionAddress();
std::string BillingServerURL();
std::string PromotionServerURL();
std::string MiscServerURL();
std::string URLMiddleWareServerURL();
std::string LoginProcessURL();
std::string ExceptionReportURL();

std::string BundlePath();
std::string BytesBundlePath();

bool IsVersionServerQA();  // puts the stored choice into BuildSetting::_isQA
void SetIsVersionServerQA(bool on);
std::string VersionServerURL();  // for a build without one, a sentence that says why

// Players' tokens go to the login service, so each version server has its own. `named` is what its reply says, and
// may be empty: then the one counts that has answered last, or else the folder "/login" of the first address.
void UseLoginService(std::string named);
// For who got no answer at LoginServerURL(). `isBusy`: somebody is there. False when there is no other.
bool TryOtherLoginService(bool isBusy);
void KeepLoginService();  // it has answered

// Empty where the deployment names none; nothing is to be sent then.
std::string AIServer();
std::string TesslyTracker_URL();

// While no version server has told their addresses, all services are folders of this one. It outlasts a
// reset.
void UseServicesAt(const std::string& address);

}  // namespace WebDefineURL
