// The lobby's controller.
#pragma once

#include "ui/scene_message_ex.h"

class LobbySceneMessage : public SceneMessageEx {
 public:
  LobbySceneMessage();
  void Initialize() override;
};
