#include "engine/video_player.h"

#include "engine/assets.h"
#include "engine/background.h"
#include "engine/log.h"
#include "engine/transfer.h"
#include "engine/world.h"

namespace engine {

namespace {

// Takes the handler by value, because it may replace itself while it runs.
void tell(auto handler, auto... arguments) {
  if (handler) handler(arguments...);
}

struct Opened {
  std::shared_ptr<VideoReader> reader;
  std::vector<uint8_t> sound;
  std::optional<VideoReader::Frame> first;
};

Opened open(FileBytes file, bool isHeard) {
  if (file.size() > movieFile.bytes) throw std::runtime_error("it is too large");
  Opened movie;
  movie.reader = VideoReader::open(std::move(file));
  if (movie.reader == nullptr) throw std::runtime_error("it is no movie");
  if (isHeard) movie.sound = movie.reader->sound();
  movie.first = movie.reader->next(0);
  if (!movie.first) throw std::runtime_error("it has no pictures");
  return movie;
}

}  // namespace

void VideoPlayer::prepare() {
  stop();
  loading_ = start(load());
}

Routine VideoPlayer::load() {
  co_await nextFrame();
  std::function<FileBytes()> read = [file = url] { return FileBytes::map(file); };
  std::string problem;
  if (url.starts_with("http://") || url.starts_with("https://")) {
    const Transfer reply = Transfer::start({.address = url, .budget = movieFile});
    co_await reply;
    problem = reply.error();
    if (problem.empty())
      read = [file = FileBytes({reply.bytes().begin(), reply.bytes().end()})] { return file; };
  } else if (url.empty()) {
    auto file = assets::bytes(clip, "mp4");
    if (!file) problem = "it is missing";
    read = [file = FileBytes(file ? std::move(*file) : std::vector<uint8_t>())] { return file; };
  }
  Opened opened;
  try {
    if (problem.empty())
      opened = co_await beside([read, isHeard = !mute] { return open(read(), isHeard); }, Thread::movies);
  } catch (const std::runtime_error& error) {
    problem = error.what();
  }
  loading_ = {};
  if (opened.first) {
    reader_ = std::move(opened.reader);
    coming_ = std::move(opened.first);
    length_ = reader_->length();
    if (!opened.sound.empty()) takeSound(std::move(opened.sound));
    co_return tell(prepared);
  }
  logErrorOnce("The movie cannot be played: " + (url.empty() ? clip : url) + ": " + problem);
  stop();
  tell(failed);
}

Routine VideoPlayer::decode(std::optional<double> place) {
  coming_.reset();
  const auto next = [reader = reader_, now = time_, place] {
    if (place) reader->seek(*place);
    return reader->next(now);
  };
  try {
    coming_ = co_await beside(next, Thread::movies);
  } catch (const std::runtime_error& error) {
    logErrorOnce("The movie ends early: " + (url.empty() ? clip : url) + ": " + error.what());
  }
}

void VideoPlayer::takeSound(std::vector<uint8_t> sound) {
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
  std::exchange(decoding_, {}).end();
  reader_.reset();
  coming_.reset();
  if (speaker_) speaker_->setSound(nullptr);
  playing_ = false;
  time_ = 0;
  shown_ = 0;
}

void VideoPlayer::setTime(double seconds) {
  if (!reader_) return;
  time_ = std::clamp(seconds, 0.0, length_);
  std::exchange(decoding_, {}).end();
  decoding_ = start(decode(time_));
}

void VideoPlayer::update() {
  if (!playing_ || !reader_) return;
  if (shown_ > 0) time_ += World::current().time.unscaledFrame;
  keepSoundInStep();
  if (!decoding_.done()) return;
  if (coming_) {
    if (shown_ > 0 && coming_->time > time_) return;
    target->set(std::move(coming_->picture));
    decoding_ = start(decode({}));
    return tell(frameReady, shown_++);
  }
  if (shown_ > 0 && time_ < length_) return;
  if (loop)
    setTime(0);
  else
    pause();
  tell(ended);
}

}  // namespace engine
