// Players see what the graphics card draws, and tests what is drawn in memory. Both have to be the same picture.
#include "engine/window.h"

#include <SDL.h>

#include "engine/raster.h"
#include "testing/playing.h"

extern "C" [[gnu::weak]] void __lsan_disable();  // only sanitized builds have it

namespace {

// A window without a display. Mesa plays its graphics card.
struct HiddenWindow {
  HiddenWindow() {
    // Also where SDL_VIDEODRIVER names another one.
    SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) throw std::runtime_error(SDL_GetError());
    window.emplace("test", engine::Screen::width(), engine::Screen::height());
  }
  ~HiddenWindow() {
    window.reset();
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    SDL_ResetHint(SDL_HINT_VIDEODRIVER);
  }
  static bool hasCard() {
    SDL_RendererInfo info{};
    SDL_GetRendererInfo(SDL_GetRenderer(SDL_GL_GetCurrentWindow()), &info);
    return (info.flags & SDL_RENDERER_ACCELERATED) != 0;
  }
  std::optional<engine::Window> window;
};

struct DrawnByACard : Playing {
  // How many of the screen's pixels an eye could tell from those that tests see.
  static size_t differing(engine::Window& window) {
    constexpr int unseen = 8;
    engine::FrameList frame;
    engine::recordFrame(frame);
    engine::Picture expected;
    engine::drawInMemory(frame, expected);
    const engine::Picture drawn = window.capture(frame);
    if (drawn.pixels.size() != expected.pixels.size()) return expected.pixels.size();
    const auto differs = [](uint32_t a, uint32_t b) {
      return std::ranges::any_of(std::array{0, 8, 16}, [&](int shift) {
        return std::abs(int(a >> shift & 255) - int(b >> shift & 255)) > unseen;
      });
    };
    size_t count = 0;
    for (size_t i = 0; i < drawn.pixels.size(); ++i) count += differs(drawn.pixels[i], expected.pixels[i]);
    return count;
  }
};

TEST_F(DrawnByACard, ScreensLookAsTestsSeeThem) {
  if (__lsan_disable != nullptr) GTEST_SKIP() << "Mesa never frees some of its memory";
  constexpr size_t atEdges = 200;  // of triangles, where rounding decides whose pixel it is
  HiddenWindow hidden;
  ASSERT_TRUE(hidden.hasCard());
  EXPECT_LT(differing(*hidden.window), atEdges);
  for (const int32_t screen : {SCENE_SHOP, SCENE_CHARACTER, SCENE_GUILD_AGIT}) {
    go(screen);
    pass(1);
    EXPECT_LT(differing(*hidden.window), atEdges) << "scene " << screen;
  }
}

}  // namespace
