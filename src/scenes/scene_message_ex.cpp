#include "scenes/scene_message_ex.h"

#include "app/game_global.h"
#include "engine/log.h"
#include "engine/world.h"
#include "ui/gui_manager.h"

void SceneMessageEx::Initialize() {
  GameGlobal& global = GameGlobal::Instance();
  global.currentSceneMsg = *this;
  if (GUIManager* gui = GUIManager::Instance())
    _CurrentRoot = gui->CreateCurrentRootUI(screen_.scene, screen_.className, screen_.templatePath);
  const double took = engine::World::current().time.real - global._RealTimeSinceStartUpAtChangeScene;
  engine::log("SceneLoadingTime : " + type().name + " : " + std::to_string(took));
  start(blockFirstFrames(), "blockFirstFrames");
}

// A tap that was meant for the scene before must not hit this one.
engine::Routine SceneMessageEx::blockFirstFrames() {
  GameGlobal::Instance().SetActiveUICameraInput(false, object().id(), 0.5F);
  for (int frame = 0; frame < 3; ++frame) co_await engine::nextFrame();
  GameGlobal::Instance().SetActiveUICameraInput(true, object().id(), 0.5F);
}

void SceneMessageEx::ReleaseRoot() {
  if (_CurrentRoot) _CurrentRoot->Release();
}
