// The engine's scene of the world run, and its controller.
#include "modes/world_run/board/run_scene.h"

#include "app/scene_flow.h"
#include "engine/world.h"
#include "match/board/board_place.h"
#include "modes/world_run/board/run_controller.h"
#include "modes/world_run/board/run_packet_controller.h"
#include "ui/main_camera.h"
#include "ui/scene_message_ex.h"

namespace {

struct WorldRunSceneMessage : SceneMessageEx {};
// "Back" doesn't lead into a run: what a turn still did when the player was called away is known to the servers only,
// and they tell it at the entry.
const Scene<WorldRunSceneMessage> scene{
    SCENE::SCENE_RUN,
    "UIRunManager",
    "Prefab/Run/UI/RUN_UI_INGAME",
    {.localTutorials = true, .backTo = [] { return SCENE::SCENE_LOBBY; }, .madeAnew = true}};

const engine::Scene engineScene{"scene_run", [] {
                                  addMainCamera().background = engine::Color::hex(boardGrass);
                                  engine::Object& place = engine::Object::create("MainMessage");
                                  place.add<RunController>();
                                  place.add<RunPacketController>();
                                }};

}  // namespace

void showRunScreen(engine::Object& place) { place.add<WorldRunSceneMessage>(); }
