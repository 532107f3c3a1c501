// While the server plays for the player at this device, a button in place of their own controls says so and
// takes the dice back. Stands on the match controller's object.
#pragma once

#include "engine/component.h"

class MatchStage;

class AutoPlayButton : public engine::Component {
 public:
  void Init(MatchStage& stage);  // once the match has been built; does nothing for who only watches

 private:
  void follow();
  engine::Routine ShowStopAutoPlayButton();
  engine::Routine come();
  engine::Routine go();
  void showWaiting() const;

  engine::Ref<MatchStage> stage_;
  engine::Ref<engine::Object> uiBtnStopAutoPlay_;
  bool isMoving_ = false;
};
