// What tells at the top of the screen which competition a match belongs to: its sign, the time that its stage
// has left, the score so far, and how many watch.
#pragma once

#include <optional>

#include "engine/object.h"

class MatchStage;

class MatchSigns : public engine::Component {
 public:
  void created() override;
  bool isTimeUp() const { return isTimeUp_; }  // the match had a deadline, which has ended it

 private:
  void show();
  void showContest();
  void showScore(int64_t blue, int64_t red, bool isRedLeft = false);
  std::optional<int64_t> deadline();
  std::optional<int64_t> stageEnd() const;
  engine::Routine RepeatSendObserverRoomJoinCount();
  engine::Ref<engine::Object> part(std::string_view path) const;

  engine::Ref<MatchStage> stage_;
  engine::Ref<engine::Object> score_;
  std::optional<int64_t> deadline_;  // of the match that is seen
  bool isTimeUp_ = false;
};
