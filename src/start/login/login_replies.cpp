// The game server's side of a login, from its greeting to the message that opens the lobby.
#include "app/friend_manager.h"
#include "app/game_global.h"
#include "app/lobby_state.h"
#include "app/match_entry.h"
#include "app/remembered.h"
#include "app/settings_of_account.h"
#include "core/mlog.h"
#include "core/time_manager.h"
#include "data/records/first_map.h"
#include "engine/settings.h"
#include "items/owned/item_lists.h"
#include "match/entry/match_making.h"
#include "net/game/after_login.h"
#include "net/game/dispatch.h"
#include "net/game/handler_order.h"
#include "net/game/network_manager.h"
#include "net/messages/errors.h"
#include "net/messages/login.h"
#include "net/messages/matching.h"
#include "net/messages/skill_cards.h"
#include "net/messages/story.h"
#include "rules/stamp_rules.h"
#include "session/disconnect.h"
#include "session/keep_alive.h"
#include "society/chat/chat_connection.h"
#include "start/login/login.h"
#include "start/login/login_requests.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"

using net::LoginStep;
using net::Pass;
using Stage = LoginState::Stage;
using Info = P_GC_LOGIN_USER_INFO;

namespace {

// Notes the stage that the login has reached. From then on the player is not waiting for the server.
void reach(Stage stage) {
  loginState().stage = stage;
  NetworkManager::Instance().expectMessages(false);
}

const net::At begun{net::Moment::connected, [](net::Line line) {
                      if (line == net::Line::game) loginState().isFetching = false;
                    }};

const net::OnMessage greeted{[](const P_GC_CONNECT_OK& greeting) {
  global().ownRecords().connectedGameServerID = greeting.connectedGameServerID;
  NetworkProcess::Send_CG_LOGIN();
}};

// Who comes back after a lost connection isn't played elsewhere: the server only hasn't noticed its end.
struct Knocking {
  double toldAt = -std::numeric_limits<double>::infinity();
};
engine::Routine knockAgain() {
  constexpr float pause = 5, betweenToasts = 15;
  double& toldAt = gameState<Knocking>().toldAt;
  if (engine::realTime() - toldAt >= betweenToasts) {
    toldAt = engine::realTime();
    PopupManager::ShowToastID("login_held");
  }
  co_await engine::realSeconds(pause);
  if (loginState().stage == Stage::connecting) NetworkProcess::ConnectGameServer();
}
const net::OnMessage occupied{[](const P_GC_ERROR& error) {
  const bool isOccupied = error.errorCode == PACKET_ERROR_CODE::ERROR_ALREADY_LOGIN;
  if (!isOccupied || !NetworkProcess::mayHaveOldSession()) return;
  loginState().stage = Stage::connecting;
  NetworkManager::Instance().Disconnect();
  engine::startFree(knockAgain(), "knockAgain");
}};

Pass takeVerdict(const P_GC_LOGIN& verdict) {
  if (verdict.result == P_GC_LOGIN::Result::RC_CONTINUE_INGAME) {
    reach(Stage::inMatch);
    connectChats();
    // Loaded here, because the title's controller is destroyed by the change of scene and can't do it later.
    if (global().isIn(SCENE::SCENE_LOGIN)) FriendManager::instance().LoadFriend({}, false, true);
    // Immediately, without waiting for open popups: in a match the input is locked, so the player couldn't
    // close them.
    if (!global().isInMatch()) global().ChangeScene(SCENE::SCENE_GAME, false, true, false);
  } else if (verdict.result != P_GC_LOGIN::Result::RC_CREATE_USER) {
    engine::logError("recvPacket.result == " + std::to_string(verdict.result));
    return Pass::stop;
  } else if (loginState()._dbgAutoCreateUser) {
    NetworkProcess::Send_CG_CREATE_USER("Guest" + std::to_string(global().account_Seq), 0, 0);
  } else {
    reach(Stage::creatingUser);
    global().ChangeScene(SCENE::SCENE_CHARCREATE);
  }
  return Pass::on;
}
const net::OnMessage judged{takeVerdict, net::afterOthers};

const net::OnMessage admitted{[](const Info& info) {
  lobbyState().IS_SEND_MINIGAME_RANKING_EXISTS_REWARD = false;
  if (connection().useDirectReconnectGame) {
    // Without `isContinueGame` the match has ended while the player was away.
    if (!matchEntry().isContinueGame) NetworkProcess::DisconnectInLobby(true);
    return Pass::stop;
  }
  // Each record has the features ask for all they show, so one after the other is enough.
  if (std::exchange(loginState().isFetching, true)) return Pass::stop;
  if (loginState().stage < Stage::receiving) loginState().stage = Stage::receiving;
  global()._lobbyPacketReceiveFinished = false;
  NetworkManager::Instance().expectMessages(true);
  useSettingsOf(info.userInfo.accountSeq);
  net::runLoginSteps(info);
  if (matchEntry().isContinueGame) connectChats();  // only now it is known whether there is a guild's
  return Pass::on;
}};

// --- the steps that belong to no feature

const net::AfterLogin clockSet{LoginStep::clock, [](const Info& info) {
                                 gameState<ServerTimes>().ServerTime = info.serverTime;
                                 TimeManager::SetUTCStandard(info.serverTime);
                               }};

const net::AfterLogin owner{LoginStep::owner, [](const Info& info) {
                              global().ownRecords().OwnerInfo = info.userInfo;
                              global().ownRecords().WalletInfo = info.walletInfo;
                              global().ownRecords().EquipInfo = info.equipInfo;
                              MLog::Log("account seq " + std::to_string(info.userInfo.accountSeq));
                            }};

const net::AfterLogin record{LoginStep::gameRecord, [](const Info& info) {
                               global().ownRecords().gameRecordInfo = info.gameRecordInfo;
                             }};

const net::AfterLogin stampBook{LoginStep::stamps, [](const Info& info) {
                                  global().ownRecords().userStampInfo = info.userStampInfo;
                                  stamps() = {info.userWeekStampInfo, info.userMonthStampAttendRewardInfo};
                                }};

// The last match ended without the player.
const net::AfterLogin lastMatch{LoginStep::lastMatch, [](const Info& info) {
                                  if (info.gameRecordInfo.lastType == 0) return;
                                  lobbyState().battleLoseMoney = info.gameRecordInfo.lastVeyValue;
                                  const int32_t drops = info.gameRecordInfo.lastGainDropRewardCount;
                                  lobbyState().gainDropRewardCount = drops;
                                  if (drops != 0) lobbyState().needDropRewardPopup = true;
                                }};

const net::AfterLogin coopBuff{LoginStep::guildCoopBuff, [](const Info& info) {
                                 if (remembered::coopBuffShownFor != info.userGuildInfo.op_rankname)
                                   remembered::coopBuffShownFor.forget();
                               }};

const net::AfterLogin autoMatch{LoginStep::autoMatchOff, [](const Info&) { global().SetAutoMatch(false); }};

// --- the end

void startPractice() {
  NetworkProcess::Send_CG_SINGLE_MATCH(Define::PLAY_TYPE::PLAY_TYPE_AI_2, 1, -1, firstMap);
}

SceneKind sceneAfterLogin(SceneKind ReconnectScene) {
  constexpr int32_t noWayBack[] = {SCENE::SCENE_NONE, SCENE::SCENE_ROOM, SCENE::SCENE_LOGIN,
                                   SCENE::SCENE_COMPLETE, SCENE::SCENE_COLLECT};
  return std::ranges::count(noWayBack, ReconnectScene) == 0 ? ReconnectScene : SCENE::SCENE_LOBBY;
}

Pass finishLogin(const P_GC_SKILLMIX_FEVER_INFO&) {
  NetworkProcess::Send_CG_REFRESH_DICE_REWARD_LEVEL();
  loginState().isFetching = false;
  // A player who has only asked for the stories again stays where they are.
  if (std::exchange(global()._lobbyPacketReceiveFinished, true)) return Pass::stop;
  reach(Stage::done);
  if (global().isBoundForMatch()) return Pass::stop;
  if (std::exchange(loginState()._DirectPractice, false)) {
    startPractice();
    return Pass::on;
  }
  if (!global().isIn(SCENE::SCENE_CHARCREATE))  // that screen moves on by itself
    global().ChangeScene(sceneAfterLogin(std::exchange(global().ReconnectScene, SCENE::SCENE_NONE)));
  return Pass::stop;
}
constexpr int afterFeatures = 100;
const net::OnMessage finished{finishLogin, afterFeatures};

// --- refusals

template <class Reply>
void takeNone() {
  auto none = std::make_unique<Reply>();
  net::deliver(std::move(none));
}

// Most of what is refused each time the game can do without.
bool remainsOpen(int32_t request) {
  if (global()._lobbyPacketReceiveFinished || request != gameState<AwaitedList>().request) return false;
  // A running match goes on without it, and only the way out of it waits.
  if (global().isInMatch()) return true;
  if (request == P_CG_SKILLMIX_FEVER_INFO::ID) {
    takeNone<P_GC_SKILLMIX_FEVER_INFO>();
  } else if (request == P_CG_STORYMODE_LIST::ID) {
    takeNone<P_GC_STORYMODE_LIST>();
    NetworkManager::Instance().expectMessages(true);  // the next list has its own time
  } else {
    // The lobby would take items that are missing for lost.
    NetworkProcess::ShowDismissal(text::of("owned_list_incomplete"));
  }
  return false;
}
const engine::Fill openLists{OpenRequests::remainsOpen, remainsOpen};

}  // namespace
