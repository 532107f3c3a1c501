#include <boost/asio/packaged_task.hpp>
#include <boost/asio/post.hpp>
#include <boost/asio/thread_pool.hpp>
#include <future>
#include <thread>

#include "engine/decode_picture.h"
#include "engine/picture_head.h"
#include "engine/texture_parts.h"

namespace engine {

Texture::Texture(std::unique_ptr<Parts> parts) : parts_(std::move(parts)) {}
Texture::~Texture() = default;

TexturePtr Texture::make(Picture picture) {
  auto parts = std::make_unique<Parts>();
  parts->memory = holdMemory(std::ssize(picture.pixels));
  parts->pixels = std::move(picture);
  return TexturePtr(new Texture(std::move(parts)));
}

TexturePtr Texture::target(int width, int height) {
  width = std::max(width, 1);
  height = std::max(height, 1);
  TexturePtr made = make({width, height, std::vector<uint32_t>(size_t(width) * height)});
  made->parts_->target = true;
  return made;
}

bool decodesAhead = false;

namespace {

// The threads that decode large pictures. They stay, because beginning one for each picture took half of a
// new screen's first frame. More of them than there are processors would only take more memory.
boost::asio::thread_pool& decoders() {
  static boost::asio::thread_pool threads(std::max(std::thread::hardware_concurrency(), 1u));
  return threads;
}

}  // namespace

struct Texture::Parts::File : std::enable_shared_from_this<File> {
  struct Decoded {
    Picture picture;
    std::string problem;
    std::shared_ptr<void> memory;
  };
  File(std::function<std::vector<uint8_t>()> read, std::function<Picture(const std::string&)> broken,
       bool isLarge)
      : decode([read = std::move(read)] {
          Decoded decoded;
          decoded.picture = decodePicture(read(), gamePictures, &decoded.problem);
          decoded.memory = holdMemory(std::ssize(decoded.picture.pixels));
          multiplyAlpha(decoded.picture);
          return decoded;
        }),
        broken(std::move(broken)),
        isLarge(isLarge) {}

  void decodeAhead();
  bool isDecoding() const {
    return decoded.valid() && decoded.wait_for(std::chrono::seconds(0)) == std::future_status::timeout;
  }
  Decoded take() {
    Decoded taken = decoded.valid() ? decoded.get() : decode();
    if (taken.picture.empty()) multiplyAlpha(taken.picture = broken(taken.problem));
    return taken;
  }

  std::function<Decoded()> decode;
  std::function<Picture(const std::string& problem)> broken;
  bool isLarge;
  std::future<Decoded> decoded;  // taken by the first who asks; after that the file is decoded again
};

namespace {

using Clock = std::chrono::steady_clock;
struct Ahead {
  Clock::time_point since;
  std::weak_ptr<Texture::Parts::File> file;
};
std::deque<Ahead> decodedAhead;  // the oldest first

}  // namespace

void Texture::Parts::File::decodeAhead() {
  std::packaged_task<Decoded()> work([decode = decode, texture = weak_from_this()] {
    return texture.expired() ? Decoded() : decode();  // nobody needs the picture any more
  });
  decoded = boost::asio::post(decoders(), std::move(work));
  decodedAhead.push_back({Clock::now(), weak_from_this()});
}

void forgetUndrawn(std::chrono::seconds after) {
  for (; !decodedAhead.empty() && Clock::now() - decodedAhead.front().since > after;
       decodedAhead.pop_front()) {
    const auto file = decodedAhead.front().file.lock();
    if (!file) continue;
    if (file->isDecoding()) return;  // the machine is busy: a second try would take even longer
    file->decoded = {};
  }
}

TexturePtr decodedLater(std::span<const uint8_t> start, std::function<std::vector<uint8_t>()> read,
                        std::function<Picture(const std::string&)> broken) {
  const PictureHead head = pictureHead(start);
  if (head.kind == PictureHead::Kind::unknown || !head.fits(gamePictures.side)) return nullptr;

  constexpr int large = 256 * 256;
  TexturePtr made = Texture::make({head.width, head.height, {}});
  Texture::Parts& parts = made->parts();
  parts.file = std::make_shared<Texture::Parts::File>(std::move(read), std::move(broken),
                                                      head.width * head.height > large);
  if (decodesAhead && parts.file->isLarge) parts.file->decodeAhead();
  parts.behind = true;
  parts.fetch = [](Texture::Parts& own) {
    multipliedPixels(own);
    Picture picture = std::exchange(own.multiplied, {});
    own.multipliedVersion = 0;
    divideAlpha(picture);
    const auto [width, height, none] = own.pixels;
    const bool isStandIn = picture.width != width || picture.height != height;
    own.pixels = isStandIn ? picture.part(0, 0, width, height) : std::move(picture);
    own.memory = holdMemory(std::ssize(own.pixels.pixels));
  };
  return made;
}

int Texture::width() const { return parts_->pixels.width; }
int Texture::height() const { return parts_->pixels.height; }

const Picture& Texture::picture() const {
  if (parts_->behind && parts_->fetch) parts_->fetch(*parts_);
  parts_->behind = false;
  return parts_->pixels;
}

void Texture::set(Picture picture) {
  parts_->memory = holdMemory(std::ssize(picture.pixels));
  parts_->pixels = std::move(picture);
  parts_->behind = false;
  parts_->file.reset();
  ++parts_->version;
  ++parts_->written;
}

void Texture::write(const Picture& part, int x, int y) {
  picture();  // brings pixels that are still behind
  parts_->file.reset();
  Picture& to = parts_->pixels;
  const int left = std::max(0, -x), right = std::min(part.width, to.width - x);
  for (int row = std::max(0, -y); row < std::min(part.height, to.height - y) && left < right; ++row)
    std::copy_n(&part.pixels[size_t(row) * part.width + left], right - left,
                &to.pixels[size_t(y + row) * to.width + x + left]);
  ++parts_->version;
  ++parts_->written;
}

void multiplyAlpha(Picture& picture) {
  for (uint32_t& pixel : picture.pixels) {
    const uint32_t alpha = pixel >> 24;
    if (alpha == 255) continue;
    const uint32_t redBlue = (pixel & 0xff00ff) * alpha + 0x800080;
    const uint32_t green = (pixel >> 8 & 0xff) * alpha + 0x80;
    pixel = (redBlue + (redBlue >> 8 & 0xff00ff)) >> 8 & 0xff00ff;
    pixel |= ((green + (green >> 8)) & 0xff00) | alpha << 24;
  }
}

void divideAlpha(Picture& picture) {
  for (uint32_t& pixel : picture.pixels) {
    const uint32_t alpha = pixel >> 24;
    if (alpha == 255 || alpha == 0) continue;
    uint32_t result = alpha << 24;
    for (int shift = 0; shift < 24; shift += 8)
      result |= std::min(255u, ((pixel >> shift & 255) * 255 + alpha / 2) / alpha) << shift;
    pixel = result;
  }
}

const Picture& multipliedPixels(Texture::Parts& parts) {
  if (parts.multipliedVersion == parts.version) return parts.multiplied;
  if (parts.file && parts.behind) {
    parts.memory.reset();  // of the last time
    auto taken = parts.file->take();
    parts.multiplied = std::move(taken.picture);
    parts.memory = std::move(taken.memory);
  } else {
    if (std::exchange(parts.behind, false)) parts.fetch(parts);
    parts.multiplied = parts.pixels;
    multiplyAlpha(parts.multiplied);
  }
  parts.multipliedVersion = parts.version;
  return parts.multiplied;
}

bool isDecoding(const Texture::Parts& parts) {
  if (!parts.file || !parts.behind || !parts.file->isLarge || parts.multipliedVersion == parts.version)
    return false;
  if (!parts.file->decoded.valid()) parts.file->decodeAhead();
  return parts.file->isDecoding();
}

namespace {

// Turns the hue and stretches saturation and brightness, all in one linear step on the colour.
void tint(Picture& picture, const Look& look) {
  const float angle = look.hueShift * radiansPerDegree;
  const float cosine = std::cos(angle) * look.saturation * look.value;
  const float sine = std::sin(angle) * look.saturation * look.value;
  const float v = look.value;
  const float matrix[3][3] = {
      {.299f * v + .701f * cosine + .168f * sine, .587f * v - .587f * cosine + .330f * sine,
       .114f * v - .114f * cosine - .497f * sine},
      {.299f * v - .299f * cosine - .328f * sine, .587f * v + .413f * cosine + .035f * sine,
       .114f * v - .114f * cosine + .292f * sine},
      {.299f * v - .300f * cosine + 1.25f * sine, .587f * v - .588f * cosine - 1.05f * sine,
       .114f * v + .886f * cosine - .203f * sine}};
  for (uint32_t& pixel : picture.pixels) {
    uint32_t result = pixel & 0xff000000;
    for (int c = 0; c < 3; ++c) {
      float sum = 0.5f;
      for (int k = 0; k < 3; ++k) sum += matrix[c][k] * (pixel >> 8 * k & 255);
      result |= uint32_t(std::clamp(sum, 0.f, 255.f)) << 8 * c;
    }
    pixel = result;
  }
}

void recolor(Picture& picture, const Look& look) {
  for (uint32_t& pixel : picture.pixels) {
    const Color colors[3] = {look.red, look.green, look.blue};
    float sum[3] = {};
    for (int k = 0; k < 3; ++k) {
      const float part = pixel >> 8 * k & 255;
      sum[0] += part * colors[k].r;
      sum[1] += part * colors[k].g;
      sum[2] += part * colors[k].b;
    }
    pixel &= 0xff000000;
    for (int c = 0; c < 3; ++c) pixel |= uint32_t(std::clamp(sum[c] + 0.5f, 0.f, 255.f)) << 8 * c;
  }
}

void turnGrey(Picture& picture) {
  for (uint32_t& pixel : picture.pixels) {
    const uint32_t grey =
        ((pixel & 255) * 77 + (pixel >> 8 & 255) * 150 + (pixel >> 16 & 255) * 29 + 128) >> 8;
    pixel = (pixel & 0xff000000) | grey * 0x010101;
  }
}

void cut(Picture& picture, const Picture& mask) {
  const bool fits = mask.width == picture.width && mask.height == picture.height;
  const Picture& alpha = fits ? mask : mask.resized(picture.width, picture.height);
  for (size_t i = 0; i < picture.pixels.size(); ++i) {
    uint32_t& pixel = picture.pixels[i];
    pixel = (pixel & 0xffffff) | ((pixel >> 24) * (alpha.pixels[i] >> 24) + 127) / 255 << 24;
  }
}

// A rim around what is drawn, `spread` pixels wide.
void outline(Picture& picture, Color color, float spread) {
  const int reach = int(std::ceil(spread));
  std::vector<std::pair<int, int>> around;
  for (int y = -reach; y <= reach; ++y)
    for (int x = -reach; x <= reach; ++x)
      if (std::hypot(x, y) <= spread + 0.25f) around.emplace_back(x, y);
  const Picture from = picture;
  for (int y = 0; y < picture.height; ++y)
    for (int x = 0; x < picture.width; ++x) {
      uint32_t& pixel = picture.pixels[size_t(y) * picture.width + x];
      const float own = (pixel >> 24) / 255.f;
      if (own >= 1) continue;
      uint32_t near = 0;
      for (const auto& [dx, dy] : around)
        if (x + dx >= 0 && x + dx < from.width && y + dy >= 0 && y + dy < from.height)
          near = std::max(near, from.pixels[size_t(y + dy) * from.width + x + dx] >> 24);
      const float rim = near / 255.f * color.a * (1 - own), alpha = own + rim;
      if (alpha <= 0) continue;
      const float colors[3] = {color.r, color.g, color.b};
      uint32_t result = uint32_t(alpha * 255 + 0.5f) << 24;
      for (int c = 0; c < 3; ++c) {
        const float sum = own * (pixel >> 8 * c & 255) + rim * clamp01(colors[c]) * 255;
        result |= uint32_t(std::min(255.f, sum / alpha + 0.5f)) << 8 * c;
      }
      pixel = result;
    }
}

constexpr size_t keptVariants = 8;  // an animated look would otherwise fill the memory

}  // namespace

TexturePtr withLook(const TexturePtr& texture, const Look& look) {
  if (!texture || look.plain()) return texture;
  Texture::Parts& parts = texture->parts();
  const uint64_t maskVersion = look.mask ? look.mask->parts().version : 0;
  auto found = std::find_if(parts.variants.begin(), parts.variants.end(),
                            [&](const auto& variant) { return variant.look == look; });
  if (found != parts.variants.end()) {
    std::rotate(parts.variants.begin(), found, found + 1);
    found = parts.variants.begin();
    if (found->version == parts.version && found->maskVersion == maskVersion) return found->texture;
  } else {
    if (!hasMemoryFor(int64_t{texture->width()} * texture->height())) return texture;
    if (parts.variants.size() == keptVariants) parts.variants.pop_back();
    found = parts.variants.insert(parts.variants.begin(), {look, 0, 0, Texture::make({})});
  }
  Picture picture = texture->picture();
  if (look.channels) recolor(picture, look);
  if (look.hueShift != 0 || look.saturation != 1 || look.value != 1) tint(picture, look);
  if (look.grey) turnGrey(picture);
  if (look.mask && !look.mask->picture().empty()) cut(picture, look.mask->picture());
  if (look.outline) outline(picture, look.outlineColor, look.outlineSpread);
  found->texture->set(std::move(picture));
  found->version = parts.version;
  found->maskVersion = maskVersion;
  return found->texture;
}

std::shared_ptr<const SpriteImage> SpriteImage::whole(TexturePtr texture) {
  auto image = std::make_shared<SpriteImage>();
  if (texture) image->area = {0, 0, float(texture->width()), float(texture->height())};
  image->texture = std::move(texture);
  return image;
}

Rect SpriteImage::uv() const {
  if (!texture || texture->width() == 0 || texture->height() == 0) return {0, 0, 1, 1};
  const float width = texture->width(), height = texture->height();
  return {area.x / width, area.y / height, area.width / width, area.height / height};
}

}  // namespace engine
