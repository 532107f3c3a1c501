// Sounds for tests.
#pragma once

#include "engine/sound.h"

namespace engine {

struct WaveForm {
  uint32_t rate = 8000;
  int channels = 1, bits = 16;
};

// Silence.
inline SoundPtr wave(float seconds, WaveForm form = {}) {
  const uint32_t ofAll = form.channels * form.bits / 8,
                 size = static_cast<uint32_t>(seconds * form.rate) * ofAll;
  std::vector<uint8_t> file;
  const auto text = [&](std::string_view tag) { file.insert(file.end(), tag.begin(), tag.end()); };
  const auto number = [&](uint32_t value, int bytes) {
    for (int i = 0; i < bytes; ++i) file.push_back(value >> (8 * i) & 255);
  };
  text("RIFF");
  number(36 + size, 4);
  text("WAVEfmt ");
  number(16, 4);
  number(1, 2);
  number(form.channels, 2);
  number(form.rate, 4);
  number(form.rate * ofAll, 4);
  number(ofAll, 2);
  number(form.bits, 2);
  text("data");
  number(size, 4);
  file.resize(file.size() + size);
  return std::make_shared<const Sound>(Sound{"wave", std::move(file), {}});
}

}  // namespace engine
