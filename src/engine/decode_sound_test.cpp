/*
 * Checks decodeSound with waves in several forms and with Vorbis files whose tables would be huge.
 * The Vorbis files are written bit by bit in vorbisWith and hold only the three head packets, no
 * sound. That is enough, because the tables are judged in the last of these before the decoder
 * builds them.
 */
#include "engine/decode_sound.h"

#include <gmock/gmock.h>
#include <ogg/ogg.h>

#include "engine/mixer.h"
#include "engine/test_sounds.h"

namespace engine {
namespace {

using testing::HasSubstr;

TEST(DecodeSound, TakesUsualWavesAndCutsLongOnes) {
  struct Case {
    WaveForm form;
    float seconds;
    double decoded;
    const char* problem;
  };
  for (const auto& [form, seconds, decoded, problem] : std::initializer_list<Case>{
           {{8000, 1}, 0.5f, 0.5, ""},
           {{44100, 2}, 0.5f, 0.5, ""},
           {{48000, 2}, 2, 1, "only its beginning"},
           {{100, 1}, 0.5f, 0, "100 samples a second"},
           {{44100, 6}, 0.5f, 0, "6 channels"},
           {{44100, 1, 8}, 0.5f, 0, "neither"},
       }) {
    std::string found;
    const auto samples = decodeSound(wave(seconds, form)->file, {.length = 1, .seconds = 5}, &found);
    // Both sides are counted at the mixer's rate whatever the file has, so half a second of one
    // channel at 8000 gives as many samples as two channels at 44100.
    EXPECT_EQ(samples.size(), 2 * std::lround(decoded * Mixer::rate)) << form.rate;
    EXPECT_THAT(found, HasSubstr(problem));
    EXPECT_EQ(found.empty(), *problem == '\0');
  }
}

struct Books {  // of codes
  int count;
  unsigned long dimensions, entriesInBits;
};

// Packs three head packets, of kinds 1, 3 and 5, into an Ogg stream. The last holds the books,
// whose codes are all equally long: 8 bits for 256 entries. Such a book takes 153 bits here, about
// 19 bytes.
std::vector<uint8_t> vorbisWith(const Books& all) {
  using Bits = std::initializer_list<std::pair<unsigned long, int>>;
  ogg_stream_state stream;
  ogg_stream_init(&stream, 1);
  std::vector<uint8_t> file;
  const auto add = [&](unsigned kind, Bits head, int books) {
    oggpack_buffer packed;
    oggpack_writeinit(&packed);
    const auto write = [&](Bits bits) {
      for (const auto& [value, count] : bits) oggpack_write(&packed, value, count);
    };
    write({{kind, 8}, {'v', 8}, {'o', 8}, {'r', 8}, {'b', 8}, {'i', 8}, {'s', 8}});
    write(head);
    for (int i = 0; i < books; ++i)
      write({{0x564342, 24},
             {all.dimensions, 16},
             {1 << all.entriesInBits, 24},
             {1, 1},
             {all.entriesInBits - 1, 5},
             {1 << all.entriesInBits, static_cast<int>(all.entriesInBits) + 1},
             {1, 4},
             {0, 32},
             {0, 32},
             {0, 6}});
    // Only the first packet is marked as the stream's beginning, and kind / 2 numbers them 0, 1
    // and 2.
    ogg_packet packet{oggpack_get_buffer(&packed), oggpack_bytes(&packed), kind == 1, 0, 0, kind / 2};
    ogg_stream_packetin(&stream, &packet);
    // Flushing after each packet starts the next on a new page. A page points into the stream's
    // own memory, so it is copied at once.
    for (ogg_page page; ogg_stream_flush(&stream, &page) != 0;) {
      file.insert(file.end(), page.header, page.header + page.header_len);
      file.insert(file.end(), page.body, page.body + page.body_len);
    }
    oggpack_writeclear(&packed);
  };
  add(1, {{0, 32}, {1, 8}, {44100, 32}, {0, 32}, {0, 32}, {0, 32}, {0x66, 8}, {1, 1}}, 0);
  add(3, {{0, 32}, {0, 32}, {1, 1}}, 0);
  // The number of books is stored less one, as the decoder reads it.
  add(5, {{all.count - 1, 8}}, all.count);
  ogg_stream_clear(&stream);
  return file;
}

TEST(DecodeSound, AFewBytesDoNotBecomeGigabytes) {
  constexpr Books large{100, 32767, 8};  // each becomes 32 MB of numbers
  constexpr Books shared{1, 3, 18};      // becomes 10 MB for each of the 64 parts that may use it
  // Both pass the limit of 1 << 21 = 2097152 at their first book: (32767 + 64) * 256 = 8404736 and
  // (3 + 64) * 262144 = 17563648. Without the 64 users the second would count only 786432 and get
  // through.
  for (const Books& books : {large, shared}) {
    std::string problem;
    EXPECT_TRUE(decodeSound(vorbisWith(books), gameSounds, &problem).empty());
    EXPECT_EQ(problem, "its tables are too large");
  }
}

}  // namespace
}  // namespace engine
