// A recorded sound as the store holds it.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/file_bytes.h"

namespace engine {

struct Sound {
  std::string name;
  FileBytes file;                         // WAV or OGG
  mutable std::shared_ptr<void> decoded;  // kept here by the device that plays it
  std::shared_ptr<void> memory = {};      // the file's part of what all pictures and sounds may take

  float length() const;  // in seconds, read from the file itself; 0 for one that is broken
  std::string_view comment(std::string_view name) const;  // what an OGG says of itself; empty if nothing
};
using SoundPtr = std::shared_ptr<const Sound>;

}  // namespace engine
