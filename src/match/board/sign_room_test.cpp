/*
 * Lets signs of 40 by 20 settle in a bare room and checks who gives way, how far, and when a place
 * becomes free again. The ranks and the order of the calls decide the results, since each sign
 * only knows the stands taken before it asks.
 */
#include "match/board/sign_room.h"

#include <gtest/gtest.h>

#include "engine/world.h"
#include "widgets/root.h"

namespace {

using engine::Vec3;

class SignRoomTest : public testing::Test {
 protected:
  // `world_` is declared before `room_` and so exists when the room's object is created.
  SignRoomTest() : room_(engine::Object::create("room").add<SignRoom>()) {
    room_.object().add<widget::Root>();
  }

  engine::Object& sign(const char* name) { return engine::Object::create(name, &room_.object()); }
  // Where a sign of 40 by 20 ends up that wants to stand there.
  Vec3 settled(const engine::Object& sign, SignRank rank, Vec3 at, Vec3 reach = {50, 50, 50}) {
    const SignBox wanted{at, {20, 10, 0}};
    // Each frame covers 0.6 of the way that is left, so after 40 of them the glide is over.
    for (int frames = 0; frames < 40; ++frames) {
      room_.settle(sign, rank, wanted, reach);
      world_.frame(0.05);
    }
    return at + room_.settle(sign, rank, wanted, reach);
  }

  engine::World world_;
  SignRoom& room_;
};

TEST_F(SignRoomTest, TheLowerRankMakesWayAlsoForWhoComesLater) {
  engine::Object &status = sign("status"), &toll = sign("toll"), &face = sign("face");
  EXPECT_EQ(settled(status, SignRank::status, {}), Vec3());
  EXPECT_EQ(settled(toll, SignRank::toll, {5, 0, 0}), Vec3(5, 0, 0));
  // The nearest free place is 21 up or down: two halves of 10 and the gap. Aside it would be at
  // least 36.
  EXPECT_GE(std::abs(settled(status, SignRank::status, {}).y), 20);
  room_.take(face, SignRank::face, {{5, 8, 0}, {20, 10, 0}});
  // Below the face, at 8 - 21 = -13.
  EXPECT_LT(settled(toll, SignRank::toll, {5, 0, 0}).y, -10);
  // Above the face it is 8 + 21 = 29, nearer than 34 down, below the toll.
  EXPECT_GT(settled(status, SignRank::status, {}).y, 20) << "both are below it now";
}

TEST_F(SignRoomTest, AmongEqualsTheFirstOneStaysAndItsPlaceIsFreeWhenItIsHidden) {
  engine::Object &first = sign("first"), &second = sign("second");
  EXPECT_EQ(settled(first, SignRank::toll, {}), Vec3());
  EXPECT_NE(settled(second, SignRank::toll, {}), Vec3());
  EXPECT_EQ(settled(first, SignRank::toll, {}), Vec3());
  first.setActive(false);
  EXPECT_NEAR(settled(second, SignRank::toll, {}).y, 0, 0.1);
}

TEST_F(SignRoomTest, ASignStaysWithinItsReachAndOnTheScreen) {
  engine::Object &panel = sign("panel"), &toll = sign("toll");
  room_.take(panel, SignRank::panel, {{}, {200, 200, 0}});
  const Vec3 place = settled(toll, SignRank::toll, {190, 0, 0}, {40, 5, 5});
  // The panel ends at 200, so with its half of 20 and the gap the sign stands at 221, a shift of
  // 31 out of the 40 allowed.
  EXPECT_NEAR(place.x, 220, 2);
  EXPECT_NEAR(place.y, 0, 0.1);
  const float edge = widget::Root::unitsWide / 2.0f;
  EXPECT_NEAR(settled(toll, SignRank::toll, {edge, 0, 0}).x, edge - 20, 0.1);
}

}  // namespace
