/*
 * Works out the address of each web service from the build's connection type, the deployment and
 * what the version server told. Most addresses go through addressOf, which looks up the service's
 * row in `roles` and is evaluated anew at each call, so a change in PatchAddresses counts at once.
 * The login service alone has alternatives: UseLoginService sets up the candidates,
 * TryOtherLoginService moves to the next one, and KeepLoginService stores the one that answered
 * for the next start.
 */
#include "net/web/web_define_url.h"

#include "core/deployment.h"
#include "core/game_state.h"
#include "core/mlog.h"
#include "core/saved.h"
#include "platform/sdk/info_settings.h"

namespace WebDefineURL {

namespace {

using BuildSetting::WebConnectType;

const DeviceSaved<bool> asksTestServer{"Is_QA_VERSION"};

// By the address of the version server.
const DeviceSaved<std::string> answeredLogin{"LOGIN_SERVICE_"};

// One service's ways to an address: `port` for builds not for release, `releasePort` and
// `releaseHostKey` for a release without a version server, `folder` below the common "services"
// address, and `told` for the member the version server fills.
struct Role {
  const char* port;
  const char* releasePort;
  const char* releaseHostKey;
  const char* folder;
  std::string PatchAddresses::* told;
};
// In the order of ConnectPort.
constexpr Role roles[] = {
    {"8000", "8000", "URL_LoginServer_RELEASE", "/login", &PatchAddresses::patch_LoginUrl},
    {"8001", "8001", "URL_FriendServer_RELEASE", "/friend", &PatchAddresses::patch_FriendUrl},
    {"7000", "7000", "URL_GuildServer_RELEASE", "/guild", &PatchAddresses::patch_GuildUrl},
    {"9000", "9000", "URL_ReportServer_RELEASE", "/report", &PatchAddresses::patch_ReportUrl},
    {"3000", "3000", "MISSION_RELEASE", "/mission", &PatchAddresses::patch_MissionUrl},
    {"8500", "8500", "URL_BillingServer_RELEASE", "/billing", &PatchAddresses::patch_BillingUrl},
    {"5500", "5500", "URL_PromotionServer_RELEASE", "/promotion", &PatchAddresses::patch_PromotionUrl},
    {"8800", "8800", "URL_MiscServer_RELEASE", "/misc", &PatchAddresses::patch_MiscUrl},
    {"9300", "18000", "URL_MiddleWareServer_RELEASE", "/middleware", &PatchAddresses::patch_MiddleWareUrl}};
// Catches a missing or surplus row, but not two rows in the wrong order: roleOf uses the enum
// value as the index.
static_assert(std::size(roles) == static_cast<size_t>(ConnectPort::MiddleWare) + 1);
const Role& roleOf(ConnectPort port) { return roles[static_cast<int>(port)]; }

// The keys of their hosts in the deployment, in the order of ConnectType. A release has none.
constexpr const char* hostKeys[] = {"LOCAL",     "TEST_DEV",  "AWS_TEST",  "QA_TRUNK", "QA_TRUNK",
                                    "QA_BRANCH", "QA_BRANCH", "QA_BRANCH", "REVIEW",   "AI"};
// RELEASE must be the first value after the table, since hostOf handles it before it checks the
// range.
static_assert(std::size(hostKeys) == ConnectType::RELEASE);

std::string hostOf(const std::string& list, int connectType, std::string_view otherwise) {
  if (connectType == ConnectType::RELEASE) return "release";
  if (connectType < 0 || connectType >= std::ssize(hostKeys)) return {};
  // The key is made of both parts, such as "web.REVIEW" or "middleware.REVIEW".
  return deployment().text(list + '.' + hostKeys[connectType], otherwise);
}

std::string deployedAt(const char* hostKey, const char* port) {
  const std::string host = deployment().text(hostKey);
  // Without a host the whole address is empty, so that a caller can test for it instead of getting
  // a scheme and a port alone.
  return host.empty() ? "" : "http://" + host + ':' + port;
}

std::string deployedWith(const char* key, const char* scheme, const char* path) {
  const std::string host = deployment().text(key);
  return host.empty() ? "" : scheme + host + path;
}

bool isCiphered(std::string_view address) { return address.starts_with("https:"); }
// Cuts out what lies between "://" and the next colon or slash, or the end. The address must have
// a scheme; UseLoginService asks isCiphered(last) first, since `last` may be empty.
std::string hostOf(const std::string& address) {
  const size_t host = address.find("://") + 3;
  return address.substr(host, address.find_first_of(":/", host) - host);
}

bool asksVersionServer() { return WebConnectType == ConnectType::RELEASE && BuildSetting::_isVersion; }

std::string addressOf(ConnectPort port) {
  const Role& role = roleOf(port);
  if (asksVersionServer()) {
    const std::string& told = gameState<PatchAddresses>().*role.told;
    const std::string services = deployment().text("services");
    // The told address wins. Without it the folder is added to "services", and if that is empty
    // too, the result is empty.
    return !told.empty() || services.empty() ? told : services + role.folder;
  }
  if (WebConnectType == ConnectType::RELEASE) return deployedAt(role.releaseHostKey, role.releasePort);
  return GetURLAddress(port);
}

// The platform tells the address. A login without the platform uses that of the deployment.
std::string contentServer() {
  const std::string& told = Brevant::TesslyInfoSettings::Instance().Server.game_cdn;
  return told.empty() ? deployment().game_cdn : told;
}

// The callers append "android/" or "bytes/" directly, so either value has to end with a slash.
std::string contentRoot() {
  return asksVersionServer() ? gameState<PatchAddresses>().patch_BundleUrl
                             : deployment().text("Dev_SharedFolder");
}

}  // namespace

std::string URL_ServerList(int connectType) {
  return hostOf("web", connectType, connectType == ConnectType::LOCAL ? "127.0.0.1" : "");
}

std::string URL_MiddleWareServerList(int connectType) {
  // A deployment that names no host of its own for the middleware gets the web host.
  return hostOf("middleware", connectType, URL_ServerList(connectType));
}

std::string GameServerList(int connectType) {
  if (connectType == ConnectType::RELEASE) return {};
  // AWS_TEST yields its own name here, not a host.
  return connectType == ConnectType::AWS_TEST ? "AWS_TEST" : URL_MiddleWareServerList(connectType);
}

std::string GetURLAddress(ConnectPort port) {
  // The middleware is the one service with its own list of hosts; the others share a host and
  // differ by port.
  const auto list = port == ConnectPort::MiddleWare ? URL_MiddleWareServerList : URL_ServerList;
  return "http://" + list(WebConnectType) + ':' + roleOf(port).port;
}

std::string LoginServerURL() { return addressOf(ConnectPort::Login); }
std::string FriendServerURL() { return addressOf(ConnectPort::Friend); }
std::string GuildServerURL() { return addressOf(ConnectPort::Guild); }
std::string MissionAddress() { return addressOf(ConnectPort::Mission); }
std::string BillingServerURL() { return addressOf(ConnectPort::Billing); }
std::string PromotionServerURL() { return addressOf(ConnectPort::Promotion); }
std::string MiscServerURL() { return addressOf(ConnectPort::Misc); }
std::string URLMiddleWareServerURL() { return addressOf(ConnectPort::MiddleWare); }
std::string LoginProcessURL() { return LoginServerURL() + "/LoginProcess"; }

std::string ExceptionReportURL() {
  constexpr const char* path = "/ExceptionReport";
  switch (WebConnectType) {
    case ConnectType::TEST_DEV:
    case ConnectType::AWS_TEST:
    case ConnectType::RELEASE:
      return addressOf(ConnectPort::Report) + path;
    case ConnectType::EDITOR_DIRECT_QA_TRUNK:
    case ConnectType::EDITOR_DIRECT_QA_TRUNK_LOCAL:
    case ConnectType::EDITOR_DIRECT_QA_BRANCH:
    case ConnectType::EDITOR_DIRECT_QA_BRANCH_LOCAL:
    case ConnectType::REVIEW:
      // These types report to the bare address, without the path that the others append.
      return addressOf(ConnectPort::Report);
    default:
      return deployedAt("URL_ReportServer_TEST_61", roleOf(ConnectPort::Report).port) + path;
  }
}

std::string BundlePath() { return contentRoot() + "android/"; }
std::string BytesBundlePath() { return contentRoot() + "bytes/"; }

bool IsVersionServerQA() {
  // The stored choice is read only while the flag is off; once on, it stays on until
  // SetIsVersionServerQA.
  if (!BuildSetting::_isQA) BuildSetting::_isQA = asksTestServer;
  return BuildSetting::_isQA;
}

void SetIsVersionServerQA(bool on) {
  BuildSetting::_isQA = on;
  // Both have to change together: were only the flag cleared, the next IsVersionServerQA would
  // bring the stored true back.
  asksTestServer.set(on);
}

std::string VersionServerURL() {
  if (asksVersionServer())
    return contentServer() + (IsVersionServerQA() ? "/qa/pavlek/version" : "/version/aos");
  switch (WebConnectType) {
    // Reached only with _isVersion off, as asksVersionServer has dealt with the other releases
    // above.
    case ConnectType::RELEASE:
      MLog::LogError(
          "VersionServerURL is not avaliable BuildSetting._isVersion == false. Only isDev == false then "
          "Available!!!!");
      return "Dev is not available";
    case ConnectType::LOCAL:
    case ConnectType::TEST_DEV:
    case ConnectType::AWS_TEST:
    case ConnectType::EDITOR_DIRECT_QA_TRUNK:
    case ConnectType::EDITOR_DIRECT_QA_TRUNK_LOCAL:
    case ConnectType::EDITOR_DIRECT_QA_BRANCH:
    case ConnectType::EDITOR_DIRECT_QA_BRANCH_LOCAL:
    case ConnectType::REVIEW: {
      const std::string why = "VersionServerURL is only RELEASE available.";
      MLog::LogError(why);
      return why;
    }
    default:
      return "VersionServerURL - Invalid ConnetType:" + constantName(WebConnectType);
  }
}

void UseLoginService(std::string named) {
  // The last answer is looked up by version server, so the test server and the live one don't
  // share a login address.
  const std::string versionServer = VersionServerURL(), last = answeredLogin.of(versionServer);
  if (!named.empty()) named = serverAddress((named.find("://") == named.npos ? "http://" : "") + named);
  std::vector<std::string> all{named};
  if (named.empty()) {
    all = {deployment().text("services", contentServer()) + roleOf(ConnectPort::Login).folder};
    // The address that answered last goes first, and the default stays behind it as the
    // alternative.
    if (!last.empty() && last != all[0]) all.insert(all.begin(), last);
  } else if (isCiphered(versionServer) && !isCiphered(named) && named != last) {
    // Its "s" may have been forgotten, but some services speak http on purpose.
    const std::string ciphered = "https" + named.substr(std::strlen("http"));
    // https is tried first. If this host has answered over https before, that address is the
    // alternative, so the plain one is no longer offered.
    all = {ciphered, isCiphered(last) && hostOf(last) == hostOf(ciphered) ? last : named};
  }
  auto& addresses = gameState<PatchAddresses>();
  addresses.patch_LoginUrl = all.front();
  // assign replaces the whole list, so no candidates from an earlier reply remain.
  addresses.otherLogins.assign(all.begin() + 1, all.end());
}

bool TryOtherLoginService(bool isBusy) {
  auto& addresses = gameState<PatchAddresses>();
  std::string& current = addresses.patch_LoginUrl;
  std::vector<std::string>& others = addresses.otherLogins;
  // A busy service is no sign that https is unsupported, so being busy never moves the player's
  // tokens from https to http.
  if (others.empty() || (isBusy && isCiphered(current) && !isCiphered(others.front()))) return false;
  // Rotates the candidates: with A current and B, C waiting, B becomes current and C, A wait. The
  // list never shrinks, so the caller has to end the rounds itself.
  others.push_back(std::exchange(current, others.front()));
  others.erase(others.begin());
  return true;
}

void KeepLoginService() {
  // Other builds have no version server, and VersionServerURL would give a sentence instead of an
  // address as the key.
  if (asksVersionServer()) answeredLogin.of(VersionServerURL()).set(LoginServerURL());
}

std::string AIServer() { return deployedWith("AIServer", "http://", ":80/predict/skill"); }

std::string TesslyTracker_URL() {
  // Builds under review report to the test tracker as well.
  const bool isTest = BuildSetting::_isQA || gameState<PatchAddresses>().isReview;
  return deployedWith(isTest ? "TesslyTracker_QA" : "TesslyTracker", "https://", "/collect/v201/logs");
}

// addressOf reads this only in builds that ask a version server; UseLoginService also takes it as
// the base of its default.
void UseServicesAt(const std::string& address) { deployment().values["services"] = address; }

}  // namespace WebDefineURL
