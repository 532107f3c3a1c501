#include "engine/audio_device.h"

#include <SDL_stdinc.h>
#include <gtest/gtest.h>

#include "engine/audio.h"
#include "engine/longest_sound.h"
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

// A small file may hold hours of sound, and closing the game doesn't wait for sounds that are
// still to be decoded.
TEST(AudioDevice, WhatWouldTakeTooLongIsNotDecoded) {
  expectError("longer than 30 minutes");
  SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
  const auto zeros = [](size_t count) { return std::string(count, '\0'); };
  std::string ogg =
      "OggS" + zeros(22) + "\1\x1e" + "\1vorbis" + zeros(4) + "\2\x44\xac" + zeros(14) + "\xb8\1";
  for (int page = 0; page < 200; ++page)
    ogg += "OggS" + zeros(22) + '\xff' + std::string(255, '\1') + std::string(255, 'x');
  const auto silence =
      std::make_shared<const Sound>(Sound{"silence", std::vector<uint8_t>(ogg.begin(), ogg.end()), {}});
  EXPECT_NEAR(longestTime(*silence), 200 * 255 * 1024 / 44100., 1);
  EXPECT_NEAR(longestTime(*wave(2.5f)), 2.5, 0.01);

  std::vector<SoundPtr> many(2000, wave(10));
  for (SoundPtr& one : many) one = std::make_shared<const Sound>(Sound{"one", one->file, {}});
  const auto endless = std::make_shared<const Sound>(Sound{"endless", wave(2000)->file, {}});
  const auto closing = [&] {
    AudioDevice device;
    const auto refused = std::static_pointer_cast<const Samples>(device.samples(endless));
    while (!refused->ready) std::this_thread::yield();
    EXPECT_TRUE(refused->values.empty());
    for (const SoundPtr& one : many) device.samples(one);
  };
  closing();
  EXPECT_FALSE(std::static_pointer_cast<const Samples>(many.back()->decoded)->ready);
}

}  // namespace
}  // namespace engine
