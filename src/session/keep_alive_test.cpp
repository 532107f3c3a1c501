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
  ping.time = 1234, ping.accumLatency = 48.9;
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
  world.pause(true), world.pause(false);
  EXPECT_THAT(requestIds(),
              ElementsAre(P_CG_DELAYED_PINGPONG::ID, P_CG_DELAYED_PINGPONG::ID, P_CG_SERVER_TIME::ID));
  P_GC_SERVER_TIME told;
  told.serverTime = 1'800'000'000, told.serverMilisecondTime = told.serverTime * 1000;
  serverSends(told);
  EXPECT_EQ(now(), told.serverTime);

  global().currentScene = GameGlobal::SCENE::SCENE_GAME;  // which announces it itself
  world.pause(true);
  EXPECT_THAT(requestIds(), testing::IsEmpty());
}

}  // namespace
