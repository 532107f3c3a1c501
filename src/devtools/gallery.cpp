#include "devtools/gallery.h"

#include <cstdio>
#include <pugixml.hpp>

#include "devtools/inspector.h"
#include "devtools/template_tools.h"
#include "engine/assets.h"
#include "engine/clip.h"
#include "engine/log.h"
#include "engine/switches.h"
#include "engine/text_parts.h"
#include "widgets/panel.h"
#include "widgets/root.h"

namespace devtools {

namespace {

using namespace engine;

// Places what is shown. UI gets a root and a camera of its own; other things, and templates that bring their
// own root, stand in the world.
class Stage {
 public:
  Ref<Object> show(const std::string& path) {
    const std::string full = templatePath(path);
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

void printTemplates() {
  for (const std::string& path : assets::list("", "xml")) {
    const auto text = assets::bytes(path, "xml").value_or(std::vector<uint8_t>());
    pugi::xml_document file;
    file.load_buffer(text.data(), text.size());
    const std::string_view kind = file.document_element().name();
    if (kind != "atlas" && kind != "clip") std::puts(path.c_str());
  }
}

// The templates of a list like "A,B". None when there is one that does not exist; the terminal then names it.
std::optional<std::vector<Ref<Object>>> showAll(const std::string& paths) {
  Stage stage;
  std::vector<Ref<Object>> shown;
  for (const std::string_view part : engine::filledParts(paths, ",")) {
    const std::string path(part);
    shown.push_back(stage.show(path));
    if (shown.back()) continue;
    std::fprintf(stderr, "there is no template %s\n", path.c_str());
    return {};
  }
  return shown;
}

}  // namespace

std::optional<int> openGallery(AppOptions& options) {
  const auto paths = takeValue(options.rest, "--show", "a template");
  const auto clip = takeValue(options.rest, "--clip", "a clip's name");
  const bool lists = takeSwitch(options.rest, "--list");
  const bool tellsMissing = takeSwitch(options.rest, "--missing");
  if (lists) printTemplates();
  if (!paths) {
    if (tellsMissing) assets::recordMissing(true);
    return lists ? std::optional(0) : std::nullopt;
  }

  options.title = *paths;
  const bool still = !options.shot.empty();
  App app(options);
  World world;
  assets::recordMissing(tellsMissing);
  startInspector();
  const auto shown = showAll(*paths);
  if (!shown) return 1;
  if (clip) {
    for (const auto& object : *shown)
      for (const auto& player : object->allInChildren<ClipPlayer>()) player->play(*clip);
  } else if (!still && !isInspecting()) {
    startFree(playAll(*shown), "gallery");
  }
  const int code = app.run(world);
  tellMissing();
  return code;
}

void tellMissing() {
  for (const std::string& one : assets::missing()) std::printf("missing: %s\n", one.c_str());
}

}  // namespace devtools
