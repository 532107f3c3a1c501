// The bytes of a file: held in memory, or mapped. Of a mapped file only the parts that are looked at are
// read, and only at that moment.
#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class FileBytes {
 public:
  FileBytes(std::vector<uint8_t> bytes);
  static FileBytes map(const std::string& path);  // throws std::runtime_error, also for an empty file

  const uint8_t* data() const { return bytes_.data(); }
  size_t size() const { return bytes_.size(); }
  operator std::span<const uint8_t>() const { return bytes_; }

 private:
  FileBytes() = default;
  std::shared_ptr<const void> holder_;
  std::span<const uint8_t> bytes_;
};

bool hasAt(std::span<const uint8_t> bytes, size_t at, std::string_view text);
// The number of `count` bytes there, the lowest first. Bytes beyond the end count as 0.
uint32_t littleEndian(std::span<const uint8_t> bytes, size_t at, int count = 4);

}  // namespace engine
