// What the game tells a console for its developers, and what it shows them beyond what players see. This
// build's console has no screen: it can be told anything at any time, and nothing comes of it.
#pragma once

#include "engine/log.h"

class DebugConsole {
 public:
  static DebugConsole& Instance();

  void Init() {}
  void Open(bool /*isOpenThenClose*/) {}  // called when a finger has touched all corners of the screen
  void OnHandleEngineLog(const engine::LogEntry&) {}

  // Whether matches show the panel of cheats. The choice is stored.
  static bool IsIngameCheat();
  static void SetIngameCheat(bool on);

  static inline bool _isDebugShop = false;         // the stores' ids of what is sold
  static inline bool _isDebugEndingPopup = false;  // the links that the question before quitting leads to
  static inline bool WORLD_RUN_LOG = true;         // how a world run proceeds; in QA builds only
};
