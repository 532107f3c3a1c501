#include <png.h>

#include "engine/draw.h"

namespace engine {

std::vector<uint8_t> Picture::encodePng() const {
  if (empty()) return {};
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  image.width = width;
  image.height = height;
  image.format = PNG_FORMAT_RGBA;
  png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
  std::vector<uint8_t> bytes(size);
  if (png_image_write_to_memory(&image, bytes.data(), &size, 0, pixels.data(), width * 4, nullptr) == 0)
    size = 0;
  bytes.resize(size);
  return bytes;
}

Picture Picture::part(int x, int y, int partWidth, int partHeight) const {
  Picture result{partWidth, partHeight, std::vector<uint32_t>(size_t(partWidth) * partHeight)};
  const int left = std::max(0, -x), right = std::min(partWidth, width - x);
  for (int row = std::max(0, -y); row < std::min(partHeight, height - y) && left < right; ++row)
    std::copy_n(&pixels[size_t(y + row) * width + x + left], right - left,
                &result.pixels[size_t(row) * partWidth + left]);
  return result;
}

namespace {

// The old pixels of a row or column that a new pixel is made of, and how much of each.
struct Source {
  int first;
  std::vector<float> weights;
};

// Each new pixel is the mean of the area it covers, or lies between its neighbours when the picture grows.
std::vector<Source> sourcesOf(int newSize, int oldSize) {
  std::vector<Source> all(newSize);
  const float step = float(oldSize) / newSize, reach = std::max(1.f, step);
  for (int i = 0; i < newSize; ++i) {
    const float middle = (i + 0.5f) * step - 0.5f;
    const int first = std::max(0, int(std::ceil(middle - reach)));
    const int last = std::min(oldSize - 1, int(std::floor(middle + reach)));
    all[i].first = first;
    float sum = 0;
    for (int k = first; k <= last; ++k) {
      all[i].weights.push_back(std::max(0.f, 1 - std::abs(k - middle) / reach));
      sum += all[i].weights.back();
    }
    for (float& weight : all[i].weights) weight /= sum;
  }
  return all;
}

// Red, green and blue times alpha, so that clear pixels lend no colour, and alpha.
using Mixed = std::array<float, 4>;

Mixed mix(const uint32_t* pixels, std::span<const float> weights) {
  Mixed sum{};
  for (const float weight : weights) {
    const uint32_t pixel = *pixels++;
    const float alpha = weight * (pixel >> 24);
    for (int c = 0; c < 3; ++c) sum[c] += alpha * (pixel >> 8 * c & 255);
    sum[3] += alpha;
  }
  return sum;
}

uint32_t pixelOf(const Mixed& sum) {
  if (sum[3] <= 0) return 0;
  uint32_t pixel = uint32_t(std::min(255.f, sum[3] + 0.5f)) << 24;
  for (int c = 0; c < 3; ++c) pixel |= uint32_t(std::min(255.f, sum[c] / sum[3] + 0.5f)) << 8 * c;
  return pixel;
}

}  // namespace

Picture Picture::resized(int newWidth, int newHeight) const {
  Picture result{newWidth, newHeight, std::vector<uint32_t>(size_t(newWidth) * newHeight)};
  if (empty() || result.pixels.empty()) return result;
  const std::vector<Source> columns = sourcesOf(newWidth, width), rows = sourcesOf(newHeight, height);
  std::vector<Mixed> narrow(size_t(newWidth) * height);  // has its new width, and still its old height
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < newWidth; ++x)
      narrow[size_t(y) * newWidth + x] =
          mix(&pixels[size_t(y) * width + columns[x].first], columns[x].weights);
  for (int y = 0; y < newHeight; ++y)
    for (int x = 0; x < newWidth; ++x) {
      Mixed sum{};
      for (size_t k = 0; k < rows[y].weights.size(); ++k)
        for (int c = 0; c < 4; ++c)
          sum[c] += rows[y].weights[k] * narrow[(rows[y].first + k) * newWidth + x][c];
      result.pixels[size_t(y) * newWidth + x] = pixelOf(sum);
    }
  return result;
}

}  // namespace engine
