// Whole matches, in which the client is compared with its server after every turn.
#include "match/local/unseen_match.h"

#include <gmock/gmock.h>

#include "engine/random.h"
#include "match/entry/test_online.h"
#include "match/local/chance_player.h"
#include "match/local/dummy_server.h"
#include "match/local/local_match.h"
#include "match/local/test_audit.h"
#include "servers/match/hosted_match.h"

namespace {

using Type = Define::PLAY_TYPE;
constexpr int longest = 100'000;  // frames; a match takes some hundreds

struct Unseen : OnlineClient {
  Unseen(int32_t playType, uint64_t seed, int32_t mapID = 1) : OnlineClient({.seed = seed}) {
    engine::startFree(play(playType, seed, mapID));
    passUntil([this] { return main() && main()->_isLoadEnd; });
    hosted = servers::HostedMatch::of(me);
    audit.emplace(*hosted, *main());
    watching = main()->played.listen([this](const PACKET_GAME_BASE&) { pause = 0; });
    for (int frame = 0, compared = 0; frame < longest && line.empty(); ++frame) {
      world.frame(0.25);
      if (audit->turnsEnded > compared) {  // the server waits at the end of that turn until it is let go on
        while (!audit->isSettled()) world.frame(0.25);
        compared = audit->turnsEnded;
        audit->compare();
      }
      serve(0.25);
      longestPause = std::max(longestPause, pause += 0.25);
    }
    audit->compare();
  }
  engine::Routine play(int32_t playType, uint64_t seed, int32_t mapID) {
    line = co_await playUnseenMatch(playType, seed, mapID);
  }

  std::shared_ptr<servers::HostedMatch> hosted;
  std::optional<Audit> audit;
  std::string line;
  double pause = 0, longestPause = 0;  // seconds without a message
  engine::Subscription watching;
};

struct OnTheGameServer : testing::TestWithParam<int32_t> {};

TEST_P(OnTheGameServer, MatchesEndAndTheClientAgreesAfterEveryTurn) {
  for (uint64_t seed = 1; seed <= 8; ++seed) {
    Unseen match(GetParam(), seed);
    SCOPED_TRACE("seed " + std::to_string(seed));
    EXPECT_EQ(match.audit->mistake, "");
    EXPECT_GT(match.audit->comparisons, 8);
    EXPECT_GT(match.audit->cardsUsed, 0);
    EXPECT_LT(match.longestPause, 20) << "the player had no answer, and the server played for them";
    EXPECT_THAT(match.line, testing::ContainsRegex(" wins? after "));
    EXPECT_TRUE(match.hosted->IsOver());
    EXPECT_EQ(match.global.WalletInfo.vey_value, match.me.wallet.vey_value);
    EXPECT_EQ(match.global.OwnerInfo.exp, match.me.userInfo.exp);
    EXPECT_FALSE(match.global.IsLockPacket());
    EXPECT_THAT(match.servers.complaints, testing::IsEmpty());
  }
}
INSTANTIATE_TEST_SUITE_P(Whole, OnTheGameServer,
                         testing::Values(Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE,
                                         Type::PLAY_TYPE_FREE_INDIVIDUAL_3, Type::PLAY_TYPE_FREE_INDIVIDUAL_4,
                                         Type::PLAY_TYPE_FREE_TEAM_4));

TEST(UnseenMatch, TheClientAgreesOnBoardsThatAreMoreThanARing) {
  for (const int32_t map : {5, 122, 127, 141, 144}) {  // crossings, cannons, the fairy's road, mats
    Unseen match(Type::PLAY_TYPE_FREE_INDIVIDUAL_2, 3, map);
    EXPECT_EQ(match.global.RoomInfo.mapID, map);
    EXPECT_EQ(match.audit->mistake, "") << "on map " << map;
    EXPECT_TRUE(match.hosted->IsOver()) << "on map " << map;
  }
}

TEST(UnseenMatch, TheSameSeedGivesTheSameMatch) {
  const auto lineOf = [](uint64_t seed) { return Unseen(Type::PLAY_TYPE_FREE_INDIVIDUAL_2, seed).line; };
  const std::string first = lineOf(7);
  EXPECT_EQ(first, lineOf(7));
  EXPECT_NE(first, lineOf(8));
}

// --- on this device

void playToTheEnd(engine::World& world, uint64_t seed, double frame) {
  const auto server = world.findComponent<dummy_server>();
  const auto main = world.findComponent<ingame_main>();
  main->object().add<ChancePlayer>().Init(*main, seed);
  Audit audit(*server, *main);
  for (int i = 0; i < longest && !(server->IsOver() && audit.isSettled()); ++i) {
    world.frame(frame);
    if (audit.isSettled()) audit.compare();
  }
  EXPECT_EQ(audit.mistake, "") << "seed " << seed;
  EXPECT_TRUE(server->IsOver()) << "seed " << seed;
}

// In tens, so that they are shared out among the processors.
struct TenLocalMatches : testing::TestWithParam<uint64_t> {};

TEST_P(TenLocalMatches, EndAndAreShownAsTheServerPlaysThem) {
  for (uint64_t seed = GetParam(); seed < GetParam() + 10; ++seed) {
    engine::World world;
    engine::random::seed(seed);
    GameGlobal::DoReset();
    nextLocalMatch().emplace();
    engine::Object& place = engine::Object::create("MainMessage");
    place.add<dummy_server>();
    place.add<ingame_main>().LoadGamePlayData();
    playToTheEnd(world, seed, 0.25);
  }
}
INSTANTIATE_TEST_SUITE_P(Whole, TenLocalMatches, testing::Range<uint64_t>(0, 100, 10));

TEST(LocalMatch, WithAllThatIsSeenOfItEndsAndAgreesWithTheServer) {
  engine::World world;
  engine::random::seed(6);
  beginLocalMatch();
  const auto main = [&] { return world.findComponent<ingame_main>(); };
  while (!main() || !main()->_isLoadEnd) world.frame(0.1);
  playToTheEnd(world, 6, 0.1);
}

}  // namespace
