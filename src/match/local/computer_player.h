// Plays the seats of the computer in a match on this device. It waits until everything has been shown, thinks
// for a moment and decides as somebody would who counts a little.
#pragma once

#include "engine/component.h"

class dummy_server;
class ingame_main;

class ComputerPlayer : public engine::Component {
 public:
  void Init(dummy_server& server, ingame_main& main);
  void update() override;

  // What it would decide at the moment, at once.
  void Decide();

 private:
  bool wantsToTakeOver() const;
  int32_t bet() const;  // as in dummy_server::BettingResultProcess

  dummy_server* server_ = nullptr;
  ingame_main* main_ = nullptr;
  float thinking_ = 0;  // seconds left
};
