// Reads and writes MP4 files with FFmpeg: the library that engine/video_file.cpp loads with the first movie.
#include <algorithm>
#include <cmath>
#include <cstring>

#include "engine/mixer.h"
#include "engine/processor_time.h"
#include "engine/video_file.h"

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswresample/swresample.h>
#include <libswscale/swscale.h>
}

namespace engine {

namespace {

constexpr int mostPixels = 4096 * 2304, longestSide = 4096;
constexpr size_t largestBlock = 64 << 20;  // a small file can name billions of pictures, each with an entry
constexpr const char* usualDecoders = "h264,hevc,mpeg4,h263,vp9,libdav1d,av1,aac,mp3float,mp3,opus";
constexpr double longestMovie = 10 * 60;  // seconds
// Of the processor's time, for each step.
constexpr double secondsToOpen = 1, secondsToDecode = 3, secondsForSound = 10, secondsToCatchUp = 0.1;
constexpr int bytesPerSample = 4;  // left and right
constexpr size_t mostSoundBytes = size_t(longestMovie) * Mixer::rate * bytesPerSample;
constexpr int leastSoundRate = 8000;  // at a lower rate a single frame would last for hours

// What reading and writing both need.
struct Codec {
  Codec() { av_log_set_level(AV_LOG_QUIET); }
  Codec(const Codec&) = delete;
  ~Codec() {
    sws_freeContext(colors);
    swr_free(&samples);
    av_frame_free(&frame);
    av_packet_free(&packet);
    avcodec_free_context(&context);
  }

  // Makes it a decoder for the stream. False when that is none of the usual ones.
  bool openDecoder(const AVCodec* decoder, const AVStream& stream) {
    context = avcodec_alloc_context3(decoder);
    context->max_pixels = mostPixels;
    context->codec_whitelist = av_strdup(usualDecoders);
    return avcodec_parameters_to_context(context, stream.codecpar) >= 0 &&
           avcodec_open2(context, decoder, nullptr) >= 0;
  }

  // The stream's next frame; false at its end.
  bool decode(AVFormatContext* format, int stream, double end) {
    int result = avcodec_receive_frame(context, frame);
    for (; result == AVERROR(EAGAIN); result = avcodec_receive_frame(context, frame)) {
      if (processorTime() > end) throw std::runtime_error("decoding takes too long");
      if (av_read_frame(format, packet) < 0) {
        if (avcodec_send_packet(context, nullptr) < 0) return false;
        continue;
      }
      if (packet->stream_index == stream) avcodec_send_packet(context, packet);
      av_packet_unref(packet);
    }
    return result >= 0;
  }

  AVCodecContext* context = nullptr;
  AVPacket* packet = av_packet_alloc();
  AVFrame* frame = av_frame_alloc();
  SwsContext* colors = nullptr;
  SwrContext* samples = nullptr;
};

// Makes a WAV file of 16-bit samples, left and right in turn, at the mixer's rate.
std::vector<uint8_t> waveFile(const std::vector<uint8_t>& samples) {
  std::vector<uint8_t> file;
  const auto tag = [&](std::string_view text) { file.insert(file.end(), text.begin(), text.end()); };
  const auto number = [&](size_t value, int bytes) {
    for (int i = 0; i < bytes; ++i) file.push_back(static_cast<uint8_t>(value >> 8 * i));
  };
  constexpr int restOfHeader = 36, formatSize = 16, uncompressed = 1, channels = 2, bits = 16;
  tag("RIFF");
  number(restOfHeader + samples.size(), 4);
  tag("WAVE");
  tag("fmt ");
  number(formatSize, 4);
  number(uncompressed, 2);
  number(channels, 2);
  number(Mixer::rate, 4);
  number(Mixer::rate * bytesPerSample, 4);
  number(bytesPerSample, 2);
  number(bits, 2);
  tag("data");
  number(samples.size(), 4);
  file.insert(file.end(), samples.begin(), samples.end());
  return file;
}

struct Reader final : VideoReader, Codec {
  explicit Reader(FileBytes bytes) : file(std::move(bytes)) {}
  ~Reader() override {
    avformat_close_input(&format);
    if (input != nullptr) av_freep(&input->buffer);
    avio_context_free(&input);
  }
  static int read(void* own, uint8_t* to, int most) {
    Reader& self = *static_cast<Reader*>(own);
    if (processorTime() > self.end) return AVERROR_EXIT;
    const int64_t count =
        std::min<int64_t>(most, self.size() - self.at);  // the place may lie far behind the end
    if (count <= 0) return AVERROR_EOF;
    std::memcpy(to, self.file.data() + self.at, count);
    self.at += count;
    return static_cast<int>(count);
  }
  static int64_t goTo(void* own, int64_t place, int whence) {
    Reader& self = *static_cast<Reader*>(own);
    if (whence == AVSEEK_SIZE) return self.size();
    if ((whence & ~AVSEEK_FORCE) != SEEK_SET || place < 0) return -1;
    self.at = place;
    return place;
  }

  // The file ends for a step that takes longer: the library looks for each remark among all before it, for hours.
  void allow(double seconds) { end = processorTime() + seconds; }

  int64_t size() const { return static_cast<int64_t>(file.size()); }
  double length() const override;
  std::optional<Frame> next(double now) override;
  Picture picture();
  void seek(double seconds) override;
  std::vector<uint8_t> sound() override;

  const FileBytes file;
  int64_t at = 0;
  double end = 0;
  AVIOContext* input = nullptr;
  AVFormatContext* format = nullptr;
  AVStream* stream = nullptr;
};

std::unique_ptr<VideoReader> open(FileBytes file) {
  av_max_alloc(largestBlock);
  auto reader = std::make_unique<Reader>(std::move(file));
  reader->allow(secondsToOpen);
  constexpr int buffer = 1 << 15;
  reader->input = avio_alloc_context(static_cast<uint8_t*>(av_malloc(buffer)), buffer, 0, reader.get(),
                                     Reader::read, nullptr, Reader::goTo);
  reader->format = avformat_alloc_context();
  reader->format->pb = reader->input;
  // Only MP4 files are opened, because play lists and similar files could name other files to open. Lists of
  // cuts can repeat a movie's pictures without end.
  AVDictionary* options = nullptr;
  av_dict_parse_string(&options, "format_whitelist=mp4:max_streams=16:advanced_editlist=0:ignore_chapters=1",
                       "=", ":", 0);
  const int result = avformat_open_input(&reader->format, "", av_find_input_format("mp4"), &options);
  av_dict_free(&options);
  if (result < 0) return nullptr;
  const AVCodec* decoder = nullptr;
  const int index = av_find_best_stream(reader->format, AVMEDIA_TYPE_VIDEO, -1, -1, &decoder, 0);
  if (index < 0) return nullptr;
  reader->stream = reader->format->streams[index];
  if (!reader->openDecoder(decoder, *reader->stream)) return nullptr;
  return reader;
}

double Reader::length() const {
  return std::clamp(double(stream->duration) * av_q2d(stream->time_base), 0.0, longestMovie);
}

// FFmpeg 6 gave it another name.
int64_t durationOf(const auto& frame) {
  if constexpr (requires { frame.duration; })
    return frame.duration;
  else
    return frame.pkt_duration;
}

std::optional<VideoReader::Frame> Reader::next(double now) {
  allow(secondsToDecode);
  const double start = processorTime(), unit = av_q2d(stream->time_base);
  while (decode(format, stream->index, start + secondsToDecode)) {
    const double time = std::max(0.0, double(frame->best_effort_timestamp) * unit);
    if (time > longestMovie) break;
    const bool isLate = time + double(durationOf(*frame)) * unit <= now;
    if (!isLate || processorTime() - start > secondsToCatchUp) return Frame{time, picture()};
  }
  return {};
}

Picture Reader::picture() {
  const int width = frame->width, height = frame->height;
  if (width <= 0 || height <= 0 || std::max(width, height) > longestSide) return {};
  colors = sws_getCachedContext(colors, width, height, AVPixelFormat(frame->format), width, height,
                                AV_PIX_FMT_RGBA, SWS_BILINEAR, nullptr, nullptr, nullptr);
  if (colors == nullptr) return {};
  constexpr size_t spare = 64;  // the converter writes whole blocks of pixels
  Picture picture{width, height, std::vector<uint32_t>(size_t(width) * height + spare)};
  uint8_t* const rows[4] = {reinterpret_cast<uint8_t*>(picture.pixels.data())};
  const int strides[4] = {width * 4};
  sws_scale(colors, frame->data, frame->linesize, 0, height, rows, strides);
  picture.pixels.resize(size_t(width) * height);
  return picture;
}

void Reader::seek(double seconds) {
  allow(secondsToDecode);
  av_seek_frame(format, stream->index, std::llround(seconds / av_q2d(stream->time_base)),
                AVSEEK_FLAG_BACKWARD);
  avcodec_flush_buffers(context);
}

std::vector<uint8_t> Reader::sound() {
  const AVCodec* decoder = nullptr;
  const int index = av_find_best_stream(format, AVMEDIA_TYPE_AUDIO, -1, -1, &decoder, 0);
  if (index < 0) return {};
  Codec codec;
  if (!codec.openDecoder(decoder, *format->streams[index]) || codec.context->sample_rate < leastSoundRate)
    return {};

  allow(secondsForSound + secondsToDecode);
  av_seek_frame(format, index, 0, AVSEEK_FLAG_BACKWARD);
  codec.samples = swr_alloc();
  std::vector<uint8_t> samples;
  const double end = processorTime() + secondsForSound;
  while (samples.size() < mostSoundBytes && processorTime() < end &&
         codec.decode(format, index, processorTime() + secondsToDecode)) {
    const std::unique_ptr<AVFrame, void (*)(AVFrame*)> out(av_frame_alloc(),
                                                           [](AVFrame* f) { av_frame_free(&f); });
    out->format = AV_SAMPLE_FMT_S16;
    out->sample_rate = Mixer::rate;
    av_channel_layout_default(&out->ch_layout, 2);
    if (swr_convert_frame(codec.samples, out.get(), codec.frame) < 0) break;
    samples.insert(samples.end(), out->data[0], out->data[0] + out->nb_samples * bytesPerSample);
  }
  seek(0);
  return samples.empty() ? samples : waveFile(samples);
}

// Writes an MP4 file. Its streams are added first. Then it begins, gets its pictures and sound, and ends.
class Writer {
 public:
  explicit Writer(std::string path) : path_(std::move(path)) {
    need(avformat_alloc_output_context2(&format_, nullptr, "mp4", nullptr));
  }
  Writer(const Writer&) = delete;
  ~Writer() {
    avio_closep(&format_->pb);
    avformat_free_context(format_);
  }

  void addPictures(int width, int height, int framesPerSecond);
  void addSound();
  void begin();
  void write(const Picture& picture);
  void write(std::span<const float> sound);
  void end();

 private:
  struct Track : Codec {
    AVStream* stream = nullptr;  // none until it is added
    int64_t written = 0;         // pictures or samples
  };

  void need(int result) const {
    if (result < 0) throw std::runtime_error(path_ + ": the movie cannot be written");
  }
  void add(Track& track, const AVCodec* encoder);
  void encode(Track& track, const AVFrame* frame);  // no frame: what the encoder still holds back

  std::string path_;
  AVFormatContext* format_ = nullptr;
  Track pictures_, sound_;
};

void Writer::add(Track& track, const AVCodec* encoder) {
  need(avcodec_open2(track.context, encoder, nullptr));
  track.stream = avformat_new_stream(format_, nullptr);
  track.stream->time_base = track.context->time_base;
  need(avcodec_parameters_from_context(track.stream->codecpar, track.context));
}

void Writer::addPictures(int width, int height, int framesPerSecond) {
  const AVCodec* encoder = avcodec_find_encoder(AV_CODEC_ID_MPEG4);
  AVCodecContext* context = pictures_.context = avcodec_alloc_context3(encoder);
  AVFrame* frame = pictures_.frame;
  frame->width = context->width = width;
  frame->height = context->height = height;
  frame->format = context->pix_fmt = AV_PIX_FMT_YUV420P;
  frame->quality = context->global_quality = 2 * FF_QP2LAMBDA;
  context->time_base = {1, framesPerSecond};
  context->flags |= AV_CODEC_FLAG_GLOBAL_HEADER | AV_CODEC_FLAG_QSCALE;
  add(pictures_, encoder);
  need(av_frame_get_buffer(frame, 0));
  pictures_.colors = sws_getContext(width, height, AV_PIX_FMT_RGBA, width, height, AV_PIX_FMT_YUV420P,
                                    SWS_BILINEAR, nullptr, nullptr, nullptr);
}

void Writer::addSound() {
  const AVCodec* encoder = avcodec_find_encoder(AV_CODEC_ID_AAC);
  AVCodecContext* context = sound_.context = avcodec_alloc_context3(encoder);
  AVFrame* frame = sound_.frame;
  frame->format = context->sample_fmt = AV_SAMPLE_FMT_FLTP;
  context->sample_rate = Mixer::rate;
  context->time_base = {1, Mixer::rate};
  av_channel_layout_default(&context->ch_layout, 1);
  av_channel_layout_default(&frame->ch_layout, 1);
  add(sound_, encoder);
  frame->nb_samples = context->frame_size;
  need(av_frame_get_buffer(frame, 0));
}

void Writer::begin() {
  need(avio_open(&format_->pb, ("file:" + path_).c_str(), AVIO_FLAG_WRITE));
  need(avformat_write_header(format_, nullptr));
}

void Writer::encode(Track& track, const AVFrame* frame) {
  need(avcodec_send_frame(track.context, frame));
  while (avcodec_receive_packet(track.context, track.packet) == 0) {
    track.packet->stream_index = track.stream->index;
    if (&track == &pictures_) track.packet->duration = 1;
    av_packet_rescale_ts(track.packet, track.context->time_base, track.stream->time_base);
    need(av_interleaved_write_frame(format_, track.packet));
  }
}

void Writer::write(const Picture& picture) {
  AVFrame* frame = pictures_.frame;
  need(av_frame_make_writable(frame));
  const uint8_t* const rows[4] = {reinterpret_cast<const uint8_t*>(picture.pixels.data())};
  const int strides[4] = {picture.width * 4};
  sws_scale(pictures_.colors, rows, strides, 0, picture.height, frame->data, frame->linesize);
  frame->pts = pictures_.written++;
  encode(pictures_, frame);
}

void Writer::write(std::span<const float> sound) {
  AVFrame* frame = sound_.frame;
  while (!sound.empty()) {
    need(av_frame_make_writable(frame));
    const size_t count = std::min<size_t>(sound_.context->frame_size, sound.size());
    std::memcpy(frame->data[0], sound.data(), count * sizeof(float));
    frame->nb_samples = static_cast<int>(count);
    frame->pts = sound_.written;
    encode(sound_, frame);
    sound_.written += frame->nb_samples;
    sound = sound.subspan(count);
  }
}

void Writer::end() {
  for (Track* track : {&pictures_, &sound_})
    if (track->stream != nullptr) encode(*track, nullptr);
  need(av_write_trailer(format_));
}

void write(const std::string& path, int frames, int framesPerSecond, const std::function<Picture()>& next,
           std::span<const float> sound) {
  const Picture first = next();
  Writer movie(path);
  movie.addPictures(first.width, first.height, framesPerSecond);
  if (!sound.empty()) movie.addSound();
  movie.begin();
  movie.write(first);
  for (int number = 1; number < frames; ++number) movie.write(next());
  movie.write(sound);
  movie.end();
}

}  // namespace

extern "C" const MovieFiles movieFiles{open, write};

}  // namespace engine
