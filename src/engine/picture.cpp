#include <SDL.h>
#include <SDL_image.h>
#include <webp/decode.h>

#include "engine/draw.h"
#include "engine/file_bytes.h"
#include "engine/picture_head.h"

namespace engine {

namespace {

using Kind = PictureHead::Kind;
using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

bool isOneOf(std::span<const uint8_t> name, std::initializer_list<std::string_view> names) {
  return std::ranges::any_of(names, [&](std::string_view one) { return hasAt(name, 0, one); });
}

// Keeps only the chunks that make the picture: remarks and colour profiles can be built to unpack to
// gigabytes.
std::vector<uint8_t> withoutRemarks(std::span<const uint8_t> png) {
  constexpr size_t signature = 8, around = 12;  // a chunk's length, name and check sum
  std::vector<uint8_t> kept(png.begin(), png.begin() + signature);
  for (size_t at = signature; at + around <= png.size();) {
    const size_t length = size_t(png[at]) << 24 | png[at + 1] << 16 | png[at + 2] << 8 | png[at + 3];
    const auto chunk = png.subspan(at, std::min(length + around, png.size() - at));
    if (isOneOf(chunk.subspan(4), {"IHDR", "PLTE", "tRNS", "IDAT", "IEND"}))
      kept.insert(kept.end(), chunk.begin(), chunk.end());
    at += length + around;
  }
  return kept;
}

// Each scan goes over the whole picture, so a file with thousands of them would take hours. Cameras and
// programs write a dozen.
bool hasTooManyScans(std::span<const uint8_t> jpeg) {
  constexpr int most = 200;
  constexpr uint8_t startOfScan = 0xda;
  int count = 0;
  for (size_t at = 1; at < jpeg.size(); ++at) count += jpeg[at] == startOfScan && jpeg[at - 1] == 0xff;
  return count > most;
}

size_t append(SDL_RWops* file, const void* data, size_t size, size_t count) {
  auto& bytes = *static_cast<std::vector<uint8_t>*>(file->hidden.unknown.data1);
  const auto* from = static_cast<const uint8_t*>(data);
  bytes.insert(bytes.end(), from, from + size * count);
  return count;
}

// These two give an empty picture and say what is wrong when they can't read the file.

Picture decodeWebp(std::span<const uint8_t> file, const PictureHead& head, std::string& problem) {
  // Sheets are so large that their pixels should stand in memory only once.
  Picture picture{head.width, head.height, std::vector<uint32_t>(size_t(head.width) * head.height)};
  auto* const pixels = reinterpret_cast<uint8_t*>(picture.pixels.data());
  if (WebPDecodeRGBAInto(file.data(), file.size(), pixels, picture.pixels.size() * 4, picture.width * 4) !=
      nullptr)
    return picture;
  problem = "it is damaged or animated";
  return {};
}

Picture decodePngOrJpeg(std::span<const uint8_t> file, std::string& problem) {
  static const int decoders = IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG);  // once for all threads
  static_cast<void>(decoders);
  SDL_RWops* source = SDL_RWFromConstMem(file.data(), static_cast<int>(file.size()));
  Surface rgba(IMG_Load_RW(source, 1), SDL_FreeSurface);
  if (rgba && rgba->format->format != SDL_PIXELFORMAT_RGBA32)
    rgba.reset(SDL_ConvertSurfaceFormat(rgba.get(), SDL_PIXELFORMAT_RGBA32, 0));
  if (!rgba) {
    problem = SDL_GetError();
    return {};
  }
  Picture picture{rgba->w, rgba->h, std::vector<uint32_t>(size_t(rgba->w) * rgba->h)};
  for (int y = 0; y < rgba->h; ++y)
    std::memcpy(&picture.pixels[size_t(y) * rgba->w],
                static_cast<const uint8_t*>(rgba->pixels) + size_t(y) * rgba->pitch, size_t(rgba->w) * 4);
  return picture;
}

}  // namespace

Picture Picture::decode(std::span<const uint8_t> file, std::string* problem) {
  std::string ignored;
  std::string& reason = problem != nullptr ? *problem : ignored;
  const PictureHead head = pictureHead(file);
  if (head.kind == Kind::unknown) {
    reason = "neither PNG nor JPEG nor WebP";
    return {};
  }
  if (!head.fits(largestPictureSide)) {
    const std::string most = std::to_string(largestPictureSide);
    reason = std::to_string(head.width) + " x " + std::to_string(head.height) + " pixels, " + most + " x " +
             most + " at most";
    return {};
  }
  if (head.kind == Kind::jpeg && hasTooManyScans(file)) {
    reason = "more scans than any picture needs";
    return {};
  }
  if (head.kind == Kind::webp) return decodeWebp(file, head, reason);
  return head.kind == Kind::png ? decodePngOrJpeg(withoutRemarks(file), reason)
                                : decodePngOrJpeg(file, reason);
}

std::vector<uint8_t> Picture::encodePng() const {
  std::vector<uint8_t> bytes;
  if (empty()) return bytes;
  const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint32_t*>(pixels.data()), width,
                                                           height, 32, width * 4, SDL_PIXELFORMAT_RGBA32),
                        SDL_FreeSurface);
  SDL_RWops* file = SDL_AllocRW();
  file->type = SDL_RWOPS_UNKNOWN;
  file->hidden.unknown.data1 = &bytes;
  file->write = append;
  file->read = [](SDL_RWops*, void*, size_t, size_t) -> size_t { return 0; };
  file->seek = [](SDL_RWops*, Sint64, int) -> Sint64 { return -1; };
  file->size = [](SDL_RWops*) -> Sint64 { return -1; };
  file->close = [](SDL_RWops*) { return 0; };
  if (IMG_SavePNG_RW(surface.get(), file, 0) != 0) bytes.clear();
  SDL_FreeRW(file);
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
