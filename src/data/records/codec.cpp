#include "data/records/codec.h"

#include <numeric>

namespace data {

namespace {

[[noreturn]] void missing(size_t wanted, size_t at, size_t left) {
  throw CodecError("needs " + std::to_string(wanted) + " bytes at offset " + std::to_string(at) + ", has " +
                       std::to_string(left),
                   at);
}

}  // namespace

Reader::Reader(std::span<const uint8_t> bytes, size_t at)
    : begin_(bytes.data()), at_(begin_ + std::min(at, bytes.size())), end_(begin_ + bytes.size()) {}

void Reader::tooShort(const uint8_t* from, const size_t* sizes) {
  at_ = from;
  while (left() >= *sizes) at_ += *sizes++;
  missing(*sizes, at(), left());
}

void Reader::believe(uint64_t count, size_t least) const {
  if (count > left() / std::max<size_t>(least, 1)) missing(count * least, at(), left());
}

void Reader::raw(char* to, size_t size) {
  if (size > left()) missing(size, at(), left());
  std::memcpy(to, at_, size);
  at_ += size;
}

void Reader::checkCount(int64_t count) const {
  if (count < 0)
    throw CodecError("has a count of " + std::to_string(count) + " before offset " + std::to_string(at()),
                     at());
}

void Reader::text(std::string& text, int32_t size) {
  checkCount(size);
  believe(size, 1);
  text.assign(reinterpret_cast<const char*>(at_), size);
  at_ += size;
}

void Writer::copy(const void* const* from, const uint32_t* sizes, size_t count) {
  size_t at = to_.size();
  to_.resize(std::accumulate(sizes, sizes + count, at));
  for (size_t i = 0; i < count; at += sizes[i++]) std::memcpy(to_.data() + at, from[i], sizes[i]);
}

std::string repairedUtf8(std::string_view bytes) {
  static constexpr std::string_view replacement = "\xEF\xBF\xBD";
  std::string text;
  text.reserve(bytes.size());
  for (size_t i = 0; i < bytes.size();) {
    const uint8_t lead = bytes[i];
    if (lead < 0x80) {
      text += bytes[i++];
      continue;
    }
    // The second byte's range keeps out overlong forms, surrogates and what lies past U+10FFFF.
    const int length = lead >= 0xC2 && lead <= 0xDF   ? 2
                       : (lead & 0xF0) == 0xE0        ? 3
                       : lead >= 0xF0 && lead <= 0xF4 ? 4
                                                      : 0;
    uint8_t low = 0x80, high = 0xBF;
    if (lead == 0xE0) low = 0xA0;
    if (lead == 0xED) high = 0x9F;
    if (lead == 0xF0) low = 0x90;
    if (lead == 0xF4) high = 0x8F;
    size_t good = 1;
    while (static_cast<int>(good) < length && i + good < bytes.size()) {
      const uint8_t next = bytes[i + good];
      if (next < low || next > high) break;
      low = 0x80, high = 0xBF;
      ++good;
    }
    if (length != 0 && static_cast<int>(good) == length)
      text += bytes.substr(i, length);
    else
      text += replacement;
    i += good;
  }
  return text;
}

}  // namespace data
