#include "engine/video_file.h"

#include <dlfcn.h>

#include "engine/log.h"

#if __has_feature(address_sanitizer)
// A library behind FFmpeg keeps some bytes for the thread that has loaded it, which is gone at the end.
extern "C" const char* __lsan_default_suppressions() { return "leak:libsrt"; }
#endif

namespace engine {

namespace {

const MovieFiles* movieFiles() {
  static const auto* const files = [] {
    void* const library = dlopen("pavlek_movies.so", RTLD_NOW);
    if (library == nullptr) logError(std::string("no movies: ") + dlerror());
    return static_cast<const MovieFiles*>(library == nullptr ? nullptr : dlsym(library, "movieFiles"));
  }();
  return files;
}

}  // namespace

std::unique_ptr<VideoReader> VideoReader::open(FileBytes file) {
  return movieFiles() == nullptr ? nullptr : movieFiles()->open(std::move(file));
}

void writeVideo(const std::string& path, int frames, int framesPerSecond,
                const std::function<Picture()>& next, std::span<const float> sound) {
  if (movieFiles() == nullptr) throw std::runtime_error(path + ": the movie cannot be written");
  movieFiles()->write(path, frames, framesPerSecond, next, sound);
}

}  // namespace engine
