// Feeds broken movies to their reader. An input is a file as it would arrive.
#include "engine/video_file.h"
#include "fuzz/limits.h"

extern "C" const engine::MovieFiles movieFiles;

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  const auto movie = [&] {
    const TimeLimit limit(2);
    return movieFiles.open(std::vector<uint8_t>(data, data + size));
  }();
  if (!movie) return 0;
  // The reader gives up by itself: after three seconds for a picture or a leap, and after sixteen for the sound.
  const auto tried = [](double seconds, const auto& step) {
    const TimeLimit limit(seconds);
    try {
      return step();
    } catch (const std::runtime_error&) {
      return false;
    }
  };
  const auto showNext = [&] {
    const auto frame = movie->next(0);
    if (!frame) return false;
    need(frame->picture.pixels.size() == size_t(frame->picture.width) * frame->picture.height,
         "The picture has another size than it says");
    return true;
  };
  for (int i = 0; i < 5 && tried(4, showNext); ++i) {
  }
  tried(17, [&] { return movie->sound().empty(); });
  tried(7, [&] {
    movie->seek(movie->length() / 2);
    return showNext();
  });
  return 0;
}
