#include "engine/random.h"

#include <gmock/gmock.h>

namespace engine {
namespace {

TEST(Random, RangesIncludeWhatTheyShould) {
  random::seed(7);
  std::set<int> met;
  for (int i = 0; i < 1000; ++i) met.insert(random::range(-1, 2));
  EXPECT_THAT(met, testing::ElementsAre(-1, 0, 1));
  EXPECT_EQ(random::range(5, 5), 5);
  EXPECT_EQ(random::range(5, 1), 5);
  random::seed(7);
  const int first = random::range(0, 1000000);
  random::seed(7);
  EXPECT_EQ(random::range(0, 1000000), first);
  for (int i = 0; i < 1000; ++i) {
    const float value = random::range(2.f, 3.f);
    EXPECT_TRUE(value >= 2 && value <= 3) << value;
  }
}

}  // namespace
}  // namespace engine
