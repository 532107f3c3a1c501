#include "ui/main_camera.h"

#include "engine/object.h"
#include "ui/click_sounds.h"

engine::Camera& addMainCamera() {
  auto& camera = engine::Object::create("Main Camera").add<engine::Camera>();
  camera.object().setPosition({0, 0, -500});
  camera.clears = true;
  camera.layers = uint64_t(1) << engine::layerByName("Default");
  camera.object().add<ClickSounds>();
  return camera;
}
