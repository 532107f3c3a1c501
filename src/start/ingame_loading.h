// The loading screen between the lobby and a match. It outlives the scenes that it covers.
#pragma once

#include "engine/component.h"

class IngameLoading : public engine::Component {
 public:
  void Show();
  void ShowNationalWar();
  void ShowRun();
};
