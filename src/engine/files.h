// Files of the program's own: folders, and writing so that neither a crash nor a full disk loses the old one.
#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine::files {

// Folders, without a slash at the end. The first is made when missing.
const std::string& persistentData();         // survives restarts and updates
const std::string& applicationData();        // where the program stands
const std::string& shipped();                // files that came with it
void setPersistentData(std::string folder);  // for tests

// Written beside the old file, synced, and renamed over it. Makes the folder when it is missing.
bool write(const std::string& path, std::span<const uint8_t> bytes, std::string* problem = nullptr);
// As much of a file as is asked for; none when there is no such file, or it cannot be read.
std::optional<std::vector<uint8_t>> read(const std::string& path, size_t most = SIZE_MAX);

}  // namespace engine::files
