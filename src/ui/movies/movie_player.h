// Movies over the whole screen: a list of them, with captions, their sound and a point to skip to.
#pragma once

#include <deque>

#include "engine/asset_mount.h"
#include "engine/video_player.h"
#include "ui/bound.h"
#include "widgets/root.h"

struct MovieCaptionSo : engine::Component {
  struct MovieSubTitleData {
    std::string MoveName;
    float StartTime = 0, EndTime = 0;  // seconds
    std::string Description;           // string key
    void fields(engine::FieldVisitor& f) {
      f("MoveName", MoveName);
      f("StartTime", StartTime);
      f("EndTime", EndTime);
      f("Description", Description);
    }
  };
  std::vector<MovieSubTitleData> Captions;  // of all movies; those of one movie by their time
  void fields(engine::FieldVisitor& f) override { f("Captions", Captions); }
};

// Where a fetched movie lies; empty for a name that is no plain one.
std::string moviePath(const std::string& name);
// Fetches a movie unless it is on the device already. Answers what went wrong, or nothing.
engine::Task<std::string> DownloadMovie(std::string baseUrl, std::string name);

class MovieTextureEx : public engine::Component {
 public:
  using Action = std::function<void()>;
  struct MovieInfo {
    std::string rootPath = engine::assets::streamingFolder();  // a folder or a web address
    std::string movieName;
  };
  using Movies = std::vector<MovieInfo>;

  bool IsLoopSequence = false;  // the list begins again until it is stopped
  bool _isModal = false;        // nothing else is seen around the next movie

  void Initialize();
  // With `onSkip` a tap jumps to the movie's skip point. `onSkip` is called once for each movie of the list
  // that has such a point (AnimationSkipSo): at that tap, or when the movie reaches the point.
  void LoadMovieList(const Movies& names, Action movieComplete, Action onSkip = {});
  void LoadFromCacheOrDownload(Movies names, Action loadedMovieCompleted, Action movieComplete);
  void PlayMovieList(Action onReadyAction = {});  // as large as the screen
  void PlayMovieList(float width, float height, Action onReadyAction = {});
  void PlayVideoClip(const MovieInfo& info, Action movieComplete);  // plays a movie of the store

  void StopMovie();
  void ForceStop() { OnFinished(); }   // goes on with the next movie, or ends the list
  void StopAndClearMovie();            // ends the list, and says so as if all of it had been played
  void SetPlanePos(float x, float y);  // in parts of the movie's size
  bool isPlaying() const { return video_ && video_->isPlaying(); }

  void created() override { Initialize(); }
  void destroyed() override;

 private:
  void prepare(float width, float height, std::string url, std::string clip);
  void OnReady();
  void OnVideoFirstFrameReady(int64_t frameIdx);
  void OnFinished();
  void UpdateCaptionLabel();
  void onTap(Action action);
  void tap();
  std::optional<float> skipTime() const;
  engine::Routine watchSkipPoint();
  engine::Routine PlayMovieAndSound(std::string soundName);
  engine::Routine CoLoadFromCacheOrDownload(Movies names, Action loadedMovieCompleted, Action movieComplete);

  Bound<widget::Texture> plane_{this, "Plane"};
  Bound<engine::Object> modalFrame_{this, "modal_iphoneX"};
  Bound<widget::Label> movieCaptionLabel_{this, "Description", mayBeMissing};
  engine::Ref<engine::VideoPlayer> video_;
  std::deque<MovieInfo> queue_;  // the first is being played
  std::string currentPlayMovieName_;
  std::map<std::string, std::vector<MovieCaptionSo::MovieSubTitleData>> movieCaptions_;
  std::map<std::string, std::string> downLoadMovie_;  // what went wrong with each, or nothing
  Action movieComplete_, onReadyAction_, onTap_;
  engine::RoutineHandle skipWatcher_, sound_;
  bool hasSkipAction_ = false;
};

class MobileMovieManager : public engine::Component {
 public:
  static MobileMovieManager& Instance();  // made on first use; it ends with the scene
  static void Release();
  // Whether `SetPlayingMovieCount` or `IsEnabled` have announced a movie; the back key rests as long. The
  // game's own movies are not announced: that key may skip them.
  static bool isMovie();

  void InitMovie();
  void ReleaseMovieTexture();
  engine::Ref<MovieTextureEx> MovieTexture() const { return movieTexture_; }
  engine::Ref<widget::Root> UIRoot() const { return object().get<widget::Root>(); }

  int PlayingMovieCount() const { return playingMovieCount_; }
  void SetPlayingMovieCount(int count);
  bool IsEnabled = false;

 private:
  int playingMovieCount_ = 0;
  engine::Ref<MovieTextureEx> movieTexture_;
};

// The opening movie, again and again, for the update screen and the settings.
namespace IntroMovie {
// `size` is asked right before it plays.
engine::Routine MovieStart(std::function<engine::Vec2()> size, std::function<void()> onFinishMovie,
                           bool isMute = false);
void StopMovie(bool isForce);  // without force only this round ends, and the next one begins
}  // namespace IntroMovie
