// Downloaded content in place of the built-in store's: everybody goes on asking engine/assets.h.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace engine::assets {

struct MountedFile {
  std::string path;  // with its extension; the first of a path counts
  std::function<std::optional<std::string>()> read;
};

// Of the built-in files only those stay whose path contains `builtIn`; all when that is empty. What was
// loaded before is loaded anew when it is asked for.
void mount(std::vector<MountedFile> files, std::string_view builtIn);

std::string streamingFolder();  // beside the store: movies and bundles that came with the program

}  // namespace engine::assets
