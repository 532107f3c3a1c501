#include "platform/sdk/network_manager.h"

#include "engine/world.h"
#include "net/web/web_network_mgr.h"
#include "platform/sdk/platform_requests.h"

namespace PrivateTessly {

namespace {

using Outcome = TesslyNetworkResult<std::string>;
using TesslyErrorCode::CLIENT_ERROR_BASE;

constexpr int httpOk = 200;
engine::Ref<TesslyNetworkManager> instance;

Outcome readAnswer(const std::string& body) {
  TLog::Verbose("Response: " + web::masked(body));
  const Json root = Json::parse(body);
  if (!root.exists()) {
    const std::string problem = "the reply is no JSON";
    TLog::Error("DoWebRequest Exception, error: " + problem);
    return Outcome::GetFailResult(CLIENT_ERROR_BASE, problem);
  }
  if (!root["status"].exists()) return Outcome::GetSuccessResult(body);
  if (root["status"].toInt() != 0) return Outcome::GetSuccessResult(root["result"].write());
  return Outcome::GetFailResult(root["error"]["errorCode"].toInt(), root["error"]["errorType"].text());
}

Outcome readRefusal(const engine::Transfer& reply) {
  TLog::Verbose("Response : " + web::masked(reply.text()));
  const std::string wentWrong = "Something went wrong, and returned error: ";
  if (const Json root = Json::parse(reply.text()); root.exists() && !root["status"].exists()) {
    TLog::Error(wentWrong + "\n " + web::masked(reply.text()));
    return Outcome::GetFailResult(root["error"]["service_code"].toInt(), root["error"]["message"].text());
  }
  TLog::Error(wentWrong + reply.error() + " : \n request.response: " + std::to_string(-reply.status()));
  return Outcome::GetFailResult(-reply.status(), reply.error());
}

engine::Routine DoWebRequest(engine::Request request, TesslyNetworkManager::Callback callback) {
  const engine::Transfer reply = engine::Transfer::start(std::move(request));
  co_await reply;
  if (reply.status() == httpOk && reply.text().empty() && reply.error().empty()) co_return;
  const Outcome outcome = reply.status() == httpOk ? readAnswer(reply.text()) : readRefusal(reply);
  if (callback) callback(outcome);
}

}  // namespace

TesslyNetworkManager& TesslyNetworkManager::Instance() {
  if (!instance) {
    instance = &engine::Object::create(TAG).add<TesslyNetworkManager>();
    instance->object().keepAcrossScenes();
    TLog::Verbose(std::string(TAG) + " Has been created.");
  }
  return *instance;
}

void TesslyNetworkManager::SendGetMessage(std::string url, const Values& headers, const Values& parameters,
                                          Callback callback) {
  StartWebRequest(std::move(url), ContentType::DEFAULT, HttpMethod::GET, headers, parameters, {},
                  std::move(callback));
}

void TesslyNetworkManager::SendPostMessageWithJsonBody(std::string url, const Values& headers,
                                                       std::string jsonRequest, Callback callback) {
  StartWebRequest(std::move(url), ContentType::JSON, HttpMethod::POST, headers, {}, std::move(jsonRequest),
                  std::move(callback));
}

void TesslyNetworkManager::StartWebRequest(std::string url, ContentType contentType, HttpMethod httpmethod,
                                           const Values& headers, const Values& parameters,
                                           std::string jsonRequest, Callback callback) {
  engine::Request::Fields fields;
  for (const auto& [name, value] : parameters)
    fields.emplace_back(name, value.is_null() ? "" : Json(value).text());
  const std::string form = web::formText(fields);

  // Parameters and headers carry the player's tokens, so the log gets their names and no secret value.
  const bool posts = httpmethod == HttpMethod::POST;
  TLog::Verbose(posts ? "HttpMethod: POST" : "HttpMethod: GET");
  TLog::Verbose("Request url : " + url);
  if (!form.empty())
    TLog::Verbose("param : " + web::masked(Tessly::writePlainJson(parameters)));
  else if (posts && !jsonRequest.empty())
    TLog::Verbose("jsonParam : " + web::masked(jsonRequest));

  engine::Request request{.address = std::move(url), .budget = engine::webReply};
  if (posts) {
    request.method = engine::Request::Method::post;
    request.body = form.empty() ? std::move(jsonRequest) : form;
  } else if (!form.empty()) {
    request.address += "?" + form;
  }
  request.headers.emplace_back("Content-type", contentType == ContentType::JSON
                                                   ? "application/json;"
                                                   : "application/x-www-form-urlencoded");
  for (const auto& [name, value] : headers) {
    TLog::Verbose("header : " + std::string(name) + ", value : ***");
    if (value.is_string() || (value.is_int64() && std::in_range<int32_t>(value.get_int64())))
      request.headers.emplace_back(name, Json(value).text());
  }
  start(DoWebRequest(std::move(request), std::move(callback)));
}

}  // namespace PrivateTessly
