#include "testing/log_watch.h"

#include <gmock/gmock.h>

#include "engine/log.h"

namespace {

TEST(LogWatch, KeepsTheErrorsThatNobodyExpected) {
  engine::guarded("hook", [] { throw std::runtime_error("broken"); });
  engine::logError("known trouble");
  engine::logWarning("only a warning");
  expectError("known");
  EXPECT_THAT(takeErrors(), testing::ElementsAre("hook: broken"));
}

}  // namespace
