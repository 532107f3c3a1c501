// Sounds for tests.
#pragma once

#include "engine/sound.h"

namespace engine {

// Silence: two bytes a sample, 100 samples a second.
inline SoundPtr wave(float seconds) {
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

}  // namespace engine
