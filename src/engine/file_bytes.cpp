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

}  // namespace engine
