#include "engine/file_bytes.h"

#include <boost/interprocess/file_mapping.hpp>
#include <boost/interprocess/mapped_region.hpp>

namespace engine {

FileBytes::FileBytes(std::vector<uint8_t> bytes) {
  const auto held = std::make_shared<const std::vector<uint8_t>>(std::move(bytes));
  bytes_ = *held;
  holder_ = held;
}

FileBytes FileBytes::map(const std::string& path) {
  namespace ipc = boost::interprocess;
  FileBytes mapped;
  try {
    const auto region = std::make_shared<const ipc::mapped_region>(
        ipc::file_mapping(path.c_str(), ipc::read_only), ipc::read_only);
    mapped.bytes_ = {static_cast<const uint8_t*>(region->get_address()), region->get_size()};
    mapped.holder_ = region;
  } catch (const std::exception& problem) {
    throw std::runtime_error(path + ": " + problem.what());
  }
  return mapped;
}

bool hasAt(std::span<const uint8_t> bytes, size_t at, std::string_view text) {
  return at + text.size() <= bytes.size() && std::memcmp(bytes.data() + at, text.data(), text.size()) == 0;
}

uint32_t littleEndian(std::span<const uint8_t> bytes, size_t at, int count) {
  uint32_t value = 0;
  for (int i = 0; i < count && at + i < bytes.size(); ++i) value |= uint32_t(bytes[at + i]) << (8 * i);
  return value;
}

}  // namespace engine
