#include "engine/device.h"

#include <gtest/gtest.h>

namespace engine::device {

TEST(Device, SaysThatNothingOpensAPage) {
  const std::string before = std::getenv("PATH");
  setenv("PATH", "/nowhere", 1);
  EXPECT_FALSE(openAddress("https://example.com"));
  setenv("PATH", before.c_str(), 1);
}

}  // namespace engine::device
