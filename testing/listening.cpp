/*
 * Mixes the sound of a test run without an audible output, if PAVLEK_SOUND names a folder. Each
 * frame appends its samples to one buffer; measuring reads that buffer, and the end of a test
 * writes it out as a WAV file, prints its loudness and empties it. Without the variable there is
 * no listener, and measuring gives default values.
 */
#include "testing/listening.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "core/sound_manager.h"
#include "engine/audio_device.h"
#include "synth/levels.h"

namespace {

class Listener {
 public:
  explicit Listener(const char* folder) : folder_(folder) {
    std::filesystem::create_directories(folder_);
    device_ = std::make_unique<engine::AudioDevice>(engine::AudioDevice::Output::none);
  }

  void hear(double seconds) {
    // To compare the music with the effects, either can be left out.
    if (const char* only = std::getenv("PAVLEK_SOUND_ONLY")) {
      if (std::string_view(only) == "music") SoundManager::SetMuteEffectSound(true);
      if (std::string_view(only) == "effects") SoundManager::SetMuteBGM(true);
    }
    while (device_->mixer.waits()) std::this_thread::yield();
    // Carries the fraction over, so that rounding does not add up. With 800.4 samples due per
    // frame, two frames mix 800 each, and the third has 801.2 due and mixes 801.
    due_ += seconds * engine::Mixer::rate;
    const auto count = static_cast<size_t>(due_);
    due_ -= static_cast<double>(count);
    // Left and right alternate, so each sample in time takes two values.
    heard_.resize(heard_.size() + 2 * count);
    device_->mixer.mix(std::span(heard_).last(2 * count));
  }

  listening::Loudness measure() const {
    listening::Loudness found;
    // Starts at 1 because silence would otherwise take the logarithm of zero; it comes out as
    // about -90 dB.
    int highest = 1;
    synth::Recording all;
    for (size_t i = 0; i < heard_.size(); ++i) {
      // Widened to int first, since 16 bits cannot hold the absolute value of -32768.
      const int size = std::abs(int{heard_[i]});
      highest = std::max(highest, size);
      found.atLimit += size >= INT16_MAX;
      (i % 2 == 0 ? all.left : all.right).push_back(static_cast<float>(heard_[i]) / 32768);
    }
    found.highest = 20 * std::log10(highest / 32768.);
    found.whole = synth::loudnessOf(all);
    found.onPhone = synth::loudnessOf(synth::onPhone(all));
    return found;
  }

  void finish() {
    if (heard_.empty()) return;
    const testing::TestInfo& test = *testing::UnitTest::GetInstance()->current_test_info();
    std::string name = std::string(test.test_suite_name()) + '.' + test.name();
    // Names of parameterized tests contain slashes, which would be taken for folders.
    std::ranges::replace(name, '/', '_');
    write(folder_ / (name + ".wav"));
    const listening::Loudness found = measure();
    std::printf("heard: %s, %.0f s, peak %.1f dB, %zu samples at the limit, %.1f LUFS, %.1f on a phone\n",
                name.c_str(), static_cast<double>(heard_.size()) / 2 / engine::Mixer::rate, found.highest,
                found.atLimit, found.whole, found.onPhone);
    heard_.clear();
  }

 private:
  void write(const std::filesystem::path& path) const {
    std::ofstream file(path, std::ios::binary);
    const auto number = [&](uint32_t value, int bytes) {
      // Lowest byte first, as WAV requires, whatever the machine's own order.
      for (int i = 0; i < bytes; ++i) file.put(static_cast<char>(value >> (8 * i)));
    };
    constexpr int channels = 2, bytesOfSample = sizeof(int16_t), bytesOfFrame = channels * bytesOfSample;
    constexpr int bytesOfHead = 44, bytesOfFormat = 16, plainSamples = 1;
    const auto size = static_cast<uint32_t>(heard_.size() * bytesOfSample);
    file << "RIFF";
    // This size leaves out the eight bytes up to its own end: 400 bytes of samples give 436.
    number(bytesOfHead - 8 + size, 4);
    file << "WAVEfmt ";
    number(bytesOfFormat, 4);
    number(plainSamples, 2);
    number(channels, 2);
    number(engine::Mixer::rate, 4);
    number(engine::Mixer::rate * bytesOfFrame, 4);
    number(bytesOfFrame, 2);
    number(8 * bytesOfSample, 2);
    file << "data";
    number(size, 4);
    file.write(reinterpret_cast<const char*>(heard_.data()), size);
  }

  const std::filesystem::path folder_;
  std::unique_ptr<engine::AudioDevice> device_;
  std::vector<int16_t> heard_;
  double due_ = 0;  // samples that the last frame left
};

Listener* listener() {
  // Read once, at the first call; later changes to the environment have no effect.
  static const char* const folder = std::getenv("PAVLEK_SOUND");
  static const std::unique_ptr<Listener> one = folder ? std::make_unique<Listener>(folder) : nullptr;
  return one.get();
}

}  // namespace

void listening::afterFrame(double seconds) {
  if (Listener* one = listener()) one->hear(seconds);
}

listening::Loudness listening::soFar() { return listener() ? listener()->measure() : Loudness{}; }

void listening::afterTest() {
  if (Listener* one = listener()) one->finish();
}
