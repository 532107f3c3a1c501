#include "engine/file_bytes.h"

#include <signal.h>
#include <sys/mman.h>
#include <unistd.h>

#include <boost/interprocess/file_mapping.hpp>
#include <boost/interprocess/mapped_region.hpp>
#include <filesystem>

namespace engine {

namespace {

const auto pageSize = static_cast<uintptr_t>(sysconf(_SC_PAGESIZE));

// A mapped file may get shorter while it is in use, and what it has lost can't be read any more. Zeros take its
// place: a damaged sound or letter instead of the program's end.
void fillLostPage(int, siginfo_t* info, void*) {
  void* const page = reinterpret_cast<void*>(reinterpret_cast<uintptr_t>(info->si_addr) & ~(pageSize - 1));
  const bool isLost = info->si_code == BUS_ADRERR;
  if (!isLost ||
      mmap(page, pageSize, PROT_READ, MAP_PRIVATE | MAP_ANONYMOUS | MAP_FIXED, -1, 0) == MAP_FAILED)
    signal(SIGBUS, SIG_DFL);  // what was tried is tried again, and ends the program
}

bool surviveLostPages() {
  struct sigaction action{};
  action.sa_sigaction = fillLostPage;
  action.sa_flags = SA_SIGINFO;
  return sigaction(SIGBUS, &action, nullptr) == 0;
}

}  // namespace

FileBytes::FileBytes(std::vector<uint8_t> bytes) {
  const auto held = std::make_shared<const std::vector<uint8_t>>(std::move(bytes));
  bytes_ = *held;
  holder_ = held;
}

FileBytes FileBytes::map(const std::string& path) {
  namespace ipc = boost::interprocess;
  [[maybe_unused]] static const bool survives = surviveLostPages();
  FileBytes mapped;
  std::error_code none;
  if (!std::filesystem::is_regular_file(path, none))
    throw std::runtime_error(path + ": no file");  // nor a pipe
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
