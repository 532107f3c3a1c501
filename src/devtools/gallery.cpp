#include "devtools/gallery.h"

#include <cstdio>

#include "engine/assets.h"
#include "engine/clip.h"
#include "engine/log.h"
#include "widgets/panel.h"
#include "widgets/root.h"

namespace devtools {

namespace {

using namespace engine;

std::string option(std::vector<std::string>& words, std::string_view name, bool hasValue) {
  const auto found = std::find(words.begin(), words.end(), name);
  if (found == words.end()) return {};
  const auto end = found + (hasValue && found + 1 != words.end() ? 2 : 1);
  const std::string value = *(end - 1);
  words.erase(found, end);
  return value;
}

// UI stands below a root and before a camera of its own, everything else in the world.
Object& stage(bool forUi) {
  Object& eye = Object::create("Camera");
  eye.setPosition({0, 0, -500});
  auto& camera = eye.add<Camera>();
  camera.clears = true;
  camera.background = Color::hex(0x7db7e8ff);
  if (!forUi) return Object::create("Stage");
  camera.size = 1;
  Object& root = Object::create("UIRoot");
  root.add<widget::Root>();
  root.add<widget::Panel>();
  return root;
}

Routine playAll(Ref<Object> shown) {
  std::vector<std::pair<Ref<ClipPlayer>, std::string>> clips;
  for (const auto& player : shown->allInChildren<ClipPlayer>(true))
    for (const auto& state : player->states()) clips.emplace_back(player, state->name);
  while (!clips.empty()) {
    for (const auto& [player, name] : clips) {
      log(player->object().path() + ": " + name);
      co_await player->run(name);
      co_await seconds(0.7);
    }
  }
}

}  // namespace

std::optional<int> openGallery(AppOptions options) {
  const std::string path = option(options.rest, "--show", true);
  const bool list = !option(options.rest, "--list", false).empty();
  const bool missing = !option(options.rest, "--missing", false).empty();
  if (list)
    for (const char* folder : {"Prefab", "Effect", "Dice"})
      for (const std::string& one : assets::list(folder, "xml")) std::puts(one.c_str());
  if (path.empty()) {
    if (missing) assets::recordMissing(true);
    return list ? std::optional(0) : std::nullopt;
  }

  options.title = path;
  const bool still = !options.shot.empty();
  App app(options);
  World world;
  assets::recordMissing(missing);
  const std::string full = assets::hasTemplate(path) ? path : "Prefab/" + path;
  Object& world3 = stage(false);
  Ref<Object> shown = assets::instantiate(full, &world3);
  if (!shown) {
    std::fprintf(stderr, "there is no template %s\n", path.c_str());
    return 1;
  }
  if (shown->inChildren<widget::Widget>(true) || shown->inChildren<widget::Panel>(true)) {
    shown->destroyNow();
    world.find("Camera")->destroyNow();
    shown = assets::instantiate(full, &stage(true));
  }
  if (!still) startFree(playAll(shown), "gallery");
  const int code = app.run(world);
  for (const std::string& one : assets::missing()) std::printf("missing: %s\n", one.c_str());
  return code;
}

}  // namespace devtools
