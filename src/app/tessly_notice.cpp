#include "app/tessly_notice.h"

#include "app/game_global.h"
#include "app/player_status.h"
#include "app/web_pages.h"
#include "core/program_state.h"
#include "data/records/rows_mall.h"
#include "engine/random.h"
#include "platform/sdk/info_settings.h"
#include "platform/sdk/message.h"
#include "platform/sdk/tessly_helper.h"
#include "platform/sdk/user.h"

namespace Brevant {

namespace {

using Fields = engine::Request::Fields;
using Kind = eREQUEST_NOTICE_CATEGORY;

constexpr int32_t allPlatforms = 0, android = 1;
constexpr int32_t noEndingPopup = -705;

TesslyNotice instance;
const ProgramState forgotten{TesslyNotice::DoReset};

const web::TesslyReceiver notices{
    eREQUEST_CATEGORY::NOTICE,
    [](const REQUEST_DESC& request, const Json& root) { instance.ResponseNotice(request, root); }};
const web::TesslyReceiver endingPopups{
    eREQUEST_CATEGORY::ENDING_POPUP,
    [](const REQUEST_DESC& request, const Json& root) { instance.ResponseEndingPopup(request, root); }};
const web::TesslyReceiver pushSettings{eREQUEST_CATEGORY::PUSH, TesslyPush::Response};

Fields operator+(Fields first, const Fields& second) {
  first.insert(first.end(), second.begin(), second.end());
  return first;
}

Fields game() { return {{"gcode", std::to_string(TesslyInfoSettings::gameCode)}}; }

Fields locale() {
  return {{"mcc", TesslyInfoSettings::Instance().Account.mcc}, {"lan", TesslyHelper::TesslyLanguage()}};
}

Fields standing() {
  return {{"lv", std::to_string(global().GetMyLevel())}, {"vip", std::to_string(util::vipGrade())}};
}

engine::Pending get(REQUEST_DESC request, const char* path, const Fields& query) {
  return web::SendGetTessly(std::move(request),
                            TesslyInfoSettings::Instance().Server.sys + path + "?" + web::formText(query));
}

engine::Pending getNotice(Kind::Type kind, RequestCallback callback, const char* path,
                          const Fields& more = {}) {
  const bool isForLobby = kind == Kind::NORMAL || kind == Kind::IMAGE;  // which asks again at each visit
  return get({eREQUEST_CATEGORY::NOTICE, kind, std::move(callback), !isForLobby}, path,
             game() + locale() + more);
}

std::vector<Json> forThisPlatform(const Json& result, const char* key) {
  if (result["count"].toInt() == 0) return {};
  std::vector<Json> all = result[key].elements();
  std::erase_if(all, [](const Json& notice) {
    return notice["platform"].toInt() != allPlatforms && notice["platform"].toInt() != android;
  });
  return all;
}

std::optional<Fields> signedInUser() {
  const auto user = Tessly::User::LocalUser();
  if (!user) return std::nullopt;
  return Fields{{"uid", std::to_string(user->UserKey)}} + game();
}

void post(eREQUEST_PUSH_CATEGORY::Type kind, RequestCallback callback, const char* path, Fields form) {
  web::SendPostTessly({eREQUEST_CATEGORY::PUSH, kind, std::move(callback)},
                      TesslyInfoSettings::Instance().Server.push + path, std::move(form));
}

}  // namespace

TesslyNotice& TesslyNotice::Instance() { return instance; }

void TesslyNotice::DoReset() { instance = {}; }

engine::Pending TesslyNotice::GetUrgentNotice(RequestCallback callback) {
  return getNotice(Kind::URGENT, std::move(callback), "/urgent-notice/info");
}

engine::Pending TesslyNotice::GetNormalNotice(RequestCallback callback) {
  return getNotice(Kind::NORMAL, std::move(callback), "/notice/list", standing());
}

engine::Pending TesslyNotice::GetImageNotice(RequestCallback callback) {
  return getNotice(Kind::IMAGE, std::move(callback), "/image-notice/list",
                   standing() + Fields{{"uid", util::encryptedAccount()}});
}

engine::Pending TesslyNotice::GetBanner(RequestCallback callback) {
  return getNotice(Kind::BANNER, std::move(callback), "/banner/list");
}

engine::Pending TesslyNotice::GetEndingPopup(RequestCallback callback) {
  const Fields market{{"market", std::to_string(TesslyInfoSettings::TesslyWebApiPlatformMarket)}};
  return get({eREQUEST_CATEGORY::ENDING_POPUP, 0, std::move(callback)}, "/ending-popup/info",
             game() + market + locale());
}

void TesslyNotice::ResponseNotice(const REQUEST_DESC& requestDesc, const Json& root) {
  if (root["status"].toInt() == 0) return requestDesc.finish(false);
  const Json result = root["result"];
  if (requestDesc.subCategory == Kind::URGENT)
    UpdateUrgentNotice(result);
  else if (requestDesc.subCategory == Kind::NORMAL)
    UpdateNormalNotice(result);
  else if (requestDesc.subCategory == Kind::IMAGE)
    UpdateImageNotice(result);
  else if (requestDesc.subCategory == Kind::BANNER)
    UpdateBanner(result);
  else
    return engine::logError("tesslyNotice Response subCategory:" +
                            constantName(Kind::Type{requestDesc.subCategory}));
  requestDesc.finish(true);
}

void TesslyNotice::ResponseEndingPopup(const REQUEST_DESC& requestDesc, const Json& root) {
  lstEndingPopup_.clear();
  if (root["status"].toInt() == 0)
    return requestDesc.finish(root["error"]["errorCode"].toInt() == noEndingPopup);
  if (root["result"]["exists"].toInt() == 1) lstEndingPopup_.emplace_back(root["result"]["info"]);
  requestDesc.finish(true);
}

void TesslyNotice::UpdateUrgentNotice(const Json& result) {
  if (result["info"].size() == 0 && result["tessly_check"]["flag"].toInt() == 0) return ClearUrgentNotice();
  urgentNotice.emplace(result);
}

const EndingPopup_Info* TesslyNotice::GetEndingPopupInfo() const {
  if (lstEndingPopup_.empty()) return nullptr;
  return &lstEndingPopup_[engine::random::range(0, static_cast<int>(lstEndingPopup_.size()))];
}

void TesslyNotice::UpdateNormalNotice(const Json& result) {
  normalNotice.clear();
  for (const Json& notice : forThisPlatform(result, "notice"))
    if (const Json texts = Json::parse(notice["content"].text()); texts.isObject())
      normalNotice.emplace_back(notice).content = texts[TesslyHelper::NoticeLanguage()].text();
}

void TesslyNotice::UpdateImageNotice(const Json& result) {
  imageNotice.clear();
  for (const Json& notice : forThisPlatform(result, "imageNotice")) imageNotice.emplace_back(notice);
}

void TesslyNotice::UpdateBanner(const Json& result) {
  banner.clear();
  if (result["count"].toInt() == 0) return engine::logError("Banner is Nothing");
  for (const Json& one : result["banner"].elements()) banner.emplace_back(one);
}

void TesslyPush::SetTesslyPushToken(RequestCallback callback) {
  const auto user = signedInUser();
  if (!user) return;
  const auto token = Tessly::Message::GetPushToken();
  const Fields device{{"device", std::to_string(android)}, {"token", token ? token->Value : ""}};
  post(eREQUEST_PUSH_CATEGORY::SETTING_LOGIN, std::move(callback), "/token/setting",
       *user + device + locale());
}

void TesslyPush::AlarmOn(RequestCallback callback) {
  const auto user = signedInUser();
  if (!user) return engine::log("AlramOn - Null Tessly.LocalUser");
  engine::log("AlarmOn - SendBuf:" + web::formText(*user));
  post(eREQUEST_PUSH_CATEGORY::ALARM_ON, std::move(callback), "/token/alarmOn", *user);
}

void TesslyPush::AlarmOff(RequestCallback callback) {
  const auto user = signedInUser();
  if (!user) return engine::log("AlarmOff - Null Tessly.LocalUser");
  engine::log("AlarmOff - SendBuf:" + web::formText(*user));
  post(eREQUEST_PUSH_CATEGORY::ALARM_OFF, std::move(callback), "/token/alarmOff", *user);
}

void TesslyPush::Response(const REQUEST_DESC& requestDesc, const Json& root) {
  requestDesc.finish(root["status"].toInt() != 0);
}

}  // namespace Brevant
