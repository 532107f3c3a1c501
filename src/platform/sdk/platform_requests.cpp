#include "platform/sdk/platform_requests.h"

#include "core/mlog.h"
#include "data/records/define.h"
#include "engine/world.h"
#include "net/game/network_manager.h"
#include "net/web/web_network_mgr.h"

void Brevant::REQUEST_DESC::finish(bool success) const {
  if (!functionCallback) return;
  functionCallback(success, success ? std::nullopt : std::optional(Tessly::Result(false, {}, "error")));
}

namespace web {

namespace {

using Tessly::Json;

std::map<int32_t, void (*)(const REQUEST_DESC&, const Json&)>& receivers() {
  static std::map<int32_t, void (*)(const REQUEST_DESC&, const Json&)> all;
  return all;
}

// Removes the secrets from an address or a form, for the log.
std::string withoutSecrets(std::string text) {
  for (size_t equals = text.find('='); equals != text.npos; equals = text.find('=', equals + 1)) {
    const size_t name = text.find_last_of("?&", equals) + 1, value = equals + 1;
    if (isSecret(std::string_view(text).substr(name, equals - name)))
      text.replace(value, text.find('&', value) - value, "***");
  }
  return text;
}

engine::Routine exchange(REQUEST_DESC requestDesc, engine::Request request, engine::Completion over) {
  const bool posts = request.method == engine::Request::Method::post;
  const std::string url = withoutSecrets(request.address), category = std::to_string(requestDesc.category);
  const double begun = engine::realTime();
  const engine::Transfer reply = co_await transfer(std::move(request), requestDesc.isLock);
  constexpr double noticeable = 3;  // seconds behind the overlay
  const bool isUsable = reply.error().empty() && Json::parse(reply.text()).isObject();
  if (!isUsable && requestDesc.isLock && engine::realTime() - begun > noticeable)
    NetworkManager::waitedInVain();
  engine::guarded("the receiver of a platform reply", [&] {
    if (reply.error().empty()) {
      MLog::Log((posts ? "POST Received " : "GET Received ") + category + " =  " + masked(reply.text()));
      OnResponseTessly(requestDesc, reply.text());
    } else if (reply.ending() != engine::Ending::nothingCame) {
      OnErrorTessly(requestDesc, reply.error());
    } else {
      const std::string what = posts ? "DoPostTessly url:" + url + " category:"
                                     : "DoGetTessly TimeOuted...url:" + url + "GetTessly category:";
      OnErrorTessly(requestDesc,
                    what + category + ", subCategory:" + std::to_string(requestDesc.subCategory));
    }
  });
  over.complete();
}

// The posts run here, so a soft restart, which destroys this component, ends them. Gets belong to nobody and
// go on.
struct Poster : engine::Component {
  static Poster& get() {
    static engine::Ref<Poster> poster;
    if (!poster) {
      poster = &engine::Object::create("TesslyPoster").add<Poster>();
      poster->object().keepAcrossScenes();
    }
    return *poster;
  }
};

engine::Pending begin(REQUEST_DESC requestDesc, engine::Request request) {
  const bool posts = request.method == engine::Request::Method::post;
  const engine::Completion over;
  engine::Routine routine = exchange(std::move(requestDesc), std::move(request), over);
  if (posts)
    Poster::get().start(std::move(routine));
  else
    engine::startFree(std::move(routine));
  return over;
}

}  // namespace

TesslyReceiver::TesslyReceiver(eREQUEST_CATEGORY::Type category,
                               void (*receive)(const REQUEST_DESC&, const Json&)) {
  receivers()[category] = receive;
}

engine::Pending SendGetTessly(REQUEST_DESC requestDesc, std::string url) {
  MLog::Log("SendGetTessly:" + withoutSecrets(url));
  return begin(std::move(requestDesc), {.address = std::move(url), .budget = engine::webReply});
}

engine::Pending SendPostTessly(REQUEST_DESC requestDesc, std::string url, engine::Request::Fields form) {
  MLog::Log("SendPostTessly:" + withoutSecrets(url) + " " + withoutSecrets(formText(form)));
  return begin(std::move(requestDesc), {.address = std::move(url),
                                        .budget = engine::webReply,
                                        .form = std::move(form),
                                        .method = engine::Request::Method::post});
}

void OnResponseTessly(const REQUEST_DESC& requestDesc, std::string_view i_szRecv) {
  const auto receiver = receivers().find(requestDesc.category);
  if (receiver == receivers().end()) return MLog::LogError("OnResponse Failed tesslyCategory : ");
  receiver->second(requestDesc, Json::parse(i_szRecv));
}

void OnErrorTessly(const REQUEST_DESC& requestDesc, std::string_view errorMsg) {
  boost::json::object reply{{"status", 0}};
  reply["error"] = {{"errorCode", CLIENT_DEVELOPER_ERROR_CODE::WebNetworkManager_Error_OnErrorTessly},
                    {"errorType", errorMsg}};
  OnResponseTessly(requestDesc, Tessly::writePlainJson(reply));
}

std::string formText(const engine::Request::Fields& form) {
  std::vector<std::string> pairs;
  for (const auto& [name, value] : form)
    pairs.push_back(engine::escapedField(name) + "=" + engine::escapedField(value));
  return Tessly::joined(pairs, "&");
}

}  // namespace web
