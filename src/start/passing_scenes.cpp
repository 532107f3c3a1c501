// The engine's scenes that only lead on.
#include "app/game_global.h"
#include "engine/world.h"
#include "ui/main_camera.h"

namespace {

// The loading screen hides it.
void bridge() {
  addMainCamera();
  GameGlobal::Instance().LeaveBridge();
}
const engine::Scene bridgeScene{"scene_bridge", bridge};

}  // namespace
