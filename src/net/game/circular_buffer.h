// Where a socket's bytes wait until they make a whole message.
#pragma once

#include <cstdint>
#include <span>
#include <vector>

class CircularBuffer {
 public:
  void WriteBytes(std::span<const uint8_t> bytes);
  bool PeekBytes(size_t length) const { return length <= Length(); }  // true if so many bytes are unread
  // The next bytes, good until the next write. When there are not so many: none, and a line in the log.
  std::span<const uint8_t> ReadBytes(size_t length, bool peek);
  void Flush();  // drops everything

  // Good until the next write, too.
  std::span<const uint8_t> unread() const { return std::span(buffer_).subspan(readHead_); }
  size_t Length() const { return buffer_.size() - readHead_; }  // unread
  size_t Count() const { return buffer_.size(); }               // held, read or not

 private:
  std::vector<uint8_t> buffer_;
  size_t readHead_ = 0;
};
