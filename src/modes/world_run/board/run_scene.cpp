// The engine's scene of the world run, and its controller.
#include "modes/world_run/board/run_scene.h"

#include "app/scene_flow.h"
#include "engine/world.h"
#include "match/board/board_place.h"
#include "modes/world_run/board/run_controller.h"
#include "modes/world_run/board/run_packet_controller.h"
#include "session/scene_catalogue.h"
#include "ui/main_camera.h"

namespace {

struct WorldRunSceneMessage : CataloguedScene {
  WorldRunSceneMessage() : CataloguedScene(SceneFlow::SCENE::SCENE_RUN) {}
  bool ProcessTutorialLocal(std::string_view tutorialName) override {
    return startLocalTutorial(tutorialName);
  }
};
const engine::ComponentClass<WorldRunSceneMessage> registered{"WorldRunSceneMessage"};
// "Back" doesn't lead into a run: what a turn still did when the player was called away is known to the servers only,
// and they tell it at the entry.
const SceneRegistration rules{
    SceneFlow::SCENE::SCENE_RUN,
    {.backTo = []() -> int32_t { return SceneFlow::SCENE::SCENE_LOBBY; }, .madeAnew = true}};

const engine::Scene scene{"scene_run", [] {
                            addMainCamera().background = engine::Color::hex(boardGrass);
                            engine::Object& place = engine::Object::create("MainMessage");
                            place.add<RunController>();
                            place.add<RunPacketController>();
                          }};

}  // namespace

void showRunScreen(engine::Object& place) { place.add<WorldRunSceneMessage>(); }
