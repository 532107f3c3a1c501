#include "engine/files.h"

#include <SDL.h>
#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cctype>
#include <cstring>
#include <filesystem>

#include "engine/log.h"

namespace engine::files {

namespace fs = std::filesystem;

namespace {

constexpr auto mark = "/.pavlek";
constexpr int ownersFolder = 0700;

// Other users of the machine could have prepared it. Some disks say of all files that they are root's.
bool isTrusted(const std::string& path) {
  struct stat info{};
  return ::lstat(path.c_str(), &info) == 0 && (info.st_uid == 0 || info.st_uid == ::geteuid());
}

// Such as /tmp. One of the player's own is closed to others once it is the home.
bool isForEverybody(const std::string& folder) {
  struct stat info{};
  return ::stat(folder.c_str(), &info) == 0 && (info.st_mode & S_IWOTH) != 0 &&
         ((info.st_mode & S_ISVTX) != 0 || info.st_uid != ::geteuid());
}

std::string startOf(const std::string& file) {
  constexpr size_t enough = 1 << 16;
  const auto bytes = isTrusted(file) ? read(file, enough) : std::nullopt;
  return bytes ? std::string(bytes->begin(), bytes->end()) : "";
}

// "i KEY 7"
bool startsLikeSettings(const std::string& file) {
  const std::string text = startOf(file), line = text.substr(0, text.find('\n'));
  return line.size() > 2 && line[1] == ' ' && std::ranges::count(line, ' ') == 2 &&
         (line[0] == 't' || ((line[0] == 'i' || line[0] == 'f') && std::isdigit(line.back()) != 0));
}

// Players keep a copy of their accounts, and may put it back before the game has made its home anew.
bool hasAccounts(const std::string& folder) {
  std::error_code problem;
  fs::directory_iterator at(folder + "/accounts", problem), end;
  for (; !problem && at != end; at.increment(problem))
    if (startOf(at->path()).find("\"access_token\"") != std::string::npos) return true;
  return false;
}

bool isEmpty(const std::string& folder) {
  std::error_code none;
  const fs::directory_iterator files(folder, none);
  // The one file that players write themselves, maybe before the first start.
  return std::ranges::all_of(files, [](const auto& one) {
    return one.path().filename() == "deployment.json" && isTrusted(one.path());
  });
}

// Whether the folder may be the game's home: it is new or empty, or the game has left its mark there. Homes
// that are older than the mark are known by files that only the game writes.
bool isHome(const std::string& folder) {
  if (isEmpty(folder)) return !isForEverybody(folder);
  const auto holds = [&](const char* name, const char* word) {
    return startOf(folder + name).find(word) != std::string::npos;
  };
  std::error_code none;
  return (fs::is_regular_file(folder + mark, none) && isTrusted(folder + mark)) ||
         holds("/deployment.json", "\"game_cdn\"") || holds("/download_patch_info.json", "\"bundleName\"") ||
         holds("/BrevantCommonLog.json", "\"udid\"") || startsLikeSettings(folder + "/settings") ||
         hasAccounts(folder);
}

std::string usualHome() {
  if (char* found = SDL_GetPrefPath("", "pavlek")) {
    std::string path = found;
    SDL_free(found);
    path.pop_back();
    return path;
  }
  // The folder could not be made. Its path is still needed for the message to the player.
  const char* user = std::getenv("HOME");
  return std::string(user != nullptr ? user : "") + "/.local/share/pavlek";
}

std::string chosenHome() {
  const char* given = std::getenv("PAVLEK_HOME");
  return given == nullptr || *given == '\0' ? usualHome() : homeIn(given);
}

// Other users of the machine can't look into it. False when the folder was there before.
bool makeHome(const std::string& folder) {
  if (::mkdir(folder.c_str(), ownersFolder) == 0) return true;
  if (errno != ENOENT) return false;
  std::error_code ignored;
  fs::create_directories(fs::path(folder).parent_path(), ignored);
  return ::mkdir(folder.c_str(), ownersFolder) == 0;
}

std::string openHome() {
  std::string home = chosenHome();
  makeHome(home);
  const int file = ::open((home + mark).c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0600);
  if (file >= 0) ::close(file);
  return home;
}

std::optional<std::string>& home() {
  static std::optional<std::string> folder;
  return folder;
}

struct Claim {
  int folder = -1;  // open, with the lock
  bool isTaken = false;
} claim;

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

bool replace(const std::string& path, std::span<const uint8_t> bytes, std::string* problem, bool isSynced) {
  const fs::path folder = fs::path(path).parent_path();
  std::error_code ignored;
  if (!folder.empty()) fs::create_directories(folder, ignored);
  const std::string beside = path + std::string(unfinished);
  const int file = create(beside);
  if (file < 0) return fail(problem, beside);
  const bool written = writeAll(file, bytes) && (!isSynced || ::fsync(file) == 0);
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
  return true;
}

}  // namespace

std::string homeIn(std::string folder) {
  std::error_code none;
  folder = fs::absolute(folder, none).lexically_normal();
  if (folder.size() > 1 && folder.ends_with('/')) folder.pop_back();
  const std::string asked = folder;
  while (!makeHome(folder)) {
    // The game clears its folders, and their owner could link them to the player's own files.
    if (fs::exists(fs::symlink_status(folder, none)) && !isTrusted(folder))
      throw std::invalid_argument(folder +
                                  " belongs to another user. PAVLEK_HOME has to name a folder of your own.");
    if (isHome(folder)) break;
    folder += folder.ends_with('/') ? "pavlek" : "/pavlek";
  }
  if (folder != asked) logWarning(asked + " isn't for the game alone, so it keeps its files in " + folder);
  return folder;
}

const std::string& persistentData() {
  if (!home()) home() = openHome();
  makeHome(*home());
  return *home();
}

void setPersistentData(std::string folder) {
  if (claim.folder >= 0) ::close(claim.folder);
  claim = {};
  home() = std::move(folder);
}

std::string shownPath(const std::string& path) {
  const char* user = std::getenv("HOME");
  const std::string start = user != nullptr ? user : "";
  return start.size() > 1 && path.starts_with(start + '/') ? '~' + path.substr(start.size()) : path;
}

// The lock is on the folder itself, which also works where no file can be made, and goes with the process.
bool claimHome() {
  if (claim.folder >= 0) return true;
  claim.folder = ::open(persistentData().c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  // Who can look into the folder can also lock it, and older versions have left it open. One with the sticky bit is meant
  // for all users.
  struct stat info{};
  if (::fstat(claim.folder, &info) == 0 && (info.st_mode & S_ISVTX) == 0)
    ::fchmod(claim.folder, ownersFolder);
  claim.isTaken = claim.folder >= 0 && ::flock(claim.folder, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
  if (claim.isTaken) ::close(std::exchange(claim.folder, -1));
  return !claim.isTaken;
}

bool isHomeTaken() { return claim.isTaken; }

std::error_code homeRefuses(uint64_t bytes) {
  const std::string path = persistentData() + "/room" + std::string(unfinished);
  const int file = create(path);
  if (file < 0) return {errno, std::generic_category()};
  const bool hasRoom = ::fallocate(file, 0, 0, static_cast<off_t>(std::max<uint64_t>(bytes, 1))) == 0;
  // Some file systems can't tell whether there is room.
  const int reason = hasRoom || errno == EOPNOTSUPP ? 0 : errno;
  ::close(file);
  ::unlink(path.c_str());
  return {reason, std::generic_category()};
}

int create(const std::string& path) {
  constexpr int ownerOnly = 0600;  // the settings hold the player's tokens
  if (::unlink(path.c_str()) != 0 && errno != ENOENT) return -1;
  return ::open(path.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, ownerOnly);
}

bool write(const std::string& path, std::span<const uint8_t> bytes, std::string* problem) {
  if (!replace(path, bytes, problem, true)) return false;
  // The new name counts only once the folder is on the disk as well.
  const fs::path folder = fs::path(path).parent_path();
  const int parent = ::open(folder.empty() ? "." : folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (parent >= 0) {
    ::fsync(parent);
    ::close(parent);
  }
  return true;
}

bool writeUnsynced(const std::string& path, std::span<const uint8_t> bytes, std::string* problem) {
  return replace(path, bytes, problem, false);
}

std::optional<std::vector<uint8_t>> read(const std::string& path, size_t most) {
  constexpr size_t largest = 1 << 30;  // what says that it has more is damaged
  const int file = ::open(path.c_str(), O_RDONLY | O_CLOEXEC | O_NONBLOCK);  // or a pipe would be waited for
  if (file < 0) return {};
  struct stat info{};
  const bool isStored = ::fstat(file, &info) == 0 && S_ISREG(info.st_mode);
  const size_t size = std::min(static_cast<size_t>(info.st_size), most);
  const bool isFile = isStored && size <= largest;
  std::vector<uint8_t> bytes(isFile ? size : 0);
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
