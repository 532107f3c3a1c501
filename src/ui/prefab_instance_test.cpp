#include "ui/prefab_instance.h"

#include <gtest/gtest.h>

#include "engine/world.h"

namespace {

using engine::Object;

TEST(PrefabInstances, DropStaleCopiesOfTheirPiece) {
  engine::World world;
  Object& holder = Object::create("PI_STAR");
  Object::create("ITEM_STAR (1)", &holder);
  Object::create("glow", &holder);
  auto& placeholder = holder.add<PrefabInstance>();
  placeholder._prefab = "Prefab/ITEM_STAR";
  placeholder.Initialize();
  world.frame(0.05);
  EXPECT_TRUE(placeholder.Instance() && holder.find("glow"));
  EXPECT_EQ(holder.childCount(), 2u);
}

}  // namespace
