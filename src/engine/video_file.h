// Movies in MP4 files, picture by picture, and their sound. FFmpeg stands behind this header alone.
#pragma once

#include "engine/draw.h"
#include "engine/sound.h"

namespace engine {

class VideoReader {
 public:
  static std::unique_ptr<VideoReader> open(std::vector<uint8_t> file);  // null for what is no movie
  ~VideoReader();

  double length() const;         // seconds
  std::optional<double> next();  // decodes one more picture and answers its time; none at the end
  Picture picture() const;       // the one decoded last
  void seek(double seconds);     // to the last whole picture before
  SoundPtr sound();              // all of it, none for a silent movie; the pictures begin again afterwards

 private:
  VideoReader();
  struct Parts;
  std::unique_ptr<Parts> parts_;
};

// All pictures have the size of the first. `sound` is of one channel, at the mixer's rate, from -1 to 1.
// Throws when it can't be written.
void writeVideo(const std::string& path, int frames, int framesPerSecond,
                const std::function<Picture()>& next, std::span<const float> sound = {});

}  // namespace engine
