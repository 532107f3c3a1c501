#include <SDL.h>
#include <benchmark/benchmark.h>

#include "engine/frame_list.h"
#include "engine/object.h"
#include "engine/raster.h"
#include "engine/window.h"
#include "engine/world.h"

namespace {

using namespace engine;

struct Dot : Drawable {
  TexturePtr texture;
  DrawOrder order() const override { return {}; }
  void draw(Canvas& canvas) override {
    Shape shape;
    shape.quad(object().toWorld(), {-0.16f, -0.16f, 0.32f, 0.32f}, {0, 0, 1, 1}, {1, 1, 1, 0.8f});
    canvas.shape({texture}, shape);
  }
};

// 2,000 half-clear sprites of 32 x 32 pixels, every other one turned, on 1280 x 720.
struct Crowd {
  World world;
  std::vector<Ref<Dot>> dots;
  Crowd() {
    Object::create("camera").add<Camera>();
    Picture picture{32, 32, std::vector<uint32_t>(32 * 32)};
    for (int y = 0; y < 32; ++y)
      for (int x = 0; x < 32; ++x)
        if (std::hypot(x - 15.5f, y - 15.5f) < 15.5f)
          picture.pixels[y * 32 + x] = 0xff000000 | x * 8 | y << 11;
    const TexturePtr texture = Texture::make(picture);
    for (int i = 0; i < 2000; ++i) {
      Object& object = Object::create("dot");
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

}  // namespace
