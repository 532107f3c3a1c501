#include "engine/file_bytes.h"
#include "engine/longest_sound.h"

namespace engine {

namespace {

float waveLength(std::span<const uint8_t> file) {
  uint32_t bytesPerSecond = 0;
  for (size_t at = 12; at + 8 <= file.size();) {
    const size_t size = littleEndian(file, at + 4);
    if (hasAt(file, at, "fmt ")) bytesPerSecond = littleEndian(file, at + 16);
    if (hasAt(file, at, "data") && bytesPerSecond > 0)
      return static_cast<float>(std::min(size, file.size() - at - 8)) / static_cast<float>(bytesPerSecond);
    at += 8 + size + size % 2;
  }
  return 0;
}

// The last page tells how many samples have passed by its end.
float vorbisLength(std::span<const uint8_t> file) {
  const std::string_view header = "\1vorbis";
  const auto start = std::search(file.begin(), file.end(), header.begin(), header.end());
  const uint32_t rate = littleEndian(file, start - file.begin() + 12);
  if (rate == 0 || file.size() < 14) return 0;
  for (size_t at = file.size() - 14; at > 0; --at)
    if (hasAt(file, at, "OggS"))
      return static_cast<float>((littleEndian(file, at + 6) + 0x1p32 * littleEndian(file, at + 10)) / rate);
  return 0;
}

double longestWave(std::span<const uint8_t> file) {
  double longest = 0;
  size_t bits = 0;  // a second
  for (size_t at = 12; at + 8 <= file.size();) {
    const size_t size = littleEndian(file, at + 4);
    if (hasAt(file, at, "fmt "))
      bits = size_t(littleEndian(file, at + 12)) * littleEndian(file, at + 10, 2) *
             littleEndian(file, at + 22, 2);
    if (hasAt(file, at, "data") && bits > 0)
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
    if (!hasAt(file, at, "OggS")) {
      ++at;
      continue;
    }
    const size_t segments = file[at + pageHead - 1], body = at + pageHead + segments;
    if (hasAt(file, body, "\1vorbis")) {
      rate = std::min(rate, littleEndian(file, body + 12));
      block = std::max(block, 1u << (littleEndian(file, body + 28, 1) >> 4));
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
  return hasAt(sound.file, 0, "RIFF") ? longestWave(sound.file) : longestVorbis(sound.file);
}

float Sound::length() const {
  if (hasAt(file, 0, "RIFF")) return waveLength(file);
  if (hasAt(file, 0, "OggS")) return vorbisLength(file);
  return 0;
}

// Behind "\3vorbis" stand the encoder's name and then all comments, each with its length before it.
std::string_view Sound::comment(std::string_view name) const {
  const std::string_view mark = "\3vorbis";
  const std::string_view all{reinterpret_cast<const char*>(file.data()),
                             std::min<size_t>(file.size(), 65536)};
  const size_t found = all.find(mark);
  if (!hasAt(file, 0, "OggS") || found == all.npos) return {};
  const auto skip = [&](size_t at) { return at + 4 + littleEndian(file, at); };
  size_t at = skip(found + mark.size());
  const uint32_t count = littleEndian(file, at);
  at += 4;
  for (uint32_t i = 0; i < count && at + 4 < all.size(); ++i) {
    const std::string_view one = all.substr(at + 4, littleEndian(file, at));
    if (one.size() > name.size() && one.starts_with(name) && one[name.size()] == '=')
      return one.substr(name.size() + 1);
    at = skip(at);
  }
  return {};
}

}  // namespace engine
