// "scene_bridge": what stands between two scenes while the next one is prepared. The loading screen covers it.
#include "app/game_global.h"
#include "engine/world.h"
#include "ui/main_camera.h"

namespace {

void bridge() {
  addMainCamera();
  global().LeaveBridge();
}
const engine::Scene bridgeScene{"scene_bridge", bridge};

}  // namespace
