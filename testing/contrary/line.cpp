// Does the game get along with a bad line? It falls silent for some seconds, or the player gets a new address, as
// between two networks: then nothing comes over the old connections any more, and nobody is told. Or the web services
// stay away. Each test says what a player should see. They take seconds, for only the game's own time passes:
//
//   tools/contrary line
#include <deque>

#include "core/saved.h"
#include "match/core/ingame_main.h"
#include "match/entry/match_making.h"
#include "net/messages/login.h"
#include "servers/connection.h"
#include "servers/network.h"
#include "servers/strict.h"
#include "testing/sign_in.h"

// --- the line

std::deque<std::function<void()>> onTheWay;  // while the line is silent, they wait here
int address = 0;                             // the player's; another one leaves the old connections dead

// Stands between a client and its server.
struct Wire final : servers::Socket, std::enable_shared_from_this<Wire> {
  explicit Wire(std::shared_ptr<servers::Socket> client) : client(std::move(client)) {}

  void write(std::span<const uint8_t> bytes) override {
    carry([this, all = std::vector(bytes.begin(), bytes.end())] { client->write(all); });
  }
  void close() override {
    carry([this] { client->close(); });
  }
  void cut() override {
    carry([this] { client->cut(); });
  }
  void carry(std::function<void()> message) {
    onTheWay.push_back([self = shared_from_this(), message] {
      if (self->from == address) message();
    });
  }

  const std::shared_ptr<servers::Socket> client;
  const int from = address;
};

const servers::OnConnect lay{[](servers::Connection& connection) {
  const auto wire = std::make_shared<Wire>(connection.socket_);
  wire->received = wire->client->received;
  wire->ended = wire->client->ended;
  wire->client->received = [wire](auto bytes) {
    wire->carry([wire, all = std::vector(bytes.begin(), bytes.end())] {
      if (wire->received) wire->received(all);
    });
  };
  wire->client->ended = [wire] {
    wire->carry([wire] {
      wire->received = nullptr;
      std::exchange(wire->ended, nullptr)();
    });
  };
  connection.socket_ = wire;
}};

struct OnALine : Playing {
  OnALine() {
    logsIn = false;  // by the title, to be able to come back
    allowFlaw("");   // other tests look for flaws
    onTheWay.clear();
    time().every(frameSeconds, [this] {
      while (time().running() >= silentUntil && !onTheWay.empty()) {
        const auto message = std::move(onTheWay.front());
        onTheWay.pop_front();
        message();
      }
    });
  }

  servers::Clock& time() { return servers().state<servers::Line>().clock; }
  void fallSilent(double seconds) { silentUntil = time().running() + seconds; }
  // By then the game knows the server's rhythm.
  void passSomePings() {
    const auto heard = [this] { return servers().heard<P_CG_PONG>().size(); };
    waitUntil([&] { return heard() == 4; }, 60);
  }

  // --- a match against the computer
  ingame_main* match() { return world().findComponent<ingame_main>().get(); }
  bool canThrow() { return match() && match()->_remainedCycle > 0 && canTap("btn_roll"); }
  void playToTheThirdThrow() {
    NetworkProcess::Send_CG_SINGLE_MATCH(Define::PLAY_TYPE::PLAY_TYPE_AI_2, 1, -1, 1);
    for (int turn = 0; turn < 2; ++turn) {
      waitUntil([this] { return canThrow(); }, 120);
      tap("btn_roll");
      pass(3);
    }
    waitUntil([this] { return canThrow(); }, 120);
  }
  // Says yes to what the game asks after a lost connection.
  void goOn(int seconds) {
    for (int second = 0; second < seconds; ++second)
      if (pass(1), canTap("OK")) tap("OK");
  }

  double silentUntil = 0;
};

// --- what should be

struct InTheLobby : OnALine, testing::WithParamInterface<double> {};
TEST_P(InTheLobby, StaysLoggedInThrough24SecondsOfSilence) {
  signInToTheLobby(*this);
  passSomePings();
  pass(GetParam());
  fallSilent(24);
  pass(40);
  EXPECT_TRUE(net::isConnected());
  EXPECT_EQ(servers().heard<P_CG_LOGIN>().size(), 1);
}
INSTANTIATE_TEST_SUITE_P(SecondsAfterAPing, InTheLobby, testing::Values(0, 3, 6, 9));

TEST_F(OnALine, NoticesADeadOneSoonAlsoAfterASilence) {
  signInToTheLobby(*this);
  passSomePings();
  fallSilent(25);
  pass(85);
  ASSERT_TRUE(net::isConnected());
  ++address;
  EXPECT_TRUE(passUntil([] { return !net::isConnected(); }, 45));
}

TEST_F(OnALine, NoticesANewAddressAtOnceAfterSleep) {
  signInToTheLobby(*this);
  passSomePings();
  ++address;
  world().frame(600);
  EXPECT_TRUE(passUntil([] { return !net::isConnected(); }, 12));
}

TEST_F(OnALine, KeepsTheTurnThrough40SecondsOfSilence) {
  signInToTheLobby(*this);
  passSomePings();
  playToTheThirdThrow();
  fallSilent(40);
  tap("btn_roll");
  goOn(50);
  ASSERT_TRUE(match() && net::isConnected());
  EXPECT_FALSE(match()->IsAutoPlay) << "the computer plays for the player";
}

TEST_F(OnALine, IsBackInTheMatchSoonAfterANewAddress) {
  signInToTheLobby(*this);
  passSomePings();
  playToTheThirdThrow();
  ++address;
  tap("btn_roll");
  goOn(35);
  if (match() && match()->IsAutoPlay) tap("btn_auto_progress");  // the computer has played meanwhile
  EXPECT_EQ(servers().heard<P_CG_LOGIN>().size(), 2);
  EXPECT_TRUE(passUntil([this] { return match() && !match()->IsAutoPlay; }, 10));
}

TEST_F(OnALine, FillsTheShopSoonAfterTheWebServicesAreBack) {
  goToTheTitle(*this);
  servers().delay("*", servers::Servers::forever);
  servers().delay("/login/LoginProcess", 0);
  tap("@login_play");
  pass(700);  // the game asks less and less often
  servers().restore();
  while (popups() > 0) back();
  Saved<std::string>("Shop").set("seen");
  go(SCENE_SHOP);
  EXPECT_TRUE(passUntil([this] { return bool(sees({"btn_purchase", "75"})); }, 30));
}
