#include "engine/decode_sound.h"

#include <vorbis/codec.h>

#include <bit>

#include "engine/file_bytes.h"
#include "engine/mixer.h"
#include "engine/processor_time.h"
#include "engine/sound_head.h"

namespace engine {

namespace {

using Bytes = std::span<const uint8_t>;
using Samples16 = std::vector<int16_t>;

// Takes what a decoder brings, up to the longest that is allowed.
struct Work {
  Bytes file;
  size_t most;  // samples of each side
  double end;   // by the processor's time
  Samples16 both{};
  std::string problem{};

  // `sampleOf` tells a sample by its number and side. False when there is no need to go on.
  bool add(size_t count, const auto& sampleOf) {
    const size_t had = both.size() / 2, taken = std::min(count, most - had);
    both.resize(2 * (had + taken));
    int16_t* to = both.data() + 2 * had;
    for (size_t i = 0; i < taken; ++i)
      for (const int side : {0, 1}) *to++ = sampleOf(i, side);
    if (count > taken) problem = "only its beginning is played, because it is too long";
    if (processorTime() > end) problem = "decoding takes too long";
    return problem.empty();
  }
};

void decodeWave(Work& work, const SoundHead& head) {
  work.add(head.data.size() / sizeof(int16_t) / head.channels, [&](size_t i, int side) {
    const size_t at = i * head.channels + std::min(side, head.channels - 1);
    return static_cast<int16_t>(littleEndian(head.data, at * sizeof(int16_t), sizeof(int16_t)));
  });
}

// The packets of the first Vorbis stream in a file. What belongs to other streams is passed over, and so is what
// is damaged.
class Packets {
 public:
  explicit Packets(Bytes file) : rest_(file) { ogg_sync_init(&sync_); }
  Packets(const Packets&) = delete;
  ~Packets() {
    ogg_stream_clear(&stream_);
    ogg_sync_clear(&sync_);
  }

  bool next(ogg_packet& packet) {
    while (!hasStream_ || ogg_stream_packetout(&stream_, &packet) != 1) {
      ogg_page page;
      if (!nextPage(page)) return false;
      if (!hasStream_ && hasAt({page.body, static_cast<size_t>(page.body_len)}, 0, "\1vorbis"))
        hasStream_ = ogg_stream_init(&stream_, ogg_page_serialno(&page)) == 0;
      if (hasStream_) ogg_stream_pagein(&stream_, &page);
    }
    return true;
  }

 private:
  // Whatever looks like a page's beginning is summed up for a whole page, so a file may not have many that are none.
  bool nextPage(ogg_page& page) {
    while (true) {
      const long found = ogg_sync_pageseek(&sync_, &page);
      if (found > 0) return true;
      if (found < 0 ? --falsePages_ == 0 : !readMore()) return false;
    }
  }
  bool readMore() {
    constexpr size_t most = 1 << 16;
    const size_t size = std::min(rest_.size(), most);
    if (size == 0) return false;
    std::memcpy(ogg_sync_buffer(&sync_, most), rest_.data(), size);
    ogg_sync_wrote(&sync_, static_cast<long>(size));
    rest_ = rest_.subspan(size);
    return true;
  }

  Bytes rest_;
  ogg_sync_state sync_{};
  ogg_stream_state stream_{};
  bool hasStream_ = false;
  int falsePages_ = 10'000;  // that may still come
};

// How many numbers a book of codes has where only the sides of its grid are stored.
long gridSide(long entries, long dimensions) {
  if (dimensions == 0) return 0;
  for (long side = 0;; ++side) {
    long all = 1;
    for (long i = 0; i < dimensions && all <= entries; ++i) all *= side + 1;
    if (all > entries) return side;
  }
}

// The decoder turns each book of codes into tables, and so does each part of the sound that uses the book. A few
// bytes can describe gigabytes of them.
bool hasLargeTables(const ogg_packet& setup) {
  constexpr long most = 1 << 21, mostUsers = 64;  // the usual encoders stay below 1 << 20
  constexpr int headBytes = 7;
  if (setup.bytes < headBytes) return false;
  oggpack_buffer bits;
  oggpack_readinit(&bits, setup.packet + headBytes, static_cast<int>(setup.bytes) - headBytes);
  long all = 0;
  for (long books = oggpack_read(&bits, 8) + 1; books > 0; --books) {
    if (oggpack_read(&bits, 24) != 0x564342) return false;  // the decoder will refuse it
    const long dimensions = oggpack_read(&bits, 16), entries = oggpack_read(&bits, 24);
    if (dimensions < 0 || entries < 0) return false;
    all += (dimensions + mostUsers) * entries;
    if (all > most) return true;
    if (oggpack_read(&bits, 1) == 1) {  // lengths in their order
      oggpack_adv(&bits, 5);
      for (long i = 0; i < entries;) {
        const long count = oggpack_read(&bits, std::bit_width(static_cast<unsigned long>(entries - i)));
        if (count < 0) return false;
        i += count;
      }
    } else {
      const bool hasGaps = oggpack_read(&bits, 1) == 1;
      for (long i = 0; i < entries; ++i)
        if (!hasGaps || oggpack_read(&bits, 1) == 1) oggpack_adv(&bits, 5);
    }
    const long values = oggpack_read(&bits, 4);
    if (values == 0) continue;
    oggpack_adv(&bits, 64);
    const long size = oggpack_read(&bits, 4) + 1;
    oggpack_adv(&bits, 1);
    for (long i = values == 1 ? gridSide(entries, dimensions) : entries * dimensions; i > 0; --i)
      oggpack_adv(&bits, static_cast<int>(size));
  }
  return false;
}

struct Vorbis {
  Vorbis() {
    vorbis_info_init(&info);
    vorbis_comment_init(&comment);
  }
  Vorbis(const Vorbis&) = delete;
  ~Vorbis() {
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&state);
    vorbis_comment_clear(&comment);
    vorbis_info_clear(&info);
  }
  // Answers what is wrong, or nothing.
  std::string readHead(Packets& packets) {
    constexpr const char* damaged = "it is damaged";
    ogg_packet packet;
    for (int number = 0; number < 3; ++number) {
      if (!packets.next(packet)) return damaged;
      if (number == 2 && hasLargeTables(packet)) return "its tables are too large";
      if (vorbis_synthesis_headerin(&info, &comment, &packet) != 0) return damaged;
    }
    const bool isReady = vorbis_synthesis_init(&state, &info) == 0 && vorbis_block_init(&state, &block) == 0;
    return isReady ? "" : damaged;
  }

  vorbis_info info{};
  vorbis_comment comment{};
  vorbis_dsp_state state{};
  vorbis_block block{};
};

void decodeVorbis(Work& work, const SoundHead& head) {
  Packets packets(work.file);
  Vorbis vorbis;
  work.problem = vorbis.readHead(packets);
  if (!work.problem.empty()) return;
  if (vorbis.info.channels != head.channels || vorbis.info.rate != static_cast<long>(head.rate)) {
    work.problem = "its head names another form";
    return;
  }
  for (ogg_packet packet; packets.next(packet);) {
    if (vorbis_synthesis(&vorbis.block, &packet) == 0) vorbis_synthesis_blockin(&vorbis.state, &vorbis.block);
    float** sides = nullptr;
    const int count = vorbis_synthesis_pcmout(&vorbis.state, &sides);
    const bool goesOn = work.add(count, [&](size_t i, int side) {
      const float sample = sides[std::min(side, head.channels - 1)][i];
      return static_cast<int16_t>(std::lrint(std::clamp(sample * 32768, -32768.f, 32767.f)));
    });
    if (!goesOn) return;
    vorbis_synthesis_read(&vorbis.state, count);
  }
}

// Each new sample lies on the curve through the four old ones around it.
Samples16 atMixersRate(const Samples16& old, uint32_t rate) {
  const auto count = static_cast<int64_t>(old.size() / 2);
  Samples16 made(2 * (count * Mixer::rate / rate));
  for (size_t i = 0; i < made.size() / 2; ++i) {
    const double place = static_cast<double>(i) * rate / Mixer::rate;
    const auto at = static_cast<int64_t>(place);
    const double t = place - static_cast<double>(at);
    for (const int side : {0, 1}) {
      const auto from = [&](int64_t n) -> double {
        return old[2 * std::clamp<int64_t>(n, 0, count - 1) + side];
      };
      const double a = from(at - 1), b = from(at), c = from(at + 1), d = from(at + 2);
      const double sample = b + t / 2 * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));
      made[2 * i + side] = static_cast<int16_t>(std::lrint(std::clamp(sample, -32768., 32767.)));
    }
  }
  return made;
}

}  // namespace

std::vector<int16_t> decodeSound(std::span<const uint8_t> file, const SoundBudget& budget,
                                 std::string* problem) {
  const auto refuse = [&](std::string reason) {
    if (problem != nullptr) *problem = std::move(reason);
    return Samples16();
  };
  constexpr uint32_t lowest = 8000, highest = 48000;
  const SoundHead head = soundHead(file);
  if (head.kind == SoundHead::Kind::unknown) return refuse("neither Vorbis nor a WAV of 16 bits");
  if (head.rate < lowest || head.rate > highest)
    return refuse(std::to_string(head.rate) + " samples a second");
  if (head.channels < 1 || head.channels > 2) return refuse(std::to_string(head.channels) + " channels");
  const auto samplesOf = [&](double seconds) {
    return static_cast<size_t>(std::llround(seconds * head.rate));
  };
  Work work{file, samplesOf(budget.length), processorTime() + budget.seconds};
  work.both.reserve(2 * samplesOf(std::min(head.length, budget.length)));
  if (head.kind == SoundHead::Kind::wave)
    decodeWave(work, head);
  else
    decodeVorbis(work, head);
  if (problem != nullptr) *problem = std::move(work.problem);
  return head.rate == Mixer::rate ? std::move(work.both) : atMixersRate(work.both, head.rate);
}

}  // namespace engine
