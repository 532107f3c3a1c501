// Runs all the time: disconnects a player who has left the game alone, and watches for two strokes through
// the screen's corners.
#pragma once

#include "engine/component.h"

class SystemManager : public engine::Component {
 public:
  static SystemManager& Instance();  // made on first use; outlasts scenes and the soft restart

  void started() override;
  void update() override;

 private:
  void watchIdleTime();

  double lastTouchElapsed_ = 0;                  // seconds
  int consoleCorners_ = 0, showLogCorners_ = 0;  // that the finger has passed
};
