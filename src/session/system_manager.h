// Runs all the time. It disconnects a player who has left the game alone. And it watches for two strokes of a
// finger through all four corners of the screen: one opens the debug console, the other switches the log on.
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
  int consoleCorners_ = 0, showLogCorners_ = 0;  // how many of a stroke's corners the finger has passed
};
