/*
 * Encodes a recording as an Ogg Vorbis file in memory. Samples go to the encoder in portions, the
 * packets it finishes go into an Ogg stream, and the pages of that stream are appended to the
 * resulting string. An encoder serves for one file, since encoding uses up its state and moves the
 * string out.
 */
#include <vorbis/vorbisenc.h>

#include <algorithm>
#include <array>
#include <stdexcept>

#include "synth/synth.h"

namespace synth {

namespace {

class Encoder {
 public:
  Encoder(const Recording& recording, float quality) : recording_(recording), length_(recording.left.size()) {
    vorbis_info_init(&info_);
    if (vorbis_encode_init_vbr(&info_, sides(), samplesPerSecond, quality) != 0)
      throw std::runtime_error("no such quality");
    vorbis_comment_init(&comment_);
    for (const auto& [name, value] : recording.comments)
      vorbis_comment_add_tag(&comment_, name.c_str(), value.c_str());
    vorbis_analysis_init(&state_, &info_);
    vorbis_block_init(&state_, &block_);
    // A fixed serial number, so that the same recording gives the same bytes.
    ogg_stream_init(&stream_, 1);
  }
  ~Encoder() {
    // The block and the state refer to what was set up before them, so the info goes last.
    ogg_stream_clear(&stream_);
    vorbis_block_clear(&block_);
    vorbis_dsp_clear(&state_);
    vorbis_comment_clear(&comment_);
    vorbis_info_clear(&info_);
  }
  // The library's structures point at each other inside this object, and a copy would point into
  // the old one.
  Encoder(const Encoder&) = delete;
  Encoder& operator=(const Encoder&) = delete;

  std::string encode() {
    std::array<ogg_packet, 3> head;
    vorbis_analysis_headerout(&state_, &comment_, &head[0], &head[1], &head[2]);
    for (ogg_packet& packet : head) ogg_stream_packetin(&stream_, &packet);
    // Ends the page here, as Vorbis in Ogg wants the sound to begin on a fresh one.
    take(ogg_stream_flush);
    // The encoder is also given what follows the end: in a loop that is its beginning. It makes the
    // transition smooth.
    constexpr size_t more = 8192, portion = 4096;
    const size_t all = length_ + (recording_.loops ? more : 0);
    for (size_t at = 0; at < all && !over_; at += portion) put(at, std::min(portion, all - at));
    if (!over_) put(all, 0);
    take(ogg_stream_flush);
    return std::move(file_);
  }

 private:
  // Equal sides are stored as a single channel.
  int sides() const { return recording_.left == recording_.right ? 1 : 2; }

  void put(size_t at, size_t count) {
    if (count > 0) {
      float** room = vorbis_analysis_buffer(&state_, static_cast<int>(count));
      for (int side = 0; side < sides(); ++side)
        for (size_t i = 0; i < count; ++i)
          room[side][i] = (side == 0 ? recording_.left : recording_.right)[(at + i) % length_];
    }
    // A count of 0 tells the encoder that nothing more will come.
    vorbis_analysis_wrote(&state_, static_cast<int>(count));
    while (!over_ && vorbis_analysis_blockout(&state_, &block_) == 1) {
      vorbis_analysis(&block_, nullptr);
      vorbis_bitrate_addblock(&block_);
      for (ogg_packet packet; !over_ && vorbis_bitrate_flushpacket(&state_, &packet) != 0;) {
        // The position counts the samples complete after this packet. If 10000 are wanted and it
        // says 10240, it is set to 10000, and players drop the last 240.
        over_ = packet.granulepos >= static_cast<ogg_int64_t>(length_);
        if (over_) {
          packet.granulepos = static_cast<ogg_int64_t>(length_);
          packet.e_o_s = 1;
        }
        ogg_stream_packetin(&stream_, &packet);
        take(ogg_stream_pageout);
      }
    }
  }

  // `ogg_stream_pageout` gives pages only once they are full, `ogg_stream_flush` also the
  // unfinished rest. A page's memory belongs to the stream, so it is copied at once.
  void take(int (*next)(ogg_stream_state*, ogg_page*)) {
    for (ogg_page page; next(&stream_, &page) != 0;) {
      file_.append(reinterpret_cast<const char*>(page.header), static_cast<size_t>(page.header_len));
      file_.append(reinterpret_cast<const char*>(page.body), static_cast<size_t>(page.body_len));
    }
  }

  const Recording& recording_;
  const size_t length_;
  vorbis_info info_;
  vorbis_comment comment_;
  vorbis_dsp_state state_;
  vorbis_block block_;
  ogg_stream_state stream_;
  std::string file_;
  bool over_ = false;
};

}  // namespace

std::string vorbisFile(const Recording& recording, float quality) {
  return Encoder(recording, quality).encode();
}

}  // namespace synth
