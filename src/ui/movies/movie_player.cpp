#include "ui/movies/movie_player.h"

#include <filesystem>

#include "core/file_util_ex.h"
#include "core/game_state.h"
#include "core/language.h"
#include "core/mlog.h"
#include "core/sound_manager.h"
#include "core/trouble_log.h"
#include "data/settings/mode_settings.h"
#include "engine/assets.h"
#include "engine/transfer.h"
#include "text/text_of.h"
#include "widgets/collider.h"
#include "widgets/label.h"
#include "widgets/listener.h"
#include "widgets/texture.h"

using engine::Routine;

namespace {

const engine::ComponentClass<MovieCaptionSo> captions{"MovieCaptionSo"};
engine::Ref<MobileMovieManager> theManager;

// The downloads under way, by file. A download goes on when its player is gone, and two at once would write
// over each other.
struct MovieDownloads : std::map<std::string, engine::Transfer> {};

std::string stemOf(const std::string& name) { return std::filesystem::path(name).stem(); }

}  // namespace

// Movies are stored in a folder of their own, so that a name from a server can't replace another file of the
// game.
std::string moviePath(const std::string& name) {
  return isPlainFileName(name) ? FileUtilEx::PathForDocumentsFile("Movies/" + name) : "";
}

engine::Task<std::string> DownloadMovie(std::string baseUrl, std::string name) {
  const std::string path = moviePath(name);
  std::string error = name + " is no file name";
  if (!path.empty()) {
    // A former run may have left some behind, and by now the server may have others.
    constexpr int64_t day = 24 * 60 * 60;
    constexpr int64_t mostBytes = 1 << 30;
    FileUtilEx::DeleteAllByDateLimit("Movies", std::time(nullptr) - day);
    FileUtilEx::KeepNewest("Movies", mostBytes);
    if (std::error_code ignored; std::filesystem::exists(path, ignored)) co_return "";
    engine::Transfer& latest = gameState<MovieDownloads>()[path];
    if (latest.done())
      latest = engine::Transfer::start(
          {.address = std::filesystem::path(baseUrl) / name, .budget = engine::movieFile, .file = path});
    const engine::Transfer reply = latest;
    co_await reply;
    error = reply.error();
  }
  if (!error.empty()) logTrouble("Movie Download Error - " + error);
  co_return error;
}

void MovieTextureEx::Initialize() {
  if (video_) return;
  video_ = object().getOrAdd<engine::VideoPlayer>();
  video_->prepared = [this] { OnReady(); };
  video_->frameReady = [this](int64_t index) { OnVideoFirstFrameReady(index); };
  video_->ended = [this] { OnFinished(); };
  video_->failed = [this] {
    IsLoopSequence = false;
    OnFinished();
  };
  widget::Listener::of(plane_->object()).click.set([this](engine::Object&) { tap(); }, this);
  onTap({});
  if (const auto settings = engine::assets::instantiate("ExcludeAssetBundle/MovieCaptionSo")) {
    for (const auto& caption : settings->getOrAdd<MovieCaptionSo>().Captions)
      movieCaptions_[caption.MoveName].push_back(caption);
    settings->destroyNow();
  }
}

void MovieTextureEx::destroyed() {
  for (const auto& [name, error] : downLoadMovie_) std::remove(moviePath(name).c_str());
}

// --- loading

void MovieTextureEx::LoadMovieList(const Movies& names, Action movieComplete, Action onSkip) {
  if (isPlaying()) OnFinished();
  movieComplete_ = std::move(movieComplete);
  queue_.assign(names.begin(), names.end());
  onReadyAction_ = {};
  hasSkipAction_ = onSkip != nullptr;
  if (!onSkip) return onTap({});
  onTap([this, onSkip] {
    skipWatcher_.end();
    const auto time = skipTime();
    if (!time) return;
    plane_->object().getOrAdd<widget::Collider>().setEnabled(false);
    video_->setTime(*time);
    onSkip();
  });
}

void MovieTextureEx::LoadFromCacheOrDownload(Movies names, Action loadedMovieCompleted,
                                             Action movieComplete) {
  start(
      CoLoadFromCacheOrDownload(std::move(names), std::move(loadedMovieCompleted), std::move(movieComplete)));
}

Routine MovieTextureEx::CoLoadFromCacheOrDownload(Movies names, Action loadedMovieCompleted,
                                                  Action movieComplete) {
  for (const MovieInfo& info : names) {
    std::string& error = downLoadMovie_[info.movieName];
    error = co_await DownloadMovie(info.rootPath, info.movieName);
  }
  LoadMovieList(names, movieComplete);
  if (loadedMovieCompleted) loadedMovieCompleted();
}

// --- playing

void MovieTextureEx::PlayMovieList(Action onReadyAction) {
  const engine::Vec2 screen = widget::Root::of(object())->size();
  PlayMovieList(screen.x, screen.y, std::move(onReadyAction));
}

void MovieTextureEx::PlayMovieList(float width, float height, Action onReadyAction) {
  if (queue_.empty()) return MLog::LogError("movie_names.Count == 0");
  onReadyAction_ = std::move(onReadyAction);
  const MovieInfo info = queue_.front();
  currentPlayMovieName_ = info.movieName;
  skipWatcher_.end();
  if (hasSkipAction_) skipWatcher_ = start(watchSkipPoint());

  const auto fetched = downLoadMovie_.find(info.movieName);
  if (fetched == downLoadMovie_.end())
    return prepare(width, height, info.rootPath + '/' + info.movieName, {});
  if (fetched->second.empty()) {
    onTap([this] {
      onTap({});
      OnFinished();
    });
    return prepare(width, height, moviePath(info.movieName), {});
  }
  MLog::Log("Movie Error - " + fetched->second);
  queue_.pop_front();
  if (queue_.empty())
    OnFinished();
  else
    PlayMovieList(width, height);  // `movieComplete_` is still called after the last movie
}

void MovieTextureEx::PlayVideoClip(const MovieInfo& info, Action movieComplete) {
  movieComplete_ = std::move(movieComplete);
  const std::string clip = info.rootPath + '/' + stemOf(info.movieName);
  const bool isThere = engine::assets::exists(clip, "mp4");
  MLog::Log("loadClip: " + info.movieName + " : " + (isThere ? clip : "null"));
  if (!isThere) return OnFinished();
  currentPlayMovieName_ = info.movieName;
  const engine::Vec2 screen = widget::Root::of(object())->size();
  prepare(screen.x, screen.y, {}, clip);
}

void MovieTextureEx::prepare(float width, float height, std::string url, std::string clip) {
  object().setScale({width, height, 1});
  if (movieCaptionLabel_ && width > 0 && height > 0)
    movieCaptionLabel_->object().setScale({1 / width, 1 / height, 1});
  video_->url = std::move(url);
  video_->clip = std::move(clip);
  video_->mute = SoundManager::MuteEffectSound();
  video_->prepare();
}

void MovieTextureEx::OnReady() {
  MLog::Log("[MovieTextureEx::OnReady]");
  if (const Action ready = std::exchange(onReadyAction_, {})) ready();
  if (!video_->isPrepared()) return;
  video_->play();
  const std::string& name = currentPlayMovieName_;
  if (name.find("intro.") != name.npos)
    sound_ = start(PlayMovieAndSound("ExcludeAssetBundle/" + stemOf(name) +
                                     std::string(Language::current().introMusic)));
  else if (name.find("google_splash") == name.npos)
    SoundManager::SimplePlay(stemOf(name), false);
}

// The music is held back until the picture is under way.
Routine MovieTextureEx::PlayMovieAndSound(std::string soundName) {
  MLog::Log("[intro] " + soundName);
  SoundManager::SimplePlay(soundName, true);
  const auto source = SoundManager::GetSound(true).object().inChildren<engine::AudioSource>();
  if (!source) co_return;
  co_await engine::until([&] { return source->time() != 0; });
  SoundManager::PauseBGM();
  co_await engine::nextFrame();
  source->setTime(0);
  co_await engine::seconds(1);
  co_await engine::nextFrame();
  SoundManager::ResumeBGM();
}

void MovieTextureEx::OnVideoFirstFrameReady(int64_t frameIdx) {
  if (frameIdx == 0) {
    plane_->setTexture(nullptr);  // its size may be another now
    plane_->setTexture(video_->target);
    plane_->object().setActive(true);
    modalFrame_->setActive(_isModal);
  }
  UpdateCaptionLabel();
}

// A caption stays until the next one begins.
void MovieTextureEx::UpdateCaptionLabel() {
  if (!movieCaptionLabel_) return;
  const double time = video_->time();
  const auto& all = movieCaptions_[currentPlayMovieName_];
  std::string key;
  for (const auto& caption : all)
    if (caption.StartTime <= time) key = caption.Description;
  if (!all.empty() && time > all.back().EndTime) key.clear();
  movieCaptionLabel_->object().setActive(!key.empty());
  if (!key.empty()) movieCaptionLabel_->setText(text::of(key));
}

void MovieTextureEx::SetPlanePos(float x, float y) {
  plane_->object().setPosition({x, y, 0});
  modalFrame_->setPosition({x, y, 0});
}

// --- skipping

void MovieTextureEx::onTap(Action action) {
  auto& collider = plane_->object().getOrAdd<widget::Collider>();
  collider.size = {float(plane_->width()), float(plane_->height()), 1};
  collider.setEnabled(action != nullptr);
  onTap_ = std::move(action);
}

void MovieTextureEx::tap() {
  if (const Action action = onTap_) action();
}

std::optional<float> MovieTextureEx::skipTime() const {
  const auto* skip = AnimationSkipSo::of(currentPlayMovieName_);
  return skip ? std::optional(skip->SkipTime) : std::nullopt;
}

Routine MovieTextureEx::watchSkipPoint() {
  const auto time = skipTime();
  if (!onTap_ || !time) co_return;
  co_await engine::until([&] { return video_->isPlaying() && video_->time() >= *time; });
  skipWatcher_ = {};
  tap();
}

// --- the end

void MovieTextureEx::StopMovie() {
  video_->stop();
  sound_.end();
  plane_->object().setActive(false);
  modalFrame_->setActive(false);
  if (movieCaptionLabel_) movieCaptionLabel_->object().setActive(false);
  _isModal = false;
  SetPlanePos(0, 0);
}

void MovieTextureEx::StopAndClearMovie() {
  IsLoopSequence = false;
  queue_.clear();
  OnFinished();
}

void MovieTextureEx::OnFinished() {
  MLog::Log("[MovieTextureEx::OnFinished]");
  const auto isCurrent = [this](const MovieInfo& info) {
    return info.movieName.find(currentPlayMovieName_) != std::string::npos;
  };
  if (std::ranges::any_of(queue_, isCurrent)) {
    if (IsLoopSequence) queue_.push_back(queue_.front());
    queue_.pop_front();
  }
  const engine::Vec3 place = plane_->object().position();
  const bool wasShown = plane_->object().active();
  StopMovie();
  if (!queue_.empty()) {
    SetPlanePos(place.x, place.y);
    // Otherwise the movie would blink between two rounds.
    plane_->object().setActive(wasShown && IsLoopSequence);
    return PlayMovieList(object().scale().x, object().scale().y);
  }
  skipWatcher_.end();
  if (const Action complete = std::exchange(movieComplete_, {})) {
    MLog::Log("[MovieTextureEx::OnFinish] Call playMovieComplete");
    complete();
  }
}

// --- the manager

MobileMovieManager& MobileMovieManager::Instance() {
  if (!theManager) {
    theManager =
        engine::assets::instantiate("ExcludeAssetBundle/MobileMovieManager")->getOrAdd<MobileMovieManager>();
    theManager->InitMovie();
  }
  return *theManager;
}

void MobileMovieManager::Release() {
  if (theManager) std::exchange(theManager, {})->object().destroy();
}

bool MobileMovieManager::isMovie() { return theManager && theManager->IsEnabled; }

void MobileMovieManager::InitMovie() {
  ReleaseMovieTexture();
  movieTexture_ = object().find("MovieManager")->getOrAdd<MovieTextureEx>();
}

void MobileMovieManager::ReleaseMovieTexture() {
  if (movieTexture_) std::exchange(movieTexture_, {})->StopMovie();
}

void MobileMovieManager::SetPlayingMovieCount(int count) {
  if (count == playingMovieCount_) return;
  playingMovieCount_ = std::max(count, 0);
  IsEnabled = count > 0;
}

// --- the intro

Routine IntroMovie::MovieStart(std::function<engine::Vec2()> size, std::function<void()> onFinishMovie,
                               bool isMute) {
  co_await engine::nextFrame();
  const auto player = MobileMovieManager::Instance().MovieTexture();
  if (!player || player->isPlaying()) co_return;
  player->_isModal = false;
  player->IsLoopSequence = true;
  player->LoadMovieList({{.movieName = "intro.mp4"}}, std::move(onFinishMovie));
  SoundManager::SetVolume(0.2f, true);
  co_await engine::nextFrame();
  const engine::Vec2 area = size();
  player->PlayMovieList(area.x, area.y);
  player->SetPlanePos(0, 0.014f);
  SoundManager::SetMuteBGM(isMute);
  co_await engine::seconds(1);
  widget::Events::get().ignoreAll = false;
}

void IntroMovie::StopMovie(bool isForce) {
  const auto player = MobileMovieManager::Instance().MovieTexture();
  if (!player) return;
  player->_isModal = false;
  if (isForce)
    player->StopAndClearMovie();
  else
    player->ForceStop();
}
