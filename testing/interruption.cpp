#include "testing/interruption.h"

#include <fstream>
#include <set>
#include <sstream>

#include "app/game_global.h"
#include "core/deployment.h"
#include "net/game/network_manager.h"
#include "net/game/request_kinds.h"
#include "net/messages/chat.h"
#include "net/messages/errors.h"
#include "net/messages/message_registry.h"
#include "net/messages/observer.h"
#include "net/messages/packet_ids.h"
#include "net/web/web_network_mgr.h"
#include "platform/front/tessly_controller.h"
#include "platform/sdk/info_settings.h"
#include "servers/line_faults.h"
#include "session/disconnect.h"
#include "testing/hold_ups.h"
#include "testing/own_and_said.h"
#include "testing/pictures.h"
#include "testing/shown_popups.h"
#include "text/string_manager.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

using servers::WebReply;
using servers::WebRequest;

namespace {

constexpr double secondsToBeTold = 32, secondsToComeBack = 120, secondsToSettle = 8;
constexpr double secondsRefused = 10, secondsToAskAgain = 20;

// "[login] KIND [HOW]"
struct Wanted {
  std::string kind, how;
  bool beforeLobby = false;
};

const std::optional<Wanted>& wanted() {
  static const std::optional<Wanted> wanted = []() -> std::optional<Wanted> {
    const char* given = std::getenv("PAVLEK_CUT");
    if (given == nullptr) return std::nullopt;
    Wanted one;
    std::istringstream words(given);
    words >> one.kind;
    one.beforeLobby = one.kind == "login";
    if (one.beforeLobby) words >> one.kind;
    words >> one.how;
    return one;
  }();
  return wanted;
}

struct Fault {
  const testing::TestInfo* test = nullptr;  // none while nobody plays
  std::chrono::steady_clock::time_point begin;
  std::set<std::string> noted;

  bool isHit = false, isAsking = false;
  servers::Service service = servers::Service::game;
  double refusedAt = 0;
  std::optional<bool> isPlayers;  // whether the player has asked for what was refused
  bool isAnswered = false;        // a request like the refused one
} fault;

bool isBeforeLobby() {
  const SceneKind scene = global().currentScene;
  return scene == Playing::SCENE_NONE || scene == Playing::SCENE_LOGIN || scene == Playing::SCENE_CHARCREATE;
}

void note(const std::string& kind) {
  static const char* const file = std::getenv("PAVLEK_REQUESTS");
  if (file == nullptr || fault.test == nullptr) return;
  const std::string line = (isBeforeLobby() ? "login " : "") + kind;
  if (!fault.noted.insert(line).second) return;
  using namespace std::chrono;
  const auto took = duration_cast<milliseconds>(steady_clock::now() - fault.begin).count();
  std::ofstream(file, std::ios::app) << line << '\t' << took << '\t' << fault.test->test_suite_name() << '.'
                                     << fault.test->name() << '\n';
}

// Notes the request. True when its reply is the one to be lost: that of the first request of the wanted kind
// in a test.
bool strike(const std::string& kind, servers::Service service) {
  note(kind);
  if (!wanted() || fault.test == nullptr || fault.isHit || wanted()->kind != kind ||
      wanted()->beforeLobby != isBeforeLobby())
    return false;
  fault.isHit = true;
  fault.service = service;
  return true;
}

// Whether the test player's game speaks through it. Other players may be there too.
bool isOurs(const servers::Connection& connection) {
  if (!engine::World::exists()) return false;
  if (connection.player == nullptr)  // nobody has logged in through it yet
    return isBeforeLobby() || connection.service != servers::Service::game;
  const auto& accounts = connection.servers.accounts();
  return !accounts.empty() && connection.player == accounts.front();
}

int32_t refusalOf(const PACKET_BASE& request) {
  if (request.type == P_CO_INGAME_ROOM_INFO::ID) return PACKET_ERROR_CODE::ERROR_OBSERVER_INGAME_ROOM_INFO;
  if (directionOf(request.type) != "CH") return PACKET_ERROR_CODE::ERROR_UI_LOCKED_FUNCTION;
  const bool isLogin = request.type == P_CH_LOGIN::ID || request.type == P_CH_GUILD_LOGIN::ID;
  return isLogin ? PACKET_ERROR_CODE::ERROR_LOGIN_ERROR : PACKET_ERROR_CODE::ERROR_CHAT_JOIN_ROOM;
}

bool isRefused() { return wanted()->how == "refused"; }

// Whether the game sends it again where a server may have refused it.
bool isSentAgain(const PACKET_BASE& request) {
  const MessageKind& kind = messageKind(request);
  if (kind.direction() == "CG") return net::requests::canBeRepeated(kind);
  constexpr int32_t waysIn[] = {P_CH_LOGIN::ID, P_CH_JOIN_ROOM::ID, P_CH_GUILD_LOGIN::ID,
                                P_CH_GUILD_JOIN_ROOM::ID, P_CO_INGAME_ROOM_INFO::ID};
  return std::ranges::count(waysIn, request.type) > 0;
}

const net::OnMessage refused{[](const P_GC_ERROR&) {
  if (fault.isHit && !fault.isPlayers) fault.isPlayers = !NetworkManager::Instance().refusesOwnQuestion();
}};

const servers::OnRequest cut{[](servers::Connection& connection, const PACKET_BASE& request) {
  if (!isOurs(connection)) return;
  const std::string kind(messageKind(request).name);
  if (isSentAgain(request)) note(kind + " refused");
  if (strike(kind, connection.service)) {
    if (!isRefused()) return connection.cut();
    fault.refusedAt = engine::realTime();
  }
  if (!fault.isHit || !isRefused() || kind != wanted()->kind) return;
  if (engine::realTime() - fault.refusedAt < secondsRefused)
    connection.refuse(refusalOf(request), request.type);
  else
    fault.isAnswered = true;
}};

// The path of its usual answer. None for what is no service, such as a test's own pictures.
std::string kindOf(const WebRequest& request) {
  const auto& paths = servers::WebAnswer::all();
  const std::string& path = request.path;
  if (paths.contains(path)) return path;
  for (size_t length = path.size() + 1; length-- > 0;)
    if (const std::string shorter = path.substr(0, length) + '*'; paths.contains(shorter)) return shorter;
  const std::string service = path.substr(0, path.find('/', 1) + 1);
  const auto first = paths.lower_bound(service);
  return service.size() > 1 && first != paths.end() && first->first.starts_with(service) ? path : "";
}

bool isToFail = false;  // the next web reply of the wanted kind
double failsFrom = 0;   // those to later questions come first

const servers::OnWebRequest aim{[](const WebRequest& request) {
  if (!engine::World::exists()) return;
  const std::string kind = kindOf(request);
  const auto& accounts = request.servers.accounts();
  const bool isInTime = isBeforeLobby() || (!accounts.empty() && accounts.front()->isOnline());
  if (kind.empty() || !isInTime || !strike(kind, servers::Service::web)) return;
  isToFail = wanted()->how != "silence";
  failsFrom = engine::realTime() + secondsToSettle;
  request.servers.delay(request.path, isToFail ? secondsToSettle + 1 : servers::Servers::forever);
}};

const servers::OnWebReply failure{[](const WebRequest& request, WebReply& reply) {
  if (!isToFail || engine::realTime() < failsFrom || kindOf(request) != wanted()->kind) return;
  isToFail = false;
  if (wanted()->how == "nonsense")
    reply = {.body = "<html>Please sign in to this network.</html>", .contentType = "text/html"};
  else
    reply = {.status = 500, .body = "{}"};
}};

// --- the questions

void fail(const std::string& what) {
  ADD_FAILURE_AT(fault.test->file(), fault.test->line()) << wanted()->kind << ": " << what;
}

template <class Condition>
bool waitFor(Playing& game, double seconds, Condition condition) {
  for (double left = seconds; !condition(); left -= Playing::frameSeconds) {
    if (left <= 0) return false;
    game.frame();
  }
  return true;
}

// A game that began without a login may come back to an account of its own.
servers::Player& accountOf(Playing& game) {
  const auto& all = game.servers().accounts();
  const auto online = std::ranges::find_if(all, &servers::Player::isOnline);
  return online == all.end() ? game.player() : **online;
}

bool isInGame(Playing& game) {
  return (game.scene() == Playing::SCENE_LOBBY || game.scene() == Playing::SCENE_GAME) &&
         accountOf(game).isOnline() && !connection()._showDisconnectPopup && whatHoldsUp().empty();
}

// Touches it where it stands: a popup may open over it at any time, and tap() would wait for its end.
bool tapAny(Playing& game, std::initializer_list<const char*> ways) {
  for (const char* way : ways)
    for (const engine::Ref<engine::Object>& one : sight::find({way})) {
      if (!sight::whyOutOfReach(*one).empty()) continue;
      game.tapAt(sight::middleOf(*one));
      return true;
    }
  return false;
}

// What leads into the game from the title or a message, in English and Korean.
constexpr auto waysIn = {"OK", "Download", "Play", "확인", "다운로드", "게임 시작", "btn_ok"};

// Logs in again, as a player who wants to go on playing. False when that fails.
bool comeBack(Playing& game) {
  for (double left = secondsToComeBack; left > 0; left -= 1) {
    if (isInGame(game)) return true;
    tapAny(game, waysIn);
    game.pass(1);
  }
  return false;
}

// Reads the message about the failure, and closes everything that is open. False when that does not lead to
// the lobby or a match.
bool goHome(Playing& game) {
  for (double left = secondsToComeBack; left > 0; left -= 1) {
    if (isInGame(game) && game.popups() == 0) return true;
    if (isBeforeLobby() ? !tapAny(game, waysIn) : !tapAny(game, {"OK", "확인"})) game.back();
    game.pass(1);
  }
  return false;
}

void askAfterCut(Playing& game) {
  if (!waitFor(game, secondsToBeTold, [] { return connection()._showDisconnectPopup; }))
    return fail("the player is not told of the lost connection; the screen shows " + sight::allTexts());
  game.pass(1);
  pictures::take("cut_" + wanted()->kind);
  interruption::signInAtPlatform(game);
  if (!comeBack(game))
    return fail("the player does not get back in: scene " + std::to_string(game.scene()) + ", " +
                whatHoldsUp() + ", the screen shows " + sight::allTexts());
}

// What the game asks by itself comes in the end, without a word. The player may be told what a tap has asked for.
void askAfterRefusal(Playing& game) {
  bool isTold = false, isAboutOther = isPopupShown(PopupType::TOAST);
  const bool isAnswered = waitFor(game, secondsToAskAgain, [&] {
    const bool isToastShown = isPopupShown(PopupType::TOAST);
    isAboutOther = isAboutOther && isToastShown;
    isTold = isTold || (isToastShown && !isAboutOther);
    return fault.isAnswered;
  });
  if (!isAnswered) fail("is not asked for again");
  if (isTold && !fault.isPlayers.value_or(false)) fail("the player is told of it");
  pictures::take("refused_" + wanted()->kind);
  if (isBeforeLobby() && !comeBack(game))
    fail("the player does not get in: " + whatHoldsUp() + ", the screen shows " + sight::allTexts());
}

// Whether the player is told why they waited, or led on.
bool isTold(Playing& game) {
  const SceneKind scene = game.scene();
  const auto before = shownPopups();
  return waitFor(game, secondsToBeTold, [&] {
    return isPopupShown(PopupType::TOAST) || game.scene() != scene ||
           game.shows(strings().GetSpecialString("web_not_reached")) ||
           std::ranges::any_of(shownPopups(),
                               [&](const auto& popup) { return std::ranges::count(before, popup) == 0; });
  });
}

void askAfterWebFailure(Playing& game) {
  // What the game asks by itself: the first again at the next visit to the lobby, the second only on the way
  // in, which goes on without it.
  constexpr std::string_view ownQuestions[] = {"/pay/stand-in/ungranted", "/pay/promo/products"};
  const bool isOwnQuestion = std::ranges::count(ownQuestions, wanted()->kind) != 0;
  // Lines that the log may contain about a missing or unreadable answer.
  for (const char* part :
       {"HTTP/1.1 500", "no answer to", "cannot be read", "cancelled", " Fail : ", "RollbackWithdraw failed"})
    allowError(part);
  const SceneKind scene = game.scene();
  game.pass(secondsToSettle);  // then all other requests have their answers, and an overlay is for this one
  // A scene that began meanwhile waits for answers of its own.
  if (isWaitingOverlayShown() && game.scene() == scene && !isOwnQuestion && !isTold(game))
    fail("the player waited and is not told why; the screen shows " + sight::allTexts());
  game.pass(1);
  pictures::take("failed_call" + std::string(wanted()->kind));
  if (!goHome(game))
    fail("there is no way back to the lobby: scene " + std::to_string(game.scene()) + ", " + whatHoldsUp() +
         ", the screen shows " + sight::allTexts());
}

// Some buttons send while they are still pressed.
void liftFinger() {
  engine::Input& input = engine::Input::get();
  const std::vector<engine::Touch> down(input.touches().begin(), input.touches().end());
  for (const engine::Touch& touch : down) input.touch(touch.id, touch.position, engine::TouchPhase::ended);
}

void ask(Playing& game) {
  liftFinger();
  game.servers().restore();
  if (isRefused())
    askAfterRefusal(game);
  else if (fault.service == servers::Service::game)
    askAfterCut(game);
  else
    askAfterWebFailure(game);
  game.pass(secondsToSettle);
  if (!waitFor(game, secondsToBeTold, [] { return whatHoldsUp().empty(); }))
    fail("in the end there still is " + whatHoldsUp());
  if (!waitFor(game, secondsToBeTold, [] { return !sight::reachable().empty(); }))
    fail("nothing can be tapped any more");
  constexpr size_t mostTold = 8;
  const std::vector<std::string> differences = differencesFrom(accountOf(game));
  for (size_t i = 0; i < std::min(mostTold, differences.size()); ++i) fail(differences[i]);
}

}  // namespace

void interruption::signInAtPlatform(Playing& game) {
  TesslyController& platform = TesslyController::instance();
  if (TesslyController::isLoggedIn()) return;
  global()._versionServerType = VERSION_SERVER_TYPE::NoUseVersionServer;  // whatever the test has set
  deployment().game_cdn = game.servers().address();
  deployment().values["game_cdn"] = game.servers().address();
  deployment().values["access_token"] = accessToken;
  platform.InitTessly();
  waitFor(game, secondsToBeTold, [&] { return !platform.globalServerConnecting; });
  platform.Login();
  waitFor(game, secondsToBeTold, [&] { return !platform.tesslyLoginConnecting; });
}

void interruption::begin() {
  fault = {};
  fault.test = testing::UnitTest::GetInstance()->current_test_info();
  fault.begin = std::chrono::steady_clock::now();
}

void interruption::end() {
  if (wanted() && fault.test != nullptr && !fault.isAsking) fail("this test does not send it");
  fault.test = nullptr;
}

void interruption::afterFrame(Playing& game) {
  if (!fault.isHit || std::exchange(fault.isAsking, true)) return;
  ask(game);
  [] { GTEST_SKIP() << "The rest was not played"; }();
  // Ends the test. The test program takes this exception for a failure that was reported already.
  throw testing::AssertionException(
      {testing::TestPartResult::kSkip, fault.test->file(), fault.test->line(), ""});
}
