/*
 * Reads rate, channels and length from the head of a WAV or OGG file. `soundHead` picks the reader
 * by the first bytes, and whatever a reader cannot use comes back as a head of unknown kind. The
 * samples of a WAV are a view into the given bytes, so those must outlive the head.
 */
#include "engine/sound_head.h"

#include "engine/file_bytes.h"

namespace engine {

namespace {

using Bytes = std::span<const uint8_t>;

SoundHead waveHead(Bytes file) {
  constexpr uint32_t plain = 1, extended = 0xfffe, bits = 16;
  SoundHead head;
  for (size_t at = 12; at + 8 <= file.size();) {
    const size_t size = littleEndian(file, at + 4);
    if (hasAt(file, at, "fmt ")) {
      uint32_t form = littleEndian(file, at + 8, 2);
      // The extended form keeps the real one 24 bytes into the chunk's content, which is 32 from
      // the chunk's start.
      if (form == extended) form = littleEndian(file, at + 32, 2);
      if (form != plain || littleEndian(file, at + 22, 2) != bits) return {};
      head.channels = static_cast<int>(littleEndian(file, at + 10, 2));
      head.rate = littleEndian(file, at + 12);
    }
    if (hasAt(file, at, "data")) {
      // Still zero when no format came before the samples, which then cannot be interpreted.
      if (head.rate == 0 || head.channels == 0) return {};
      const size_t ofAll = sizeof(int16_t) * head.channels;
      head.kind = SoundHead::Kind::wave;
      // Cut to what the file really holds and to whole steps over all channels: in stereo, 10
      // bytes become 8, which is 2 steps.
      head.data = file.subspan(at + 8, std::min(size, file.size() - at - 8) / ofAll * ofAll);
      head.length = static_cast<double>(head.data.size() / ofAll) / head.rate;
      return head;
    }
    // Chunks begin at even places, so one of 5 bytes takes 8 + 5 + 1 = 14.
    at += 8 + size + size % 2;
  }
  return {};
}

// The last page tells how many samples have passed by its end.
SoundHead vorbisHead(Bytes file) {
  const std::string_view mark = "\1vorbis";
  const size_t start = std::search(file.begin(), file.end(), mark.begin(), mark.end()) - file.begin();
  SoundHead head{SoundHead::Kind::vorbis, littleEndian(file, start + 12),
                 static_cast<int>(littleEndian(file, start + 11, 1))};
  if (head.rate == 0) return {};
  for (size_t at = file.size(); at-- > 0;)
    if (hasAt(file, at, "OggS")) {
      // The position is a 64-bit number read as two halves. At a rate of 44100, a low half of
      // 88200 and a high half of 0 give 2 seconds.
      head.length = (littleEndian(file, at + 6) + 0x1p32 * littleEndian(file, at + 10)) / head.rate;
      break;
    }
  return head;
}

}  // namespace

SoundHead soundHead(Bytes file) {
  if (hasAt(file, 0, "RIFF") && hasAt(file, 8, "WAVE")) return waveHead(file);
  if (hasAt(file, 0, "OggS")) return vorbisHead(file);
  return {};
}

}  // namespace engine
