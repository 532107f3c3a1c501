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

  double _lastTouchElapsed = 0;                  // seconds
  int _consoleCorners = 0, _showLogCorners = 0;  // that the finger has passed
};
