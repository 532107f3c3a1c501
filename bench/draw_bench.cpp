/*
 * Measures the engine's sprite drawing in stages: recording a frame, painting it in memory,
 * showing it in a window, and handing new pictures to that window. Each benchmark sets up a Crowd;
 * recordFrame turns the current world into a FrameList, which then goes to drawInMemory,
 * Window::show or Window::prepare. The windowed ones start SDL first and quit it only after the
 * window and the sprites are gone.
 */
#include <SDL.h>
#include <benchmark/benchmark.h>

#include <thread>

#include "engine/frame_list.h"
#include "engine/memory.h"
#include "engine/object.h"
#include "engine/raster.h"
#include "engine/texture_parts.h"
#include "engine/window.h"
#include "engine/world.h"

namespace {

using namespace engine;

struct Dot : Drawable {
  TexturePtr texture;
  DrawOrder order() const override { return {}; }
  void draw(Canvas& canvas) override {
    Shape shape;
    // The square reaches from -0.16 to 0.16 on both axes, so a turned sprite turns about its own
    // middle.
    shape.quad(object().toWorld(), {-0.16f, -0.16f, 0.32f, 0.32f}, {0, 0, 1, 1}, {1, 1, 1, 0.8f});
    canvas.shape({texture}, shape);
  }
};

// 2,000 half-clear sprites of 32 x 32 pixels, every other one turned, on 1280 x 720.
struct Crowd {
  // Declared first: it exists before the constructor creates objects, and it outlives the
  // references in dots.
  World world;
  std::vector<Ref<Dot>> dots;
  Crowd() {
    Object::create("camera").add<Camera>();
    // Pixels start as 0 and stay so outside the disc. Inside, x * 8 fills the lowest byte and y <<
    // 11 puts y * 8 into the next one: x = 30 gives 240, so neither spills over.
    Picture picture{32, 32, std::vector<uint32_t>(32 * 32)};
    for (int y = 0; y < 32; ++y)
      for (int x = 0; x < 32; ++x)
        if (std::hypot(x - 15.5f, y - 15.5f) < 15.5f)
          picture.pixels[y * 32 + x] = 0xff000000 | x * 8 | y << 11;
    const TexturePtr texture = Texture::make(picture);
    for (int i = 0; i < 2000; ++i) {
      Object& object = Object::create("dot");
      // Dot 100 gets 3700 % 1200 = 100 and 9100 % 650 = 0, which puts it at (-5, -3.25).
      object.setPosition({float(i * 37 % 1200 - 600) / 100, float(i * 91 % 650 - 325) / 100});
      if (i % 2 == 1) object.setAngles({0, 0, float(i)});
      dots.push_back(object.add<Dot>());
      dots.back()->texture = texture;
    }
  }
};

// Machines are noisy: the minimum of several runs counts.
void best(benchmark::internal::Benchmark* one) {
  one->Unit(benchmark::kMillisecond)
      ->UseRealTime()
      ->Repetitions(8)
      ->ReportAggregatesOnly()
      ->ComputeStatistics("min",
                          [](const std::vector<double>& all) { return *std::ranges::min_element(all); });
}

void recordSprites(benchmark::State& state) {
  Crowd crowd;
  FrameList frame;
  for (auto _ : state) recordFrame(frame);
}
BENCHMARK(recordSprites)->Apply(best);

void drawSpritesInMemory(benchmark::State& state) {
  Crowd crowd;
  FrameList frame;
  Picture screen;
  for (auto _ : state) {
    recordFrame(frame);
    drawInMemory(frame, screen);
  }
}
BENCHMARK(drawSpritesInMemory)->Apply(best);

void showInWindow(benchmark::State& state, bool sprites) {
  if (SDL_Init(SDL_INIT_VIDEO) != 0) return state.SkipWithError("no display");
  {
    Crowd crowd;
    // Destroyed at the end of this block, while SDL is still running.
    Window window("bench", 1280, 720);
    FrameList frame;
    for (auto _ : state) {
      if (sprites) recordFrame(frame);
      window.show(frame);
    }
  }
  SDL_Quit();
}
BENCHMARK_CAPTURE(showInWindow, sprites, true)->Apply(best);
BENCHMARK_CAPTURE(showInWindow, nothing, false)->Apply(best);  // what the display itself takes

// Counts only the time in which the calling thread runs, so sleeping and the work of other threads
// are left out.
double processorSeconds() {
  timespec now{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
  return double(now.tv_sec) + double(now.tv_nsec) / 1e9;
}

// 40 pictures of 1 MB that the window has never seen: the most that one frame does for them. The reference
// takes them all at once, and draws them.
void showANewScreen(benchmark::State& state, bool isPrepared) {
  reserveMemory(256);  // as the game does
  if (SDL_Init(SDL_INIT_VIDEO) != 0) return state.SkipWithError("no display");
  {
    Crowd crowd;
    Picture picture{512, 512, std::vector<uint32_t>(512 * 512)};
    // The odd factor gives every pixel a different value, which leaves PNG little to compress.
    for (size_t i = 0; i < picture.pixels.size(); ++i) picture.pixels[i] = uint32_t(i * 2654435761u);
    const std::vector<uint8_t> png = picture.encodePng();
    Window window("bench", 1280, 720);
    for (auto _ : state) {
      // New textures in each pass, for the first 40 of the 2,000 dots; the rest keep the shared
      // one.
      for (size_t i = 0; i < 40; ++i) crowd.dots[i]->texture = decodedLater(png, [png] { return png; }, {});
      FrameList frame;
      recordFrame(frame);
      double longest = 0;
      // With prepare, one frame may take several steps, until it returns true. The longest step
      // counts, not the sum: steps of 2, 5 and 3 ms give 5 ms.
      for (bool isComplete = false; !isComplete;) {
        const double before = processorSeconds();
        if (isPrepared) {
          isComplete = window.prepare(frame);
        } else {
          window.show(frame);
          isComplete = true;
        }
        longest = std::max(longest, processorSeconds() - before);
        std::this_thread::sleep_for(std::chrono::milliseconds(16));
      }
      state.SetIterationTime(longest);
    }
  }
  SDL_Quit();
}
void once(benchmark::internal::Benchmark* one) {
  one->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(1)->Repetitions(3);
}
BENCHMARK_CAPTURE(showANewScreen, prepared, true)->Apply(once);
BENCHMARK_CAPTURE(showANewScreen, atOnce, false)->Apply(once);

}  // namespace
