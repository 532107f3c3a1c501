#include "core/notification_extension.h"

#include <gtest/gtest.h>

TEST(Notifications, CountTheirChildren) {
  using namespace NotificationExtension;
  Set("A/B/x");
  Set("A/B/y");
  Set("A/B/y");
  EXPECT_EQ(GetCount("A/B"), 2);
  EXPECT_EQ(GetCount("A"), 1);
  Reset("A/B/x");
  EXPECT_TRUE(Exist("A"));
  Reset("A/B/y");
  EXPECT_FALSE(Exist("A/B") || Exist("A"));
}
