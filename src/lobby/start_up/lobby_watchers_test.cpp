/*
 * Checks that timed records are asked for again when they run out, and not before. The tests set a
 * reset time a few seconds ahead, let time pass with pass(), and compare how many requests of a
 * type have been counted. Counts are taken as differences where start-up may already have asked. A
 * visit must be started and waited for before records are changed.
 */
#include "app/event_states.h"
#include "app/schedules.h"
#include "core/time_manager.h"
#include "lobby/start_up/test_visits.h"
#include "missions/matching_cards/matching_cards.h"
#include "net/messages/lobby_events.h"
#include "net/messages/membership.h"

namespace {

using servers::Player;

struct LobbyWatchers : LobbyVisits {
  // How often a record is asked for that starts over in a few seconds.
  template <class Request, class Reply>
  size_t askedAtReset() {
    // The reset lies 5 seconds ahead: after 2 seconds nothing may have been asked, after 8 the
    // difference shows the requests made since.
    const size_t before = asked<Request>();
    Reply record;
    record._info._resetTime = now() + 5;
    tell(record);
    pass(2);
    EXPECT_EQ(asked<Request>(), before) << "too early";
    pass(6);
    return asked<Request>() - before;
  }
};

TEST_F(LobbyWatchers, AnOpenEventIsAskedForAgainAtEachReset) {
  servers().replace(
      [](Player& player, const P_CG_MATCHING_CARD_SCHEDULE&) { player.send(P_GC_MATCHING_CARD_SCHEDULE()); });
  servers().replace([](Player& player, const P_CG_REFRESH_MATCHING_CARD_INFO&) {
    P_GC_REFRESH_MATCHING_CARD_INFO reply;
    // Each reply sets the next reset 5 seconds on, so the 7 seconds passed below cross one reset
    // but not a second.
    reply.info.resetTime = player.servers.clock.now() + 5;
    player.send(reply);
  });
  start();
  waitForStart();
  pass(1);
  EXPECT_EQ(asked<P_CG_REFRESH_MATCHING_CARD_INFO>(), 0u);
  matchingCards().MatchingCardSchedule.startTime = 1;
  matchingCards().MatchingCardSchedule.endTime = now() + 3600;
  visitAgain();
  EXPECT_EQ(asked<P_CG_REFRESH_MATCHING_CARD_INFO>(), 1u);
  pass(7);
  EXPECT_EQ(asked<P_CG_REFRESH_MATCHING_CARD_INFO>(), 2u);
  EXPECT_GT(matchingCards().UserMatchingCardInfo.resetTime, 0);
  matchingCards().MatchingCardSchedule.endTime = now() - 1;
  visitAgain();
  EXPECT_EQ(matchingCards().UserMatchingCardInfo.resetTime, -1) << "the event is over";
}

TEST_F(LobbyWatchers, EachEventFollowsItsOwnReset) {
  start();
  waitForStart();
  pass(1);
  EXPECT_EQ((askedAtReset<P_CG_REFRESH_LUCKY_DRAW_INFO, P_GC_REFRESH_LUCKY_DRAW_INFO>()), 1u);
  EXPECT_EQ((askedAtReset<P_CG_REFRESH_STEPPING_STONE_INFO, P_GC_REFRESH_STEPPING_STONE_INFO>()), 1u);
  EXPECT_EQ((askedAtReset<P_CG_REFRESH_GP_GACHA_INFO, P_GC_REFRESH_GP_GACHA_INFO>()), 1u);
}

TEST_F(LobbyWatchers, AMembershipThatRunsOutIsAskedForOnce) {
  start();
  waitForStart();
  pass(1);
  const size_t before = asked<P_CG_USER_MEMBERSHIP_INFO>();
  global().ownRecords().UserMembershipInfo.resetTime = now() + 6;
  visitAgain();
  EXPECT_EQ(asked<P_CG_USER_MEMBERSHIP_INFO>(), before);
  // Twelve seconds run well past the end at 6, so a request repeated each second would show up as
  // more than one.
  pass(12);
  EXPECT_EQ(asked<P_CG_USER_MEMBERSHIP_INFO>(), before + 1);
}

}  // namespace
