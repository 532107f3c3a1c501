/*
 * Places colliders in a world and asks what lies at a point or along a ray. Turned, scaled, hollow
 * and flat shapes show that the transforms are respected, and switched-off ones that they leave
 * the lists.
 */
#include "engine/physics.h"

#include <gmock/gmock.h>

#include "engine/object.h"
#include "engine/world.h"

namespace engine {
namespace {

struct PhysicsTest : testing::Test {
  World world;
  Object& object = Object::create("thing");
};

TEST_F(PhysicsTest, FlatCollidersAreFoundWhereTheyShow) {
  object.setPosition({10, 0});
  object.setScale({2, 1, 1});
  object.setAngles({0, 0, 90});
  auto& arrow = object.add<PolygonCollider2D>();
  arrow.points = {{-1, -1}, {1, 0}, {-1, 1}, {-0.5f, 0}};  // hollow at its back
  Object& front = Object::create("front");
  front.setPosition({10, 0, -5});
  auto& box = front.add<BoxCollider2D>();
  EXPECT_THAT(collidersAt({10, 0}), testing::ElementsAre(Ref<Collider2D>(box), Ref<Collider2D>(arrow)));
  // The arrow's tip points up and is twice as long, so it reaches y = 2. At -1.5 the point is
  // -0.75 in the arrow's own space, within the notch at its back.
  EXPECT_THAT(collidersAt({10, 1.8f}), testing::ElementsAre(Ref<Collider2D>(arrow)));
  EXPECT_THAT(collidersAt({10, -1.5f}), testing::ElementsAre());
  // One is switched off by itself, the other through its object.
  box.setEnabled(false);
  object.setActive(false);
  EXPECT_THAT(collidersAt({10, 0}), testing::ElementsAre());
}

TEST_F(PhysicsTest, RaysMeetSolidBoxesTheNearestFirst) {
  Object& behind = Object::create("behind");
  behind.setPosition({0, 0, 5});
  behind.setAngles({0, 45, 0});
  behind.setLayer(layerByName("UI"));
  auto& far = behind.add<BoxCollider>();
  auto& near = object.add<BoxCollider>();
  near.size = {2, 2, 0};  // as flat as a card
  const Ray ray{{0.5f, 0, -10}, {0, 0, 1}};
  RayHit hits[3];
  ASSERT_EQ(castRay(ray, hits), 2u);
  EXPECT_EQ(hits[0].collider, Ref<BoxCollider>(near));
  EXPECT_FLOAT_EQ(hits[0].distance, 10);
  // The turned box shows an edge to the ray, sqrt(0.5) before its middle; half a unit to the side
  // its face lies 0.5 farther back.
  EXPECT_NEAR(hits[1].point.z, 5 - (std::sqrt(0.5f) - 0.5f), 1e-4);
  EXPECT_EQ(castRay(ray, std::span(hits, 1)), 1u);
  EXPECT_EQ(hits[0].collider, Ref<BoxCollider>(near));
  EXPECT_EQ(castRay(ray, 1ull << layerByName("UI")).collider, Ref<BoxCollider>(far));
  EXPECT_FALSE(castRay({{5, 0, -10}, {0, 0, 1}}).collider);
  EXPECT_FALSE(castRay({{0, 0, 20}, {0, 0, 1}}).collider) << "behind the ray";
}

}  // namespace
}  // namespace engine
