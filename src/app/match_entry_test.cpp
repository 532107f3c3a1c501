#include "app/match_entry.h"

#include <gtest/gtest.h>

#include "data/records/define.h"

namespace {

using Cause = Define::MatchingNoticeCause;
using Stage = MatchEntry::Stage;
using Type = Define::PLAY_TYPE;

net::Sent sent() { return net::Sent(std::make_shared<net::Sent::State>()); }

TEST(WayIntoAMatch, ANoticeIsOfTheOneThatIsStillBeingLeft) {
  MatchEntry entry;
  entry.begin(Stage::searching);
  EXPECT_FALSE(entry.takeForEarlierWay(Cause::MNC_VEY_UNSUITABLE));
  entry.leave(sent());
  entry.begin(Stage::searching);
  entry.leave(sent());
  entry.begin(Stage::searching);
  EXPECT_FALSE(entry.isLeaving());
  EXPECT_TRUE(entry.takeForEarlierWay(Cause::MNC_GUEST_GONE));
  EXPECT_TRUE(entry.takeForEarlierWay(Cause::MNC_MATCHING_BREAKED)) << "the first search ends by itself";
  EXPECT_TRUE(entry.takeForEarlierWay(Cause::MNC_LEAVE_MATCH_SCENE));
  EXPECT_TRUE(entry.takeForEarlierWay(Cause::MNC_CANNOT_LEAVE_MATCH));
  EXPECT_FALSE(entry.takeForEarlierWay(Cause::MNC_MATCHING_BREAKED));
  EXPECT_FALSE(entry.takeForEarlierWay(Cause::MNC_LEAVE_MATCH_SCENE));
}

TEST(WayIntoAMatch, AServerThatHasEndedOneNeedNotAnswerItsGoodbye) {
  MatchEntry entry;
  entry.begin(Stage::inRoom);
  entry.leave(sent());
  EXPECT_FALSE(entry.takeForEarlierWay(Cause::MNC_HOST_GONE));
  entry.begin(Stage::searching);
  EXPECT_FALSE(entry.takeForEarlierWay(Cause::MNC_VEY_UNSUITABLE));
  entry.leave(sent());
  EXPECT_TRUE(entry.isLeaving());
  EXPECT_FALSE(entry.takeForEarlierWay(Cause::MNC_LEAVE_MATCH_SCENE));
  EXPECT_FALSE(entry.isLeaving());
}

TEST(WayIntoAMatch, AnOfferHoldsForTheMatchThatItNames) {
  P_GC_SUGGEST_GUEST offer;
  offer.hostID = 5;
  offer.pt = Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_2;
  offer.mapID = 1;
  offer.slot = 1;
  const auto isVoidAfter = [&](auto change) {
    P_GC_SUGGEST_GUEST next = offer;
    change(next);
    return isTakenBack(offer, next);
  };
  EXPECT_FALSE(isVoidAfter([](auto& next) { next.slot = 2; }));
  EXPECT_FALSE(isVoidAfter([](auto& next) {
    next.hostID = 6;
    next.mapID = 2;
  }));
  EXPECT_TRUE(isVoidAfter([](auto& next) { next.mapID = 2; }));
  EXPECT_TRUE(isVoidAfter([](auto& next) { next.pt = Type::PLAY_TYPE_GRADE_TEAM_4_ROOKIE; }));
}

}  // namespace
