// What is left for a player who is out while the others go on: the way out and the next match. Stands on the
// match controller's object.
#pragma once

#include "engine/component.h"

class MatchStage;
class Player;

// On the screen: the button that is always there when nobody else would be left waiting.
constexpr const char *usualWayOut = "AnchorTopRight/ai_mode_btn_exit",
                     *wayOutOfStory = "AnchorTopLeft/btn_story_mode_exit";

class ExitMenu : public engine::Component {
 public:
  void Init(MatchStage& stage);  // once everybody sits

 private:
  void hideAtTheEnd();
  void hideUsualWayOut() const;
  engine::Pending followOut(const Player& player);
  engine::Routine ShowExitButton();
  bool isAboutToEnd() const;

  engine::Ref<MatchStage> stage_;
  engine::Ref<engine::Object> goBtnExit_;
  engine::RoutineHandle showing_;
};
