/*
 * Takes a login from the request to the login server up to the first scene behind the game server.
 * logIn asks the login services in turn, readReply stores the account and the address in the
 * player's records, and enterGameServer connects with what it finds there, so a caller that goes
 * to it directly must have filled them in. What ties the steps together is loginState().stage: it
 * is set before each wait, the two connection hooks move it on from connecting, and
 * enterGameServer judges the outcome by how far it has come.
 */
#include "start/login/login.h"

#include "app/device_checks.h"
#include "app/game_global.h"
#include "core/last_error.h"
#include "core/mlog.h"
#include "core/trouble_log.h"
#include "data/records/converted.h"
#include "data/records/json_node.h"
#include "data/records/received_json.h"
#include "engine/world.h"
#include "net/game/network_manager.h"
#include "net/web/web_define_url.h"
#include "net/web/web_network_mgr.h"
#include "session/disconnect.h"

using ERROR = CLIENT_ERROR_CODE;
using Stage = LoginState::Stage;

namespace {

// A missing field and an empty one look the same here; where the difference matters, the caller
// asks exists().
std::string textAt(data::JsonNode reply, std::string_view name) {
  const data::JsonNode value = reply[name];
  return value.isNull() ? "" : value.toText();
}

// The service writes some numbers as texts.
std::optional<int64_t> numberAt(data::JsonNode reply, std::string_view name) {
  return data::integer(textAt(reply, name));
}
// A number that does not fit into 32 bits counts as missing and is not cut: 3000000000 gives
// nothing.
std::optional<int32_t> smallNumberAt(data::JsonNode reply, std::string_view name) {
  const auto number = numberAt(reply, name);
  return number && std::in_range<int32_t>(*number) ? std::optional(int32_t(*number)) : std::nullopt;
}

// The common end of a failed attempt: besides building the result it keeps the error for later and
// puts the stage back to none.
LoginResult failure(LoginResult::Outcome outcome, int32_t lastError, const std::string& why,
                    int32_t result = 0) {
  logTrouble(why);
  util::SetLastError(lastError);
  loginState().stage = Stage::none;
  return {outcome, result};
}

// Takes over what the reply tells of the player and of the game server. Returns why the login has failed, or
// nothing when the player is admitted.
std::optional<LoginResult> readReply(const engine::Transfer& transfer, const LoginRequest& request) {
  // Asked before the error text, so that silence is reported as noReply even if the transfer also
  // carries an error.
  if (transfer.status() == 0)  // no server has answered
    return failure(LoginResult::noReply, ERROR::CL_CONNECT_LOGINSERVER_TIME_OUT,
                   "LoginProcessData TimeOut url:" + request.contentUrl);
  if (!transfer.error().empty())
    return failure(LoginResult::transferFailed, ERROR::CL_CONNECT_LOGINSERVER_FAIL,
                   "LoginProcessData Error:" + transfer.error());

  const boost::json::value body = data::readJson(transfer.text(), data::smallJson);
  const data::JsonNode reply = body.is_object() ? data::JsonNode(body) : data::JsonNode();
  const auto result = smallNumberAt(reply, "result");
  MLog::Log("Received Data:" + textAt(reply, "result"));
  // A missing result differs from 0 too, so a reply that is no JSON object ends here as refused,
  // with the code 0.
  if (result != 0)
    return failure(LoginResult::refused, ERROR::CL_CONNECT_LOGINSERVER_RESULT_DATA_FAIL,
                   "LoginProcessData Result Fail.", result.value_or(0));

  const auto account = numberAt(reply, "account_seq");
  const auto port = smallNumberAt(reply, "port");
  // Everything required is checked before the first value is stored, so an incomplete reply leaves
  // the records as they were.
  if (!account || !port || !reply["checksum"].exists() || !reply["ip"].exists())
    return failure(LoginResult::incomplete, ERROR::CL_CONNECT_LOGINSERVER_RESULT_DATA_NOT_ENOUGH_ARGS,
                   "LoginProcessData Not Enough Args.");

  global().ownRecords().account_Seq = *account;
  global().ownRecords().ip = textAt(reply, "ip");
  global().ownRecords().port = *port;
  LoginState& login = loginState();
  // Only the game server knows what this number means, so it gets the same 32 bits back.
  login.checkSum = static_cast<int32_t>(numberAt(reply, "checksum").value_or(0));
  login.RealName = textAt(reply, "realName");
  login.ServiceType = textAt(reply, "serviceType");
  login.LoginAge = smallNumberAt(reply, "age").value_or(0);
  // Without a birthday in the reply the earlier value stays; with one, a guest gets -1 in its
  // place.
  if (const auto birthday = numberAt(reply, "birthday")) login.BirthDay = request.isGuest ? -1 : *birthday;
  return std::nullopt;
}

engine::Task<engine::Transfer> askLoginServer(const LoginRequest& request) {
  const std::string userKey = std::to_string(request.userKey);
  // Only the address and the user key are logged; the tokens and the client secret must stay out
  // of the log.
  MLog::Log("LoginProcess SendBuf:url=" + request.contentUrl + "&dummyTestUserKey=" + userKey);
  return web::transfer({.address = WebDefineURL::LoginProcessURL(),
                        .budget = engine::webReply,
                        .form = {{"url", request.contentUrl},
                                 {"client_secret", request.clientSecret},
                                 {"access_token", request.accessToken},
                                 {"refresh_token", request.refreshToken},
                                 {"dummyTestUserKey", userKey}}});
}

// A web page, say, or another service's reply, holds no result.
bool isFromLoginService(const engine::Transfer& reply) {
  if (!reply.error().empty()) return false;
  const boost::json::value body = data::readJson(reply.text(), data::smallJson);
  // Any number will do: a refusal is also an answer of the service, and asking another one would
  // not help.
  return body.is_object() && smallNumberAt(data::JsonNode(body), "result");
}

// Goes on until a login service answers, no other can be tried, or the choice is back at the
// first. If it goes from A to B and then to A again, both have been asked once, and B's reply is
// returned.
engine::Task<engine::Transfer> askLoginServers(const LoginRequest& request) {
  const std::string first = WebDefineURL::LoginServerURL();
  for (;;) {
    // Kept before the switch below, so that the log names the service that failed and not the next
    // one.
    const std::string asked = WebDefineURL::LoginServerURL();
    const engine::Transfer reply = co_await askLoginServer(request);
    // 503 counts as busy, but 404 does not, and neither does 0, where nobody has answered.
    const bool isBusy = reply.status() >= 400 && reply.status() != 404;
    if (isFromLoginService(reply)) {
      WebDefineURL::KeepLoginService();
      co_return reply;
    }
    if (!WebDefineURL::TryOtherLoginService(isBusy) || WebDefineURL::LoginServerURL() == first)
      co_return reply;
    logTrouble("No login service answers at " + asked + ", so another one is tried: " + reply.error());
  }
}

// Other lines connect and fail as well, and an event may come after the attempt has ended; neither
// may touch the stage.
void connectEnded(net::Line line, Stage next) {
  if (line == net::Line::game && loginState().stage == Stage::connecting) loginState().stage = next;
}
const net::At connected{net::Moment::connected, [](net::Line line) { connectEnded(line, Stage::connected); }};
const net::At failed{net::Moment::connectFailed, [](net::Line line) { connectEnded(line, Stage::none); }};

bool isCutOff() {
  return !net::isConnected() || connection()._showDisconnectPopup || connection().isLoggedInElsewhere;
}

}  // namespace

// Takes the request by value, because the tasks it waits for hold only references to it.
engine::Task<LoginResult> logIn(LoginRequest request) {
  loginState().stage = Stage::askingLoginServer;
  const engine::Transfer transfer = co_await askLoginServers(request);
  if (const auto failed = readReply(transfer, request)) co_return *failed;
  co_return co_await enterGameServer();
}

engine::Task<LoginResult> enterGameServer() {
  // Put together before the waits, so that the log names the address that was tried.
  const std::string server = global().ip + "  Port:" + std::to_string(global().port);
  // Must come before the call: connectEnded ignores what happens at any other stage, and a
  // connection made at once would go unnoticed.
  loginState().stage = Stage::connecting;
  NetworkProcess::ConnectGameServer();
  const auto isConnecting = [] { return loginState().stage == Stage::connecting; };
  co_await engine::until([=] { return !isConnecting(); });
  if (loginState().stage != Stage::none) MLog::Log("Connect Server host:" + server);

  // Waits until the game server has placed the player or the line is lost. The stages are compared
  // by their order, so a new one must be put in the right place. While the stage is connecting, a
  // missing connection is no sign of a loss.
  co_await engine::until(
      [=] { return !isConnecting() && (loginState().stage > Stage::receiving || isCutOff()); });
  const Stage reached = loginState().stage;
  if (reached == Stage::none)
    co_return failure(LoginResult::notConnected, ERROR::CL_CONNECT_GAMESERVER_FAIL,
                      "Connect Server Failed host:" + server);
  // The connection was made but lost before the player was placed. This is reported as ended,
  // without an entry in the trouble log or a last error.
  if (reached <= Stage::receiving) {
    loginState().stage = Stage::none;
    co_return LoginResult{LoginResult::ended};
  }
  // A pending change of scene is finished first, so that the caller does not go on in the scene
  // that is being left.
  co_await engine::until([] { return global()._nextScene == GameGlobal::SCENE::SCENE_NONE; });
  co_await engine::nextFrame();  // a scene is loaded between two frames
  co_return LoginResult{reached == Stage::creatingUser ? LoginResult::newUser
                        : reached == Stage::inMatch    ? LoginResult::inMatch
                                                       : LoginResult::inLobby};
}
