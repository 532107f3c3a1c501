#include "engine/mixer.h"

#include <gmock/gmock.h>

namespace engine {
namespace {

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
  mixer.add(looped);
  mixer.add(once);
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
  const auto one = voice(std::vector<int16_t>(Mixer::rate, 1000), {.volume = 0.5f});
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
    const auto one = voice(steady, {.at = 100, .loop = true});
    int last = 0;
    const auto listen = [&] {
      for (const int sample : mixed(mixer, Mixer::rate / 10)) {
        EXPECT_LT(std::abs(sample - last), 100);
        last = sample;
      }
    };
    mixer.add(one);
    listen();
    EXPECT_EQ(last, 10000);
    if (stops)
      mixer.stop(*one);
    else
      mixer.setVolume(*one, 0.1f);
    listen();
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
