#include "engine/app.h"

#include <SDL.h>
#include <gmock/gmock.h>
#include <unistd.h>

#include <filesystem>

#include "engine/composition.h"
#include "engine/decode_picture.h"
#include "engine/draw.h"
#include "engine/files.h"
#include "engine/input.h"
#include "engine/main_thread.h"
#include "engine/object.h"

namespace engine {
namespace {

AppOptions parse(std::vector<const char*> words) {
  words.insert(words.begin(), "program");
  return AppOptions::parse(int(words.size()), words.data());
}

TEST(App, OptionsAreReadAndTheRestIsLeft) {
  const AppOptions options = parse({"--show", "A", "--size", "640x360", "--frames", "3", "--headless"});
  EXPECT_EQ(options.width, 640);
  EXPECT_EQ(options.height, 360);
  EXPECT_EQ(options.frames, 3);
  EXPECT_TRUE(options.headless);
  EXPECT_THAT(options.rest, testing::ElementsAre("--show", "A"));
  for (const std::vector<const char*>& wrong : std::vector<std::vector<const char*>>{
           {"--size", "640"}, {"--size", "640x"}, {"--frames", "-1"}, {"--frames", "3x"}, {"--shot"}})
    EXPECT_THROW(parse(wrong), std::invalid_argument) << wrong.back();
}

// Turns the background green in the last frame.
struct Counter : Component {
  static constexpr int last = 5;
  int* frames = nullptr;
  void update() override {
    if (++*frames == last) object().get<Camera>()->background = {0, 1, 0, 1};
  }
};

TEST(App, APictureIsTakenAfterTheLastFrameWithoutADisplay) {
  const std::string path =
      (std::filesystem::temp_directory_path() / ("app_test_" + std::to_string(getpid()) + ".png")).string();
  int frames = 0;
  {
    App app(parse({"--shot", path.c_str(), "--size", "32x16", "--frames", "5", "--step", "0.25"}));
    World world;
    Camera& camera = Object::create("camera").add<Camera>();
    camera.clears = true;
    camera.background = {1, 0, 0, 1};
    camera.object().add<Counter>().frames = &frames;
    EXPECT_EQ(app.run(world), 0);
    EXPECT_DOUBLE_EQ(world.time.now, 1.25);
  }
  EXPECT_EQ(frames, Counter::last);
  const auto file = files::read(path);
  ASSERT_TRUE(file);
  const Picture picture = decodePicture(*file, gamePictures);
  EXPECT_EQ(picture.width, 32);
  EXPECT_THAT(picture.pixels, testing::Each(0xff00ff00));
  std::filesystem::remove(path);
}

// Holds the escape key down, and notes in which frames it counts as pressed.
struct HeldKey : Component {
  std::string* seen = nullptr;
  int sent = 0;
  void update() override {
    *seen += Input::get().pressed(Key::escape) ? 'x' : '.';
    SDL_Event event{};
    event.key = {.type = SDL_KEYDOWN, .repeat = static_cast<Uint8>(sent++ > 0)};
    event.key.keysym.sym = SDLK_ESCAPE;
    SDL_PushEvent(&event);
  }
};

TEST(App, AHeldKeyIsPressedOnceUnlessATextIsWritten) {
  for (const bool isWriting : {false, true}) {
    std::string seen;
    App app(parse({"--headless", "--frames", "5", "--step", "0.1"}));
    World world;
    Input::get().askForText(isWriting);
    Object::create("keyboard").add<HeldKey>().seen = &seen;
    app.run(world);
    EXPECT_EQ(seen, isWriting ? ".xxxx" : ".x...");
    Input::get().askForText(false);
    Input::get().hold(Key::escape, false);
  }
}

// Notes what is being composed in each frame, and takes it in the third.
struct Composer : Component {
  std::vector<std::string>* seen = nullptr;
  void update() override {
    seen->push_back(Composition::get().text());
    if (seen->size() == 3) Composition::get().take();
    if (seen->size() == 5) return;  // the app ends before it could free another text
    SDL_Event event{};
    if (seen->size() == 1) {
      event.edit = {.type = SDL_TEXTEDITING, .text = "ㄱ"};
    } else {
      event.editExt = {.type = SDL_TEXTEDITING_EXT, .text = SDL_strdup("가")};
    }
    SDL_PushEvent(&event);
  }
};

TEST(App, AnInputMethodForgetsWhatWasTaken) {
  SDL_version version;
  SDL_GetVersion(&version);
  if (version.patch >= 50) GTEST_SKIP() << "SDL 3 in SDL 2's place takes such events only from the system";
  std::vector<std::string> seen;
  App app(parse({"--headless", "--frames", "5", "--step", "0.1"}));
  World world;
  Input::get().askForText(true);
  Object::create("keyboard").add<Composer>().seen = &seen;
  app.run(world);
  EXPECT_THAT(seen, testing::ElementsAre("", "ㄱ", "가", "", "가"));
  Input::get().askForText(false);
  Composition::get().set({});
}

struct InAHurry : Component {
  std::function<void()> hurry;
  void update() override { hurry(); }
};

TEST(App, AFrameComesAtOnceWhenThereIsSomethingToDo) {
  int ends[2];
  ASSERT_EQ(pipe(ends), 0);
  ASSERT_EQ(write(ends[1], "x", 1), 1);
  const std::function<void()> reasons[] = {[] { App::hurry(); }, [&] { App::hurryFor({ends[0]}); },
                                           [] { onMainThread([] {}); }};
  App::setFrameRate(1);
  for (const auto& reason : reasons) {
    App app(parse({"--headless", "--frames", "200"}));
    World world;
    Object::create("busy").add<InAHurry>().hurry = reason;
    const auto begun = std::chrono::steady_clock::now();
    app.run(world);
    EXPECT_LT(std::chrono::steady_clock::now() - begun, std::chrono::seconds(100));
  }
  for (const int end : ends) close(end);
}

}  // namespace
}  // namespace engine
