// Movies in MP4 files, picture by picture, and their sound. FFmpeg stands behind this header alone.
#pragma once

#include <optional>

#include "engine/draw.h"

namespace engine {

class VideoReader {
 public:
  static std::unique_ptr<VideoReader> open(std::vector<uint8_t> file);  // null for what is no movie
  virtual ~VideoReader() = default;

  virtual double length() const = 0;         // seconds
  virtual std::optional<double> next() = 0;  // decodes one more picture and answers its time; none at the end
  virtual Picture picture() = 0;             // the one decoded last
  virtual void seek(double seconds) = 0;     // to the last whole picture before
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
