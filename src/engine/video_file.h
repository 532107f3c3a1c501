// Movies in MP4 files, picture by picture, and their sound. FFmpeg stands behind this header alone.
#pragma once

#include <optional>

#include "engine/draw.h"
#include "engine/file_bytes.h"

namespace engine {

// Any thread may use it, one at a time. `next` and `sound` throw std::runtime_error for what takes too long.
class VideoReader {
 public:
  static std::unique_ptr<VideoReader> open(FileBytes file);  // null for what is no movie
  virtual ~VideoReader() = default;

  struct Frame {
    double time;
    Picture picture;
  };
  virtual double length() const = 0;  // seconds
  // The next picture, none at the end. Those that are late at the time `now` are passed over, for a moment.
  virtual std::optional<Frame> next(double now) = 0;
  virtual void seek(double seconds) = 0;  // to the last whole picture before
  // The movie's sound as a WAV file, of a very long one only the beginning; empty for a silent movie. The
  // pictures begin again afterwards.
  virtual std::vector<uint8_t> sound() = 0;
};

// All pictures have the size of the first. `sound` is of one channel, at the mixer's rate, from -1 to 1.
// Throws when it can't be written.
void writeVideo(const std::string& path, int frames, int framesPerSecond,
                const std::function<Picture()>& next, std::span<const float> sound = {});

// What movies/ offers to the two above, under the name "movieFiles".
struct MovieFiles {
  decltype(&VideoReader::open) open;
  decltype(&writeVideo) write;
};

}  // namespace engine
