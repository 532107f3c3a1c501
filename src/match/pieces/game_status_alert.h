// The panel that counts the rounds down and says when the end comes near. On "bg_turn_new".
#pragma once

#include <deque>

#include "engine/object.h"

class MatchStage;

class GameStatusAlert : public engine::Component {
 public:
  void Init(MatchStage& stage);

  int32_t RemainedCycle() const { return _remainedCycle; }
  void SetRemainedCycle(int32_t value);               // says nothing
  engine::Routine ChangeTurn(int32_t remainedCycle);  // with its voices and warnings
  void ShowBettingHelp();

 private:
  void showCount(int32_t count);
  void playThirdTrack();
  void showLabel(std::string_view path, const std::string& text);

  engine::Ref<MatchStage> _stage;
  engine::Ref<engine::Object> _impendPlayEnd;
  int32_t _remainedCycle = -1;
  std::deque<int32_t> _skillDrawCycleList;  // rounds left at which cards are still to come
};
