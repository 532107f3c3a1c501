#include "start/login/login.h"

#include <boost/json/parse.hpp>
#include <charconv>

#include "app/game_global.h"
#include "core/last_error.h"
#include "core/mlog.h"
#include "engine/world.h"
#include "net/game/network_manager.h"
#include "net/web/web_network_mgr.h"
#include "session/disconnect.h"

using Stage = LoginState::Stage;

namespace {

std::string textAt(const boost::json::object& reply, std::string_view name) {
  const boost::json::value* value = reply.if_contains(name);
  if (value && value->is_string()) return std::string(value->get_string());
  return value && value->is_int64() ? std::to_string(value->get_int64()) : "";
}

// The service writes some numbers as texts.
template <class Number>
std::optional<Number> numberAt(const boost::json::object& reply, std::string_view name) {
  const std::string text = textAt(reply, name);
  Number number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
  return number;
}

LoginResult failure(LoginResult::Outcome outcome, int32_t lastError, const std::string& why,
                    int32_t result = 0) {
  MLog::LogWarning(why);
  util::SetLastError(lastError);
  loginState().stage = Stage::none;
  return {outcome, result};
}

// None when the reply admits the player.
std::optional<LoginResult> readReply(const engine::Transfer& transfer, const LoginRequest& request) {
  if (transfer.status() == 0 && transfer.progress() == 0)
    return failure(LoginResult::noReply, 18, "LoginProcessData TimeOut url:" + request.contentUrl);
  if (!transfer.error().empty())
    return failure(LoginResult::transferFailed, 19, "LoginProcessData Error:" + transfer.error());

  boost::system::error_code noJson;
  const boost::json::value body = boost::json::parse(transfer.text(), noJson);
  const boost::json::object reply = body.is_object() ? body.get_object() : boost::json::object();
  const auto result = numberAt<int32_t>(reply, "result");
  MLog::Log("Received Data:" + textAt(reply, "result"));
  if (result != 0)
    return failure(LoginResult::refused, 20, "LoginProcessData Result Fail.", result.value_or(0));

  const auto account = numberAt<int64_t>(reply, "account_seq");
  const auto port = numberAt<int32_t>(reply, "port"), checkSum = numberAt<int32_t>(reply, "checksum");
  if (!account || !port || !checkSum || !reply.contains("ip"))
    return failure(LoginResult::incomplete, 21, "LoginProcessData Not Enough Args.");

  GameGlobal& global = GameGlobal::Instance();
  global.account_Seq = *account;
  global.ip = textAt(reply, "ip");
  global.port = *port;
  LoginState& login = loginState();
  login.checkSum = *checkSum;
  login.RealName = textAt(reply, "realName");
  login.ServiceType = textAt(reply, "serviceType");
  login.LoginAge = numberAt<int32_t>(reply, "age").value_or(0);
  if (const auto birthday = numberAt<int64_t>(reply, "birthday"))
    login.BirthDay = request.isGuest ? -1 : *birthday;
  return std::nullopt;
}

engine::Task<engine::Transfer> askLoginServer(const LoginRequest& request) {
  const std::string userKey = std::to_string(request.userKey);
  MLog::Log("LoginProcess SendBuf:url=" + request.contentUrl + "&dummyTestUserKey=" + userKey);
  return web::transfer({.address = request.address,
                        .form = {{"url", request.contentUrl},
                                 {"client_secret", request.clientSecret},
                                 {"access_token", request.accessToken},
                                 {"refresh_token", request.refreshToken},
                                 {"dummyTestUserKey", userKey}}});
}

void connectEnded(net::Line line, Stage next) {
  if (line == net::Line::game && loginState().stage == Stage::connecting) loginState().stage = next;
}
const net::At connected{net::Moment::connected, [](net::Line line) { connectEnded(line, Stage::connected); }};
const net::At failed{net::Moment::connectFailed, [](net::Line line) { connectEnded(line, Stage::none); }};

bool isCutOff() {
  return !net::isConnected() || connection()._showDisconnectPopup || connection().isLoggedInElsewhere;
}

}  // namespace

engine::Task<LoginResult> logIn(LoginRequest request) {
  loginState().stage = Stage::askingLoginServer;
  const engine::Transfer transfer = co_await askLoginServer(request);
  if (const auto failed = readReply(transfer, request)) co_return *failed;
  co_return co_await enterGameServer();
}

engine::Task<LoginResult> enterGameServer() {
  const std::string server =
      GameGlobal::Instance().ip + "  Port:" + std::to_string(GameGlobal::Instance().port);
  loginState().stage = Stage::connecting;
  NetworkProcess::ConnectGameServer();
  co_await engine::until([] { return loginState().stage != Stage::connecting; });
  if (loginState().stage == Stage::none)
    co_return failure(LoginResult::notConnected, 17, "Connect Server Failed host:" + server);
  MLog::Log("Connect Server host:" + server);

  co_await engine::until([] { return loginState().stage > Stage::receiving || isCutOff(); });
  const Stage reached = loginState().stage;
  if (reached <= Stage::receiving) {
    loginState().stage = Stage::none;
    co_return LoginResult{LoginResult::ended};
  }
  co_await engine::until([] { return GameGlobal::Instance()._nextScene == GameGlobal::SCENE::SCENE_NONE; });
  co_await engine::nextFrame();  // a scene is loaded between two frames
  co_return LoginResult{reached == Stage::creatingUser ? LoginResult::newUser
                        : reached == Stage::inMatch    ? LoginResult::inMatch
                                                       : LoginResult::inLobby};
}
