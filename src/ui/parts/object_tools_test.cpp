#include "ui/parts/object_tools.h"

#include "ui/parts/test_parts.h"

namespace {

struct ObjectTools : PartsScreen {};

TEST_F(ObjectTools, AnAdvertShowsItsOwnIconWithoutThePass) {
  load(R"(<object path="{ad,free}"/>)");
  UIFreeAdvertisingIcon icon;
  icon.Initialize(at("ad"), at("free")), icon.Initialize(at("free"), at("ad"));
  icon.Refresh();
  EXPECT_TRUE(at("ad").active());
  EXPECT_FALSE(at("free").active());
}

}  // namespace
