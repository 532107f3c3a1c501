#include "engine/raster.h"

#include <thread>

#include "engine/texture_parts.h"

namespace engine {

namespace {

// A pixel's four channels with room to calculate in all of them at once: red, blue, green, alpha.
using Lanes = uint64_t;
constexpr Lanes lanes = 0x00ff00ff00ff00ff, half = 0x0080008000800080;
Lanes spread(uint32_t pixel) { return (pixel | Lanes(pixel) << 24) & lanes; }
uint32_t join(Lanes wide) { return uint32_t(wide | wide >> 24); }
Lanes mix(Lanes a, Lanes b, uint32_t part) { return (a * (256 - part) + b * part) >> 8 & lanes; }

uint32_t times(uint32_t pixel, uint32_t color) {
  uint32_t result = 0;
  for (int shift = 0; shift < 32; shift += 8) {
    const uint32_t product = (pixel >> shift & 255) * (color >> shift & 255) + 128;
    result |= (product + (product >> 8)) >> 8 << shift;
  }
  return result;
}

uint32_t over(uint32_t below, uint32_t pixel) {
  const uint32_t alpha = pixel >> 24;
  const Lanes sum = spread(pixel) + ((spread(below) * (256 - alpha - (alpha >> 7)) + half) >> 8 & lanes);
  const Lanes full = (sum >> 8 & 0x0001000100010001) * 255;  // additive light may exceed 255
  return join((sum | full) & lanes);
}

struct Plane {  // a value that changes evenly over a triangle
  float right, down, start;
  Plane(const PixelVertex& a, const PixelVertex& b, const PixelVertex& c, float atA, float atB, float atC,
        float area) {
    right = ((atB - atA) * (c.y - a.y) - (atC - atA) * (b.y - a.y)) / area;
    down = ((atC - atA) * (b.x - a.x) - (atB - atA) * (c.x - a.x)) / area;
    start = atA - right * a.x - down * a.y;
  }
  float at(float x, float y) const { return start + right * x + down * y; }
};

constexpr int64_t fixedOne = 1 << 16;
int64_t toFixed(float value) { return int64_t(std::clamp(value, -1e12f, 1e12f) * fixedOne); }

struct Sampler {
  const uint32_t* pixels;
  int width, height;

  uint32_t between(int64_t u, int64_t v) const {
    const int64_t x = u >> 16, y = v >> 16;
    const uint32_t partX = u >> 8 & 255, partY = v >> 8 & 255;
    const auto texel = [&](int64_t column, int64_t row) {
      return pixels[std::clamp<int64_t>(row, 0, height - 1) * width +
                    std::clamp<int64_t>(column, 0, width - 1)];
    };
    uint32_t a, b, c, d;
    if (x >= 0 && y >= 0 && x < width - 1 && y < height - 1) {
      const uint32_t* at = pixels + y * width + x;
      a = at[0];
      b = at[1];
      c = at[width];
      d = at[width + 1];
      if ((a | b | c | d) == 0) return 0;
    } else {
      a = texel(x, y);
      b = texel(x + 1, y);
      c = texel(x, y + 1);
      d = texel(x + 1, y + 1);
    }
    return join(mix(mix(spread(a), spread(b), partX), mix(spread(c), spread(d), partX), partY));
  }
};

class Band {  // the rows of a picture that one thread draws
 public:
  Band(Picture& picture, int top, int bottom)
      : to_(picture.pixels.data()), width_(picture.width), rows_{0, top, picture.width, bottom} {}

  void draw(const FrameList& frame, const Batch& batch, const Picture* texture) {
    clip_ = batch.clip & rows_;
    if (clip_.empty() || (texture != nullptr && texture->empty())) return;
    texture_ = texture;
    const PixelVertex* vertices = &frame.vertices[batch.firstVertex];
    const int* index = &frame.indices[batch.firstIndex];
    for (size_t i = 0; i + 2 < batch.indexCount; i += 3)
      triangle(vertices[index[i]], vertices[index[i + 1]], vertices[index[i + 2]]);
  }

 private:
  void triangle(const PixelVertex& a, const PixelVertex& b, const PixelVertex& c) {
    const float area = (b.x - a.x) * (c.y - a.y) - (c.x - a.x) * (b.y - a.y);
    if (!(std::abs(area) > 1e-6f)) return;
    const PixelVertex *high = &a, *middle = &b, *low = &c;
    if (middle->y < high->y) std::swap(middle, high);
    if (low->y < high->y) std::swap(low, high);
    if (low->y < middle->y) std::swap(low, middle);
    // A pixel belongs to the triangle that holds its centre, so neighbours neither overlap nor leave gaps.
    const auto firstFrom = [](float edge) { return int(std::ceil(std::clamp(edge, -1e6f, 1e6f) - 0.5f)); };
    const int top = std::max(firstFrom(high->y), clip_.top);
    const int bottom = std::min(firstFrom(low->y), clip_.bottom);
    if (top >= bottom) return;

    const bool even = a.color == b.color && a.color == c.color;
    const float width = texture_ == nullptr ? 0 : texture_->width;
    const float height = texture_ == nullptr ? 0 : texture_->height;
    const Plane u(a, b, c, a.u * width, b.u * width, c.u * width, area);
    const Plane v(a, b, c, a.v * height, b.v * height, c.v * height, area);
    const auto edge = [](const PixelVertex& from, const PixelVertex& to, float y) {
      return to.y == from.y ? from.x : from.x + (y - from.y) * ((to.x - from.x) / (to.y - from.y));
    };
    for (int y = top; y < bottom; ++y) {
      const float center = y + 0.5f;
      const float one = edge(*high, *low, center);
      const float other = center < middle->y ? edge(*high, *middle, center) : edge(*middle, *low, center);
      const int left = std::max(firstFrom(std::min(one, other)), clip_.left);
      const int right = std::min(firstFrom(std::max(one, other)), clip_.right);
      if (left >= right) continue;
      uint32_t* to = to_ + size_t(y) * width_ + left;
      const int count = right - left;
      if (texture_ == nullptr) {
        color_.assign(count, a.color);
      } else {
        color_.resize(count);
        sample(u, v, left + 0.5f, center, count);
      }
      if (!even) {
        shade(a, b, c, area, left + 0.5f, center, count);
      } else if (texture_ != nullptr && a.color != 0xffffffff) {
        tint(a.color);
      }
      put(to, count);
    }
  }

  void sample(const Plane& u, const Plane& v, float x, float y, int count) {
    const Sampler from{texture_->pixels.data(), texture_->width, texture_->height};
    const int64_t rightU = toFixed(u.right), rightV = toFixed(v.right);
    int64_t atU = toFixed(u.at(x, y) - 0.5f), atV = toFixed(v.at(x, y) - 0.5f);
    const auto whole = [](int64_t at) { return ((at + 256) & (fixedOne - 1)) < 512; };
    if (std::abs(rightU - fixedOne) < 4 && std::abs(rightV) < 4 && whole(atU) && whole(atV)) {
      const int64_t column = (atU + 256) >> 16, row = (atV + 256) >> 16;
      if (column >= 0 && column + count <= from.width && row >= 0 && row < from.height) {
        std::copy_n(from.pixels + row * from.width + column, count, color_.begin());  // drawn in its own size
        return;
      }
    }
    for (int i = 0; i < count; ++i, atU += rightU, atV += rightV) color_[i] = from.between(atU, atV);
  }

  void tint(uint32_t color) {
    const uint32_t alpha = color >> 24;
    const bool onlyFades = color == alpha * 0x01010101;  // white, and multiplied with its alpha
    if (onlyFades) {
      for (uint32_t& pixel : color_)
        pixel = join((spread(pixel) * (alpha + (alpha >> 7)) + half) >> 8 & lanes);
    } else {
      for (uint32_t& pixel : color_)
        if (pixel != 0) pixel = times(pixel, color);
    }
  }

  void shade(const PixelVertex& a, const PixelVertex& b, const PixelVertex& c, float area, float x, float y,
             int count) {
    const auto channel = [&](int shift) {
      const auto of = [&](const PixelVertex& vertex) { return float(vertex.color >> shift & 255); };
      return Plane(a, b, c, of(a), of(b), of(c), area);
    };
    const Plane planes[4] = {channel(0), channel(8), channel(16), channel(24)};
    for (int i = 0; i < count; ++i) {
      uint32_t color = 0;
      for (int k = 0; k < 4; ++k)
        color |= uint32_t(std::clamp(planes[k].at(x + i, y) + 0.5f, 0.f, 255.f)) << 8 * k;
      color_[i] = texture_ == nullptr ? color : times(color_[i], color);
    }
  }

  void put(uint32_t* to, int count) {
    for (int i = 0; i < count; ++i) to[i] = over(to[i], color_[i]);
  }

  uint32_t* to_;
  int width_;
  PixelRect rows_, clip_;
  const Picture* texture_ = nullptr;
  std::vector<uint32_t> color_;  // of one row
};

Picture blackPicture(int width, int height) {
  return {width, height, std::vector<uint32_t>(size_t(width) * height, 0xff000000)};
}

// Large pictures are drawn by several threads, each of which takes some of the rows.
void draw(const FrameList& frame, const Pass& pass, Picture& picture) {
  std::vector<const Picture*> textures(pass.batchCount);
  for (size_t i = 0; i < pass.batchCount; ++i) {
    const TexturePtr& texture = frame.batches[pass.firstBatch + i].texture;
    textures[i] = texture ? &multipliedPixels(texture->parts()) : nullptr;
  }
  const auto drawRows = [&](int top, int bottom) {
    Band band(picture, top, bottom);
    for (size_t i = 0; i < pass.batchCount; ++i)
      band.draw(frame, frame.batches[pass.firstBatch + i], textures[i]);
  };
  const int threads = pass.batchCount == 0 || picture.pixels.size() < 100000
                          ? 1
                          : std::clamp<int>(std::thread::hardware_concurrency(), 1, 8);
  // Threads of their own: those that decode pictures have a queue, and the frame must not wait in it.
  std::vector<std::jthread> others;
  for (int i = 1; i < threads; ++i)
    others.emplace_back(drawRows, picture.height * i / threads, picture.height * (i + 1) / threads);
  drawRows(0, picture.height / threads);
  others.clear();  // waits for them
}

}  // namespace

void drawInMemory(const FrameList& frame, Picture& screen) {
  if (std::none_of(frame.passes.begin(), frame.passes.end(), [](const Pass& pass) { return !pass.target; }))
    screen = blackPicture(Screen::width(), Screen::height());
  for (const Pass& pass : frame.passes) {
    Texture::Parts* parts = pass.target ? &pass.target->parts() : nullptr;
    Picture& picture = parts == nullptr ? screen : parts->multiplied;
    if (picture.width != pass.width || picture.height != pass.height)
      picture = blackPicture(pass.width, pass.height);
    if (pass.first)
      std::fill(picture.pixels.begin(), picture.pixels.end(), parts == nullptr ? 0xff000000 : 0);
    draw(frame, pass, picture);

    if (parts == nullptr) continue;
    parts->multipliedVersion = ++parts->version;
    parts->behind = true;
    parts->fetch = [](Texture::Parts& own) {
      own.pixels = own.multiplied;
      divideAlpha(own.pixels);
    };
  }
}

}  // namespace engine
