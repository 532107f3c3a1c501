#include "engine/longest_sound.h"

namespace engine {

namespace {

// Reads a little-endian number. Bytes beyond the end count as 0.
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

double longestWave(std::span<const uint8_t> file) {
  double longest = 0;
  size_t bits = 0;  // a second
  for (size_t at = 12; at + 8 <= file.size();) {
    const size_t size = number(file, at + 4);
    if (tagged(file, at, "fmt "))
      bits = size_t(number(file, at + 12)) * number(file, at + 10, 2) * number(file, at + 22, 2);
    if (tagged(file, at, "data") && bits > 0)
      longest = std::max(longest, 8. * double(std::min(size, file.size() - at - 8)) / double(bits));
    at += 8 + size + size % 2;
  }
  return longest;
}

// No packet gives more than half of the largest block.
double longestVorbis(std::span<const uint8_t> file) {
  constexpr size_t pageHead = 27;
  uint32_t rate = UINT32_MAX, block = 0;
  size_t packets = 0;
  for (size_t at = 0; at + pageHead < file.size();) {
    if (!tagged(file, at, "OggS")) {
      ++at;
      continue;
    }
    const size_t segments = file[at + pageHead - 1], body = at + pageHead + segments;
    if (tagged(file, body, "\1vorbis")) {
      rate = std::min(rate, number(file, body + 12));
      block = std::max(block, 1u << (number(file, body + 28, 1) >> 4));
    }
    size_t size = 0;
    for (at += pageHead; at < std::min(body, file.size()); ++at) {
      size += file[at];
      packets += file[at] < 255;
    }
    at = body + size;
  }
  return rate == 0 ? std::numeric_limits<double>::infinity() : double(packets) * (block / 2.) / rate;
}

}  // namespace

double longestTime(const Sound& sound) {
  return tagged(sound.file, 0, "RIFF") ? longestWave(sound.file) : longestVorbis(sound.file);
}

float Sound::length() const {
  if (tagged(file, 0, "RIFF")) return waveLength(file);
  if (tagged(file, 0, "OggS")) return vorbisLength(file);
  return 0;
}

// Behind its mark stand the encoder's name and then all comments, each with its length before it.
std::string_view Sound::comment(std::string_view name) const {
  const std::string_view mark = "\3vorbis";
  const std::string_view all{reinterpret_cast<const char*>(file.data()),
                             std::min<size_t>(file.size(), 65536)};
  const size_t found = all.find(mark);
  if (!tagged(file, 0, "OggS") || found == all.npos) return {};
  const auto skip = [&](size_t at) { return at + 4 + number(file, at); };
  size_t at = skip(found + mark.size());
  const uint32_t count = number(file, at);
  at += 4;
  for (uint32_t i = 0; i < count && at + 4 < all.size(); ++i) {
    const std::string_view one = all.substr(at + 4, number(file, at));
    if (one.size() > name.size() && one.starts_with(name) && one[name.size()] == '=')
      return one.substr(name.size() + 1);
    at = skip(at);
  }
  return {};
}

}  // namespace engine
