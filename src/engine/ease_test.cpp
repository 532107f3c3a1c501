#include "engine/ease.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Ease, BeginsAtZeroEndsAtOneAndIsEvenWhereItEasesBothEnds) {
  for (int i = 0; i <= static_cast<int>(Ease::inOutBounce); ++i) {
    const Ease ease = static_cast<Ease>(i);
    EXPECT_NEAR(eased(ease, 0), 0, 1e-5) << i;
    EXPECT_NEAR(eased(ease, 1), 1, 1e-5) << i;
    const bool isEven = i % 3 == 0;  // the linear one, and those that ease in and out
    if (!isEven) continue;
    for (const float time : {0.1f, 0.3f, 0.5f})
      EXPECT_NEAR(eased(ease, time) + eased(ease, 1 - time), 1, 1e-4) << i << " at " << time;
  }
  EXPECT_GT(eased(Ease::outBack, 0.7f), 1);
  EXPECT_NEAR(eased(Ease::outBounce, 1 / 2.75f), 1, 1e-5);
}

}  // namespace
}  // namespace engine
