// The one way from a picture's file to its pixels. Each kind of file has its own decoder, chosen by the file's
// head; none of them looks for another kind, and none goes on past its budget.
#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>

namespace engine {

struct Picture;

struct PictureBudget {
  int side;              // the longest that width and height may be
  double seconds;        // of the processor's time
  bool hasWebp = false;  // only bundles do
};
constexpr PictureBudget gamePictures{4096, 20, true};  // bundles, and what the game has written itself
constexpr PictureBudget serverPictures{4096, 5};       // banners and notices
constexpr PictureBudget playerPictures{1024, 0.5};     // the addresses that players choose lead to anything

// A PNG, JPEG or WebP file's picture, of the size that its head names (picture_head.h). Empty when it can't be
// had; then `problem` says why.
Picture decodePicture(std::span<const uint8_t> file, const PictureBudget& budget,
                      std::string* problem = nullptr);

// All pictures share one memory, and so do the files of sounds that are kept: a small template can name a hundred
// large ones. Who keeps one holds its part for as long, and while the memory is used up none is decoded.
std::shared_ptr<void> holdMemory(int64_t pixels);
bool hasMemoryFor(int64_t pixels);

}  // namespace engine
