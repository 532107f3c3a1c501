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

  // `loadCompleted` is called when the first one can be played.
  void Load(std::string baseUrl, std::string videoName, Action loadCompleted);
  void Load(Videos videos, Action loadCompleted);
  void LoadFromCacheOrDownload(Videos infos, Action downloadCompleted);
  static std::optional<VideoInfo> GetVideoInfo(const std::string& fileName);  // with or without extension

  void Play();
  void Reset() { video().setTime(0); }
  void PauseVideo() { video().pause(); }
  void StopVideo() { video().stop(); }
  void Finished();
  bool IsVisible() const { return _isVisible; }
  void SetVisible(bool on);

  void fields(engine::FieldVisitor& f) override { f("_videoSize", _videoSize); }

 private:
  engine::VideoPlayer& video() { return _renderer->object().getOrAdd<engine::VideoPlayer>(); }
  engine::Routine CoLoadFromCacheOrDownload(Videos infos, Action downloadCompleted);
  engine::Routine PlayVideo();
  void Prepare();
  void OnFinished();

  Bound<widget::Texture> _renderer{this, "videoPlayer"};
  Bound<engine::Object> _loadingObj{this, "loading"};
  engine::Vec2 _videoSize;
  std::deque<VideoInfo> _videoQueue;  // the first is being played
  bool _isVisible = false;
};
