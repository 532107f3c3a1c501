#include "net/web/web_network_mgr.h"

#include <boost/json/serialize.hpp>

#include "core/build_setting.h"
#include "core/game_state.h"
#include "core/mlog.h"
#include "core/pauses.h"
#include "core/time_manager.h"
#include "data/records/names.h"
#include "engine/flag_text.h"
#include "engine/world.h"
#include "net/game/network_manager.h"
#include "net/web/reply_json.h"
#include "text/text_of.h"

namespace web {

// What the game has asked by itself and doesn't know yet. Whoever asks it again takes it over, with its pauses, so that
// an older answer never follows a newer one.
struct OwnQuestion {
  ServerType::Type service;
  SendType::Type name;
  Fields fields;
  std::string json;
  const std::type_info* store;

  int turns = 0;
  Pauses pauses{5, 3600};
  double againAt = 0, failedAt = 0;  // in seconds of real time
  bool isFailureTold = false;
  bool isLost = false;    // the service could not be reached, or has said nothing
  bool isUrgent = false;  // if the request that is under way fails, too
  std::shared_ptr<net::Questions::Mark> mark = {};

  void hurry(double at) {
    if (againAt <= engine::realTime())
      isUrgent = true;
    else
      againAt = std::min(againAt, at);
  }
};

namespace {

using engine::Cause;
using engine::Routine;
using engine::Transfer;
using AnyOutcome = Outcome<BaseReceivePacket>;

constexpr const char* hidden = "****";

struct NoDisplay final : Display {
} noDisplay;
constinit Display* display = &noDisplay;
constinit UseFakeServer::Make (*fakeServer)(SendType::Type, const Fields&) = nullptr;
constinit int underWay = 0;

// Calls its action however its routine ends.
class AtEnd {
 public:
  explicit AtEnd(std::function<void()> action) : action_(std::move(action)) {}
  AtEnd(const AtEnd&) = delete;
  ~AtEnd() {
    if (action_) engine::guarded("the end of a web request", action_);
  }

 private:
  std::function<void()> action_;
};

// A reply without any entry, amount or text.
bool bringsNothing(const boost::json::value& reply) {
  const auto isLeftOut = [](const auto& field) {
    const boost::json::value& value = field.value();
    return field.key() == "result" || data::isNothing(value) ||
           (value.is_number() && value.template to_number<double>() <= 0);
  };
  const boost::json::object* fields = reply.if_object();
  return fields ? std::ranges::all_of(*fields, isLeftOut) : data::isNothing(reply);
}

// Scattered, because other players' questions wait for the same service.
float soon() { return engine::random::range(0.5F, 5.F); }

Display& displayFor(const PacketWrapper& pw) { return pw.isQuiet ? noDisplay : *display; }

std::shared_ptr<void> overlayIf(bool isLock) { return isLock ? display->showWait() : nullptr; }

void mask(boost::json::value& value) {
  if (auto* list = value.if_array()) std::ranges::for_each(*list, mask);
  if (auto* object = value.if_object())
    for (auto& entry : *object) {
      if (isSecret(entry.key()))
        entry.value() = hidden;
      else
        mask(entry.value());
    }
}

std::string query(const Fields& fields, bool forLog) {
  std::string text = "?";
  for (const auto& [name, value] : fields)
    text += engine::escapedField(name) + '=' +
            (forLog && isSecret(name) ? hidden : engine::escapedField(value)) + '&';
  return text;
}

engine::Request formPost(const std::string& url, Fields fields) {
  std::string line = "[WebPacketSend::" + url + "]\n";
  for (const auto& [name, value] : fields) line += name + " : " + (isSecret(name) ? hidden : value) + '\n';
  MLog::Log(line);
  if (fields.empty()) fields.emplace_back("temp", "0");
  return {.address = url, .budget = engine::webReply, .form = std::move(fields)};
}

engine::Request get(const std::string& url, Fields fields, bool isRestricted) {
  fields.emplace_back("_DevServerRestricted", engine::flagText(isRestricted));
  MLog::Log("URL: " + url + query(fields, true));
  return {.address = url + query(fields, false), .budget = engine::webReply};
}

engine::Request jsonPost(const std::string& url, const std::string& json) {
  MLog::Log("[WebPacketSend::" + url + "]\n" + masked(json) + '\n');
  return {.address = url,
          .budget = engine::webReply,
          .headers = {{"Content-Type", "application/json"}},
          .body = json};
}

engine::Request requestFor(const PacketWrapper& pw, const std::string& url) {
  const BaseSendPacket& packet = pw.SendPacket;
  if (packet.serverType == ServerType::MiddleWareServer) return jsonPost(url, pw.json);
  if (packet._isGetMethod) return get(url, pw.fields, packet.DevServerRestricted);
  return formPost(url, pw.fields);
}

// Each request under way is a routine of this component, so it ends when the component is destroyed.
class WebNetworkMgr : public engine::Component {
 public:
  static WebNetworkMgr& instance();
  void retire();

  bool spares(const PacketWrapper& pw) const;
  void follow(PacketWrapper& pw);
  Routine send(PacketWrapper pw, std::string url, bool isSpared);
  Routine fake(PacketWrapper pw, UseFakeServer::Make make);
  void askWhatFailed();

 private:
  Routine sendAgain(PacketWrapper pw);
  bool isDue(OwnQuestion& question);
  void hasSpoken(ServerType::Type service);
  void OnResponseWeb(const PacketWrapper& pw, const std::string& received);
  void OnErrorWeb(const PacketWrapper& pw, const std::string& errorMsg, WWW_ERROR_CODE::Type code);
  void finish(const PacketWrapper& pw, const AnyOutcome& outcome);
  void finishWithNothing(const PacketWrapper& pw, const AnyOutcome& outcome);
  static AnyOutcome ExtractPacket(const PacketWrapper& pw, data::JsonNode root, std::string_view text);
  static void tellNotReached(const PacketWrapper& pw);

  std::vector<std::shared_ptr<OwnQuestion>> questions_;
  struct Outage {
    Pauses pauses{5, 1800};
    double againAt = 0;  // in seconds of real time
  };
  std::map<ServerType::Type, Outage> outages_;
  std::map<SendType::Type, int64_t> saidNothingAt_;    // by the servers' clock
  std::map<ServerType::Type, double> waitedInVainAt_;  // behind the overlay, in seconds of real time
  bool retired_ = false;
};
const engine::ComponentClass<WebNetworkMgr> registered{"WebNetworkMgr"};

struct Current {
  engine::Ref<WebNetworkMgr> manager;
  ~Current() {
    if (manager) manager->retire();
  }
};

WebNetworkMgr& WebNetworkMgr::instance() {
  auto& manager = gameState<Current>().manager;
  if (!manager || manager->retired_) {
    auto& object = engine::Object::create("WebNetworkMgr");
    object.keepAcrossScenes();
    manager = object.add<WebNetworkMgr>();
  }
  return *manager;
}

// The object goes only at the end of the frame. A reply that comes before must not reach the new state.
void WebNetworkMgr::retire() {
  retired_ = true;
  object().destroy();
}

Routine WebNetworkMgr::send(PacketWrapper pw, std::string url, bool isSpared) {
  const AtEnd ended(pw.ended);
  const BaseSendPacket& packet = pw.SendPacket;
  const bool isMiddleWare = packet.serverType == ServerType::MiddleWareServer;
  if (packet._isGetMethod) pw.isLock = false;
  const double begun = engine::realTime();
  engine::Request request = requestFor(pw, url);
  request.isQuestion = purposeOf(packet.sendType) == Purpose::record;
  const Transfer reply = co_await transfer(std::move(request), pw.isLock);
  if (retired_) co_return;
  if (reply.ending() == engine::Ending::nothingCame) {
    const bool hasHung = engine::realTime() - begun >= _timeOutSeconds / 2;
    if (hasHung && (pw.isLock || isSpared)) waitedInVainAt_[packet.serverType] = engine::realTime();
    const bool namesUrl = !isMiddleWare && !packet._isGetMethod;
    co_return OnErrorWeb(pw, namesUrl ? "TimeOut url: " + url : "TimeOut", WWW_ERROR_CODE::TIME_OUT);
  }
  const std::string name = constantName(packet.sendType);
  const std::string error = isMiddleWare && reply.text().empty() ? "empty response" : reply.error();
  if (!error.empty()) {
    MLog::Log("[WebPacketReceive::Error::" + name + ':' + url + "]\n" + error);
    if (reply.ending() ==
        engine::Ending::tooLong) {  // the service itself is well, and would send as much again
      if (pw.isLock) displayFor(pw).showToast(text::of("web_too_long"));
      finish(pw, {});
      if (pw.question) {
        std::erase(questions_, pw.question);
        ++pw.question->turns;
      }
      co_return;
    }
    co_return OnErrorWeb(pw, error, GetWWWErrorCode(error));
  }
  MLog::Log("[WebPacketReceive::" + name + '\n' + masked(reply.text()));
  OnResponseWeb(pw, reply.text());
}

Routine WebNetworkMgr::fake(PacketWrapper pw, UseFakeServer::Make make) {
  const AtEnd ended(pw.ended);
  // A GET holds the input here, though it never does when it is really sent.
  const std::shared_ptr<void> overlay = overlayIf(pw.isLock || pw.SendPacket._isGetMethod);
  co_await engine::nextFrame();
  co_await engine::seconds(1);
  if (retired_) co_return;
  const std::string text = make();
  AnyOutcome outcome = ExtractPacket(pw, data::readJson(text, data::largeJson), text);
  outcome.Success = outcome.ReceivePacket != nullptr;
  pw.FinishCb(outcome);
}

// Some screens ask for one record after the other. While a service hangs, the player waits for the first only.
bool WebNetworkMgr::spares(const PacketWrapper& pw) const {
  constexpr double atOnce = 0.5;  // sooner than anybody has tapped again
  const auto last = waitedInVainAt_.find(pw.SendPacket.serverType);
  const bool comesAtOnce = last != waitedInVainAt_.end() && engine::realTime() - last->second < atOnce;
  return pw.isLock && comesAtOnce && purposeOf(pw.SendPacket.sendType) == Purpose::record;
}

// The player is told of what they have asked for, and asks again.
void WebNetworkMgr::follow(PacketWrapper& pw) {
  if (pw.isRepeat || pw.store == nullptr || purposeOf(pw.SendPacket.sendType) != Purpose::record) return;
  const BaseSendPacket& packet = pw.SendPacket;
  const bool isPlayers = pw.cause == Cause::player;
  if (pw.cause == Cause::again) pw.isLock = false;
  std::erase_if(questions_, [&](const std::shared_ptr<OwnQuestion>& one) {
    if (one->name != packet.sendType || *one->store != *pw.store) return false;
    const bool isSame = one->fields == pw.fields && one->json == pw.json;
    if (isSame) pw.question = one;
    // Of another season or guild, say. But each player is asked for by themselves.
    const bool isOutdated = !isSame && one->isFailureTold && packet.sendType != SendType::GetUsersInfo;
    if (isOutdated) ++one->turns;
    return isOutdated;
  });
  if (!pw.question && isPlayers) return;
  if (!pw.question)
    pw.question = questions_.emplace_back(
        new OwnQuestion{packet.serverType, packet.sendType, pw.fields, pw.json, pw.store});
  if (auto mark = net::Questions::begin()) pw.question->mark = std::move(mark);
  pw.turn = ++pw.question->turns;
  pw.isQuiet = pw.question->isFailureTold && !isPlayers && !pw.isLock;
}

void WebNetworkMgr::finish(const PacketWrapper& pw, const AnyOutcome& outcome) {
  const engine::Because why(pw.cause == Cause::again ? Cause::again : Cause::program);
  if (!pw.question) return pw.FinishCb(outcome);
  OwnQuestion& question = *pw.question;
  const auto isLatest = [&] { return pw.turn == question.turns; };
  if (pw.isRepeat && !isLatest()) return;
  if (outcome && isLatest()) std::erase(questions_, pw.question);
  if (outcome && question.mark) question.mark->isAnswered = true;
  if (outcome || !pw.isRepeat) pw.FinishCb(outcome);
  if (outcome && pw.isRepeat) display->hasCaughtUp();
  if (outcome || !isLatest()) return;
  question.isFailureTold = true;
  question.isLost = !outcome.ReceivePacket;
  // A refusal that lasts is an answer, too, such as "not a guild member".
  if (outcome.ReceivePacket && question.pauses.areLong() && !net::Questions::isKept(question.mark))
    std::erase(questions_, pw.question);
  else if (!retired_)
    start(sendAgain(pw));
}

Routine WebNetworkMgr::sendAgain(PacketWrapper pw) {
  OwnQuestion& question = *pw.question;
  question.failedAt = engine::realTime();
  question.againAt =
      question.failedAt + (std::exchange(question.isUrgent, false) ? soon() : question.pauses.next());
  const auto isOver = [&] { return retired_ || pw.turn != question.turns; };
  co_await engine::until([&] { return isOver() || isDue(question); });
  if (isOver()) co_return;
  pw.isRepeat = pw.isQuiet = true;
  pw.isLock = false;
  pw.cause = Cause::again;
  web::start(std::move(pw));
}

// A service that is down is tried with one question at a time.
bool WebNetworkMgr::isDue(OwnQuestion& question) {
  const double now = engine::realTime();
  if (now < question.againAt) return false;
  if (!question.isLost) return true;
  Outage& outage = outages_[question.service];
  if (now < outage.againAt) {
    question.againAt = outage.againAt;
    return false;
  }
  outage.againAt = now + outage.pauses.next();
  return true;
}

// What a service was asked in vain doesn't wait for its long pause once it is back.
void WebNetworkMgr::hasSpoken(ServerType::Type service) {
  outages_.erase(service);
  for (const auto& question : questions_) {
    if (question->service != service || !std::exchange(question->isLost, false)) continue;
    question->hurry(engine::realTime() + soon());
  }
}

// The player may be waiting for it. Who looks through many screens doesn't ask at each of them.
void WebNetworkMgr::askWhatFailed() {
  constexpr double rest = 5;
  for (const auto& question : questions_)
    if (std::exchange(question->isLost, false))
      question->hurry(std::max(engine::realTime(), question->failedAt + rest));
}

void WebNetworkMgr::OnResponseWeb(const PacketWrapper& pw, const std::string& received) {
  hasSpoken(pw.SendPacket.serverType);
  boost::json::value root = data::readJson(received, replyJson);
  data::makeNamesPlain(root);
  // One service sends a bare list, in which there is no result to look at.
  const bool isList = root.is_array() && pw.SendPacket.sendType == SendType::membership_missions;
  if (!root.is_object() && !isList)
    return OnErrorWeb(pw, "the reply is no JSON object", WWW_ERROR_CODE::UNKNOWN);
  if (!isList && data::JsonNode(root)["result"].toInt() == ResultType::NEED_TO_CLIENT_TERMINATE)
    return display->showRestartPopup();
  const AnyOutcome outcome = ExtractPacket(pw, root, received);
  if (outcome && bringsNothing(root))
    finishWithNothing(pw, outcome);
  else
    finish(pw, outcome);
}

// "None" may be the word of a service that is a little behind. So it is asked for once more, and then believed for the
// rest of the day.
void WebNetworkMgr::finishWithNothing(const PacketWrapper& pw, const AnyOutcome& outcome) {
  finish(pw, outcome);
  if (!pw.question || pw.turn != pw.question->turns || pw.question->mark) return;
  if (std::exchange(saidNothingAt_[pw.SendPacket.sendType], now()) >= TimeManager::NowDayTime()) return;
  questions_.push_back(pw.question);
  pw.question->pauses = Pauses{60, 3600};
  start(sendAgain(pw));
}

void WebNetworkMgr::OnErrorWeb(const PacketWrapper& pw, const std::string& errorMsg,
                               WWW_ERROR_CODE::Type code) {
  const ServerType::Type server = pw.SendPacket.serverType;
  MLog::LogWarning(constantName(server) + " is Dead(" + constantName(pw.SendPacket.sendType) + ")\n" +
                   errorMsg);
  tellNotReached(pw);
  if (server == ServerType::GuildServer) displayFor(pw).ShowWWWErrorPopupForGuild(code);
  finish(pw, {._wwwErrorCode = code, .ReceivePacket = nullptr});
  // The guild's screens can't be used without these two services, so the player is led out of them.
  if (server == ServerType::GuildServer || server == ServerType::FriendServer)
    displayFor(pw).ShowWWWErrorPopupForGuild(WWW_ERROR_CODE::TIME_OUT);
}

void WebNetworkMgr::tellNotReached(const PacketWrapper& pw) {
  if (pw.isLock && !pw.SendPacket.tellsOwnFailure)
    displayFor(pw).showNotReached(purposeOf(pw.SendPacket.sendType) == Purpose::change);
}

AnyOutcome WebNetworkMgr::ExtractPacket(const PacketWrapper& pw, data::JsonNode root, std::string_view text) {
  const std::shared_ptr<BaseReceivePacket> reply(pw.makeReply());
  try {
    reply->JsonToPacket(root);
    reply->RawTextToPacket(text);
  } catch (const std::exception& error) {
    MLog::LogError(pw.replyName + " Json extract failed. " + error.what());
    tellNotReached(pw);
    return {};
  }
  if (pw.SendPacket.serverType == ServerType::NuboServer) return {.ReceivePacket = reply};
  if (reply->result != ResultType::OK) {
    MLog::LogWarning(pw.replyName + " Error code : " + std::to_string(reply->result));
    if (!reply->isNoShowErrorLog) displayFor(pw).ShowErrorPopup(pw.replyName, reply->result);
  }
  return {.Success = reply->result == ResultType::OK, .ReceivePacket = reply};
}

void startFake(PacketWrapper pw) {
  const SendType::Type name = pw.SendPacket.sendType;
  auto make = fakeServer ? fakeServer(name, pw.fields) : nullptr;
  if (!make) {
    MLog::LogWarning("FakeServer:invalid send type: " + constantName(name));
    return pw.FinishCb({});
  }
  WebNetworkMgr& manager = WebNetworkMgr::instance();
  manager.start(manager.fake(std::move(pw), std::move(make)));
}

}  // namespace

void start(PacketWrapper pw) {
  const BaseSendPacket& packet = pw.SendPacket;
  const bool isMiddleWare = packet.serverType == ServerType::MiddleWareServer;
  if (packet.UseFakeServer && !isMiddleWare) return startFake(std::move(pw));

  const bool isReleasePhone =
      BuildSetting::WebConnectType == BuildSetting::ConnectType::RELEASE && BuildSetting::isPhonePlayer;
  if (packet.DevServerRestricted && !isReleasePhone && !isMiddleWare && !packet._isGetMethod) {
    display->showToast("Not available packet: " + constantName(packet.sendType));
    return pw.FinishCb({});
  }
  const std::string url = GetSendURL(packet);
  if (!url.starts_with("http")) {
    const bool isLeftOut = packet.serverType == ServerType::NuboServer && url.starts_with('/');
    if (!isLeftOut)
      MLog::LogError((packet._isGetMethod ? "LoginServer - GetWeb. URL is Invalid!! url:"
                                          : "PostWeb. URL is Invalid!! url:") +
                     url);
    return pw.FinishCb({});
  }
  WebNetworkMgr& manager = WebNetworkMgr::instance();
  const bool isSpared = manager.spares(pw);
  if (isSpared) pw.isLock = false;
  manager.follow(pw);
  manager.start(manager.send(std::move(pw), url, isSpared));
}

engine::Task<Transfer> transfer(engine::Request request, bool isLock) {
  request.patience = _timeOutSeconds;
  const std::shared_ptr<void> overlay = overlayIf(isLock);
  const Transfer reply = Transfer::start(std::move(request));
  ++underWay;
  const AtEnd stop([reply] {
    --underWay;
    reply.cancel();
  });
  // Those that end in the same frame go on in the order of their requests.
  co_await engine::until([&] { return reply.done(); });
  co_return reply;
}

void askWhatFailed() {
  if (NetworkManager::exists()) NetworkManager::Instance().askWhatFailed();
  if (const auto manager = gameState<Current>().manager) manager->askWhatFailed();
}

int transfersUnderWay() { return underWay; }

void DoReset() {
  if (const auto manager = gameState<Current>().manager) manager->retire();
}

WWW_ERROR_CODE::Type GetWWWErrorCode(std::string_view errorText) {
  if (errorText.empty()) return WWW_ERROR_CODE::OK;
  return errorText == "couldn't connect to host" ? WWW_ERROR_CODE::SERVER_DOWNED : WWW_ERROR_CODE::UNKNOWN;
}

bool isSecret(std::string_view key) {
  std::string plain;
  for (const unsigned char letter : key)
    if (letter != '_') plain += static_cast<char>(std::tolower(letter));
  return plain.ends_with("token") || plain.ends_with("secret") || plain.ends_with("paymentkey") ||
         plain == "authkey" || plain == "authdata" || plain == "checksum";
}

std::string masked(std::string_view replyText) {
  constexpr size_t longest = 100'000;  // a longer one takes a while to read, and the log cuts it off
  if (replyText.size() > longest) return std::to_string(replyText.size()) + " bytes";
  boost::json::value root = data::readJson(replyText, data::largeJson);
  if (root.is_null()) return std::to_string(replyText.size()) + " bytes that are no JSON";
  mask(root);
  return boost::json::serialize(root);
}

UseDisplay::UseDisplay(Display& used) { display = &used; }
UseFakeServer::UseFakeServer(Make (*find)(SendType::Type, const Fields&)) { fakeServer = find; }

}  // namespace web
