// The controller of a scene: brings its screen and takes the messages that arrive while it is shown. Lobby
// scenes are controllers side by side on the object "MainMessage", of which one is switched on.
#pragma once

#include "app/scene_controller.h"
#include "ui/ui_root_ex.h"

class SceneMessageEx : public SceneController {
 public:
  static SceneMessageEx* current();  // null in the match and between scenes

  // Runs whenever the controller is switched on: shows its screen.
  virtual void Initialize();
  void Release() override { stopAll(); }
  void ReleaseRoot() override;
  engine::Ref<UIRootEx> _CurrentRoot;

  void enabled() override { Initialize(); }

 protected:
  struct Screen {
    int32_t scene;
    std::string_view className, templatePath;
  };
  explicit SceneMessageEx(Screen screen) : screen_(screen) {}

 private:
  engine::Routine blockFirstFrames();
  Screen screen_;
};
