// Feeds broken sounds to their decoders. An input is a file as it would arrive, but for the check sums of its
// pages: they are set right, since nothing behind them would be reached.
#include <ogg/ogg.h>

#include "engine/decode_sound.h"
#include "engine/file_bytes.h"
#include "engine/mixer.h"
#include "fuzz/limits.h"
#include "fuzz/reasons.h"

namespace {

void setCheckSums(std::vector<uint8_t>& file) {
  constexpr size_t head = 27;
  for (size_t at = 0; at + head <= file.size();) {
    const size_t parts = file[at + head - 1];
    if (!engine::hasAt(file, at, "OggS") || at + head + parts > file.size()) return;
    size_t size = 0;
    for (size_t i = 0; i < parts; ++i) size += file[at + head + i];
    size = std::min(size, file.size() - at - head - parts);
    ogg_page page{&file[at], static_cast<long>(head + parts), file.data() + at + head + parts,
                  static_cast<long>(size)};
    ogg_page_checksum_set(&page);
    at += head + parts + size;
  }
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  std::vector<uint8_t> file(data, data + size);
  setCheckSums(file);

  constexpr engine::SoundBudget budget{.length = 5, .seconds = 0.2};
  const TimeLimit limit(2 * budget.seconds);
  std::string problem;
  const auto samples = engine::decodeSound(file, budget, &problem);
  noteReason(problem);
  need(samples.size() % 2 == 0 && samples.size() <= 2 * budget.length * engine::Mixer::rate,
       "The sound is longer than it may be");
  return 0;
}
