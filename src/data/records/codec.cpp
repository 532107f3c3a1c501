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

// The text itself stays out of the message: it may be a secret.
void fillText(std::span<char> field, std::string_view text) {
  if (text.size() > field.size())
    throw std::length_error("a text of " + std::to_string(text.size()) + " bytes does not fit a field of " +
                            std::to_string(field.size()));
  std::ranges::copy(text, field.begin());
}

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
  const size_t at = to_.size();
  to_.resize(std::accumulate(sizes, sizes + count, at));
  uint8_t* to = to_.data() + at;
  for (size_t i = 0; i < count; to += sizes[i++]) {
    if (sizes[i] == 4)  // copied without a call, as most are
      std::memcpy(to, from[i], 4);
    else if (sizes[i] == 8)
      std::memcpy(to, from[i], 8);
    else
      std::memcpy(to, from[i], sizes[i]);
  }
}

}  // namespace data
