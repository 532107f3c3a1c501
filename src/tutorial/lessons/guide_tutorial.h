// The bar over a lesson: a line of text, and the button that skips the lesson.
#pragma once

#include "tutorial/lessons/tutorial_manager.h"
#include "ui/bound.h"

class GuideTutorial : public engine::Component {
 public:
  void SetActive(bool val, bool isShowHideEffect);
  void ShowToast(const std::string& text);
  void HideSkipButton() { goBtnSkip_->setActive(false); }
  // Also tells the server, and leads to the lobby unless a room waits for the player.
  void OnButton_btn_skip();

  TutorialManager* _tutorialManager = nullptr;  // outlives the bar

  void created() override;

 private:
  Bound<engine::Object> goToastPop_{this, "toast_pop"}, goBtnSkip_{this, "btn_skip"};
  Bound<widget::Label> lblToastMsg_{this, "toast_pop/pivot/label"};
};

// The box in which somebody speaks.
class TutorialDialogue : public engine::Component {
 public:
  struct FINISH_TYPE {
    enum Type : int32_t { DIALOGUE_IN };
  };
  void OnFinishAni(int32_t finishAniType);
  void SetGuideRewardCharacter(int32_t charId);
};
