#include "ui/main_camera.h"

#include "engine/object.h"
#include "ui/click_sounds.h"
#include "widgets/event_camera.h"

namespace {

engine::Camera& addCamera(std::string_view name, std::string_view layer, float depth, float size) {
  auto& camera = engine::Object::create(name).add<engine::Camera>();
  camera.object().setPosition({0, 0, -500});
  camera.layers = uint64_t(1) << engine::layerByName(layer);
  camera.depth = depth;
  camera.size = size;
  return camera;
}

}  // namespace

engine::Camera& addMainCamera() {
  auto& camera = engine::Object::create("Main Camera").add<engine::Camera>();
  camera.object().setPosition({0, 0, -500});
  camera.clears = true;
  camera.layers = uint64_t(1) << engine::layerByName("Default");
  camera.object().add<ClickSounds>();
  return camera;
}

void addDiceAndUiCameras() {
  addCamera("DiceCamera", "Dice", 5, 1.8f);
  addCamera("UICamera", "UI", 10, 1).object().add<widget::EventCamera>();
}
