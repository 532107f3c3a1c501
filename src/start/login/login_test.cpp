// The login against the stand-in servers, and each place where it can end early.
#include "start/login/login.h"

#include "app/game_global.h"
#include "app/match_entry.h"
#include "core/last_error.h"
#include "core/time_manager.h"
#include "data/tables/data_manager.h"
#include "engine/world.h"
#include "items/owned/item_lists.h"
#include "net/game/after_login.h"
#include "net/game/network_manager.h"
#include "net/messages/dice.h"
#include "net/messages/login.h"
#include "net/messages/matching.h"
#include "net/messages/skill_cards.h"
#include "net/web/web_define_url.h"
#include "net/web/web_network_mgr.h"
#include "servers/strict.h"
#include "session/disconnect.h"
#include "start/login/login_requests.h"
#include "testing/log_watch.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Outcome = LoginResult::Outcome;
using servers::Connection;
using servers::WebRequest;

constexpr auto path = "/login/LoginProcess";

std::vector<std::string>* stepsRun = nullptr;
const net::AfterLogin late{net::LoginStep::trialSchedule, [](const P_GC_LOGIN_USER_INFO&) {
                             if (stepsRun) stepsRun->push_back(global().OwnerInfo.nickName.str());
                           }};
const net::AfterLogin early{net::LoginStep::worldRun, [](const P_GC_LOGIN_USER_INFO&) {
                              if (stepsRun) stepsRun->push_back("early");
                            }};

struct Login : testing::Test {
  engine::World world;
  servers::Servers servers;
  std::optional<LoginResult> result;
  std::vector<std::string> steps;

  Login() {
    DataManager::get().LoadData();
    WebDefineURL::UseServicesAt(servers.address());
    stepsRun = &steps;
    servers.state<servers::Strict>().seed.reset();  // the servers' time stands still here
  }
  ~Login() override { stepsRun = nullptr; }

  engine::Routine run() {
    LoginRequest request{.userKey = 5, .accessToken = "a token&more"};
    result = co_await logIn(std::move(request));
  }
  void begin() {
    result.reset();
    engine::startFree(run());
  }
  template <class Test>
  void stepUntil(Test isReached) {
    for (int steps = 0; !isReached(); ++steps) {
      if (steps == 60'000) throw std::runtime_error("the login does not get there");
      world.frame(0);
      servers.wait(0.001);
    }
  }
  Outcome outcome() {
    stepUntil([this] { return result.has_value(); });
    return result->outcome;
  }
  Outcome attempt() {
    begin();
    return outcome();
  }
  void forget() {
    NetworkProcess::DoDisconnect();
    servers.restore();
  }
};

TEST_F(Login, LeadsIntoTheLobbyWithThePlayersRecord) {
  ASSERT_EQ(attempt(), LoginResult::inLobby);
  const servers::Player& player = *servers.accounts().at(0);
  EXPECT_EQ(servers.heard(path).at(0).text("access_token"), "a token&more");
  EXPECT_EQ(world.sceneName(), "scene_lobby");
  EXPECT_EQ(global().currentScene, SCENE::SCENE_LOBBY);
  EXPECT_TRUE(global()._lobbyPacketReceiveFinished);
  EXPECT_EQ(global().OwnerInfo.accountSeq, player.id);
  EXPECT_EQ(data::encode(global().WalletInfo), data::encode(player.wallet));
  EXPECT_EQ(global().connectedGameServerID, servers.gameServerId);
  EXPECT_EQ(now(), servers.clock.now());
  EXPECT_THAT(steps, ElementsAre("early", player.userInfo.nickName.str()));
  EXPECT_THAT(servers.complaints, IsEmpty());

  world.frame(3600);
  world.frame(0);  // nothing is awaited any more
  EXPECT_TRUE(net::isConnected());
}

TEST_F(Login, SaysWhyTheLoginServerLetsNobodyIn) {
  const auto body = [](const char* text) { return servers::WebReply{.body = text}; };
  const struct {
    servers::WebReply reply;
    Outcome outcome;
    int32_t lastError, result = 0;
  } cases[] = {
      {{.status = 500}, LoginResult::transferFailed, 10019},
      {body(""), LoginResult::refused, 10020},
      {body("<html>"), LoginResult::refused, 10020},
      {body(R"({"result":null})"), LoginResult::refused, 10020},
      {body(R"({"result":-2})"), LoginResult::refused, 10020, -2},
      {body(R"({"result":0,"account_seq":"9","ip":"127.0.0.1","port":1})"), LoginResult::incomplete, 10021},
      {body(R"({"result":0,"account_seq":"x","ip":"","port":1,"checksum":1})"), LoginResult::incomplete,
       10021},
      {body(R"({"result":0,"account_seq":9,"ip":"","port":"1","checksum":1})"), LoginResult::notConnected,
       10017}};
  for (const auto& one : cases) {
    SCOPED_TRACE(one.reply.body);
    EXPECT_EQ(global().account_Seq, 0);
    servers.replace(path, [&](const WebRequest&) { return one.reply; });
    EXPECT_EQ(attempt(), one.outcome);
    EXPECT_EQ(result->result, one.result);
    EXPECT_EQ(util::GetLastErrorValue(), one.lastError);
  }

  servers.restore();
  servers.delay(path, servers.forever);
  begin();
  stepUntil([&] { return servers.heldBack() > 0; });
  world.frame(web::_timeOutSeconds);
  EXPECT_EQ(outcome(), LoginResult::noReply);

  servers.restore();
  EXPECT_EQ(attempt(), LoginResult::inLobby);
}

TEST_F(Login, WhatIsOddInTheReplyKeepsNobodyOut) {
  const servers::Player& player = servers.signIn("a token&more");
  const std::string checksum = std::to_string(static_cast<uint32_t>(player.checkSum)),
                    port = std::to_string(servers.port(servers::Service::game));
  servers.replace(path, [&](const WebRequest&) {
    return servers::WebReply{.body = R"({"result":"0","account_seq":)" + std::to_string(player.id) +
                                     R"(,"ip":"127.0.0.1","port":)" + port + R"(.0,"checksum":)" + checksum +
                                     ",\"realName\":\"\xC3(\",\"age\":null}"};
  });
  EXPECT_EQ(attempt(), LoginResult::inLobby);
  EXPECT_EQ(loginState().RealName, "\uFFFD(");
}

TEST_F(Login, AGameServerThatStallsEndsInTheDisconnectPopup) {
  const auto silent = [&]<class Request>(Request) { servers.replace([](Connection&, const Request&) {}); };
  const std::pair<std::function<void()>, std::function<bool()>> stalls[] = {
      {[&] { servers.greets = false; }, [] { return net::isConnected(); }},
      {[&] { silent(P_CG_LOGIN()); }, [&] { return !servers.heard<P_CG_LOGIN>().empty(); }},
      {[&] { silent(P_CG_SKILLMIX_FEVER_INFO()); },
       [&] { return !servers.heard<P_CG_SKILLMIX_FEVER_INFO>().empty(); }}};
  for (const auto& [stall, isStalled] : stalls) {
    stall();
    begin();
    stepUntil([&] {
      NetworkManager::Instance().exchange();
      return isStalled() && !servers.step() && NetworkManager::Instance().isQuiet();
    });
    world.frame(NetworkManager::longestSilence);
    EXPECT_EQ(outcome(), LoginResult::ended);
    EXPECT_TRUE(connection()._showDisconnectPopup);
    EXPECT_EQ(global().currentScene, SCENE::SCENE_NONE);
    forget();
    servers.greets = true;
  }
}

TEST_F(Login, ReturnsToTheSceneThatWasLeftWhereThereIsAWayBack) {
  global().ReconnectScene = SCENE::SCENE_ROOM;
  ASSERT_EQ(attempt(), LoginResult::inLobby);
  EXPECT_EQ(global().currentScene, SCENE::SCENE_LOBBY);
  EXPECT_EQ(global().ReconnectScene, SCENE::SCENE_NONE);

  forget();
  global().currentScene = SCENE::SCENE_LOGIN;
  global().ReconnectScene = SCENE::SCENE_CHANNEL;
  ASSERT_EQ(attempt(), LoginResult::inLobby);
  EXPECT_EQ(global().currentScene, SCENE::SCENE_CHANNEL);

  const size_t before = servers.heard<P_CG_REFRESH_DICE_REWARD_LEVEL>().size();
  NetworkProcess::Send_CG_STORYMODE_LIST();
  stepUntil([&] { return servers.heard<P_CG_REFRESH_DICE_REWARD_LEVEL>().size() > before; });
  EXPECT_EQ(global()._nextScene, SCENE::SCENE_NONE);
  EXPECT_EQ(global().currentScene, SCENE::SCENE_CHANNEL);
}

TEST_F(Login, AsksOnceHoweverOftenThePlayersRecordComes) {
  servers.replace([](Connection& connection, const P_CG_LOGIN& request) {
    servers::Answer::find(P_CG_LOGIN::ID)->run(connection, request);
    for (int i = 0; i < 100; ++i) connection.send(P_GC_LOGIN_USER_INFO());
  });
  ASSERT_EQ(attempt(), LoginResult::inLobby);
  EXPECT_EQ(steps.size(), 2u);
  EXPECT_EQ(global().OwnerInfo.accountSeq, servers.accounts().at(0)->id);

  forget();
  servers.replace([](Connection&, const P_CG_SKILLMIX_FEVER_INFO&) {});
  begin();
  stepUntil([&] { return servers.heard<P_CG_SKILLMIX_FEVER_INFO>().size() == 2; });
  forget();
  EXPECT_EQ(outcome(), LoginResult::ended);
  ASSERT_EQ(attempt(), LoginResult::inLobby) << "a login that was cut off holds the next one up";
}

TEST_F(Login, CreatesAUserWhereThereIsNone) {
  servers.options.account = servers::AccountKind::noUser;
  loginState()._dbgAutoCreateUser = true;
  ASSERT_EQ(attempt(), LoginResult::inLobby);
  EXPECT_EQ(global().OwnerInfo.nickName.str(), "Guest" + std::to_string(global().account_Seq));
}

TEST_F(Login, CanEndInAPracticeMatch) {
  servers.replace([](Connection&, const P_CG_SINGLE_MATCH&) {});
  loginState()._DirectPractice = true;
  begin();
  stepUntil([&] { return !servers.heard<P_CG_SINGLE_MATCH>().empty(); });
  EXPECT_EQ(servers.heard<P_CG_SINGLE_MATCH>()[0].playType, Define::PLAY_TYPE::PLAY_TYPE_AI_2);
  EXPECT_EQ(global().currentScene, SCENE::SCENE_NONE);
}

TEST_F(Login, AReconnectKeepsWhatTheMatchHasOrStartsAnewWhenItIsOver) {
  ASSERT_EQ(attempt(), LoginResult::inLobby);
  steps.clear();
  const auto reconnect = [&] {
    NetworkProcess::DoDisconnect();
    connection().useDirectReconnectGame = true;
    NetworkProcess::ConnectGameServer();
  };

  servers.replace([](Connection& connection, const P_CG_LOGIN&) {
    P_GC_LOGIN verdict;
    verdict.result = P_GC_LOGIN::Result::RC_CONTINUE_INGAME;
    connection.send(verdict);
    connection.send(P_GC_LOGIN_USER_INFO());
    P_GC_PING ping;
    ping.accumLatency = 1;
    connection.send(ping);
  });
  servers.replace([](Connection&, const P_CG_PONG&) {});
  global().currentScene = SCENE::SCENE_GAME;
  reconnect();
  stepUntil([] { return connection()._Latency == 1; });
  EXPECT_TRUE(matchEntry().isContinueGame);
  EXPECT_NE(global().OwnerInfo.accountSeq, 0);

  servers.restore();
  gameState<MatchEntry>().end();
  reconnect();
  stepUntil([&] { return world.sceneName() == "scene_clear"; });
  EXPECT_FALSE(net::isConnected() || connection().useDirectReconnectGame);
  EXPECT_THAT(steps, IsEmpty());
}

TEST_F(Login, DescribesADeviceWhoseTextsDoNotFit) {
  expectError("Too long pic url");
  ASSERT_EQ(attempt(), LoginResult::inLobby);
  servers.replace([](Connection&, const P_CG_LOGIN&) {});
  LoginDevice device;
  device.model = std::string(30, 'm') + "한글";
  device.authType = 5;
  for (const size_t length : {512, 513}) {
    device.profileImage = std::string(length, 'p');
    NetworkProcess::Send_CG_LOGIN(device);
  }
  stepUntil([&] { return servers.heard<P_CG_LOGIN>().size() == 3; });
  const auto heard = servers.heard<P_CG_LOGIN>();
  EXPECT_EQ(heard[1].picURL.view().size(), 512u);
  EXPECT_TRUE(heard[2].picURL.empty());
  EXPECT_EQ(heard[1].env.deviceModel.view(), std::string(30, 'm'));
  EXPECT_EQ(heard[1].env.tesslyTrackerADID.view(), "null");
  EXPECT_EQ(heard[1].env.build_version.view(), "10.0");
  EXPECT_EQ(heard[1].birthday, 5);
}

}  // namespace
