#include "engine/audio.h"

#include <SDL_stdinc.h>
#include <gmock/gmock.h>

#include "engine/longest_sound.h"
#include "engine/world.h"
#include "testing/log_watch.h"

namespace engine {
namespace {

// Two bytes a sample, 100 samples a second.
SoundPtr wave(float seconds) {
  const uint32_t size = static_cast<uint32_t>(seconds * 200);
  std::vector<uint8_t> file;
  const auto text = [&](std::string_view tag) { file.insert(file.end(), tag.begin(), tag.end()); };
  const auto number = [&](uint32_t value, int bytes) {
    for (int i = 0; i < bytes; ++i) file.push_back(value >> (8 * i) & 255);
  };
  text("RIFF"), number(36 + size, 4), text("WAVEfmt "), number(16, 4), number(1, 2), number(1, 2);
  number(100, 4), number(200, 4), number(2, 2), number(16, 2), text("data"), number(size, 4);
  file.resize(file.size() + size);
  return std::make_shared<const Sound>(Sound{"wave", std::move(file), {}});
}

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

TEST(Audio, BrokenFilesHaveNoLength) {
  EXPECT_FLOAT_EQ(wave(2.5f)->length(), 2.5f);
  const auto cut = [](size_t size) {
    const FileBytes whole = wave(1)->file;
    return Sound{"", std::vector(whole.data(), whole.data() + size), {}}.length();
  };
  EXPECT_FLOAT_EQ(cut(144), 0.5f);
  for (size_t size = 0; size < 44; ++size) EXPECT_EQ(cut(size), 0);
  const std::string_view ogg = "OggS\1vorbis";
  EXPECT_EQ((Sound{"", std::vector<uint8_t>(ogg.begin(), ogg.end()), {}}.length()), 0);
}

TEST(Audio, ADeviceDecodesWhatItPlays) {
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
TEST(Audio, WhatWouldTakeTooLongIsNotDecoded) {
  expectError("longer than half an hour");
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

// Both sides alike.
Mixer::VoicePtr voice(std::vector<int16_t> values, Mixer::Voice way = {}) {
  auto samples = std::make_shared<Samples>();
  for (const int16_t value : values) samples->values.insert(samples->values.end(), 2, value);
  samples->ready = true;
  way.samples = samples;
  return std::make_shared<Mixer::Voice>(std::move(way));
}

std::vector<int> mixed(Mixer& mixer, size_t count) {
  constexpr size_t portion = 2048;  // as the device asks for it
  std::vector<int16_t> out(2 * count);
  for (size_t at = 0; at < out.size(); at += portion)
    mixer.mix(std::span(out).subspan(at, std::min(portion, out.size() - at)));
  std::vector<int> left;
  for (size_t i = 0; i < out.size(); i += 2) left.push_back(out[i]);
  return left;
}

int loudest(const std::vector<int>& samples) {
  return std::abs(*std::ranges::max_element(samples, {}, [](int sample) { return std::abs(sample); }));
}

TEST(Mixer, AddsWhatSoundsAtItsOwnPitch) {
  Mixer mixer;
  const auto looped = voice({1000, 2000}, {.volume = 0.5f, .loop = true}), once = voice({300, 300, 300});
  mixer.add(looped), mixer.add(once);
  EXPECT_THAT(mixed(mixer, 4), testing::ElementsAre(800, 1300, 800, 1000));
  EXPECT_TRUE(once->over);
  EXPECT_THAT(mixed(mixer, 2), testing::ElementsAre(500, 1000));
  mixer.stop(*looped);
  mixed(mixer, Mixer::rate / 10);
  EXPECT_TRUE(looped->over);
  mixer.add(voice({0, 100, 200, 300}, {.pitch = 2}));
  mixer.add(voice({0, 1000, 2000}, {.pitch = 0.5f}));
  EXPECT_THAT(mixed(mixer, 4), testing::ElementsAre(0, 700, 1000, 1500));
}

TEST(Mixer, WhatBeginsTogetherIsHeardOnce) {
  Mixer mixer;
  const auto one = voice(std::vector<int16_t>(Mixer::rate, 1000));
  const auto again = [&] {
    const auto same = std::make_shared<Mixer::Voice>(Mixer::Voice{.samples = one->samples});
    mixer.add(same);
    return !same->over;
  };
  mixer.add(one);
  EXPECT_FALSE(again());
  EXPECT_EQ(mixed(mixer, Mixer::rate / 10).back(), 1000);
  EXPECT_TRUE(again());
  EXPECT_EQ(mixed(mixer, 100).back(), 2000);
}

TEST(Mixer, StaysBelowTheLimit) {
  Mixer mixer;
  for (int i = 0; i < 4; ++i) mixer.add(voice({8000, 15000, -15000, -5000}));
  const std::vector<int> out = mixed(mixer, 4);
  EXPECT_LT(loudest(out), 32767);
  EXPECT_GT(out[1], out[0]) << "what is louder stays louder";
  EXPECT_NEAR(out[3], -20000, 2);
}

TEST(Mixer, ChangesNothingWithAClick) {
  const std::vector<int16_t> steady(Mixer::rate, 10000);
  for (const bool stops : {false, true}) {
    Mixer mixer;
    const auto one = voice(steady, {.loop = true});
    mixer.add(one);
    int last = mixed(mixer, 100).back();
    if (stops)
      mixer.stop(*one);
    else
      mixer.setVolume(*one, 0.1f);
    for (const int sample : mixed(mixer, Mixer::rate / 10)) {
      EXPECT_LT(std::abs(sample - last), 100);
      last = sample;
    }
    EXPECT_NEAR(last, stops ? 0 : 1000, 2);
  }
}

TEST(Mixer, MusicGivesWayToWhatIsInFront) {
  Mixer mixer;
  mixer.add(voice(std::vector<int16_t>(100, 10000), {.loop = true, .place = Mixer::Place::back}));
  EXPECT_EQ(mixed(mixer, 100).back(), 10000);
  mixer.add(voice(std::vector<int16_t>(Mixer::rate, 0)));
  EXPECT_EQ(mixed(mixer, Mixer::rate / 2).back(), 10000);
  mixer.add(voice(std::vector<int16_t>(Mixer::rate, 0), {.place = Mixer::Place::front}));
  EXPECT_NEAR(20 * std::log10(mixed(mixer, Mixer::rate / 2).back() / 10000.), -5, 0.1);
  mixed(mixer, 2 * Mixer::rate);
  EXPECT_EQ(mixed(mixer, 100).back(), 10000);
}

}  // namespace
}  // namespace engine
