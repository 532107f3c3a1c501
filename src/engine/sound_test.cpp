/*
 * Checks that lengths follow the bytes that are really there, and that files cut within the head
 * have none.
 */
#include "engine/sound.h"

#include <gtest/gtest.h>

#include "engine/test_sounds.h"

namespace engine {
namespace {

TEST(Sound, BrokenFilesHaveNoLength) {
  EXPECT_FLOAT_EQ(wave(2.5f)->length(), 2.5f);
  const auto cut = [](size_t size) {
    const FileBytes whole = wave(1)->file;
    return Sound{"", std::vector(whole.data(), whole.data() + size), {}}.length();
  };
  // Half of the 16000 bytes of samples are left, so half a second remains whatever the head
  // claims.
  EXPECT_FLOAT_EQ(cut(44 + 8000), 0.5f);
  for (size_t size = 0; size < 44; ++size) EXPECT_EQ(cut(size), 0);
  const std::string_view ogg = "OggS\1vorbis";
  EXPECT_EQ((Sound{"", std::vector<uint8_t>(ogg.begin(), ogg.end()), {}}.length()), 0);
}

}  // namespace
}  // namespace engine
