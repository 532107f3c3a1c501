// The end of a stage of the story: its goals, its reward and its character. A tap anywhere goes on.
#pragma once

#include "engine/object.h"

class ingame_main;
struct StoryQuests;

class popup_result_story : public engine::Component {
 public:
  void Init(const ingame_main& main, const StoryQuests& story, bool isWin);  // `story` must have a stage

 private:
  bool showGoals(const StoryQuests& story) const;  // whether the reward is won
  engine::Routine stamp();
  void Close();

  bool isClosed_ = false;
};
