#include "testing/watching.h"

#include <SDL.h>

#include "engine/memory.h"
#include "engine/window.h"

namespace watching {

namespace {

struct View {
  View() {
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) throw std::runtime_error(SDL_GetError());
    window = std::make_unique<engine::Window>("Test", engine::Screen::width(), engine::Screen::height());
    engine::Screen::setCapture([this] { return window->capture(shown); });
  }
  std::unique_ptr<engine::Window> window;
  engine::FrameList frame, shown;
};

// Before any thread begins, as the game does.
const bool isWanted = [] {
  const bool is = std::getenv("PAVLEK_WINDOW") != nullptr;
  if (is) engine::reserveMemory(128);
  return is;
}();

}  // namespace

void afterFrame() {
  if (!isWanted) return;
  // Drawing takes far longer than the rest, so most frames are left out.
  constexpr int framesForEach = 8;
  static int frames = 0;
  if (++frames % framesForEach != 0) return;
  static View& view = *new View;  // outlives whatever holds a texture
  SDL_PumpEvents();
  recordFrame(view.frame);
  if (view.frame == view.shown || !view.window->prepare(view.frame)) return;
  view.window->show(view.frame);
  std::swap(view.frame, view.shown);
}

}  // namespace watching
