// A short video inside a screen; the template is "ExcludeAssetBundle/PlanVideoPlayer". Each is fetched once
// in a run, for all players.
//
//   player.Load(baseUrl, "dice.mp4", [&player] { player.Play(); });
#pragma once

#include "ui/movies/movie_player.h"

class UIVideoPlayer : public engine::Component {
 public:
  using Action = std::function<void()>;
  struct VideoInfo {
    std::string BaseWebUrl = engine::assets::streamingFolder(), VideoName;
    float Width = 0, Height = 0;
    bool IsDownloaded = false;

    std::string WebUrl() const;
    std::string DownloadPath() const;  // the web address while it is not on the device
  };
  using Videos = std::vector<VideoInfo>;

  bool IsMute = true, IsLooping = false;  // before loading

  // `loadCompleted` is called when the first one can be played, and never if it can't.
  void Load(std::string baseUrl, std::string videoName, Action loadCompleted);
  void Load(Videos videos, Action loadCompleted);
  void LoadFromCacheOrDownload(Videos infos, Action downloadCompleted);
  // By the name with its extension, or without it; then none whose download has failed.
  static std::optional<VideoInfo> GetVideoInfo(const std::string& fileName);

  void Play();
  void Reset() { video().setTime(0); }
  void PauseVideo() { video().pause(); }
  void StopVideo() { video().stop(); }
  // Lets go of the handlers and ends the video. A looping one begins again all the same, so hide it as well.
  void Finished();
  bool IsVisible() const { return isVisible_; }
  void SetVisible(bool on);

  void fields(engine::FieldVisitor& f) override { f("_videoSize", videoSize_); }

 private:
  engine::VideoPlayer& video() { return renderer_->object().getOrAdd<engine::VideoPlayer>(); }
  engine::Routine CoLoadFromCacheOrDownload(Videos infos, Action downloadCompleted);
  engine::Routine PlayVideo();
  void Prepare();
  void OnFinished();

  Bound<widget::Texture> renderer_{this, "videoPlayer"};
  Bound<engine::Object> loadingObj_{this, "loading"};
  engine::Vec2 videoSize_;
  std::deque<VideoInfo> videoQueue_;  // the first is being played
  bool isVisible_ = false;
};
