#include "engine/video_player.h"

#include <gtest/gtest.h>

#include "engine/asset_mount.h"
#include "engine/files.h"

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

TEST(VideoReader, PicturesBeyondTheFileAreNotThere) {
  std::vector<uint8_t> movie = files::read(assets::streamingFolder() + "/logo.mp4").value();
  constexpr std::string_view places = "stco";
  const auto list = std::find_end(movie.begin(), movie.end(), places.begin(), places.end());
  ASSERT_NE(list, movie.end());
  std::fill(list + 12, list + 16, 0xff);  // that of the first pictures
  const auto reader = VideoReader::open(std::move(movie));
  ASSERT_TRUE(reader);
  EXPECT_FALSE(reader->next(0));
}

}  // namespace
}  // namespace engine
