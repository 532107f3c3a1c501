#include "session/disconnect.h"

#include <filesystem>

#include "app/application.h"
#include "app/game_global.h"
#include "app/journey.h"
#include "app/match_entry.h"
#include "app/patch_version.h"
#include "app/soft_restart.h"
#include "core/mlog.h"
#include "core/program_state.h"
#include "engine/files.h"
#include "engine/world.h"
#include "net/game/dispatch.h"
#include "net/game/network_manager.h"
#include "net/messages/login.h"
#include "platform/front/tessly_controller.h"
#include "platform/log/brevant_common_log.h"
#include "platform/sdk/user.h"
#include "text/string_manager.h"
#include "ui/back_board.h"
#include "ui/gui_manager.h"
#include "ui/message_dialogs.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/wait_lock.h"
#include "widgets/events.h"

using engine::Routine;
using net::Line;
using net::Moment;

namespace {

bool hasPlatformUser() { return TesslyController::isLoggedIn() && Tessly::User::LocalUser(); }

constexpr double longestHeld = 90;  // seconds until a server notices that a line is dead, too

// When the last line was lost or left, in seconds of real time. It is no game state, which a new login drops.
std::optional<double> lostAt;
constexpr double beforeAll = -std::numeric_limits<double>::infinity();
bool isAdmitted = false;  // over this connection
const ProgramState forgotten{[] {
  lostAt.reset();
  isAdmitted = false;
}};

// Written whenever a server that has let the player in is heard: many start the program anew when a line is dead, most
// before the game has noticed. It needn't reach the disk, only outlast the program, so it is no setting.
std::string heardFile() { return engine::files::persistentData() + "/line_heard"; }
void noteHeard() {
  std::string ignored;
  if (!engine::files::isHomeTaken()) engine::files::writeUnsynced(heardFile(), {}, &ignored);
}
bool wasHeardLately() {
  std::error_code problem;
  const auto heardAt = std::filesystem::last_write_time(heardFile(), problem);
  const auto now = std::filesystem::file_time_type::clock::now();
  return !problem && heardAt <= now && now - heardAt < std::chrono::duration<double>(longestHeld);
}

const net::OnMessage admitted{[](const P_GC_LOGIN_USER_INFO&) {
  if (!lostAt) lostAt = beforeAll;  // what an earlier run has left is over
  isAdmitted = true;
  noteHeard();
}};
const net::OnMessage pinged{[](const P_GC_PING&) {
  if (isAdmitted) noteHeard();
}};

struct RequestOverlay {
  std::optional<WaitLock> lock;
};
const net::At overlayShown{Moment::locked, [](Line) { gameState<RequestOverlay>().lock.emplace(); }};
const net::At overlayHidden{Moment::unlocked, [](Line) { gameState<RequestOverlay>().lock.reset(); }};

const net::At playEnds{Moment::closing, [](Line line) {
                         if (line == Line::game) BrevantCommonLog::TrackerEventGamePlayEnd();
                       }};

const net::At connected{Moment::connected, [](Line line) {
                          if (line == Line::game) connection().isLoggedInElsewhere = isAdmitted = false;
                        }};

const net::At notConnected{Moment::connectFailed, [](Line line) {
                             if (line != Line::game || !connection().useDirectReconnectGame) return;
                             NetworkManager::Instance().Disconnect_All();
                             NetworkProcess::ShowReconnectPopup();
                           }};

// A scene that is left or still loading takes a popup with it or has no place for one, and these popups are
// the player's only way on.
Routine keepInSight(PopupInfo info, bool isAboveAll) {
  for (;;) {
    const engine::Ref<engine::Object> popup = PopupManager::ShowPopupEx(info);
    if (popup && isAboveAll && !global().isInMatch())
      popup->get<POPUP_common_popup_resize_ok>()->SetDisconnectPopupMode();
    if (popup && info.popupType == PopupType::OKCANCEL) letOnlyButtonsAnswer(*popup->get<POPUP_Base>());
    co_await engine::until([&popup] { return !popup; });
    co_await engine::realSeconds(0.5);
  }
}

void ask(PopupInfo info, bool isAboveAll) {
  global().ClearLock();
  connection().disconnectPopup.end();
  connection().disconnectPopup = engine::startFree(keepInSight(std::move(info), isAboveAll), "disconnect");
}

// The restart drops the connection's state, so what must outlast it is set once the login scene is there.
Routine atLoginScene(std::optional<bool> useDirectReconnect) {
  const engine::World& world = engine::World::current();
  co_await engine::until([&world] { return world.sceneName() == restartScene; });
  co_await engine::until([&world] { return world.sceneName() == "scene_login"; });
  if (useDirectReconnect) {
    connection().useDirectReconnectGame = *useDirectReconnect;
    global().ReconnectScene = SCENE::SCENE_LOBBY;
  }
  StoredSettingKeys::CHECK_BUNDLE_VERSION.set(true);
}

const engine::Fill loadingFails{
    SceneFlow::giveUpLoading,
    [](int32_t errorCode) { NetworkProcess::ShowDisconnectPopup(errorCode, -1, false, "ERROR_STORY_END"); }};

const engine::Fill isLost{isConnectionLost, [] { return connection()._showDisconnectPopup; }};

}  // namespace

void NetworkProcess::ConnectGameServer() {
  NetworkManager::Instance().ConnectGameServer(global().ip, global().port);
}

void NetworkProcess::DoDisconnect() {
  MLog::Log("DoDisconnect()");
  const bool wasSentAway = std::exchange(connection().isLoggedInElsewhere, false);
  // If the line is dead, the server doesn't hear of this.
  if (isAdmitted && net::isConnected() && !wasSentAway) lostAt = engine::realTime();
  connection()._showDisconnectPopup = false;
  connection().disconnectPopup.end();
  NetworkManager::Instance().Disconnect_All();
}

void NetworkProcess::ShowDisconnectPopup(int32_t errorCode, int32_t errorValue, bool useDirectReconnect,
                                         std::string_view msgStrIndex) {
  ConnectionState& state = connection();
  if (state._showDisconnectPopup) return;
  const bool wasToldWhy = std::exchange(state.isLoggedInElsewhere, false);
  if (wasToldWhy) return;
  state._showDisconnectPopup = true;
  lostAt = engine::realTime();
  if (GUIManager* gui = global().isInMatch() ? nullptr : GUIManager::Instance()) {
    gui->ClearAllPopup();
    gui->ClearAlwaysOnTop();
  }

  const std::string message =
      msgStrIndex.empty() ? text::format("{0}({1})", strings().GetErrorString("s1525", errorCode), errorValue)
                          : strings().GetString(msgStrIndex);
  const auto goOn = [useDirectReconnect] {
    DoDisconnect();
    if (!useDirectReconnect || !global().isInMatch()) return DisconnectInLobby(useDirectReconnect);
    // Once the way back has failed too, it may fail for ever: the player gets the choice to give up.
    if (connection().useDirectReconnectGame)
      ShowReconnectPopup();
    else
      DisconnectInGame();
  };
  ask({.popupType = PopupType::OK,
       .message = message,
       .okAction = goOn,
       .isLock = false,
       .alwaysOnTop = true},
      true);
}

bool NetworkProcess::mayHaveOldSession() {
  if (isAdmitted) return false;  // or two devices would send each other away
  if (!lostAt && wasHeardLately()) lostAt = engine::realTime();
  return lostAt && engine::realTime() - *lostAt < longestHeld;
}

void NetworkProcess::ShowReconnectPopup() {
  connection().reconnectFailed();
  ask({.popupType = PopupType::OKCANCEL,
       .message = strings().GetString("s2930"),
       .okBtnName = "s2931",
       .cancelBtnName = "s2932",
       .okAction = DisconnectInGame,
       .cancelAction = [] { DisconnectInLobby(false); },
       .alwaysOnTop = true},
      false);
}

void NetworkProcess::ShowDismissal(std::string message) {
  DoDisconnect();
  connection()._showDisconnectPopup = true;  // so that no match begins without its server
  tellInsistently(std::move(message), returnToTitle);
}

void NetworkProcess::tellInsistently(std::string message, std::function<void()> okAction) {
  ask({.popupType = PopupType::OK,
       .message = std::move(message),
       .okAction = std::move(okAction),
       .alwaysOnTop = true},
      true);
}

void NetworkProcess::CloseIngameMatchPopup() { RoomState::closeMatchPopup(); }

void NetworkProcess::DisconnectInGame() {
  connection().disconnectPopup.end();
  if (!hasPlatformUser()) return DisconnectInLobby(true);
  if (!connection().reconnecting.watched()) {  // still on the way to the board; the login leads back there
    MLog::Log("NetworkProcess.DisconnectInGame inGame : " + engine::World::current().sceneName());
    return DisconnectInLobby(true);
  }
  connection().useDirectReconnectGame = true;
  connection().reconnecting();
}

void NetworkProcess::DisconnectInLobby(bool useDirectReconnect) {
  const bool isPastLogin = !global().isIn(SCENE::SCENE_LOGIN, SCENE::SCENE_CHARCREATE);
  const bool comesBack = isPastLogin && hasPlatformUser();

  DoDisconnect();
  ClearVariables();
  gameState<MatchEntry>() = {};
  global()._lobbyPacketReceiveFinished = true;
  global().ClearMatchRoom();
  global().ClearLock();
  if (!global().isInMatch()) PopupManager::CloseAllPopup();

  engine::startFree(atLoginScene(comesBack ? std::optional(useDirectReconnect) : std::nullopt), "reconnect");
  engine::World::current().loadScene(restartScene);
}

void NetworkProcess::returnToTitle() {
  DoDisconnect();
  if (!global().isIn(SCENE::SCENE_LOGIN)) DisconnectInLobby(false);
}
