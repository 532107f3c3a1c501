// Plays a movie's pictures into a texture. Its sound follows them.
#pragma once

#include "engine/audio.h"
#include "engine/video_file.h"

namespace engine {

class VideoPlayer : public Component {
 public:
  std::string url;   // a file or a web address; used if it is set
  std::string clip;  // the movie's path in the store; used if there is no `url`
  bool loop = false;
  bool mute = false;                                // must be set before the movie is prepared
  const TexturePtr target = Texture::target(2, 2);  // takes the movie's size

  std::function<void()> prepared, failed, ended;  // a looping movie calls `ended` after each round
  std::function<void(int64_t index)> frameReady;

  void prepare();  // done in a later frame
  void play();     // prepares first where it has to
  void pause();
  void stop();  // afterwards the movie must be prepared again
  bool isPrepared() const { return reader_ != nullptr; }
  bool isPlaying() const { return playing_; }  // also while `play` still waits for the movie
  double time() const { return time_; }
  void setTime(double seconds);

  void update() override;

 private:
  Routine load();
  Routine decode(std::optional<double> place);  // the next picture, or that of another place
  void takeSound(std::vector<uint8_t> sound);
  void keepSoundInStep();

  std::shared_ptr<VideoReader> reader_;
  Ref<AudioSource> speaker_;
  RoutineHandle loading_, decoding_;
  std::optional<VideoReader::Frame> coming_;  // is decoded ahead; none at the end
  double time_ = 0, length_ = 0;
  int64_t shown_ = 0;
  bool playing_ = false;
};

}  // namespace engine
