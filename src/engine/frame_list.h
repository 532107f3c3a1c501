// A frame down to its pixels: the cameras make it, a window or a picture in memory carries it out.
#pragma once

#include "engine/draw.h"

namespace engine {

// Colours are multiplied with their alpha here. So an additive triangle is one whose alpha is 0, and one
// blend serves both.
struct PixelVertex {
  float x = 0, y = 0;  // pixels from the top left
  uint32_t color = 0;
  float u = 0, v = 0;
  friend bool operator==(const PixelVertex&, const PixelVertex&) = default;
};

struct PixelRect {
  int left = 0, top = 0, right = 0, bottom = 0;
  bool empty() const { return right <= left || bottom <= top; }
  PixelRect operator&(const PixelRect& other) const {
    return {std::max(left, other.left), std::max(top, other.top), std::min(right, other.right),
            std::min(bottom, other.bottom)};
  }
  friend bool operator==(const PixelRect&, const PixelRect&) = default;
};

struct Batch {
  TexturePtr texture;
  uint64_t version = 0;  // the version of the texture's pixels
  PixelRect clip;
  size_t firstVertex = 0, vertexCount = 0;
  size_t firstIndex = 0, indexCount = 0;  // indices count from the batch's first vertex
  friend bool operator==(const Batch&, const Batch&) = default;
};

// What one camera draws onto its target. Each target is cleared before its first pass.
struct Pass {
  TexturePtr target;  // none: the screen
  int width = 0, height = 0;
  bool first = false;
  size_t firstBatch = 0, batchCount = 0;
  friend bool operator==(const Pass&, const Pass&) = default;
};

struct FrameList {
  std::vector<PixelVertex> vertices;
  std::vector<int> indices;
  std::vector<Batch> batches;
  std::vector<Pass> passes;

  void clear();
  friend bool operator==(const FrameList& a, const FrameList& b) {
    return a.vertices.size() == b.vertices.size() && a.indices == b.indices && a.batches == b.batches &&
           a.passes == b.passes &&
           std::memcmp(a.vertices.data(), b.vertices.data(), a.vertices.size() * sizeof(PixelVertex)) == 0;
  }
};

// Lets every camera draw what it sees.
void recordFrame(FrameList& frame);

}  // namespace engine
