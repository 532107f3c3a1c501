#include "engine/video_file.h"

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswscale/swscale.h>
}

namespace engine {

namespace {

constexpr int mostPixels = 4096 * 2304;

// What reading and writing both need.
struct Codec {
  Codec() { av_log_set_level(AV_LOG_QUIET); }
  Codec(const Codec&) = delete;
  ~Codec() {
    sws_freeContext(colors);
    av_frame_free(&frame);
    av_packet_free(&packet);
    avcodec_free_context(&context);
  }
  AVCodecContext* context = nullptr;
  AVPacket* packet = av_packet_alloc();
  AVFrame* frame = av_frame_alloc();
  SwsContext* colors = nullptr;
};

}  // namespace

struct VideoReader::Parts : Codec {
  ~Parts() {
    avformat_close_input(&format);
    if (input != nullptr) av_freep(&input->buffer);
    avio_context_free(&input);
  }
  static int read(void* own, uint8_t* to, int most) {
    Parts& self = *static_cast<Parts*>(own);
    const auto count = static_cast<int>(std::min<int64_t>(most, std::ssize(self.file) - self.place));
    if (count <= 0) return AVERROR_EOF;
    std::memcpy(to, self.file.data() + self.place, count);
    self.place += count;
    return count;
  }
  static int64_t seek(void* own, int64_t place, int whence) {
    Parts& self = *static_cast<Parts*>(own);
    if (whence == AVSEEK_SIZE) return std::ssize(self.file);
    if ((whence & ~AVSEEK_FORCE) != SEEK_SET || place < 0) return -1;
    return self.place = place;
  }

  std::vector<uint8_t> file;
  int64_t place = 0;
  AVIOContext* input = nullptr;
  AVFormatContext* format = nullptr;
  AVStream* stream = nullptr;
};

VideoReader::VideoReader() : parts_(std::make_unique<Parts>()) {}
VideoReader::~VideoReader() = default;

std::unique_ptr<VideoReader> VideoReader::open(std::vector<uint8_t> file) {
  std::unique_ptr<VideoReader> reader(new VideoReader);
  Parts& p = *reader->parts_;
  p.file = std::move(file);
  constexpr int buffer = 1 << 15;
  p.input = avio_alloc_context(static_cast<uint8_t*>(av_malloc(buffer)), buffer, 0, &p, Parts::read, nullptr,
                               Parts::seek);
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

double VideoReader::length() const {
  return std::max(0.0, double(parts_->stream->duration) * av_q2d(parts_->stream->time_base));
}

std::optional<double> VideoReader::next() {
  Parts& p = *parts_;
  int result;
  while ((result = avcodec_receive_frame(p.context, p.frame)) == AVERROR(EAGAIN)) {
    if (av_read_frame(p.format, p.packet) < 0) {
      if (avcodec_send_packet(p.context, nullptr) < 0) return {};
      continue;
    }
    if (p.packet->stream_index == p.stream->index) avcodec_send_packet(p.context, p.packet);
    av_packet_unref(p.packet);
  }
  if (result < 0) return {};
  return std::max(0.0, double(p.frame->best_effort_timestamp) * av_q2d(p.stream->time_base));
}

Picture VideoReader::picture() const {
  Parts& p = *parts_;
  const int width = p.frame->width, height = p.frame->height;
  if (width <= 0 || height <= 0) return {};
  p.colors = sws_getCachedContext(p.colors, width, height, AVPixelFormat(p.frame->format), width, height,
                                  AV_PIX_FMT_RGBA, SWS_BILINEAR, nullptr, nullptr, nullptr);
  if (p.colors == nullptr) return {};
  constexpr size_t spare = 64;  // the converter writes whole blocks of pixels
  Picture picture{width, height, std::vector<uint32_t>(size_t(width) * height + spare)};
  uint8_t* const rows[4] = {reinterpret_cast<uint8_t*>(picture.pixels.data())};
  const int strides[4] = {width * 4};
  sws_scale(p.colors, p.frame->data, p.frame->linesize, 0, height, rows, strides);
  picture.pixels.resize(size_t(width) * height);
  return picture;
}

void VideoReader::seek(double seconds) {
  Parts& p = *parts_;
  av_seek_frame(p.format, p.stream->index, std::llround(seconds / av_q2d(p.stream->time_base)),
                AVSEEK_FLAG_BACKWARD);
  avcodec_flush_buffers(p.context);
}

void writeVideo(const std::string& path, int frames, int framesPerSecond,
                const std::function<Picture()>& next) {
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
  need(avio_open(&w.format->pb, ("file:" + path).c_str(), AVIO_FLAG_WRITE));
  need(avformat_write_header(w.format, nullptr));
  w.colors = sws_getContext(picture.width, picture.height, AV_PIX_FMT_RGBA, picture.width, picture.height,
                            AV_PIX_FMT_YUV420P, SWS_BILINEAR, nullptr, nullptr, nullptr);

  const auto encode = [&](const AVFrame* frame) {
    need(avcodec_send_frame(w.context, frame));
    while (avcodec_receive_packet(w.context, w.packet) == 0) {
      w.packet->duration = 1;
      av_packet_rescale_ts(w.packet, w.context->time_base, stream->time_base);
      need(av_interleaved_write_frame(w.format, w.packet));
    }
  };
  for (int number = 0; number < frames; ++number) {
    if (number > 0) picture = next();
    need(av_frame_make_writable(w.frame));
    const uint8_t* const rows[4] = {reinterpret_cast<const uint8_t*>(picture.pixels.data())};
    const int strides[4] = {picture.width * 4};
    sws_scale(w.colors, rows, strides, 0, picture.height, w.frame->data, w.frame->linesize);
    w.frame->pts = number;
    encode(w.frame);
  }
  encode(nullptr);
  need(av_write_trailer(w.format));
}

}  // namespace engine
