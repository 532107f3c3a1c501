#include "net/game/circular_buffer.h"

#include "core/mlog.h"

void CircularBuffer::WriteBytes(std::span<const uint8_t> bytes) {
  // Bytes that were read are removed only once they are the larger part, so no byte is moved often.
  if (readHead_ >= Length()) {
    buffer_.erase(buffer_.begin(), buffer_.begin() + static_cast<ptrdiff_t>(readHead_));
    readHead_ = 0;
  }
  buffer_.insert(buffer_.end(), bytes.begin(), bytes.end());
}

std::span<const uint8_t> CircularBuffer::ReadBytes(size_t length, bool peek) {
  if (!PeekBytes(length)) {
    MLog::LogCritical("ReadBytes Failed:ex:too few bytes:" + std::to_string(length) + ":" +
                      std::to_string(buffer_.size()) + ":" + std::to_string(readHead_));
    return {};
  }
  const auto bytes = std::span(buffer_).subspan(readHead_, length);
  if (!peek) readHead_ += length;
  return bytes;
}

void CircularBuffer::Flush() {
  buffer_.clear();
  readHead_ = 0;
}
