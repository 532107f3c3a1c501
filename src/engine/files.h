// Files of the program's own: its home, and writing so that neither a crash nor a full disk loses the old one.
#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <system_error>
#include <vector>

namespace engine::files {

// The game's home, which nobody else uses and which survives updates. It is made when it is missing, and has
// no slash at its end.
const std::string& persistentData();
void setPersistentData(std::string folder);  // for tests

// Where the home is when a player names that folder: there, if it has been the home before, or if it is new or empty
// and not for everybody. Else it is in one below it. Throws std::invalid_argument when another user owns that.
std::string homeIn(std::string folder);

std::string shownPath(const std::string& path);  // for the player: "~/Pictures"

// Claims the home until the program ends, so that only one start uses it. False while another one has it.
bool claimHome();
bool isHomeTaken();  // whether the last claim has failed: then nothing may be written there
// What keeps the home from taking that many bytes more; nothing when it would.
std::error_code homeRefuses(uint64_t bytes);

// Ends the name of a file that isn't finished yet.
constexpr std::string_view unfinished = ".new";

// Opens a new file in place of what has that name, which may be a link to elsewhere, or a pipe. Below 0, with errno
// set, when that can't be.
int create(const std::string& path);
// Written beside the old file, synced, and renamed over it. Makes the folder when it is missing.
bool write(const std::string& path, std::span<const uint8_t> bytes, std::string* problem = nullptr);
// As `write`, without waiting for the disk. For files that are checked at each start and can be made again.
bool writeUnsynced(const std::string& path, std::span<const uint8_t> bytes, std::string* problem);
// Reads at most `most` bytes. None when there is no such file, or it can't be read.
std::optional<std::vector<uint8_t>> read(const std::string& path, size_t most = SIZE_MAX);

}  // namespace engine::files
