// Puts downloaded files in the place of built-in ones. Callers of engine/assets.h don't notice.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace engine::assets {

struct MountedFile {
  std::string path;  // with its extension; of files with the same path the first one is used
  std::function<std::optional<std::string>()> read;
};

// Keeps only the built-in files whose path contains `builtIn`, or all when that is empty. What is kept comes
// before a mounted file of the same path. Assets that were loaded before are loaded again when they are next
// asked for.
void mount(std::vector<MountedFile> files, std::string_view builtIn);

std::string streamingFolder();  // the folder beside the store: movies and bundles that came with the program

}  // namespace engine::assets
