// Feeds broken pictures to their decoders. An input is a file as it would arrive, but for a PNG's check sums:
// they are set right, since nothing behind them would be reached.
#include <zlib.h>

#include "engine/decode_picture.h"
#include "engine/draw.h"
#include "engine/file_bytes.h"
#include "engine/picture_head.h"
#include "fuzz/guarded.h"
#include "fuzz/limits.h"
#include "fuzz/reasons.h"

namespace {

void setCheckSums(std::vector<uint8_t>& png) {
  constexpr size_t mark = 8, size = 4, kind = 4, sum = 4;
  for (size_t at = mark; at + size + kind + sum <= png.size();) {
    const size_t length = size_t(png[at]) << 24 | png[at + 1] << 16 | png[at + 2] << 8 | png[at + 3];
    const size_t end = at + size + kind + length;
    if (end + sum > png.size()) return;
    const uLong right = crc32(0, &png[at + size], static_cast<uInt>(kind + length));
    for (size_t i = 0; i < sum; ++i) png[end + i] = static_cast<uint8_t>(right >> 8 * (sum - 1 - i));
    at = end + sum;
  }
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  std::vector<uint8_t> file(data, data + size);
  if (engine::hasAt(file, 0, "\x89PNG")) setCheckSums(file);

  constexpr engine::PictureBudget budget{512, 0.2, true};
  const TimeLimit limit(2 * budget.seconds);
  std::string problem;
  const engine::Picture picture = [&] {
    const Guarded guarded;
    return engine::decodePicture(file, budget, &problem);
  }();
  noteReason(problem);
  if (picture.empty()) {
    need(!problem.empty(), "There is neither a picture nor a problem");
    return 0;
  }
  const engine::PictureHead head = engine::pictureHead(file);
  need(picture.width == head.width && picture.height == head.height && head.fits(budget.side) &&
           picture.pixels.size() == size_t(head.width) * head.height,
       "The picture has another size than its head names");
  return 0;
}
