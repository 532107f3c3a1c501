// The program around the world: window, input, the frames one after another, and leaving.
//
//   engine::App app(engine::AppOptions::parse(argc, argv));
//   engine::World world;
//   world.loadScene("scene_splash");
//   return app.run(world);
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/world.h"

namespace engine {

struct AppOptions {
  std::string title = "pavlek";
  int width = 1280, height = 720;
  bool headless = false;  // neither window nor display
  int frames = 0;         // leave after so many; 0: never
  double step = 0;        // seconds that each frame lasts for the world; 0: as long as it really takes
  std::string shot;       // a PNG of the last frame; implies headless, and by default 60 frames of 1/30 s
  int every = 0;          // also numbered PNGs of the first frame and of each so many after it; 0: none

  // --headless, --size 1280x720, --frames N, --step SECONDS, --shot FILE.png, --every N; what it does not
  // know stays in `rest`. Throws std::invalid_argument with a text for the user.
  static AppOptions parse(int argc, const char* const* argv);
  std::vector<std::string> rest;
};

class App {
 public:
  explicit App(AppOptions options = {});
  ~App();

  // Frames until somebody quits. Returns the program's exit code.
  int run(World& world);

  // Pictures a second at most; 30 until somebody asks for another number. Frames come faster while something
  // hurries.
  static void setFrameRate(int frames);
  // The pause before the next frame is left out, or ends as soon as one of these sockets has something to
  // read.
  static void hurry();
  static void hurryFor(std::vector<int> sockets);

 private:
  struct Parts;
  std::unique_ptr<Parts> parts_;
};

}  // namespace engine
