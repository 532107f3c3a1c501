// The engine's scene of a match.
#include "engine/world.h"
#include "match/board/board_place.h"
#include "match/core/ingame_main.h"
#include "match/core/match_views.h"
#include "match/local/dummy_server.h"
#include "ui/gui_manager.h"
#include "ui/main_camera.h"

namespace {

using engine::Object;

void ingame() {
  GUIManager::Destroy();  // the match has screens of its own
  addMainCamera().background = engine::Color::hex(boardGrass);
  Object::create("DiceRoot");
  Object::create("dummy_server").add<dummy_server>();
  Object& controller = Object::create("MainMessage");
  controller.add<ingame_main>();
  addMatchViews(controller);
}
const engine::Scene ingameScene{"scene_ingame", ingame};

}  // namespace
