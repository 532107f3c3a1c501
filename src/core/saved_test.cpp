/*
 * Checks fallbacks, keys with a number in them and storage across a reload.
 */
#include "core/saved.h"

#include <gtest/gtest.h>

namespace {

enum class Tab { list, parts };

TEST(SavedValues, ComeBackAfterARestart) {
  const Saved<Tab> tab{"TEST_TAB", Tab::parts};
  const Saved<int64_t> seen{"TEST_SEEN_", -1}, inTheMiddle{"TEST_{}_SEEN"};
  EXPECT_EQ(tab.get(), Tab::parts);
  // Differs from the fallback, so a value that was lost would show.
  tab.set(Tab::list);
  // Doesn't fit into 32 bits, so a shortened number would show.
  seen.of(7).set(1LL << 40);
  inTheMiddle.of(7).set(2);
  engine::settings::save();
  engine::settings::reload();
  EXPECT_EQ(tab.get(), Tab::list);
  EXPECT_EQ(seen.of(7).get(), 1LL << 40);
  EXPECT_EQ(seen.of(8).get(), -1);
  EXPECT_EQ(engine::settings::getText("TEST_7_SEEN"), "2");
}

}  // namespace
