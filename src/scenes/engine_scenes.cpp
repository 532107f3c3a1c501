// The scenes that the engine loads, with what each of them must hold.
#include "app/game_global.h"
#include "app/resource_manager.h"
#include "engine/world.h"
#include "match/board/match_stage.h"
#include "match/effects/block_highlight.h"
#include "match/effects/character_buff_effects.h"
#include "match/effects/color_paint.h"
#include "match/effects/match_effects.h"
#include "match/effects/placement.h"
#include "match/effects/player_marks.h"
#include "match/effects/shared_status.h"
#include "match/effects/toll_labels.h"
#include "match/hud/match_hud.h"
#include "match/local/dummy_server.h"
#include "match/popups/block_info.h"
#include "match/popups/match_end.h"
#include "match/popups/match_offers.h"
#include "scenes/lobby_scene_message.h"
#include "text/string_manager.h"
#include "ui/click_sounds.h"
#include "ui/gui_manager.h"

namespace {

using engine::Object;
using SCENE = GameGlobal::SCENE;

// Sees the board; dice and widgets have cameras of their own.
engine::Camera& addMainCamera() {
  auto& camera = Object::create("Main Camera").add<engine::Camera>();
  camera.object().setPosition({0, 0, -500});
  camera.clears = true;
  camera.layers = uint64_t(1) << engine::layerByName("Default");
  camera.object().add<ClickSounds>();
  return camera;
}

// The loading screen hides it; it only leads on.
void bridge() {
  addMainCamera();
  GameGlobal& global = GameGlobal::Instance();
  if (global._nextScene == SCENE::SCENE_GAME)
    engine::startFree(global.CoIngameLoading("scene_ingame"), "CoIngameLoading");
  else if (global._nextScene == SCENE::SCENE_RUN)
    engine::startFree(global.CoIngameLoading("scene_run"), "CoIngameLoading");
  else
    engine::startFree(global.CoLoadLevel("scene_lobby", true), "CoLoadLevel");
}
const engine::Scene bridgeScene{"scene_bridge", bridge};

void lobby() {
  addMainCamera();
  Object::create("MainMessage").add<LobbySceneMessage>();
}
const engine::Scene lobbyScene{"scene_lobby", lobby};

// Everything is built anew, as after a start of the program.
void clear() {
  GUIManager::Destroy();
  addMainCamera();
  StringManager::Instance().LoadData(ResourceManager::GetLanguage(ResourceManager::LangType()), true);
  GameGlobal::Instance().currentScene = SCENE::SCENE_NONE;
  GameGlobal::Instance().ChangeScene(SCENE::SCENE_LOBBY);
}
const engine::Scene clearScene{"scene_clear", clear};

void ingame() {
  GUIManager::Destroy();                                        // the match has screens of its own
  addMainCamera().background = engine::Color::hex(0x9ad884ff);  // grass around the picture of the board
  Object::create("DiceRoot");
  Object::create("dummy_server").add<dummy_server>();
  Object& controller = Object::create("MainMessage");
  controller.add<ingame_main>();
  controller.add<MatchStage>();
  controller.add<MatchHud>();
  controller.add<MatchEffects>();
  controller.add<ColorPaint>();
  controller.add<BlockHighlight>();
  controller.add<TollLabels>();
  controller.add<BlockInfo>();
  controller.add<PlayerMarks>();
  controller.add<CharacterBuffEffects>();
  controller.add<Placement>();
  controller.add<SharedStatus>();
  controller.add<MatchOffers>();
  controller.add<MatchEnd>();
}
const engine::Scene ingameScene{"scene_ingame", ingame};

}  // namespace
