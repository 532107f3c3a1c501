#include "data/records/codec.h"

#include "engine/log.h"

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

Reader::Reader(std::span<const uint8_t> bytes, size_t at) : begin_(bytes.data()) {
  at_ = begin_ + std::min(at, bytes.size());
  end_ = begin_ + bytes.size();
}

void Reader::noRoom(size_t, const size_t* sizes) {
  for (; left() >= *sizes; ++sizes) at_ += *sizes;  // finds the first field that has no room
  missing(*sizes, at(), left());
}

void Reader::believe(uint64_t count, size_t least) const {
  if (count > left() / std::max<size_t>(least, 1)) missing(count * least, at(), left());
}

void Reader::tellLeftOut(int64_t entries) {
  engine::logWarning("of a list that is too long, the last " + std::to_string(entries) +
                     " entries are left out");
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

Writer::Writer() : bytes_(512) {  // few messages are longer
  at_ = bytes_.data();
  end_ = at_ + bytes_.size();
}

void Writer::noRoom(size_t size, const size_t*) {
  const size_t written = at_ - bytes_.data();
  bytes_.resize(std::max(2 * bytes_.size(), written + size));
  at_ = bytes_.data() + written;
  end_ = bytes_.data() + bytes_.size();
}

void Writer::raw(const char* from, size_t size) {
  if (size > left()) noRoom(size);
  std::memcpy(at_, from, size);
  at_ += size;
}

std::vector<uint8_t> Writer::bytes() && {
  bytes_.resize(at_ - bytes_.data());
  return std::move(bytes_);
}

}  // namespace data
