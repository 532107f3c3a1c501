#include "engine/video_player.h"

#include <gtest/gtest.h>

#include "engine/asset_mount.h"

namespace engine {
namespace {

TEST(VideoReader, PassesOverWhatIsLate) {
  const std::string logo = assets::streamingFolder() + "/logo.mp4";  // 20 pictures a second
  const auto reader = VideoReader::open(FileBytes::map(logo));
  ASSERT_TRUE(reader);
  EXPECT_EQ(reader->next(0)->time, 0);
  EXPECT_NEAR(reader->next(0)->time, 0.05, 0.001);
  EXPECT_NEAR(reader->next(0.52)->time, 0.5, 0.001);
  reader->seek(0);
  EXPECT_EQ(reader->next(0)->time, 0);
  EXPECT_FALSE(reader->next(1000));
}

}  // namespace
}  // namespace engine
