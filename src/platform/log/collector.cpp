/*
 * Builds usage records as JSON and posts them to the collection host. The event functions change
 * the shared settings in `own` or call `send`, which has `record` fill in the body from `own` at
 * that moment and lets the `Collector` component carry the request. The collector also counts play
 * time: a start sends 0 seconds, a tick about every second sends a part once 300 have passed, and
 * an end sends the rest. `Initialize` has to come first, since it creates the component.
 */
#include "platform/log/collector.h"

#include <ctime>
#include <filesystem>
#include <thread>

#include "core/deployment.h"
#include "core/program_state.h"
#include "engine/device.h"
#include "engine/files.h"
#include "engine/world.h"
#include "net/web/web_network_mgr.h"

namespace Brevant::CommonLog::BrevantCommonLogEtcHelper {

namespace {

constexpr int32_t reportEvery = 300;  // seconds of play
constexpr int32_t playAccessType = 2;
constexpr std::chrono::milliseconds longestWaitAtQuit{1000};

// Measures the play time, and carries the requests.
class Collector : public engine::Component {
 public:
  void accessStart();
  void accessEnd();
  engine::Routine post(engine::Request request);
  // While false, both `accessStart` and `accessEnd` do nothing but log, so a change of user
  // outside of play reports no time.
  bool reportsPlay = false;

 private:
  void paused(bool isPause) override;
  void quit() override;
  engine::Routine tick();

  // Kept here as well as in the routines, so that `quit` can still watch the requests when no
  // routine runs on.
  std::vector<engine::Transfer> underWay_;
  engine::RoutineHandle ticking_;
  bool isCounting_ = false;
  int32_t countedFrom_ = 0, countedTo_ = 0;  // the play that is not yet reported, in seconds since the start
};

struct Settings {
  bool IS_LIVE = true;
  int32_t GAME_ID = 0, GCODE = 0, MARKET_ID = 0, AUTH_TYPE_ID = 0;
  std::string GAME_BUILD_VERSION;
  std::optional<int32_t> MMP_TYPE, SECOND_MMP_TYPE;
  std::string MMP_ID, SECOND_MMP_ID;
  User user;
  engine::Ref<Collector> brevantCommonLogCollector;
} own;
const ProgramState forgotten{[] { own = {}; }};

int32_t secondsSinceStart() { return static_cast<int32_t>(engine::realTime()); }

std::string utcNow() {
  const std::time_t now = std::time(nullptr);
  std::tm parts{};
  char text[32];
  // The format gives 19 characters, which fit the 32, and the count that `strftime` returns sets
  // the string's length.
  return {text, std::strftime(text, sizeof text, "%Y-%m-%d %H:%M:%S", gmtime_r(&now, &parts))};
}

boost::json::value orNull(std::optional<int32_t> number) {
  return number ? boost::json::value(*number) : boost::json::value();
}

// Not a `web::transfer`: that ends with its routine, and the last record leaves when all routines end.
engine::Routine Collector::post(engine::Request request) {
  std::erase_if(underWay_, [](const engine::Transfer& earlier) { return earlier.done(); });
  // A copy, because later posts add to and erase from the vector while this routine waits.
  const engine::Transfer reply = underWay_.emplace_back(engine::Transfer::start(std::move(request)));
  co_await reply;
  engine::log(reply.status() == 200 ? "Success!!" + reply.text() : "Failed!!" + reply.error());
}

// The keys stand in the order in which the collection service has always had them.
boost::json::object record(LOG_SUB_ID kind, const boost::json::object& info) {
  // Access records alone name the user, server and level. The tests on this are spread out because
  // each key must be inserted at its place.
  const bool isAccess = kind == LOG_SUB_ID::ACCESS;
  boost::json::object made{
      {"logid", static_cast<int32_t>(LOG_ID::DW)}, {"subid", static_cast<int32_t>(kind)}, {"ip", ""}};
  if (isAccess) made["world_id"] = own.user.WORLD_ID;
  made["game_id"] = own.GAME_ID;
  if (isAccess) {
    made["server_name"] = own.user.GAME_SERVER_ID;
    made["auth_method_id"] = own.AUTH_TYPE_ID;
    made["auth_account_name"] = own.user.AUTH_USER_KEY;
    made["game_account_name"] = own.user.GAME_USER_KEY;
    made["game_sub_user_name"] = own.user.GAME_SUB_USER_KEY;
  }
  made["tessly_game_code"] = own.GCODE;
  made["game_build_version"] = own.GAME_BUILD_VERSION;
  made["market_id"] = own.MARKET_ID;
  made["os_id"] = static_cast<int32_t>(OS);
  made["os_version"] = engine::device::operatingSystem();
  made["device_id"] = GetDeviceUDID();
  made["device_model"] = engine::device::model();
  made["mmp_type"] = orNull(own.MMP_TYPE);
  if (isAccess) made["game_user_level"] = orNull(own.user.GAME_USER_LEVEL);
  made["tracker_account_id"] = own.MMP_TYPE ? own.MMP_ID : "null";
  made["third_party_mmp_id"] = own.SECOND_MMP_TYPE ? own.SECOND_MMP_ID : "null";
  made["ad_id"] = nullptr;
  // The event's own fields go between `ad_id` and `client_log_time`.
  for (const auto& [key, value] : info) made[key] = value;
  made["client_log_time"] = utcNow();
  made["log_sdk_version"] = BrevantCommonLog::BREVANT_COMMON_LOG_VERSION;
  made["app_id"] = nullptr;
  made["platform_device_type"] = static_cast<int32_t>(PLATFORM_DEVICE_TYPE);
  // Turns every text "null" into a JSON null: the two tracker ids from above, but also a user key
  // or step name that reads "null".
  for (auto& member : made)
    if (member.value() == "null") member.value() = nullptr;
  return made;
}

void send(LOG_SUB_ID kind, const boost::json::object& info) {
  const std::string host = deployment().text(own.IS_LIVE ? "TesslyTracker" : "TesslyTracker_QA");
  if (host.empty() || !own.brevantCommonLogCollector) return;
  boost::json::object body;
  body["logs"].emplace_array().push_back(record(kind, info));
  // A host entry may bring its own scheme; otherwise https is put before it.
  const std::string scheme = host.find("://") == host.npos ? "https://" : "";
  Collector& collector = *own.brevantCommonLogCollector;
  collector.start(collector.post({.address = scheme + host + "/collect/v2/logs",
                                  .budget = engine::receipt,
                                  .headers = {{"Content-Type", "application/json"}},
                                  .body = Tessly::writePlainJson(body)}));
}

void sendPlayed(int32_t seconds) {
  send(LOG_SUB_ID::ACCESS, {{"access_type_id", playAccessType}, {"play_seconds", seconds}});
}

// Going to the background ends the play. Coming back does not resume it: that takes a new
// `TrackerEventGamePlayStart`.
void Collector::paused(bool isPause) {
  if (!isPause) return;
  engine::log("BrevantCommonLog Background!");
  BrevantCommonLog::TrackerEventGamePlayEnd();
}

void Collector::quit() {
  engine::log("BrevantCommonLog Quit!");
  BrevantCommonLog::TrackerEventGamePlayEnd();
  // No frame follows that could end the requests, but their progress tells that the answer has come.
  const auto tooLate = std::chrono::steady_clock::now() + longestWaitAtQuit;
  const auto isOver = [](const engine::Transfer& one) { return one.done() || one.progress() > 0; };
  // Blocks the thread in steps of 5 ms, for about a second at most, and not at all when nothing is
  // under way.
  while (!std::ranges::all_of(underWay_, isOver) && std::chrono::steady_clock::now() < tooLate)
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
}

void Collector::accessStart() {
  if (!reportsPlay || isCounting_) return engine::log("already running");
  isCounting_ = true;
  countedFrom_ = secondsSinceStart();
  sendPlayed(0);
  ticking_ = start(tick());
}

void Collector::accessEnd() {
  if (!reportsPlay || !isCounting_) return engine::log("not running");
  // `countedTo_` moves only in `tick`. If no tick has come since the count began, it is not past
  // `countedFrom_` and there is nothing to send; otherwise the time since the last tick is left
  // out.
  if (countedTo_ > countedFrom_) sendPlayed(countedTo_ - countedFrom_);
  isCounting_ = false;
  ticking_.end();
}

engine::Routine Collector::tick() {
  while (true) {
    countedTo_ = secondsSinceStart();
    // Counted from 10, the tick at 310 sends 300 and goes on from 310. A late tick at 312 would
    // send 302, so no second is lost or sent twice.
    if (countedTo_ - countedFrom_ >= reportEvery) {
      sendPlayed(countedTo_ - countedFrom_);
      countedFrom_ = countedTo_;
    }
    co_await engine::seconds(1);
  }
}

}  // namespace

void Initialize(int32_t gameID, int32_t marketID, int32_t authTypeID, int32_t gCode,
                LOG_SERVER targetServer) {
  // A second call changes the settings but keeps the one component, and with it a running count.
  if (!own.brevantCommonLogCollector) {
    engine::Object& object = engine::Object::create("BrevantCommonLogEtc");
    object.keepAcrossScenes();
    own.brevantCommonLogCollector = &object.add<Collector>();
  }
  own.GAME_ID = gameID;
  own.MARKET_ID = marketID;
  own.AUTH_TYPE_ID = authTypeID;
  own.GCODE = gCode;
  own.IS_LIVE = targetServer == LOG_SERVER::LIVE;
}

void SetTracker(int32_t mmpType, std::string mmpID) {
  // Only an id that is not empty locks the pair: after (5, "") the call (1, "first") still
  // replaces both, and (2, "second") is then ignored.
  if (!own.MMP_ID.empty()) return;
  own.MMP_TYPE = mmpType;
  own.MMP_ID = std::move(mmpID);
}

void SetSecondTracker(int32_t mmpType, std::string mmpID) {
  own.SECOND_MMP_TYPE = mmpType;
  own.SECOND_MMP_ID = std::move(mmpID);
}

void SetGameBuildVersion(std::string gameBuildVersion) {
  own.GAME_BUILD_VERSION = std::move(gameBuildVersion);
}
std::string GetTrackerID() { return own.MMP_ID; }
std::optional<int32_t> GetMMPType() { return own.MMP_TYPE; }

std::string GetDeviceUDID() {
  // In the cloud the game runs on another device each time.
  if (MARKET{own.MARKET_ID} != MARKET::FACEBOOK_CLOUD) return engine::device::id();
  // The first cloud run saves its device's id, and later ones report that id, whatever device they
  // run on, as long as the file is there.
  if (std::string saved = WindowLocalSaveUtil::Load("udid"); !saved.empty()) return saved;
  engine::log("udid json empty");
  WindowLocalSaveUtil::Save("udid", engine::device::id());
  return engine::device::id();
}

void TrackerEventFunnelKpi(int32_t eventID, const std::string& eventName) {
  send(LOG_SUB_ID::FUNNEL, {{"step_id", eventID}, {"step_name", eventName}});
}

// `record` reads the user at the time of sending, so the old user's seconds must go out before the
// swap and the new user's start after it.
void TrackerEventChangeUserInfo(User user) {
  const auto collector = own.brevantCommonLogCollector;
  if (collector) collector->accessEnd();
  own.user = std::move(user);
  if (collector) collector->accessStart();
}

void TrackerEventGamePlayStart() {
  if (!own.brevantCommonLogCollector) return;
  // Set first, because `accessStart` refuses without it.
  own.brevantCommonLogCollector->reportsPlay = true;
  own.brevantCommonLogCollector->accessStart();
}

void TrackerEventGamePlayEnd() {
  if (!own.brevantCommonLogCollector) return;
  // Here the order is reversed: `accessEnd` sends the rest only while `reportsPlay` is set.
  own.brevantCommonLogCollector->accessEnd();
  own.brevantCommonLogCollector->reportsPlay = false;
}

void TrackerEventLogout() {
  // Comes before the user is cleared, so that the last record still names them.
  TrackerEventGamePlayEnd();
  own.user = {};
}

}  // namespace Brevant::CommonLog::BrevantCommonLogEtcHelper

namespace Brevant::CommonLog::WindowLocalSaveUtil {

namespace {
std::string path() { return engine::files::persistentData() + "/BrevantCommonLog.json"; }
}  // namespace

std::string Load(std::string_view key) {
  std::error_code ignored;
  if (!std::filesystem::exists(path(), ignored)) {
    engine::log("No such saveFile exists");
    return {};
  }
  // A failed read becomes an empty text, which is no JSON object and so leads to the removal
  // below.
  const auto file = engine::files::read(path()).value_or(std::vector<uint8_t>());
  const auto root = Tessly::Json::parse(std::string(file.begin(), file.end()));
  if (root.isObject()) return root[key].text();
  engine::log("JSON Parse Error : " + path());
  std::filesystem::remove(path(), ignored);
  return {};
}

// The object holds just this pair, so saving another key drops the earlier one.
void Save(std::string_view key, std::string_view value) {
  const std::string text = Tessly::writePlainJson(boost::json::object{{key, value}});
  std::string problem;
  if (!engine::files::write(path(), std::vector<uint8_t>(text.begin(), text.end()), &problem))
    engine::logError(problem);
}

}  // namespace Brevant::CommonLog::WindowLocalSaveUtil
