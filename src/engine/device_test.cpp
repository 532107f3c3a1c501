#include "engine/device.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

namespace engine::device {

TEST(Device, SaysThatNothingOpensAPage) {
  const std::string before = std::getenv("PATH");
  setenv("PATH", "/nowhere", 1);
  EXPECT_FALSE(openAddress("https://example.com"));
  setenv("PATH", before.c_str(), 1);
}

TEST(Device, OpensPagesAndNoFiles) {
  // It stays, because the program may start after the test. No user may write to another one's.
  const std::string folder = testing::TempDir() + "opener" + std::to_string(getuid()),
                    before = std::getenv("PATH");
  std::filesystem::create_directories(folder);
  // A link, because on some machines nothing runs that is stored there.
  std::error_code isThere;
  std::filesystem::create_symlink("/bin/true", folder + "/xdg-open", isThere);
  setenv("PATH", (folder + ':' + before).c_str(), 1);
  for (const char* page : {"https://example.com", "mailto:help@example.com"}) EXPECT_TRUE(openAddress(page));
  for (const char* other : {"file:///tmp/x.desktop", "FILE://x", "--manual://", "/tmp/x", "/tmp/x://y"})
    EXPECT_FALSE(openAddress(other)) << other;
  setenv("PATH", before.c_str(), 1);
}

}  // namespace engine::device
