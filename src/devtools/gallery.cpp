#include "devtools/gallery.h"

#include <cstdio>
#include <sstream>

#include "devtools/inspector.h"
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

// UI stands below a root, before a camera of its own; the rest, and what brings its own root, in the world.
class Stage {
 public:
  Ref<Object> show(const std::string& path) {
    const std::string full = assets::exists(path, "xml") ? path : "Prefab/" + path;
    Ref<Object> shown = assets::instantiate(full, world_.get());
    if (!shown || shown->inChildren<widget::Root>(true) ||
        !(shown->inChildren<widget::Widget>(true) || shown->inChildren<widget::Panel>(true)))
      return shown;
    shown->destroyNow();
    if (!ui_) {
      const int layer = layerByName("UI");
      ui_ = Object::create("UIRoot");
      ui_->setLayer(layer);
      ui_->add<widget::Root>();
      ui_->add<widget::Panel>();
      auto& camera = Object::create("UICamera").add<Camera>();
      camera.object().setPosition({0, 0, -500});
      camera.size = 1;
      camera.depth = 1;
      camera.layers = uint64_t(1) << layer;
    }
    return assets::instantiate(full, ui_.get());
  }

  Stage() {
    auto& camera = Object::create("Camera").add<Camera>();
    camera.object().setPosition({0, 0, -500});
    camera.clears = true;
    camera.background = Color::hex(0x7db7e8ff);
    camera.layers = ~(uint64_t(1) << layerByName("UI"));
  }

 private:
  Ref<Object> world_{Object::create("World")}, ui_;
};

Routine playAll(std::vector<Ref<Object>> all) {
  std::vector<std::pair<Ref<ClipPlayer>, std::string>> clips;
  for (const auto& shown : all)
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

std::optional<int> openGallery(AppOptions& options) {
  const std::string path = option(options.rest, "--show", true);
  const std::string clip = option(options.rest, "--clip", true);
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
  startInspector();
  Stage stage;
  std::vector<Ref<Object>> shown;
  std::istringstream paths(path);
  for (std::string one; std::getline(paths, one, ',');) {
    shown.push_back(stage.show(one));
    if (shown.back()) continue;
    std::fprintf(stderr, "there is no template %s\n", one.c_str());
    return 1;
  }
  if (!clip.empty()) {
    for (const auto& object : shown)
      for (const auto& player : object->allInChildren<ClipPlayer>()) player->play(clip);
  } else if (!still && !isInspecting()) {
    startFree(playAll(shown), "gallery");
  }
  const int code = app.run(world);
  tellMissing();
  return code;
}

void tellMissing() {
  for (const std::string& one : assets::missing()) std::printf("missing: %s\n", one.c_str());
}

}  // namespace devtools
