#include "engine/app.h"

#include <SDL.h>
#include <poll.h>

#include <filesystem>

#include "engine/audio_device.h"
#include "engine/composition.h"
#include "engine/files.h"
#include "engine/frame_list.h"
#include "engine/input.h"
#include "engine/lasting_clock.h"
#include "engine/log.h"
#include "engine/main_thread.h"
#include "engine/memory.h"
#include "engine/numbers.h"
#include "engine/settings.h"
#include "engine/window.h"

namespace engine {

namespace {

int framesPerSecond = 30;
bool hurries = false;
std::vector<int> awaited;
constexpr double secondsBetweenSaves = 10;
// How much memory is reserved before the first frame. None of it is wasted, because the lobby needs more.
constexpr int megabytesAhead = 128;

using Clock = LastingClock;
double since(Clock::time_point start) { return std::chrono::duration<double>(Clock::now() - start).count(); }

void pauseUntil(Clock::time_point due) {
  using namespace std::chrono;
  const auto left = std::exchange(hurries, false) ? 0ns : std::max<nanoseconds>(due - Clock::now(), 0ns);
  const timespec time{left / 1s, (left % 1s).count()};
  std::vector<pollfd> sockets{{handOverDescriptor(), POLLIN, 0}};
  for (const int socket : std::exchange(awaited, {})) sockets.push_back({socket, POLLIN, 0});
  ppoll(sockets.data(), sockets.size(), &time, nullptr);
}

Key keyOf(SDL_Keycode code) {
  switch (code) {
    case SDLK_ESCAPE:
    case SDLK_AC_BACK:
      return Key::escape;
    case SDLK_RETURN:
    case SDLK_KP_ENTER:
      return Key::enter;
    case SDLK_SPACE:
      return Key::space;
    case SDLK_TAB:
      return Key::tab;
    case SDLK_BACKSPACE:
      return Key::backspace;
    case SDLK_LEFT:
      return Key::left;
    case SDLK_RIGHT:
      return Key::right;
    case SDLK_UP:
      return Key::up;
    case SDLK_DOWN:
      return Key::down;
    case SDLK_HOME:
      return Key::home;
    case SDLK_END:
      return Key::end;
    case SDLK_DELETE:
      return Key::remove;
    default:
      if (code >= SDLK_F1 && code <= SDLK_F12) return Key(int(Key::f1) + (code - SDLK_F1));
      return Key::none;
  }
}

}  // namespace

AppOptions AppOptions::parse(int argc, const char* const* argv) {
  AppOptions options;
  const auto number = [](const std::string& option, std::string_view text, auto& value) {
    const auto read = toNumber<std::decay_t<decltype(value)>>(text);
    if (!read || *read <= 0)
      throw std::invalid_argument(option + " needs a number above 0, not \"" + std::string(text) + '"');
    value = *read;
  };
  for (int i = 1; i < argc; ++i) {
    const std::string option = argv[i];
    const auto value = [&]() -> std::string_view {
      if (i + 1 == argc || std::string_view(argv[i + 1]).starts_with("--"))
        throw std::invalid_argument(option + " needs a value");
      return argv[++i];
    };
    if (option == "--headless") {
      options.headless = true;
    } else if (option == "--frames") {
      number(option, value(), options.frames);
    } else if (option == "--step") {
      number(option, value(), options.step);
    } else if (option == "--shot") {
      options.shot = value();
    } else if (option == "--every") {
      number(option, value(), options.every);
    } else if (option == "--size") {
      const std::string_view size = value();
      const size_t cross = std::min(size.find('x'), size.size());
      number(option, size.substr(0, cross), options.width);
      number(option, size.substr(std::min(cross + 1, size.size())), options.height);
    } else {
      options.rest.push_back(option);
    }
  }
  if (options.every > 0 && options.shot.empty()) throw std::invalid_argument("--every goes with --shot");
  if (!options.shot.empty()) {
    options.headless = true;
    if (options.frames == 0) options.frames = 60;
    if (options.step == 0) options.step = 1.0 / 30;
  }
  return options;
}

struct App::Parts {
  AppOptions options;
  std::unique_ptr<Window> window;
  std::unique_ptr<AudioDevice> audio;
  FrameList frame, shown;
  bool stale = true;  // the window has to be drawn although nothing changed
  bool hidden = false;
  // Whether the screen is to be drawn now: it keeps to the frame rate, also while `hurry` makes frames come
  // faster.
  bool isDue = true;
  bool typing = false;
  float drawSeconds = 0;
  // The id of each finger, plus 1, by the number that the game gives it. 0 for a free number.
  std::vector<SDL_FingerID> fingers;

  int fingerNumber(SDL_FingerID id) {
    auto known = std::find(fingers.begin(), fingers.end(), id + 1);
    if (known == fingers.end()) known = std::find(fingers.begin(), fingers.end(), 0);
    if (known == fingers.end()) known = fingers.insert(known, 0);
    *known = id + 1;
    return int(known - fingers.begin());
  }
  void takeEvents(World& world);
  void handle(const SDL_Event& event, World& world);
  void handleWindow(const SDL_WindowEvent& event, World& world);
  void handleFinger(const SDL_TouchFingerEvent& event);
  void fitScreen();
  void draw();
  Clock::time_point dueAfter(Clock::time_point due) const;
  Vec2 fromWindow(float x, float y) const {
    const Vec2 scale = window->pixelsPerUnit();
    return {x * scale.x - window->margin(), Screen::height() - y * scale.y};
  }
};

App::App(AppOptions options) : parts_(new Parts) {
  parts_->options = std::move(options);
  const AppOptions& own = parts_->options;
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
  SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
  SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");  // otherwise long compositions are cut
  // Without a window, events still tell when the system wants the program to end.
  if (SDL_Init(own.headless ? SDL_INIT_EVENTS : SDL_INIT_EVENTS | SDL_INIT_VIDEO) != 0)
    throw std::runtime_error(std::string("no window: ") + SDL_GetError());
  Screen::resize(Window::widthUsed(own.width, own.height), own.height);
  if (own.headless) return;
  // Without a display SDL takes a driver that shows nothing.
  const std::string_view driver = SDL_GetCurrentVideoDriver();
  if (SDL_GetHint(SDL_HINT_VIDEODRIVER) == nullptr &&
      (driver == "offscreen" || driver == "dummy" || driver == "evdev"))
    throw std::runtime_error("There is no display to open a window on. --headless and --shot need none.");
  reserveMemory(megabytesAhead);
  parts_->window = std::make_unique<Window>(own.title, own.width, own.height);
  parts_->audio = std::make_unique<AudioDevice>();
  parts_->fitScreen();
  SDL_StopTextInput();
  Screen::setCapture([parts = parts_.get()] { return parts->window->capture(parts->shown); });
}

App::~App() {
  Screen::setCapture({});
  parts_->frame.clear();
  parts_->shown.clear();
  parts_->audio.reset();
  parts_->window.reset();
  SDL_QuitSubSystem(parts_->options.headless ? SDL_INIT_EVENTS : SDL_INIT_EVENTS | SDL_INIT_VIDEO);
}

void App::setFrameRate(int frames) { framesPerSecond = std::max(frames, 1); }
void App::hurry() { hurries = true; }
void App::hurryFor(std::vector<int> sockets) { awaited = std::move(sockets); }

void App::Parts::fitScreen() {
  const Vec2 size = window->pixels();
  if (size.x >= 1 && size.y >= 1) Screen::resize(int(size.x), int(size.y));
  stale = true;
}

void App::Parts::takeEvents(World& world) {
  SDL_Event event;
  while (SDL_PollEvent(&event) != 0) handle(event, world);
  // An input method forgets what it composes when the typing stops, be it for one frame.
  const bool isTaken = Composition::get().forgetTaken();
  if ((Input::get().wantsText() && !isTaken) == typing) return;
  typing = !typing;
  if (typing) return SDL_StartTextInput();
  SDL_StopTextInput();
  Composition::get().set({});
}

void App::Parts::handle(const SDL_Event& event, World& world) {
  Input& input = Input::get();
  switch (event.type) {
    case SDL_QUIT:
    case SDL_APP_TERMINATING:
      world.requestQuit();
      break;
    case SDL_APP_WILLENTERBACKGROUND:
      hidden = true;
      world.pause(true);
      settings::save();
      break;
    case SDL_APP_DIDENTERFOREGROUND:
      hidden = false;
      stale = true;
      world.pause(false);
      break;
    case SDL_RENDER_TARGETS_RESET:
    case SDL_RENDER_DEVICE_RESET:
      window->forgetTextures();
      stale = true;
      break;
    case SDL_WINDOWEVENT:
      handleWindow(event.window, world);
      break;
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP:
      handleFinger(event.tfinger);
      break;
    case SDL_MOUSEMOTION:
      input.movePointer(fromWindow(event.motion.x, event.motion.y));
      break;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP: {
      input.movePointer(fromWindow(event.button.x, event.button.y));
      const int button = event.button.button;
      const int number = button == SDL_BUTTON_LEFT ? 0 : button == SDL_BUTTON_RIGHT ? 1 : 2;
      if (button <= SDL_BUTTON_RIGHT) input.button(number, event.type == SDL_MOUSEBUTTONDOWN);
      break;
    }
    case SDL_MOUSEWHEEL:
      input.scroll({event.wheel.preciseX, event.wheel.preciseY});
      break;
    case SDL_KEYUP:
      input.hold(keyOf(event.key.keysym.sym), false);
      break;
    case SDL_KEYDOWN:
      // The system sends a held key again and again. Only who writes a text wants that: the back key would
      // close one window after the other.
      if (event.key.repeat != 0 && !input.wantsText()) break;
      input.hold(keyOf(event.key.keysym.sym), true);
      if (const Key key = keyOf(event.key.keysym.sym); key != Key::none)
        input.press(key);
      else if (const int code = event.key.keysym.sym;
               (code >= 'a' && code <= 'z') || (code >= '0' && code <= '9'))
        input.press(char(code));
      break;
    case SDL_TEXTINPUT:
      input.type(event.text.text);
      if (Composition::get().text() == event.text.text) Composition::get().set({});
      break;
    case SDL_TEXTEDITING:
      Composition::get().set(event.edit.text);
      break;
    case SDL_TEXTEDITING_EXT:
      Composition::get().set(event.editExt.text);
      SDL_free(event.editExt.text);
      break;
  }
}

void App::Parts::handleWindow(const SDL_WindowEvent& event, World& world) {
  switch (event.event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED:
      fitScreen();
      break;
    case SDL_WINDOWEVENT_EXPOSED:
    case SDL_WINDOWEVENT_RESTORED:
      hidden = false;
      stale = true;
      break;
    case SDL_WINDOWEVENT_MINIMIZED:  // the game goes on: its servers would not wait
      hidden = true;
      break;
    case SDL_WINDOWEVENT_FOCUS_GAINED:
      world.focus(true);
      break;
    case SDL_WINDOWEVENT_FOCUS_LOST:
      Input::get().cancelTouches();
      world.focus(false);
      break;
  }
}

void App::Parts::handleFinger(const SDL_TouchFingerEvent& event) {
  const float margin = window ? window->margin() : 0;
  const Vec2 place{event.x * (Screen::width() + 2 * margin) - margin, (1 - event.y) * Screen::height()};
  const int id = fingerNumber(event.fingerId);
  TouchPhase phase = TouchPhase::moved;
  if (event.type == SDL_FINGERDOWN) phase = TouchPhase::began;
  if (event.type == SDL_FINGERUP) {
    phase = TouchPhase::ended;
    fingers[id] = 0;
  }
  Input::get().touch(id, place, phase);
}

void App::Parts::draw() {
  const auto start = Clock::now();
  if (!hidden && isDue) {
    recordFrame(frame);
    if ((stale || !(frame == shown)) && window->prepare(frame)) {
      window->show(frame);
      std::swap(frame, shown);
      stale = false;
    }
  }
  drawSeconds = since(start);
}

// The time at which the screen is drawn next. While something hurries, drawing gets at most half of the time,
// however long it takes.
Clock::time_point App::Parts::dueAfter(Clock::time_point due) const {
  const std::chrono::duration<double> left(hurries ? drawSeconds : 0);
  return std::max(due + std::chrono::nanoseconds(1'000'000'000 / framesPerSecond),
                  Clock::now() + std::chrono::duration_cast<Clock::duration>(left));
}

namespace {

bool writeShot(const std::string& file) {
  std::string problem;
  if (files::write(file, Screen::draw().encodePng(), &problem)) return true;
  logError("no picture written: " + problem);
  return false;
}

// "turn.png" becomes "turn-00120.png".
std::string numbered(const std::string& file, int frame) {
  const size_t end = file.size() - std::filesystem::path(file).extension().string().size();
  std::string digits = std::to_string(frame);
  digits.insert(0, 5 - std::min<size_t>(5, digits.size()), '0');
  return file.substr(0, end) + '-' + digits + file.substr(end);
}

}  // namespace

int App::run(World& world) {
  Parts& own = *parts_;
  if (own.window) world.on(Phase::draw, [&own] { own.draw(); });
  world.longestFrame = 1.0 / 3;
  auto begun = Clock::now();
  auto due = begun, saved = begun;
  for (int count = 0; !world.quitting(); ++count) {
    if (own.options.frames != 0 && count == own.options.frames) break;
    own.takeEvents(world);
    if (world.quitting()) break;

    const double passed = since(begun);
    begun = Clock::now();
    own.isDue = begun >= due;
    world.frame(own.options.step > 0 ? own.options.step : passed);
    Input::get().endFrame();
    if (own.options.every > 0 && count % own.options.every == 0) writeShot(numbered(own.options.shot, count));

    if (since(saved) > secondsBetweenSaves) {
      settings::save();
      saved = Clock::now();
    }
    if (own.options.headless && own.options.step > 0) continue;  // nobody watches
    if (own.isDue) due = own.dueAfter(due);
    pauseUntil(due);
  }
  settings::save();
  return own.options.shot.empty() || writeShot(own.options.shot) ? 0 : 1;
}

}  // namespace engine
