#include "engine/audio.h"

#include <gtest/gtest.h>

#include "engine/test_sounds.h"
#include "engine/world.h"

namespace engine {
namespace {

TEST(Audio, SoundsTakeTheirTimeWithoutADevice) {
  World world;
  world.time.scale = 10;  // sounds don't follow the scaled time
  AudioSource& source = Object::create("source").add<AudioSource>();
  source.play();
  EXPECT_FALSE(source.playing());
  source.setSound(wave(2));
  source.play();
  world.frame(0.5);
  EXPECT_FLOAT_EQ(source.time(), 0.5f);
  source.pause();
  world.frame(5);
  EXPECT_FALSE(source.playing());
  EXPECT_FLOAT_EQ(source.time(), 0.5f);
  source.play();
  world.frame(1);
  EXPECT_FLOAT_EQ(source.time(), 1.5f);
  world.frame(1);
  EXPECT_FALSE(source.playing());
  source.loop = true;
  source.setTime(1);
  source.play();
  world.frame(1.5);
  EXPECT_FLOAT_EQ(source.time(), 0.5f);
  source.object().setActive(false);
  EXPECT_FALSE(source.playing());
}

}  // namespace
}  // namespace engine
