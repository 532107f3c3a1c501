// The panel that counts the rounds down and says when the end comes near. On "bg_turn_new".
#pragma once

#include <deque>

#include "engine/object.h"

class MatchStage;

class GameStatusAlert : public engine::Component {
 public:
  void Init(MatchStage& stage);

  void SetRemainedCycle(int32_t value);               // says nothing; the music may change
  engine::Routine ChangeTurn(int32_t remainedCycle);  // with its voices and warnings
  void ShowBettingHelp();

 private:
  engine::Routine announceDraw();
  void showCount(int32_t count);
  void playThirdTrack();
  void closeGuide() const;
  void showLabel(std::string_view path, const std::string& text);

  engine::Ref<MatchStage> stage_;
  engine::Ref<engine::Object> impendPlayEnd_, guide_;
  int32_t remainedCycle_ = -1;
  std::deque<int32_t> skillDrawCycleList_;  // rounds left at which cards are still to come
};
