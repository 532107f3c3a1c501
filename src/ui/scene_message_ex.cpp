#include "ui/scene_message_ex.h"

#include "app/game_global.h"
#include "engine/log.h"
#include "engine/world.h"
#include "ui/gui_manager.h"

SceneMessageEx* SceneMessageEx::current() {
  return dynamic_cast<SceneMessageEx*>(GameGlobal::Instance().currentSceneMsg.get());
}

void SceneMessageEx::Initialize() {
  GameGlobal& global = GameGlobal::Instance();
  global.currentSceneMsg = *this;
  if (GUIManager* gui = GUIManager::Instance())
    _CurrentRoot = gui->CreateCurrentRootUI(screen_.scene, screen_.className, screen_.templatePath);
  if (_CurrentRoot && !_CurrentRoot->_isInitialized()) _CurrentRoot->Initialize();  // a kept screen
  const double took = engine::World::current().time.real - global._RealTimeSinceStartUpAtChangeScene;
  engine::log("SceneLoadingTime : " + type().name + " : " + std::to_string(took));
  start(blockFirstFrames(), "blockFirstFrames");
}

// A tap that was meant for the scene before must not hit this one.
engine::Routine SceneMessageEx::blockFirstFrames() {
  const InputHold hold(0.5F);
  for (int frame = 0; frame < 3; ++frame) co_await engine::nextFrame();
}

void SceneMessageEx::ReleaseRoot() {
  if (_CurrentRoot) _CurrentRoot->Release();
}
