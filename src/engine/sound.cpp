/*
 * Answers questions about a sound from the bytes of its file, without decoding it. The length
 * comes from the head and is capped by `gameSounds.length`; a comment is found by walking the list
 * in an OGG.
 */
#include "engine/sound.h"

#include "engine/decode_sound.h"
#include "engine/sound_head.h"

namespace engine {

float Sound::length() const {
  return static_cast<float>(std::min(soundHead(file).length, gameSounds.length));
}

// Behind "\3vorbis" stand the encoder's name and then all comments, each with its length before it.
std::string_view Sound::comment(std::string_view name) const {
  const std::string_view mark = "\3vorbis";
  // Only the first 65536 bytes are searched, so a long file without the mark costs little.
  const std::string_view all{reinterpret_cast<const char*>(file.data()),
                             std::min<size_t>(file.size(), 65536)};
  const size_t found = all.find(mark);
  if (!hasAt(file, 0, "OggS") || found == all.npos) return {};
  // Steps over a four-byte length and the text behind it: a text of 10 bytes at 100 leads to 114.
  const auto skip = [&](size_t at) { return at + 4 + littleEndian(file, at); };
  size_t at = skip(found + mark.size());
  const uint32_t count = littleEndian(file, at);
  at += 4;
  for (uint32_t i = 0; i < count && at + 4 < all.size(); ++i) {
    const std::string_view one = all.substr(at + 4, littleEndian(file, at));
    // The equals sign must follow directly: "LOOP" finds "LOOP=2" but not "LOOPS=2".
    if (one.size() > name.size() && one.starts_with(name) && one[name.size()] == '=')
      return one.substr(name.size() + 1);
    at = skip(at);
  }
  return {};
}

}  // namespace engine
