#include <algorithm>
#include <cmath>
#include <cstring>

#include "engine/mixer.h"
#include "engine/video_file.h"

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswresample/swresample.h>
#include <libswscale/swscale.h>
}

namespace engine {

namespace {

constexpr int mostPixels = 4096 * 2304;
constexpr int bytesPerSample = 4;  // left and right
constexpr size_t mostSoundBytes = 10 * 60 * Mixer::rate * bytesPerSample;
constexpr int leastSoundRate = 8000;  // from a lower one a single frame would become hours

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

  // The stream's next frame; false at its end.
  bool decode(AVFormatContext* format, int stream) {
    int result = avcodec_receive_frame(context, frame);
    for (; result == AVERROR(EAGAIN); result = avcodec_receive_frame(context, frame)) {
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

// Of 16-bit samples, left and right in turn, at the mixer's rate.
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
  ~Reader() override {
    avformat_close_input(&format);
    if (input != nullptr) av_freep(&input->buffer);
    avio_context_free(&input);
  }
  static int read(void* own, uint8_t* to, int most) {
    Reader& self = *static_cast<Reader*>(own);
    const auto count = static_cast<int>(std::min<int64_t>(most, std::ssize(self.file) - self.at));
    if (count <= 0) return AVERROR_EOF;
    std::memcpy(to, self.file.data() + self.at, count);
    self.at += count;
    return count;
  }
  static int64_t goTo(void* own, int64_t place, int whence) {
    Reader& self = *static_cast<Reader*>(own);
    if (whence == AVSEEK_SIZE) return std::ssize(self.file);
    if ((whence & ~AVSEEK_FORCE) != SEEK_SET || place < 0) return -1;
    self.at = place;
    return place;
  }

  double length() const override;
  std::optional<double> next() override;
  Picture picture() override;
  void seek(double seconds) override;
  std::vector<uint8_t> sound() override;

  std::vector<uint8_t> file;
  int64_t at = 0;
  AVIOContext* input = nullptr;
  AVFormatContext* format = nullptr;
  AVStream* stream = nullptr;
};

std::unique_ptr<VideoReader> open(std::vector<uint8_t> file) {
  auto reader = std::make_unique<Reader>();
  Reader& p = *reader;
  p.file = std::move(file);
  constexpr int buffer = 1 << 15;
  p.input = avio_alloc_context(static_cast<uint8_t*>(av_malloc(buffer)), buffer, 0, &p, Reader::read, nullptr,
                               Reader::goTo);
  p.format = avformat_alloc_context();
  p.format->pb = p.input;
  // Only this format: play lists and their like would name other files to open.
  if (avformat_open_input(&p.format, "", av_find_input_format("mp4"), nullptr) < 0) return nullptr;
  const AVCodec* decoder = nullptr;
  const int index = av_find_best_stream(p.format, AVMEDIA_TYPE_VIDEO, -1, -1, &decoder, 0);
  if (index < 0) return nullptr;
  p.stream = p.format->streams[index];
  p.context = avcodec_alloc_context3(decoder);
  p.context->max_pixels = mostPixels;
  if (avcodec_parameters_to_context(p.context, p.stream->codecpar) < 0 ||
      avcodec_open2(p.context, decoder, nullptr) < 0)
    return nullptr;
  return reader;
}

double Reader::length() const { return std::max(0.0, double(stream->duration) * av_q2d(stream->time_base)); }

std::optional<double> Reader::next() {
  if (!decode(format, stream->index)) return {};
  return std::max(0.0, double(frame->best_effort_timestamp) * av_q2d(stream->time_base));
}

Picture Reader::picture() {
  const int width = frame->width, height = frame->height;
  if (width <= 0 || height <= 0) return {};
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
  av_seek_frame(format, stream->index, std::llround(seconds / av_q2d(stream->time_base)),
                AVSEEK_FLAG_BACKWARD);
  avcodec_flush_buffers(context);
}

std::vector<uint8_t> Reader::sound() {
  const AVCodec* decoder = nullptr;
  const int index = av_find_best_stream(format, AVMEDIA_TYPE_AUDIO, -1, -1, &decoder, 0);
  if (index < 0) return {};
  Codec c;
  c.context = avcodec_alloc_context3(decoder);
  if (avcodec_parameters_to_context(c.context, format->streams[index]->codecpar) < 0 ||
      avcodec_open2(c.context, decoder, nullptr) < 0 || c.context->sample_rate < leastSoundRate)
    return {};

  av_seek_frame(format, index, 0, AVSEEK_FLAG_BACKWARD);
  c.samples = swr_alloc();
  std::vector<uint8_t> samples;
  while (samples.size() < mostSoundBytes && c.decode(format, index)) {
    const std::unique_ptr<AVFrame, void (*)(AVFrame*)> out(av_frame_alloc(),
                                                           [](AVFrame* f) { av_frame_free(&f); });
    out->format = AV_SAMPLE_FMT_S16;
    out->sample_rate = Mixer::rate;
    av_channel_layout_default(&out->ch_layout, 2);
    if (swr_convert_frame(c.samples, out.get(), c.frame) < 0) break;
    samples.insert(samples.end(), out->data[0], out->data[0] + out->nb_samples * bytesPerSample);
  }
  seek(0);
  return samples.empty() ? samples : waveFile(samples);
}

void write(const std::string& path, int frames, int framesPerSecond, const std::function<Picture()>& next,
           std::span<const float> sound) {
  struct Writer : Codec {
    ~Writer() {
      if (format != nullptr) avio_closep(&format->pb);
      avformat_free_context(format);
    }
    AVFormatContext* format = nullptr;
  } w;
  const auto need = [&](int result) {
    if (result < 0) throw std::runtime_error(path + ": the movie cannot be written");
  };
  Picture picture = next();
  const AVCodec* encoder = avcodec_find_encoder(AV_CODEC_ID_MPEG4);
  w.context = avcodec_alloc_context3(encoder);
  w.frame->width = w.context->width = picture.width;
  w.frame->height = w.context->height = picture.height;
  w.frame->format = w.context->pix_fmt = AV_PIX_FMT_YUV420P;
  w.context->time_base = {1, framesPerSecond};
  w.context->flags |= AV_CODEC_FLAG_GLOBAL_HEADER | AV_CODEC_FLAG_QSCALE;
  w.frame->quality = w.context->global_quality = 2 * FF_QP2LAMBDA;
  need(avcodec_open2(w.context, encoder, nullptr));
  need(av_frame_get_buffer(w.frame, 0));
  need(avformat_alloc_output_context2(&w.format, nullptr, "mp4", nullptr));
  AVStream* stream = avformat_new_stream(w.format, nullptr);
  stream->time_base = w.context->time_base;
  need(avcodec_parameters_from_context(stream->codecpar, w.context));

  Codec track;
  AVStream* soundStream = nullptr;
  if (!sound.empty()) {
    track.context = avcodec_alloc_context3(avcodec_find_encoder(AV_CODEC_ID_AAC));
    track.frame->format = track.context->sample_fmt = AV_SAMPLE_FMT_FLTP;
    track.context->sample_rate = Mixer::rate;
    track.context->time_base = {1, Mixer::rate};
    av_channel_layout_default(&track.context->ch_layout, 1);
    av_channel_layout_default(&track.frame->ch_layout, 1);
    need(avcodec_open2(track.context, nullptr, nullptr));
    track.frame->nb_samples = track.context->frame_size;
    need(av_frame_get_buffer(track.frame, 0));
    soundStream = avformat_new_stream(w.format, nullptr);
    need(avcodec_parameters_from_context(soundStream->codecpar, track.context));
  }
  need(avio_open(&w.format->pb, ("file:" + path).c_str(), AVIO_FLAG_WRITE));
  need(avformat_write_header(w.format, nullptr));
  w.colors = sws_getContext(picture.width, picture.height, AV_PIX_FMT_RGBA, picture.width, picture.height,
                            AV_PIX_FMT_YUV420P, SWS_BILINEAR, nullptr, nullptr, nullptr);

  const auto encode = [&](Codec& codec, const AVStream* into, const AVFrame* frame) {
    need(avcodec_send_frame(codec.context, frame));
    while (avcodec_receive_packet(codec.context, codec.packet) == 0) {
      codec.packet->stream_index = into->index;
      if (into == stream) codec.packet->duration = 1;
      av_packet_rescale_ts(codec.packet, codec.context->time_base, into->time_base);
      need(av_interleaved_write_frame(w.format, codec.packet));
    }
  };
  for (int number = 0; number < frames; ++number) {
    if (number > 0) picture = next();
    need(av_frame_make_writable(w.frame));
    const uint8_t* const rows[4] = {reinterpret_cast<const uint8_t*>(picture.pixels.data())};
    const int strides[4] = {picture.width * 4};
    sws_scale(w.colors, rows, strides, 0, picture.height, w.frame->data, w.frame->linesize);
    w.frame->pts = number;
    encode(w, stream, w.frame);
  }
  encode(w, stream, nullptr);
  for (size_t at = 0; at < sound.size(); at += track.frame->nb_samples) {
    need(av_frame_make_writable(track.frame));
    track.frame->nb_samples =
        static_cast<int>(std::min<size_t>(track.context->frame_size, sound.size() - at));
    std::memcpy(track.frame->data[0], &sound[at], track.frame->nb_samples * sizeof(float));
    track.frame->pts = static_cast<int64_t>(at);
    encode(track, soundStream, track.frame);
  }
  if (soundStream != nullptr) encode(track, soundStream, nullptr);
  need(av_write_trailer(w.format));
}

}  // namespace

extern "C" const MovieFiles movieFiles{open, write};

}  // namespace engine
