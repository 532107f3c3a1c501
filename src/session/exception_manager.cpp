#include "session/exception_manager.h"

#include <chrono>
#include <filesystem>

#include "app/game_global.h"
#include "core/dates.h"
#include "core/debug_console.h"
#include "core/file_util_ex.h"
#include "core/mlog.h"
#include "core/resource_manager.h"
#include "core/time_manager.h"
#include "engine/device.h"
#include "engine/transfer.h"
#include "engine/world.h"
#include "net/game/after_login.h"
#include "net/web/web_define_url.h"
#include "platform/sdk/info_settings.h"
#include "text/format.h"

namespace {

const std::string folder = "Exceptions", delimiter = "___";

constexpr const char* languageNames[] = {"LT_KOREAN", "LT_ENGLISH",    "LT_JAPANESE", "LT_CHINESE",
                                         "LT_TAIWAN", "LT_VIETNAMESE", "LT_THAI",     "LT_INDONESIAN",
                                         "LT_MALAY",  "LT_RUSSIAN",    "LT_INVALID"};
static_assert(std::size(languageNames) == ResourceManager::LANGUAGE_TYPE::LT_MAX + 1);

const net::AfterLogin deliver{net::LoginStep::crashReports, [](const P_GC_LOGIN_USER_INFO&) {
                                ExceptionManager& crashes = ExceptionManager::Instance();
                                crashes.Seq = std::to_string(global().account_Seq);
                                crashes.Nick = std::string_view(global().OwnerInfo.nickName);
                                crashes.ClearLogAfterSend = true;
                                crashes.SendLog();
                              }};

// Screens of the lobby are told by their controller, other scenes by their own name.
std::string sceneName(SceneKind scene) {
  const std::string_view controller = SceneFlow::GetSceneMessageName(scene);
  return controller.empty() ? engine::World::current().sceneName() : std::string(controller);
}

// The text, made fit to stand in a file's name.
std::string namePart(std::string_view text) {
  constexpr size_t longest = 90;
  std::string part(text.substr(0, longest));
  for (char& letter : part)
    if (letter < ' ' || letter > '~' || letter == ':' || letter == '/' || letter == '\\') letter = '.';
  return part;
}

// An exception in every frame must not fill the disk. At the limit a new file replaces one from the same
// place in the code, so that the reports of other places stay. False when there is one of this kind already.
bool makeRoomFor(const std::string& kind) {
  const std::vector<std::string> files = FileUtilEx::List(folder);
  if (files.size() < ExceptionManager::mostFiles) return true;
  const auto endingWith = [&](const std::string& end) {
    return std::ranges::find_if(files, [&](const std::string& name) { return name.ends_with(end); });
  };
  if (endingWith(kind) != files.end()) return false;
  const auto samePlace = endingWith(kind.substr(kind.rfind("_[")));
  FileUtilEx::Delete(folder + '/' + (samePlace == files.end() ? files.front() : *samePlace));
  return true;
}

// The log's last lines, and the scene that the player is in.
std::string latestLog() {
  std::string lines = "----------- log ----------\n";
  for (const std::string& line : MLog::LastLines()) lines += line + '\n';
  const engine::World& world = engine::World::current();
  return lines + text::format("[{0}:{1:.000}] CurrentScene:{2}\n", world.time.count, world.time.real,
                              sceneName(global().currentScene));
}

engine::Task<bool> DoSendWWWPost(std::string value, std::string forceURL) {
  const std::string url = forceURL.empty() ? WebDefineURL::ExceptionReportURL() : forceURL;
  MLog::Log("SendException to: " + url);
  const auto reply = engine::Transfer::start(
      {.address = url, .budget = engine::receipt, .form = {{"ExceptionValue", value}}});
  co_await reply;
  MLog::Log(reply.error().empty() ? "SendException success: " + url : "SendException fail: " + reply.error());
  co_return reply.error().empty();
}

}  // namespace

ExceptionManager& ExceptionManager::Instance() {
  static engine::Ref<ExceptionManager> instance;
  if (!instance) {
    auto& container = engine::Object::create("ExceptionManagerContainer");
    container.keepAcrossScenes();
    instance = container.add<ExceptionManager>();
    MLog::Log("ExceptionManager was created");
  }
  return *instance;
}

void ExceptionManager::created() {
  listener_ = engine::addLogListener(std::bind_front(&ExceptionManager::HandleLog, this));
  MLog::OnCriticalLog(std::bind_front(&ExceptionManager::WriteCriticalLog, this));
}

void ExceptionManager::destroyed() {
  engine::removeLogListener(listener_);
  MLog::OnCriticalLog({});
}

void ExceptionManager::HandleLog(const engine::LogEntry& entry) {
  DebugConsole::Instance().OnHandleEngineLog(entry);
  const size_t blank = entry.trace.find(' ');
  if (entry.kind != engine::LogKind::exception || blank == 0 || blank == entry.trace.npos) return;
  WriteLogFile(entry.text, entry.trace,
               "X_[" + namePart(entry.text) + "]_[" + namePart(entry.trace.substr(0, blank)) + ']');
}

void ExceptionManager::WriteCriticalLog(const std::string& log, const std::string& stackTrace) {
  DebugConsole::Instance().OnHandleEngineLog({log, stackTrace, engine::LogKind::exception});
  std::string place = stackTrace.substr(0, stackTrace.find(')') + 1);
  if (place.empty()) return;
  std::erase_if(place, [](char letter) { return letter == '<' || letter == '>'; });
  WriteLogFile(log, stackTrace,
               "C_[" + namePart(log.substr(log.find(']') + 1)) + "]_[" + namePart(place) + ']');
}

void ExceptionManager::WriteLogFile(const std::string& log, const std::string& stackTrace, std::string kind) {
  using namespace std::chrono;
  if (!makeRoomFor(kind)) return;
  const int64_t ticks =
      duration_cast<duration<int64_t, std::ratio<1, 10'000>>>(system_clock::now().time_since_epoch()).count();
  const CalendarTime now = TimeManager::ToCalendarTime(ticks / 10'000);
  const std::string date = data::dayText(ticks / 10'000);
  const auto& account = Brevant::TesslyInfoSettings::Instance().Account;
  std::string content = text::format(
      "OccurUTCTime: {0} {1:00}:{2:00}:{3:00}\nSeq: {4}\nNick: {5}\nDeviceID: {6}\nOS: {7}\nDeviceModel: "
      "{8}\n"
      "ResourceLangType: {9}\nTesslyMCC: {10}\n\n{11}\n{12}\n",
      date, now.hour, now.minute, now.second, Seq, Nick, account.udid, engine::device::operatingSystem(),
      engine::device::model(), languageNames[ResourceManager::LangType()], account.mcc, log, stackTrace);
  if (AppendDebugLog) content += latestLog();
  FileUtilEx::Write(content, text::format("{0}/{1}{2}{3}{2}{4:00}{5:00}{6:00}{7:0000}{2}{8}", folder, date,
                                          delimiter, BuildSetting::RevisionNum, now.hour, now.minute,
                                          now.second, ticks % 10'000, kind));
}

void ExceptionManager::ClearLog() { FileUtilEx::DeleteAll(folder); }

void ExceptionManager::SendLog(SendFinishCb sendFinishCb, std::string forceURL) {
  start(DoSendLog(std::move(sendFinishCb), std::move(forceURL)));
}

engine::Routine ExceptionManager::DoSendLog(SendFinishCb sendFinishCb, std::string forceURL) {
  co_await engine::until([this] { return !isWork_; });
  if (std::error_code none; !std::filesystem::exists(FileUtilEx::PathForDocumentsFile(folder), none))
    co_return;
  const std::vector<std::string> files = FileUtilEx::List(folder);
  isWork_ = true;
  MLog::Log("FileCount:" + std::to_string(files.size()));
  std::map<std::string, bool> delivered;  // by kind: each kind is sent once
  for (const std::string& name : files) {
    const std::string path = folder + '/' + name, kind = name.substr(name.rfind(delimiter) + 1);
    const auto content = FileUtilEx::Read(path);
    if (!content) {
      MLog::LogError("Invalid file: " + path);
      continue;
    }
    const bool saysNothing = content->size() <= 4;
    if (!saysNothing && !delivered.contains(kind)) {
      if (delivered.size() == _maxSendNum) continue;
      delivered[kind] = co_await DoSendWWWPost(name + delimiter + *content, forceURL);
    }
    if (ClearLogAfterSend && (saysNothing || delivered[kind])) FileUtilEx::Delete(path);
  }
  isWork_ = false;
  if (sendFinishCb) sendFinishCb();
}
