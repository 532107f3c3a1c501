#include "engine/window.h"

#include <SDL.h>

#include "engine/log.h"
#include "engine/raster.h"
#include "engine/texture_parts.h"

namespace engine {

namespace {

// Textures may outlive the window: they keep a weak handle on this.
struct Card {
  SDL_Renderer* renderer = nullptr;
  ~Card() { SDL_DestroyRenderer(renderer); }
};

SDL_BlendMode multipliedBlend() {
  return SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA,
                                    SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE,
                                    SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
}

}  // namespace

struct Window::Parts {
  SDL_Window* window = nullptr;
  std::shared_ptr<Card> card;
  bool inMemory = false;  // no card: frames are drawn in memory and then shown
  Picture memory;
  SDL_Texture* screen = nullptr;
  static constexpr int mostPatience = 60;
  // How many frames may still be held back until their textures are ready; each complete frame adds one.
  int patience = mostPatience;

  // What the game is drawn on.
  SDL_Rect area() const {
    int width = 0, height = 0;
    SDL_GetRendererOutputSize(card->renderer, &width, &height);
    const int used = widthUsed(width, height);
    return {(width - used) / 2, 0, used, height};
  }

  std::shared_ptr<void> make(int width, int height, int access) {
    SDL_Texture* made = SDL_CreateTexture(card->renderer, SDL_PIXELFORMAT_RGBA32, access, std::max(width, 1),
                                          std::max(height, 1));
    if (made == nullptr) {
      logErrorOnce("no texture of " + std::to_string(width) + " x " + std::to_string(height) + ": " +
                   SDL_GetError());
      return nullptr;
    }
    SDL_SetTextureBlendMode(made, multipliedBlend());
    return {made, [home = std::weak_ptr(card)](void* texture) {
              if (!home.expired()) SDL_DestroyTexture(static_cast<SDL_Texture*>(texture));
            }};
  }

  SDL_Texture* upload(const Texture& texture) {
    Texture::Parts& own = texture.parts();
    if (own.uploadedBy.lock() != card) own.uploaded.reset();
    if (own.uploaded && own.uploadedVersion == own.version)
      return static_cast<SDL_Texture*>(own.uploaded.get());
    const Picture& picture = multipliedPixels(own);
    auto* known = static_cast<SDL_Texture*>(own.uploaded.get());
    int width = 0, height = 0;
    if (known != nullptr) SDL_QueryTexture(known, nullptr, nullptr, &width, &height);
    if (known == nullptr || width != picture.width || height != picture.height)
      own.uploaded = make(picture.width, picture.height,
                          own.target ? SDL_TEXTUREACCESS_TARGET : SDL_TEXTUREACCESS_STATIC);
    known = static_cast<SDL_Texture*>(own.uploaded.get());
    if (known != nullptr && !picture.empty())
      SDL_UpdateTexture(known, nullptr, picture.pixels.data(), picture.width * 4);
    own.uploadedVersion = own.version;
    own.uploadedBy = card;
    own.multiplied = {};
    own.multipliedVersion = 0;
    return known;
  }

  // Hands over the textures that the card lacks. False when one of them is still being decoded, or when it
  // takes too long for one frame.
  bool uploadNew(const FrameList& frame) {
    using Clock = std::chrono::steady_clock;
    constexpr auto mostTime = std::chrono::milliseconds(4);
    const auto begun = Clock::now();
    bool isComplete = true;
    for (const Batch& batch : frame.batches) {
      if (!batch.texture || batch.texture->parts().uploadedBy.lock() == card) continue;
      if (isDecoding(batch.texture->parts())) {
        isComplete = false;
        continue;
      }
      if (Clock::now() - begun > mostTime) return false;
      upload(*batch.texture);
    }
    return isComplete;
  }

  // Brings what a camera drew into a texture back to the program when somebody asks for it.
  void fetchLater(const TexturePtr& target) {
    Texture::Parts& own = target->parts();
    own.uploadedVersion = ++own.version;
    own.behind = true;
    own.fetch = [home = std::weak_ptr(card)](Texture::Parts& parts) {
      const auto card = home.lock();
      if (!card) return;
      SDL_SetRenderTarget(card->renderer, static_cast<SDL_Texture*>(parts.uploaded.get()));
      SDL_RenderReadPixels(card->renderer, nullptr, SDL_PIXELFORMAT_RGBA32, parts.pixels.pixels.data(),
                           parts.pixels.width * 4);
      SDL_SetRenderTarget(card->renderer, nullptr);
      divideAlpha(parts.pixels);
    };
  }

  void draw(const FrameList& frame, const Pass& pass) {
    SDL_Renderer* renderer = card->renderer;
    SDL_Texture* target = pass.target ? upload(*pass.target) : nullptr;
    if (pass.target && target == nullptr) return;
    SDL_SetRenderTarget(renderer, target);
    if (target != nullptr && pass.first) {
      SDL_RenderSetClipRect(renderer, nullptr);
      SDL_SetRenderDrawColor(renderer, 0, 0, 0, 0);
      SDL_RenderClear(renderer);
    }
    for (size_t i = 0; i < pass.batchCount; ++i) draw(frame, frame.batches[pass.firstBatch + i]);
    SDL_RenderSetClipRect(renderer, nullptr);
    if (pass.target) fetchLater(pass.target);
  }

  void draw(const FrameList& frame, const Batch& batch) {
    SDL_Renderer* renderer = card->renderer;
    SDL_Texture* texture = batch.texture ? upload(*batch.texture) : nullptr;
    if (batch.texture && texture == nullptr) return;
    if (texture != nullptr)
      SDL_SetTextureBlendMode(texture, multipliedBlend());
    else
      SDL_SetRenderDrawBlendMode(renderer, multipliedBlend());
    const SDL_Rect clip{batch.clip.left, batch.clip.top, batch.clip.right - batch.clip.left,
                        batch.clip.bottom - batch.clip.top};
    SDL_RenderSetClipRect(renderer, &clip);
    const PixelVertex* vertices = &frame.vertices[batch.firstVertex];
    constexpr int stride = sizeof(PixelVertex);
    SDL_RenderGeometryRaw(renderer, texture, &vertices->x, stride,
                          reinterpret_cast<const SDL_Color*>(&vertices->color), stride, &vertices->u, stride,
                          int(batch.vertexCount), &frame.indices[batch.firstIndex], int(batch.indexCount),
                          sizeof(int));
  }

  void drawWithoutCard(const FrameList& frame) {
    drawInMemory(frame, memory);
    int width = 0, height = 0;
    if (screen != nullptr) SDL_QueryTexture(screen, nullptr, nullptr, &width, &height);
    if (width != memory.width || height != memory.height) {
      SDL_DestroyTexture(screen);
      screen = SDL_CreateTexture(card->renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STREAMING,
                                 memory.width, memory.height);
    }
    SDL_UpdateTexture(screen, nullptr, memory.pixels.data(), memory.width * 4);
    SDL_RenderCopy(card->renderer, screen, nullptr, nullptr);
  }
};

Window::Window(const std::string& title, int width, int height) : parts_(new Parts) {
  decodesAhead = true;
  SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
  SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
  parts_->window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width,
                                    height, SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
  if (parts_->window == nullptr) throw std::runtime_error(std::string("no window: ") + SDL_GetError());
  parts_->card = std::make_shared<Card>();
  SDL_Renderer*& renderer = parts_->card->renderer;
  renderer = SDL_CreateRenderer(parts_->window, -1, SDL_RENDERER_ACCELERATED | SDL_RENDERER_TARGETTEXTURE);
  if (renderer == nullptr || SDL_SetRenderDrawBlendMode(renderer, multipliedBlend()) != 0) {
    parts_->inMemory = true;
    SDL_DestroyRenderer(renderer);
    renderer = SDL_CreateRenderer(parts_->window, -1, SDL_RENDERER_SOFTWARE);
    if (renderer == nullptr) throw std::runtime_error(std::string("nothing can draw: ") + SDL_GetError());
  }
}

Window::~Window() {
  decodesAhead = false;
  parts_->card.reset();
  SDL_DestroyWindow(parts_->window);
}

Vec2 Window::pixels() const {
  const SDL_Rect area = parts_->area();
  return {float(area.w), float(area.h)};
}

float Window::margin() const { return float(parts_->area().x); }

Vec2 Window::pixelsPerUnit() const {
  int width = 0, height = 0, unitsWide = 0, unitsHigh = 0;
  SDL_GetRendererOutputSize(parts_->card->renderer, &width, &height);
  SDL_GetWindowSize(parts_->window, &unitsWide, &unitsHigh);
  return {unitsWide == 0 ? 1 : float(width) / unitsWide, unitsHigh == 0 ? 1 : float(height) / unitsHigh};
}

void Window::forgetTextures() {
  // Textures remember the renderer that has them. With a new one, all of them are uploaded again.
  SDL_DestroyTexture(std::exchange(parts_->screen, nullptr));
  auto next = std::make_shared<Card>();
  std::swap(next->renderer, parts_->card->renderer);
  parts_->card = next;
}

bool Window::prepare(const FrameList& frame) {
  forgetUndrawn();
  const bool isComplete = parts_->inMemory || parts_->uploadNew(frame);
  int& patience = parts_->patience;
  if (isComplete) {
    patience = std::min(patience + 1, Parts::mostPatience);
    return true;
  }
  // Patience has an end, because in a scrolled list every frame brings new pictures, and would never be
  // shown.
  if (patience == 0) return true;
  --patience;
  return false;
}

void Window::show(const FrameList& frame) {
  draw(frame);
  SDL_RenderPresent(parts_->card->renderer);
}

void Window::draw(const FrameList& frame) {
  SDL_Renderer* renderer = parts_->card->renderer;
  SDL_SetRenderTarget(renderer, nullptr);
  SDL_SetRenderDrawColor(renderer, 0, 0, 0, 255);
  SDL_RenderClear(renderer);
  const SDL_Rect area = parts_->area();
  SDL_RenderSetViewport(renderer, &area);
  if (parts_->inMemory) return parts_->drawWithoutCard(frame);
  for (const Pass& pass : frame.passes) parts_->draw(frame, pass);
  SDL_SetRenderTarget(renderer, nullptr);
}

Picture Window::capture(const FrameList& frame) {
  draw(frame);  // drawn again, because the window needn't have kept what it showed
  if (parts_->inMemory) return parts_->memory;
  const Vec2 size = pixels();
  Picture picture{int(size.x), int(size.y), std::vector<uint32_t>(size_t(size.x) * size_t(size.y))};
  if (SDL_RenderReadPixels(parts_->card->renderer, nullptr, SDL_PIXELFORMAT_RGBA32, picture.pixels.data(),
                           picture.width * 4) != 0)
    return {};
  for (uint32_t& pixel : picture.pixels) pixel |= 0xff000000;
  return picture;
}

}  // namespace engine
