#include "engine/video_player.h"

#include "engine/assets.h"
#include "engine/files.h"
#include "engine/log.h"
#include "engine/transfer.h"
#include "engine/world.h"

namespace engine {

namespace {

// Takes the handler by value, because it may replace itself while it runs.
void tell(auto handler, auto... arguments) {
  if (handler) handler(arguments...);
}

}  // namespace

void VideoPlayer::prepare() {
  stop();
  loading_ = start(load());
}

Routine VideoPlayer::load() {
  constexpr float timeOut = 60;
  co_await nextFrame();
  std::optional<std::vector<uint8_t>> file;
  if (url.starts_with("http://") || url.starts_with("https://")) {
    const Transfer reply = Transfer::start({.address = url, .timeOut = timeOut});
    co_await reply;
    if (reply.error().empty()) file.emplace(reply.bytes().begin(), reply.bytes().end());
  } else {
    file = url.empty() ? assets::bytes(clip, "mp4") : files::read(url);
  }
  loading_ = {};
  if (file) reader_ = VideoReader::open(std::move(*file));
  if (reader_) {
    if (!mute) takeSound();
    coming_ = reader_->next();
    if (coming_) co_return tell(prepared);
  }
  logErrorOnce("The movie cannot be played: " + (url.empty() ? clip : url));
  stop();
  tell(failed);
}

void VideoPlayer::takeSound() {
  std::vector<uint8_t> sound = reader_->sound();
  if (sound.empty()) return;
  if (!speaker_) speaker_ = object().add<AudioSource>();
  speaker_->setSound(std::make_shared<const Sound>(Sound{"movie", std::move(sound), {}}));
}

void VideoPlayer::keepSoundInStep() {
  constexpr double drift = 0.2;  // seconds
  if (!speaker_ || !speaker_->sound()) return;
  if (speaker_->playing() && std::abs(speaker_->time() - time_) < drift) return;
  speaker_->stop();
  if (time_ > speaker_->sound()->length() - drift) return;
  speaker_->setTime(static_cast<float>(time_));
  speaker_->play();
}

void VideoPlayer::pause() {
  playing_ = false;
  if (speaker_) speaker_->stop();
}

void VideoPlayer::play() {
  if (!reader_ && loading_.done()) prepare();
  playing_ = true;
}

void VideoPlayer::stop() {
  std::exchange(loading_, {}).end();
  reader_.reset();
  if (speaker_) speaker_->setSound(nullptr);
  playing_ = false;
  time_ = 0;
  shown_ = 0;
}

void VideoPlayer::setTime(double seconds) {
  if (!reader_) return;
  time_ = std::clamp(seconds, 0.0, reader_->length());
  reader_->seek(time_);
  coming_ = reader_->next();
}

void VideoPlayer::update() {
  if (!playing_ || !reader_) return;
  constexpr double late = 0.25;  // seconds; such pictures are passed over
  if (shown_ > 0) time_ += World::current().time.unscaledFrame;
  keepSoundInStep();
  Picture picture;
  const auto isDue = [&] { return *coming_ <= time_ || (shown_ == 0 && picture.empty()); };
  while (coming_ && isDue()) {
    if (*coming_ > time_ - late || shown_ == 0) picture = reader_->picture();
    coming_ = reader_->next();
  }
  if (!picture.empty()) {
    target->set(std::move(picture));
    return tell(frameReady, shown_++);
  }
  if (coming_ || (shown_ > 0 && time_ < reader_->length())) return;
  if (loop)
    setTime(0);
  else
    pause();
  tell(ended);
}

}  // namespace engine
