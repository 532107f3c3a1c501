#include "session/keep_alive.h"

#include "core/time_manager.h"
#include "session/disconnect.h"
#include "session/test_session.h"

namespace {

using testing::ElementsAre;

struct KeepAlive : SessionTest {};

TEST_F(KeepAlive, AnswersAPingAndKeepsItsLatency) {
  std::vector<int64_t> told;
  const auto hud = connection().latencyChanged.listen([&](int64_t latency) { told.push_back(latency); });
  EXPECT_TRUE(NetworkProcess::Send_CG_DELAYED_PINGPONG(90));
  P_GC_PING ping;
  ping.time = 1234;
  ping.accumLatency = 48.9;
  serverSends(ping);
  const auto sent = requests();
  ASSERT_EQ(sent.size(), 2u);
  EXPECT_EQ(sent[0]->as<P_CG_DELAYED_PINGPONG>().dealyedPingPong, 90);
  EXPECT_EQ(sent[1]->as<P_CG_PONG>().time, 1234);
  EXPECT_EQ(connection()._delayedPingPong, 0);

  ping.accumLatency = INFINITY;
  serverSends(ping);
  EXPECT_THAT(told, ElementsAre(48, INT64_MIN));

  wire.Disconnect();
  EXPECT_FALSE(NetworkProcess::Send_CG_DELAYED_PINGPONG());
  EXPECT_EQ(connection()._delayedPingPong, 0);
}

TEST_F(KeepAlive, AnnouncesItsAbsenceAndAsksTheTimeOnItsReturn) {
  world.pause(true);
  world.pause(false);
  EXPECT_THAT(requestIds(),
              ElementsAre(P_CG_DELAYED_PINGPONG::ID, P_CG_DELAYED_PINGPONG::ID, P_CG_SERVER_TIME::ID));
  P_GC_SERVER_TIME told;
  told.serverTime = 1'800'000'000;
  told.serverMilisecondTime = told.serverTime * 1000;
  serverSends(told);
  EXPECT_EQ(now(), told.serverTime);

  global().currentScene = GameGlobal::SCENE::SCENE_GAME;  // which announces it itself
  world.pause(true);
  EXPECT_THAT(requestIds(), testing::IsEmpty());
}

TEST_F(KeepAlive, AsksTheTimeOnceMoreWhenTheAnswerWasSlow) {
  int64_t bars = -1;
  const auto hud = connection().latencyChanged.listen([&](int64_t latency) { bars = latency; });
  P_GC_SERVER_TIME told;
  told.serverTime = 1'800'000'000;
  told.serverMilisecondTime = told.serverTime * 1000;
  const auto answerLate = [&] {
    requests();
    pass(9);
    serverSends(told);
  };
  pass(1);
  NetworkProcess::Send_CG_SERVER_TIME();
  answerLate();
  EXPECT_THAT(requestIds(), ElementsAre(P_CG_SERVER_TIME::ID));
  serverSends(told);
  EXPECT_EQ(now(), told.serverTime);
  EXPECT_EQ(bars, 0);
  NetworkProcess::Send_CG_SERVER_TIME();
  answerLate();
  answerLate();
  EXPECT_THAT(requestIds(), testing::IsEmpty()) << "a line that is always slow";
}

struct SilentServer : SessionTest {
  BareServer sameServer;  // for other connections
  SilentServer() { global().ownRecords().port = sameServer.port; }
  void live(int seconds) {
    for (; seconds > 0 && wire.IsServerConnected(); --seconds) pass(1);
  }
  void pingEvery(int seconds) {
    for (int pings = 0; pings < 4; ++pings) {
      live(seconds);
      serverSends(P_GC_PING());
    }
  }
  void expectGivenUpAfter(int seconds) {
    live(seconds - 2);
    EXPECT_TRUE(wire.IsServerConnected());
    live(4);
    EXPECT_FALSE(wire.IsServerConnected());
  }
};

TEST_F(SilentServer, MayComeBackForThreeQuartersOfAMinute) {
  pingEvery(10);
  live(43);
  serverSends(P_GC_PING());
  expectGivenUpAfter(45);
  greeted();
  pingEvery(40);
  expectGivenUpAfter(45);
  greeted();
  pingEvery(10);
  pass(600);
  world.pause(true);
  pass(600);
  world.pause(false);  // no frame has looked for pings meanwhile
  EXPECT_TRUE(wire.IsServerConnected());
  greeted();
  live(1000);
  EXPECT_TRUE(wire.IsServerConnected()) << "it never pings";
}

TEST_F(SilentServer, IsGivenUpSoonIfItGreetsAnotherConnection) {
  int64_t latency = 0;
  const auto bars = connection().latencyChanged.listen([&](int64_t told) { latency = told; });
  pingEvery(10);
  requests();
  live(16);
  EXPECT_THAT(requestIds(), ElementsAre(P_CG_SERVER_TIME::ID));
  EXPECT_EQ(latency, 15'000);
  sameServer.accept();
  sameServer.send(bytesOf(P_GC_CONNECT_OK()));
  expectGivenUpAfter(18);
}

TEST_F(SilentServer, MaySendALongMessageSlowlyButNotOnlyItsBeginning) {
  const auto beginMessage = [&] {
    greeted();
    pingEvery(10);
    const int32_t header[] = {64 << 10, P_GC_SERVER_TIME::ID};
    server.send({reinterpret_cast<const uint8_t*>(header), sizeof header});
  };
  beginMessage();
  const std::vector<uint8_t> part(2 << 10);
  for (int parts = 0; parts < 20; ++parts) {
    live(20);
    server.send(part);
  }
  EXPECT_TRUE(wire.IsServerConnected());
  beginMessage();
  for (int pings = 0; pings < 5; ++pings) {
    live(10);
    server.send(bytesOf(P_GC_PING()));
  }
  EXPECT_FALSE(wire.IsServerConnected());
}

}  // namespace
