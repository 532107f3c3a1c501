// What stands behind a texture: its pixels, its other looks, and its form in the window's renderer.
#pragma once

#include "engine/draw.h"

namespace engine {

struct Texture::Parts {
  Picture pixels;                // empty for a picture from a file until somebody asks for them
  std::shared_ptr<void> memory;  // what the pixels take, here or at the renderer
  uint64_t version = 1;          // grows with each change of the pixels
  uint64_t written = 1;          // grows only when somebody other than a camera changes them
  bool target = false;
  bool behind = false;  // the pixels have not been fetched yet, from the renderer or from the file

  Picture multiplied;  // with colours times alpha, as they are drawn; let go once the renderer has them
  uint64_t multipliedVersion = 0;
  struct File;
  std::shared_ptr<File> file;  // the file that has the pixels, until somebody changes them

  struct Variant {
    Look look;
    uint64_t version = 0, maskVersion = 0;
    TexturePtr texture;
  };
  std::vector<Variant> variants;

  std::shared_ptr<void> uploaded;  // the renderer's texture
  std::weak_ptr<void> uploadedBy;  // which renderer that is
  uint64_t uploadedVersion = 0;
  std::function<void(Parts&)> fetch;  // brings pixels that are `behind` up to date
};

// A texture that reads only its size now, from the file's `start`, and the pixels when somebody needs them:
// what is never seen costs nothing. None when the size does not stand there. `read` gives the whole file, and
// may be called on another thread. `broken` gives a picture to show in place of one that can't be decoded.
TexturePtr decodedLater(std::span<const uint8_t> start, std::function<std::vector<uint8_t>()> read,
                        std::function<Picture(const std::string& problem)> broken);
extern bool decodesAhead;  // true with a window: large pictures are then decoded ahead, on other threads

// The texture that looks so; the texture itself for the plain look.
TexturePtr withLook(const TexturePtr& texture, const Look& look);

const Picture& multipliedPixels(Texture::Parts& parts);
// Whether another thread still decodes the pixels, or begins now: asking for them would mean to wait.
bool isDecoding(const Texture::Parts& parts);
// Lets go of pictures that were decoded ahead and are not drawn: parts of a screen may stay hidden. When one is
// drawn after all, it is decoded again.
void forgetUndrawn(std::chrono::seconds after = std::chrono::seconds(5));
void multiplyAlpha(Picture& picture);
void divideAlpha(Picture& picture);

}  // namespace engine
