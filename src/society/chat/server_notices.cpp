// What the operators tell the players while the game runs, among it that the game's content has changed.
#include "app/bundle_change.h"
#include "app/device_checks.h"
#include "app/game_global.h"
#include "app/journey.h"
#include "app/patch_version.h"
#include "core/dates.h"
#include "core/language.h"
#include "core/last_error.h"
#include "core/mlog.h"
#include "core/time_manager.h"
#include "data/records/converted.h"
#include "data/records/received_json.h"
#include "engine/text_parts.h"
#include "net/game/wire.h"
#include "net/messages/lobby.h"
#include "net/web/web_define_url.h"
#include "net/web/web_network_mgr.h"
#include "platform/front/notice_args.h"
#include "platform/sdk/tessly_helper.h"
#include "rules/chat_line.h"
#include "society/chat/chat_manager.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/bundle_notice.h"
#include "ui/chat_window.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

bool HasNoticeLangType(data::JsonNode node) {
  const auto isFor = [node](std::string_view language) { return node[language].toInt() == 1; };
  return isFor(TesslyHelper::NoticeLanguage()) ||
         std::ranges::none_of(Language::all(), isFor, &Language::inNotices);
}

// Whether a notice is for this store. `market` has codes between commas. The first must be a number; others
// that are none are skipped.
bool isForMarket(std::string_view market) {
  static constexpr int64_t every = 0, own = 1;
  const std::vector<std::string_view> codes = engine::filledParts(market, ",");
  const auto first = data::integer(codes.at(0));
  if (!first) throw std::invalid_argument("no market: " + std::string(market));
  return first == every ||
         std::ranges::any_of(codes, [](std::string_view code) { return data::integer(code) == own; });
}

// "local|2026-06-17 12:00:00" or "utc|12:00": the time by the device's clock, told as it stands or turned into
// UTC. Only the time of day is told.
std::string ParseNoticeChatArg(const std::string& arg) {
  const size_t bar = arg.find('|');
  if (bar == arg.npos || arg.find('|', bar + 1) != arg.npos) return arg;
  const std::string kind = arg.substr(0, bar);
  if (kind != "utc" && kind != "local") return arg;
  const std::string told = arg.substr(bar + 1);
  std::optional<int64_t> time = data::utcSeconds(told);
  if (!time && told.find(':') != told.npos) time = data::utcSeconds("2000-01-01 " + told);
  if (!time) throw std::invalid_argument("no time: " + arg);
  if (kind == "utc") *time -= TimeManager::GetLocalDateDiffMinutesUTC() * TimeManager::MIN_SEC;
  const CalendarTime clock = TimeManager::ToCalendarTime(*time);
  return text::format("{0:00}:{1:00}", clock.hour, clock.minute);
}

std::string MakeNoticeText(data::JsonNode node, const std::string& key) {
  std::array<std::string, 4> args;
  std::array<text::Value, 4> values;
  for (int i = 0; i < 4; ++i) {
    const data::JsonNode arg = node["arg" + std::to_string(i + 1)];
    if (!arg.exists() || arg.isNull()) continue;
    args[i] = ParseNoticeChatArg(arg.toText());
    values[i] = args[i];
  }
  return strings().GetSpecialString(key, values[0], values[1], values[2], values[3]);
}

// Compares with what the version server says now, and with what the device has stored.
bool isChanged(const std::string& record) {
  const auto announced = util::announcedPatchVersion(record);
  return (announced && *announced != global().patch_version) ||
         util::GetSavedPatchVersion() != util::GetPatchVersion();
}

engine::Routine BundleChangeCheck(std::string msg) {
  const engine::Transfer reply =
      co_await web::transfer({.address = WebDefineURL::VersionServerURL(), .budget = engine::webReply});
  if (!reply.error().empty()) {
    MLog::LogWarning("The version server does not answer: " + reply.error());
    if (reply.ending() == engine::Ending::nothingCame)
      util::SetLastError(CLIENT_ERROR_CODE::CL_CHECK_BUNDLE_VERSION_TIME_OUT);
    co_return;
  }
  const std::string record = util::plainVersionReply(reply.text());
  if (record.empty()) co_return MLog::LogError("The version server's record cannot be read.");
  bundleChange()._changeBundlePopupMsg = std::move(msg);
  bundleChange()._isChangedBundle = isChanged(record);
  ShowBundleChangePopup();
}

struct RunningCheck {
  ~RunningCheck() { check.end(); }
  engine::RoutineHandle check;
};

// The popup shows the finished text, or without one the text with this key.
void checkBundle(const std::string& finished, const std::string& key) {
  std::string msg = finished;
  if (msg.empty()) msg = text::of(strings().IsStringKeyValid(key) ? key : "BundlePatch_Default");
  engine::RoutineHandle& check = gameState<RunningCheck>().check;
  check.end();
  check = engine::startFree(BundleChangeCheck(std::move(msg)), "BundleChangeCheck");
}

// A loading screen would hide it, and the scene that is left takes it away.
engine::Routine showOnceLoaded(std::string notice, bool isPersonal, std::string type) {
  co_await engine::until([] { return !journey().loadingScreen; });
  if (!global().isInMatch()) {
    const std::string line = gamesLine(strings().GetSpecialString("Chat_Type_Notice_ID", notice));
    if (ChatWindow* const chat = ChatWindow::current()) chat->AddChat(line);
    UpdateHudChat(line);
  }
  PopupManager::ShowPopupEx({.popupType = PopupType::REALTIME_NOTICE,
                             .arg = RealtimeNoticeArg{(isPersonal ? "★" : "") + notice, type},
                             .isLock = false,
                             .alwaysOnTop = true});
}

void read(data::JsonNode node) {
  const int64_t uid = node["uid"].toLong();
  if (uid >= 1 && !global().IsOwner(uid)) return;
  if (!HasNoticeLangType(node) || !isForMarket(node["market"].toText())) return;
  const std::string key = node.textAt("key"), finished = node.textAt("rare");
  if (node["mode"].toText() == "bundle") return checkBundle(finished, key);
  if (key.empty() && finished.empty()) return MLog::LogError("OnNoticeChat failed. key and rare both null");
  if (!key.empty() && !strings().IsStringKeyValid(key))
    return MLog::LogError("OnNoticeChat failed. There is no text " + key);
  engine::startFree(
      showOnceLoaded(key.empty() ? finished : MakeNoticeText(node, key), uid >= 1, node.textAt("type")),
      "showOnceLoaded");
}

const net::OnMessage OnNoticeChat{[](const P_GC_NOTICE_CHAT& notice) {
  const std::string jsonString = notice.chatData.c_str();
  MLog::Log(jsonString);
  try {
    const boost::json::value root = data::readJson(jsonString, data::smallJson);
    if (!root.is_object()) throw data::JsonError("no object");
    read(root);
  } catch (const std::exception& ex) {
    MLog::LogError(text::format("OnNoticeChat Exception: ex:{0}, jsonString:{1}", ex.what(), jsonString));
  }
}};

}  // namespace
