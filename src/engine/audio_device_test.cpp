#include "engine/audio_device.h"

#include <SDL_stdinc.h>
#include <gtest/gtest.h>

#include "engine/audio.h"
#include "engine/test_sounds.h"
#include "engine/world.h"
#include "testing/log_watch.h"

namespace engine {
namespace {

TEST(AudioDevice, DecodesWhatItPlays) {
  expectError("sound broken");
  SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
  const AudioDevice device;
  ASSERT_EQ(AudioDevice::current(), &device);
  World world;
  AudioSource& source = Object::create("source").add<AudioSource>();
  const SoundPtr sound = wave(0.1f),
                 broken = std::make_shared<const Sound>(Sound{"broken", std::vector<uint8_t>{1, 2, 3}, {}});
  source.playOnce(broken);
  source.playOnce(sound);
  const auto samples = std::static_pointer_cast<const Samples>(sound->decoded);
  while (!samples->ready) std::this_thread::yield();
  EXPECT_NEAR(samples->values.size(), 0.1 * Mixer::rate * 2, 2000);
}

TEST(AudioDevice, ForgetsWhatWasNotHeardForLong) {
  AudioDevice device(AudioDevice::Output::none);
  std::vector<SoundPtr> music(16, wave(30));  // 5 MB each
  std::shared_ptr<const Samples> playing;
  for (SoundPtr& one : music) {
    one = std::make_shared<const Sound>(Sound{"music", one->file, {}});
    const auto samples = device.samples(one);
    while (!samples->ready) std::this_thread::yield();
    if (playing == nullptr) playing = samples;
  }
  EXPECT_EQ(device.samples(music[0]), playing);
  EXPECT_EQ(music[1]->decoded, nullptr);
  EXPECT_NE(music[8]->decoded, nullptr);
}

TEST(AudioDevice, ClosingDoesNotWaitForSoundsThatAreStillToBeDecoded) {
  std::vector<SoundPtr> many(2000, wave(10));
  for (SoundPtr& one : many) one = std::make_shared<const Sound>(Sound{"one", one->file, {}});
  {
    AudioDevice device(AudioDevice::Output::none);
    for (const SoundPtr& one : many) device.samples(one);
  }
  EXPECT_FALSE(std::static_pointer_cast<const Samples>(many.back()->decoded)->ready);
}

}  // namespace
}  // namespace engine
