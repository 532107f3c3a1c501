// Small parts of the maps' backgrounds, which their templates carry and their themes listen to.
#pragma once

#include "engine/component.h"

// The background's clip has come to where its look changes.
struct WorldMapBGEvent : engine::Component {
  std::function<void()> onChangePhase;
  void OnChangePhase();
};

// Something beside the board that can be tapped. It needs a flat collider.
class MapInfoTouch : public engine::Component {
 public:
  void Init(std::function<void()> callback) { callbacks_.push_back(std::move(callback)); }  // adds one
  void update() override;

 private:
  std::vector<std::function<void()>> callbacks_;
};
