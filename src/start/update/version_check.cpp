#include "start/update/version_check.h"

#include "app/device_checks.h"
#include "app/game_global.h"
#include "app/patch_version.h"
#include "core/file_util_ex.h"
#include "core/last_error.h"
#include "core/mlog.h"
#include "core/resource_manager.h"
#include "core/saved.h"
#include "core/trouble_log.h"
#include "data/records/converted.h"
#include "data/records/names.h"
#include "data/records/received_json.h"
#include "engine/text_parts.h"
#include "net/web/web_define_url.h"
#include "platform/front/tessly_controller.h"
#include "platform/sdk/info_settings.h"
#include "start/update/patcher.h"
#include "text/format.h"
#include "ui/texture_manager.h"

using Tessly::Json;

namespace {

constexpr int attempts = 6;

using Version = std::pair<int64_t, int64_t>;
constexpr Version ownVersion{BuildSetting::MajorVersion, BuildSetting::MinorVersion};

std::optional<Version> versionOf(const std::string& text) {
  const auto parts = engine::filledParts(text, ".");
  if (parts.size() < 2) return {};
  const auto major = data::integer(parts[0]), minor = data::integer(parts[1]);
  if (!major || !minor || *major < 0 || *minor < 0) return {};
  return Version{*major, *minor};
}

bool isVersionNumber(const std::string& text) {
  const auto number = data::integer(text);
  return number && std::in_range<int32_t>(*number);
}
bool isThere(const std::string& text) { return !text.empty() && text != "null"; }

struct Needed {
  const char* name;
  bool (*isUsable)(const std::string& text);
};
constexpr Needed ofReply[] = {{"bundle_url", isThere}};
constexpr Needed ofBlock[] = {{"patch_version", isVersionNumber}, {"bytes_version", isVersionNumber}};

// Nobody can play without these, so one slip in the reply would keep everybody out. The last value of the same
// server that could be used stands in for it.
Json withNeeded(Json node, std::span<const Needed> all) {
  if (!node.isObject() || node.size() == 0) return node;
  for (const auto& [name, isUsable] : all) {
    const DeviceSaved<std::string> kept{"VERSION_REPLY_"};
    const Saved<std::string> ofAnyServer = kept.of(name);  // by older versions
    const Saved<std::string> own = kept.of(name + ('@' + WebDefineURL::VersionServerURL()));
    const Saved<std::string>& last = own.exists() ? own : ofAnyServer;
    const std::string given = node[name].text();
    if (isUsable(given)) {
      own.set(given);
      ofAnyServer.forget();
    } else if (last.exists()) {
      logTrouble(text::format("The version server's {0} can't be used: \"{1}\". {2} is kept", name, given,
                              last.get()));
      boost::json::value repaired = data::readJson(node.write(), data::largeJson);
      repaired.as_object()[name] = last.get();
      node = Json(std::move(repaired));
    }
  }
  return node;
}

// A reply without a version that can be read doesn't tell whether this build is outdated, so it goes on.
Version releasedVersion(const std::string& text) {
  if (const auto released = versionOf(text)) return *released;
  if (const auto major = data::integer(text); major && *major > 0) return {*major, 0};  // 10.0 as a number
  logTrouble("The version server's client_version can't be read: \"" + text + '"');
  return ownVersion;
}

// Replaces a text in the path of the address. The host stays as it is.
std::string replacedInPath(const std::string& url, std::string_view from, std::string_view to) {
  const size_t scheme = url.find("://");
  const size_t path = url.find('/', scheme == url.npos ? 0 : scheme + 3);
  std::string replaced;
  size_t done = 0;
  for (size_t at = url.find(from, path); at != url.npos; at = url.find(from, done)) {
    replaced.append(url, done, at - done) += to;
    done = at + from.size();
  }
  return replaced.append(url, done);
}

std::string textOf(const Json& json) { return data::withoutNull(json.text()); }

// Paths are appended to it, each with a slash before it.
std::string serviceAddress(const Json& json) {
  std::string address(engine::trimmed(textOf(json)));
  address.erase(address.find_last_not_of('/') + 1);
  return address;
}

// Folders are appended to it, without a slash before them.
std::string folderAddress(const Json& json) {
  const std::string address = serviceAddress(json);
  return address.empty() ? "" : address + '/';
}

void ParseVersionInfo(const Json& block) {
  global().patch_State = block["state"].toInt();
  global().patch_version = block["patch_version"].toInt();
  global().patch_bytes_version = block["bytes_version"].toInt();
  global().patch_additional_version = block["additional_version"].toInt();
  auto& addresses = gameState<PatchAddresses>();
  WebDefineURL::UseLoginService(serviceAddress(block["login_url"]));
  addresses.patch_FriendUrl = serviceAddress(block["friend_url"]);
  addresses.patch_GuildUrl = serviceAddress(block["guild_url"]);
  addresses.patch_ReportUrl = serviceAddress(block["report_url"]);
  addresses.patch_MissionUrl = serviceAddress(block["mission_url"]);
  addresses.patch_BillingUrl = serviceAddress(block["billing_url"]);
  addresses.patch_PromotionUrl = serviceAddress(block["promotion_url"]);
  addresses.patch_MiscUrl = serviceAddress(block["misc_url"]);
  addresses.patch_MiddleWareUrl = serviceAddress(block["mw_url"]);
  gameState<VersionTexts>().patch_SiegeUrl = textOf(block["sg_url"]);
  gameState<VersionTexts>().patch_string = textOf(block["patch_string"]);
  global().patch_TutorialPass = textOf(block["tutorial_pass"]);
  global().MakeTutorialPassList();
  TextureManager::s3Address() = textOf(block["display_image_url"]);
  if (block["review_hide"].exists()) global().patch_review_hide = block["review_hide"].toInt() == 1;
}

void takeStoreLinks(const Json& root) {
  for (const char* store : {"android", "mycard", "onestore", "ios", "360", "uc", "xiaomi", "wandouja",
                            "huawei", "baidu", "facebook_gameroom", "china_android", "china_ios"}) {
    const std::string key = text::format("download_{0}_url", store);
    gameState<VersionTexts>().storeLinks[key] = textOf(root[key]);
  }
  global().patch_download_android_url = textOf(root["download_android_url"]);
}

void turnToReviewServers() {
  using Tessly::Common::LogLevel, Tessly::Common::Server;
  const bool isQA = BuildSetting::_isQA;
  std::string& url = gameState<PatchAddresses>().patch_BundleUrl;
  if (!isQA) url = replacedInPath(url, "live", "qa");
  url = replacedInPath(url, "qa", "qa_trunk");
  TesslyController::instance().SetTesslyGlobalInfoSdkConfig(isQA ? Server::QA : Server::REVIEW,
                                                            isQA ? LogLevel::DEBUG : LogLevel::RELEASE);
  TesslyController::SetGameLanguage(ResourceManager::LangType());
}

void takeTitleImage(const std::string& name) {
  if (name == SeasonalTitle::pictureName.get()) return;
  if (!isPlainFileName(name)) return MLog::LogWarning("The title image has no plain name: " + name);
  SeasonalTitle::pictureName.set(name);
  if (name == "none") return;
  const bool isLive = global()._versionServerType == VERSION_SERVER_TYPE::LIVE;
  const std::string folder =
      replacedInPath(gameState<PatchAddresses>().patch_BundleUrl, isLive ? "live" : "qa", "title");
  engine::startFree(SeasonalTitle::SaveSeaonalTexture(folder + name, name));
}

int32_t versionServerType(bool isLive) {
  if (!isLive) return VERSION_SERVER_TYPE::REVIEW;
  return WebDefineURL::IsVersionServerQA() ? VERSION_SERVER_TYPE::QA : VERSION_SERVER_TYPE::LIVE;
}

// For a build that may go on.
void takeServers(const Json& block, bool isLive) {
  if (block.size() > 0) ParseVersionInfo(block);
  global()._versionServerType = versionServerType(isLive);
  gameState<PatchAddresses>().isReview = !isLive;
  if (!isLive) turnToReviewServers();
}

}  // namespace

VersionVerdict SetVersionInfo(const std::string& reply) {
  const Json root = withNeeded(Json::parse(util::plainVersionReply(reply)), ofReply);
  if (!root["client_version"].exists()) return VersionVerdict::none;
  Version released = releasedVersion(root["client_version"].text());
  // In place of a store's address stands the version that is to count as under review.
  if (versionOf(root["download_360_url"].text()) == ownVersion) --released.first;

  constexpr int32_t useLiveBlock = 2;
  const bool isOutdated = released > ownVersion;
  const bool isLive = released >= ownVersion || root["review"]["state"].toInt() == useLiveBlock;
  const Json block = isOutdated ? Json() : withNeeded(root[isLive ? "live" : "review"], ofBlock);
  const auto isNumber = [&](const char* name) { return isVersionNumber(block[name].text()); };
  if (block.size() > 0 && !(isNumber("patch_version") && isNumber("bytes_version")))
    return VersionVerdict::none;

  global().isLive = isLive;
  gameState<PatchAddresses>().patch_BundleUrl = folderAddress(root["bundle_url"]);
  TesslyController::instance().WebViewURL = root["webview_url"].text();
  global().patch_FullMinVersion = root["fullpatch_version"].toInt();
  if (isOutdated) {
    takeStoreLinks(root);
    MLog::Log("rootNode => " + root.write());
  } else {
    if (isLive && released < ownVersion)
      MLog::Log("patch_State:2 live ParseVersionInfo => " + block.write());
    else
      MLog::Log((isLive ? "live ParseVersionInfo => " : "review ParseVersionInfo => ") + block.write());
    takeServers(block, isLive);
  }
  if (root["title_image"].exists()) takeTitleImage(root["title_image"].text());
  if (root["show_log"].exists()) global()._show_log = root["show_log"].text();
  return isOutdated ? VersionVerdict::newClientNeeded : VersionVerdict::accepted;
}

bool needsUpdate(const std::string& reply) {
  const VersionState before = global();
  const VersionVerdict verdict = SetVersionInfo(reply);
  if (verdict == VersionVerdict::none) return false;
  // Who was let in during a maintenance stays in.
  const bool isShut = global().patch_State == 1 && before.patch_State != 1;
  return verdict == VersionVerdict::newClientNeeded || isShut ||
         global().patch_version != before.patch_version ||
         global().patch_bytes_version != before.patch_bytes_version;
}

engine::Task<VersionVerdict> ApplicationVersionCheck() {
  for (int attempt = 0; attempt < attempts; ++attempt) {
    MLog::Log("[ApplicationVersionCheck] start");
    co_await engine::nextFrame();
    const engine::Transfer reply = co_await fetch({.address = WebDefineURL::VersionServerURL(),
                                                   .budget = engine::webReply,
                                                   .headers = {{"Content-Type", "application/json"}},
                                                   .body = Tessly::writePlainJson(boost::json::object{
                                                       {"device_id", TesslyController::GetDeviceId()}})});
    const auto verdict = reply.error().empty() ? SetVersionInfo(reply.text()) : VersionVerdict::none;
    if (verdict != VersionVerdict::none) co_return verdict;
    logTrouble("The version server did not answer as it should: " + WebDefineURL::VersionServerURL() + ' ' +
               (reply.error().empty() ? "The reply lacks a version" : reply.error()));
  }
  util::SetLastError(CLIENT_ERROR_CODE::CL_GET_VERSION_SERVER_INFO_FAIL);
  co_return VersionVerdict::none;
}

engine::Task<bool> CheckByPassIP() {
  const engine::Transfer reply =
      co_await fetch({.address = Brevant::TesslyInfoSettings::Instance().Server.game_cdn + "/CheckByPassIP",
                      .budget = engine::webReply});
  std::string answer = reply.error().empty() ? reply.text() : "";
  std::erase_if(answer, [](unsigned char letter) { return std::isspace(letter); });
  co_return data::integer(answer).value_or(0) != 0;
}
