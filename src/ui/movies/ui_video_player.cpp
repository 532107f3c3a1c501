#include "ui/movies/ui_video_player.h"

#include <filesystem>

#include "core/mlog.h"
#include "core/program_state.h"
#include "core/sound_manager.h"
#include "engine/files.h"
#include "ui/template_class.h"
#include "widgets/texture.h"

namespace fs = std::filesystem;

namespace {

const TemplateClass<UIVideoPlayer> registered{"UIVideoPlayer", "PlanVideoPlayer"};

struct Cached {
  UIVideoPlayer::VideoInfo info;
  std::string error, file;
};
struct Cache : std::map<std::string, Cached> {
  ~Cache() { DeleteMovie(); }
  void DeleteMovie() {
    for (const auto& [name, cached] : *this) std::remove(cached.file.c_str());
    clear();
  }
} fetchedMovies;
const ProgramState forgotten{[] { fetchedMovies.DeleteMovie(); }};

}  // namespace

std::string UIVideoPlayer::VideoInfo::WebUrl() const {
  return fs::path(BaseWebUrl) / fs::path(VideoName).filename();
}

std::string UIVideoPlayer::VideoInfo::DownloadPath() const {
  if (IsDownloaded) return moviePath(VideoName);
  MLog::Log("해당 경로에 다운로드 된 영상이 없습니다. Name : " + VideoName +
            ", Path : " + engine::files::persistentData());
  return WebUrl();
}

void UIVideoPlayer::Load(std::string baseUrl, std::string videoName, Action loadCompleted) {
  Load({{std::move(baseUrl), std::move(videoName), videoSize_.x, videoSize_.y}}, std::move(loadCompleted));
}

void UIVideoPlayer::Load(Videos videos, Action loadCompleted) {
  if (videos.empty()) return;
  loadingObj_->setScale({videoSize_.x / std::max(object().scale().x, 1.f),
                         videoSize_.y / std::max(object().scale().y, 1.f), 1});
  loadingObj_->setActive(true);
  stop("fetch");
  LoadFromCacheOrDownload(videos, [this, videos, loadCompleted] {
    videoQueue_.clear();
    for (VideoInfo wanted : videos)
      if (const auto known = GetVideoInfo(wanted.VideoName)) {
        wanted.IsDownloaded = known->IsDownloaded;
        videoQueue_.push_back(wanted);
      }
    engine::VideoPlayer& player = video();
    player.loop = IsLooping;
    player.prepared = [this, loadCompleted] {
      MLog::Log("[UIVideoPlayer::OnReady]");
      video().prepared = {};
      if (loadCompleted) loadCompleted();
    };
    player.frameReady = [this](int64_t index) {
      if (index != 0) return;
      renderer_->setTexture(nullptr);  // its size may be another now
      renderer_->setTexture(video().target);
      SetVisible(true);
    };
    player.ended = [this] { OnFinished(); };
    Prepare();
    loadingObj_->setActive(false);
  });
}

void UIVideoPlayer::LoadFromCacheOrDownload(Videos infos, Action downloadCompleted) {
  start(CoLoadFromCacheOrDownload(std::move(infos), std::move(downloadCompleted)), "fetch");
}

engine::Routine UIVideoPlayer::CoLoadFromCacheOrDownload(Videos infos, Action downloadCompleted) {
  for (VideoInfo& info : infos) {
    fetchedMovies[info.VideoName] = {info, {}, moviePath(info.VideoName)};
    const std::string error = co_await DownloadMovie(info.BaseWebUrl, info.VideoName);
    Cached& cached = fetchedMovies[info.VideoName];
    cached.error = error;
    cached.info.IsDownloaded = error.empty();
  }
  if (downloadCompleted) downloadCompleted();
}

std::optional<UIVideoPlayer::VideoInfo> UIVideoPlayer::GetVideoInfo(const std::string& fileName) {
  const bool isWhole = fs::path(fileName).has_extension();
  for (const auto& [name, cached] : fetchedMovies) {
    if ((isWhole ? name : fs::path(name).stem().string()) != fileName) continue;
    if (isWhole || cached.error.empty()) return cached.info;
    MLog::Log("Error : " + cached.error + ". fileName : " + name);
    break;
  }
  return {};
}

void UIVideoPlayer::Prepare() {
  if (videoQueue_.empty()) return MLog::LogError("videoQueue.Count == 0");
  const VideoInfo& info = videoQueue_.front();
  object().setScale(info.Width > 0 && info.Height > 0 ? engine::Vec3{info.Width, info.Height, 1}
                                                      : engine::Vec3{});
  video().url = info.DownloadPath();
  video().mute = IsMute || SoundManager::MuteEffectSound();
  video().prepare();
}

void UIVideoPlayer::Play() {
  if (!object().activeInHierarchy()) return stopAll();
  if (!video().isPlaying()) start(PlayVideo());
}

engine::Routine UIVideoPlayer::PlayVideo() {
  co_await engine::nextFrame();
  video().play();
}

void UIVideoPlayer::Finished() {
  video().prepared = video().ended = {};
  video().frameReady = {};
  OnFinished();
}

void UIVideoPlayer::OnFinished() {
  if (IsLooping) {
    Reset();
    return Play();
  }
  if (!videoQueue_.empty()) videoQueue_.pop_front();
  StopVideo();
  if (!videoQueue_.empty()) {
    Prepare();
    return Play();
  }
  if (!video().loop) SetVisible(false);
  video().ended = {};
}

void UIVideoPlayer::SetVisible(bool on) {
  renderer_->setEnabled(on);
  loadingObj_->setActive(false);
  isVisible_ = on;
}
