#include "engine/sound.h"

namespace engine {

namespace {

// Little-endian; 0 beyond the end.
uint32_t number(std::span<const uint8_t> file, size_t at, int bytes = 4) {
  uint32_t value = 0;
  for (int i = 0; i < bytes && at + i < file.size(); ++i) value |= uint32_t(file[at + i]) << (8 * i);
  return value;
}

bool tagged(std::span<const uint8_t> file, size_t at, std::string_view tag) {
  return at + tag.size() <= file.size() && std::memcmp(file.data() + at, tag.data(), tag.size()) == 0;
}

float waveLength(std::span<const uint8_t> file) {
  uint32_t bytesPerSecond = 0;
  for (size_t at = 12; at + 8 <= file.size();) {
    const size_t size = number(file, at + 4);
    if (tagged(file, at, "fmt ")) bytesPerSecond = number(file, at + 16);
    if (tagged(file, at, "data") && bytesPerSecond > 0)
      return static_cast<float>(std::min(size, file.size() - at - 8)) / static_cast<float>(bytesPerSecond);
    at += 8 + size + size % 2;
  }
  return 0;
}

// The last page tells how many samples have passed by its end.
float vorbisLength(std::span<const uint8_t> file) {
  const std::string_view header = "\1vorbis";
  const auto start = std::search(file.begin(), file.end(), header.begin(), header.end());
  const uint32_t rate = number(file, start - file.begin() + 12);
  if (rate == 0 || file.size() < 14) return 0;
  for (size_t at = file.size() - 14; at > 0; --at)
    if (tagged(file, at, "OggS"))
      return static_cast<float>((number(file, at + 6) + 0x1p32 * number(file, at + 10)) / rate);
  return 0;
}

}  // namespace

float Sound::length() const {
  if (tagged(file, 0, "RIFF")) return waveLength(file);
  if (tagged(file, 0, "OggS")) return vorbisLength(file);
  return 0;
}

}  // namespace engine
