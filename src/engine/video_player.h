// Plays a movie's pictures into a texture. Its sound follows them.
#pragma once

#include "engine/audio.h"
#include "engine/video_file.h"

namespace engine {

class VideoPlayer : public Component {
 public:
  std::string url;   // a file or a web address,
  std::string clip;  // or, without one, a path in the store
  bool loop = false;
  bool mute = false;                                // before it is prepared
  const TexturePtr target = Texture::target(2, 2);  // takes the movie's size

  std::function<void()> prepared, failed, ended;  // a looping one ends each time round
  std::function<void(int64_t index)> frameReady;

  void prepare();  // done in a later frame
  void play();     // prepares first where it has to
  void pause();
  void stop();  // it is no longer prepared
  bool isPrepared() const { return reader_ != nullptr; }
  bool isPlaying() const { return playing_; }
  double time() const { return time_; }
  void setTime(double seconds);

  void update() override;

 private:
  Routine load();
  void takeSound();
  void keepSoundInStep();

  std::unique_ptr<VideoReader> reader_;
  Ref<AudioSource> speaker_;
  RoutineHandle loading_;
  std::optional<double> coming_;  // when the picture is due that is decoded already
  double time_ = 0;
  int64_t shown_ = 0;
  bool playing_ = false;
};

}  // namespace engine
