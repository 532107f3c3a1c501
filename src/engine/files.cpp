#include "engine/files.h"

#include <SDL.h>
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <filesystem>

namespace engine::files {

namespace {

std::string& persistentFolder() {
  static std::string folder = [] {
    if (const char* own = std::getenv("PAVLEK_HOME")) return std::string(own);
    char* found = SDL_GetPrefPath("", "pavlek");
    std::string path = found != nullptr ? found : "./";
    SDL_free(found);
    path.pop_back();
    return path;
  }();
  return folder;
}

bool fail(std::string* problem, const std::string& what) {
  if (problem != nullptr) *problem = what + ": " + std::strerror(errno);
  return false;
}

bool writeAll(int file, std::span<const uint8_t> bytes) {
  while (!bytes.empty()) {
    const ssize_t written = ::write(file, bytes.data(), bytes.size());
    if (written < 0 && errno == EINTR) continue;
    if (written <= 0) return false;
    bytes = bytes.subspan(written);
  }
  return true;
}

}  // namespace

const std::string& persistentData() {
  const std::string& folder = persistentFolder();
  std::error_code ignored;
  std::filesystem::create_directories(folder, ignored);
  return folder;
}

void setPersistentData(std::string folder) { persistentFolder() = std::move(folder); }

const std::string& applicationData() {
  static const std::string folder = [] {
    char* found = SDL_GetBasePath();
    std::string path = found != nullptr ? found : "./";
    SDL_free(found);
    path.pop_back();
    return path;
  }();
  return folder;
}

const std::string& shipped() {
  static const std::string folder = applicationData() + "/data";
  return folder;
}

bool write(const std::string& path, std::span<const uint8_t> bytes, std::string* problem) {
  const std::filesystem::path folder = std::filesystem::path(path).parent_path();
  std::error_code ignored;
  if (!folder.empty()) std::filesystem::create_directories(folder, ignored);
  const std::string beside = path + ".new";
  constexpr int ownerOnly = 0600;  // the settings hold the player's tokens
  const int file = ::open(beside.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, ownerOnly);
  if (file < 0) return fail(problem, beside);
  const bool written = writeAll(file, bytes) && ::fsync(file) == 0;
  const int reason = errno;
  const bool closed = ::close(file) == 0;
  if (!written || !closed) {
    if (!written) errno = reason;
    fail(problem, beside);
    ::unlink(beside.c_str());
    return false;
  }
  if (::rename(beside.c_str(), path.c_str()) != 0) {
    fail(problem, path);
    ::unlink(beside.c_str());
    return false;
  }
  // The new name counts only once the folder is on the disk as well.
  const int parent = ::open(folder.empty() ? "." : folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (parent >= 0) {
    ::fsync(parent);
    ::close(parent);
  }
  return true;
}

std::optional<std::vector<uint8_t>> read(const std::string& path, size_t most) {
  const int file = ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
  if (file < 0) return {};
  struct stat info {};
  const bool isFile = ::fstat(file, &info) == 0 && S_ISREG(info.st_mode);
  std::vector<uint8_t> bytes(isFile ? std::min(static_cast<size_t>(info.st_size), most) : 0);
  size_t at = 0;
  while (at < bytes.size()) {
    const ssize_t got = ::read(file, bytes.data() + at, bytes.size() - at);
    if (got <= 0) break;
    at += static_cast<size_t>(got);
  }
  ::close(file);
  return isFile && at == bytes.size() ? std::optional(std::move(bytes)) : std::nullopt;
}

}  // namespace engine::files
